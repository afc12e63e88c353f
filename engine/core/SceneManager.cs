namespace Engine;

/// <summary>Loads and unloads scenes, finds things in them, and calls the frame hooks of what is active.</summary>
public sealed class SceneManager
{
    private readonly GameHost _host;
    private readonly Dictionary<string, Action<Scene>> _builders = new(StringComparer.Ordinal);
    private readonly List<Scene> _loaded = [];
    private readonly List<Component> _toStart = [];
    private readonly HookList _fixedUpdates = new();
    private readonly HookList _updates = new();
    private readonly HookList _lateUpdates = new();
    private readonly List<(SceneObject? Object, Component? Component)> _dying = [];
    private readonly List<(SceneObject Object, double At)> _doomed = [];
    private readonly Queue<(SceneLoad Load, bool Additive, long Frame)> _loads = new();

    internal SceneManager(GameHost host)
    {
        _host = host;
        Kept = new Scene("kept") { IsLoaded = true };
        Active = new Scene("empty") { IsLoaded = true };
        _loaded.Add(Active);

        host.During(FrameStage.FinishedWork, RunLoads);
        host.During(FrameStage.FixedUpdate, () => _fixedUpdates.Run(static c => c.FixedUpdate()));
        host.During(FrameStage.Update, StartNew);
        host.During(FrameStage.Update, () => _updates.Run(static c => c.Update()));
        host.During(FrameStage.LateUpdate, () => _lateUpdates.Run(static c => c.LateUpdate()));
        host.During(FrameStage.Destruction, DestroyDead);
    }

    /// <summary>The scene that new things go to.</summary>
    public Scene Active { get; private set; }

    /// <summary>Objects that survive scene loads.</summary>
    public Scene Kept { get; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Counts up whenever anything was added, removed, switched or sorted anew: the drawing order is kept until then.</summary>
    public int TreeVersion { get; internal set; }

    /// <summary>Names a scene and the function that builds its objects.</summary>
    public void Register(string name, Action<Scene> build) => _builders[name] = build;

    public bool IsLoaded(string name) => _loaded.Exists(scene => scene.Name == name);

    /// <summary>Loads a scene over at least one frame: in place of all others, or beside them.</summary>
    public SceneLoad Load(string name, bool additive = false)
    {
        var load = new SceneLoad(name);
        _loads.Enqueue((load, additive, _host.FrameCount));
        return load;
    }

    public void Unload(Scene scene)
    {
        if (!_loaded.Remove(scene))
            return;
        foreach (var root in scene.RootList.ToArray())
            root.DestroyNow();
        scene.IsLoaded = false;
        if (Active == scene && _loaded.Count > 0)
            Active = _loaded[^1];
    }

    /// <summary>The first component of a class or interface in the loaded scenes and the kept set.</summary>
    public T? Find<T>(bool includeInactive = true) where T : class
    {
        foreach (var scene in _loaded)
            foreach (var root in scene.RootList)
                if (root.FindBelow<T>(includeInactive) is { } found)
                    return found;
        foreach (var root in Kept.RootList)
            if (root.FindBelow<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> FindAll<T>(bool includeInactive = true) where T : class
    {
        var found = new List<T>();
        foreach (var scene in _loaded)
            foreach (var root in scene.RootList)
                root.FindAllBelow(found, includeInactive);
        foreach (var root in Kept.RootList)
            root.FindAllBelow(found, includeInactive);
        return found;
    }

    internal void Clear()
    {
        foreach (var scene in _loaded.ToArray())
            Unload(scene);
        foreach (var root in Kept.RootList.ToArray())
            root.DestroyNow();
    }

    internal void Register(Component component)
    {
        TreeVersion++;
        var hooks = component.Hooks;
        if (hooks.Started && !component.WasStarted)
            _toStart.Add(component);
        if (hooks.FixedUpdate)
            _fixedUpdates.Add(component);
        if (hooks.Update)
            _updates.Add(component);
        if (hooks.LateUpdate)
            _lateUpdates.Add(component);
    }

    internal void Unregister(Component component)
    {
        TreeVersion++;
        var hooks = component.Hooks;
        _toStart.Remove(component);
        if (hooks.FixedUpdate)
            _fixedUpdates.Remove(component);
        if (hooks.Update)
            _updates.Remove(component);
        if (hooks.LateUpdate)
            _lateUpdates.Remove(component);
        Routine.EndAll(component);
    }

    internal void DestroyAtFrameEnd(SceneObject dead) => _dying.Add((dead, null));

    internal void DestroyAtFrameEnd(Component dead) => _dying.Add((null, dead));

    internal void DestroyLater(SceneObject doomed, float seconds) => _doomed.Add((doomed, _host.Clock.RealSeconds + seconds));

    /// <summary>Created on all, lowest order first, then enabled on all; or disabled on all.</summary>
    internal static void RunHooks(List<Component> changed, bool active)
    {
        if (!active)
        {
            foreach (var component in changed)
                component.SetRunning(false);
            return;
        }
        foreach (var component in changed.OrderBy(c => c.Hooks.CreateOrder))
            if (component.Object.ActiveInHierarchy)
                component.RunCreated();
        foreach (var component in changed)
            if (component.IsActiveAndEnabled)
                component.SetRunning(true);
    }

    private void RunLoads()
    {
        while (_loads.TryPeek(out var next) && next.Frame < _host.FrameCount)
        {
            _loads.Dequeue();
            Run(next.Load, next.Additive);
        }
    }

    private void Run(SceneLoad load, bool additive)
    {
        if (_builders.TryGetValue(load.Name, out var build))
        {
            var scene = new Scene(load.Name);
            _host.Guard(() => build(scene));
            if (!additive)
                foreach (var old in _loaded.ToArray())
                    Unload(old);
            _loaded.Add(scene);
            if (!additive)
                Active = scene;
            scene.IsLoaded = true;
            var woken = new List<Component>();
            foreach (var root in scene.RootList.ToArray())
                root.Wake(woken);
            RunHooks(woken, active: true);
            StartNew();
            load.Scene = scene;
        }
        else
        {
            Log.Error($"There is no scene named \"{load.Name}\".");
        }
        load.Progress = 1;
        load.IsDone = true;
    }

    private void StartNew()
    {
        // Starting one component may bring others to life: they start in the same pass.
        for (var i = 0; i < _toStart.Count; i++)
            _toStart[i].RunStarted();
        _toStart.Clear();
    }

    private void DestroyDead()
    {
        for (var i = _doomed.Count - 1; i >= 0; i--)
        {
            if (_doomed[i].At > _host.Clock.RealSeconds)
                continue;
            _doomed[i].Object.Destroy();
            _doomed.RemoveAt(i);
        }
        for (var i = 0; i < _dying.Count; i++)
        {
            _dying[i].Object?.RunDestroyed();
            _dying[i].Component?.RunDestroyed();
        }
        _dying.Clear();
    }

    /// <summary>Components with one frame hook, in the order they were enabled; safe to change while it runs.</summary>
    private sealed class HookList
    {
        private readonly List<Component?> _components = [];
        private bool _holes;

        public void Add(Component component) => _components.Add(component);

        public void Remove(Component component)
        {
            var at = _components.IndexOf(component);
            if (at < 0)
                return;
            _components[at] = null;
            _holes = true;
        }

        public void Run(Action<Component> hook)
        {
            var count = _components.Count;
            for (var i = 0; i < count; i++)
            {
                if (_components[i] is not { IsDestroyed: false } component)
                    continue;
                try
                {
                    hook(component);
                }
                catch (Exception exception)
                {
                    Log.Exception(exception);
                }
            }
            if (!_holes)
                return;
            _components.RemoveAll(static c => c is null);
            _holes = false;
        }
    }
}

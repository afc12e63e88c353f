namespace Engine;

/// <summary>Loads and unloads scenes, finds things in them, and calls the frame hooks of what is active.</summary>
public sealed class SceneManager
{
    private readonly GameHost _host;
    private readonly List<Scene> _loaded = [];
    private readonly SceneLoader _loader;
    private readonly List<Component> _toStart = [];
    private readonly FrameList _fixedUpdates = new(0, static c => c.FixedUpdate());
    private readonly FrameList _updates = new(1, static c => c.Update());
    private readonly FrameList _lateUpdates = new(2, static c => c.LateUpdate());
    private readonly List<(SceneObject? Object, Component? Component)> _dying = [];
    private readonly List<(SceneObject Object, double At)> _doomed = [];
    private readonly Stack<List<Component>> _spareLists = [];

    internal SceneManager(GameHost host)
    {
        _host = host;
        _loader = new SceneLoader(this, host);
        Kept = new Scene("kept") { IsLoaded = true };
        Active = new Scene("empty") { IsLoaded = true };
        _loaded.Add(Active);

        host.During(FrameStage.FinishedWork, _loader.Continue);
        During(FrameStage.FixedUpdate, _fixedUpdates);
        During(FrameStage.Update, _updates);
        During(FrameStage.LateUpdate, _lateUpdates);
        host.During(FrameStage.Destruction, DestroyDoomed);
        host.During(FrameStage.Destruction, BuryDead);
    }

    /// <summary>The scene that new things go to.</summary>
    public Scene Active { get; private set; }

    /// <summary>Objects that survive scene loads.</summary>
    public Scene Kept { get; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Counts up whenever anything was added, removed, switched or sorted anew: the drawing order is kept until then.</summary>
    public int TreeVersion { get; internal set; }

    /// <summary>Names a scene and the function that builds its objects.</summary>
    public void Register(string name, Action<Scene> build) => _loader.Register(name, build);

    public bool IsLoaded(string name) => _loaded.Exists(scene => scene.Name == name);

    /// <summary>Loads a scene over at least one frame: in place of all others, or beside them.</summary>
    public SceneLoad Load(string name, bool additive = false) => _loader.Load(name, additive);

    /// <summary>Destroys a scene's objects now.</summary>
    public void Unload(Scene scene)
    {
        if (!_loaded.Remove(scene))
            return;
        scene.IsLoaded = false;
        while (scene.RootList.Count > 0)
            scene.RootList[0].DestroyNow();
        if (Active == scene && _loaded.Count > 0)
            Active = _loaded[^1];
    }

    /// <summary>The first component of a class or interface in the loaded scenes and the kept set.</summary>
    public T? Find<T>(bool includeInactive = true) where T : class
    {
        foreach (var scene in _loaded)
            if (scene.Find<T>(includeInactive) is { } found)
                return found;
        return Kept.Find<T>(includeInactive);
    }

    public List<T> FindAll<T>(bool includeInactive = true) where T : class
    {
        var found = new List<T>();
        foreach (var scene in _loaded)
            scene.FindAll(found, includeInactive);
        Kept.FindAll(found, includeInactive);
        return found;
    }

    /// <summary>Created on all, lowest order first, then enabled on all. Hooks may switch, move and destroy what follows.</summary>
    internal static void Wake(List<Component> changed)
    {
        for (var order = NextOrder(changed, long.MinValue); order != long.MaxValue; order = NextOrder(changed, order))
            foreach (var component in changed)
                if (component.Hooks.CreateOrder == order && component.Object.ActiveInHierarchy)
                    component.RunCreated();
        foreach (var component in changed)
            if (component.IsActiveAndEnabled)
                component.SetRunning(true);
    }

    internal static void Sleep(List<Component> changed)
    {
        foreach (var component in changed)
            Routine.EndAll(component);
        foreach (var component in changed)
            if (!component.Object.ActiveInHierarchy)
                component.SetRunning(false);
    }

    /// <summary>Puts a built scene in place of all others, or beside them, and brings it to life.</summary>
    internal void Enter(Scene scene, bool additive)
    {
        if (!additive)
        {
            while (_loaded.Count > 0)
                Unload(_loaded[^1]);
            BuryDead();
        }
        _loaded.Add(scene);
        if (!additive)
            Active = scene;
        scene.IsLoaded = true;
        var woken = BorrowList();
        foreach (var root in scene.RootList)
            root.Wake(woken);
        Wake(woken);
        GiveBack(woken);
        StartNew();
    }

    internal void Clear()
    {
        while (_loaded.Count > 0)
            Unload(_loaded[^1]);
        while (Kept.RootList.Count > 0)
            Kept.RootList[0].DestroyNow();
        BuryDead();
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
        _fixedUpdates.Remove(component);
        _updates.Remove(component);
        _lateUpdates.Remove(component);
    }

    internal void DestroyAtFrameEnd(SceneObject dead) => _dying.Add((dead, null));

    internal void DestroyAtFrameEnd(Component dead) => _dying.Add((null, dead));

    internal void DestroyLater(SceneObject doomed, float seconds) => _doomed.Add((doomed, _host.ScaledSeconds + seconds));

    /// <summary>A list for the components that one call switches: hooks may switch more meanwhile.</summary>
    internal List<Component> BorrowList() => _spareLists.TryPop(out var list) ? list : [];

    internal void GiveBack(List<Component> list)
    {
        list.Clear();
        _spareLists.Push(list);
    }

    private void During(FrameStage stage, FrameList list) => _host.During(stage, () =>
    {
        StartNew();
        list.Run();
    });

    private static long NextOrder(List<Component> components, long after)
    {
        var next = long.MaxValue;
        foreach (var component in components)
            if (!component.WasCreated && component.Hooks.CreateOrder is var order && order > after && order < next)
                next = order;
        return next;
    }

    private void StartNew()
    {
        // Starting one component may bring others to life: they start in the same pass.
        for (var i = 0; i < _toStart.Count; i++)
            _toStart[i].RunStarted();
        _toStart.Clear();
    }

    private void DestroyDoomed()
    {
        for (var i = _doomed.Count - 1; i >= 0; i--)
        {
            if (_doomed[i].At > _host.ScaledSeconds && !_doomed[i].Object.IsDestroyed)
                continue;
            _doomed[i].Object.Destroy();
            _doomed.RemoveAt(i);
        }
    }

    /// <summary>Runs the hooks of everything that was destroyed since the last time.</summary>
    private void BuryDead()
    {
        for (var i = 0; i < _dying.Count; i++)
        {
            _dying[i].Object?.RunDestroyed();
            _dying[i].Component?.RunDestroyed();
        }
        _dying.Clear();
    }
}

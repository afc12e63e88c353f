namespace Engine;

/// <summary>A scene load under way: how far it is, and the handle that unloads the scene.</summary>
public sealed class SceneLoad
{
    private readonly TaskCompletionSource<Scene?> _finished = new();

    internal SceneLoad(string name, bool additive)
    {
        Name = name;
        IsAdditive = additive;
    }

    public string Name { get; }

    public float Progress { get; internal set; }

    public bool IsDone { get; private set; }

    /// <summary>The loaded scene; none until done, and none when the load failed.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>Ends with the scene, or with none when the load failed.</summary>
    public Task<Scene?> Finished => _finished.Task;

    internal bool IsAdditive { get; }

    /// <summary>Unloads what this load brought.</summary>
    public void Unload()
    {
        if (Scene is not null)
            GameHost.Current.Scenes.Unload(Scene);
    }

    internal void Finish(Scene? scene)
    {
        Scene = scene;
        Progress = 1;
        IsDone = true;
        _finished.SetResult(scene);
    }
}

/// <summary>Builds scenes by name, one after the other: their objects in one frame, their life in the next.</summary>
internal sealed class SceneLoader(SceneManager scenes, GameHost host)
{
    private readonly Dictionary<string, Action<Scene>> _builders = new(StringComparer.Ordinal);
    private readonly Queue<(SceneLoad Load, long Frame)> _waiting = new();
    private Scene? _built;

    public void Register(string name, Action<Scene> build) => _builders[name] = build;

    public SceneLoad Load(string name, bool additive)
    {
        var load = new SceneLoad(name, additive);
        _waiting.Enqueue((load, host.FrameCount));
        return load;
    }

    /// <summary>Takes the next step; called once a frame.</summary>
    public void Continue()
    {
        if (!_waiting.TryPeek(out var next) || next.Frame >= host.FrameCount)
            return;
        var load = next.Load;
        if (_built is null)
        {
            _built = Build(load.Name);
            load.Progress = 0.5f;
            if (_built is not null)
                return;
        }
        _waiting.Dequeue();
        var scene = _built;
        _built = null;
        if (scene is not null)
        {
            Log.Info($"Scene \"{scene.Name}\".");
            scenes.Enter(scene, load.IsAdditive);
        }
        load.Finish(scene);
    }

    private Scene? Build(string name)
    {
        if (!_builders.TryGetValue(name, out var build))
        {
            Log.Error($"There is no scene named \"{name}\".");
            return null;
        }
        var scene = new Scene(name);
        try
        {
            build(scene);
            return scene;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return null;
        }
    }
}

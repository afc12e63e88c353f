using Marrowby.Implementation.Experimental;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Plovent.Logging;
using Vessick.Common;
using Vessick.DataManagement;
using Vessick.Serialization;

namespace Tests.Framework;

/// <summary>
/// The framework under the rules of the game, without a scene of the game: a host with a clock moved by hand, a
/// container with the framework's services, and every action bound. Use it inside <see cref="Run"/>.
/// </summary>
public sealed class TestGame : IDisposable
{
    public static readonly DateTime Start = new(2026, 1, 5, 12, 0, 0);

    public readonly GameHost Host;
    public readonly Container Container;
    public readonly RecordingLogger Reports = new();
    public readonly VessickAmbrelEventListener Bridge;

    /// <summary>
    /// With a save folder the game saves as the real one does; without one it keeps records in memory. The data folder
    /// holds the preferences; without one they go with the game.
    /// </summary>
    public TestGame(string? saveFolder = null, string? dataFolder = null)
    {
        Host = dataFolder == null ? new GameHost() : new GameHost { DataFolder = dataFolder };
        (Container, Bridge) = Host.Run(() =>
        {
            EngineRandom.Seed(1);
            PloventLog.RegisterLogger(Reports);
            var container = new Container();
            var bridge = Host.Scenes.Active.Add("bridge").Add<VessickAmbrelEventListener>();
            container.Bind<IAmbrelEventListener>().ToInstance(bridge).AsSingleton().Conclude();
            container.Bind<IActionResolver>().To<ActionResolver>().AsSingleton().Conclude();
            container.Bind<IEntityResolver>().To<EntityResolver>().AsSingleton().Conclude();
            container.Bind<IDataResolver>().To<DataResolver>().AsSingleton().Conclude();
            container.Bind<IActionService>().To<ActionService>().AsSingleton().Conclude();
            container.Bind<ITimerService>().To<TimerService>().AsSingleton().Conclude();
            container.Bind<IRandomService>().To<RepeatableRandom>().AsSingleton().Conclude();
            container.Bind<ITagService>().To<TagService>().AsSingleton().Conclude();
            container.Bind<IDataLoaderService>().To<DataLoaderService>().AsSingleton().Conclude();
            container.Bind<IEntityLoaderService>().To<EntityLoaderService>().AsSingleton().Conclude();
            container.Bind<SerializationService>().AsSingleton().Conclude();
            container.Bind<LoadCustomSaveDataLoadPhaseHandler>().AsSingleton().Conclude();
            container.Bind<SerializedDataCache>().ToInstance(new SerializedDataCache("serialized_data_cache")).AsSingleton().Conclude();
            if (saveFolder == null)
            {
                container.Bind<ISerializer>().To<MemorySerializer>().AsSingleton().Conclude();
                container.Bind<IUserSavedData>().To<MemoryUser>().AsSingleton().Conclude();
            }
            else
            {
                container.Bind<ISaveFileManager>().ToInstance(new SaveFileManager(saveFolder)).AsSingleton().Conclude();
                container.Bind<ISerializer>().ToInstance(new GroupedSerializer(saveFolder)).AsSingleton().Conclude();
                container.Bind<IUserSavedData>().ToInstance(new UserSavedData("user_saved_data")).AsSingleton().Conclude();
            }
            foreach (var type in Vessick.DependencyInjection.GameCode.Types)
                if (type is { IsAbstract: false, IsGenericType: false } && typeof(IAction).IsAssignableFrom(type))
                    container.Bind(type).AsSingleton().Conclude();

            container.Resolve<ITimerService>().Initialize();
            container.Resolve<ITimerService>().InitializeServerTime(Start, 0);
            container.Resolve<IRandomService>().Initialize();
            return (container, bridge);
        });
        Host.Run(() => Bridge.Inject(Container));
    }

    public IActionService Actions => Container.Resolve<IActionService>();

    public ITimerService Timers => Container.Resolve<ITimerService>();

    public void Run(Action work) => Host.Run(work);

    public void Step(double seconds) => Host.Step(seconds);

    public void Dispose() => Host.Dispose();
}

/// <summary>The same luck in every run.</summary>
public sealed class RepeatableRandom : RandomService
{
    private Random _seeds = new(1);

    public void ChangeLuck(int luck) => _seeds = new Random(luck);

    public override int GetRandomSeed() => _seeds.Next();
}

/// <summary>Keeps what the framework reports instead of throwing.</summary>
public sealed class RecordingLogger : IPriorityLogger
{
    public readonly List<string> Messages = [];
    public readonly List<string> Warnings = [];
    public readonly List<string> Errors = [];
    public readonly List<Exception> Exceptions = [];

    public void Log(object? message) => Messages.Add($"{message}");
    public void LogWarning(object? message) => Warnings.Add($"{message}");
    public void LogError(object? message) => Errors.Add($"{message}");
    public void LogException(Exception exception) => Exceptions.Add(exception);
}

/// <summary>Keeps records by id, without files.</summary>
public sealed class MemorySerializer : ISerializer
{
    private readonly Dictionary<string, ISavedData> _stored = [];
    private readonly Dictionary<string, ISavedData> _dirty = [];

    public bool hasDirtyData => _dirty.Count > 0;
    public ISavedData[] dirtyData => [.. _dirty.Values];

    public void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData => _dirty[savedId] = savedData;

    public void SerializeDirty()
    {
        foreach (var (id, record) in _dirty)
            _stored[id] = Records.Copy(record);
        _dirty.Clear();
    }

    public bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData
    {
        if (!_stored.TryGetValue(savedId, out var stored) || stored is not T found)
            return false;
        savedData = Records.Copy(found);
        return true;
    }

    public void Delete(string savedId)
    {
        _stored.Remove(savedId);
        _dirty.Remove(savedId);
    }

    public void DeleteAll()
    {
        _stored.Clear();
        _dirty.Clear();
    }
}

/// <summary>A player who is in the main game.</summary>
public sealed class MemoryUser : IUserSavedData
{
    private readonly Dictionary<string, long> _lastActivity = [];

    public bool isNew { get; set; } = true;
    public string contentInstanceId { get; set; } = "mg_content";

    public long GetLastActivityTime() => _lastActivity.GetValueOrDefault(contentInstanceId);

    public void SetLastActivityTime(long timestamp) => _lastActivity[contentInstanceId] = timestamp;
}

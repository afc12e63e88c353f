/*
 * Builds a host and a container and fills the container inside Host.Run. The bridge, the save file
 * manager and the serializer are bound first, then the framework's services and actions, and only
 * then are the timers resolved and initialized. Disposing of the game disposes of its host.
 */
using Plovent.Framework;
using Plovent.IoC;
using Vessick.Common;
using Vessick.DataManagement;
using Vessick.DependencyInjection;
using Vessick.Serialization;

namespace Benchmarks;

/// <summary>The framework's services as the game binds them, with a bridge to a host that is stepped by hand.</summary>
public sealed class FrameworkGame : IDisposable
{
    public FrameworkGame(string saveFolder) => Host.Run(() =>
    {
        Container.BindInstance<IAmbrelEventListener>(Host.Scenes.Active.Add("bridge").Add<VessickAmbrelEventListener>());
        Container.BindInstance<ISaveFileManager>(new SaveFileManager(saveFolder));
        Container.BindInstance<ISerializer>(new GroupedSerializer(saveFolder));
        FrameworkBindings.BindServices(Container);
        FrameworkBindings.BindActions(Container);
        Timers.Initialize();
        // A fixed time lets each run start from the same server time.
        Timers.InitializeServerTime(new DateTime(2026, 1, 5), 0);
    });

    public GameHost Host { get; } = new();
    public Container Container { get; } = new();
    public IActionService Actions => Container.Resolve<IActionService>();
    public ITimerService Timers => Container.Resolve<ITimerService>();

    public void Dispose() => Host.Dispose();
}

namespace Plovent.Tools;

/// <summary>What the workbench was asked for on its command line.</summary>
public sealed record WorkbenchOptions
{
    /// <summary>Where the sample's records lie; those beside the program's sources unless given.</summary>
    public string ContentFolder { get; init; } = SampleContent.FindFolder();

    /// <summary>Nothing is saved.</summary>
    public bool IsInMemory { get; init; }

    /// <summary>The sequence editor opens in place of the sample game.</summary>
    public bool IsEditor { get; init; }
}

/// <summary>The workbench as every program starts it: in a window, without one, in a test.</summary>
public static class Workbench
{
    public const string Title = "Valkorim Workbench";
    public const string EditorTitle = "Valkorim Sequence Editor";

    public static readonly Vector2 DesignSize = new(1600, 900);

    public static void Start(GameHost host, WorkbenchOptions options) => host.Run(() =>
    {
        Screen.Info.DesignSize = DesignSize;
        PloventLog.RegisterLogger(new FullLogger());
        host.Scenes.Register(WorkbenchScene.Name, scene => WorkbenchScene.Build(scene, options));
        host.Scenes.Register(EditorScene.Name, scene => EditorScene.Build(scene, options));
        host.Scenes.Load(options.IsEditor ? EditorScene.Name : WorkbenchScene.Name);
    });
}

/// <summary>Passes on all that the framework reports, as plain text: the cheats answer in the log alone.</summary>
public class FullLogger : ExceptionLogger
{
    public override void Log(object? message) => Engine.Log.Info(Plain(message));

    public override void LogWarning(object? message) => Engine.Log.Warning(Plain(message));

    public override void LogError(object? message) => Engine.Log.Error(Plain(message));

    private static string Plain(object? message) => $"{message}".Replace("<b>", "").Replace("</b>", "");
}

/// <summary>Puts the full logger in place of the installer's, after every start.</summary>
public class WorkbenchContext : HolmContext
{
    public override void Bind()
    {
        base.Bind();
        PloventLog.RegisterLogger(new FullLogger());
    }
}

/// <summary>Brings every boost to life that a database holds: a content itself loads only the one that it names.</summary>
public class SampleBoosts : Component, IInjectable
{
    public void Inject(IResolver resolver)
    {
        var (actionService, loader) = (resolver.Resolve<IActionService>(), resolver.Resolve<IEntityLoaderService>());
        actionService.Subscribe<StaticDataAddedAction>(loader.LoadEntitiesOf<IBoost, IBoostData>);
        actionService.Subscribe<StaticDataRemovedAction>(removed => loader.UnloadEntitiesOf<IBoost, IBoostData>(removed, resolver.Resolve<IEntityResolver>()));
    }
}

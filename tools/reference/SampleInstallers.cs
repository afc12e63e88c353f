/*
 * Composes the sample game in three layers, each installer adding bindings to those of its base
 * class. SimpleInstaller brings the cutscene services, phases and actions, CanvasInstaller the
 * canvas phases and the debug reward action, and ExampleInstaller swaps the serializer for one in
 * memory. Binding calls the base first and then adds. What is bound in one method must be named
 * again in its Unbind counterpart, and services must be cleaned up while they can still be
 * resolved.
 */
using Vessick.DependencyInjection;

namespace Plovent.Tools;

/// <summary>The sample game without a canvas: the standard composition and the cutscenes.</summary>
public class SimpleInstaller : StandardHolmInstaller
{
    /// <summary>
    /// One array serves both BindActions and UnbindActions, so the two cannot drift apart.
    /// </summary>
    private static readonly Type[] Actions =
    [
        typeof(SetPlotPointPlaybackAvailabilityAction), typeof(PlotPointSequenceStartedAction), typeof(PlotPointSequenceLoadedAction),
        typeof(PlotPointSequenceQueuedAction), typeof(PlotPointSequenceEndedAction), typeof(PlotPointSequenceCompletedAction),
        typeof(PlotPointFramePlayedAction), typeof(PlotPointsLoadedAction), typeof(PlotPointsClearedAction),
    ];

    /// <summary>The start-up whose cutscene player is bound; the one on this object unless set.</summary>
    [Stored] public SimpleStartup? _plotPointStartup;

    /// <summary>
    /// Looks the component up again while the field holds nothing alive, and stores the result; it
    /// stays null if there is no SimpleStartup to find.
    /// </summary>
    protected virtual SimpleStartup? plotPointStartup => _plotPointStartup.IsAlive() ? _plotPointStartup : _plotPointStartup = Get<SimpleStartup>();

    public override void BindLoadPhases(IContainer container)
    {
        base.BindLoadPhases(container);
        container.BindService<LoadPlotPointDataLoadPhase>();
        container.BindService<InjectComponentsLoadPhase>();
    }

    public override void BindServices(IContainer container)
    {
        base.BindServices(container);
        container.BindService<IPlotPointDataProvider, PlotPointDataProvider>();
        container.BindService<IPlotPointService, PlotPointService>();
        // With no start-up, or with a controller that is not an IPlotPointController, the dummy is
        // bound, so resolving the interface in CleanupServices still finds something. The choice
        // is made once, at binding.
        container.BindInstance(plotPointStartup?.plotPointController as IPlotPointController ?? new DummyPlotPointController());
    }

    public override void BindActions(IContainer container)
    {
        base.BindActions(container);
        container.BindActions(Actions);
    }

    public override void InitializeServices(IContainer container)
    {
        base.InitializeServices(container);
        // Initialized after the base services, and in CleanupServices cleaned up before them, so
        // the cutscene service lives within their lifetime.
        container.Resolve<IPlotPointService>().Initialize();
    }

    public override void CleanupServices(IContainer container)
    {
        // These calls resolve from the container, so they must run before UnbindServices removes
        // the three bindings.
        container.Resolve<IPlotPointService>().Cleanup();
        container.Resolve<IPlotPointDataProvider>().Cleanup();
        container.Resolve<IPlotPointController>().Cleanup();
        base.CleanupServices(container);
    }

    public override void UnbindLoadPhases(IContainer container)
    {
        container.UnbindEach(typeof(LoadPlotPointDataLoadPhase), typeof(InjectComponentsLoadPhase));
        base.UnbindLoadPhases(container);
    }

    public override void UnbindServices(IContainer container)
    {
        container.UnbindEach(typeof(IPlotPointController), typeof(IPlotPointDataProvider), typeof(IPlotPointService));
        base.UnbindServices(container);
    }

    public override void UnbindActions(IContainer container)
    {
        container.UnbindEach(Actions);
        base.UnbindActions(container);
    }
}

/// <summary>Adds what the canvas and its cheats need.</summary>
public class CanvasInstaller : SimpleInstaller
{
    /// <summary>
    /// The toggle phase is bound twice because a stage switch adds one to hide the cheats and one
    /// to show them, both initialized before the run starts. With one shared instance the second
    /// Initialize would overwrite the first, and both phases would show the cheats.
    /// </summary>
    public override void BindLoadPhases(IContainer container)
    {
        base.BindLoadPhases(container);
        container.BindService<CanvasInitializeLoadingViewLoadPhase>();
        container.BindService<CanvasInitializeUILoadPhase>();
        container.BindService<CanvasCleanupUILoadPhase>();

        // One run holds two of them: one hides, one shows.
        container.BindEach<CanvasToggleDebugUILoadPhase, CanvasToggleDebugUILoadPhase>();
    }

    /// <summary>
    /// The debug action is bound only at this layer, so an installer built directly on
    /// SimpleInstaller does not have it.
    /// </summary>
    public override void BindActions(IContainer container)
    {
        base.BindActions(container);
        container.BindActions(typeof(DebugGrantRewardStateAction));
    }

    public override void UnbindLoadPhases(IContainer container)
    {
        base.UnbindLoadPhases(container);
        container.UnbindEach(typeof(CanvasInitializeLoadingViewLoadPhase), typeof(CanvasInitializeUILoadPhase),
            typeof(CanvasCleanupUILoadPhase), typeof(CanvasToggleDebugUILoadPhase));
    }

    public override void UnbindActions(IContainer container)
    {
        container.Unbind<DebugGrantRewardStateAction>();
        base.UnbindActions(container);
    }
}

/// <summary>The same, and nothing that is saved reaches a file.</summary>
public class ExampleInstaller : CanvasInstaller
{
    public override void BindServices(IContainer container)
    {
        base.BindServices(container);
        // The base has already bound a serializer, so that binding is removed before the one in
        // memory takes its place; the base call must therefore stay first.
        container.Unbind<ISerializer>();
        container.BindService<ISerializer, DummySerializer>();
    }
}

/*
 * Hands the content's tutorial and flow data to their services, and clears the flows again at the
 * end. The phases resolve their services while they are constructed, so the bindings must exist by
 * then. Each Load does its work in one go and then passes both callbacks to Complete.
 */
namespace Vessick.Simulation;

/// <summary>Gives the tutorial its moments and its explanations.</summary>
public class InitializeFTUELoadPhase(
    IResolver resolver, ILearningDatabase? learningDatabase, FeatureUnlockData? featureUnlockData, ExplainerAssetDatabaseData? explainerAssetDatabaseData)
    : ConstructedLoadPhase
{
    private readonly IFTUEProgressService _ftueProgressService = resolver.Resolve<IFTUEProgressService>();
    private readonly IExplainerDataService _explainerDataService = resolver.Resolve<IExplainerDataService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Content may come without these databases; a newly made one takes the place of null, so
        // Configure is given an object in either case.
        _ftueProgressService.Configure(learningDatabase ?? new LearningDatabase(), featureUnlockData ?? new FeatureUnlockData());
        _explainerDataService.Configure(explainerAssetDatabaseData ?? new ExplainerAssetDatabaseData());
        Complete(onProgress, onComplete);
    }
}

/// <summary>Arms the flows of the content.</summary>
public class InitializeUIFlowLoadPhase(IResolver resolver, IFlowDatabase? flowDatabase) : ConstructedLoadPhase
{
    private readonly IUIFlowService _uiFlowService = resolver.Resolve<IUIFlowService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _uiFlowService.Configure(new IdleGameFlowItemBuilder(resolver), flowDatabase ?? new FlowDatabase());
        Complete(onProgress, onComplete);
    }
}

/// <summary>Marks the phase after which no flow runs any more.</summary>
public interface ICleanupUIFlowLoadPhase : ILoadPhase;

/// <summary>Ends all flows before the content goes.</summary>
public class CleanupUIFlowLoadPhase(IResolver resolver, bool hidesPanels = false) : ConstructedLoadPhase, ICleanupUIFlowLoadPhase
{
    private readonly IUIFlowService _uiFlowService = resolver.Resolve<IUIFlowService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Flows end before the panels are hidden, as a flow that still ran could react to its
        // panel closing.
        _uiFlowService.Cleanup();
        // The loading panel is spared, so it can go on covering the screen.
        if (hidesPanels)
            PanelManager.Instance?.HideAllPanelsBut<LoadingPanel>();
        Complete(onProgress, onComplete);
    }
}

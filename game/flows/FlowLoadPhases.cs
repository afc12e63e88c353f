namespace Vessick.Simulation;

/// <summary>Gives the tutorial its moments.</summary>
public class InitializeFTUELoadPhase : PassiveLoadPhase
{
    public InitializeFTUELoadPhase(
        IResolver resolver, ILearningDatabase? learningDatabase, FeatureUnlockData? featureUnlockData, ExplainerAssetDatabaseData? explainerAssetDatabaseData)
    {
    }
}

/// <summary>Arms the flows of the content.</summary>
public class InitializeUIFlowLoadPhase : PassiveLoadPhase
{
    public InitializeUIFlowLoadPhase(IResolver resolver, IFlowDatabase? flowDatabase)
    {
    }
}

/// <summary>Ends all flows before the content goes.</summary>
public class CleanupUIFlowLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IUIFlowService _uiFlowService = resolver.Resolve<IUIFlowService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _uiFlowService.Cleanup();
        Complete(onProgress, onComplete);
    }
}

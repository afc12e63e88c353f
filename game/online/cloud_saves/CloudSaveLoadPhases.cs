namespace Vessick.CloudSaves.LoadPhases;

/// <summary>Tells the cloud saves what else belongs to the player's progress, and who asks the player about a conflict.</summary>
public class AddExternalCloudBehavioursLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly ICloudSavesService _cloudSavesService = resolver.Resolve<ICloudSavesService>();
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();
    private readonly IStartup _startUp = resolver.Resolve<IStartup>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _cloudSavesService.AddExternalCloudBehaviour(new PlayerPrefsCloudSaver(_cloudSavesService, _actionService, _startUp, resolver.Resolve<IUserSavedData>()));
        _cloudSavesService.AddExternalCloudBehaviour(new CloudSavesFileConflictResolver(
            _cloudSavesService, resolver.Resolve<ISaveFileManager>(), resolver.Resolve<SerializationService>(), resolver.Resolve<IUserAuthenticationService>(), _actionService, _startUp));
        Complete(onProgress, onComplete);
    }
}

/// <summary>Settles which save is played: the one here or the one in the cloud. Whatever becomes of the cloud, the game starts.</summary>
public class CloudSavesLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly ICloudSavesService _cloudSavesService = resolver.Resolve<ICloudSavesService>();
    private bool _isCancelled;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        _isCancelled = false;
        await AccountDeletionProgressPanel.FinishDeletion(resolver);
        if (!await _cloudSavesService.cloudLoadConditions.ShouldAttemptCloudLoad())
            Log.Info("CloudSavesLoadPhase:: shouldLoadCloudSaves is false. Skipping cloud save load.");
        else if (_isCancelled)
            Log.Error("CloudSavesLoadPhase :: Loading was cancelled before save files could be overwritten.");
        else if (await _cloudSavesService.cloudLoader.Load() is var loadResult && loadResult.IsFailure())
            Log.Warning($"[{nameof(CloudSavesLoadPhase)} Error: Load result of {nameof(loadResult)} disabling cloud saves: {loadResult.GetDisableCloudSaveReason()}");
        _cloudSavesService.CloudSavesResolved = true;
        Complete(onProgress, onComplete);
    });

    /// <summary>Once the loader runs, it runs to its end.</summary>
    public override void CancelLoad() => _isCancelled = true;
}

namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>Decides at the start whether the cloud's copy is worth a look.</summary>
public class ValidCloudLoadConditions(ICloudSavesService cloudSavesService, IResolver resolver) : CloudBehaviour(cloudSavesService)
{
    public async Task<bool> ShouldAttemptCloudLoad()
    {
        // Should the cloud not answer now, a later start must still know that this tower began without it.
        if (HasNoLocalProgress())
            SaveDoubt.Raise();
        if (CloudSavesDisabled() || (UserHasUnresolvedFileConflicts() && !HasNoLocalProgress()))
            return false;
        if (await CanLoadLastSavedTime())
            return PriorCloudLoadFileWritingUnsuccessful() || await UserPlayedOnADifferentDevice() || ForceCloudLoad() || HasNoLocalProgress();
        if (!CloudSavesDisabled())
        {
            // There is no copy: nothing to load, and nothing to lose.
            SaveDoubt.Settle();
            CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(false);
        }
        return false;
    }

    public bool CloudSavesDisabled() => _cloudSavesService.cloudDisabler.SavesDisabled;

    public bool UserHasUnresolvedFileConflicts() => QvPlayerPrefs.GetBool(CloudSavesFileConflictResolver.UnresolvedKey);

    public async Task<bool> CanLoadLastSavedTime()
    {
        if (await _cloudSavesService.GetLastSavedUTCTime() is not null)
            return true;
        Log.Info("CanLoadLastSavedTime:: Unable to load last saved time from Cloud Saves.");
        return false;
    }

    public bool PriorCloudLoadFileWritingUnsuccessful() => CloudFileWriter.StoredStatus != CloudFileWriter.Status.SUCCESS;

    public async Task<bool> UserPlayedOnADifferentDevice()
    {
        if (await _cloudSavesService.GetLastDeviceID() is { } device)
            return device != CloudSaveHelpers.GetCloudSaveDeviceIdentifier();
        Log.Error("UserPlayedOnADifferentDevice :: Unable to check conditions, cloud load cloud dependant user prefs have not been retrieved.");
        return false;
    }

    public bool ForceCloudLoad() => CloudSaveHelpers.GetForceLoadCloudSavesPrefVal();

    /// <summary>No tower was ever loaded from this folder. The autosave may have written the player's own record already, which is no progress.</summary>
    public bool HasNoLocalProgress() => resolver.Resolve<IUserSavedData>().isNew
        && SaveGroupFile.StoredIds(resolver.Resolve<ISaveFileManager>()).TrueForAll(static groupId => groupId is nameof(SaveDataGroup.User) or nameof(SaveDataGroup.SerializedDataCache));
}

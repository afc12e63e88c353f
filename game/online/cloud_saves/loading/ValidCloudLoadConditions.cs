namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>Decides at the start whether the cloud's copy is worth a look.</summary>
public class ValidCloudLoadConditions(ICloudSavesService cloudSavesService, IResolver resolver) : CloudBehaviour(cloudSavesService)
{
    public async Task<bool> ShouldAttemptCloudLoad()
    {
        // Should the cloud not answer now, a later start must still know that this tower began without it.
        if (HasNoLocalProgress())
            SaveDoubt.Raise();
        if (CloudSavesDisabled() || UserHasUnresolvedFileConflicts())
            return false;
        if (await CanLoadLastSavedTime())
            return PriorCloudLoadFileWritingUnsuccessful() || await UserPlayedOnADifferentDevice() || ForceCloudLoad() || HasNoLocalProgress();
        if (_cloudSavesService.ownCopies.Seen == CloudCopyStamp.None)
        {
            // There is no copy: nothing to load, and nothing to lose.
            SaveDoubt.Settle();
            CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(false);
        }
        return false;
    }

    public bool CloudSavesDisabled() => _cloudSavesService.cloudDisabler.SavesDisabled;

    /// <summary>Somebody who has chosen the cloud's copy waits for it, and is asked again if it does not come.</summary>
    public bool UserHasUnresolvedFileConflicts() => QvPlayerPrefs.GetBool(CloudSavesFileConflictResolver.UnresolvedKey) && !ForceCloudLoad() && !HasNoLocalProgress();

    public async Task<bool> CanLoadLastSavedTime()
    {
        if (await _cloudSavesService.GetLastSavedUTCTime() is not null)
            return true;
        Log.Info("CanLoadLastSavedTime:: Unable to load last saved time from Cloud Saves.");
        return false;
    }

    public bool PriorCloudLoadFileWritingUnsuccessful() => CloudFileWriter.StoredStatus != CloudFileWriter.Status.SUCCESS;

    /// <summary>Or on this one, in another folder.</summary>
    public async Task<bool> UserPlayedOnADifferentDevice()
    {
        if (await _cloudSavesService.GetLastDeviceID() is not null)
            return !_cloudSavesService.ownCopies.IsSeenOwn;
        Log.Error("UserPlayedOnADifferentDevice :: Unable to check conditions, cloud load cloud dependant user prefs have not been retrieved.");
        return false;
    }

    public bool ForceCloudLoad() => CloudSaveHelpers.GetForceLoadCloudSavesPrefVal();

    /// <summary>No tower was ever loaded from this folder. The autosave may have written the player's own record already, which is no progress.</summary>
    public bool HasNoLocalProgress() => resolver.Resolve<IUserSavedData>().isNew
        && SaveGroupFile.StoredIds(resolver.Resolve<ISaveFileManager>()).TrueForAll(static groupId => groupId is nameof(SaveDataGroup.User) or nameof(SaveDataGroup.SerializedDataCache));
}

using System.Diagnostics.CodeAnalysis;
using Harrowdell.Networking.AmbrelGameServices;
using Vessick.CloudSaves.CloudResults;
using Vessick.CloudSaves.SaveFileOverview;

namespace Vessick.CloudSaves.ExternalCloudBehaviours;

public enum ConflictReason
{
    NoConflict = 0,
    UnableToLoadRemoteSave = 1,
    UsersLastSaveWasOnADifferentDevice = 2,
}

/// <summary>
/// Has the player asked when the save here and the cloud's copy may be two towers, and carries out the answer. Until then nothing is
/// sent, and the question comes again after every load.
/// </summary>
public class CloudSavesFileConflictResolver(
    ICloudSavesService cloudSavesService, ISaveFileManager saveFileManager, SerializationService serializationService,
    IUserAuthenticationService userAuthenticationService, IActionService actionService, IStartup startUp) : CloudBehaviour(cloudSavesService)
{
    public const string UnresolvedKey = "FileConflictUnresolved";
    public const string ReasonKey = "FileConflictReason";

    private readonly Dictionary<SaveFileOverviewTypes, SaveFileOverviewInfo?> saveFileOverviews = [];
    private bool _hasLoaded;
    private bool _isCleanedUp;

    public ConflictReason ActiveConflictReason { get; private set; }

    public override void Initialize()
    {
        userAuthenticationService.LinkIdentityProviderResponse += OnProviderLinked;
        _cloudSavesService.TakenOver += ResolveUserPlayedOnDifferentDevice;
        actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, startUp);
        if (_cloudSavesService.cloudLoadConditions.UserHasUnresolvedFileConflicts())
            _cloudSavesService.cloudDisabler.DisableSaves();
    }

    public override void Cleanup()
    {
        _isCleanedUp = true;
        userAuthenticationService.LinkIdentityProviderResponse -= OnProviderLinked;
        _cloudSavesService.TakenOver -= ResolveUserPlayedOnDifferentDevice;
        actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, startUp);
        CloudWriteHold.Current.End(this);
    }

    /// <summary>Takes back an earlier choice that could not be carried out: what was played since must not be lost to it.</summary>
    public void SetFileConflict(ConflictReason reason)
    {
        if (reason == ConflictReason.NoConflict)
        {
            Log.Error("[CloudSavesFileConflictResolver] Error: Cannot set conflict if with conflict reason being " + reason);
            return;
        }
        ActiveConflictReason = reason;
        QvPlayerPrefs.SetBool(UnresolvedKey, true);
        QvPlayerPrefs.SetInt(ReasonKey, (int)reason);
        CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(false);
        Preferences.SaveNow();
        _cloudSavesService.cloudDisabler.DisableSaves();
        CloudWriteHold.Current.Begin(this);
    }

    public void SetFileConflictResolved()
    {
        ActiveConflictReason = ConflictReason.NoConflict;
        ForgetConflict();
        _cloudSavesService.cloudDisabler.EnableSaves();
        CloudWriteHold.Current.End(this);
    }

    public void HandleUnresolvedFileConflicts()
    {
        var result = _hasLoaded ? new CloudLoadResultValue() : _cloudSavesService.cloudLoader.LoadResultValue;
        if (result.IsReadRemoteSaveError())
            HandleFileConflict(ConflictReason.UnableToLoadRemoteSave);
        // A copy that could not be read gets a new look at every start: a later version of the game may read it.
        else if (QvPlayerPrefs.GetBool(UnresolvedKey))
            HandleFileConflict(ActiveConflictReason == ConflictReason.UnableToLoadRemoteSave ? ActiveConflictReason : ConflictReason.UsersLastSaveWasOnADifferentDevice);
        // A cloud that does not answer cannot be compared: the doubt stays for the next start.
        else if (result == CloudLoadResult.FileConflictDetected || (SaveDoubt.IsRaised && _cloudSavesService.ownCopies.Seen is not null))
            HandleFileConflict(ConflictReason.UsersLastSaveWasOnADifferentDevice);
    }

    public void HandleFileConflict(ConflictReason reason)
    {
        if (reason == ConflictReason.UnableToLoadRemoteSave)
            ResolveUnableToLoadLastRemoteSave();
        else if (reason == ConflictReason.UsersLastSaveWasOnADifferentDevice)
            ResolveUserPlayedOnDifferentDevice();
        else
            Log.Error($"[{nameof(CloudSavesFileConflictResolver)}] Error: No methods built for handling conflict: {reason}");
    }

    public void ResolveUnableToLoadLastRemoteSave()
    {
        SetFileConflict(ConflictReason.UnableToLoadRemoteSave);
        saveFileOverviews.Clear();
        Ask();
    }

    public void ResolveUserPlayedOnDifferentDevice() => CompareAndAsk().Forget();

    public async Task GetLocalAndRemoteSaveFileOverviewInfo()
    {
        await TrySetSaveFileOverview(SaveFileOverviewTypes.Remote, new RemoteReadMethod(_cloudSavesService));
        if (_isCleanedUp)
            return;
        serializationService.TrySerializeSavedData();
        await TrySetSaveFileOverview(SaveFileOverviewTypes.Local, new LocalReadMethod(saveFileManager));
    }

    public bool CanReadSaveFileOverview(SaveFileOverviewTypes type) => TryGetSaveFileOverviewInfo(type, out _);

    public bool TryGetSaveFileOverviewInfo(SaveFileOverviewTypes type, [NotNullWhen(true)] out SaveFileOverviewInfo? overview) =>
        (overview = saveFileOverviews.GetValueOrDefault(type)) is not null;

    /// <summary>
    /// The conflict stays open until the copy is there. Saves stay off: the last writes of this run are those of the tower that was given up.
    /// </summary>
    public void ResolveConflictUsingRemoteSave()
    {
        ActiveConflictReason = ConflictReason.NoConflict;
        CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(true);
        Preferences.SaveNow();
        startUp.ResetGame(false);
    }

    public void ResolveConflictUsingLocalSave()
    {
        SetFileConflictResolved();
        _cloudSavesService.TakeOver();
    }

    internal static void ForgetConflict()
    {
        QvPlayerPrefs.SetBool(UnresolvedKey, false);
        QvPlayerPrefs.SetInt(ReasonKey, (int)ConflictReason.NoConflict);
        SaveDoubt.Settle();
    }

    private async Task CompareAndAsk()
    {
        SetFileConflict(ConflictReason.UsersLastSaveWasOnADifferentDevice);
        await GetLocalAndRemoteSaveFileOverviewInfo();
        if (_isCleanedUp || ActiveConflictReason == ConflictReason.NoConflict)
            return;
        // Also a copy that this tower has grown from: it was only refused before the cloud could be compared.
        if (_cloudSavesService.ownCopies.IsSeenOwn && !SaveDoubt.IsRaised)
            ResolveConflictUsingLocalSave();
        else
            Ask();
    }

    private async Task TrySetSaveFileOverview(SaveFileOverviewTypes type, ISaveFileOverviewReadMethod readMethod)
    {
        var creator = new SaveFileOverviewCreator(readMethod);
        await creator.TryReadSave();
        saveFileOverviews[type] = creator.CreateSaveFileOverviewInfo();
    }

    private void Ask()
    {
        var action = actionService.Get<CloudSavesFileConflictAction>();
        action.SetCanReadFromRemote(CanReadSaveFileOverview(SaveFileOverviewTypes.Remote));
        actionService.Dispatch(action);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        HandleUnresolvedFileConflicts();
        _hasLoaded = true;
    }

    private void OnProviderLinked(ExternalAuthenticationLinkResponse response)
    {
        if (response == ExternalAuthenticationLinkResponse.SignedIntoExistingAccount)
            ResolveUserPlayedOnDifferentDevice();
    }
}

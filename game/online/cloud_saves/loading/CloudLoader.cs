using Vessick.CloudSaves.CloudResults;
using Vessick.CloudSaves.PlayerPrefs.CloudPlayerPrefs;

namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>
/// Fetches the cloud's copy, checks all of it, and puts it in place of the save and the preferences on this machine: both or neither,
/// and only when the player has chosen so or there is nothing to replace.
/// </summary>
public class CloudLoader(ICloudSavesService cloudSavesService, IResolver resolver) : CloudBehaviour(cloudSavesService)
{
    private Dictionary<string, string> _loadedData = [];

    public CloudLoadResultValue LoadResultValue { get; private set; } = new();

    public async Task<CloudLoadResultValue> Load()
    {
        var result = LoadResultValue = new CloudLoadResultValue();
        if (_cloudSavesService.cloudDisabler.SavesDisabled)
            result.SetResult(CloudLoadResult.DisabledError);
        else if (await TryLoadDataFromNetwork())
            result.SetResult(Apply());
        else
            Log.Info("CloudLoader :: Couldn't load data from the network. Aborting cloud saves load.");
        if (result.IsReadRemoteSaveError())
            Log.Info($"{nameof(CloudLoader)} :: The response from the {nameof(Load)} resulted in error code associated with result: {result}.");
        _loadedData = [];
        return result;
    }

    public async Task<bool> TryLoadDataFromNetwork()
    {
        _loadedData = await _cloudSavesService.GetAllValues();
        if (_loadedData.Count == 0)
            LoadResultValue.SetResult(CloudLoadResult.NetworkLoadError);
        return _loadedData.Count > 0;
    }

    private CloudLoadResult Apply()
    {
        if (!_loadedData.ContainsKey(CloudSaveKeyNames.LastDeviceId))
            return CloudLoadResult.CantLocateLastDeviceIDError;
        var conditions = _cloudSavesService.cloudLoadConditions;
        if (conditions.ForceCloudLoad() || conditions.HasNoLocalProgress())
            return Replace();
        if (_cloudSavesService.ownCopies.IsSeenOwn)
            return CloudLoadResult.Undetermined;
        _cloudSavesService.cloudDisabler.DisableSaves();
        return CloudLoadResult.FileConflictDetected;
    }

    private CloudLoadResult Replace()
    {
        foreach (var key in _loadedData.Keys.Where(static key => !IsRestored(key)))
            Log.Detail($"CloudLoader :: Skipping loaded key {key} (no ZP or Qv prefix)");
        if (ReadPreferences() is not { } preferences)
            return CloudLoadResult.PlayerPrefLoadError;
        if (ReadGroups() is not { Count: > 0 } groups
            || !_cloudSavesService.cloudFileWriter.AttemptSafelyOverwriteLocalSaveWithCloudSave(groups, () => Adopt(preferences)))
            return CloudLoadResult.PloventLoadError;
        resolver.Resolve<SerializationService>().ReloadSavedData();
        _cloudSavesService.TakeOver();
        return CloudLoadResult.PloventLoad;
    }

    /// <summary>All that the preferences must say from the moment in which the files are the cloud's.</summary>
    private void Adopt(List<CloudPlayerPref> preferences)
    {
        var stageIndex = AddressableExtensions.GetStageIndex();
        foreach (var (_, key, _) in CloudPlayerPrefExtractor.Mirrored)
            QvPlayerPrefs.DeleteKey(key);
        preferences.ForEach(static preference => CloudPlayerPrefUtils.TryOverWriteLocalPlayerPref(preference));
        // This start has not passed the download: the load will find the index too low and lead there.
        if (stageIndex < AddressableExtensions.EndOfFtueStageIndex && AddressableExtensions.GetStageIndex() >= AddressableExtensions.EndOfFtueStageIndex)
            QvPlayerPrefs.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex);

        QvPlayerPrefs.SetString(CloudSavePrefNames.LoadedCopy, CloudCopyStamp.Of(_loadedData).ToString());
        CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(false);
        CloudSavesFileConflictResolver.ForgetConflict();
    }

    private List<CloudPlayerPref>? ReadPreferences()
    {
        var all = new List<CloudPlayerPref>();
        foreach (var group in NamesAfter(CloudSaveKeyNames.PlayerPrefDataJsonPrefix))
        {
            if (!CloudPlayerPrefJsonUtils.TryDeserializeCloudPlayerPrefs(_loadedData[CloudSaveKeyNames.PlayerPrefDataJsonPrefix + group], out var preferences))
            {
                Log.Error($"[CloudLoader] Error: Trying to deserialize cloud player prefs in group {group}.");
                return null;
            }
            all.AddRange(preferences.Where(static preference => CloudPlayerPrefExtractor.TypeOf(preference.playerPrefKey) is not null));
        }
        foreach (var preference in all.Where(static preference => !CloudPlayerPrefUtils.CanOverWriteLocalPlayerPref(preference)))
        {
            Log.Error($"[CloudLoader] Error: Trying to over write player pref {preference.playerPrefKey} with value {preference.playerPrefValue} and type {preference.playerPrefType}.");
            return null;
        }
        return all;
    }

    private List<(string name, byte[] data)>? ReadGroups()
    {
        var groupIds = _loadedData.TryGetValue(CloudSaveKeyNames.Groups, out var named)
            ? named.Split(',', StringSplitOptions.RemoveEmptyEntries)
            : NamesAfter(CloudSaveKeyNames.PloventBinaryPrefix);
        var groups = new List<(string name, byte[] data)>();
        foreach (var groupId in groupIds)
        {
            // The id becomes the name of a file.
            if (!GroupedSerializer.IsGroupId(groupId) || !_loadedData.TryGetValue(CloudSaveKeyNames.PloventBinaryPrefix + groupId, out var text)
                || !SaveDataManipulator.ValidateAndPrepareCloudSaveDataForFileWrite(text, out var bytes))
            {
                Log.Error($"LoadPloventSaveData :: Unable to parse value for key {groupId}. Aborting cloud save load.");
                return null;
            }
            groups.Add((groupId, bytes));
        }
        return groups;
    }

    private static bool IsRestored(string key) =>
        key.StartsWith(CloudSaveKeyNames.PloventBinaryPrefix, StringComparison.Ordinal) || key.StartsWith(CloudSaveKeyNames.PlayerPrefDataJsonPrefix, StringComparison.Ordinal);

    private string[] NamesAfter(string prefix) =>
        [.. _loadedData.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal)).Select(key => key[prefix.Length..])];
}

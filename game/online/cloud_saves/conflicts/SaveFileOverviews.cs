/*
 * Boils a save down to what a player can compare: episode, time of the last save and three
 * currency amounts. SaveFileOverviewCreator drives a read method in a fixed order: preparing
 * clears earlier findings, reading fills them, and only a successful read is turned into an
 * overview. The local and the remote method differ in where they fetch the values, while their
 * base class decides whether enough was found and formats the result. A read that comes up short
 * therefore gives no overview instead of a half-filled one.
 */
using System.Globalization;
using Vessick.CloudSaves.PlayerPrefs.CloudPlayerPrefs;

namespace Vessick.CloudSaves.SaveFileOverview;

public enum SaveFileOverviewTypes
{
    Local = 0,
    Remote = 1,
}

/// <summary>What a player knows a save by. The numbers and the time are texts of the invariant culture.</summary>
public sealed record SaveFileOverviewInfo(string CurrentEpisode, string LastSaveDate, string NumSoftCurrency, string NumBattleCurrency, string NumHardCurrency)
{
    /// <summary>A later episode, or the same one played later.</summary>
    public bool IsFurtherThan(SaveFileOverviewInfo other) => Progress.CompareTo(other.Progress) > 0;

    /// <summary>
    /// Tuples compare item by item, so the time counts only between equal episodes: episode 5 from
    /// last week is further than episode 4 from today. The episode is parsed because as text "10"
    /// would sort before "9". A null time sorts before every real one.
    /// </summary>
    private (int Episode, DateTime? Time) Progress => (int.Parse(CurrentEpisode, CultureInfo.InvariantCulture), CloudSaveHelpers.ParseTime(LastSaveDate));
}

/// <summary>Reads as much of a save as its overview needs.</summary>
public interface ISaveFileOverviewReadMethod
{
    void PrepareReadSaveFile();
    Task<bool> TryReadFromSaveFile();
    /// <summary>
    /// Valid only after TryReadFromSaveFile has returned true; the standard methods rely on their
    /// fields being filled by then.
    /// </summary>
    SaveFileOverviewInfo CreateOverviewFromReadSaveFile();
}

/// <summary>Makes the overview of one save.</summary>
public class SaveFileOverviewCreator(ISaveFileOverviewReadMethod readMethod)
{
    private ISaveFileOverviewReadMethod _readMethod = readMethod;
    private bool _canCreateSaveFileOverview;

    /// <summary>
    /// The flag falls with the old method, because the new one has not read anything yet.
    /// </summary>
    public void SetReadMethod(ISaveFileOverviewReadMethod readMethod) => (_readMethod, _canCreateSaveFileOverview) = (readMethod, false);

    public async Task<bool> TryReadSave()
    {
        _readMethod.PrepareReadSaveFile();
        return _canCreateSaveFileOverview = await _readMethod.TryReadFromSaveFile();
    }

    /// <summary>None when the last read failed.</summary>
    public SaveFileOverviewInfo? CreateSaveFileOverviewInfo() => _canCreateSaveFileOverview ? _readMethod.CreateOverviewFromReadSaveFile() : null;
}

/// <summary>An overview from the group of currencies, the stage index and the time of the last save.</summary>
public abstract class StandardReadMethod : ISaveFileOverviewReadMethod
{
    protected const string CurrencyGroup = nameof(SaveDataGroup.Currency);

    private const string softCurrencyKey = "mg_content_mg_currency_soft";
    private const string hardCurrencyKey = "shrd_currency_hard";
    private const string battleCurrencyKey = "shrd_currency_battle";
    private const string defaultSaveFileValue = "0";

    /// <summary>
    /// Null means that the group was not read, which fails the whole read. An empty dictionary
    /// counts as read and shows each amount as "0".
    /// </summary>
    protected Dictionary<string, ISavedData?>? _currencySavedData;
    protected string? _lastSaveDateString;

    /// <summary>Nothing writes it in the first episode.</summary>
    protected int _stageIndex;

    /// <summary>
    /// The stage index is left out of this test, since its initial 0 is also a valid value.
    /// </summary>
    protected bool IsRead => _currencySavedData is not null && _lastSaveDateString is not null;

    public void PrepareReadSaveFile() => (_currencySavedData, _lastSaveDateString, _stageIndex) = (null, null, 0);

    public abstract Task<bool> TryReadFromSaveFile();

    /// <summary>
    /// The stored index counts from zero and the player's episodes from one, so index 0 is shown as
    /// "1".
    /// </summary>
    public SaveFileOverviewInfo CreateOverviewFromReadSaveFile() => new(
        (_stageIndex + 1).ToString(CultureInfo.InvariantCulture), _lastSaveDateString!, AmountOf(softCurrencyKey), AmountOf(battleCurrencyKey), AmountOf(hardCurrencyKey));

    private string AmountOf(string savedId)
    {
        // An entry that is missing, null or of another type ends in the default below, so one
        // absent currency does not cost the whole overview.
        if (_currencySavedData!.GetValueOrDefault(savedId) is CurrencySavedData currency)
            return currency.amount.ToString(CultureInfo.InvariantCulture);
        Log.Warning($"SaveFileOverviewInfo Warning: Unable to get currency save data with {savedId} return default value instead.");
        return defaultSaveFileValue;
    }
}

/// <summary>Reads the save on this machine.</summary>
public class LocalReadMethod(ISaveFileManager saveFileManager) : StandardReadMethod
{
    public override Task<bool> TryReadFromSaveFile()
    {
        try
        {
            // A missing file becomes an empty group and the read can still succeed. An unreadable
            // one leaves the field null, so IsRead turns out false.
            _currencySavedData = saveFileManager.ReadFromFile(CurrencyGroup, ".bin") is { } bytes ? SaveDataManipulator.DeserializeObject(bytes, DataFormat.Binary).data : [];
        }
        catch (Exception failure) when (failure is RecordException || FileTroubles.IsRefusal(failure))
        {
            Log.Warning($"{CurrencyGroup}.bin: {failure.Message}");
        }
        _stageIndex = AddressableExtensions.GetStageIndex();
        // Without a time of the last save the read counts as failed, even when the currencies were
        // found.
        _lastSaveDateString = saveFileManager.GetLastSavedDateTime() is { } time ? CloudSaveHelpers.FormatTime(time) : null;
        return Task.FromResult(IsRead);
    }
}

/// <summary>Reads the cloud's copy.</summary>
public class RemoteReadMethod(ICloudSavesService cloudSavesService) : StandardReadMethod
{
    private const string CurrencyKey = CloudSaveKeyNames.PloventBinaryPrefix + CurrencyGroup;
    private const string ProgressKey = CloudSaveKeyNames.PlayerPrefDataJsonPrefix + nameof(CloudSavePlayerPrefGroup.Progress);

    public override async Task<bool> TryReadFromSaveFile()
    {
        var values = await cloudSavesService.TryGetValuesByKeys([CurrencyKey, ProgressKey, CloudSaveKeyNames.LastSavedKey]);
        // Progress is required: a null answer, an absent entry or one that cannot be deserialized
        // ends the read.
        if (values is null || !values.TryGetValue(ProgressKey, out var progress) || !CloudPlayerPrefJsonUtils.TryDeserializeCloudPlayerPrefs(progress, out var preferences))
            return false;
        // Unlike in the local read, a missing group is not replaced by an empty one: the field
        // stays null and IsRead gives false.
        if (values.TryGetValue(CurrencyKey, out var currencies) && SaveDataManipulator.TryExtractCloudSaveData(currencies, out var group))
            _currencySavedData = group.data;
        var index = preferences.FindLast(static preference => preference.playerPrefKey == ProgressPrefs.CurrentStageIndex).playerPrefValue;
        // Text that is no whole number gives index 0, which is shown as episode 1.
        _stageIndex = int.TryParse(index, CultureInfo.InvariantCulture, out var number) ? number : 0;
        _lastSaveDateString = values.GetValueOrDefault(CloudSaveKeyNames.LastSavedKey);
        return IsRead;
    }
}

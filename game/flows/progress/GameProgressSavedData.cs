/*
 * Holds the last started and last completed ids and a status for each moment in memory, and writes
 * changes through to four preferences. The constructor enters the content's moments as false;
 * LoadSavedData then raises those that the stored lists mark as reached. Loading such a list and
 * recording a moment both go through Record, which rewrites the whole list, saves and dispatches
 * FTUEProgressSavedAction. Setting a last id does not save by itself, so the tracker sets it
 * before it adds the moment.
 */
namespace Vessick.Simulation;

/// <summary>Which moments of the tutorial were started and completed, as it stands in the preferences.</summary>
public class GameProgressSavedData : ProgressSavedData
{
    public const string LastStartedKey = "LastStartedFTUEId";
    public const string LastCompletedKey = "LastCompletedFTUEId";
    public const string StartedStatusesKey = "FTUEMomentStartedStatuses";
    public const string CompletedStatusesKey = "FTUEMomentCompletedStatuses";

    private readonly IActionService? _actionService;

    // The moments of the content come first, in their order; that is the order of the stored lists.
    private readonly OrderedDictionary<string, bool> momentStartedDictionary = new(StringComparer.Ordinal);
    private readonly OrderedDictionary<string, bool> momentCompletedDictionary = new(StringComparer.Ordinal);
    private string lastStartedFTUEMomentId = "";
    private string lastCompletedFTUEMomentId = "";

    public GameProgressSavedData(ILearningDatabase learningDatabase, IActionService? actionService)
    {
        _actionService = actionService;
        foreach (var moment in learningDatabase.Moments)
            momentStartedDictionary[moment.Id] = momentCompletedDictionary[moment.Id] = false;
    }

    public IReadOnlyDictionary<string, bool> MomentStartedDictionary => momentStartedDictionary;
    public IReadOnlyDictionary<string, bool> MomentCompletedDictionary => momentCompletedDictionary;

    /// <summary>False for a player who has not begun the tutorial.</summary>
    public override bool LoadSavedData()
    {
        // The results for completed moments are ignored, because a player may have started one and
        // completed none. They are read first, since the return below stops early when the last
        // started id is missing.
        LastCompletedFTUEMomentLoad();
        LoadStatuses(CompletedStatusesKey, momentCompletedDictionary);
        return LastStartedFTUEMomentLoad() && LoadStatuses(StartedStatusesKey, momentStartedDictionary);
    }

    public override bool LastStartedFTUEMomentLoad() =>
        LoadId(LastStartedKey, ref lastStartedFTUEMomentId, "Cannot load 'Started' FTUE ID!", "Loaded 'Started' FTUE ID: ");

    public override bool LastCompletedFTUEMomentLoad() =>
        LoadId(LastCompletedKey, ref lastCompletedFTUEMomentId, "Cannot load 'Completed' FTUE ID!", "Loaded 'Complete' FTUE ID: ");

    public override string GetLastStartedFTUEMomentId() => lastStartedFTUEMomentId;

    public override string GetLastCompletedFTUEMomentId() => lastCompletedFTUEMomentId;

    public override void SetLastStartedFTUEMomentId(string momentId) => QvPlayerPrefs.SetString(LastStartedKey, lastStartedFTUEMomentId = momentId);

    public override void SetLastCompletedFTUEMomentId(string momentId) => QvPlayerPrefs.SetString(LastCompletedKey, lastCompletedFTUEMomentId = momentId);

    public override void AddStartedFTUEMoment(string momentId) => Record(StartedStatusesKey, momentStartedDictionary, momentId);

    public override void AddCompletedFTUEMoment(string momentId) => Record(CompletedStatusesKey, momentCompletedDictionary, momentId);

    public override void SaveFTUEProgress()
    {
        SetLastStartedFTUEMomentId(lastStartedFTUEMomentId);
        SetLastCompletedFTUEMomentId(lastCompletedFTUEMomentId);
        // Without ids Record changes no status and just writes the list out, so this method saves
        // and dispatches twice.
        Record(StartedStatusesKey, momentStartedDictionary);
        Record(CompletedStatusesKey, momentCompletedDictionary);
    }

    /// <summary>What is in memory stays as it is until the next load.</summary>
    public override void ClearSavedData()
    {
        // The key of the tutorial's version is not among these and stays.
        foreach (var key in (string[])[LastStartedKey, LastCompletedKey, StartedStatusesKey, CompletedStatusesKey])
            QvPlayerPrefs.DeleteKey(key);
        QvPlayerPrefs.Save();
        Log.Info("FTUE Progress Saved Data cleared.");
    }

    public override void Cleanup()
    {
        // Only memory is emptied; the preferences stay for the next load. The content's moments
        // are entered by the constructor alone, so that load brings back just the reached ones.
        lastStartedFTUEMomentId = lastCompletedFTUEMomentId = "";
        momentStartedDictionary.Clear();
        momentCompletedDictionary.Clear();
    }

    private static bool LoadId(string key, ref string momentId, string whenMissing, string whenLoaded)
    {
        if (!QvPlayerPrefs.HasKey(key))
        {
            Log.Warning(whenMissing);
            return false;
        }
        momentId = QvPlayerPrefs.GetString(key);
        Log.Info(whenLoaded + momentId);
        return true;
    }

    /// <summary>Each entry is a moment's id and, without a gap, 1 or 0. One that makes no sense costs no other moment its status.</summary>
    private bool LoadStatuses(string key, OrderedDictionary<string, bool> statuses)
    {
        if (!QvPlayerPrefs.HasKey(key))
        {
            Log.Warning("Cannot load Moment Statuses!");
            return false;
        }
        List<string> reached = [];
        foreach (var entry in QvPlayerPrefs.GetStringArray(key))
        {
            // The last character is the status and the rest the id: intro1 marks intro, and step11
            // marks step1. An entry ending in 0 is passed over, so a load raises statuses but does
            // not lower them. A lone 1 has no id and is skipped without a warning.
            if (entry is [_, .., '1'])
                reached.Add(entry[..^1]);
            else if (entry is [.., < '0' or > '9'])
                Log.Warning($"FormatException: Cannot load {key}!");
        }
        // The ids are collected first so that the list is written once, after the loop has read
        // it. An id unknown to the content is kept, at the end of the list.
        if (reached.Count > 0)
            Record(key, statuses, [.. reached]);
        Log.Info($"Loaded {key}.");
        return true;
    }

    private void Record(string key, OrderedDictionary<string, bool> statuses, params ReadOnlySpan<string> momentIds)
    {
        foreach (var momentId in momentIds)
            statuses[momentId] = true;
        // With intro reached and shop not, the list becomes intro1, shop0.
        QvPlayerPrefs.SetStringArray(key, [.. statuses.Select(static status => status.Key + (status.Value ? '1' : '0'))]);
        // Saving comes before the dispatch, so listeners find the preferences already written.
        QvPlayerPrefs.Save();
        _actionService?.Dispatch<FTUEProgressSavedAction>();
    }
}

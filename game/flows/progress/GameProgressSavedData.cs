namespace Vessick.Simulation;

/// <summary>Which moments of the tutorial were started and completed, as it stands in the preferences.</summary>
public class GameProgressSavedData
{
    public const string LastStartedKey = "LastStartedFTUEId";
    public const string LastCompletedKey = "LastCompletedFTUEId";
    public const string StartedStatusesKey = "FTUEMomentStartedStatuses";
    public const string CompletedStatusesKey = "FTUEMomentCompletedStatuses";

    private readonly IActionService _actionService;

    // The moments of the content come first, in their order; that is the order of the stored lists.
    private readonly OrderedDictionary<string, bool> _started = new(StringComparer.Ordinal);
    private readonly OrderedDictionary<string, bool> _completed = new(StringComparer.Ordinal);

    public GameProgressSavedData(ILearningDatabase learningDatabase, IActionService actionService)
    {
        _actionService = actionService;
        foreach (var moment in learningDatabase.Moments)
        {
            _started[moment.Id] = false;
            _completed[moment.Id] = false;
        }
    }

    public IReadOnlyDictionary<string, bool> MomentStartedDictionary => _started;
    public IReadOnlyDictionary<string, bool> MomentCompletedDictionary => _completed;
    public string LastStartedFTUEMomentId { get; private set; } = "";
    public string LastCompletedFTUEMomentId { get; private set; } = "";

    /// <summary>False for a player who has not begun the tutorial.</summary>
    public bool LoadSavedData()
    {
        LastCompletedFTUEMomentId = QvPlayerPrefs.GetString(LastCompletedKey);
        LoadStatuses(CompletedStatusesKey, _completed);
        LastStartedFTUEMomentId = QvPlayerPrefs.GetString(LastStartedKey);
        return QvPlayerPrefs.HasKey(LastStartedKey) && LoadStatuses(StartedStatusesKey, _started);
    }

    public void AddStartedFTUEMoment(string momentId)
    {
        LastStartedFTUEMomentId = momentId;
        QvPlayerPrefs.SetString(LastStartedKey, momentId);
        Record(momentId, _started, StartedStatusesKey);
    }

    public void AddCompletedFTUEMoment(string momentId)
    {
        LastCompletedFTUEMomentId = momentId;
        QvPlayerPrefs.SetString(LastCompletedKey, momentId);
        Record(momentId, _completed, CompletedStatusesKey);
    }

    /// <summary>What is in memory stays as it is until the next load.</summary>
    public static void ClearSavedData()
    {
        foreach (var key in (string[])[LastStartedKey, LastCompletedKey, StartedStatusesKey, CompletedStatusesKey])
            QvPlayerPrefs.DeleteKey(key);
        QvPlayerPrefs.Save();
        Log.Info("FTUE Progress Saved Data cleared.");
    }

    /// <summary>Each entry is a moment's id and, without a gap, 1 or 0. One that makes no sense costs no other moment its status.</summary>
    private static bool LoadStatuses(string key, OrderedDictionary<string, bool> statuses)
    {
        if (!QvPlayerPrefs.HasKey(key))
            return false;
        foreach (var entry in QvPlayerPrefs.GetStringArray(key))
        {
            if (entry.Length > 1 && char.IsAsciiDigit(entry[^1]))
                statuses[entry[..^1]] = entry[^1] == '1';
            else if (entry.Length > 0)
                Log.Warning($"{key} has an entry that cannot be read: \"{entry}\".");
        }
        return true;
    }

    private void Record(string momentId, OrderedDictionary<string, bool> statuses, string key)
    {
        statuses[momentId] = true;
        QvPlayerPrefs.SetStringArray(key, [.. statuses.Select(static status => status.Key + (status.Value ? '1' : '0'))]);
        QvPlayerPrefs.Save();
        _actionService.Dispatch<FTUEProgressSavedAction>();
    }
}

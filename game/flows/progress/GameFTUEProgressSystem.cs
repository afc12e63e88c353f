/*
 * Supplies the game's own version note, tracker, resumer and saved data to the general progress
 * system, and answers whether a given moment was started or completed. Loading notes the version,
 * reads the saved data and lets the resumer compare the last two ids. Starts and completions go
 * through GameProgressTracker into GameProgressSavedData, and a completion then recomputes the
 * resumer's flag. The two checks read the saved statuses first and fall back on the episode that
 * the player has reached.
 */
namespace Vessick.Simulation;

/// <summary>
/// The player's way through the tutorial's moments. A moment whose feature opens by itself at an episode that the player has reached
/// counts as started and completed.
/// </summary>
public class GameFTUEProgressSystem : FTUEProgressSystem
{
    private readonly FeatureUnlockData? _featureUnlockData;
    /// <summary>
    /// The same object is also _progressResumer; this field keeps its own type, because the checks
    /// for a single moment are not on the base class.
    /// </summary>
    private readonly GameProgressResumer _gameProgressResumer = new();
    private readonly GameProgressSavedData _gameProgressSavedData;

    public GameFTUEProgressSystem(ILearningDatabase learningDatabase, IActionService? actionService, FeatureUnlockData? featureUnlockData)
    {
        _featureUnlockData = featureUnlockData;
        _systemVersion = new GameVersion();
        _progressTracker = new GameProgressTracker();
        _progressResumer = _gameProgressResumer;
        _progressSavedData = _gameProgressSavedData = new GameProgressSavedData(learningDatabase, actionService);
    }

    public virtual bool CheckIfFTUEMomentStarted(string momentId) =>
        _gameProgressResumer.CheckIfFTUEMomentStarted(momentId, _gameProgressSavedData) || IsFeatureUnlocked(momentId);

    public virtual bool CheckIfFTUEMomentCompleted(string momentId) =>
        _gameProgressResumer.CheckIfFTUEMomentCompleted(momentId, _gameProgressSavedData) || IsFeatureUnlocked(momentId);

    /// <summary>A feature opens one episode after the one that its lock names: in between it is the tutorial's to show.</summary>
    private bool IsFeatureUnlocked(string momentId)
    {
        if (_featureUnlockData is null)
            return false;
        // With EpisodeUnlocked 5, a stage index of 4 does not open the feature and 5 does. The
        // search goes on past an entry not reached yet, so of several entries for one moment the
        // lowest episode decides. The result is worked out on each call and not saved.
        foreach (var unlock in _featureUnlockData.FeaturesUnlockedAtEpisodes)
            if (unlock.MomentData?.Id == momentId && QvPlayerPrefs.GetInt(ProgressPrefs.CurrentStageIndex) >= unlock.EpisodeUnlocked)
                return true;
        return false;
    }
}

/// <summary>Notes which version of the tutorial wrote the progress. So far no version has to convert anything.</summary>
public class GameVersion : Harrowdell.FTUE.Version
{
    private const string Key = "LastFTUESystemVersion";

    public override string VersionNumber => "0.0.4";

    public override void UpdateSystemVersionNumber()
    {
        // The comparison must come before the write, or the stored version would always equal the
        // current one and a change would go unnoticed.
        if (CheckIfNewSystemVersion())
            OnSystemVersionUpdated();
        QvPlayerPrefs.SetString(Key, VersionNumber);
    }

    public override void OnSystemVersionUpdated() => Log.Info("New FTUE System version: " + VersionNumber);

    public override bool CheckIfNewSystemVersion()
    {
        // Any difference counts, older or newer: a stored 0.0.3 gives true. With no stored version
        // the answer is false, and UpdateSystemVersionNumber then writes one.
        if (QvPlayerPrefs.HasKey(Key))
            return QvPlayerPrefs.GetString(Key) != VersionNumber;
        Log.Warning("No last saved version of the FTUE System can be found!");
        return false;
    }
}

/// <summary>Records the start and the end of a moment; nothing lies between them.</summary>
public class GameProgressTracker : ProgressTracker
{
    public override bool StartFTUEMoment(string momentId, ProgressSavedData savedData) =>
        Record(momentId, "Started", savedData.AddStartedFTUEMoment, savedData.SetLastStartedFTUEMomentId);

    public override bool UpdateFTUEMoment(string momentId, ProgressSavedData savedData) => false;

    public override bool CompleteFTUEMoment(string momentId, ProgressSavedData savedData) =>
        Record(momentId, "Completed", savedData.AddCompletedFTUEMoment, savedData.SetLastCompletedFTUEMomentId);

    private static bool Record(string momentId, string status, Action<string> add, Action<string> setLast)
    {
        if (string.IsNullOrEmpty(momentId))
        {
            Log.Warning($"Cannot save empty '{status}' FTUE ID!");
            return false;
        }
        // Whoever hears that the list was saved reads the last id with it.
        setLast(momentId);
        // This call writes the status list, saves the preferences and dispatches the notice, so
        // the last id set above is covered by the same save.
        add(momentId);
        Log.Info($"{status} FTUE ID: {momentId}");
        return true;
    }
}

/// <summary>A moment was interrupted when the one started last is not the one completed last.</summary>
public class GameProgressResumer : ProgressResumer
{
    private bool shouldResume;

    public override bool ShouldResume => shouldResume;

    public override bool CheckIfFTUEShouldResume(ProgressSavedData savedData)
    {
        UpdateShouldResume(savedData);
        var (started, completed) = (savedData.LastStartedFTUEMomentId, savedData.LastCompletedFTUEMomentId);
        if (started.Length == 0)
            Log.Warning("Cannot load resume FTUE when missing last 'Started' FTUE ID!");
        else if (shouldResume)
            Log.Info($"Last Started FTUE: {started}. Last Completed FTUE: {completed}. FTUE IDs do not match, did you want to resume FTUE moment: {started}?");
        return shouldResume;
    }

    /// <summary>
    /// If intro was started last and nothing is completed, the flag becomes true; once intro is
    /// also the last completed, it becomes false. Only these two ids count, so an earlier moment
    /// left unfinished is not noticed after a later one was started and completed.
    /// </summary>
    public override void UpdateShouldResume(ProgressSavedData savedData) =>
        shouldResume = savedData.LastStartedFTUEMomentId is { Length: > 0 } started && started != savedData.LastCompletedFTUEMomentId;

    /// <summary>
    /// The last started id stays stored after its moment is completed, so the flag has to hold it
    /// back here.
    /// </summary>
    public override string GetIDToResume(ProgressSavedData savedData) => shouldResume ? savedData.LastStartedFTUEMomentId : "";

    public override void Cleanup() => shouldResume = false;

    /// <summary>
    /// The constructor of the saved data enters each moment of the content as false, so a miss
    /// means an id that is neither in the content nor recorded, or data that has been cleaned up
    /// since.
    /// </summary>
    public bool CheckIfFTUEMomentStarted(string momentId, GameProgressSavedData savedData)
    {
        if (string.IsNullOrEmpty(momentId))
            Log.Warning("Cannot check if FTUE Moment started when momentID is null/empty!");
        else if (savedData.MomentStartedDictionary.TryGetValue(momentId, out var isStarted))
            return isStarted;
        else
            Log.Info($"Moment started dictionary does not contain {momentId}. Returning false.");
        return false;
    }

    public bool CheckIfFTUEMomentCompleted(string momentId, GameProgressSavedData savedData)
    {
        if (!string.IsNullOrEmpty(momentId) && savedData.MomentCompletedDictionary.TryGetValue(momentId, out var isCompleted))
            return isCompleted;
        Log.Info("Cannot check if FTUE Moment completed when momentID is null/empty!");
        return false;
    }
}

namespace Vessick.Simulation;

/// <summary>
/// The player's way through the tutorial's moments. A moment whose feature opens by itself at an episode that the player has reached
/// counts as started and completed.
/// </summary>
public class GameFTUEProgressSystem
{
    public const string SystemVersion = "0.0.4";
    public const string SystemVersionKey = "LastFTUESystemVersion";

    private readonly GameProgressSavedData _savedData;
    private readonly FeatureUnlockData? _featureUnlockData;

    public GameFTUEProgressSystem(ILearningDatabase learningDatabase, IActionService actionService, FeatureUnlockData? featureUnlockData)
    {
        _savedData = new GameProgressSavedData(learningDatabase, actionService);
        _featureUnlockData = featureUnlockData;
    }

    public bool Loaded { get; private set; }

    /// <summary>Whether the game was left in the middle of a moment.</summary>
    public bool ShouldResumeFTUEMoment { get; private set; }

    public string GetFTUEMomentToResume() => ShouldResumeFTUEMoment ? _savedData.LastStartedFTUEMomentId : "";

    public bool LoadFTUEProgress()
    {
        if (Loaded)
        {
            Log.Info("FTUE ProgressSystem already loaded. Aborting subsequent load.");
            return true;
        }
        if (QvPlayerPrefs.GetString(SystemVersionKey) != SystemVersion)
        {
            QvPlayerPrefs.SetString(SystemVersionKey, SystemVersion);
            QvPlayerPrefs.Save();
        }
        Loaded = _savedData.LoadSavedData();
        if (Loaded)
            UpdateShouldResume();
        return Loaded;
    }

    public void UnloadFTUEProgress()
    {
        Loaded = false;
        ShouldResumeFTUEMoment = false;
    }

    public void ClearSavedData()
    {
        GameProgressSavedData.ClearSavedData();
        Loaded = false;
    }

    /// <summary>Answers whether it was recorded.</summary>
    public bool StartFTUEMoment(string momentId)
    {
        if (string.IsNullOrEmpty(momentId))
        {
            Log.Warning("Cannot save empty 'Started' FTUE ID!");
            return false;
        }
        _savedData.AddStartedFTUEMoment(momentId);
        return true;
    }

    public bool CompleteFTUEMoment(string momentId)
    {
        if (string.IsNullOrEmpty(momentId))
        {
            Log.Warning("Cannot save empty 'Completed' FTUE ID!");
            return false;
        }
        _savedData.AddCompletedFTUEMoment(momentId);
        UpdateShouldResume();
        return true;
    }

    public bool CheckIfFTUEMomentStarted(string momentId) => IsOn(_savedData.MomentStartedDictionary, momentId) || IsFeatureUnlocked(momentId);

    public bool CheckIfFTUEMomentCompleted(string momentId) => IsOn(_savedData.MomentCompletedDictionary, momentId) || IsFeatureUnlocked(momentId);

    private static bool IsOn(IReadOnlyDictionary<string, bool> statuses, string momentId) =>
        !string.IsNullOrEmpty(momentId) && statuses.TryGetValue(momentId, out var isOn) && isOn;

    private void UpdateShouldResume() =>
        ShouldResumeFTUEMoment = _savedData.LastStartedFTUEMomentId is { Length: > 0 } started && started != _savedData.LastCompletedFTUEMomentId;

    /// <summary>A feature opens one episode after the one that its lock names: in between it is the tutorial's to show.</summary>
    private bool IsFeatureUnlocked(string momentId)
    {
        foreach (var unlock in _featureUnlockData?.FeaturesUnlockedAtEpisodes ?? [])
            if (unlock.MomentData?.Id == momentId && QvPlayerPrefs.GetInt(ProgressPrefs.CurrentStageIndex) >= unlock.EpisodeUnlocked)
                return true;
        return false;
    }
}

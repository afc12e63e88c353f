namespace Harrowdell.FTUE;

/// <summary>A player's way through the moments of a tutorial. A game says how they are stored, recorded and resumed.</summary>
public class FTUEProgressSystem
{
    protected Version? _systemVersion;
    protected ProgressTracker? _progressTracker;
    protected ProgressResumer? _progressResumer;
    protected ProgressSavedData? _progressSavedData;

    /// <summary>False for a player who has never started a moment.</summary>
    public bool Loaded { get; private set; }

    /// <summary>Whether the game was left in the middle of a moment.</summary>
    public virtual bool ShouldResumeFTUEMoment => _progressResumer!.ShouldResume;

    public virtual bool LoadFTUEProgress()
    {
        if (Loaded)
        {
            Log.Info("FTUE ProgressSystem already loaded. Aborting subsequent load.");
            return true;
        }
        _systemVersion!.UpdateSystemVersionNumber();
        Loaded = _progressSavedData!.LoadSavedData();
        if (Loaded)
            OnFTUEProgressLoaded();
        else
            Log.Warning("FTUE ProgressSystem load was unsuccessful!");
        return Loaded;
    }

    public virtual void UnloadFTUEProgress()
    {
        if (!Loaded)
            return;
        _progressSavedData!.Cleanup();
        _progressResumer!.Cleanup();
        _progressTracker!.Cleanup();
        _systemVersion!.Cleanup();
        Loaded = false;
    }

    public virtual void Cleanup()
    {
        UnloadFTUEProgress();
        (_systemVersion, _progressTracker, _progressResumer, _progressSavedData) = (null, null, null, null);
    }

    public virtual void ClearSavedData()
    {
        _progressSavedData!.ClearSavedData();
        Loaded = false;
    }

    /// <summary>Answers whether it was recorded, as the next two do.</summary>
    public virtual bool StartFTUEMoment(string momentId) => _progressTracker!.StartFTUEMoment(momentId, _progressSavedData!);

    public virtual bool UpdateFTUEMoment(string momentId) => _progressTracker!.UpdateFTUEMoment(momentId, _progressSavedData!);

    public virtual bool CompleteFTUEMoment(string momentId)
    {
        var wasRecorded = _progressTracker!.CompleteFTUEMoment(momentId, _progressSavedData!);
        _progressResumer!.UpdateShouldResume(_progressSavedData!);
        return wasRecorded;
    }

    public virtual string GetFTUEMomentToResume() => _progressResumer!.GetIDToResume(_progressSavedData!);

    protected virtual void OnFTUEProgressLoaded() => _progressResumer!.CheckIfFTUEShouldResume(_progressSavedData!);
}

/// <summary>The version of the tutorial that wrote the player's progress.</summary>
public abstract class Version
{
    public abstract string VersionNumber { get; }

    public abstract void UpdateSystemVersionNumber();
    public abstract void OnSystemVersionUpdated();
    public abstract bool CheckIfNewSystemVersion();
    public virtual void Cleanup() { }
}

/// <summary>Records what happens to a moment; each operation answers whether it did.</summary>
public abstract class ProgressTracker
{
    public abstract bool StartFTUEMoment(string momentId, ProgressSavedData savedData);
    public abstract bool UpdateFTUEMoment(string momentId, ProgressSavedData savedData);
    public abstract bool CompleteFTUEMoment(string momentId, ProgressSavedData savedData);
    public virtual void Cleanup() { }
}

/// <summary>Decides whether a moment was interrupted, and which.</summary>
public abstract class ProgressResumer
{
    public abstract bool ShouldResume { get; }

    public abstract bool CheckIfFTUEShouldResume(ProgressSavedData savedData);
    public abstract void UpdateShouldResume(ProgressSavedData savedData);
    public abstract string GetIDToResume(ProgressSavedData savedData);
    public abstract void Cleanup();
}

/// <summary>Where the progress is kept between two runs of the game.</summary>
public abstract class ProgressSavedData
{
    public string LastStartedFTUEMomentId => GetLastStartedFTUEMomentId();
    public string LastCompletedFTUEMomentId => GetLastCompletedFTUEMomentId();

    public abstract bool LoadSavedData();
    public abstract bool LastStartedFTUEMomentLoad();
    public abstract bool LastCompletedFTUEMomentLoad();
    public abstract string GetLastStartedFTUEMomentId();
    public abstract string GetLastCompletedFTUEMomentId();
    public abstract void SetLastStartedFTUEMomentId(string momentId);
    public abstract void SetLastCompletedFTUEMomentId(string momentId);
    public abstract void AddStartedFTUEMoment(string momentId);
    public abstract void AddCompletedFTUEMoment(string momentId);
    public abstract void SaveFTUEProgress();
    public abstract void ClearSavedData();
    public abstract void Cleanup();
}

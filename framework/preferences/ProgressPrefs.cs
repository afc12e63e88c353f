namespace Vessick.Common.PlayerPrefKeys;

/// <summary>Preference keys of the player's progress that several features read.</summary>
public static class ProgressPrefs
{
    /// <summary>The index of the main game's current stage.</summary>
    public const string CurrentStageIndex = "GameData/Progress/CurrentStageIndex";

    /// <summary>0 while a requested account deletion is running, 1 once it has completed; absent otherwise.</summary>
    public const string AccountDeletion = "GameData/Progress/AccountDeletionInProgress";
}

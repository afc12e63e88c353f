namespace Vessick.Serialization;

/// <summary>
/// Remembers, also across starts, that the save on this machine may have lost something that the cloud still has. Nothing is sent
/// until that is settled.
/// </summary>
public static class SaveDoubt
{
    private const string Key = "GameData/Saves/InDoubt";

    public static bool IsRaised => Preferences.Has(Key);

    /// <summary>Takes the trouble of which the player is to hear, if there is one.</summary>
    public static void Raise(string? trouble = null)
    {
        Preferences.SetInt(Key, 1);
        Preferences.SaveNow();
        if (trouble is not null)
            FileTroubles.Current.Report(trouble);
    }

    public static void Settle() => Preferences.Delete(Key);
}

namespace Vessick.Serialization;

/// <summary>
/// Remembers, also across starts, that the save on this machine may have lost something that the cloud still has. Nothing is sent
/// until that is settled. It knows of losses by its list of the groups that hold something: whoever removes the save folder removes
/// the backup, too.
/// </summary>
public static class SaveDoubt
{
    private const string Key = "GameData/Saves/InDoubt";
    private const string GroupsKey = "GameData/Saves/Groups";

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

    /// <summary>The files are replaced by those of another tower.</summary>
    public static void ForgetGroups() => Preferences.Delete(GroupsKey);

    internal static bool KnowsGroups => Preferences.Has(GroupsKey);

    internal static string[] Groups
    {
        get => Preferences.GetString(GroupsKey).Split(',', StringSplitOptions.RemoveEmptyEntries);
        set => Preferences.SetString(GroupsKey, string.Join(',', value));
    }
}

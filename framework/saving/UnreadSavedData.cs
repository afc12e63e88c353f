namespace Vessick.Serialization;

/// <summary>A saved record of a class that this version of the game lacks. It stays in its file for a version that has it.</summary>
public sealed class UnreadSavedData : UnreadRecord, ISavedData
{
    /// <summary>The trouble of a player who has such records.</summary>
    public const string SaveUnread = nameof(SaveUnread);

    /// <summary>Ends the id of one whose own id a new record has taken.</summary>
    internal const string DisplacedPostfix = "~unread";

    private const string ToldKey = "GameData/Saves/UnreadRecordsTold";

    public long timeCreated => 0;

    public long timeModified => 0;

    public void Delete() { }

    public void Reset() { }

    /// <summary>The player hears of each once. Old promotions are expected to go.</summary>
    internal static void Report(string savedId)
    {
        if (savedId.EndsWith(DisplacedPostfix, StringComparison.Ordinal))
            return;
        var told = QvPlayerPrefs.GetStringArray(ToldKey, "|");
        if (savedId.Contains("_promo_", StringComparison.Ordinal) || told.Contains(savedId))
        {
            Log.Warning(savedId);
            return;
        }
        Log.Error(savedId);
        QvPlayerPrefs.SetStringArray(ToldKey, [.. told, savedId], "|");
        FileTroubles.Current.Report(SaveUnread);
    }
}

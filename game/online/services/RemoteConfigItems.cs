using System.Text;

namespace Vessick.Networking;

/// <summary>A record that the server sends as JSON.</summary>
public abstract class RemoteConfigItem
{
    /// <summary>Throws a <see cref="RecordException"/> when the text is no such record. What it does not tell keeps its default.</summary>
    public static TItem Read<TItem>(string json) where TItem : class, new() =>
        Records.Read<TItem>(Encoding.UTF8.GetBytes(json), DataFormat.JSON) ?? new TItem();
}

/// <summary>When one activity takes place. The start is in UTC and names no zone.</summary>
public class LimitedTimeActivityRemoteConfigItem : RemoteConfigItem
{
    [Stored] public bool activityIsActive;
    [Stored] public string activityKey = "";
    [Stored] public string leaderboardId = "";
    [Stored] public string startDate = "";
    [Stored] public float duration;
    [Stored] public string durationType = "";
}

public class EventRemoteConfigItem : LimitedTimeActivityRemoteConfigItem;

public class DailyBattleRemoteConfigItem : LimitedTimeActivityRemoteConfigItem
{
    [Stored] public string leaderboardRewardId = "";
}

public class RateGameSettingsRemoteConfigItem : RateGameSettings;

public class FloatingAdsSettingsRemoteConfigItem : FloatingAdSettings;

namespace Plovent.Framework;

/// <summary>The player's top record: whether the player is new, which content is loaded, and when each was last played.</summary>
public interface IUserSavedData
{
    bool isNew { get; set; }

    /// <summary>The instance id of the content that is loaded; empty while none is.</summary>
    string contentInstanceId { get; set; }

    /// <summary>When the current content was last played, in milliseconds since 1970; 0 when never.</summary>
    long GetLastActivityTime();

    void SetLastActivityTime(long timestamp);

    /// <summary>The latest time at which it was ever played: later than the last one when the clock went back in between.</summary>
    long GetLatestActivityTime() => GetLastActivityTime();
}

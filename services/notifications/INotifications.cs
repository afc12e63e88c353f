namespace Services;

/// <summary>Something to tell the player at a time of the device's clock, in UTC.</summary>
public sealed record Notice(int Id, string Title, string Text, DateTime At)
{
    public string ChannelId { get; init; } = "";
    public string SmallIcon { get; init; } = "";
    public bool ShowsTimestamp { get; init; }

    /// <summary>None for one that comes once.</summary>
    public TimeSpan? RepeatsEvery { get; init; }
}

/// <summary>A kind of notice, for devices that let the player switch each kind off.</summary>
public sealed record NoticeChannel(string Id, string Name, string Description, int Importance);

public enum NoticePermission { Pending, Allowed, Denied }

/// <summary>Tells the player of something later, when they are not looking at the game.</summary>
public interface INotifications
{
    /// <summary>The answer to <see cref="RequestPermission"/>.</summary>
    NoticePermission Permission { get; }

    void RequestPermission();

    /// <summary>False when the device has no notifications.</summary>
    bool Initialize();

    void RegisterChannel(NoticeChannel channel);

    /// <summary>Takes the place of an earlier one with the same id.</summary>
    void Schedule(Notice notice);

    void Cancel(int id);

    bool IsScheduled(int id);
}

/// <summary>The door to the device's notifications.</summary>
public static class Notifications
{
    private static readonly HostLocal<INotifications> s_current = new(() => GameHost.Current.Part<WindowNotifications>());

    public static INotifications Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

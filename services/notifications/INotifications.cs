namespace Services;

/// <summary>Something to tell the player at a time of the device's clock, in UTC.</summary>
public sealed record Notice(int Id, string Title, string Text, DateTime At);

/// <summary>Tells the player of something later, when they are not looking at the game.</summary>
public interface INotifications
{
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

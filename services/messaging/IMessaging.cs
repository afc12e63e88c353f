namespace Services;

/// <summary>The service that sends messages to players and counts the few milestones by which its owners judge their advertising.</summary>
public interface IMessaging
{
    /// <summary>The address under which this device can be reached is known, or has changed.</summary>
    event Action<string>? TokenReceived;

    /// <summary>Finds out whether the device has all that the service needs, and answers "Available" when it has.</summary>
    Task<string> Prepare();

    void CollectAnalytics(bool collect);

    void Report(string eventName);
}

/// <summary>The door to the running game's message service.</summary>
public static class Messaging
{
    private static readonly HostLocal<IMessaging> s_current = new(() => new StandInMessaging());

    public static IMessaging Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

/// <summary>Nobody sends messages to a desktop: it notes what it is told and is silent unless asked to speak.</summary>
public sealed class StandInMessaging : IMessaging
{
    public const string Collector = "Messaging";

    private bool _collects;

    public event Action<string>? TokenReceived;

    /// <summary>What <see cref="Prepare"/> answers.</summary>
    public string State { get; set; } = "Available";

    public void SendToken(string token) => TokenReceived?.Invoke(token);

    public async Task<string> Prepare()
    {
        await GameTime.NextFrame();
        return State;
    }

    public void CollectAnalytics(bool collect) => _collects = collect;

    public void Report(string eventName)
    {
        if (_collects)
            AnalyticsRecording.Current.Add(Collector, eventName);
    }
}

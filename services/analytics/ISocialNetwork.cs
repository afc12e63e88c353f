namespace Services;

/// <summary>The social network on which the game's owners advertise, and which wants to hear of purchases.</summary>
public interface ISocialNetwork
{
    bool IsInitialized { get; }

    /// <summary>Calls back when it has tried, and whenever a page of its own hides the game (true) or shows it again.</summary>
    void Initialize(Action onDone, Action<bool> onGameHidden);

    void ActivateApp();

    void LogAppEvent(string name, float valueToSum, IReadOnlyDictionary<string, object?> parameters);
}

/// <summary>The door to the running game's social network.</summary>
public static class SocialNetwork
{
    private static readonly HostLocal<ISocialNetwork> s_current = new(() => new StandInSocialNetwork());

    public static ISocialNetwork Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

/// <summary>Writes what it is told to the <see cref="AnalyticsRecording"/>; it has no page to show.</summary>
public sealed class StandInSocialNetwork : ISocialNetwork
{
    public const string Collector = "SocialNetwork";

    public bool FailsToInitialize { get; set; }

    public bool IsInitialized { get; private set; }

    public void Initialize(Action onDone, Action<bool> onGameHidden) => GameHost.Current.Post(() =>
    {
        IsInitialized = !FailsToInitialize;
        onDone();
    });

    public void ActivateApp() => AnalyticsRecording.Current.Add(Collector, "activateApp");

    public void LogAppEvent(string name, float valueToSum, IReadOnlyDictionary<string, object?> parameters) =>
        AnalyticsRecording.Current.Add(Collector, name, parameters.Append(new("valueToSum", valueToSum)));
}

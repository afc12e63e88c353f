namespace Vessick.Analytics;

/// <summary>
/// Turns what happens in the game into analytics events; nobody waits for it. A filter names the providers that are to get an
/// event; without one all do.
/// </summary>
public interface IAnalyticsService : IService
{
    void SendActionEvent(string name, string source, string subsource, List<string>? providerFilter = null);

    void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null);

    void SendEventWithCurrency(
        EventTable? eventData, CurrencyAmount[]? currencyEarned, CurrencyAmount[]? currencySpent,
        string source, string subsource, string? details, string? transactionId, string eventName, List<string>? providerFilter = null);

    /// <summary>A pause ends the session, its end begins the next.</summary>
    void OnApplicationPause(bool paused);

    /// <summary>What every event says about the player, in a new table.</summary>
    EventTable GetUserData();

    /// <summary>Goes out once for each player.</summary>
    void SendTutorialCompleteEvent();
}

/// <summary>Lets any listener add values to an event before it leaves.</summary>
public class AnalyticsAppendAction(EventTable? analyticsTable) : BaseAction
{
    public AnalyticsAppendAction() : this(null) { }

    public EventTable? AnalyticsTable { get; private set; } = analyticsTable;

    public override void ResetAction() => AnalyticsTable = null;
}

/// <summary>A goal that was claimed, and where it stood.</summary>
public readonly record struct QuestProgressionAnalyticsData(string Source, string Name, string ChainName, int ChainNumber, int ChainTotalQuests, bool State);

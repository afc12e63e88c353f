/*
 * Wraps the game's events as GenericZubrakEvent and logs them to a ZubrakDispatcher, which
 * Initialise finds or creates. Most overrides build a table and go through SendEvent, which
 * applies the provider filter; action events go straight to SendGenericEvent and so skip it.
 * Session events have types of their own and share _sessionTimestamp to measure the duration.
 * While the dispatcher is null, before Initialise or after DeInitialise, events are dropped
 * without an error. Install and session end also ask the dispatcher to save at once.
 */
using Plovent.Zubrak;
using static Vessick.Analytics.AnalyticsConstants;

namespace Vessick.Analytics;

/// <summary>Any event of the game, by its name and its table.</summary>
[Record]
public class GenericZubrakEvent(string eventName, EventTable? eventData) : ZubrakEventBase
{
    [Stored] private string _eventName = eventName;
    [Stored] private EventTable? _eventContent = eventData;

    private GenericZubrakEvent() : this("", null) { }

    public override string EventName => _eventName;

    /// <summary>
    /// A null table is replaced by an empty one on the first call and kept. Callers receive the
    /// stored table itself, so a change they make to it stays in the event.
    /// </summary>
    public override EventTable EventContent() => _eventContent ??= [];
}

/// <summary>Reports nearly everything to the publisher's own collector, through the <see cref="ZubrakDispatcher"/>.</summary>
public class OstrelAnalyticsModule(AnalyticsService analyticsService, IResolver resolver) : AnalyticsModule(analyticsService, resolver)
{
    public const string ProviderName = "Ostrel";

    /// <summary>
    /// Null until Initialise assigns it, like the two services below, so reading the time or a
    /// currency has to wait for that call.
    /// </summary>
    private ITimerService _timerService = null!;
    private ICurrencyService _currencyService = null!;
    private IThemeLocalizationService _themeLocalizationService = null!;

    /// <summary>None until the module is initialised.</summary>
    private ZubrakDispatcher? _dispatcher;

    /// <summary>When the running session began; 0 between two.</summary>
    private long _sessionTimestamp;

    public override string GetProviderName => ProviderName;

    public override void Initialise()
    {
        _themeLocalizationService = _resolver.Resolve<IThemeLocalizationService>();
        _timerService = _resolver.Resolve<ITimerService>();
        _currencyService = _resolver.Resolve<ICurrencyService>();
        // Checked before the dispatcher is touched: on a first initialisation without the config,
        // the exception leaves _dispatcher null.
        if (!_resolver.CanResolve<ZubrakDispatcherConfigAsset>())
        {
            Log.Error("OstrelAnalyticsModule :: Couldn't find ZubrakDispatcherConfigAsset.");
            throw new ZubrakException("Couldn't load config for Zubrak Dispatcher");
        }
        var scenes = GameHost.Current.Scenes;
        // A dispatcher already in the scenes is reused, so initialising the module again does not
        // add a second one.
        var dispatcher = scenes.Find<ZubrakDispatcher>() ?? scenes.Kept.Add(nameof(ZubrakDispatcher)).Add<ZubrakDispatcher>();
        // Time and user data are handed over as functions rather than values, so each call to them
        // reads the current state.
        dispatcher.Initialize(_resolver.Resolve<ZubrakDispatcherConfigAsset>().Data, ZubrakTimestampFunction, ZubrakUserDataFunction, null);
        dispatcher.ResponseReceived += OnResponseReceived;
        _dispatcher = dispatcher;
    }

    public override void DeInitialise()
    {
        // The dispatcher itself is not destroyed here and a later Initialise may find it again. A
        // handler left on it would then be subscribed twice and log each response twice.
        _dispatcher?.ResponseReceived -= OnResponseReceived;
        _dispatcher = null;
        base.DeInitialise();
    }

    public override void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null)
    {
        if (!IsValidProvider(providerFilter))
            return;
        Log.Detail($"OstrelAnalyticsModule :: Sending event with eventName: {eventName}.");
        SendGenericEvent(eventName, eventData);
    }

    public override void SendSwitchWorldEvent(EventTable eventData) => SendActionEvent(eventData);

    public override void SendEventMilestoneCompleteEvent(EventTable eventData) => SendActionEvent(eventData);

    public override void SendTutorialCompleteEvent() => SendActionEvent(ActionTable("tutorialComplete", "", ""));

    public override void SendInstallEvent()
    {
        if (QvPlayerPrefs.GetBool(AnalyticsPrefs.OstrelModuleInstalled))
            return;
        SendEvent("install", new() { ["type"] = "Organic", [Source] = null, [SubSource] = null });
        // It is made only this once, so it must outlast a crash.
        _dispatcher?.SaveProcess();
        // Set after the SaveProcess call, so a crash between the two leads to a repeated install
        // event rather than a missing one.
        QvPlayerPrefs.SetBool(AnalyticsPrefs.OstrelModuleInstalled, true);
        Preferences.Save();
    }

    public override void SendSessionBeginEvent()
    {
        if (_dispatcher is null)
            return;
        _sessionTimestamp = ZubrakTimestampFunction();
        _dispatcher.LogEvent(new SessionBeginEvent());
    }

    public override void SendSessionEndEvent()
    {
        if (_dispatcher is null)
            return;
        var end = new SessionEndEvent();
        // Without a recorded beginning the duration is 0. Otherwise the difference is divided by
        // 1000, with the double literal keeping the fraction: a start of 5000 and an end of 12500
        // give 7.5.
        end.Initialize(_sessionTimestamp == 0 ? 0 : (ZubrakTimestampFunction() - _sessionTimestamp) / 1000.0);
        // Cleared so that a second end without a new beginning reports 0 instead of measuring from
        // the old start.
        _sessionTimestamp = 0;
        _dispatcher.LogEvent(end);
        // There may be no further frame.
        _dispatcher.SaveProcess();
        _dispatcher.SendPendingEvents();
    }

    public override void SendDialogSequenceEvent(DialogSequenceAnalyticsData data) => SendEvent("dialogSequence", new()
    {
        [Name] = data.name,
        ["plotPoint"] = data.plotPoint,
        ["dialogScreen"] = data.dialogScreen,
        ["totalDialog"] = data.totalDialog,
        ["duration"] = data.duration,
    });

    public override void SendQuestProgressionEvent(QuestProgressionAnalyticsData data) => SendEvent("questProgression", new()
    {
        [Source] = data.Source,
        [Name] = data.Name,
        ["chainName"] = data.ChainName,
        ["chainNumber"] = data.ChainNumber,
        ["chainTotalQuests"] = data.ChainTotalQuests,
        ["state"] = data.State,
    });

    public override void SendContentSummaryEvent(string contentType, string source, string rewardTier, string leaderboardStanding, CurrencyAmount[] rewardItems)
    {
        // Links the summary to its items: three rewards give one contentSummary and three
        // contentSummaryItems with the same summaryId. An empty array gives the summary alone.
        var summaryId = Guid.NewGuid().ToString();
        SendEvent("contentSummary", new()
        {
            ["contentType"] = contentType,
            [Source] = source,
            ["rewardTier"] = rewardTier,
            ["leaderboardStanding"] = leaderboardStanding,
            ["summaryId"] = summaryId,
        });
        // The content type travels under the SubSource key in the item events.
        foreach (var item in rewardItems)
            SendContentSummaryItemEvent(rewardTier, source, contentType, summaryId, item);
    }

    public override void SendPurchaseSuccessEvent(EventTable eventData)
    {
        // Builds a new table from chosen keys, so isGross does not end up in the caller's table
        // and any key not listed is left behind.
        var table = PurchaseTable(eventData, "token", "city", "region", "country");
        table["isGross"] = true;
        SendEvent(AnalyticsConstants.PurchaseEvent, table);
    }

    public override void SendPurchaseFailedEvent(EventTable eventData) => SendEvent("purchaseFailed", PurchaseTable(eventData, "failureReason"));

    public override void SendEventWithCurrency(
        string eventName, EventTable eventData, List<EventTable> currencyEarned, List<EventTable> currencySpent, List<string>? providerFilter)
    {
        // The filter has to be applied here, because SendCurrencyEvent calls SendEvent without
        // passing it on.
        if (!IsValidProvider(providerFilter))
            return;
        // Each record becomes a currency event of its own, not one under eventName: two earned and
        // one spent give three events, and two empty lists give none.
        foreach (var record in currencyEarned)
            SendCurrencyEvent(eventData, record, CurrencyFlow.Received);
        foreach (var record in currencySpent)
            SendCurrencyEvent(eventData, record, CurrencyFlow.Spent);
    }

    private static void OnResponseReceived(object? sender, ZubrakResponseReceivedEventArgs received) =>
        Log.Detail($"OstrelAnalyticsModule :: Messages delivered: {received.Response.Success}");

    /// <summary>Takes plain values only: the table may have to wait in the cache.</summary>
    private static EventTable PurchaseTable(EventTable purchase, params string[] furtherKeys)
    {
        var table = new EventTable
        {
            ["itemType"] = purchase["itemType"]?.ToString(),
            ["itemName"] = purchase[ProductId],
            ["revenue"] = purchase[Amount],
            ["currency"] = purchase[AnalyticsConstants.Currency],
        };
        // These keys keep their names, unlike the product, amount and currency above, which are
        // renamed for the collector.
        foreach (var key in (string[])["itemAmount", "transactionId", "promoUid", .. furtherKeys])
            table[key] = purchase[key];
        return table;
    }

    /// <summary>The game time of the last frame will not do: a session that begins on restoring the window would begin when it was minimized.</summary>
    private long ZubrakTimestampFunction() => TimerUtil.ToTimestamp(_timerService.serverTime);

    private EventTable ZubrakUserDataFunction() => _analyticsService.GetUserData();

    /// <summary>
    /// Skips SendEvent, and with it the provider filter and the log line.
    /// </summary>
    private void SendActionEvent(EventTable eventData) => SendGenericEvent(AnalyticsConstants.ActionEvent, eventData);

    private void SendGenericEvent(string eventName, EventTable eventData) => _dispatcher?.LogEvent(new GenericZubrakEvent(eventName, eventData));

    private void SendContentSummaryItemEvent(string rewardTier, string source, string subSource, string summaryId, CurrencyAmount rewardItem)
    {
        // A currency that is not found is still reported: its type becomes "Unknown " followed by
        // the ID, and its level 0.
        var currency = _currencyService.GetCurrency(rewardItem.currencyId);
        // The item count is rounded to a whole number with halves going to the even neighbour: 2.5
        // becomes 2 and 3.5 becomes 4.
        SendEvent("contentSummaryItems", new()
        {
            ["itemName"] = _themeLocalizationService.GetNameFromEntityId(rewardItem.currencyId),
            ["itemType"] = currency?.GetAnalyticsItemType() ?? "Unknown " + rewardItem.currencyId,
            ["itemCount"] = (int)MathF.Round((float)rewardItem.currencyAmount),
            ["itemLevel"] = currency?.GetAnalyticsItemLevel() ?? 0,
            ["rewardTier"] = rewardTier,
            [Source] = source,
            [SubSource] = subSource,
            ["summaryId"] = summaryId,
        });
    }

    /// <summary>Each record gets a table of its own, in which the event's values hold over the record's.</summary>
    private void SendCurrencyEvent(EventTable eventData, EventTable currencyData, CurrencyFlow flow)
    {
        var table = new EventTable(eventData);
        // TryAdd skips keys that the event already set: an event with source A and a record with
        // source B and amount 5 give source A and amount 5.
        foreach (var (key, value) in currencyData)
            table.TryAdd(key, value);
        // Assigned last, so it replaces a direction from either table. True means received, false
        // spent.
        table["direction"] = flow == CurrencyFlow.Received;
        SendEvent(AnalyticsConstants.CurrencyEvent, table);
    }
}

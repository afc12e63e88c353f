/*
 * Decides when offers reach the screen and answers queries about those that are loaded. Offers
 * that trigger by themselves collect in a waiting list, from which a check on every screen tick
 * takes one when all its conditions hold; offers asked for by action skip that list. Both routes
 * end in QueueAndShow, which puts the offer into the offer manager's queue and dispatches the show
 * action. The queue keeps it for GetLatestOffer until it is completed or can no longer be bought.
 * A finished load empties the queue and rebuilds the waiting list from saved data.
 */
namespace Vessick.Offers;

/// <summary>Knows the offers of the current content and which one to show next.</summary>
public interface IOfferService : IService
{
    IOffer[] GetAllOffers();

    /// <summary>Those on sale now. Offers between two dates are sold only by the panel that announces them.</summary>
    IOffer[] GetPurchasableOffersForCurrentContent();

    /// <summary>The newest first.</summary>
    IOffer[] GetPurchasableOffersForContentOrderedByTriggerTime();

    void ShowOffer(IOffer offer);
    IOffer? GetLatestOffer();

    /// <summary>The offer last handed out by <see cref="GetLatestOffer"/>, until its panel closes.</summary>
    IOffer? GetLastConfiguredOffer();

    bool IsOffer(string identifier);
    IOffer? GetOffer(string identifier);
    bool IsOfferWithIapName(string iapName);
    IOffer? GetOfferWithIapName(string iapName);
}

/// <summary>
/// An offer that the player asks for is shown at once. One that comes by itself waits, across loads and restarts, until the player knows the
/// store and has nothing but the tower. For an hour of play after it, the others only have their button.
/// </summary>
public class OfferService : IOfferService
{
    private const string StoreMoment = "ftue_store";
    private const int MinutesBetweenOffers = 60;

    /// <summary>An offer is no answer to a click.</summary>
    private const float SecondsAfterPress = 3;

    private const string MinutesToWaitKey = "GameData/Offers/MinutesToWait";

    private readonly Subscriptions _subscriptions = new();
    private readonly OfferManager _offerManager = new();
    /// <summary>
    /// Triggered offers that still wait for their turn. A load sorts them by trigger time, oldest
    /// first, and later triggers go to the end, so index 0 is the next one.
    /// </summary>
    private readonly List<IOffer> _unannounced = [];
    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IActionService _actionService = null!;
    private IEntityResolver _entityResolver = null!;
    private IEntityLoaderService _entityLoaderService = null!;
    /// <summary>
    /// Starts true, so no offer is shown before the first load has completed.
    /// </summary>
    private bool _isLoadingPhase = true;
    private bool _knowsStore;
    /// <summary>
    /// Lives only in memory: a restart in the middle of a minute counts that minute from its
    /// beginning again.
    /// </summary>
    private float _secondsOfMinute;
    private float _secondsSincePress;

    public static bool IsNotTimedOffer(IOffer offer) => !offer.IsTimedOffer();

    public static bool IsOfferAvailableForStage(IOffer offer) =>
        IsNotTimedOffer(offer ?? throw new ArgumentNullException(nameof(offer), "The offer parameter cannot be null."));

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
        _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        _subscriptions.Add<StaticDataAddedAction>(_actionService, OnStaticDataAdded);
        _subscriptions.Add<StaticDataRemovedAction>(_actionService, OnStaticDataRemoved);
        _subscriptions.Add<PreClearContentAction>(_actionService, OnLoadBegins);
        _subscriptions.Add<AdvanceStageStateAction>(_actionService, OnLoadBegins);
        _subscriptions.Add<AsyncLoadCompleteAction>(_actionService, OnAsyncLoadComplete, _startup);
        _subscriptions.Add<FTUEMomentUpdate>(_actionService, OnMomentUpdate);
        _subscriptions.Add<OfferTriggeredAction>(_actionService, OnOfferTriggered);
        _subscriptions.Add<OfferPanelRequestAction>(_actionService, OnOfferPanelRequest);
        _subscriptions.Add<ShowCompleteOfferAction>(_actionService, OnShowCompleteOffer);
    }

    public void Initialize(Action<IService>? callback = null) => ScreenTurns.Current.Ticked += AnnounceNext;

    public void Cleanup()
    {
        ScreenTurns.Current.Ticked -= AnnounceNext;
        _subscriptions.Clear();
        _offerManager.ClearQueue();
        _unannounced.Clear();
    }

    public IOffer[] GetAllOffers() => _entityResolver.ResolveAll<IOffer>();

    /// <summary>
    /// ResolveAll covers what is loaded now, so the result changes with the content and is worked
    /// out anew on each call.
    /// </summary>
    public IOffer[] GetPurchasableOffersForCurrentContent() => Array.FindAll(GetAllOffers(), static offer => offer.CanPurchase() && IsNotTimedOffer(offer));

    public IOffer[] GetPurchasableOffersForContentOrderedByTriggerTime() =>
        [.. GetPurchasableOffersForCurrentContent().OrderByDescending(static offer => offer.TriggerTime)];

    public IOffer[] GetUnshownPurchasableOffersForContentOrderedByTriggerTime() =>
        Array.FindAll(GetPurchasableOffersForContentOrderedByTriggerTime(), static offer => !offer.OfferSavedData.Shown);

    public void ShowOffer(IOffer offer)
    {
        // The request is dropped here, not postponed. QueueAndShow has queued the offer by then,
        // but the end of the load clears that queue.
        if (_isLoadingPhase)
            return;
        Log.Info("Show panel with offer: " + offer.instanceId);
        var show = _actionService.Get<ShowOfferAction>();
        show.Initialise(offer);
        _actionService.Dispatch(show);
    }

    /// <summary>What cannot be bought any more would never be shown, and block all behind it.</summary>
    public IOffer? GetLatestOffer()
    {
        IOffer? offer;
        // With a queue of A, which can no longer be bought, and B, which can, A is removed and B
        // returned. B itself stays queued, so repeated calls give the same offer while it can be
        // bought.
        while (_offerManager.HasOffer(out offer) && !offer.CanPurchase())
            _offerManager.DequeueOffer();
        return offer;
    }

    public IOffer? GetLastConfiguredOffer() => _offerManager.HasLastConfiguredOffer(out var offer) ? offer : null;

    public bool IsOffer(string identifier) => _entityResolver.CanResolve<IOffer>(identifier);

    public IOffer? GetOffer(string identifier) => _entityResolver.Resolve<IOffer>(identifier);

    public bool IsOfferWithIapName(string iapName) => GetOfferWithIapName(iapName) is not null;

    /// <summary>
    /// Offers of other types compare as null, so they do not match a product name.
    /// </summary>
    public IOffer? GetOfferWithIapName(string iapName) => Array.Find(GetAllOffers(), offer => (offer as IAPOffer)?.InAppPurchaseId == iapName);

    protected virtual void OnStaticDataAdded(StaticDataAddedAction action)
    {
        // Conditions are loaded before the offers and unloaded after them, so that they are there
        // for as long as the offers are. Keep the two methods mirrored.
        _entityLoaderService.LoadEntitiesOf<IOfferCondition, IOfferConditionData>(action);
        _entityLoaderService.LoadEntitiesOf<IOffer, IOfferData>(action);
    }

    protected virtual void OnStaticDataRemoved(StaticDataRemovedAction action)
    {
        _entityLoaderService.UnloadEntitiesOf<IOffer, IOfferData>(action, _entityResolver);
        _entityLoaderService.UnloadEntitiesOf<IOfferCondition, IOfferConditionData>(action, _entityResolver);
    }

    private void OnLoadBegins(IAction action) => _isLoadingPhase = true;

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        _isLoadingPhase = false;
        _offerManager.ClearQueue();
        _unannounced.Clear();
        // The saved flags bring back offers that triggered earlier and were not seen, which is how
        // waiting survives a restart.
        _unannounced.AddRange(GetAllOffers().Where(static offer => offer.IsTriggered() && !offer.OfferSavedData.Shown).OrderBy(static offer => offer.TriggerTime));
        OnMomentUpdate(action);
    }

    /// <summary>
    /// Ignores the action and asks the progress service afresh, so a finished load can use it as
    /// well as a moment update.
    /// </summary>
    private void OnMomentUpdate(IAction action) => _knowsStore = _resolver.Resolve<IFTUEProgressService>().CheckIfFTUEMomentCompleted(StoreMoment);

    private void OnOfferTriggered(OfferTriggeredAction action)
    {
        if (IsOffer(action.Offer!.instanceId))
            _unannounced.Add(action.Offer);
        else
            Log.Error($"Offer with id: {action.Offer.instanceId} is not resolvable when OnOfferTriggered was called.");
    }

    private void AnnounceNext()
    {
        // Runs before the checks below so that the time since the last press is right even while
        // an offer is held back. Any press or touch sets it to 0.
        _secondsSincePress = Input.WasMousePressed() || Input.Touches.Count > 0 ? 0 : _secondsSincePress + GameTime.UnscaledDelta;
        // IsTooSoon has to stay first: it also counts down the wait, and a condition before it
        // that ended the expression would stop the clock.
        if (IsTooSoon() || _secondsSincePress < SecondsAfterPress || _unannounced.Count == 0 || _isLoadingPhase || !_knowsStore || !ScreenTurns.Current.HasCome(Turn.Leisure))
            return;
        var offer = _unannounced[0];
        _unannounced.RemoveAt(0);
        // The offer may have been shown through another route, or run out, while it waited. It is
        // dropped without starting the hour, and the next one gets its chance on the following
        // tick.
        if (offer.OfferSavedData.Shown || !offer.CanPurchase())
            return;
        QvPlayerPrefs.SetInt(MinutesToWaitKey, MinutesBetweenOffers);
        QueueAndShow(offer);
    }

    /// <summary>Counts the played minutes since the last offer that nobody asked for, also across restarts.</summary>
    private bool IsTooSoon()
    {
        // A stored 60 takes 3600 seconds of unscaled time to reach 0. The tick that writes 0 still
        // returns true; the one after it lets an offer through.
        var minutes = QvPlayerPrefs.GetInt(MinutesToWaitKey);
        if (minutes <= 0)
            return false;
        _secondsOfMinute += GameTime.UnscaledDelta;
        if (_secondsOfMinute >= 60)
        {
            // Subtracting keeps the surplus: at 60.02 seconds, 0.02 go towards the next minute.
            _secondsOfMinute -= 60;
            QvPlayerPrefs.SetInt(MinutesToWaitKey, minutes - 1);
        }
        return true;
    }

    /// <summary>
    /// Skips every wait and leaves the stored minutes alone, so asking for an offer does not delay
    /// those that come by themselves.
    /// </summary>
    private void OnOfferPanelRequest(OfferPanelRequestAction action) => QueueAndShow(action.Offer!);

    private void QueueAndShow(IOffer offer)
    {
        _offerManager.AddToQueue(offer);
        ShowOffer(offer);
    }

    private void OnShowCompleteOffer(ShowCompleteOfferAction action)
    {
        if (action.Offer is null)
            return;
        Log.Info($"Show complete panel with offer: {action.Offer.instanceId}, success: {action.Success}");
        // Without success the queue stays as it is, and GetLatestOffer can hand the offer out
        // again.
        if (action.Success)
            _offerManager.DequeueOffer();
    }
}

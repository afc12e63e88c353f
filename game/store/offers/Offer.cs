/*
 * Carries an offer from hidden to bought. Inject loads its data and saved state, and Initialize
 * then hooks it to its condition; when that is met, SetTriggered stores the fact and announces it.
 * From then on CanPurchase also weighs the time window. Both kinds of offer share ApplyPurchase,
 * which grants the rewards and marks the offer as bought, but they reach it differently: one
 * orders through the purchasing service, the other checks the player's balance and takes the price
 * itself. Cleanup lets go of the condition.
 */
namespace Vessick.Offers;

/// <summary>A bundle that stays hidden until its condition is met, is then on sale for a while, and can be bought once.</summary>
public interface IOffer : IPurchasableEntity, IPurchasable
{
    IPurchasableOfferSavedData OfferSavedData { get; }
    DateTime TriggerTime { get; }
    string[] RewardIds { get; }

    /// <summary>What buying it gave; a card that was new then would count differently now.</summary>
    CurrencyAmount[] PaidRewards { get; }

    DateTime OfferStartTime { get; }
    DateTime OfferEndTime { get; }
    void AttemptPurchase(string source, string subsource, string details, string transactionId);
    bool IsTriggered();
    void SetTriggered();
    void SetShown();

    /// <summary>Whether it runs between two dates rather than for some hours.</summary>
    bool IsTimedOffer();
}

public abstract class Offer<T>(string instanceId, string staticDataId, string analyticsSubsource) : Purchasable(instanceId, staticDataId), IOffer
    where T : class, IPurchasableOfferData
{
    /// <summary>An offer that would be over sooner does not begin.</summary>
    private const int bufferTimeMinutes = 5;

    private IOfferCondition? _offerCondition;
    private IEntityResolver _entityResolver = null!;
    private IActionService _actionService = null!;
    private ITimerService _timerService = null!;

    public T OfferData { get; private set; } = null!;
    public IPurchasableOfferSavedData OfferSavedData { get; private set; } = null!;
    public DateTime TriggerTime => OfferSavedData.TriggerTime;
    public string[] RewardIds => OfferData.RewardIds;
    /// <summary>
    /// Empty until ApplyPurchase has run on this object; it is not read back from the saved data.
    /// </summary>
    public CurrencyAmount[] PaidRewards { get; private set; } = [];
    public DateTime OfferStartTime => IsTimedOffer() ? OfferData.StartDate!.Value : TriggerTime;
    /// <summary>
    /// Without two dates the clock starts at the trigger: triggered at 10:00 with a duration of 24,
    /// the offer ends at 10:00 the next day.
    /// </summary>
    public DateTime OfferEndTime => IsTimedOffer() ? OfferData.EndDate!.Value : TriggerTime.AddHours(OfferData.OfferDuration);

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        OfferData = resolver.Resolve<T>(staticDataId);
        // The saved state goes by the instance's id, while the settings above go by the static
        // data's id.
        OfferSavedData = resolver.Resolve<IPurchasableOfferSavedData>(instanceId);
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
    }

    public override void Initialize()
    {
        _offerCondition = _entityResolver.Resolve<IOfferCondition>(OfferData.ActivationConditionId);
        // An offer triggered in an earlier session needs no listener, and one whose condition
        // can't be resolved has nothing to wait for.
        if (IsTriggered() || _offerCondition is null)
            return;
        // Removing the handler before adding it keeps it single when Initialize runs again;
        // removing one that is not there does nothing.
        _offerCondition.OnOfferConditionMetAction -= OnOfferConditionMet;
        _offerCondition.OnOfferConditionMetAction += OnOfferConditionMet;
        // Comes after the handler is attached, so a condition that is met while it subscribes
        // still reaches this offer.
        _offerCondition.SubscribeListeners();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Only this offer's handler is removed, as other offers may hang on the same condition.
        if (_offerCondition is not null)
            _offerCondition.OnOfferConditionMetAction -= OnOfferConditionMet;
        _offerCondition = null;
        base.Cleanup(entityLoaderService);
    }

    public abstract void AttemptPurchase(string source, string subsource, string details, string transactionId);

    public bool IsTriggered() => OfferSavedData.Triggered;

    /// <summary>
    /// Both dates are needed; with just one, the offer runs by its duration, and the start and end
    /// above rely on this before they read the dates.
    /// </summary>
    public bool IsTimedOffer() => OfferData is { StartDate: not null, EndDate: not null };

    public void SetShown() => OfferSavedData.SetShown();

    public void SetTriggered()
    {
        // The state is stored before the action goes out, because listeners such as OfferArea ask
        // at once which offers can be bought.
        OfferSavedData.SetTriggered();
        var action = _actionService.Get<OfferTriggeredAction>();
        action.Offer = this;
        _actionService.Dispatch(action);
    }

    /// <summary>
    /// The conditions are joined from left to right, so the time is read only for an offer that
    /// still resolves, passes the base's check and has been triggered.
    /// </summary>
    public override bool CanPurchase() => _entityResolver.CanResolve<IOffer>(staticDataId) && base.CanPurchase() && IsTriggered() && IsOfferTimeValid();

    public bool IsOfferTimeValid()
    {
        var now = _timerService.gameTime;
        // A dated offer must have been triggered at least five minutes before its end: with an end
        // of 12:00, a trigger at 11:55 counts and one at 11:57 never does. The distance is
        // measured from the trigger, not from now, so an offer that began in time stays valid to
        // its last moment. One that runs by duration skips this test.
        return now < OfferEndTime && (IsTimedOffer() ? OfferStartTime < now && (OfferEndTime - TriggerTime).TotalMinutes >= bufferTimeMinutes : TriggerTime <= now);
    }

    /// <summary>
    /// Offers don't pay through this route: callers get an empty array and a warning. RewardIds
    /// tells what is promised, and PaidRewards what was given.
    /// </summary>
    public override CurrencyAmount[] GetPayouts()
    {
        Log.Warning("Offer rewards are not currently implemented using GetPayouts");
        return [];
    }

    public override void ApplyPurchase(string source, string subsource, string details, string transactionId)
    {
        var claim = _actionService.Get<ClaimOfferRewardsStateAction>();
        // The caller's source and subsource are not passed on; the claim gets an empty source and
        // the subsource fixed by the subclass.
        claim.Initialize(OfferData, "", analyticsSubsource, details, transactionId);
        claim.Apply();
        // Read only after Apply, which does the granting.
        PaidRewards = claim.payoutResults;
        // An offer that is not for real money has no product id and is recorded with an empty one.
        PurchaseEventsController.Record((OfferData as IIAPOfferData)?.InAppPurchaseId ?? "", PurchaseState.RewardsClaimed);
        // Marked as bought last, after the rewards are granted and recorded.
        SetPurchased();
    }

    private void OnOfferConditionMet()
    {
        if (!IsTriggered())
            SetTriggered();
    }
}

/// <summary>An offer for real money. Once paid it is granted, also when its time has run out meanwhile.</summary>
public class IAPOffer(string instanceId, string staticDataId) : Offer<IIAPOfferData>(instanceId, staticDataId, IAPAnalyticsSubsource), IInAppPurchasableEntity
{
    private IResolver _resolver = null!;
    private IPurchasingService? _purchasingService;

    /// <summary>
    /// Lowered without regard to the device's language, so the same id results everywhere; the
    /// availability and price lookups both use this form.
    /// </summary>
    public string InAppPurchaseId => OfferData.InAppPurchaseId.ToLowerInvariant();

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _purchasingService = resolver.Resolve<IPurchasingService>();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _purchasingService = null;
        base.Cleanup(entityLoaderService);
    }

    /// <summary>
    /// Before Inject and after Cleanup there is no service, and the offer counts as unavailable.
    /// </summary>
    public override bool IsAvailable() => _purchasingService?.IsItemAvailable(InAppPurchaseId) == true;

    public string GetCostString() => _purchasingService?.GetIapPurchaseCost(InAppPurchaseId) ?? "";

    public override void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId)
    {
        _resolver.Remember(this);
        // This only places the order. Nothing is granted here; that is left to ApplyPurchase.
        this.Order(_purchasingService, onComplete);
    }

    public override void AttemptPurchase(string source, string subsource, string details, string transactionId) =>
        AttemptPurchase(null, source, subsource, details, transactionId);

    public override void AttemptRedeemPurchase(Action<bool>? onComplete) => this.Redeem(_purchasingService, IsObtainable(), onComplete);

    public override void ApplyPurchase(string source, string subsource, string details, string transactionId)
    {
        base.ApplyPurchase(source, subsource, details, transactionId);
        Log.Info("ApplyPurchase: " + OfferData.id);
    }
}

/// <summary>An offer for a currency of the game. No screen sells one: it is never available.</summary>
public class GameCurrencyOffer(string instanceId, string staticDataId)
    : Offer<IGameCurrencyOfferData>(instanceId, staticDataId, GameOfferAnalyticsSubsource), IGameCurrencyPurchasableEntity
{
    public double GetCost() => OfferData.Cost;

    public override bool IsAvailable() => false;

    public override void AttemptRedeemPurchase(Action<bool>? onComplete) { }

    public override void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId)
    {
        // Checked here so that the callback hears false when the player can't pay.
        if (MeetsPurchaseRequirements())
            base.AttemptPurchase(onComplete, source, subsource, details, transactionId);
        else
            onComplete?.Invoke(false);
    }

    public override void AttemptPurchase(string source, string subsource, string details, string transactionId)
    {
        // This overload can be called directly, so it checks the balance itself, and it has no
        // callback to tell of a refusal.
        if (!MeetsPurchaseRequirements())
            return;
        // The bundle is granted before the price is taken, which is why the balance has to be
        // checked first.
        ApplyPurchase(source, subsource, details, transactionId);
        _currencyService.RemoveCurrencyAmount(OfferData.GameCurrencyId, OfferData.Cost, "", GameOfferAnalyticsSubsource, details, transactionId);
    }

    private bool MeetsPurchaseRequirements()
    {
        var canPay = _currencyService.CanPay(OfferData.GameCurrencyId, OfferData.Cost);
        if (!canPay)
            Log.Info("Failed to meet purchase requirements for " + instanceId);
        return canPay;
    }
}

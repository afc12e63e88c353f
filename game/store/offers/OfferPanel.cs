/*
 * Shows one offer for sale and reports when it has closed. Inject must come first, as it supplies
 * the services and the countdown; Show then takes an offer, fills in price, timer, texts and
 * reward rows, and opens the panel. The buy button, the end of the countdown or an outside hide
 * all lead to TellClosed, which dispatches a ShowCompleteOfferAction once per shown offer. _offer
 * is the shared state behind this: it is set in Show and cleared in Forget, and null means that
 * there is nothing left to report.
 */
using System.Globalization;
using System.Numerics;
using Plovent.Tools.Common;
using Services;

namespace Vessick.Presentation;

/// <summary>Sells one offer: what it holds, what it costs, and for how long.</summary>
public abstract class OfferPanel : Panel, IInjectable
{
    protected const string discountParamKey = "DISCOUNT";
    protected const string totalValueParamKey = "TOTAL_VALUE";
    protected const string percentageParamKey = "PERCENTAGE";

    /// <summary>
    /// Put before the offer's instance id to form the key of its subtitle text.
    /// </summary>
    public const string Subtitle = "Subtitle/";

    [Stored] public BaseButton confirmButton = null!;
    [Stored] public Label costText = null!;
    [Stored] public Label titleText = null!;
    [Stored] public Label subTitleText = null!;
    [Stored] public Localize? discountParam;
    [Stored] public Localize? totalValueParam;
    [Stored] public Localize? percentOffParam;

    /// <summary>What is there only for an offer with a discount.</summary>
    [Stored] public SceneObject[] discountMarks = [];

    [Stored] public SceneObject rewardListContent = null!;
    [Stored] public ScrollView? rewardScrollView;
    [Stored] public Template rewardPrefab = null!;
    [Stored] public Template? separator;
    [Stored] public SceneObject timer = null!;
    [Stored] public Label timerText = null!;
    [Stored] public Image? timerSlider;
    [Stored] public Image? featureImage;
    [Stored] public OfferAssetData.PanelTypes panelType;
    /// <summary>
    /// When false, the rows keep the order in which the offer lists its rewards.
    /// </summary>
    [Stored] public bool orderOffers = true;

    /// <summary>
    /// Set from Show until Forget. Code that runs after a close must expect null.
    /// </summary>
    protected IOffer? _offer;
    protected OfferAssetData? _offerAssetData;
    protected IResolver _resolver = null!;

    /// <summary>
    /// Rows are reused from one offer to the next. If there is a separator template, each row is
    /// created with one separator, so both lists have the same length; otherwise separatorObjects
    /// stays empty.
    /// </summary>
    private readonly List<OfferRewardElement> rewardItems = [];
    private readonly List<SceneObject> separatorObjects = [];
    private IActionService? _actionService;
    private Countdown? _countdown;

    /// <summary>The price before the discount, written like the store's own.</summary>
    public static string CalculateOriginalCost(string priceText, decimal price, double discountPercentage)
    {
        // The first and last digit bound the number, so whatever stands before and after it, such
        // as a currency sign, is kept.
        var (first, last) = (priceText.AsSpan().IndexOfAnyInRange('0', '9'), priceText.AsSpan().LastIndexOfAnyInRange('0', '9'));
        // Without a digit there is no number to replace, and a discount of 100 would divide by
        // zero below.
        if (first < 0 || discountPercentage >= 100)
        {
            Log.Warning($"Could not tell the price before the discount from \"{priceText}\"! Setting price to 'Invalid'");
            return "Invalid";
        }
        // A price of 7.50 at 25 percent off gives 7.50 / 0.75 = 10.00.
        var original = Math.Round(price / (1 - (decimal)discountPercentage / 100), 2).ToString("0.00", CultureInfo.InvariantCulture);
        // A comma two places before the last digit is taken as the decimal mark: "7,50 €" becomes
        // "10,00 €", while "$7.50" becomes "$10.00". The test last >= 2 keeps the index from going
        // below zero.
        return priceText[..first] + (last >= 2 && priceText[last - 2] == ',' ? original.Replace('.', ',') : original) + priceText[(last + 1)..];
    }

    /// <summary>
    /// The subscription made here is undone in Deinitialise. An override must call this base, since
    /// Show uses _resolver and _countdown without null checks.
    /// </summary>
    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _countdown = new Countdown(resolver.Resolve<ITimerService>(), OnTimeIsUp, ShowTimeLeft);
    }

    /// <summary>Opens nothing without an offer, and nothing for one that is meant for another layout.</summary>
    public virtual void Show(IOffer? offer, bool ignorePanelType)
    {
        if (offer is null)
            return;
        // A closing still under way is ended before _offer is replaced; an OnHide that came later
        // would report the new offer as closed.
        FinishClosing();
        var look = offer.GetLook(_resolver);
        // An offer without a look fits any layout. Returning here leaves _offer unset, so nothing
        // is reported for an offer that this panel turned down.
        if (!ignorePanelType && look is not null && look.PanelType != panelType)
            return;
        (_offer, _offerAssetData) = (offer, look);
        costText.Text = GetCostText(offer);
        // An offer without a price can't be sold. _offer is already set, so ClosePanel reports it
        // as closed.
        if (costText.Text.Length == 0)
        {
            Log.Error("Invalid or empty cost string for IAP offer: " + offer.instanceId);
            ClosePanel();
            return;
        }
        var now = _resolver.Resolve<ITimerService>().gameTime;
        // The start counts and the end doesn't. Outside this period the panel still opens, but
        // without a timer and without closing by itself.
        timer.Active = offer.TriggerTime <= now && now < offer.OfferEndTime;
        // A countdown left from the previous offer would otherwise go on and close this one.
        _countdown!.Stop();
        if (timer.Active)
            _countdown.RunUntil(offer.OfferEndTime);
        UpdateOfferText(offer);
        ConfigureRewards(offer.GetPromises(_resolver));
        // Opens only after everything is filled in.
        Show(PanelBackButtonAction.Close);
    }

    /// <summary>The next offer makes its rows anew.</summary>
    public void ClearRewards()
    {
        // Both lists are emptied after their objects are destroyed; otherwise ConfigureRewards
        // would reuse destroyed rows.
        rewardItems.ForEach(static row => row.Object.Destroy());
        separatorObjects.ForEach(static line => line.Destroy());
        rewardItems.Clear();
        separatorObjects.Clear();
    }

    /// <summary>Lets what the shown offer promises fly to where it is kept.</summary>
    public void ShowDoobers()
    {
        // Needs the offer still to be set: after Forget the loop has nothing to run over.
        foreach (var promise in _offer?.GetPromises(_resolver) ?? [])
            DooberManager.Fly(promise, Object);
    }

    /// <summary>
    /// Looks at the first payout only, and gives null if there is none or it has no picture data.
    /// </summary>
    public Sprite? GetCurrencyImage(IReward reward) =>
        reward.CalculatePayouts() is [var first, ..] && _resolver.Pictures()!.TryGetCurrencyData(first.currencyId, out var look) ? look?.IconImage : null;

    /// <summary>
    /// Called only for a discount above 0. The percentage comes as a bare number in the player's
    /// culture, without a percent sign.
    /// </summary>
    protected abstract void SetupDiscountText(string originalCost, string percentage);

    /// <summary>
    /// Runs last in ConfigureRewards. An override that skips this base leaves the feature image
    /// unchanged.
    /// </summary>
    protected virtual void ConfigureAdditionalRewards(CurrencyAmount[] rewards)
    {
        if (featureImage is not null)
            featureImage.Sprite = GetFeatureImage();
    }

    /// <summary>
    /// The offer's own picture wins; without it, the full figure of the offer's main currency is
    /// tried, and null is left if that isn't a known character.
    /// </summary>
    protected Sprite? GetFeatureImage() =>
        _offerAssetData?.PanelFeatureImage ?? (_resolver.Pictures()!.TryGetCharacterFull(_offer!.GetMainCurrencyId(_resolver), out var character) ? character : null);

    /// <summary>
    /// False without an offer. OnPurchaseButtonPressed relies on this when it uses _offer
    /// unchecked, so an override must keep to it.
    /// </summary>
    protected virtual bool CanPurchaseOffer() => _offer?.CanPurchase() == true;

    protected virtual void OnPurchaseButtonPressed()
    {
        if (CanPurchaseOffer())
            _offer!.AttemptPurchase(null, "", Purchasable.IAPAnalyticsSubsource, _offer.instanceId, "");
        else
            IAPProcessPurchaseResultService.ShowError(titleText.Text, PurchaseManager.GetLocalizedTermForPurchaseFailureReason(PurchaseFailureReason.ProductUnavailable));
        // The panel closes whether the purchase was attempted or refused.
        ClosePanel();
    }

    protected override void Initialise()
    {
        base.Initialise();
        confirmButton.onClickActions += OnPurchaseButtonPressed;
    }

    protected override void Deinitialise()
    {
        // Clearing the offer first means that a hide during teardown reports nothing.
        Forget();
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void ClosePanel()
    {
        // Both ClosePanel and OnHide call this; whichever comes first reports, and the other finds
        // _offer null.
        TellClosed();
        base.ClosePanel();
    }

    protected override void OnShow()
    {
        base.OnShow();
        // Marked as shown only once the panel really appears, not when Show is called.
        _offer?.SetShown();
    }

    /// <summary>Also an offer that was sent away by something else must leave the queue.</summary>
    protected override void OnHide()
    {
        TellClosed();
        base.OnHide();
    }

    /// <summary>
    /// The empty string tells Show that there is no price to display, and Show then closes the
    /// panel.
    /// </summary>
    private static string GetCostText(IOffer offer)
    {
        if (offer is IInAppPurchasableEntity product)
            return product.GetCostString();
        if (offer is IGameCurrencyPurchasableEntity priced)
            return NumberFormatter.FormatDouble(priced.GetCost());
        Log.Error("Offer does not implement a valid purchasable offer entity type. Returning an empty string");
        return "";
    }

    private void TellClosed()
    {
        if (_offer is null || _actionService is null)
            return;
        var action = _actionService.Get<ShowCompleteOfferAction>();
        action.Initialise(_offer, true);
        // The offer is put into the action first and forgotten before the dispatch, so a listener
        // that closes or hides this panel can't cause a second report.
        Forget();
        _actionService.Dispatch(action);
    }

    private void OnTimeIsUp()
    {
        PanelManager.Instance.TakeBack(this);
        ClosePanel();
    }

    /// <summary>
    /// When content is cleared the offer is dropped without a ShowCompleteOfferAction.
    /// </summary>
    private void OnPreClearContent(PreClearContentAction action) => Forget();

    /// <summary>
    /// Stopping the countdown belongs with clearing the offer, because ShowTimeLeft reads _offer
    /// unchecked.
    /// </summary>
    private void Forget()
    {
        _countdown?.Stop();
        _offer = null;
    }

    private void ShowTimeLeft(TimeSpan left)
    {
        timerText.Text = Utils.TimeFormat.TimerOutput(left);
        // The share of the whole sale period that is left: 6 hours of 24 fill 0.25.
        if (timerSlider is not null)
            timerSlider.FillAmount = (float)(left / (_offer!.OfferEndTime - _offer.OfferStartTime));
    }

    private void UpdateOfferText(IOffer offer)
    {
        var names = _resolver.Resolve<IThemeLocalizationService>();
        titleText.Text = names.GetNameFromEntityId(offer.instanceId);
        subTitleText.Text = names.GetNameFromEntityId(Subtitle + offer.instanceId);
        // An offer without asset data counts as having no discount.
        var percentage = _offerAssetData?.DiscountPercentage ?? 0;
        Array.ForEach(discountMarks, mark => mark.Active = percentage > 0);
        if (percentage <= 0)
            return;
        // A price known to the purchasing service is preferred; only without one is the original
        // worked out from the discounted price.
        if (!_resolver.Resolve<IPurchasingService>().TryGetIapPurchaseCost(offer.instanceId, out var original, discount: true))
        {
            // An offer that isn't an in-app product must have a game currency price, or this cast
            // throws.
            var price = offer is IInAppPurchasable product ? ProductManager.GetItemPriceDecimal(product.InAppPurchaseId) : (decimal)((IGameCurrencyPurchasableEntity)offer).GetCost();
            original = CalculateOriginalCost(costText.Text, price, percentage);
        }
        SetupDiscountText(original, percentage.ToString(CultureInfo.CurrentCulture));
    }

    /// <summary>Characters stand first, then the hard currency, each kind by its amount.</summary>
    private void ConfigureRewards(CurrencyAmount[] rewards)
    {
        // Adds only the missing rows. Going from 2 rewards to 5 creates 3, and going back to 2
        // hides 3 in the loop below.
        while (rewardItems.Count < rewards.Length)
        {
            rewardItems.Add(rewardPrefab.Instantiate<OfferRewardElement>(rewardListContent)!);
            if (separator is not null)
                separatorObjects.Add(separator.Instantiate(rewardListContent));
        }
        for (var i = 0; i < rewardItems.Count; i++)
            if (i < rewards.Length)
                rewardItems[i].Configure(rewards[i], _resolver);
            else
                rewardItems[i].Object.Active = false;
        var shown = rewardItems.Take(rewards.Length);
        // The sort is lazy and runs in the last loop, after Configure has set the three values it
        // compares. True sorts above false.
        if (orderOffers)
            shown = shown.OrderByDescending(static row => (row.IsCharacter, row.IsHardCurrency, row.RewardAmount));
        // Separators stand between rows, so 3 rewards show 2 of them and a single reward shows
        // none.
        for (var i = 0; i < separatorObjects.Count; i++)
            separatorObjects[i].Active = i < rewards.Length - 1;
        foreach (var (place, row) in shown.Index())
        {
            // Sending each row to the end, followed by its separator, turns the order of this loop
            // into the order on screen.
            row.Object.SiblingIndex = int.MaxValue;
            if (separator is not null)
                separatorObjects[place].SiblingIndex = int.MaxValue;
        }
        if (rewardScrollView is not null)
            rewardScrollView.NormalizedPosition = Vector2.Zero;
        ConfigureAdditionalRewards(rewards);
    }
}

/*
 * Puts the offers that can be bought on a fixed set of buttons and turns the page when they don't
 * all fit. Each relevant action brings an area back to its first page through OnRefresh, while
 * Update moves it on after a time; both end in Show, which fetches the list again. Show hides the
 * buttons and configures as many as it has offers for. A button then runs its own countdown while
 * it is enabled, and a click only sends a request for the offer's panel.
 */
namespace Vessick.Presentation;

public enum OfferHUDPosition
{
    Left = 0,
    Right = 1,
}

/// <summary>
/// The offers that are on sale, as buttons beside the tower. An area on the left begins with the newest, one on the right goes on from there;
/// when there are more than places, they take turns.
/// </summary>
public class OfferArea : Component, IInjectable
{
    private const float SecondsOfTurn = 8;

    [Stored] public OfferHUDPosition hudPosition;
    [Stored] public List<OfferAreaItem> items = [];

    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IActionService? _actionService;
    private IOffer[] _offers = [];
    /// <summary>
    /// Index in _offers of the offer on the first button.
    /// </summary>
    private int _first;
    private float _seconds;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnRefresh, _startup);
        _actionService.Subscribe<PurchaseManagerInitializedAction>(OnRefresh);
        _actionService.Subscribe<ClaimOfferRewardsStateAction>(OnRefresh);
        _actionService.Subscribe<IapItemPurchasedAction>(OnRefresh);
        _actionService.Subscribe<OfferTriggeredAction>(OnRefresh);
    }

    public virtual void Eject()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnRefresh, _startup);
        _actionService?.Unsubscribe<PurchaseManagerInitializedAction>(OnRefresh);
        _actionService?.Unsubscribe<ClaimOfferRewardsStateAction>(OnRefresh);
        _actionService?.Unsubscribe<IapItemPurchasedAction>(OnRefresh);
        _actionService?.Unsubscribe<OfferTriggeredAction>(OnRefresh);
        // Makes a second Eject harmless, as Destroyed calls it too.
        _actionService = null;
    }

    /// <summary>
    /// An area on the right with three places starts at index 2 and leaves offers 0 and 1 to the
    /// left one.
    /// </summary>
    private int FirstOfAll => hudPosition == OfferHUDPosition.Right ? items.Count - 1 : 0;

    public void HideOffers() => items.ForEach(static item => item.Object.Active = false);

    protected override void Update()
    {
        // The time is added only when offers are left over, since the first test ends the
        // condition early. On the left with three places, three offers stay put and a fourth
        // starts the turns.
        if (_offers.Length <= FirstOfAll + items.Count || (_seconds += GameTime.UnscaledDelta) < SecondsOfTurn)
            return;
        // May run past the end, which Show puts right: with three places on the left and seven
        // offers, the index goes 0, 3, 6, then 9, which becomes 0.
        _first += items.Count;
        Show();
    }

    protected override void Destroyed() => Eject();

    private void OnRefresh(IAction action)
    {
        _first = FirstOfAll;
        Show();
    }

    private void Show()
    {
        _offers = _resolver.Resolve<IOfferService>().GetPurchasableOffersForContentOrderedByTriggerTime();
        _seconds = 0;
        _first = _first < _offers.Length ? _first : FirstOfAll;
        // Hiding comes first for two reasons: buttons without an offer must vanish, and the others
        // must be enabled anew, because that is what starts the countdown for the new offer.
        HideOffers();
        // Zip stops at the shorter side, so a last page with one offer fills one button.
        foreach (var (item, offer) in items.Zip(_offers.Skip(_first)))
            item.Configure(offer, _resolver);
    }
}

/// <summary>The button of one offer: its picture and its time. It goes when that is up.</summary>
public class OfferAreaItem : Component
{
    [Stored] public BaseButton button = null!;
    [Stored] public Label offerTimeRemaining = null!;
    [Stored] public Image backgroundFill = null!;
    [Stored] public Image backgroundGradient = null!;
    [Stored] public SceneObject halftone = null!;
    [Stored] public SceneObject speedLines = null!;
    [Stored] public SceneObject defaultFallback = null!;
    [Stored] public Image promoCharacterImage = null!;
    [Stored] public Image currencyImage = null!;

    private IOffer? _offer;
    private IResolver _resolver = null!;
    private Countdown? _countdown;
    private TimeSpan? _shownTime;

    public void Configure(IOffer offer, IResolver resolver)
    {
        (_offer, _resolver) = (offer, resolver);
        // Made once per button and kept; Enabled gives it the end time of whichever offer is set
        // by then.
        _countdown ??= new Countdown(resolver.Resolve<ITimerService>(), () => Object.Active = false, ShowTimeLeft);
        SetIcons(offer.GetLook(resolver) ?? new OfferAssetData());
        // Has to be last, as enabling starts the countdown and needs both it and the offer.
        Object.Active = true;
    }

    public void OnClicked()
    {
        var actionService = _resolver.Resolve<IActionService>();
        var action = actionService.Get<OfferPanelRequestAction>();
        action.Offer = _offer;
        actionService.Dispatch(action);
    }

    protected override void Created() => button.onClickActions += OnClicked;

    /// <summary>
    /// Before the first Configure there is no countdown, and so no offer is read.
    /// </summary>
    protected override void Enabled() => _countdown?.RunUntil(_offer!.OfferEndTime);

    protected override void Disabled() => _countdown?.Stop();

    private void ShowTimeLeft(TimeSpan left)
    {
        // The old value is read before the assignment inside the brackets, so this compares and
        // stores in one step, and the text is written only when the shown time differs.
        if (_shownTime != (_shownTime = Utils.TimeFormat.AsShown(left)))
            offerTimeRemaining.Text = Utils.TimeFormat.TimerOutput(left);
    }

    private void SetIcons(OfferAssetData look)
    {
        // The fallback yields no icon, which switches on defaultFallback further down.
        var (icon, kind) = look.ImageType switch
        {
            OfferAssetData.ImageTypes.DefaultFallback => default,
            OfferAssetData.ImageTypes.FeatureImages => (look.FeatureImages.FirstOrDefault(), look.FeatureImageType),
            _ => GetRewardIcon(look),
        };
        var isCurrency = kind == OfferAssetData.FeatureImageTypes.Currency;
        // Only a currency icon taken from the rewards uses currencyImage; a feature image goes to
        // promoCharacterImage even when its kind is Currency.
        var shown = isCurrency && look.ImageType != OfferAssetData.ImageTypes.FeatureImages ? currencyImage : promoCharacterImage;
        shown.Sprite = icon;
        // Both go off first, so a button used again does not keep the other image from its last
        // offer.
        currencyImage.Object.Active = promoCharacterImage.Object.Active = false;
        shown.Object.Active = icon is not null;
        (defaultFallback.Active, halftone.Active, speedLines.Active) = (icon is null, isCurrency, !isCurrency);
    }

    private (Sprite?, OfferAssetData.FeatureImageTypes) GetRewardIcon(OfferAssetData look)
    {
        var (id, pictures) = (_offer!.GetMainCurrencyId(_resolver), _resolver.Pictures()!);
        // Needs both an upgradeable currency and a portrait; failing either, the currency's own
        // icon is tried.
        if (_resolver.Resolve<ICurrencyService>().GetCurrency(id) is IUpgradeableCurrency && pictures.TryGetCharacterPortrait(id, out var portrait))
        {
            (backgroundFill.Color, backgroundGradient.Color) = (look.backgroundCharacterFill, look.backgroundCharacterGradient);
            return (portrait, OfferAssetData.FeatureImageTypes.Character);
        }
        if (pictures.TryGetCurrencyData(id, out var currency) && currency is not null)
            (backgroundFill.Color, backgroundGradient.Color) = (currency.BackgroundColor, currency.ForegroundColor);
        return (currency?.IconImage, OfferAssetData.FeatureImageTypes.Currency);
    }
}

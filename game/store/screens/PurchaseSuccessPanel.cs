namespace Vessick.Presentation;

/// <summary>Shows what a purchase gave, and lets it fly home when it is closed. It remembers that by itself; a flow opens it, after a load if need be.</summary>
public class PurchaseSuccessPanel : Panel, IInjectable
{
    /// <summary>The latest, which the player waits for, is shown first. The way into a downloaded episode leaves the whole scene behind.</summary>
    private static readonly HostLocal<List<Purchase>> Unseen = new(static () => []);

    [Stored] public Label body = null!;
    [Stored] public StoreCurrencyAmountView storeCurrencyAmountView = null!;

    /// <summary>What carries it does not fly.</summary>
    [Stored] public string timeSkipCurrencyTagId = "";

    [Stored] public ButtonIdentifier? collectCurrencyButtonIdentifier;
    [Stored] public SceneObject scrollContent = null!;
    [Stored] public Template offerRewardElement = null!;

    private Purchase? _purchase;
    private bool _isRedeem;
    private IResolver _resolver = null!;
    private IActionService? _actionService;

    /// <summary>Whether real money has bought something that was never shown, and is of use in this tower. All else is celebrated at once.</summary>
    public bool HasNews => Unseen.Value is [.., { Type: PurchaseType.IAP } purchase] && Array.TrueForAll(purchase.Rewards, IsHere);

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<CurrencyPurchasedAction>(OnCurrencyPurchased);
    }

    protected override void HandleCloseButton()
    {
        var currencyService = _resolver.Resolve<ICurrencyService>();
        foreach (var reward in _purchase?.Rewards ?? [])
            if (IsHere(reward) && !currencyService.GetCurrency(reward.currencyId)!.CurrencyHasTag(timeSkipCurrencyTagId))
                DooberManager.Fly(reward, Object);
        base.HandleCloseButton();
        _actionService?.ReportClick(collectCurrencyButtonIdentifier);
    }

    protected override void OnShow()
    {
        base.OnShow();
        Dress();
    }

    protected override void OnHide()
    {
        ClearRows();
        storeCurrencyAmountView.Cleanup();
        if (_isRedeem)
            _actionService?.Dispatch<IapRedeemedAction>();
        _isRedeem = false;
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<CurrencyPurchasedAction>(OnCurrencyPurchased);
        _actionService = null;
        base.Deinitialise();
    }

    private bool IsHere(CurrencyAmount reward) => _resolver.Resolve<ICurrencyService>().IsLoaded(reward.currencyId);

    private void OnCurrencyPurchased(CurrencyPurchasedAction action)
    {
        if (!action.ShowPurchaseSuccessPanel)
            return;
        FinishClosing();
        // Whatever else was bought has been celebrated.
        Unseen.Value.RemoveAll(static older => older.Type != PurchaseType.IAP);
        Unseen.Value.Add(new Purchase([.. action.CurrencyRewardAmounts], action.BundleIndex, action.PurchaseType, action.IapName));
        _isRedeem = action.IsRedeem;
    }

    /// <summary>Only when it is seen: the pictures go with their tower.</summary>
    private void Dress()
    {
        if (Unseen.Value is [.., var latest])
        {
            _purchase = latest;
            Unseen.Value.Remove(latest);
        }
        ClearRows();
        if (_purchase is not { } purchase)
            return;
        var offer = _resolver.Resolve<IOfferService>().GetOfferWithIapName(purchase.IapName);
        scrollContent.Active = purchase.Rewards.Length > 1 || offer is not null;
        storeCurrencyAmountView.Object.Active = !scrollContent.Active;
        if (scrollContent.Active)
            foreach (var reward in purchase.Rewards)
                offerRewardElement.Instantiate<OfferRewardElement>(scrollContent)!.Configure(reward, _resolver);
        else
            storeCurrencyAmountView.Initialize(purchase.Rewards[0], _resolver, purchase.BundleIndex, purchase.Type);
        var names = _resolver.Resolve<IThemeLocalizationService>();
        body.Text = offer is not null
            ? names.GetNameFromEntityId(offer.instanceId)
            : QvTranslation.Say("UIDynamic/PurchaseSuccessPanel/Body", names.GetNameFromEntityId(purchase.Rewards[0].currencyId));
    }

    private void ClearRows() => scrollContent.Children.ToList().ForEach(static row => row.Destroy());

    private sealed record Purchase(CurrencyAmount[] Rewards, int BundleIndex, PurchaseType Type, string IapName);
}

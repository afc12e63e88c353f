namespace Vessick.Presentation;

/// <summary>Shows what a purchase gave, and lets it fly home when it is closed. It fills itself; a flow opens it.</summary>
public class PurchaseSuccessPanel : Panel, IInjectable
{
    [Stored] public Label body = null!;
    [Stored] public StoreCurrencyAmountView storeCurrencyAmountView = null!;

    /// <summary>What carries it does not fly.</summary>
    [Stored] public string timeSkipCurrencyTagId = "";

    [Stored] public ButtonIdentifier? collectCurrencyButtonIdentifier;
    [Stored] public SceneObject scrollContent = null!;
    [Stored] public Template offerRewardElement = null!;

    private CurrencyAmount[] _currencyRewardAmounts = [];
    private bool _isRedeem;
    private IResolver _resolver = null!;
    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<CurrencyPurchasedAction>(OnCurrencyPurchased);
        _actionService.Subscribe<ClearContentAction>(OnStageGoes);
        _actionService.Subscribe<AdvanceStageStateAction>(OnStageGoes);
    }

    protected override void HandleCloseButton()
    {
        var currencyService = _resolver.Resolve<ICurrencyService>();
        foreach (var reward in _currencyRewardAmounts)
            if (currencyService.GetCurrency(reward.currencyId)?.CurrencyHasTag(timeSkipCurrencyTagId) == false)
                DooberManager.Fly(reward, Object);
        base.HandleCloseButton();
        _actionService?.ReportClick(collectCurrencyButtonIdentifier);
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
        _actionService?.Unsubscribe<ClearContentAction>(OnStageGoes);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnStageGoes);
        _actionService = null;
        base.Deinitialise();
    }

    private void OnStageGoes(IAction action) => _currencyRewardAmounts = [];

    private void OnCurrencyPurchased(CurrencyPurchasedAction action)
    {
        if (!action.ShowPurchaseSuccessPanel)
            return;
        FinishClosing();
        ClearRows();
        (_isRedeem, _currencyRewardAmounts) = (action.IsRedeem, [.. action.CurrencyRewardAmounts]);
        var offer = _resolver.Resolve<IOfferService>().GetOfferWithIapName(action.IapName);
        scrollContent.Active = _currencyRewardAmounts.Length > 1 || offer is not null;
        storeCurrencyAmountView.Object.Active = !scrollContent.Active;
        if (scrollContent.Active)
            foreach (var reward in _currencyRewardAmounts)
                offerRewardElement.Instantiate<OfferRewardElement>(scrollContent)!.Configure(reward, _resolver);
        else
            storeCurrencyAmountView.Initialize(action.CurrencyRewardAmount, _resolver, action.BundleIndex, action.PurchaseType);
        var names = _resolver.Resolve<IThemeLocalizationService>();
        body.Text = offer is not null
            ? names.GetNameFromEntityId(offer.instanceId)
            : QvTranslation.Say("UIDynamic/PurchaseSuccessPanel/Body", names.GetNameFromEntityId(action.CurrencyRewardAmount.currencyId));
    }

    private void ClearRows() => scrollContent.Children.ToList().ForEach(static row => row.Destroy());
}

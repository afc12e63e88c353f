namespace Vessick.Presentation;

/// <summary>Shows what the trader offers.</summary>
public class TradePanel : Panel, IInjectable
{
    [Stored] public BaseButton declineButton = null!;
    [Stored] public BaseButton tradeButton = null!;
    [Stored] public TradeOfferView incomingView = null!;
    [Stored] public TradeOfferView outputView = null!;

    private ITrade? _trade;
    private IResolver _resolver = null!;

    public void Inject(IResolver resolver) => _resolver = resolver;

    public void ShowAndSetData(ITrade trade)
    {
        FinishClosing();
        _trade = trade;
        Show(PanelBackButtonAction.Close);
        incomingView.Initialize(trade.inputCurrencyAmount, _resolver, incoming: true);
        outputView.Initialize(trade.outputCurrencyAmount, _resolver, incoming: false);
    }

    protected override void Initialise()
    {
        base.Initialise();
        declineButton.onClickActions += DeclineTrade;
        tradeButton.onClickActions += MakeTrade;
    }

    protected override void OnHide()
    {
        _trade = null;
        incomingView.Cleanup();
        outputView.Cleanup();
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        base.Deinitialise();
        declineButton.onClickActions -= DeclineTrade;
        tradeButton.onClickActions -= MakeTrade;
    }

    private void MakeTrade()
    {
        if (_trade is not { } trade || !trade.IsValid())
            return;
        var received = trade.outputCurrencyAmount;
        _trade = null;
        trade.MakeTrade();
        PanelManager.Instance.FindPanel<TradeConfirmPanel>()?.ShowAndSetData(received);
        Hide();
    }

    private void DeclineTrade()
    {
        if (_trade?.IsValid() != true)
            return;
        _trade.DeclineTrade();
        Hide();
    }
}

/// <summary>Shows what a trade gave.</summary>
public class TradeConfirmPanel : Panel, IInjectable
{
    [Stored] public Label descriptionLabel = null!;
    [Stored] public CurrencyAmountView currencyAmountView = null!;

    private IResolver _resolver = null!;

    public void Inject(IResolver resolver) => _resolver = resolver;

    public void ShowAndSetData(CurrencyAmount amount)
    {
        Localize(QvTranslation.Say("UIDynamic/TradeConfirmationPanel/Description", _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(amount.currencyId)));
        Show();
        currencyAmountView.Initialize(amount, _resolver);
    }

    public void Localize(string description) => descriptionLabel.Text = description;
}

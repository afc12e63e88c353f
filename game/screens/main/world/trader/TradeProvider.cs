namespace Vessick.Presentation;

/// <summary>The trader: comes while there is something to trade, and opens the trade when pressed.</summary>
public class TradeProvider : Component, IInjectable
{
    private const string tradeAvailable = "tradeAvailable";

    [Stored] public BaseButton tradeButton = null!;
    [Stored] public StateAnimator? animator;
    [Stored] public string gameCurrencyTagId = "shrd_tag_currency_game";
    [Stored] public string hardCurrencyTagId = "shrd_tag_currency_hard";

    private string _gameCurrencyId = "";
    private string _hardCurrencyId = "";
    private bool _currentlyLoading;
    private IStartup? _startup;
    private IEntityResolver? _entityResolver;
    private IActionService? _actionService;
    private IDoinkerService? _doinkerService;
    private IStandardContent? _standardContent;
    private ITrade? _activeTrade;
    private bool _contentReady;
    private bool _pendingTradeValidityCheck;

    /// <summary>Whether the trader is there.</summary>
    public bool IsRevealed { get; private set; }

    public virtual void Inject(IResolver resolver)
    {
        _currentlyLoading = true;
        _contentReady = false;
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _doinkerService = resolver.Resolve<IDoinkerService>();
        if (_actionService is not null)
        {
            _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
            _actionService.Subscribe<PreClearContentAction>(OnPreClearContent, 500);
            _actionService.Subscribe<AdvanceStageStateAction>(OnAdvanceStage, 500);
            if (_startup is not null)
                _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
            _actionService.Subscribe<ToggleActiveTradeStateAction>(OnToggleActiveTradeStateAction, 500);
            _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        }
        tradeButton.onClickActions += OnTradeButtonClicked;
        tradeButton.OnInteractableChanged += Mark;
    }

    /// <summary>Shows the trader with this trade, or sends the trader away.</summary>
    public void SetTrade(ITrade? trade)
    {
        _activeTrade = trade;
        _pendingTradeValidityCheck = false;
        if (trade is null)
            HideTrader();
        else
            RevealTrader();
    }

    protected override void Enabled() => SetTrade(_activeTrade);

    protected override void LateUpdate()
    {
        if (!_pendingTradeValidityCheck)
            return;
        CheckTradeValidity();
        _pendingTradeValidityCheck = false;
    }

    protected override void Destroyed()
    {
        if (_actionService is not null)
        {
            _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
            _actionService.Unsubscribe<PreClearContentAction>(OnPreClearContent);
            _actionService.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
            if (_startup is not null)
                _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
            _actionService.Unsubscribe<ToggleActiveTradeStateAction>(OnToggleActiveTradeStateAction);
            _actionService.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        }
        tradeButton.onClickActions -= OnTradeButtonClicked;
        tradeButton.OnInteractableChanged -= Mark;
        (_doinkerService, _actionService, _standardContent, _contentReady) = (null, null, null, false);
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        _standardContent = action.content as IStandardContent;
        if (_standardContent is null)
            return;
        foreach (var currency in _entityResolver?.ResolveAll<ICurrency>() ?? [])
        {
            if (Array.IndexOf(currency.currencyData.tagIds, gameCurrencyTagId) >= 0)
                _gameCurrencyId = currency.instanceId;
            else if (Array.IndexOf(currency.currencyData.tagIds, hardCurrencyTagId) >= 0)
                _hardCurrencyId = currency.instanceId;
        }
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        _currentlyLoading = false;
        if (_standardContent is null)
            return;
        _contentReady = true;
        SetTrade(_standardContent.activeTrade);
    }

    private void OnAdvanceStage(AdvanceStageStateAction action) => _currentlyLoading = true;

    private void OnPreClearContent(PreClearContentAction action) => (_activeTrade, _currentlyLoading, _contentReady) = (null, true, false);

    private void OnToggleActiveTradeStateAction(ToggleActiveTradeStateAction action)
    {
        if (_currentlyLoading)
            Log.Info("ToggleActiveTradeStateAction invoked during loading.");
        else
            SetTrade(action.activated ? action.trade : null);
    }

    /// <summary>A trade may ask for something that the player has just spent.</summary>
    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        var id = action.currency.instanceId;
        if (_gameCurrencyId.Length > 0 && _hardCurrencyId.Length > 0 && id != _gameCurrencyId && id != _hardCurrencyId)
            SetPendingTradeValidity();
    }

    private void SetPendingTradeValidity() => _pendingTradeValidityCheck |= _contentReady && _activeTrade is not null;

    private void CheckTradeValidity()
    {
        if (_activeTrade is not null && !(CanResolveActiveTradeCurrencies(_activeTrade) && _activeTrade.IsValid()))
            _activeTrade.DeclineTrade();
    }

    private bool CanResolveActiveTradeCurrencies(ITrade trade) =>
        _entityResolver is not null
        && _entityResolver.CanResolve<ICurrency>(trade.inputCurrencyAmount.currencyId)
        && _entityResolver.CanResolve<ICurrency>(trade.outputCurrencyAmount.currencyId);

    private void RevealTrader() => Show(true);

    private void HideTrader() => Show(false);

    private void Show(bool isThere)
    {
        tradeButton.Object.Active = isThere;
        animator?.SetBoolAndEnable(tradeAvailable, isThere);
        IsRevealed = isThere;
        Mark(tradeButton.Interactable);
    }

    /// <summary>No arrow calls the player to a trader who cannot be spoken to yet.</summary>
    private void Mark(bool canBePressed)
    {
        if (IsRevealed && canBePressed)
            _doinkerService?.AddNotification(Object);
        else
            _doinkerService?.RemoveNotification(Object);
    }

    private void OnTradeButtonClicked()
    {
        if (_activeTrade is not null)
            PanelManager.Instance.FindPanel<TradePanel>()?.ShowAndSetData(_activeTrade);
    }
}

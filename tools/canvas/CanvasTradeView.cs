/*
 * Offers one trade at a time with accept and reject buttons. While no trade is held, Update looks
 * for one each frame, either from the standard content or as a random valid pick from the pool.
 * Accepting or rejecting ends in ResetView, which drops the trade and thereby lets the search
 * start again. Initialize needs the services from OnInject, and Cleanup undoes its subscription.
 */
namespace Plovent.Tools;

/// <summary>Shows the trade on offer. A standard content says which and when; in any other the view draws one itself.</summary>
public class CanvasTradeView : CanvasView
{
    [Stored] public Label _tradeText = null!;
    [Stored] public Button _acceptButton = null!;
    [Stored] public Button _rejectButton = null!;
    [Stored] public Slider _timerSlider = null!;

    /// <summary>
    /// Null outside the span between Initialize and Cleanup, which keeps Update idle.
    /// </summary>
    private ITrade[]? _tradePool;
    private IActionService _actionService = null!;
    private ITradeService _tradeService = null!;
    /// <summary>
    /// Null means that nothing is on offer, and is what makes Update search.
    /// </summary>
    private ITrade? _activeTrade;
    private IStandardContent? _standardContent;

    public virtual void Initialize(ITrade[] trades, IContent content)
    {
        _tradePool = trades;
        // Any other kind of content gives null here, which switches Update to random trades.
        _standardContent = content as IStandardContent;
        _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged);
    }

    public virtual void Cleanup()
    {
        _actionService.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        (_tradePool, _standardContent) = (null, null);
        _timerSlider.Value = 0;
        ResetView();
    }

    protected override void OnInject(IResolver resolver) => (_actionService, _tradeService) = (resolver.Resolve<IActionService>(), resolver.Resolve<ITradeService>());

    protected override void Created()
    {
        _acceptButton.Clicked += HandleAcceptButtonClick;
        _rejectButton.Clicked += HandleRejectButtonClicked;
        ResetView();
    }

    protected override void Update()
    {
        if (_activeTrade is not null || _tradePool is null)
            return;
        // Progress below 1 is copied to the slider, so 0.4 shows as 0.4. From 1 on the slider is
        // left alone, and UpdateView fills it when a trade is there.
        if (_standardContent is { tradeTimerProgression: < 1 and var progression })
            _timerSlider.Value = progression;
        _activeTrade = _standardContent is null ? _tradeService.GetRandomValidTradeFromTrades(_tradePool) : _standardContent.activeTrade;
        UpdateView();
    }

    protected virtual void OnCurrencyChanged(CurrencyChangedAction action)
    {
        // Only the currency to be paid can change whether the trade is affordable, so changes of
        // others are ignored.
        if (_activeTrade is not null && action.currency.instanceId == _activeTrade.inputCurrencyAmount.currencyId)
            _acceptButton.ControlInteractable = _activeTrade.IsValid();
    }

    protected virtual void ResetView()
    {
        _acceptButton.ControlInteractable = _rejectButton.ControlInteractable = false;
        _tradeText.Text = "No Trades Available";
        _activeTrade = null;
    }

    protected virtual void HandleAcceptButtonClick()
    {
        // Validity is asked again at the click, and an invalid trade is not made. The offer is
        // dropped either way.
        if (_activeTrade?.IsValid() == true)
            _activeTrade.MakeTrade();
        ResetView();
    }

    protected virtual void HandleRejectButtonClicked()
    {
        _activeTrade?.DeclineTrade();
        ResetView();
    }

    protected virtual void UpdateView()
    {
        // The pattern fails only when no trade was found; the view then returns to its empty state
        // and Update tries again next frame.
        if (_activeTrade is not { inputCurrencyAmount: var input, outputCurrencyAmount: var output })
        {
            ResetView();
            return;
        }

        _timerSlider.Value = 1;
        _acceptButton.ControlInteractable = _activeTrade.IsValid();
        _rejectButton.ControlInteractable = true;
        _tradeText.Text = $"Last Timer Found Trade: {Amounts.Cost(input.currencyAmount)} of {input.currencyId} "
            + $"for {Amounts.Owned(output.currencyAmount)} of {output.currencyId}";
    }
}

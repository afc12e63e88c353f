/*
 * Offers to carry out a list of exchanges and tells its listeners when the offer is over. Show
 * stores the list; accepting checks the whole price again, dispatches one action per exchange and
 * hides the dialog, while rejecting only hides it. Hide calls the onClose listeners, whereas Clear
 * drops them uncalled.
 */
namespace Plovent.Tools;

/// <summary>Asks whether what an upgrade lacks shall be bought with the hard currency.</summary>
public class CanvasMissingResourcesDialog : CanvasView
{
    [Stored] public Label _bodyText = null!;
    [Stored] public Button _acceptButton = null!;
    [Stored] public Button _rejectButton = null!;

    private IActionService _actionService = null!;
    private ICurrencyService _currencyService = null!;
    /// <summary>
    /// This is the list of the caller, not a copy: what is changed in it before the player accepts
    /// counts.
    /// </summary>
    private List<Exchange> _exchanges = [];

    /// <summary>Its listeners are told once, and then forgotten.</summary>
    public event Action? onClose;

    public virtual void Show(string bodyText, List<Exchange> exchanges)
    {
        Object.Active = true;
        _bodyText.Text = bodyText;
        _exchanges = exchanges;
    }

    public virtual void Hide()
    {
        Object.Active = false;
        FireCallback();
    }

    public virtual void Clear() => (Object.Active, onClose) = (false, null);

    protected override void OnInject(IResolver resolver)
    {
        // A second injection would otherwise leave the listener on the former service. At the
        // first there is none yet.
        _actionService?.Unsubscribe<ClearContentAction>(OnClearContent);
        _actionService = resolver.Resolve<IActionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _actionService.Subscribe<ClearContentAction>(OnClearContent);
    }

    protected override void Created()
    {
        _acceptButton.Clicked += Exchange;
        _rejectButton.Clicked += Hide;
    }

    protected virtual void Exchange()
    {
        // The game has gone on while the dialog was up.
        var canPay = _exchanges.GroupBy(exchange => exchange.inputAmount.currencyId)
            .All(price => _currencyService.HasCurrencyAmount(price.Key, price.Sum(exchange => exchange.inputAmount.currencyAmount)));
        // Either all exchanges are dispatched or none. Prices are added up per currency first: 30
        // and 50 of one currency need 80, so a balance of 60 buys nothing, though it would cover
        // either alone.
        foreach (var exchange in canPay ? _exchanges : [])
        {
            var action = _actionService.Get<MakeExchangeStateAction>();
            action.Initialize(exchange.inputAmount, exchange.outputAmount);
            _actionService.Dispatch(action, this);
        }

        // The dialog closes whether or not the price could be paid, and the listeners are not told
        // which.
        Hide();
    }

    protected virtual void FireCallback()
    {
        var callbacks = onClose;
        // Emptied before the call, so that a listener which opens the dialog again can add itself
        // without being wiped out.
        onClose = null;
        callbacks?.Invoke();
    }

    protected virtual void OnClearContent(ClearContentAction action)
    {
        if (Object.Active)
            Hide();
    }
}

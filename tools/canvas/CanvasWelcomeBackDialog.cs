/*
 * Reports what automated generators earned during an absence. The start action of the offline
 * progress subscribes to each auto-collecting generator, the collect actions that follow are
 * summed per currency, and the end action drops those subscriptions and may open the dialog. Hide
 * closes it and empties the totals for the next time.
 */
namespace Plovent.Tools;

/// <summary>Adds up what automated generators collect while the timers catch up, and tells it.</summary>
public class CanvasWelcomeBackDialog : CanvasView
{
    /// <summary>
    /// Five seconds: an absence of 4999 ms opens no dialog, one of 5000 ms can.
    /// </summary>
    private const long DISPLAY_THRESHOLD_TIME_MS = 5000;

    [Stored] public SceneObject _dialog = null!;
    [Stored] public SceneObject _bg = null!;
    [Stored] public Label _bodyText = null!;
    [Stored] public Button _button = null!;
    [Stored] public string bodyPrefix = "";

    private readonly Subscriptions _subscriptions = new();
    /// <summary>
    /// Filled only while the timers catch up, apart from the subscriptions above, so that it can be
    /// cleared alone.
    /// </summary>
    private readonly Subscriptions _targetGenerators = new();
    /// <summary>
    /// Keyed by payout currency; the lines appear in the order in which currencies were first
    /// collected.
    /// </summary>
    private readonly OrderedDictionary<string, double> _gains = [];
    private IActionService _actionService = null!;
    private long _timeOffline;

    public event Action? onClose;

    public virtual void Cleanup()
    {
        _subscriptions.Clear();
        Hide();
    }

    /// <summary>
    /// Raises onClose on every call, including those from Cleanup and OnClearContent.
    /// </summary>
    public virtual void Hide()
    {
        _dialog.Active = _bg.Active = false;
        _gains.Clear();
        _bodyText.Text = "";
        _timeOffline = 0;
        onClose?.Invoke();
    }

    protected override void OnInject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        // Clearing first prevents a repeated injection from handling each action twice.
        _subscriptions.Clear();
        _subscriptions.Add<ClearContentAction>(_actionService, OnClearContent);
        _subscriptions.Add<OfflineProgressStartAction>(_actionService, OnOfflineProgress);
        _subscriptions.Add<OfflineProgressEndAction>(_actionService, OnOfflineProgressEnd);
    }

    protected override void Created() => _button.Clicked += Hide;

    protected virtual void DisplayDialog()
    {
        if (_timeOffline < DISPLAY_THRESHOLD_TIME_MS || _gains.Count == 0)
            return;
        _dialog.Active = _bg.Active = true;
        // An absence of 3725000 ms reads 01:02:05.
        _bodyText.Text = $"{bodyPrefix}\n Away Time: {TimeSpan.FromMilliseconds(_timeOffline):hh\\:mm\\:ss}\n"
            + Amounts.Lines(_gains.Select(gain => new CurrencyAmount(gain.Key, gain.Value)));
    }

    protected virtual void OnCollect(CollectFromGeneratorStateAction stateAction)
    {
        var generator = stateAction.generatorEntity;
        var currencyId = generator.generatorBalanceData.payoutEntityId;
        // A currency not seen before starts from 0. A payout of 10 collected 3 times adds 30, and
        // generators paying the same currency share one total.
        _gains[currencyId] = _gains.GetValueOrDefault(currencyId) + generator.payoutAmount * stateAction.count;
    }

    protected virtual void OnClearContent(ClearContentAction action)
    {
        if (Object.Active)
            Hide();
    }

    protected virtual void OnOfflineProgress(OfflineProgressStartAction action)
    {
        foreach (var state in (action.timerListeners ?? []).OfType<AutoCollectState>())
        {
            // Set only when an auto-collecting generator is found; otherwise it is not touched. A
            // missing listener list counts as empty.
            _timeOffline = action.timeOffline;
            _targetGenerators.Add<CollectFromGeneratorStateAction>(_actionService, OnCollect, state.generatorEntity!);
        }
    }

    protected virtual void OnOfflineProgressEnd(OfflineProgressEndAction action)
    {
        // Unsubscribing first keeps later, ordinary collections out of the totals.
        _targetGenerators.Clear();
        DisplayDialog();
    }
}

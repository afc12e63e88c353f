/*
 * Moves the header button between its three states as content loads, a boost is switched on or a
 * countdown ends. Inject subscribes to the actions that report this, and Deinitialise undoes it
 * with the same arguments. CountDown and Rest are the only ways into a state, so the look and the
 * timer subscription change together. Ticks arrive through UpdateProgression, which reads the time
 * from the boost in the current content.
 */
namespace Vessick.Presentation;

/// <summary>The ×2 in the header: tells how long the double income still lasts. A flow answers the press.</summary>
public class IncomeAdButton : RegisteredHolmBehaviour, IInjectable, ITimerListener
{
    [Stored] public IncomeAdButtonValues incomeAdButtonValues = new();
    [Stored] public ButtonIdentifier buttonIdentifier = null!;

    private IStartup _startup = null!;
    private IActionService? _actionService;
    private ITimerService _timerService = null!;
    private IStandardContent? _content;
    private bool _currentlyLoading;
    private IAdButtonState? _buttonState;
    /// <summary>
    /// Whole minutes last written; -1 makes the next tick write, whatever it finds.
    /// </summary>
    private long _shownMinutes;

    public ITimerSubscription? timerSubscription { get; private set; }

    public virtual void Inject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<PreClearContentAction>(OnLoadBegins, 500);
        _actionService.Subscribe<AdvanceStageStateAction>(OnLoadBegins, 500);
        _actionService.Subscribe<ToggleTimedBoostStateAction>(OnToggleTimedBoost, 500);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _currentlyLoading = true;
    }

    public void UpdateProgression(float progression)
    {
        // Rest has already stopped the countdown on the way into this state, so a late tick has
        // nothing to do.
        if (_buttonState is NoAdsAvailableState)
            return;
        // OnLoadBegins only raises the flag; a running countdown notices it here, at its next
        // tick, and ends.
        if (_currentlyLoading || _content?.videoAdBoost is not { } boost)
        {
            Rest<NoAdsAvailableState>();
            return;
        }
        // Integer division: 179,999 ms and 120,000 ms both give 2, so the text is written once a
        // minute and not at every tick.
        var minutes = boost.timeRemaining / TimeSpan.MillisecondsPerMinute;
        if (minutes != _shownMinutes)
            _buttonState?.UpdateState(incomeAdButtonValues, boost);
        _shownMinutes = minutes;
    }

    public void OnTimerEnded(long count) => Rest<TimerInactiveState>();

    protected override void Initialise()
    {
        base.Initialise();
        incomeAdButtonValues.AdButton.onClickActions += OnAdClicked;
    }

    protected override void Deinitialise()
    {
        incomeAdButtonValues.AdButton.onClickActions -= OnAdClicked;
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<PreClearContentAction>(OnLoadBegins);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnLoadBegins);
        _actionService?.Unsubscribe<ToggleTimedBoostStateAction>(OnToggleTimedBoost);
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService = null;
        base.Deinitialise();
    }

    /// <summary>
    /// Content of another kind leaves the previous content in place.
    /// </summary>
    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content as IStandardContent ?? _content;

    private void OnLoadBegins(IAction action) => _currentlyLoading = true;

    /// <summary>
    /// While no content is known the object stays active, since null does not match the pattern
    /// below; only content without a boost hides it.
    /// </summary>
    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        _currentlyLoading = false;
        // The towers of live events have no such boost.
        Object.Active = _content is not { videoAdBoost: null };
        if (_content?.videoAdBoost is { isActive: true } boost)
            CountDown(boost);
        else
            Rest<TimerInactiveState>();
    }

    /// <summary>
    /// The id check keeps other timed boosts off this button. With content present, switching off
    /// is ignored here, and the end of the countdown resets the button.
    /// </summary>
    private void OnToggleTimedBoost(ToggleTimedBoostStateAction action)
    {
        if (_content is null)
            Rest<TimerInactiveState>();
        else if (action.active && action.timedBoost.instanceId == _content.videoAdBoost?.instanceId)
            CountDown(action.timedBoost);
    }

    private void OnAdClicked() => _actionService?.ReportClick(buttonIdentifier);

    private void CountDown(ITimedBoost boost)
    {
        ChangeButtonState<TimerActiveState>();
        // An extended boost needs a new timer, so the listener leaves under the old subscription
        // and joins again under the new one.
        _timerService.StopCountdown(this);
        _shownMinutes = -1;
        timerSubscription = _timerService.CountdownOf(boost);
        _timerService.Subscribe(this);
    }

    private void Rest<TState>() where TState : IAdButtonState, new()
    {
        _timerService.StopCountdown(this);
        timerSubscription = null;
        ChangeButtonState<TState>();
    }

    /// <summary>
    /// Entering the current state again does nothing, so a restarted countdown keeps its text until
    /// the next tick.
    /// </summary>
    private void ChangeButtonState<TState>() where TState : IAdButtonState, new()
    {
        if (_buttonState is TState)
            return;
        _buttonState = new TState();
        _buttonState.ChangeState(incomeAdButtonValues);
    }
}

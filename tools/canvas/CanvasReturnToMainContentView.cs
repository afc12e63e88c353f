/*
 * Runs the countdown of an event while the player is in it. Initialize must come first: it stores
 * the settings, sets the end button and starts a countdown, whose ticks arrive in
 * UpdateProgression. A new duration restarts the countdown, ending the event stops it, and Cleanup
 * leaves the timer and empties the strip. The buttons rely on the settings being there, whereas
 * UpdateProgression and Enabled check for them.
 */
namespace Plovent.Tools;

/// <summary>The strip inside a live event: counts it down, changes its duration, ends it and leads back.</summary>
public class CanvasReturnToMainContentView : CanvasView, ITimerListener
{
    [Stored] public Button _returnToMainContentButton = null!;
    [Stored] public Button _endEventButton = null!;
    [Stored] public Button _updateButton = null!;
    [Stored] public Slider _timerSlider = null!;
    [Stored] public Label _timerText = null!;
    [Stored] public TextField _inputField = null!;

    private IStartup _startup = null!;
    private IEventSettings? _eventSettings;
    private ITimerService? _timerService;
    private ClockText _clock;

    public ITimerSubscription? timerSubscription { get; private set; }

    public virtual void Initialize(IEventSettings eventSettings)
    {
        _eventSettings = eventSettings;
        // The duration is divided by 1000 for the field, so 90000 is shown as 90.
        _inputField.Text = $"{eventSettings.Duration() / 1000f}";
        UpdateButtonStates();
        RestartCountdown();
    }

    public virtual void Cleanup()
    {
        // The service is missing if the view is cleaned up before it was injected.
        _timerService?.Unsubscribe(this);
        (timerSubscription, _eventSettings) = (null, null);
        _clock.Say(_timerText, "");
        _timerSlider.Value = 0;
        _inputField.Text = "";
    }

    public virtual void UpdateProgression(float progression)
    {
        if (_eventSettings is not { eventSettingsSavedData: var saved } settings)
            return;
        // The bar empties as time passes: a progression of 0.25 leaves it at 0.75.
        _timerSlider.Value = 1 - progression;
        // An active event is measured from the current game time. A complete one is measured from
        // the moment it was completed, so its figure no longer moves. In any other state null is
        // passed.
        _clock.Show(_timerText, settings.timeRemaining,
            settings.isActive ? settings.SecondsUntil(_timerService!.gameTimestamp) : saved.isComplete ? settings.SecondsUntil(saved.timeCompletedTimestamp) : null);
    }

    public virtual void OnTimerEnded(long count) => _timerSlider.Value = 0;

    protected override void OnInject(IResolver resolver) => (_startup, _timerService) = (resolver.Resolve<IStartup>(), resolver.Resolve<ITimerService>());

    protected override void Created()
    {
        _returnToMainContentButton.Clicked += HandleBackToMainContentButtonClick;
        _endEventButton.Clicked += HandleEndEventButtonClick;
        _updateButton.Clicked += HandleUpdateDurationButtonClick;
    }

    protected override void Enabled()
    {
        // The object can be enabled before Initialize has stored the settings, which
        // UpdateButtonStates reads without a check.
        if (_eventSettings is not null)
            UpdateButtonStates();
    }

    protected virtual void UpdateButtonStates() => _endEventButton.Object.Active = _eventSettings!.isActive;

    protected virtual void HandleEndEventButtonClick()
    {
        // Leaves the countdown before the event ends, so that no further tick is drawn over the
        // final state.
        _timerService!.Unsubscribe(this);
        _endEventButton.Object.Active = false;
        _eventSettings!.EndEvent(_timerService.gameTimestamp);
        // Has to follow EndEvent, since the text depends on whether the event is still active. The
        // 1 sets the bar to 0.
        UpdateProgression(1);
    }

    protected virtual void HandleBackToMainContentButtonClick() => _startup.SwitchContentAndTell(_startup.mainGameContentId);

    protected virtual void HandleUpdateDurationButtonClick()
    {
        _eventSettings!.SetEventDuration(_inputField.Text);
        // The running countdown was made before the change, so a new one is taken from the
        // settings.
        RestartCountdown();
    }

    private void RestartCountdown()
    {
        UpdateProgression(1);
        // The view leaves the timer before its subscription is replaced, and joins again only when
        // the new one is in place, as Subscribe is handed nothing but the view.
        _timerService!.Unsubscribe(this);
        timerSubscription = _eventSettings!.NewCountdown();
        _timerService.Subscribe(this);
    }
}

/*
 * Shows where a live event stands and lets the player start, enter, end, re-time and claim it.
 * Clicks go to the entity or the start-up, and the entity's actions come back to Refresh, which
 * sets the buttons and renews the countdown. While the event is active the view is subscribed to
 * the timer service, which drives the bar and the clock through UpdateProgression. The times
 * derive from two saved timestamps in milliseconds, of which the start is 0 until the event
 * begins.
 */
namespace Plovent.Tools;

/// <summary>The row of a live event in the main content: starts, times, enters and ends it, and claims its rewards.</summary>
public class CanvasEventView : CanvasRowView<IEventSettings>, ITimerListener
{
    [Stored] public Label _eventTitleText = null!;
    [Stored] public Button _claimRewardsButton = null!;
    [Stored] public Label _errorText = null!;
    [Stored] public SceneObject _buttonsContainer = null!;
    [Stored] public Button _enterEventButton = null!;
    [Stored] public Button _startEventButton = null!;
    [Stored] public Button _endEventButton = null!;
    [Stored] public Slider _timerSlider = null!;
    [Stored] public Label _timerText = null!;
    [Stored] public SceneObject _durationContainer = null!;
    [Stored] public TextField _inputField = null!;
    [Stored] public Button _updateButton = null!;
    [Stored] public float _defaultEventDurationInSeconds = 120;

    private IUserSavedData _userSavedData = null!;
    private IStartup _startup = null!;
    /// <summary>
    /// Nullable because EndTimer can be called by Disabled or a cleanup before the services are
    /// injected.
    /// </summary>
    private ITimerService? _timerService;
    private ClockText _clock;

    public ITimerSubscription? timerSubscription { get; private set; }

    private IEventSettingsSavedData saved => entity.eventSettingsSavedData;

    public virtual void UpdateProgression(float progression)
    {
        // The bar empties as time passes: a progression of 0.25 leaves it at 0.75.
        _timerSlider.Value = 1 - progression;
        // Before the start there is no remaining time to show, so the planned duration stands in.
        var shown = saved.timeStartedTimestamp > 0 ? entity.timeRemaining : entity.Duration();
        // The last argument is the seconds begun so far while the event runs, the full length in
        // seconds once it is complete, and null before that. Seconds are rounded up: started at
        // 10000 and now 12500 gives (2500 + 999) / 1000 = 3.
        _clock.Show(_timerText, shown, entity.isActive ? entity.SecondsUntil(_timerService!.gameTimestamp) : saved.isComplete ? entity.Duration() / 1000 : null);
    }

    public virtual void OnTimerEnded(long count) => _timerSlider.Value = 0;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _startup = resolver.Resolve<IStartup>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
        _timerService = resolver.Resolve<ITimerService>();
    }

    protected override void Created()
    {
        _claimRewardsButton.Clicked += HandleClaimRewardsButtonClick;
        _startEventButton.Clicked += HandleStartEventButtonClick;
        _endEventButton.Clicked += HandleEndEventButtonClick;
        _enterEventButton.Clicked += HandleEnterEventButtonClick;
        _updateButton.Clicked += HandleUpdateDurationButtonClick;
    }

    protected override void Enabled()
    {
        // The row can be enabled before it has an entity. When it has one, the timer that Disabled
        // stopped must be started again and the buttons brought up to date.
        if (_entity is not null)
            Refresh();
    }

    protected override void Disabled() => EndTimer();

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // An unfinished event without a length gets the default one. Before the start the end time
        // equals the duration, so 120 seconds are stored as 120000.
        if (entity.Duration() < 1 && !saved.isComplete)
            entity.SetEventEndTime(TimerUtil.SecondsToMilliseconds(_defaultEventDurationInSeconds));
        ListenTo<ClaimEventRewardsStateAction>(entity, OnClaimedEventRewards);
        ListenTo<EventStartedStateAction>(entity, OnEventStarted);
        ListenTo<EventEndedStateAction>(entity, OnEventEnded);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        var data = entity.eventSettingsData;
        _eventTitleText.Text = $"Event Content Unique ID: {data.uniqueEventContentId} \nEvent Content Data ID: {data.eventContentId}";
        // The field works in seconds and the timestamps in milliseconds, so 120000 appears as 120.
        _inputField.Text = $"{(entity.Duration() < 1 ? _defaultEventDurationInSeconds : entity.Duration() / 1000f)}";
        // Draws the clock once by hand, because without a running countdown the timer service does
        // not call this method.
        UpdateProgression(1);
        Refresh();
        return Done(onProgress);
    }

    protected override void CleanupView()
    {
        _eventTitleText.Text = _errorText.Text = _inputField.Text = "";
        _clock.Say(_timerText, "");
        _timerSlider.Value = 0;
    }

    protected override void CleanupEntities()
    {
        base.CleanupEntities();
        // Without this the timer service would go on calling a row that has lost its entity.
        // EndTimer reads no entity, so it can run after the base cleanup.
        EndTimer();
    }

    protected virtual void OnEventStarted(EventStartedStateAction action) => Refresh();

    protected virtual void OnEventEnded(EventEndedStateAction action) => Refresh();

    protected virtual void OnClaimedEventRewards(ClaimEventRewardsStateAction action) => Refresh();

    protected virtual void UpdateButtonStates()
    {
        // Whether rewards can be claimed depends on the content the player is in, not on the event
        // alone.
        var canClaim = entity.CanClaimRewards(_userSavedData.contentInstanceId);
        // A completed event loses its buttons and its duration field; what remains is either the
        // claim button or the error text, never both.
        _buttonsContainer.Active = _durationContainer.Active = !saved.isComplete;
        // A start timestamp of 0 means not started, so the button goes away once the event has
        // begun.
        _startEventButton.Object.Active = saved.timeStartedTimestamp == 0;
        _enterEventButton.Object.Active = _endEventButton.ControlInteractable = entity.isActive;
        _claimRewardsButton.Object.Active = canClaim;
        _errorText.Object.Active = saved.isComplete && !canClaim;
        // Written even while the label is hidden. The text matters when the event is complete and
        // nothing can be claimed: the reason is either an earlier claim or unmet requirements.
        _errorText.Text = saved.areRewardsClaimed ? "Rewards have been claimed!" : "Did not meet requirements for rewards!";
    }

    protected virtual void UpdateProgressSlider()
    {
        // The old subscription is dropped first, so that the row is not subscribed twice and the
        // new countdown takes up changed timestamps.
        EndTimer();
        if (saved.isComplete)
            _timerSlider.Value = 0;
        else
            StartTimer();
    }

    protected virtual void StartTimer()
    {
        if (!entity.isActive)
            return;
        // The service is given just this listener, so the countdown has to be in timerSubscription
        // before Subscribe is called.
        timerSubscription = entity.NewCountdown();
        _timerService!.Subscribe(this);
    }

    protected virtual void EndTimer() => _timerService?.Unsubscribe(this);

    protected virtual void HandleEnterEventButtonClick() => _startup.SwitchContent(entity.eventSettingsData.uniqueEventContentId);

    /// <summary>Until an event starts, its end counts from 0 and so is its planned duration.</summary>
    protected virtual void HandleStartEventButtonClick() =>
        entity.StartEvent(_timerService!.gameTimestamp, _timerService.gameTimestamp + saved.timeCompletedTimestamp);

    protected virtual void HandleEndEventButtonClick()
    {
        entity.EndEvent(_timerService!.gameTimestamp);
        // Ending the event changes its saved times, so the clock is drawn again for the finished
        // state.
        UpdateProgression(1);
    }

    protected virtual void HandleClaimRewardsButtonClick() => entity.ClaimRewards(_userSavedData.contentInstanceId);

    protected virtual void HandleUpdateDurationButtonClick()
    {
        // The typed seconds count from the start, not from now: "90" for an event started at 10000
        // puts the end at 10000 + 90 * 1000 = 100000.
        entity.SetEventDuration(_inputField.Text);
        UpdateProgression(1);
        // A running countdown was made with the old length and has to be replaced.
        UpdateProgressSlider();
    }

    private void Refresh()
    {
        UpdateButtonStates();
        UpdateProgressSlider();
    }
}

/// <summary>What the two views of a live event make of its times.</summary>
internal static class EventTimes
{
    /// <summary>Milliseconds from its start to its planned or real end.</summary>
    public static long Duration(this IEventSettings settings) =>
        settings.eventSettingsSavedData.timeCompletedTimestamp - settings.eventSettingsSavedData.timeStartedTimestamp;

    /// <summary>The seconds begun between its start and a moment.</summary>
    public static long SecondsUntil(this IEventSettings settings, long timestamp) => (timestamp - settings.eventSettingsSavedData.timeStartedTimestamp + 999) / 1000;

    /// <summary>
    /// Counts from the saved start and over the full duration, so a row that subscribes halfway
    /// through resumes at the right place and does not begin again.
    /// </summary>
    public static TimerSubscription NewCountdown(this IEventSettings settings) => new(settings.Duration(), settings.eventSettingsSavedData.timeStartedTimestamp);

    /// <summary>What is no whole number of seconds counts as 0.</summary>
    public static void SetEventDuration(this IEventSettings settings, string seconds) =>
        settings.SetEventEndTime(settings.eventSettingsSavedData.timeStartedTimestamp + (int.TryParse(seconds, out var typed) ? Math.Max(typed, 0) * 1000L : 0));
}

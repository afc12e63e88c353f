/*
 * Finds event settings by run or by content, and forecasts milestone times while the player's
 * content is an event. Forecasting starts on PloventInitializedAction and repeats on a looping
 * timer. It also runs when the application pauses and a last time before the content is cleared.
 * The results go into the settings of the event, whose GetMilestoneRewardIds compares them with
 * the end of the run.
 */
namespace Plovent.Implementation;

/// <summary>
/// Keeps the settings of all live events loaded. Inside an event it keeps foretelling when the rooms would reach each milestone
/// alone: what it said last decides what a player is paid who does not come back.
/// </summary>
public class EventService : EntityKeepingService<IEventSettings, IEventSettingsData>, IEventService, ITimerListener
{
    public const long MILESTONE_PROJECTION_INTERVAL = 15000;

    private ITimerService _timerService = null!;
    private IAmbrelEventListener _ambrelEventListener = null!;
    private IProjectionService _projectionService = null!;
    private IUserSavedData _userSavedData = null!;

    public ITimerSubscription? timerSubscription { get; private set; }

    /// <summary>
    /// Goes by the content id in the player's saved data, and is true only while that id resolves
    /// to an event content.
    /// </summary>
    public bool isEventContent => _entityResolver.CanResolve<IEventContent>(_userSavedData.contentInstanceId);

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
        _ambrelEventListener = resolver.Resolve<IAmbrelEventListener>();
        _projectionService = resolver.Resolve<IProjectionService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    public override void Initialize(Action<IService>? callback = null)
    {
        // After the rooms, whose timers pay what is projected from.
        timerSubscription = new TimerSubscription(MILESTONE_PROJECTION_INTERVAL, loop: true, priority: 250);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<PloventInitializedAction>(OnPloventInitialized);
        base.Initialize(callback);
    }

    public override void Cleanup()
    {
        base.Cleanup();
        _actionService.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Unsubscribe<PloventInitializedAction>(OnPloventInitialized);
        StopProjecting();
        timerSubscription = null;
    }

    public IEventSettings[] GetAllEventSettings() => _entityResolver.ResolveAll<IEventSettings>();

    public IEventSettings? GetEventSettings(string uniqueEventContentId) =>
        Array.Find(GetAllEventSettings(), settings => settings.eventSettingsData.uniqueEventContentId == uniqueEventContentId);

    public string? GetEventContentId(string uniqueEventContentId) => GetEventSettings(uniqueEventContentId)?.eventSettingsData.eventContentId;

    public string[] GetUniqueEventContentIds(string contentId) =>
        [.. GetAllEventSettings().Select(settings => settings.eventSettingsData).Where(data => data.eventContentId == contentId).Select(data => data.uniqueEventContentId)];

    public void UpdateProgression(float progression) { }

    /// <summary>
    /// The count plays no part, since each forecast is worked out afresh from the present game
    /// time.
    /// </summary>
    public void OnTimerEnded(long count) => CalculateMilestoneCompletionTime();

    private void OnPloventInitialized(PloventInitializedAction action)
    {
        if (!isEventContent)
            return;
        _ambrelEventListener.OnApplicationPaused += OnApplicationPaused;
        _timerService.Subscribe(this);
    }

    private void OnPreClearContent(PreClearContentAction action)
    {
        if (!isEventContent)
            return;
        StopProjecting();
        // This is the last chance to forecast, as the event content can still be resolved; the
        // stored times then stand while the player is elsewhere.
        CalculateMilestoneCompletionTime();
    }

    private void OnApplicationPaused(bool paused)
    {
        if (!paused)
        {
            _timerService.Subscribe(this);
            return;
        }
        // Stored before the timer is let go, because no tick renews the forecast until the
        // application resumes.
        CalculateMilestoneCompletionTime();
        _timerService.Unsubscribe(this);
    }

    private void StopProjecting()
    {
        // Cleanup also comes here when nothing was started or all is stopped already. Removing an
        // absent handler does nothing, and the timer service has to bear the same.
        _timerService.Unsubscribe(this);
        _ambrelEventListener.OnApplicationPaused -= OnApplicationPaused;
    }

    /// <summary>Each milestone begins where the one before it is foretold to end.</summary>
    private void CalculateMilestoneCompletionTime()
    {
        if (!isEventContent)
        {
            PloventLog.LogWarning("EventService requires a valid IEventContent to track Milestone Completion");
            return;
        }
        var content = _entityResolver.Resolve<IEventContent>(_userSavedData.contentInstanceId);
        // Stops for a content without settings and for a completed run, whose recorded times must
        // no longer move.
        if (content.eventSettings is not { eventSettingsSavedData.isComplete: false } settings)
            return;

        // Done once, before the loop asks for times, so that the whole chain is worked out from
        // the same payouts.
        _projectionService.RefreshPayoutProjections();
        var now = _timerService.gameTimestamp;
        // Carries the end of one milestone over as the start of the next. With now at 1000, a
        // first that takes 500 and a second that takes 300, the stored times are 1500 and 1800.
        var start = now;
        foreach (var milestone in content.milestones)
        {
            if (settings.GetMilestoneCompletionInfo(milestone.staticDataId) is not { completed: false } info)
                continue;
            // A forecast that has come due is kept, not worked out again: with 900 stored and now
            // at 1000, 900 is passed on. The start for the next milestone stays as it was.
            if (info.projectedCompletionTime <= now)
            {
                settings.SetMilestoneCompletionTime(milestone, info.projectedCompletionTime);
                continue;
            }
            // The largest value means never. Once one milestone gets it, the later ones get it too
            // without being asked for, since they could not begin. Otherwise only the amount still
            // missing is projected.
            if (start != long.MaxValue)
                start = _projectionService.GetTimeToTargetAmount(
                    new CurrencyAmount(milestone.milestoneData.currencyId, milestone.targetProgression - milestone.currentProgression), start);
            settings.SetMilestoneCompletionTime(milestone, start);
        }
    }
}

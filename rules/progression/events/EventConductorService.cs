namespace Plovent.Implementation;

/// <summary>Takes the player into a live event and back, and ends it when its time is up, wherever the player is then.</summary>
public class EventConductorService : IEventConductorService
{
    private IActionService _actionService = null!;
    private IEntityResolver _entityResolver = null!;
    private IStartup _startup = null!;
    private ITimerService _timerService = null!;
    private IEventService _eventService = null!;
    private SerializationService _serializationService = null!;
    private IEventSettings? _eventSettings;

    public IEventTimerListener? EndEventTimerListener { get; private set; }

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _startup = resolver.Resolve<IStartup>();
        _timerService = resolver.Resolve<ITimerService>();
        _eventService = resolver.Resolve<IEventService>();
        _serializationService = resolver.Resolve<SerializationService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
    }

    public void Cleanup()
    {
        _actionService.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        EndEventTimerListener?.Cleanup();
        _eventSettings = null;
    }

    /// <summary>An event that is entered for the first time needs the dates of its window.</summary>
    public void EnterEvent(string eventSettingsId, DateTime? startDate = null, DateTime? endDate = null)
    {
        var settings = _entityResolver.Resolve<IEventSettings>(eventSettingsId);
        if (settings is { isActive: false } && startDate is { } start && endDate is { } end)
            Start(settings, TimerUtil.ToTimestamp(start), TimerUtil.ToTimestamp(end));
        if (settings is not { isActive: true })
        {
            PloventLog.LogError($"The event {eventSettingsId} is not running and cannot be entered.");
            return;
        }
        _eventSettings = settings;
        _startup.SwitchContent(settings.eventSettingsData.uniqueEventContentId);
    }

    public void ExitEvent()
    {
        _eventSettings = null;
        _startup.SwitchContent(_startup.mainGameContentId);
    }

    /// <summary>
    /// By the game's clock, with which the milestones were foretold: a device that goes wrong neither costs nor wins any. For a player who comes
    /// back late the event ends then, and the rooms have worked until that moment.
    /// </summary>
    public void EndEvent(IEventSettings eventSettings) => eventSettings.EndEvent(_timerService.gameTimestamp);

    public void EndEvent()
    {
        if (_eventSettings is not null)
            EndEvent(_eventSettings);
    }

    /// <summary>
    /// Whether the run that begins then is over for the player. The calendar comes round to a run's id again after two years, and the last one
    /// may have ended only now; one that was entered under a wrong clock ended before it began.
    /// </summary>
    public static bool HasEndedSince(IEventSettings? settings, long start) =>
        settings?.eventSettingsSavedData is { isComplete: true } finished && start <= Math.Min(finished.timeStartedTimestamp, finished.timeCompletedTimestamp);

    private void Start(IEventSettings settings, long start, long end)
    {
        if (settings.eventSettingsSavedData is { isComplete: true } finished)
        {
            if (HasEndedSince(settings, start))
                return;
            var reset = _actionService.Get<ResetEntitySavedDataStateAction>();
            reset.Initialize(finished);
            _actionService.Dispatch(reset, settings);
            _serializationService.DeleteContentSpecificSavedData(settings.eventSettingsData.uniqueEventContentId);
        }
        settings.StartEvent(start, end);
    }

    /// <summary>No event ends in the middle of a load, where no screen would hear of it.</summary>
    private void OnPreClearContent(PreClearContentAction action) => EndEventTimerListener?.Cleanup();

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => EndEventsOnTime();

    /// <summary>Ends what is overdue, and waits for the end of what still runs.</summary>
    private void EndEventsOnTime()
    {
        EndEventTimerListener?.Cleanup();
        foreach (var settings in _eventService.GetAllEventSettings().Where(settings => settings.isActive).OrderBy(settings => settings.timeRemaining))
        {
            var saved = settings.eventSettingsSavedData;
            var length = saved.timeCompletedTimestamp - saved.timeStartedTimestamp;
            // One that lies far ahead was entered under a wrong clock: it pays now what was reached, and can be played when it really comes.
            if (settings.timeRemaining < 1 || settings.timeRemaining > 2 * length)
            {
                EndEvent(settings);
                continue;
            }
            EndEventTimerListener = new EventTimerListener(
                _timerService, TimerUtil.ToDateTime(saved.timeStartedTimestamp), TimerUtil.ToDateTime(saved.timeCompletedTimestamp), EndEventsOnTime);
            return;
        }
    }
}

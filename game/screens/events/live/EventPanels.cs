namespace Vessick.Presentation;

/// <summary>A panel that speaks of one live event and wears its name and banner. It is dressed each time it is shown: pictures go with their tower.</summary>
public class EventPanel : Panel, IInjectable
{
    [Stored] public EventBannerDisplay? bannerDisplay;
    [Stored] public Localize? eventNameLocalize;
    [Stored] public Localize? eventHintLocalize;
    [Stored] public Localize? eventStartLocalize;

    protected IResolver _resolver = null!;
    protected string _eventId = "";
    private bool _useRemoteEventId;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    /// <summary>On request, for this one time, it speaks of the event that the player last took part in.</summary>
    public void Show(bool useRemoteEventId)
    {
        _useRemoteEventId = useRemoteEventId;
        Show();
    }

    protected override void OnShow()
    {
        var settings = _useRemoteEventId ? _resolver.Resolve<IRemoteEventSerializerService>().GetEventSettingsFromSerializedEventId() : _resolver.FindShownEvent();
        _useRemoteEventId = false;
        _eventId = settings?.instanceId ?? "";
        var provider = _resolver.Resolve<IAssetDatabaseProvider>();
        bannerDisplay?.RefreshBannerDisplay(provider.FindEventLook(_eventId));
        provider.SetEventTerms(_eventId, eventNameLocalize, eventHintLocalize, eventStartLocalize);
    }
}

/// <summary>Invites the player into the event that runs, for as long as it does.</summary>
public class StartEventPanel : EventPanel
{
    [Stored] public BaseButton startEventButton = null!;

    protected override void OnShow()
    {
        base.OnShow();
        startEventButton.onClickActions += OnStartClicked;
        _resolver.Resolve<IActionService>().Subscribe<EventScheduleStateChangeAction>(OnScheduleStateChange);
    }

    protected override void OnHide()
    {
        startEventButton.onClickActions -= OnStartClicked;
        _resolver.Resolve<IActionService>().Unsubscribe<EventScheduleStateChangeAction>(OnScheduleStateChange);
    }

    private void OnScheduleStateChange(EventScheduleStateChangeAction action) => ClosePanel();

    private void OnStartClicked()
    {
        ClosePanel();
        // The way into the next episode waits behind this panel, and two loads cannot run at once.
        if (_resolver.CurrentContent() is { } home && (home.currentStage.stageSavedData.hasCompleted || home.CanAscendFromStageXX()))
            return;
        var scheduler = _resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler;
        if (scheduler.CurrentActivityScheduledState == LimitedTimeActivityScheduledState.Active)
            _resolver.Resolve<IEventConductorService>().EnterEvent(scheduler.ScheduledActivityId, scheduler.StartDate, scheduler.EndDate);
    }
}

/// <summary>Shows what each milestone of the event pays.</summary>
public class EventMilestonePanel : EventPanel
{
    [Stored] public EventMilestoneRewardsTrackDisplay milestoneRewardsTrackDisplay = null!;

    protected override void OnShow()
    {
        base.OnShow();
        milestoneRewardsTrackDisplay.Configure(_eventId);
    }

    protected override void OnHide() => milestoneRewardsTrackDisplay.CleanupObjects();
}

/// <summary>Asks before the way home from an event that goes on.</summary>
public class ExitEventPanel : EventPanel
{
    [Stored] public BaseButton returnButton = null!;

    protected override void OnShow()
    {
        base.OnShow();
        returnButton.onClickActions += OnReturnClicked;
    }

    protected override void OnHide() => returnButton.onClickActions -= OnReturnClicked;

    private void OnReturnClicked()
    {
        ClosePanel();
        _resolver.Resolve<IEventConductorService>().ExitEvent();
    }
}

/// <summary>The event that the player is in is over; its one button leads home.</summary>
public class CompleteEventPanel : EventPanel
{
    public override void OnBackPressed() { }

    protected override void ClosePanel()
    {
        base.ClosePanel();
        _resolver.Resolve<IEventConductorService>().ExitEvent();
    }
}

/// <summary>Tells a player who is not there yet when events begin.</summary>
public class EventComingSoonPanel : Panel;

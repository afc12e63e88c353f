/*
 * Decides what the footer's event place offers and shows at most one of its objects for it. Decide
 * is static and keeps nothing: it reads the current content, the event last played and the
 * schedule, so other code can ask it too. Refresh turns the answer into active and inactive
 * objects, and runs on each action subscribed to in OnInject. The click handlers open their panels
 * through Open, which first closes the navigation panels of the HUD.
 */
namespace Vessick.Presentation;

public enum EventPromptState
{
    None = 0,
    EnterEvent = 1,
    ClaimRewards = 2,
    FutureEvent = 3,
    ReturnToMainGame = 4,
    /// <summary>
    /// Decide does not return this one; Refresh sets it when there is no connection.
    /// </summary>
    NoInternetConnection = 5,
    EventsComingSoon = 6,
}

/// <summary>The footer's last place: the way into the event, home from it or to its rewards, or a word of what is to come.</summary>
public class EventPromptDisplay : IdleGameCanvasView
{
    /// <summary>
    /// Both limits are compared with currentStageIndex: 0 and 1 offer nothing, 2 to 4 give the
    /// coming soon message, and from 5 on the real offers begin.
    /// </summary>
    public const int minimumStageIndexForEventsAccess = 5;
    public const int minimumStageIndexForEventsComingSoonMessage = 2;
    /// <summary>
    /// Eight days and eight hours.
    /// </summary>
    public const int maximumHoursUntilEventToDisplay = 200;

    [Stored] public Image[] eventEntryIcons = [];
    [Stored] public BaseButton eventContentButton = null!;
    [Stored] public BaseButton mainContentButton = null!;
    [Stored] public BaseButton eventClaimRewardsButton = null!;
    [Stored] public BaseButton eventLockedButton = null!;
    [Stored] public ButtonIdentifier eventLockedButtonIdentifier = null!;
    [Stored] public SceneObject futureEventDisplay = null!;

    /// <summary>Keeps the bar whole while there is no event to visit, once there was a word of them.</summary>
    [Stored] public SceneObject emptyDisplay = null!;

    private IActionService? _actionService;
    private IStartup _startup = null!;

    public EventPromptState eventPromptState { get; private set; }

    /// <summary>What a player with a connection is offered.</summary>
    public static EventPromptState Decide(IResolver resolver)
    {
        var content = resolver.CurrentContent();
        // Comes before the stage checks, so inside an event the way home is offered whatever the
        // stage index.
        if (content is IEventContent)
            return EventPromptState.ReturnToMainGame;
        // The pattern also fails when there is no content. The comparison with null is then false,
        // and the answer is None.
        if (content is not { currentStageIndex: >= minimumStageIndexForEventsAccess })
            return content?.currentStageIndex >= minimumStageIndexForEventsComingSoonMessage ? EventPromptState.EventsComingSoon : EventPromptState.None;
        var last = resolver.Resolve<IRemoteEventSerializerService>().GetEventSettingsFromSerializedEventId();
        // Rewards not yet claimed come before any new event. When there is no last event, this
        // check and the next both fail, and the schedule decides.
        if (last?.CanClaimRewards(content.instanceId) == true)
            return EventPromptState.ClaimRewards;
        // To enter the next event would forget what the last one may still pay.
        if (last?.IsPlaceOpen == true)
            return EventPromptState.None;
        // The arms are tried from the top, so a running event is not announced as a future one.
        // The content is no event here, so FindShownEvent gives the scheduled one. A scheduled
        // start 199 hours away gives FutureEvent, one 201 hours away gives None.
        return resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler switch
        {
            // A clock that ran ahead may have ended a run whose window is still open.
            { CurrentActivityScheduledState: LimitedTimeActivityScheduledState.Active, StartDate: var start } =>
                EventConductorService.HasEndedSince(resolver.FindShownEvent(), TimerUtil.ToTimestamp(start)) ? EventPromptState.None : EventPromptState.EnterEvent,
            { HasActivityScheduled: true, TicksUntilStartDate: <= maximumHoursUntilEventToDisplay * TimeSpan.TicksPerHour } => EventPromptState.FutureEvent,
            _ => EventPromptState.None,
        };
    }

    protected override void OnInject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnNews, _startup);
        // OnNews takes the general IAction, which lets one method serve all these action types.
        // Each subscription made here needs its counterpart in Deinitialise.
        _actionService.Subscribe<ClaimEventRewardsStateAction>(OnNews);
        _actionService.Subscribe<EventScheduleStateChangeAction>(OnNews);
        _actionService.Subscribe<EventEndedStateAction>(OnNews);
        _actionService.Subscribe<EventPlaceKnownAction>(OnNews);
        _actionService.Subscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
    }

    protected override void Initialise()
    {
        eventContentButton.onClickActions += static () => Open<StartEventPanel>()?.Show();
        mainContentButton.onClickActions += static () => Open<ExitEventPanel>()?.Show();
        eventClaimRewardsButton.onClickActions += OnClaimClicked;
        eventLockedButton.onClickActions += () => _actionService?.ReportClick(eventLockedButtonIdentifier);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnNews, _startup);
        _actionService?.Unsubscribe<ClaimEventRewardsStateAction>(OnNews);
        _actionService?.Unsubscribe<EventScheduleStateChangeAction>(OnNews);
        _actionService?.Unsubscribe<EventEndedStateAction>(OnNews);
        _actionService?.Unsubscribe<EventPlaceKnownAction>(OnNews);
        _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
    }

    /// <summary>A panel would wait behind the screen of another tab.</summary>
    private static TPanel? Open<TPanel>() where TPanel : Panel
    {
        PanelManager.Instance.TryGetPanel<HudPanel>()?.CloseHUDNavigationPanels();
        return PanelManager.Instance.GetPanel<TPanel>();
    }

    private void OnClaimClicked()
    {
        // Asked again at the click, because the button shows the state of the last refresh and the
        // answer may have changed since.
        if (Decide(_resolver!) == EventPromptState.ClaimRewards)
            Open<RewardsEventPanel>()?.Show(useRemoteEventId: true);
    }

    /// <summary>
    /// This action carries the connection state itself; the other actions do not, so OnNews asks
    /// the service.
    /// </summary>
    private void OnConnectionChanged(NetworkConnectionStatusChangedAction action) => Refresh(action.IsConnected);

    private void OnNews(IAction cause) => Refresh(_resolver!.Resolve<INetworkConnectionStatusService>().HasConnection);

    private void Refresh(bool hasNetworkConnectivity)
    {
        // Without content there is no stage to judge by, so the last state stays on show until the
        // next action.
        if (_resolver!.CurrentContent() is not { } content)
            return;
        // A lost connection overrules every offer, and Decide is not asked.
        eventPromptState = hasNetworkConnectivity ? Decide(_resolver!) : EventPromptState.NoInternetConnection;
        eventContentButton.Object.Active = eventPromptState == EventPromptState.EnterEvent;
        mainContentButton.Object.Active = eventPromptState == EventPromptState.ReturnToMainGame;
        eventClaimRewardsButton.Object.Active = eventPromptState == EventPromptState.ClaimRewards;
        eventLockedButton.Object.Active = eventPromptState == EventPromptState.EventsComingSoon;
        futureEventDisplay.Active = eventPromptState == EventPromptState.FutureEvent;
        // Below stage index 2 these two states leave the place with nothing active.
        emptyDisplay.Active = eventPromptState is EventPromptState.None or EventPromptState.NoInternetConnection
            && content.currentStageIndex >= minimumStageIndexForEventsComingSoonMessage;

        // The schedule may already hold another event while the last one still has rewards to
        // claim, so the icon then follows the id of the last one.
        RefreshEventEntryIcons(eventPromptState == EventPromptState.ClaimRewards
            ? _resolver!.Resolve<IRemoteEventSerializerService>().SerializedEventSettingsId
            : _resolver!.FindShownEvent()?.instanceId);
    }

    private void RefreshEventEntryIcons(string? eventSettingsId)
    {
        // Without a look or an icon for the event, the images keep the sprite they had.
        if (_resolver!.Resolve<IAssetDatabaseProvider>().FindEventLook(eventSettingsId) is not { } look || !look.TryGetEventEntryIcon(out var icon))
            return;
        foreach (var image in eventEntryIcons)
            image.Sprite = icon;
    }
}

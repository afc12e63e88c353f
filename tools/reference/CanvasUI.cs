/*
 * Listens to game actions and turns them into dialogs. OnInject makes the lasting subscriptions;
 * the reward and progress listeners are added when a content is initialized and dropped when it is
 * cleared. Most handlers only build a text and pass it to ShowRewards or straight to the dialog,
 * while ended events go through ShowEventEndedDialog, which remembers what it has told. The
 * current content, kept from initialization until Cleanup, decides how an ended event is worded
 * and whether a completed track offers rewards.
 */
namespace Plovent.Tools;

/// <summary>The root of the canvas: turns what deserves a message into a dialog, and leads on from an ascension or an ended event.</summary>
public class CanvasUI : CanvasView
{
    [Stored] public CanvasGenericDialog _dialog = null!;
    [Stored] public CanvasContentView _canvasContentView = null!;

    protected IStartup _startup = null!;
    protected IActionService _actionService = null!;

    /// <summary>
    /// An id gets an entry as soon as its end is handled. False means the dialog was held back and
    /// may still come; true means it was shown.
    /// </summary>
    private readonly Dictionary<string, bool> _eventEndedDialogStatus = [];
    /// <summary>
    /// Holds just the listeners that live as long as a content; the three subscriptions made in
    /// OnInject are not in it and outlast a change of content.
    /// </summary>
    private readonly Subscriptions _dialogSubscriptions = new();
    private IEventService _eventService = null!;
    /// <summary>
    /// Null until a content is initialized and again after Cleanup, so readers must allow for null.
    /// </summary>
    private IContent? _content;

    /// <summary>By the id of an event's content: whether its end was told.</summary>
    public virtual Dictionary<string, bool> eventEndedDialogStatus => _eventEndedDialogStatus;

    public virtual CanvasContentView canvasContentView => _canvasContentView;

    protected virtual int dialogPriority => 500;

    public virtual void Cleanup()
    {
        _dialog.Clear();
        _content = null;
    }

    protected override void OnInject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _eventService = resolver.Resolve<IEventService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Subscribe<ClearContentAction>(OnClearContent);
        _actionService.Subscribe<EventEndedStateAction>(OnEventEnded);
    }

    protected virtual void OnContentInitialized(ContentInitializedAction action)
    {
        var content = _content = action.content;
        // Matches only when a removed stage id is present; the text then names both the lost stage
        // and the one that replaces it.
        if (content is Content { removedStageId: { } removed })
            _dialog.Show(DialogId.None, "A stage is missing",
                $"The save stands on {removed}, which {content.staticDataId} no longer has. {content.currentStageId} takes its place.");
        // No settings under the content's own id means that it is not itself an event. It then
        // looks through all events for finished ones whose rewards are unclaimed and can be
        // claimed from this content.
        if (_eventService.GetEventSettings(content.instanceId) is not { } own)
        {
            foreach (var settings in _eventService.GetAllEventSettings())
                if (settings.eventSettingsSavedData is { isComplete: true, areRewardsClaimed: false } && settings.CanClaimRewards(content.staticDataId))
                    ShowEventEndedDialog(settings.eventSettingsData.uniqueEventContentId);
        }
        else if (own.eventSettingsSavedData.isComplete)
        {
            // The event being played is already over, so its end is told on entry instead of
            // waiting for an EventEndedStateAction.
            ShowEventEndedDialog(content.instanceId);
        }

        SubscribeDialogRelatedActions();
    }

    /// <summary>
    /// Each call adds a full set of listeners, so it needs a matching
    /// UnsubscribeDialogRelatedActions before the next call, or one action would be handled twice.
    /// OnClearContent makes that call.
    /// </summary>
    protected virtual void SubscribeDialogRelatedActions()
    {
        Listen<GeneratorUnitTargetHitStateAction>(OnGeneratorUnitTargetHit);
        Listen<GrantGoalRewardStateAction>(OnClaimGoal);
        Listen<ClaimTimedRewardStateAction>(OnClaimTimedReward);
        Listen<AscensionCompleteStateAction>(OnAscend);
        Listen<ClaimEventRewardsStateAction>(OnClaimEventRewards);
        Listen<TimedActivatableEndedAction>(OnTimedActivatableEnded);
        Listen<TrackCompletedAction>(OnTrackCompleted);
        Listen<ClaimMilestoneTrackRewardsStateAction>(OnClaimMilestoneTrackRewards);
        Listen<ClaimTimedTrackRewardsStateAction>(OnClaimTimedTrackRewards);

        void Listen<T>(Action<T> listener) where T : IAction => _dialogSubscriptions.Add(_actionService, listener, dialogPriority);
    }

    protected virtual void UnsubscribeDialogRelatedActions() => _dialogSubscriptions.Clear();

    protected virtual void OnClearContent(ClearContentAction action) => UnsubscribeDialogRelatedActions();

    protected virtual void OnEventEnded(EventEndedStateAction action) => ShowEventEndedDialog(action.eventSettings.eventSettingsData.uniqueEventContentId);

    protected virtual void ShowEventEndedDialog(string uniqueEventContentId)
    {
        // TryAdd leaves an existing entry alone, so an end already told stays told and the lookup
        // below cannot miss its key.
        _eventEndedDialogStatus.TryAdd(uniqueEventContentId, false);
        // While one event is being played, the end of another is held back and its status stays
        // false. For example, if ev2 ends during ev1, nothing shows, but a later call for ev2 from
        // the main content can still show it.
        if (_eventEndedDialogStatus[uniqueEventContentId] || (_content is IEventContent && _content.instanceId != uniqueEventContentId))
            return;
        _eventEndedDialogStatus[uniqueEventContentId] = true;
        // Missing settings give a null length, and null > 0 is false, so the text then promises no
        // rewards.
        var hasRewards = _eventService.GetEventSettings(uniqueEventContentId)?.GetMilestoneRewardIds(true).Length > 0;
        var title = $"Event: {uniqueEventContentId} is over!";
        // Inside an event the dialog's button leads back to the main content. Elsewhere, and also
        // when there is no content, the dialog only informs.
        if (_content is IEventContent)
            _dialog.Show(DialogId.None, title, hasRewards ? "Go back to the main Content to claim your rewards" : "Go back to the main Content", "Go",
                () => _startup.SwitchContentAndTell(_startup.mainGameContentId));
        else
            _dialog.Show(DialogId.EventEnded, title, hasRewards ? "Claim your rewards now!" : "No rewards, you did not complete any milestones");
    }

    protected virtual void OnGeneratorUnitTargetHit(GeneratorUnitTargetHitStateAction action)
    {
        // One action can pass several targets: from 2 to 4 gives a single dialog that names target
        // 4, and from 2 to 2 gives none.
        if (action.finalUnitTargetIndex > action.startingUnitTargetIndex)
            ShowRewards(DialogId.UnitTargetHit, "Unit Target Hit",
                $"Hit Target {action.finalUnitTargetIndex} for {action.generatorEntity.generatorEntityData.id}", action);
    }

    protected virtual void OnClaimGoal(GrantGoalRewardStateAction action) =>
        ShowRewards(DialogId.GoalClaimed, "Goal Claimed", "Goal: " + action.goal.goalData.id, action);

    protected virtual void OnClaimTimedReward(ClaimTimedRewardStateAction action) =>
        ShowRewards(DialogId.GoalClaimed, $"{nameof(TimedReward)} Claimed", $"{nameof(TimedReward)}: {action.timedReward.instanceId}", action);

    /// <summary>
    /// The stage switch is handed over as the dialog's action, so it does not start while the
    /// dialog is being set up.
    /// </summary>
    protected virtual void OnAscend(AscensionCompleteStateAction action) => ShowAscension(action, _startup.SwitchStage);

    /// <summary>
    /// Takes the closing action as a parameter, so that a subclass can reuse the text and lead on
    /// to something other than the next stage.
    /// </summary>
    protected void ShowAscension(AscensionCompleteStateAction action, Action onClose) =>
        _dialog.Show(DialogId.Ascension, "Ascension Achieved",
            $"Ascension score: {action.ascensionScore} \n Rewards:\n{GetRewardString(action.payoutResults)}", "Next Stage", onClose);

    protected virtual void OnClaimEventRewards(ClaimEventRewardsStateAction action) =>
        ShowRewards(DialogId.EventRewardsClaimed, "Event Rewards Claimed",
            "Claimed Rewards for Event: " + action.eventSettings.eventSettingsData.uniqueEventContentId, action);

    protected virtual string GetRewardString(CurrencyAmount[] payouts) => Amounts.Lines(payouts);

    protected virtual void OnTimedActivatableEnded(TimedActivatableEndedAction action) =>
        _dialog.Show(DialogId.TimedActivatableEnded, "Timed Activatable Ended", action.timedActivatable.instanceId + " is over and has been deactivated.");

    /// <summary>
    /// Rewards are offered only for a milestone track that can be claimed from the current content;
    /// without a content the second text is used.
    /// </summary>
    protected virtual void OnTrackCompleted(TrackCompletedAction action) =>
        _dialog.Show(DialogId.TrackComplete, "Track Completed",
            action.track is IMilestoneTrack && _content is not null && action.track.CanClaimRewards(_content.instanceId)
                ? $"Track: {action.track.instanceId}. Claim your rewards now!"
                : action.track.instanceId + " has no additional rewards.");

    protected virtual void OnClaimMilestoneTrackRewards(ClaimMilestoneTrackRewardsStateAction action) =>
        ShowRewards(DialogId.MilestoneTrackClaimed, "MilestoneTrack Rewards Claimed", "MilestoneTrack: " + action.track.instanceId, action);

    protected virtual void OnClaimTimedTrackRewards(ClaimTimedTrackRewardsStateAction action)
    {
        // The runtime type names the kind of track, so each type of timed track gets its own title
        // from this one handler.
        var kind = action.timedTrack.GetType().Name;
        ShowRewards(DialogId.TimedTrackClaimed, kind + " Rewards Claimed", $"{kind}: {action.timedTrack.instanceId}", action);
    }

    /// <summary>
    /// Common layout of the reward dialogs: the cause, an empty line, then the payouts as
    /// GetRewardString writes them. Overriding that method therefore changes these dialogs and the
    /// ascension dialog together.
    /// </summary>
    private void ShowRewards(DialogId id, string title, string cause, GrantPayoutsStateAction grant) =>
        _dialog.Show(id, title, $"{cause}\n\nRewards:\n{GetRewardString(grant.payoutResults)}");
}

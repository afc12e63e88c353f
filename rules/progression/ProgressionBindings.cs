namespace Vessick.DependencyInjection;

/// <summary>Binds what contents, stages, goals and events bring into the game.</summary>
public static class ProgressionBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IEventService, EventService>();
        binder.BindService<ITrackService, TrackService>();
        binder.BindEach<IStandardContentFeatures, StandardContentFeatures>();
        binder.BindService<IGameEventSchedulerService, EventSchedulerService>();
        binder.BindService<IRemoteEventSerializerService, RemoteEventSerializerService>();
        binder.BindService<IEventConductorService, EventConductorService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(AdvanceStageStateAction),
            typeof(AscensionCompleteStateAction),
            typeof(ClaimGoalStateAction),
            typeof(ClaimMilestoneTrackRewardsStateAction),
            typeof(ClaimTimedTrackRewardsStateAction),
            typeof(ClaimTrackGoalStateAction),
            typeof(ClaimEventRewardsStateAction),
            typeof(ClaimEventLeaderboardRewardsStateAction),
            typeof(ClearContentIdStateAction),
            typeof(ClearEventsSavedDataStateAction),
            typeof(CompleteMilestoneTrackStateAction),
            typeof(ProgressTrackStateAction),
            typeof(CreateGoalStateAction),
            typeof(EventEndedStateAction),
            typeof(EventPlaceKnownAction),
            typeof(EventStartedStateAction),
            typeof(LogLastActiveTimeStateAction),
            typeof(NewContentStateAction),
            typeof(NewStageStateAction),
            typeof(NewUserStateAction),
            typeof(ProgressGoalStateAction),
            typeof(ProgressMilestoneStateAction),
            typeof(SetContentStateAction),
            typeof(SetEventEndTimeStateAction),
            typeof(SetGoalProgressStateAction),
            typeof(SetMilestoneProgressStateAction),
            typeof(SetMilestoneCompletionInfoStateAction),
            typeof(ToggleMilestoneStateAction),
            typeof(ToggleTrackStateAction),
            typeof(AscensionAvailableAction),
            typeof(AscensionStartAction),
            typeof(ClearContentAction),
            typeof(ContentInitializedAction),
            typeof(GoalActivatedAction),
            typeof(MilestoneClaimableAction),
            typeof(PloventInitializedAction),
            typeof(PreClearContentAction),
            typeof(StageGoalSlotCompletedAction),
            typeof(StageInitializedAction),
            typeof(TrackCompletedAction),
            typeof(EventScheduleStateChangeAction),
            typeof(EventScheduledAction),
            typeof(AdvanceStageXXOnAscension));
}

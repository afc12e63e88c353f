/*
 * Gathers the framework's action types in one array, so that code can handle them as a set instead
 * of naming them one by one. It covers only the framework: the cutscene actions and the debug
 * reward action of the sample are listed and bound by their own installers.
 */
namespace Plovent.Implementation;

/// <summary>The actions of the framework itself: first those that change the state, then those that only tell.</summary>
internal static class FrameworkActions
{
    /// <summary>
    /// The empty line parts the two groups: above it stand the types whose names end in
    /// StateAction, below it the rest. Put a new action in the group that fits. Because the entries
    /// are typeof expressions, renaming or deleting a listed type breaks the build until the list
    /// follows, but a newly written action that is left out raises no compile error. The array is
    /// built once, when the class is initialized; readonly fixes the reference and not the
    /// elements, so callers share one array and should treat it as read-only.
    /// </summary>
    public static readonly Type[] All =
    [
        typeof(AdvanceStageStateAction), typeof(AscensionCompleteStateAction), typeof(AutomateGeneratorStateAction),
        typeof(BuyCollectorStateAction), typeof(BuyGeneratorStateAction), typeof(ClaimGoalStateAction),
        typeof(ClaimMilestoneTrackRewardsStateAction), typeof(ClaimTimedRewardStateAction), typeof(ClaimTimedTrackRewardsStateAction),
        typeof(ClaimTrackGoalStateAction), typeof(ClaimEventRewardsStateAction), typeof(ClaimEventLeaderboardRewardsStateAction),
        typeof(ClearContentIdStateAction), typeof(ClearEventsSavedDataStateAction), typeof(CollectFromCollectorStateAction),
        typeof(CollectFromGeneratorStateAction), typeof(CompleteMilestoneTrackStateAction), typeof(ProgressTrackStateAction),
        typeof(CreateGoalStateAction), typeof(EventEndedStateAction), typeof(EventStartedStateAction),
        typeof(GeneratorUnitTargetHitStateAction), typeof(IncrementGeneratorUnitStateAction), typeof(LogLastActiveTimeStateAction),
        typeof(MakeExchangeStateAction), typeof(NewContentStateAction), typeof(NewStageStateAction), typeof(NewUserStateAction),
        typeof(ProgressGoalStateAction), typeof(ProgressMilestoneStateAction), typeof(ResetEntitySavedDataStateAction),
        typeof(SetAvailableCurrenciesStateAction), typeof(SetContentStateAction), typeof(SetEventEndTimeStateAction),
        typeof(SetGoalProgressStateAction), typeof(SetMilestoneProgressStateAction), typeof(SetMilestoneCompletionInfoStateAction),
        typeof(TimedRewardInitializeStateAction), typeof(ToggleBoostStateAction), typeof(ToggleMilestoneStateAction),
        typeof(ToggleTimedActivatableStateAction), typeof(ToggleTimedBoostStateAction), typeof(ToggleTrackStateAction),
        typeof(ToggleAvailableStateAction), typeof(UpgradeCurrencyStateAction),

        typeof(AscensionAvailableAction), typeof(AscensionStartAction), typeof(AsyncLoadProgressAction), typeof(AsyncLoadCompleteAction),
        typeof(ClearContentAction), typeof(CollectorInitializedAction), typeof(CollectorPayoutChangedAction),
        typeof(CollectorSpeedChangedAction), typeof(CollectorStateChangedAction), typeof(ContentInitializedAction),
        typeof(CurrencyAvailableAction), typeof(CurrencyChangedAction), typeof(CurrencyObtainedAction), typeof(EntityAddedAction),
        typeof(EntityInitializedAction), typeof(EntityRemovedAction), typeof(GeneratorInitializedAction),
        typeof(GeneratorPayoutChangedAction), typeof(GeneratorSpeedChangedAction), typeof(GeneratorStateChangedAction),
        typeof(GeneratorModifierIndexChangedAction), typeof(GoalActivatedAction), typeof(PloventInitializedAction),
        typeof(MilestoneClaimableAction), typeof(ModifierRegisteredAction), typeof(ModifierUnregisteredAction),
        typeof(ModifierIndexChangedAction), typeof(ModifierToggledAction), typeof(OfflineProgressStartAction),
        typeof(OfflineProgressEndAction), typeof(PostSerializationAction), typeof(PreClearContentAction), typeof(PreSerializationAction),
        typeof(RewardGrantedAction), typeof(StageGoalSlotCompletedAction), typeof(StageInitializedAction), typeof(StaticDataAddedAction),
        typeof(StaticDataRemovedAction), typeof(TimedActivatableEndedAction), typeof(TimedRewardAvailableAction),
        typeof(TimedRewardStartAction), typeof(TrackCompletedAction), typeof(TradeAcceptedAction), typeof(TradeDeclinedAction),
        typeof(AmbrelFixedUpdatedAction), typeof(AmbrelLateUpdatedAction), typeof(AmbrelPausedAction), typeof(AmbrelTerminatedAction),
        typeof(AmbrelUpdatedAction),
    ];
}

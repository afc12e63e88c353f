namespace Marrowby.UIFlow
{
    /// <summary>
    /// Fires at the end of every load run, another stage or a reset included, when all that is switched on here holds. Counts are
    /// compared exactly: one goal more, and the trigger stays silent.
    /// </summary>
    [Record]
    public class AsyncLoadCompleteTrigger : GameFlowTrigger
    {
        [Stored] protected bool stageDependant;
        [Stored, GuidReference(typeof(IStageData))] protected string stageId = "";
        [Stored] protected bool triggerUnlessSpecificStage;
        [Stored, GuidReference(typeof(IStageData))] protected string stageAvoidedId = "";
        [Stored] protected bool goalNumberCompletedDependant;
        [Stored, ClaimedGoals] protected int goalNumberCompleted;
        [Stored] protected bool currencyAmountDependant;
        [Stored] protected double currencyAmount;
        [Stored, GuidReference(typeof(ICurrencyData))] protected string currencyId = "";
        [Stored] protected bool mainGameOnly;
        [Stored] protected bool eventOnly;
        [Stored] protected bool storySequenceAmountPlayedDependent;
        [Stored] protected int requiredNumberOfCutscenesPlayed;

        public override bool AsksConditions => true;

        public virtual bool ShouldTrigger() =>
            (!mainGameOnly || Content is not IEventContent)
            && (!eventOnly || Content is IEventContent)
            && (!goalNumberCompletedDependant || GoalRequirementsMet())
            && (!currencyAmountDependant || CurrencyRequirementsMet())
            && (!stageDependant || StageRequirementsMet())
            && (!storySequenceAmountPlayedDependent || CutsceneRequirementsMet())
            && (!triggerUnlessSpecificStage || IsNotSpecifiedStage());

        protected override void Listen() => ListenTo<AsyncLoadCompleteAction>(OnAsyncLoadComplete, Resolver.Resolve<IStartup>());

        protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
        {
            if (ShouldTrigger())
                Fire();
        }

        private bool GoalRequirementsMet() => Content.HasClaimedGoals(goalNumberCompleted);

        private bool CurrencyRequirementsMet() => Resolver.Resolve<ICurrencySavedData>(currencyId)?.amount >= currencyAmount;

        private bool StageRequirementsMet() => Content.IsOnStage(stageId);

        private bool CutsceneRequirementsMet() =>
            (Resolver.Resolve<IPlotPointService>().activeSequenceCollectionData?.savedData.completedSequenceIds.Length ?? 0) == requiredNumberOfCutscenesPlayed;

        private bool IsNotSpecifiedStage() => !Content.IsOnStage(stageAvoidedId);
    }

    /// <summary>The player has earned the way to another stage; the stage is still the old one.</summary>
    [Record]
    public class AscensionCompleteTrigger : GameFlowTrigger<AscensionCompleteStateAction>
    {
        [Stored] private bool stageDependant;
        [Stored, GuidReference(typeof(IStageData))] private string stageId = "";
        [Stored] private bool triggerUnlessSpecificStage;
        [Stored, GuidReference(typeof(IStageData))] private string stageAvoidedId = "";

        public override bool ShouldTrigger(AscensionCompleteStateAction action) =>
            (!stageDependant || action.content.IsOnStage(stageId))
            && (!triggerUnlessSpecificStage || !action.content.IsOnStage(stageAvoidedId));
    }

    /// <summary>A reward of one of the given kinds was granted.</summary>
    [Record]
    public class RewardGrantedFlowTrigger : GameFlowTrigger<RewardGrantedAction>, ICheckedData
    {
        [Stored] private ClassReference<IReward>[] rewardTypes = [];

        public override bool ShouldTrigger(RewardGrantedAction action) =>
            !action.reward.IgnoreTriggeringRewardGrantedFlow() && Array.Exists(rewardTypes, kind => kind.Names(action.reward));

        public IEnumerable<string> FindFaults() =>
            rewardTypes.Length == 0 ? [$"{nameof(rewardTypes)} does not contain any values."] : [];

        protected override IItemTriggerData[] DataFor(RewardGrantedAction action) =>
            [new RewardGrantedItemTriggerData(action.reward, action.currencyRewarded)];
    }
}

namespace Vessick.Presentation
{
    /// <summary>The end of a load run at which a moment of the tutorial is under way, or has not begun.</summary>
    [Record]
    public class FTUECheckAsyncLoadCompleteTrigger : AsyncLoadCompleteTrigger
    {
        [Stored] private bool ftueIncompleteDependant;
        [Stored, GuidReference(typeof(MomentDataAsset))] private string ftueId = "";
        [Stored] private bool ftueNotStartedDependant;
        [Stored, GuidReference(typeof(MomentDataAsset))] private string ftueNotStartedId = "";

        public override bool ShouldTrigger()
        {
            var progress = Resolver.Resolve<IFTUEProgressService>();
            if (ftueIncompleteDependant && !progress.IsFTUEMomentInProgress(ftueId))
                return false;
            if (ftueNotStartedDependant && (progress.CheckIfFTUEMomentCompleted(ftueNotStartedId) || progress.CheckIfFTUEMomentStarted(ftueNotStartedId)))
                return false;
            return base.ShouldTrigger();
        }
    }

    /// <summary>The end of a load run after which the end of an episode is still to be shown: the game ended before its picture was left.</summary>
    [Record]
    public class EpisodeEndUnseenUIFlowTrigger : AsyncLoadCompleteTrigger
    {
        public override bool ShouldTrigger() => base.ShouldTrigger() && EpisodeEnd.FindUnseen(Resolver) is not null;
    }

    /// <summary>The end of a load run that has cut off the thanks for a purchase, or in which the purchase arrived.</summary>
    [Record]
    public class PurchaseUnseenUIFlowTrigger : AsyncLoadCompleteTrigger
    {
        public override bool ShouldTrigger() => base.ShouldTrigger() && PanelManager.Instance?.TryGetPanel<PurchaseSuccessPanel>() is { HasNews: true };
    }

    /// <summary>For the flow that lets the player open the reward: until that is done, the next start does it again.</summary>
    [Record]
    public class RewardToOpenUIFlowTrigger : RewardGrantedFlowTrigger
    {
        protected override void OnAction(RewardGrantedAction action)
        {
            if (ShouldTrigger(action))
                UnopenedCratesSavedData.Of(Resolver).Add(action.reward, action.currencyRewarded, Resolver);
            base.OnAction(action);
        }
    }

    /// <summary>Comes for each crate that was paid out before the load and not opened. What belongs to another tower is forgotten: its prize is there.</summary>
    [Record]
    public class CrateUnopenedUIFlowTrigger : AsyncLoadCompleteTrigger
    {
        protected override void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
        {
            var (unopened, currencies) = (UnopenedCratesSavedData.Of(Resolver), Resolver.Resolve<ICurrencyService>());
            foreach (var crate in unopened.Crates)
            {
                if (Resolver.Resolve<IRewardService>().GetReward<IReward>(crate.rewardId) is { } reward && Array.TrueForAll(crate.payouts, payout => currencies.IsLoaded(payout.currencyId)))
                    Fire(new RewardGrantedItemTriggerData(reward, crate.payouts));
                else
                    unopened.Remove(crate.rewardId);
            }
        }
    }

    /// <summary>The player is back, after a load or from another window.</summary>
    [Record]
    public class ReturnToGameUIFlowTrigger : GameFlowTrigger<ReturnToGameAction>
    {
        public override bool AsksConditions => true;
    }
}

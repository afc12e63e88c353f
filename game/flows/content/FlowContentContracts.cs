using Harrowdell.UIFlow;

namespace Marrowby.UIFlow
{
    /// <summary>A trigger of the game; it subscribes when it is injected.</summary>
    public interface IIdleGameFlowTrigger : IFlowTrigger, IInjectable;

    public interface IIdleGameTriggerCondition : ITriggerCondition, IInjectable;

    public interface IIdleGameFlowItem : IFlowItem, IInjectable;

    /// <summary>Makes the items of the game's flows and injects them, whatever depth they lie in.</summary>
    public class IdleGameFlowItemBuilder(IResolver resolver) : IFlowItemBuilder
    {
        private IResolver? _resolver = resolver;

        public IFlowItem BuildItem(IFlowItemData data)
        {
            var item = data.GetItem();
            if (_resolver is not null)
                (item as IInjectable)?.Inject(_resolver);
            return item;
        }

        public bool IsDue(IGatedFlowItemData data) => _resolver is not null && data.IsDue(_resolver);

        public void Cleanup() => _resolver = null;
    }

    public record EntityIdItemTriggerData(string EntityId) : IItemTriggerData;

    public record GachaConfirmationItemTriggerData(IEntity GachaEntity, IReadOnlyList<ICurrency> PotentialRewards, Action? ClaimAction, CurrencyAmount Price = default) : IItemTriggerData;

    public record GachaProbabilityItemTriggerData(IGachaReward GachaReward) : IItemTriggerData;

    public record RewardGrantedItemTriggerData(IReward Reward, CurrencyAmount[] CurrencyAmounts) : IItemTriggerData;
}

namespace Vessick.Presentation
{
    public record GoalTypeItemTriggerData(IGoal Goal) : IItemTriggerData;

    public record LeaderboardOpenItemTriggerData(string LeaderboardId) : IItemTriggerData;
}

namespace Vessick.Simulation
{
    public record BattleContextLoadedItemTriggerData(IBattleData BattleData) : IItemTriggerData;

    public record BattleResultItemTriggerData(BattleResult? BattleResult) : IItemTriggerData;

    public record CutsceneRuntimeTriggerData(string StorySequenceId, string ConditionId, Action? OnTriggerCutscene) : IItemTriggerData;
}

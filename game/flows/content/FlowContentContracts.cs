using Harrowdell.UIFlow;

namespace Marrowby.UIFlow
{
    /// <summary>A trigger of the game; it subscribes when it is injected.</summary>
    public interface IIdleGameFlowTrigger : IFlowTrigger, IInjectable;

    public interface IIdleGameTriggerCondition : ITriggerCondition, IInjectable;

    public interface IIdleGameFlowItem : IFlowItem, IInjectable;

    public record EntityIdItemTriggerData(string EntityId) : IItemTriggerData;

    public record GachaConfirmationItemTriggerData(IEntity GachaEntity, IReadOnlyList<ICurrency> PotentialRewards, Action? ClaimAction) : IItemTriggerData;

    public record GachaProbabilityItemTriggerData(IGachaReward GachaReward) : IItemTriggerData;

    public record RewardGrantedItemTriggerData(IReward Reward, CurrencyAmount[] CurrencyAmounts) : IItemTriggerData;
}

namespace Vessick.Presentation
{
    public record GoalTypeItemTriggerData(IGoal Goal) : IItemTriggerData;

    public record LeaderboardOpenItemTriggerData(string LeaderboardId) : IItemTriggerData;
}

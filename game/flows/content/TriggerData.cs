namespace Marrowby.UIFlow
{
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

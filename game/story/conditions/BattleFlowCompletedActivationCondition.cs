namespace Vessick.BattleSystem.Simulation;

/// <summary>Lets a cutscene wait for the end of one battle, its result screens included.</summary>
[Record]
public class BattleFlowCompletedActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, GuidReference(typeof(IBattleDataAsset))] private string _battleId = "";

    public string battleId => _battleId;

    public override IPlotPointActivationCondition CreateCondition() => new BattleFlowCompletedActivationCondition(id);
}

[Record]
public class BattleFlowCompletedActivationConditionDataAsset : ActivationConditionDataAsset<BattleFlowCompletedActivationConditionData>;

/// <summary>Lets the story go on when one battle is over, with all that follows it.</summary>
public class BattleFlowCompletedActivationCondition(string conditionDataId)
    : ActionActivationCondition<BattleFlowCompletedActivationConditionData, BattleFlowCompletedAction>(conditionDataId)
{
    protected override bool IsMet(BattleFlowCompletedAction action, BattleFlowCompletedActivationConditionData data) => action.BattleId == data.battleId;
}

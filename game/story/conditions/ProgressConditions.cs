namespace Plovent.Implementation;

/// <summary>Enough goals are claimed to move up.</summary>
public class AscensionAvailableActivationCondition(string conditionDataId)
    : ActionActivationCondition<AscensionAvailableActivationConditionData, AscensionAvailableAction>(conditionDataId);

[Record]
public class AscensionAvailableActivationConditionData : BasePlotPointActivationConditionData
{
    public AscensionAvailableActivationConditionData() { }

    public AscensionAvailableActivationConditionData(AscensionAvailableActivationConditionData other) : base(other.id) { }

    public override IPlotPointActivationCondition CreateCondition() => new AscensionAvailableActivationCondition(id);
}

[Record]
public class AscensionAvailableActivationConditionDataAsset : ActivationConditionDataAsset<AscensionAvailableActivationConditionData>;

/// <summary>The player begins to move up.</summary>
public class AscensionStartActivationCondition(string conditionDataId)
    : ActionActivationCondition<AscensionStartActivationConditionData, AscensionStartAction>(conditionDataId);

[Record]
public class AscensionStartActivationConditionData : BasePlotPointActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new AscensionStartActivationCondition(id);
}

[Record]
public class AscensionStartActivationConditionDataAsset : ActivationConditionDataAsset<AscensionStartActivationConditionData>;

/// <summary>The player has moved up.</summary>
public class AscensionCompleteActivationCondition(string conditionDataId)
    : ActionActivationCondition<AscensionCompleteActivationConditionData, AscensionCompleteStateAction>(conditionDataId);

[Record]
public class AscensionCompleteActivationConditionData : BasePlotPointActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new AscensionCompleteActivationCondition(id);
}

[Record]
public class AscensionCompleteActivationConditionDataAsset : ActivationConditionDataAsset<AscensionCompleteActivationConditionData>;

/// <summary>One particular goal was claimed.</summary>
public class GoalClaimedActivationCondition(string conditionDataId)
    : ActionActivationCondition<GoalClaimedActivationConditionData, ClaimGoalStateAction>(conditionDataId)
{
    protected override bool IsMet(ClaimGoalStateAction action, GoalClaimedActivationConditionData data) =>
        action.goal.goalData.id == data.goalId;
}

[Record]
public class GoalClaimedActivationConditionData : GoalActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new GoalClaimedActivationCondition(id);
}

[Record]
public class GoalClaimedActivationConditionDataAsset : ActivationConditionDataAsset<GoalClaimedActivationConditionData>;

/// <summary>One particular goal was reached.</summary>
public class GoalReadyToClaimActivationCondition(string conditionDataId)
    : ActionActivationCondition<GoalReadyToClaimActivationConditionData, ProgressGoalStateAction>(conditionDataId)
{
    protected override bool IsMet(ProgressGoalStateAction action, GoalReadyToClaimActivationConditionData data) =>
        action.goal.goalData.id == data.goalId && action.goal.canClaim;
}

[Record]
public class GoalReadyToClaimActivationConditionData : GoalActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new GoalReadyToClaimActivationCondition(id);
}

[Record]
public class GoalReadyToClaimActivationConditionDataAsset : ActivationConditionDataAsset<GoalReadyToClaimActivationConditionData>;

/// <summary>A claim brought the stage to exactly so many goals.</summary>
public class NumGoalsClaimedActivationCondition(string conditionDataId)
    : ActionActivationCondition<NumGoalsClaimedActivationConditionData, ClaimGoalStateAction>(conditionDataId)
{
    protected override bool IsMet(ClaimGoalStateAction action, NumGoalsClaimedActivationConditionData data) =>
        action.stage.stageSavedData.GetNumberOfCompletedGoals() == data.count;
}

[Record]
public class NumGoalsClaimedActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, ClaimedGoals] private int _count;

    public NumGoalsClaimedActivationConditionData() { }

    public NumGoalsClaimedActivationConditionData(NumGoalsClaimedActivationConditionData other) : base(other.id) => _count = other._count;

    public int count => _count;

    public override IPlotPointActivationCondition CreateCondition() => new NumGoalsClaimedActivationCondition(id);
}

[Record]
public class NumGoalsClaimedActivationConditionDataAsset : ActivationConditionDataAsset<NumGoalsClaimedActivationConditionData>;

/// <summary>A milestone was reached.</summary>
public class MilestoneCompletedActivationCondition(string conditionDataId)
    : ActionActivationCondition<MilestoneCompletedActivationConditionData, MilestoneClaimableAction>(conditionDataId)
{
    protected override bool IsMet(MilestoneClaimableAction action, MilestoneCompletedActivationConditionData data) =>
        action.milestone.milestoneData.id == data.milestoneId;
}

[Record]
public class MilestoneCompletedActivationConditionData : MilestoneActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new MilestoneCompletedActivationCondition(id);
}

[Record]
public class MilestoneCompletedActivationConditionDataAsset : ActivationConditionDataAsset<MilestoneCompletedActivationConditionData>;

/// <summary>A milestone came nearer.</summary>
public class MilestoneProgressedActivationCondition(string conditionDataId)
    : ActionActivationCondition<MilestoneProgressedActivationConditionData, ProgressMilestoneStateAction>(conditionDataId)
{
    protected override bool IsMet(ProgressMilestoneStateAction action, MilestoneProgressedActivationConditionData data) =>
        action.milestone.milestoneData.id == data.milestoneId;
}

[Record]
public class MilestoneProgressedActivationConditionData : MilestoneActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new MilestoneProgressedActivationCondition(id);
}

[Record]
public class MilestoneProgressedActivationConditionDataAsset : ActivationConditionDataAsset<MilestoneProgressedActivationConditionData>;

/// <summary>A sequence of the framework's own player ended.</summary>
public class PlotPointSequenceEndedActivationCondition(string conditionDataId)
    : ActionActivationCondition<PlotPointSequenceEndedActivationConditionData, PlotPointSequenceEndedAction>(conditionDataId)
{
    protected override bool IsMet(PlotPointSequenceEndedAction action, PlotPointSequenceEndedActivationConditionData data) =>
        action.sequenceData.id == data.targetPlotPointSequenceId;
}

[Record]
public class PlotPointSequenceEndedActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored] private string _targetPlotPointSequenceId = "";

    public string targetPlotPointSequenceId => _targetPlotPointSequenceId;

    public override IPlotPointActivationCondition CreateCondition() => new PlotPointSequenceEndedActivationCondition(id);
}

[Record]
public class PlotPointSequenceEndedActivationConditionDataAsset : ActivationConditionDataAsset<PlotPointSequenceEndedActivationConditionData>;

/// <summary>The framework's own plot points of a stage were loaded.</summary>
public class StageInitializedActivationCondition(string conditionDataId)
    : ActionActivationCondition<StageInitializedActivationConditionData, PlotPointsLoadedAction>(conditionDataId);

[Record("PlotPointStageInitializedActivationConditionData")]
public class StageInitializedActivationConditionData : BasePlotPointActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new StageInitializedActivationCondition(id);
}

[Record("PlotPointStageInitializedActivationConditionDataAsset")]
public class StageInitializedActivationConditionDataAsset : ActivationConditionDataAsset<StageInitializedActivationConditionData>;

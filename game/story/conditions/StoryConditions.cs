namespace StorySequence.Experimental;

/// <summary>The stage's story was loaded: met in the load that arms it.</summary>
public class StageInitializedActivationCondition(string conditionDataId)
    : ActionActivationCondition<StageInitializedActivationConditionData, StorySequencesLoadedAction>(conditionDataId);

[Record]
public class StageInitializedActivationConditionData : BasePlotPointActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new StageInitializedActivationCondition(id);
}

[Record]
public class StageInitializedActivationConditionDataAsset : ActivationConditionDataAsset<StageInitializedActivationConditionData>;

/// <summary>Another cutscene was seen to its end.</summary>
public class StorySequenceCompletedActivationCondition(string conditionDataId)
    : ActionActivationCondition<StorySequenceCompletedActivationConditionData, StorySequenceCompletedAction>(conditionDataId)
{
    protected override bool IsMet(StorySequenceCompletedAction action, StorySequenceCompletedActivationConditionData data) =>
        action.sequenceScript?.id == data.targetStorySequenceId;
}

[Record]
public class StorySequenceCompletedActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored] private string _targetStorySequenceId = "";

    public string targetStorySequenceId => _targetStorySequenceId;

    public override IPlotPointActivationCondition CreateCondition() => new StorySequenceCompletedActivationCondition(id);
}

[Record]
public class StorySequenceCompletedActivationConditionDataAsset : ActivationConditionDataAsset<StorySequenceCompletedActivationConditionData>;

/// <summary>A milestone can be claimed.</summary>
public class MilestoneClaimableActivationCondition(string conditionDataId)
    : ActionActivationCondition<MilestoneClaimableActivationConditionData, MilestoneClaimableAction>(conditionDataId)
{
    protected override bool IsMet(MilestoneClaimableAction action, MilestoneClaimableActivationConditionData data) =>
        action.milestone.milestoneData.id == data.milestoneId;
}

[Record]
public class MilestoneClaimableActivationConditionData : MilestoneActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new MilestoneClaimableActivationCondition(id);
}

[Record]
public class MilestoneClaimableActivationConditionDataAsset : ActivationConditionDataAsset<MilestoneClaimableActivationConditionData>;

/// <summary>A purchase took a room of one kind to so many units, or past them.</summary>
public class IncrementGeneratorUnitActivationCondition(string conditionDataId)
    : ActionActivationCondition<IncrementGeneratorUnitActivationConditionData, IncrementGeneratorUnitStateAction>(conditionDataId)
{
    protected override bool IsMet(IncrementGeneratorUnitStateAction action, IncrementGeneratorUnitActivationConditionData data)
    {
        var units = action.generatorEntity.generatorEntitySavedData.generatorUnit;
        return action.generatorEntity.generatorData.id == data.generatorId
            && units >= data.targetUnitsForGenerator && units - action.value < data.targetUnitsForGenerator;
    }
}

[Record]
public class IncrementGeneratorUnitActivationConditionData : GeneratorActivationConditionData
{
    [Stored] private int _targetUnitsForGenerator = 1;

    public int targetUnitsForGenerator => _targetUnitsForGenerator;

    public override IPlotPointActivationCondition CreateCondition() => new IncrementGeneratorUnitActivationCondition(id);
}

[Record]
public class IncrementGeneratorUnitActivationConditionDataAsset : ActivationConditionDataAsset<IncrementGeneratorUnitActivationConditionData>;

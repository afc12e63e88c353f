namespace Vessick.Simulation;

/// <summary>A flow asks for the cutscene of one condition.</summary>
public class UIFlowCutsceneItemBeginAction : BaseAction
{
    public string ConditionId { get; private set; } = "";

    public void Initialize(string conditionId) => ConditionId = conditionId;

    public override void ResetAction() => ConditionId = "";
}

/// <summary>A cutscene asks for its turn among the flows.</summary>
public class QueueRuntimeCutsceneAction : BaseAction
{
    public string StorySequenceId { get; private set; } = "";
    public string ConditionId { get; private set; } = "";
    public Action? OnTriggerCutscene { get; private set; }

    public void Initialize(string storySequenceId, string conditionId, Action? onTriggerCutscene)
    {
        StorySequenceId = storySequenceId;
        ConditionId = conditionId;
        OnTriggerCutscene = onTriggerCutscene;
    }

    public override void ResetAction() => Initialize("", "", null);
}

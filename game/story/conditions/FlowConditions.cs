namespace Vessick.Simulation;

/// <summary>A step of a flow asks for the cutscene.</summary>
public class UIFlowActivationCondition(string conditionDataId)
    : ActionActivationCondition<UIFlowActivationConditionData, UIFlowCutsceneItemBeginAction>(conditionDataId)
{
    protected override bool IsMet(UIFlowCutsceneItemBeginAction action, UIFlowActivationConditionData data) => action.ConditionId == staticDataId;
}

[Record]
public class UIFlowActivationConditionData : BasePlotPointActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new UIFlowActivationCondition(id);
}

[Record]
public class UIFlowActivationConditionDataAsset : ActivationConditionDataAsset<UIFlowActivationConditionData>, ICheckedData
{
    public IEnumerable<string> FindFaults() =>
        id.Length == 0 ? [$"{nameof(UIFlowActivationConditionData)} expects a _id but got null."]
        : Name != id ? [$"Name and ID must match. Mismatch found between name: {Name} and ID: {id}"]
        : [];
}

/// <summary>Enough goals are claimed to move up; the cutscene takes its turn among the flows.</summary>
public class UIFlowAscensionAvailableActivationCondition(string conditionDataId) : AscensionAvailableActivationCondition(conditionDataId)
{
    protected override void FireConditionMet() => this.QueueAmongFlows(_plotPointService, _actionService, base.FireConditionMet);
}

[Record]
public class UIFlowAscensionAvailableActivationConditionData : AscensionAvailableActivationConditionData
{
    public UIFlowAscensionAvailableActivationConditionData() { }

    public UIFlowAscensionAvailableActivationConditionData(AscensionAvailableActivationConditionData other) : base(other) { }

    public override IPlotPointActivationCondition CreateCondition() => new UIFlowAscensionAvailableActivationCondition(id);
}

[Record]
public class UIFlowAscensionAvailableActivationConditionDataAsset : AscensionAvailableActivationConditionDataAsset
{
    [Stored] private UIFlowAscensionAvailableActivationConditionData? _uiFlowData;

    public override IPlotPointActivationConditionData data => _uiFlowData ?? new(_data);
}

/// <summary>A claim brought the stage to so many goals; the cutscene takes its turn among the flows.</summary>
public class UIFlowNumGoalsClaimedActivationCondition(string conditionDataId) : NumGoalsClaimedActivationCondition(conditionDataId)
{
    protected override void FireConditionMet() => this.QueueAmongFlows(_plotPointService, _actionService, base.FireConditionMet);
}

[Record]
public class UIFlowNumGoalsClaimedActivationConditionData : NumGoalsClaimedActivationConditionData
{
    public UIFlowNumGoalsClaimedActivationConditionData() { }

    public UIFlowNumGoalsClaimedActivationConditionData(NumGoalsClaimedActivationConditionData other) : base(other) { }

    public override IPlotPointActivationCondition CreateCondition() => new UIFlowNumGoalsClaimedActivationCondition(id);
}

[Record]
public class UIFlowNumGoalsClaimedActivationConditionDataAsset : NumGoalsClaimedActivationConditionDataAsset
{
    [Stored] private UIFlowNumGoalsClaimedActivationConditionData? _uiFlowData;

    public override IPlotPointActivationConditionData data => _uiFlowData ?? new(_data);
}

/// <summary>A flow hands over to the scene; it is answered when the cutscene is over.</summary>
public class UIFlowAmbrelEventActivationCondition(string conditionDataId, AmbrelEventFlowItemData? flowItemData)
    : BasePlotPointActivationCondition<UIFlowAmbrelEventActivationConditionData>(conditionDataId)
{
    private Action? _onComplete;
    private string? _storySequenceId;

    public override void Subscribe() => flowItemData?.Listeners.Add(OnFlowItemTriggered);

    public override void Unsubscribe() => flowItemData?.Listeners.Remove(OnFlowItemTriggered);

    public override void Cleanup()
    {
        _actionService?.Unsubscribe<StorySequenceStoppedAction>(OnStorySequenceStopped);
        (_onComplete, _storySequenceId) = (null, null);
        base.Cleanup();
    }

    private void OnFlowItemTriggered(Action answer)
    {
        _storySequenceId = _plotPointService?.activeSequenceCollectionData?.SequenceIdOf(this);
        if (_storySequenceId is null)
        {
            Log.Error($"Unable to find a condition with id {staticDataId} despite being injected. Early returning to prevent flow system soft lock.");
            answer();
            return;
        }
        _onComplete = answer;
        _actionService!.Subscribe<StorySequenceStoppedAction>(OnStorySequenceStopped);
        FireConditionMet();
    }

    private void OnStorySequenceStopped(StorySequenceStoppedAction action)
    {
        if (action.sequenceScript?.id != _storySequenceId)
            return;
        _actionService?.Unsubscribe<StorySequenceStoppedAction>(OnStorySequenceStopped);
        _storySequenceId = null;
        _onComplete?.Invoke();
    }
}

[Record]
public class UIFlowAmbrelEventActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored] private AmbrelEventFlowItemData? _eventFlowItemData;

    public override IPlotPointActivationCondition CreateCondition() => new UIFlowAmbrelEventActivationCondition(id, _eventFlowItemData);
}

[Record]
public class UIFlowAmbrelEventActivationConditionDataAsset : ActivationConditionDataAsset<UIFlowAmbrelEventActivationConditionData>;

public static class ActivationConditionExtensions
{
    /// <summary>The cutscene that a condition starts; none when the collection does not know the condition.</summary>
    public static string? SequenceIdOf(this IPlotPointSequenceCollectionData collection, IPlotPointActivationCondition condition) =>
        Array.Find(collection.activators, activator => activator.plotPointActivationConditionId == condition.staticDataId)?.storySequenceId;

    /// <summary>Asks for a flow whose step will fire the condition.</summary>
    internal static void QueueAmongFlows(this IPlotPointActivationCondition condition, IPlotPointService? story, IActionService? actions, Action fire)
    {
        if (actions is null || story?.activeSequenceCollectionData?.SequenceIdOf(condition) is not { } sequenceId)
            return;
        story.activeSequenceCollectionData.savedData.AddStillToShow(sequenceId);
        var action = actions.Get<QueueRuntimeCutsceneAction>();
        action.Initialize(sequenceId, condition.staticDataId, fire);
        actions.Dispatch(action);
    }
}

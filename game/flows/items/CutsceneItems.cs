namespace Marrowby.UIFlow;

/// <summary>Plays a cutscene whose condition waits for a flow, unless it was seen before.</summary>
[Record]
public class CutsceneFlowItemData : FlowItemData<CutsceneFlowItem>, ICheckedData
{
    [Stored, GuidReference(typeof(Screenplay))] private string storySequenceId = "";
    [Stored] private string conditionId = "";

    public string StorySequenceId => storySequenceId;
    public string ConditionId => conditionId;

    public IEnumerable<string> FindFaults()
    {
        if (storySequenceId.Length == 0)
            yield return $"{GetType().Name} expects a {nameof(storySequenceId)} but got null.";
        if (conditionId.Length == 0)
            yield return $"{GetType().Name} expects a {nameof(conditionId)} but got null.";
    }
}

/// <summary>A short cutscene in the middle of a lesson.</summary>
[Record]
public class LeaninFlowItemData : CutsceneFlowItemData
{
    public override IFlowItem GetItem() => new LeaninFlowItem();
}

/// <summary>Plays the cutscene that asked for this flow.</summary>
[Record]
public class CutsceneRuntimeFlowItemData : FlowItemData<CutsceneRuntimeFlowItem>;

/// <summary>Waits until what the player has just won has flown to its counter.</summary>
[Record]
public class LetRewardsLandFlowItemData : FlowItemData<LetRewardsLandFlowItem>;

public class LetRewardsLandFlowItem : GameFlowItem<LetRewardsLandFlowItemData>
{
    /// <summary>Whoever goes on collecting always has something in the air.</summary>
    private const float MostSeconds = 2.5f;

    public override async void Activate()
    {
        // A goal is claimed first, and its reward takes off after that.
        await GameHost.Current.NextFrame();
        for (var seconds = 0f; seconds < MostSeconds && DooberManager.IsFlying; seconds += GameTime.UnscaledDelta)
            await GameHost.Current.NextFrame();
        Complete();
    }
}

/// <summary>Is over when its cutscene was seen to the end, or when it turns out that it will not be.</summary>
public class CutsceneFlowItem : GameFlowItem<IFlowItemData>
{
    private IActionService _actionService = null!;
    private IPlotPointService _plotPointService = null!;

    protected virtual string SequenceId => (Data as CutsceneFlowItemData)?.StorySequenceId ?? "";

    private IStorySequenceService Story => (IStorySequenceService)_plotPointService;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService = resolver.Resolve<IActionService>();
        _plotPointService = resolver.Resolve<IPlotPointService>();
    }

    public override bool ShouldActivate()
    {
        foreach (var collection in new[] { _plotPointService.activeSequenceCollectionData, Story.characterIntroductionCollectionData })
            if (collection?.Contains(SequenceId) == true)
                return !collection.savedData.completedSequenceIds.Contains(SequenceId);
        Log.Error($"Could not find cutscene with ID: {SequenceId}, in any currently loaded Story Sequence Database. Aborting cutscene activation.");
        return false;
    }

    public override void Activate()
    {
        // The load before may have asked for it, too.
        if (!ShouldActivate())
        {
            Complete();
            return;
        }
        _actionService.Subscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        Story.OnStorySequenceQueueCompleteAction += OnNothingLeftToPlay;
        StartCutscene();
        if (!Story.IsBusy)
            OnNothingLeftToPlay();
    }

    protected virtual void StartCutscene()
    {
        var action = _actionService.Get<UIFlowCutsceneItemBeginAction>();
        action.Initialize((Data as CutsceneFlowItemData)?.ConditionId ?? "");
        _actionService.Dispatch(action);
    }

    protected override void Undo()
    {
        _actionService.Unsubscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        Story.OnStorySequenceQueueCompleteAction -= OnNothingLeftToPlay;
    }

    private void OnStorySequenceCompleted(StorySequenceCompletedAction action)
    {
        if (action.sequenceScript?.id == SequenceId)
            Complete();
    }

    private void OnNothingLeftToPlay() => GiveUp("its cutscene did not play.");
}

public class LeaninFlowItem : CutsceneFlowItem;

public class CutsceneRuntimeFlowItem : CutsceneFlowItem
{
    protected override string SequenceId => TriggerData<CutsceneRuntimeTriggerData>().StorySequenceId;

    protected override void StartCutscene()
    {
        ScreenTurns.Current.Ticked += MakeWayForBattle;
        TriggerData<CutsceneRuntimeTriggerData>().OnTriggerCutscene?.Invoke();
    }

    protected override void Undo()
    {
        ScreenTurns.Current.Ticked -= MakeWayForBattle;
        base.Undo();
    }

    /// <summary>A battle that took the screen meanwhile needs the flows for its buttons; the cutscene stays queued and plays after it.</summary>
    private void MakeWayForBattle()
    {
        if (ScreenTurns.Current.IsHeldBy(ScreenHolder.Battle))
            Complete();
    }
}

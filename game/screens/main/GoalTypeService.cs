namespace Vessick.Presentation;

/// <summary>Knows which kinds of goals the player has been told about.</summary>
public interface IGoalTypeService : IService
{
    /// <summary>Raised with the goal that the player tapped.</summary>
    Action<IGoal>? GoalTypeTriggered { get; set; }

    bool IsGoalTypeNew(IGoal goal);
    void SetGoalTypeShown(IGoal goal);
}

/// <summary>Remembers which kinds of goal the player has met; live events leave the memory alone.</summary>
public class GoalTypeService : IGoalTypeService
{
    private IActionService? _actionService;
    private IStartup? _startup;
    private IContent? _content;
    private NewGoalTypeObserver _newGoalTypeObserver = new();

    public Action<IGoal>? GoalTypeTriggered { get; set; }

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<CreateGoalStateAction>(OnCreateGoal, 500);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _newGoalTypeObserver = new NewGoalTypeObserver();
        callback?.Invoke(this);
    }

    public void Cleanup()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<CreateGoalStateAction>(OnCreateGoal);
        _actionService = null;
        _content = null;
        _startup = null;
    }

    public bool IsGoalTypeNew(IGoal goal) => _newGoalTypeObserver.IsGoalTypeNew(goal);

    public void SetGoalTypeShown(IGoal goal) => _newGoalTypeObserver.SetGoalTypeShown(goal);

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    private void OnCreateGoal(CreateGoalStateAction action) => AttemptGoalTrigger(action.goal);

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        foreach (var goal in _content?.currentStage?.activeGoals ?? [])
            if (goal is not null)
                AttemptGoalTrigger(goal);
    }

    /// <summary>Asking writes the kind's flag down, so every kind that was ever met has one.</summary>
    private void AttemptGoalTrigger(IGoal? goal)
    {
        if (_content is null || _content.instanceId != _startup?.mainGameContentId)
            return;
        if (goal is null)
            Log.Warning("AttemptGoalTrigger was called for a goal with a value of null. Cancelling Goal Type Trigger.");
        else
            IsGoalTypeNew(goal);
    }
}

/// <summary>One flag per class of goal, kept in the preferences.</summary>
internal sealed class NewGoalTypeObserver
{
    /// <summary>Followed by the full name of the goal's class.</summary>
    public const string GoalTypesShown = "GameData/Progress/GoalTypeShowDictionary/";

    private readonly ObservablePrefDictionary<ObservablePrefBool, bool> shownGoals = new(GoalTypesShown, false);

    public bool IsGoalTypeNew(IGoal goal)
    {
        var shown = EntryFor(goal);
        shown.Save();
        return !shown.Value;
    }

    public void SetGoalTypeShown(IGoal goal)
    {
        var shown = EntryFor(goal);
        shown.Value = true;
        shown.Save();
    }

    private ObservablePrefBool EntryFor(IGoal goal) => shownGoals[goal.GetType().FullName!];
}

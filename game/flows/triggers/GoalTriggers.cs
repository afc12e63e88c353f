namespace Vessick.Presentation;

/// <summary>Fires when a goal is claimed: any, or only one that fits what is filled in.</summary>
[Record]
public class GoalClaimedUIFlowTrigger : GameFlowTrigger<ClaimGoalStateAction>
{
    [Stored] private bool stageDependant;
    [Stored, GuidReference(typeof(IStageData))] private string stageId = "";
    [Stored] private bool goalDependant;
    [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";
    [Stored] private bool currencyAmountDependant;

    /// <summary>What the player must have after the claim, its reward included.</summary>
    [Stored] private double currencyAmount;
    [Stored, GuidReference(typeof(ICurrencyData))] private string currencyId = "";

    public override bool ShouldTrigger(ClaimGoalStateAction action) =>
        (!stageDependant || Content.IsOnStage(stageId))
        && (!goalDependant || action.goal.instanceId == goalId)
        && (!currencyAmountDependant || Resolver.Resolve<ICurrencySavedData>(currencyId)?.amount >= currencyAmount);
}

/// <summary>Fires on every progress of a goal that is complete, also when it was complete before.</summary>
[Record]
public class GoalCompletedUIFlowTrigger : GameFlowTrigger<ProgressGoalStateAction>
{
    [Stored] private bool goalDependant;
    [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";

    public override bool ShouldTrigger(ProgressGoalStateAction action) =>
        action.goal.currentProgression >= action.goal.targetProgression && (!goalDependant || action.goal.instanceId == goalId);
}

/// <summary>Fires when a goal advances: any, or one goal at one share of its way.</summary>
[Record]
public class GoalProgressedUIFlowTrigger : GameFlowTrigger<ProgressGoalStateAction>, ICheckedData
{
    [Stored] private bool goalDependant;
    [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";
    [Stored] private bool progressionDependent;

    /// <summary>The share of the goal to react to.</summary>
    [Stored] private double normalizedProgression;

    /// <summary>How far from that share the progress may be.</summary>
    [Stored] private float tolerance;

    public override bool ShouldTrigger(ProgressGoalStateAction action) =>
        (!goalDependant || action.goal.instanceId == goalId)
        && (!progressionDependent || GoalProgressionRequirementsMet(action.goal.normalizedProgress));

    public bool GoalProgressionRequirementsMet(double progress) => Math.Abs(progress - normalizedProgression) < tolerance;

    public IEnumerable<string> FindFaults()
    {
        var name = GetType().Name;
        if (goalDependant && goalId.Length == 0)
            yield return $"{name} does not support trigger with no goalId specified.";
        if (progressionDependent && normalizedProgression <= 0)
            yield return $"{name} does not support trigger with 0 or negative normalizedProgression value.";
        if (progressionDependent && tolerance <= 0)
            yield return $"{name} does not support trigger with 0 or negative tolerance value.";
    }
}

/// <summary>The player asks what a goal is about.</summary>
[Record]
public class GoalTypeTrigger : GameFlowTrigger
{
    protected override void Listen()
    {
        var goalTypes = Resolver.Resolve<IGoalTypeService>();
        goalTypes.GoalTypeTriggered += OnGoalTypeTriggered;
        OnCleanup(() => goalTypes.GoalTypeTriggered -= OnGoalTypeTriggered);
    }

    private void OnGoalTypeTriggered(IGoal goal) => Fire(new GoalTypeItemTriggerData(goal));
}

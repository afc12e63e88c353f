namespace Plovent.Implementation;

/// <summary>What happens to a goal in a stage's slot.</summary>
public abstract class GoalAction : EntityAction
{
    public IGoal goal
    {
        get => (entity as IGoal)!;
        set => entity = value;
    }

    public int Slot { get; set; }
}

/// <summary>A goal has taken its slot.</summary>
public class GoalActivatedAction : GoalAction
{
    /// <summary>False when a goal that was already in play is taken up again after a reload.</summary>
    public bool IsNewGoal { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        Slot = 0;
        IsNewGoal = false;
    }
}

/// <summary>Stores a goal's target when it comes into play.</summary>
public class CreateGoalStateAction : BaseAction, IStateAction
{
    public IGoal goal { get; private set; } = null!;

    public void Inject(IResolver resolver) { }
    public void Initialize(IGoal goal) => this.goal = goal;
    public void Apply() => goal.goalSavedData.SetTargetProgression(goal.targetProgression);
    public override void ResetAction() => goal = null!;
}

/// <summary>Adds to a goal's progress.</summary>
public class ProgressGoalStateAction : BaseAction, IStateAction
{
    public IGoal goal { get; private set; } = null!;
    public double progress { get; private set; }

    public void Inject(IResolver resolver) { }

    public void Initialize(IGoal goalToProgress, double goalProgress)
    {
        goal = goalToProgress;
        progress = goalProgress;
    }

    public virtual void Apply() => goal.goalSavedData.Progress(progress);

    public override void ResetAction()
    {
        goal = null!;
        progress = 0;
    }
}

/// <summary>Replaces a goal's progress by what the player has reached already.</summary>
public class SetGoalProgressStateAction : ProgressGoalStateAction
{
    public SetGoalProgressStateAction() => _typesToDispatchAs = [typeof(SetGoalProgressStateAction), typeof(ProgressGoalStateAction)];

    public override void Apply() => goal.goalSavedData.SetProgression(progress);
}

/// <summary>Grants a goal's reward and marks the goal claimed.</summary>
public abstract class GrantGoalRewardStateAction : GrantRewardStateAction
{
    protected IGoal _goal = null!;

    public IGoal goal => _goal;

    public override void Apply()
    {
        var goal = _goal;
        GrantRewards([goal.goalData.rewardId], _randomService.GetRandomSeed(), "", "gachaReward", goal.instanceId, "");
        goal.goalSavedData.Claim();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _goal = null!;
    }
}

/// <summary>Claims a goal on its stage, so that its slot moves on.</summary>
public class ClaimGoalStateAction : GrantGoalRewardStateAction
{
    public ClaimGoalStateAction() => _typesToDispatchAs =
        [typeof(ClaimGoalStateAction), typeof(GrantGoalRewardStateAction), typeof(GrantRewardStateAction)];

    public IStage stage { get; private set; } = null!;
    public int Slot { get; private set; }

    public void Initialize(IStage stage, IGoal goal, int slot)
    {
        this.stage = stage;
        _goal = goal;
        Slot = slot;
    }

    public override void Apply()
    {
        base.Apply();
        var slot = Array.FindIndex(stage.activeGoals, active => active?.instanceId == _goal.instanceId);
        if (slot >= 0)
            stage.stageSavedData.ClaimGoal(slot);
        else
            PloventLog.LogException(new GoalNotFoundException(
                $"Goal with data id {_goal.staticDataId} not found in active goal slots for stage {stage.stageData.id} "));
    }

    public override void ResetAction()
    {
        base.ResetAction();
        stage = null!;
    }
}

/// <summary>A report about a goal or its data, logged and never thrown.</summary>
public class GoalException : Exception
{
    private const string Format = "[{0}][id: {1}]: {2}";

    public GoalException(string message) : base(message) { }

    public GoalException(IGoal goal, string message)
        : base(string.Format(Format, goal.GetType().Name, goal.goalData?.id, message)) => this.goal = goal;

    public GoalException(IGoalData goalData, string message)
        : base(string.Format(Format, goalData.GetType().Name, goalData.id, message)) => this.goalData = goalData;

    public IGoal? goal { get; }
    public IGoalData? goalData { get; }
}

public class GoalNotFoundException(string message) : GoalException(message);

public class InvalidGoalDataException : GoalException
{
    public InvalidGoalDataException(IGoal goal, string message) : base(goal, message) { }
    public InvalidGoalDataException(IGoalData goalData, string message) : base(goalData, message) { }
}

namespace Vessick.Presentation;

/// <summary>A lesson on claiming a goal. It waits while that goal is not reached: a crash may have taken back its last step.</summary>
[Record]
public class GoalLessonFlowItemData : CompositeFTUEFlowItemData
{
    [Stored, GuidReference(typeof(IGoalData))] private string goalId = "";

    public override bool IsDue(IResolver resolver) =>
        base.IsDue(resolver) && resolver.CurrentContent()?.currentStage?.activeGoals.Any(goal => goal is { canClaim: false } && goal.instanceId == goalId) != true;
}

namespace Vessick.Presentation;

/// <summary>Remembers which kinds of goal the player has met.</summary>
public class GoalTypeService : PassiveService, IGoalTypeService
{
    public Action<IGoal>? GoalTypeTriggered { get; set; }

    public bool IsGoalTypeNew(IGoal goal) => false;

    public void SetGoalTypeShown(IGoal goal) { }
}

/// <summary>Points the way to what waits outside the view.</summary>
public class DoinkerService : PassiveService, IDoinkerService
{
    public List<SceneObject> GetNotificationTransforms() => [];

    public void SetCurrentlyMoving(bool currentlyMoving) { }

    public void ConfigureDoinkerOffsets(float upDoinkerOffset, float downDoinkerOffset) { }

    public SceneObject? GetClosestNotificationTransformUpward() => null;

    public SceneObject? GetClosestNotificationTransformDownward() => null;

    public void AddNotification(SceneObject transform) { }

    public void RemoveNotification(SceneObject transform) { }
}

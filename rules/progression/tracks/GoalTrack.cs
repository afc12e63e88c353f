namespace Plovent.Implementation;

/// <summary>A chain of goals that moves on with each claim.</summary>
public class GoalTrack(string instanceId, string staticDataId) : Track<IGoal>(instanceId, staticDataId), IGoalTrack
{
    private IContent? _content;

    public IGoal[] goals => _activatables;
    public IGoal? currentGoal => currentActivatable;

    public virtual void ClaimGoal(IGoal goal)
    {
        if (goal != currentGoal || !goal.canClaim || !IsInClaimContent)
        {
            PloventLog.LogError($"{nameof(GoalTrack)}: Attempted to claim a track goal but {currentGoal} cannot be claimed.");
            return;
        }
        Pay(goal);
        CompleteCurrentActivatable();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _content = null;
        base.Cleanup(entityLoaderService);
    }

    protected bool IsInClaimContent => _content is not null && CanClaimRewards(_content.staticDataId);

    protected override void OnContentInitialized(ContentInitializedAction action)
    {
        _content = action.content;
        base.OnContentInitialized(action);
    }

    protected void CompleteCurrentActivatable()
    {
        if (MoveOn() is null)
            Announce<TrackCompletedAction>();
        else
            ActivateCurrentActivatable();
    }

    protected void Pay(IGoal goal)
    {
        var claim = _actionService.Get<ClaimTrackGoalStateAction>();
        claim.Initialize(goal);
        _actionService.Dispatch(claim, goal);
    }
}

/// <summary>A chain of goals that moves on by itself; those it has passed wait to be claimed.</summary>
public class PassiveGoalTrack(string instanceId, string staticDataId) : GoalTrack(instanceId, staticDataId)
{
    public override void ClaimGoal(IGoal goal)
    {
        if (!IsInClaimContent)
            PloventLog.LogError("PassiveGoalTrack: Attempted to claim a track goal in the wrong content.");
        else if (!goals.Take(trackSavedData.currentActivatableIndex).Contains(goal))
            PloventLog.LogError("PassiveGoalTrack: Attempted to claim a track goal but goal is not part of Track activatables.");
        else if (!goal.canClaim)
            PloventLog.LogError("PassiveGoalTrack: Attempted to claim a track goal but goal cannot be claimed.");
        else
            Pay(goal);
    }

    /// <summary>Listens afterwards: a goal may be met by what the player has already, and is then left once it has finished starting.</summary>
    protected override void ActivateCurrentActivatable()
    {
        StopListening();
        base.ActivateCurrentActivatable();
        if (currentGoal!.canClaim)
            CompleteCurrentActivatable();
        else
            _actionService.Subscribe<ProgressGoalStateAction>(OnProgressGoal, currentGoal);
    }

    protected override void CleanupCurrentActivatable()
    {
        StopListening();
        base.CleanupCurrentActivatable();
    }

    private void OnProgressGoal(ProgressGoalStateAction action)
    {
        if (currentGoal is { canClaim: true })
            CompleteCurrentActivatable();
    }

    private void StopListening()
    {
        if (currentGoal is { } goal)
            _actionService.Unsubscribe<ProgressGoalStateAction>(OnProgressGoal, goal);
    }
}

/*
 * Adds one to the goal for each RewardGrantedAction about the target reward, which activation
 * looks up by the id in the goal data and makes the target that the listener is tied to.
 */
namespace Plovent.Implementation;

/// <summary>Counts how often a reward is granted.</summary>
public class CollectRewardTypeGoal(string instanceId, string staticDataId)
    : Goal<CollectRewardTypeGoalData>(instanceId, staticDataId)
{
    public override void Activate()
    {
        base.Activate();
        // An id that cannot be resolved leaves the goal without a target: it logs a warning and
        // goes on, and no grant is counted.
        if (_entityResolver.CanResolve<IReward>(_goalData.targetRewardId))
            AddTarget(_entityResolver.Resolve<IReward>(_goalData.targetRewardId));
        else
            PloventLog.LogWarning($"Goal: {staticDataId} - Cannot find reward with id {_goalData.targetRewardId}");
    }

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<RewardGrantedAction>(OnRewardGranted, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<RewardGrantedAction>(OnRewardGranted, target);

    private void OnRewardGranted(RewardGrantedAction action) => ProgressGoal(1);
}

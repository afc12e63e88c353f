/*
 * Lists the rewards by their static id when PloventInitializedAction arrives, and grants the
 * chosen one at a click if it can be claimed.
 */
namespace Plovent.Tools;

/// <summary>Grants a reward.</summary>
public class CanvasDebugRewardTool : CanvasDebugListTool
{
    private IRewardService _rewardService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _rewardService = resolver.Resolve<IRewardService>();
    }

    protected override void OnPloventInitialized(PloventInitializedAction action) =>
        _dropdown.SetOptions(_rewardService.GetAllRewards<IReward>().Select(reward => reward.staticDataId), chosen: 0);

    protected override void Use(string option)
    {
        var reward = _rewardService.GetReward<IReward>(option)!;
        // A refusal is only logged. A grant needs no message here, because GrantAndTell logs the
        // reward and its payout.
        if (reward.CanClaim(false))
            _actionService.GrantAndTell(reward);
        else
            PloventLog.Log($"Could not grant Reward {reward.rewardData?.id} because CanClaim() returned false.");
    }
}

/*
 * Applies one reward through the shared granting code, with a fresh random seed and the debug
 * subsource. Initialize must come before Apply, and ResetAction drops the reward again.
 */
namespace Plovent.Tools;

/// <summary>Grants a reward for nothing.</summary>
public class DebugGrantRewardStateAction : GrantRewardStateAction
{
    private IReward _reward = null!;

    public virtual void Initialize(IReward reward) => _reward = reward;

    public override void Apply() => GrantRewards([_reward.staticDataId], _randomService.GetRandomSeed(), "", Cheats.Subsource, "", "");

    public override void ResetAction()
    {
        base.ResetAction();
        _reward = null!;
    }
}

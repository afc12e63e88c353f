namespace Vessick.Networking;

public class CreditToolService : PassiveService, ICreditToolService
{
    public Task<CreditToolReward?> GetAvailableIndividualReward() => Task.FromResult<CreditToolReward?>(null);

    public Task<bool> RedeemIndividualReward(CreditToolReward rewardToRedeem) => Task.FromResult(false);

    public Task<CreditToolReward?> GetAvailableGlobalReward() => Task.FromResult<CreditToolReward?>(null);

    public Task<bool> RedeemGlobalReward(CreditToolReward rewardToRedeem) => Task.FromResult(false);
}

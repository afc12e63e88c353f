/*
 * Looks rewards up by id and turns lists of ids into currency payouts, announcing each reward that
 * pays something. CalculateRewards seeds the shared generator and collects what each reward
 * returns; CalculateAscensionRewards picks the reward of the current stage, hands it the score and
 * sends it down the same path. Its result stays in AscensionPayoutRewards for others to read.
 * Inject has to run before either.
 */
namespace Plovent.Implementation;

/// <summary>Loads the rewards whose data arrives and turns them into payouts. One seed always gives the same payouts.</summary>
public class RewardService : EntityKeepingService<IReward, IRewardData>, IRewardService
{
    private IRandomService _randomService = null!;
    private IUserSavedData _userSavedData = null!;

    public CurrencyAmount[]? AscensionPayoutRewards { get; set; }

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _randomService = resolver.Resolve<IRandomService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    public T? GetReward<T>(string id) where T : class, IReward => _entityResolver.Resolve<T>(id);

    public T[] GetRewards<T>(string[] ids) where T : class, IReward => _entityResolver.ResolveAll<T>(ids);

    public T[] GetAllRewards<T>() where T : class, IReward => _entityResolver.ResolveAll<T>();

    /// <summary>
    /// Seeds once and not per reward, so the rewards draw in turn from one sequence and the order
    /// of the ids is part of the result. Empty ids and ids without a reward are skipped.
    /// </summary>
    public CurrencyAmount[] CalculateRewards(string[] rewardIds, int randomSeed)
    {
        _randomService.InitializeRandom(randomSeed);
        var payouts = new List<CurrencyAmount>();
        foreach (var rewardId in rewardIds)
            if (!string.IsNullOrEmpty(rewardId) && GetReward<IReward>(rewardId) is { } reward)
                payouts.AddRange(CalculateReward(reward));
        return [.. payouts];
    }

    public void CalculateAscensionRewards(double ascensionScore)
    {
        var stage = _entityResolver.Resolve<IContent>(_userSavedData.contentInstanceId).currentStage!;
        var rewardId = stage.stageData.ascensionRewardId;
        if (string.IsNullOrEmpty(rewardId))
        {
            PloventLog.Log($"Empty ascension reward id found for IStage [{stage.staticDataId}].");
            AscensionPayoutRewards = [];
            return;
        }
        // A reward of another kind takes no score, yet still goes through the calculation below.
        if (_entityResolver.CanResolve<IAscensionReward>(rewardId))
            GetReward<IAscensionReward>(rewardId)!.SetAscensionScore(ascensionScore);
        AscensionPayoutRewards = CalculateRewards([rewardId], _randomService.GetRandomSeed());
    }

    private CurrencyAmount[] CalculateReward(IReward reward)
    {
        var payouts = reward.CalculatePayouts();
        // A reward that pays nothing is not announced.
        if (payouts.Length == 0)
            return payouts;
        var action = _actionService.Get<RewardGrantedAction>();
        action.reward = reward;
        action.currencyRewarded = payouts;
        _actionService.Dispatch(action, reward);
        return payouts;
    }
}

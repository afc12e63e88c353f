namespace Plovent.Implementation;

/// <summary>Pays the rewards of the group that the score reaches.</summary>
public class AscensionReward(string instanceId, string staticDataId) : IAscensionReward
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private double _ascensionScore;
    private IAscensionRewardData _rewardData = null!;
    private IRewardService _rewardService = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual double ascensionScore => _ascensionScore;
    public virtual IRewardData? rewardData => _rewardData;
    public virtual IAscensionRewardData ascensionRewardData => _rewardData;
    public virtual IPayoutEntityData? payoutEntityData => _rewardData;

    public virtual void Inject(IResolver resolver)
    {
        _rewardService = resolver.Resolve<IRewardService>();
        _rewardData = resolver.Resolve<IAscensionRewardData>(staticDataId);
    }

    public virtual void Initialize()
    {
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _rewardService = null!;
        _rewardData = null!;
    }

    public virtual void SetAscensionScore(double score) => _ascensionScore = score;

    /// <summary>A score below the first group can be claimed, and pays nothing: the player moves on all the same.</summary>
    public virtual bool CanClaim(bool ignoreFallback)
    {
        var groups = _rewardData.ascensionRewardGroups;
        if (groups.Length == 0)
            return false;
        if (_ascensionScore >= groups[0].ascensionScoreRequired)
            return Array.Exists(GetRewardIds(groups), id => _rewardService.GetReward<IReward>(id)?.CanClaim(ignoreFallback) == true);
        PloventLog.Log($"Ascension Reward with id {instanceId} granted no rewards; ascension score was {_ascensionScore} but minimum required was {groups[0].ascensionScoreRequired}");
        return true;
    }

    public virtual CurrencyAmount[] CalculatePayouts()
    {
        if (!CanClaim(false))
            return this.ReportNothingToClaim();
        var payouts = new List<CurrencyAmount>();
        foreach (var id in GetRewardIds(_rewardData.ascensionRewardGroups))
            if (_rewardService.GetReward<IReward>(id) is { } reward)
                payouts.AddRange(reward.CalculatePayouts());
        return [.. payouts];
    }

    protected virtual string[] GetRewardIds(AscensionRewardGroup[] groups)
    {
        string[] reached = [];
        foreach (var group in groups)
        {
            if (group.ascensionScoreRequired > _ascensionScore)
                break;
            reached = group.rewardIds;
        }
        return reached;
    }
}

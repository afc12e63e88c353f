namespace Vessick.Presentation;

/// <summary>Shows the final place of a day and pays it. Nothing flies before the claim is through.</summary>
public class PvpRewardsPanel : RewardsPreviewPanel
{
    private IPvpService _pvpService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _pvpService = resolver.Resolve<IPvpService>();
    }

    protected override void UpdateMilestoneRewardsDisplay() => milestoneRewardsDisplay?.Object.Active = false;

    protected override async Task<(int Rank, IReadOnlyList<string> RewardIds)> UpdateLeaderboardRewardsDisplay()
    {
        var rank = await _pvpService.GetLeaderboardRankAsync();
        return (rank, _pvpService.GetLeaderboardRewardIds(rank));
    }

    protected override Task ClaimRewards() => _pvpService.ClaimRewardsAsync();
}

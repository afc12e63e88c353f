/*
 * Fills the reward tiers from the list a subclass supplies and fetches the player's current entry
 * for a row of its own. The tiers appear at once, while the row stays hidden until its answer
 * arrives through NewestAnswer. Hiding the panel drops a pending answer and destroys the cards.
 */
namespace Vessick.Presentation;

/// <summary>What each band of places pays, and where the player stands now.</summary>
public abstract class LeaderboardRewardsPanel : Panel, ILeaderboardPanel, IInjectable
{
    [Stored] public LeaderboardRewardTierView[] tiers = [];
    [Stored] public LeaderboardRowItem currentPlayerLeaderboardRowItem = null!;

    protected IResolver _resolver = null!;
    private readonly NewestAnswer _answer = new();
    private string _leaderboardId = "";

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    public void SetDataAndShow(string leaderboardId)
    {
        _leaderboardId = leaderboardId;
        Show();
    }

    /// <summary>The best band first.</summary>
    protected abstract LeaderboardReward[] GetRewards();

    protected override void OnShow()
    {
        ConfigureTiers(GetRewards());
        FetchCurrentScore();
    }

    protected override void OnHide()
    {
        // Without this a late answer would still fill and show the row after the panel was hidden.
        _answer.Drop();
        foreach (var tier in tiers)
            tier.ClearExistingInstances();
    }

    private void ConfigureTiers(LeaderboardReward[] rewards)
    {
        // Stops at the shorter of the two: 5 rewards on 3 tiers show the best three, and 3 rewards
        // on 5 tiers leave the last two without cards.
        for (var i = 0; i < Math.Min(rewards.Length, tiers.Length); i++)
            tiers[i].Configure(LeaderboardRewardTierView.TermOfTier(i), rewards[i]);
    }

    /// <summary>Without an answer the row stays away.</summary>
    private void FetchCurrentScore()
    {
        var row = currentPlayerLeaderboardRowItem;
        // Hidden before anything else, so that an entry from the previous showing is not seen
        // during the fetch or when there is no id.
        row.Object.Active = false;
        if (string.IsNullOrEmpty(_leaderboardId))
            return;
        _answer.Ask(() => _resolver.Resolve<IFactory<ILeaderboardService>>().Instance.GetUserScore(_leaderboardId), entry =>
        {
            _resolver.Resolve<IPlayerProfileService>().TryGetAvatar(out var avatar);
            row.ShowWhatCounts(_resolver);
            // No badge is passed, so the row hides it; if no avatar was found, the picture already
            // in the row remains.
            row.SetData(entry, avatar, null);
            row.Object.Active = true;
        }, static _ => { });
    }
}

public class EventLeaderboardRewardsPanel : LeaderboardRewardsPanel
{
    /// <summary>
    /// Without a shown event the array is empty, and no tier is configured.
    /// </summary>
    protected override LeaderboardReward[] GetRewards() => _resolver.FindShownEvent()?.GetLeaderboardRewards() ?? [];
}

public class PvpLeaderboardRewardsPanel : LeaderboardRewardsPanel
{
    protected override LeaderboardReward[] GetRewards() => _resolver.Resolve<IPvpService>().GetDailyBattleRewards();
}

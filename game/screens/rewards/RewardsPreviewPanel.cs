using Vessick.Common.Utils;

namespace Vessick.Presentation;

/// <summary>The end of a competition: shows what was earned, asks the server for the player's place, and pays on one press.</summary>
public abstract class RewardsPreviewPanel : Panel, IInjectable
{
    [Stored] public BaseButton claimButton = null!;
    [Stored] public LeaderboardRewardTierView leaderboardRewardTierView = null!;
    [Stored] public EventMilestoneRewardsTrackDisplay? milestoneRewardsDisplay;
    [Stored] public Label rankText = null!;
    [Stored] public SceneObject fetchingContainer = null!;
    [Stored] public SceneObject errorContainer = null!;
    [Stored] public SceneObject defaultContainer = null!;

    protected readonly List<string> _leaderboardRewardIds = [];
    protected IResolver _resolver = null!;
    protected IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private readonly NewestAnswer _answer = new();

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
    }

    protected override void OnShow()
    {
        claimButton.onClickActions += OnClaimClicked;
        UpdateMilestoneRewardsDisplay();
        FetchLeaderboardRewards();
    }

    protected override void OnHide()
    {
        claimButton.onClickActions -= OnClaimClicked;
        _answer.Drop();
        milestoneRewardsDisplay?.CleanupObjects();
        leaderboardRewardTierView.ClearExistingInstances();
        _leaderboardRewardIds.Clear();
    }

    protected virtual void OnClaimClicked()
    {
        claimButton.Interactable = false;
        _answer.Ask(ClaimRewards, () =>
        {
            leaderboardRewardTierView.Fly();
            ClosePanel();
        }, ShowFailure);
    }

    protected abstract void UpdateMilestoneRewardsDisplay();

    /// <summary>Asks for the player's rank, counted from 0 and below that for none, and for what it pays.</summary>
    protected abstract Task<(int Rank, IReadOnlyList<string> RewardIds)> UpdateLeaderboardRewardsDisplay();

    /// <summary>When it fails, nothing was paid.</summary>
    protected abstract Task ClaimRewards();

    private void FetchLeaderboardRewards()
    {
        ShowState(fetchingContainer);
        _answer.Ask(UpdateLeaderboardRewardsDisplay, ConfigureLeaderboardRewardTier, ShowFailure);
    }

    private void ShowFailure(Exception failure)
    {
        Log.Warning("Got an error while fetching rewards with message: " + failure.Message);
        ShowState(errorContainer);
    }

    private void ConfigureLeaderboardRewardTier((int Rank, IReadOnlyList<string> RewardIds) place)
    {
        _leaderboardRewardIds.Clear();
        _leaderboardRewardIds.AddRange(place.RewardIds);
        rankText.Text = RankFormatter.FormatRank(place.Rank);
        var tier = ILeaderboardEntryExtensions.GetLeaderboardTier(place.Rank);
        ShowState(defaultContainer);
        leaderboardRewardTierView.Configure(LeaderboardRewardTierView.TermOfTier(tier), new LeaderboardReward([.. place.RewardIds]));
    }

    private void ShowState(SceneObject container)
    {
        fetchingContainer.Active = container == fetchingContainer;
        errorContainer.Active = container == errorContainer;
        claimButton.Interactable = defaultContainer.Active = container == defaultContainer;
    }
}

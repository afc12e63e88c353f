/*
 * Reports a click on the rewards button together with the id of the leaderboard it belongs to. The
 * base class handles the button and each subclass supplies the id from its own scheduler; the
 * event variant also refreshes its picture when enabled. Inject has to run before a click is
 * handled.
 */
namespace Vessick.Presentation;

/// <summary>The picture above a leaderboard, with the button that asks what its places pay.</summary>
public abstract class LeaderboardBanner : Component, IInjectable
{
    [Stored] public BaseButton seeRewardButton = null!;
    [Stored] public ButtonIdentifier seeRewardsButtonIdentifier = null!;

    protected IResolver? _resolver;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    protected abstract string GetLeaderboardId(IResolver resolver);

    /// <summary>
    /// Paired with Disabled, so that a banner switched off and on again still reports each click
    /// once.
    /// </summary>
    protected override void Enabled() => seeRewardButton.onClickActions += OnSeeRewardsClicked;

    protected override void Disabled() => seeRewardButton.onClickActions -= OnSeeRewardsClicked;

    /// <summary>
    /// The id is looked up at the click and not kept, so it follows the scheduler if the activity
    /// changes while the banner is visible.
    /// </summary>
    private void OnSeeRewardsClicked() => _resolver!.Resolve<IActionService>().ReportClick(seeRewardsButtonIdentifier, GetLeaderboardId(_resolver));
}

public class EventLeaderboardBanner : LeaderboardBanner
{
    [Stored] public EventBannerDisplay bannerDisplay = null!;

    protected override string GetLeaderboardId(IResolver resolver) => resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler.LeaderboardId;

    protected override void Enabled()
    {
        base.Enabled();
        // Enabling may come before injection or while no event is shown; the display then gets
        // null, or the look found for a null id.
        bannerDisplay.RefreshBannerDisplay(_resolver?.Resolve<IAssetDatabaseProvider>().FindEventLook(_resolver.FindShownEvent()?.instanceId));
    }
}

public class PvpLeaderboardBanner : LeaderboardBanner
{
    protected override string GetLeaderboardId(IResolver resolver) => resolver.Resolve<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler.LeaderboardId;
}

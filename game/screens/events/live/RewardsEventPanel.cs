/*
 * Shows and pays the rewards of one event. OnShow chooses that event and keeps it in
 * _eventSettings, which the overrides for milestones, leaderboard and claiming all read. Claiming
 * works on the main game's content id, whatever content is loaded.
 */
namespace Vessick.Presentation;

/// <summary>Pays what an event that is over has earned: its milestones and the player's place, with one button.</summary>
public class RewardsEventPanel : RewardsPreviewPanel
{
    [Stored] public Localize? eventNameLocalize;
    [Stored] public EventBannerDisplay? bannerDisplay;

    private IRemoteEventSerializerService _remoteEventSerializer = null!;
    private IEventSettings? _eventSettings;
    private bool _useRemoteEventId;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _remoteEventSerializer = resolver.Resolve<IRemoteEventSerializerService>();
    }

    /// <summary>On request, for this one time, it pays the event that the player last took part in and not the scheduled one.</summary>
    public void Show(bool useRemoteEventId)
    {
        // Has to be set before Show, because OnShow reads the request and then clears it, so that
        // a later plain Show uses the shown event again.
        _useRemoteEventId = useRemoteEventId;
        Show();
    }

    protected override void OnShow()
    {
        _eventSettings = _useRemoteEventId ? _remoteEventSerializer.GetEventSettingsFromSerializedEventId() : _resolver.FindShownEvent();
        _useRemoteEventId = false;
        var provider = _resolver.Resolve<IAssetDatabaseProvider>();
        provider.SetEventTerms(_eventSettings?.instanceId, eventNameLocalize);
        bannerDisplay?.RefreshBannerDisplay(provider.FindEventLook(_eventSettings?.instanceId));
        // Comes last, so the event is already chosen when the base class does its part.
        base.OnShow();
    }

    protected override void UpdateMilestoneRewardsDisplay() => milestoneRewardsDisplay!.Configure(_eventSettings?.instanceId ?? "", includeProjectedTime: true);

    protected override async Task<(int Rank, IReadOnlyList<string> RewardIds)> UpdateLeaderboardRewardsDisplay()
    {
        // The rank comes from the leaderboard id that the serializer holds, the rewards for it
        // from the tiers of the chosen event.
        var entry = await _leaderboardFactory.Instance.GetUserScore(_remoteEventSerializer.SerializedEventLeaderboardId);
        return (entry.Rank, entry.GetLeaderboardRewardsFromTier(_eventSettings));
    }

    protected override Task ClaimRewards()
    {
        var home = _resolver.Resolve<IStartup>().mainGameContentId;
        // Checked at the moment of claiming; a missing event ends here too.
        if (_eventSettings?.CanClaimRewards(home) != true)
            return Task.CompletedTask;
        // The leaderboard reward ids are in the saved data before either claim runs; keep this
        // order.
        _eventSettings.eventSettingsSavedData.SetLeaderboardRewardsClaimed([.. _leaderboardRewardIds]);
        _eventSettings.ClaimRewards(home);
        // Leaderboard rewards have a condition of their own, so milestones can be paid without
        // them.
        if (_eventSettings.CanClaimLeaderboardRewards(home))
            _eventSettings.ClaimLeaderboardRewards(home);
        // Flies the cards that the track shows as unlocked, which it counted with projected time.
        milestoneRewardsDisplay!.FlyEarned();
        return Task.CompletedTask;
    }
}

/*
 * Fills a parent object with one reward card for each milestone of an event and keeps the locks in
 * step with what is earned. Configure builds the cards and stores the event settings;
 * RefreshEarnedRewardViews then only switches locks and rewrites the count, at the end of
 * Configure and whenever a milestone completion action arrives. CleanupObjects destroys the cards
 * and forgets the settings, so a later action finds nothing to refresh. Inject must run before
 * Configure, which needs the stored resolver.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>One card for each milestone of an event, locked until it is earned.</summary>
public class EventMilestoneRewardsTrackDisplay : Component, IInjectable
{
    [Stored] public Template rewardMilestoneViewPrefab = null!;
    [Stored] public SceneObject milestoneRewardViewParent = null!;

    /// <summary>How many are earned, of how many.</summary>
    [Stored] public Label? earnedText;

    private readonly List<EventRewardItemMilestoneView> availableMilestoneRewards = [];
    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private IEventSettings? _eventSettings;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<SetMilestoneCompletionInfoStateAction>(OnMilestoneCompletionInfo);
    }

    public void Configure(string eventSettingsId, bool includeProjectedTime = false)
    {
        // The old cards go first, so a second call does not double the row. An id that cannot be
        // resolved leaves the track empty.
        CleanupObjects();
        if (!_resolver.CanResolve<IEventSettings>(eventSettingsId))
            return;
        _eventSettings = _resolver.Resolve<IEventSettings>(eventSettingsId);
        foreach (var rewardId in _eventSettings.GetEventRewardIds())
        {
            var card = rewardMilestoneViewPrefab.Instantiate<EventRewardItemMilestoneView>(milestoneRewardViewParent)!;
            // The count before Add is the index of the new card: the first gets 0 and shows 1.
            card.Configure(_resolver, availableMilestoneRewards.Count, rewardId);
            availableMilestoneRewards.Add(card);
        }
        RefreshEarnedRewardViews(includeProjectedTime);
    }

    public void RefreshEarnedRewardViews(bool includeProjectedTime)
    {
        if (_eventSettings is null)
            return;
        // Rewards count as earned from the front of the row. With 3 earned of 5, cards 0 to 2 are
        // unlocked, 3 and 4 stay locked, and the text reads 3/5.
        var earned = _eventSettings.GetMilestoneRewardIds(includeProjectedTime).Length;
        for (var i = 0; i < availableMilestoneRewards.Count; i++)
            availableMilestoneRewards[i].SetLocked(i >= earned);
        earnedText?.Text = string.Create(CultureInfo.CurrentCulture, $"{earned}/{availableMilestoneRewards.Count}");
    }

    /// <summary>
    /// Goes by the locks as last drawn, so the refresh must come before this call.
    /// </summary>
    public void FlyEarned()
    {
        foreach (var card in availableMilestoneRewards)
            if (card.milestoneUnlockedObject.Active)
                card.prize.Fly();
    }

    public void CleanupObjects()
    {
        _eventSettings = null;
        foreach (var card in availableMilestoneRewards)
            card.Object.DestroyNow();
        availableMilestoneRewards.Clear();
    }

    protected override void Destroyed() => _actionService?.Unsubscribe<SetMilestoneCompletionInfoStateAction>(OnMilestoneCompletionInfo);

    private void OnMilestoneCompletionInfo(SetMilestoneCompletionInfoStateAction action) => RefreshEarnedRewardViews(false);
}

/// <summary>What one milestone pays.</summary>
public class EventRewardItemMilestoneView : Component
{
    [Stored] public Label milestoneNumberText = null!;
    [Stored] public SceneObject milestoneLockedObject = null!;
    [Stored] public SceneObject milestoneUnlockedObject = null!;
    [Stored] public LeaderboardRewardItemDisplay prize = null!;

    public void Configure(IResolver resolver, int milestoneIndex, string rewardId)
    {
        milestoneNumberText.Text = (milestoneIndex + 1).ToString(CultureInfo.CurrentCulture);
        foreach (var (currency, amount) in resolver.PayoutsOf([rewardId]))
            prize.Configure(resolver, currency, amount);
        // A new card is locked until the track's refresh, which runs once the whole row is built.
        SetLocked(true);
    }

    public void SetLocked(bool locked)
    {
        milestoneLockedObject.Active = locked;
        milestoneUnlockedObject.Active = !locked;
    }
}

/*
 * Builds one card for each payout of a leaderboard reward and can send the prizes flying from
 * their cards. Configure replaces the cards of the previous reward, and Fly acts on those it has
 * made. Inject has to come first, since the payouts are found through the resolver.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>What one band of places pays, as a row of small cards.</summary>
public class LeaderboardRewardTierView : Component, IInjectable
{
    [Stored] public SceneObject rewardGroup = null!;
    [Stored] public Template displayPrefab = null!;
    [Stored] public Localize? title;

    private readonly List<LeaderboardRewardItemDisplay> rewardInstances = [];
    private IResolver _resolver = null!;

    /// <summary>Names the places of a tier, or says that there is none.</summary>
    public static string TermOfTier(int tier) => "UIStatic/LeaderboardRewards/Tier/" + (tier < 0 ? "None" : tier.ToString(CultureInfo.InvariantCulture));

    public void Inject(IResolver resolver) => _resolver = resolver;

    public void Configure(LeaderboardReward reward) => Configure("", reward);

    public void Configure(string labelTerm, LeaderboardReward reward)
    {
        // A view without a title label skips the assignment and still shows its cards.
        title?.Term = labelTerm;
        // Clearing first keeps cards from piling up when the same view is configured again.
        ClearExistingInstances();
        foreach (var (currency, amount) in _resolver.PayoutsOf(reward.rewardIds))
        {
            var card = displayPrefab.Instantiate<LeaderboardRewardItemDisplay>(rewardGroup)!;
            rewardInstances.Add(card);
            card.Configure(_resolver, currency, amount);
        }
    }

    public void Fly() => rewardInstances.ForEach(static card => card.Fly());

    public void ClearExistingInstances()
    {
        foreach (var card in rewardInstances)
            card.Object.DestroyNow();
        // Emptied together with the destruction, so that a later Fly or clearing does not reach
        // destroyed cards.
        rewardInstances.Clear();
    }
}

/// <summary>One prize with its amount.</summary>
public class LeaderboardRewardItemDisplay : Component
{
    [Stored] public RewardItemDisplay eventRewardItemDisplay = null!;
    [Stored] public Label text = null!;

    /// <summary>
    /// Null until Configure has run; Fly then does nothing.
    /// </summary>
    private CurrencyAmount? _payout;

    /// <summary>Sends the prize from its card to where it is kept.</summary>
    public void Fly()
    {
        if (_payout is { } payout)
            DooberManager.Fly(payout, Object);
    }

    public void Configure(IResolver resolver, ICurrency currency, double amount)
    {
        _payout = new CurrencyAmount(currency.instanceId, amount);
        eventRewardItemDisplay.Configure(resolver, currency);
        // The number follows the player's culture: 2.5 reads x2.5 or x2,5. It is not shortened,
        // unlike scores that go through NumberFormatter.
        text.Text = string.Create(CultureInfo.CurrentCulture, $"x{amount}");
    }
}

/*
 * Computes, by category, the largest payout and the chance of any payout from a crate's slots. Of
 * turns item weights into chances, lets OutcomesOf resolve the reward behind an item into ids with
 * odds, and merges these by the category that the caller's function gives. A random reward is
 * split over its rarities or cards, or passes its chance on to a fallback reward.
 */
namespace Vessick.Presentation;

/// <summary>The most that a crate can pay of something, and the chance of getting any of it.</summary>
public readonly record struct Odds(double Max, double Chance);

/// <summary>Works out what a crate would pay if it were opened now: plain currencies by their ids, cards by those of their rarities.</summary>
public sealed class GachaOdds(IResolver resolver)
{
    private readonly IRewardService _rewardService = resolver.Resolve<IRewardService>();
    private readonly ICurrencyService _currencyService = resolver.Resolve<ICurrencyService>();
    private readonly IDataResolver _dataResolver = resolver.Resolve<IDataResolver>();

    /// <summary>A slot pays one of its items, so only its largest counts; the slots are drawn apart from each other.</summary>
    public Dictionary<string, Odds> Of(IGachaReward crate, Func<string, string> categoryOf)
    {
        var odds = new Dictionary<string, Odds>();
        foreach (var slot in crate.gachaRewardData.gachaSlots)
        {
            // If no item has a positive weight the slot adds nothing, and the division by a total
            // of 0 is never reached.
            var items = Array.FindAll(crate.GetDrawableItems(slot), static item => item.randomWeight > 0);
            double total = items.Sum(static item => item.randomWeight);
            var outcomes = items.SelectMany(item => OutcomesOf(item.rewardId, item.randomWeight / total));
            foreach (var same in outcomes.GroupBy(outcome => categoryOf(outcome.Id), static outcome => outcome.Odds))
            {
                var before = odds.GetValueOrDefault(same.Key);
                // Chances of 0.25 in one slot and 0.5 in the next give 1 - 0.75 * 0.5 = 0.625, and
                // largest payouts of 10 and 20 add up to 30.
                odds[same.Key] = new Odds(before.Max + same.Max(static one => one.Max), 1 - (1 - before.Chance) * (1 - same.Sum(static one => one.Chance)));
            }
        }
        return odds;
    }

    private static string IdOf(ICurrency currency) => currency is IUpgradeableCurrency ? currency.currencyData.rarityId : currency.instanceId;

    private IEnumerable<(string Id, Odds Odds)> OutcomesOf(string rewardId, double chance) => _rewardService.GetReward<IReward>(rewardId) switch
    {
        ICurrencyReward { currencyRewardData: var data } when _currencyService.GetCurrency(data.currencyId) is { } currency =>
            [(IdOf(currency), new Odds(data is ICurrencyUnlockRewardData unlock && currency is IUpgradeableCurrency ? unlock.fallbackMax : data.max, chance))],
        IRandomCurrencyReward { rewardData: IBaseRandomCurrencyRewardData data } random => OutcomesOf(random, data, chance),
        _ => [],
    };

    private IEnumerable<(string Id, Odds Odds)> OutcomesOf(IRandomCurrencyReward reward, IBaseRandomCurrencyRewardData data, double chance)
    {
        var cards = reward.GetValidCurrencies();
        var rarities = Array.FindAll(data.tagConsumerData.targetTagIds, _dataResolver.CanResolve<IRarityData>);
        if (cards.Count > 0)
        {
            // Listed rarities share the chance evenly, however many cards they have. Without them
            // the cards share it: with a chance of 0.3 and three cards, the two of one rarity add
            // up to 0.2 once grouped.
            var draws = rarities.Length > 0 ? rarities : [.. cards.Select(IdOf)];
            return draws.Select(id => (id, new Odds(data.max, chance / draws.Length)));
        }
        if (rarities.Length == 0 && data.fallbackRewardId.Length > 0)
            return OutcomesOf(data.fallbackRewardId, chance);
        Log.Info($"There are no upgradeable currencies {(reward is IRandomObtainedCurrencyReward ? "" : "un-")}obtained for {reward.instanceId}, "
            + "returning early and adding no gacha weights.");
        // This share is not passed to the other items, so the chances of a slot may add up to less
        // than 1.
        return [];
    }
}

/*
 * Carries out the store part of a simulated player's turn, one deed per call of Visit. The steps
 * are chained so that the first to return a text ends the visit, which makes their order the order
 * of preference; a step that returns null passes the turn on. SensiblePlayer calls Visit from its
 * taps and notes the text in its diary. The squanders flag loosens the conditions of the steps,
 * while isWanted tells which cards the careful player cares about.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Presentation;

namespace Tests.Progression;

/// <summary>What a simulated player does in the stores and with the trader. It never pays money, not even play money.</summary>
internal sealed class StoreVisits(Tower tower, bool squanders, Func<IUpgradeableCurrency, bool> isWanted)
{
    private const string Cogs = "mg_currency_soft";
    private const string Prisms = "shrd_currency_hard";

    /// <summary>
    /// The key is the shop's name and the stage's id, so each stage opens its shops with a new deck
    /// and hand.
    /// </summary>
    private readonly Dictionary<string, (UpgradeableCurrencyPoolManager Deck, PurchaseableUpgradeableCurrencySavedData Hand)> _shops = [];
    private readonly ShardCostCalculator _prices = tower.Run(static () => Data<ShardCostCalculator>("CardPrices"));

    private int Episode => tower.Content.currentStageIndex + 1;

    /// <summary>Does one thing and tells what; none when there is nothing to do.</summary>
    public string? Visit(bool needsWeapons) => Episode < 2 ? null
        : OpenFreeCrate() ?? TurnHourglass() ?? Trade() ?? BuyCard("DailyCards") ?? (needsWeapons ? BuyCard("DailyWeapons") : null) ?? BuyCrate();

    private static T Data<T>(string name) where T : DataAsset => (T)Assets.System.Find("data:store/" + name)!;

    private string? OpenFreeCrate()
    {
        var crate = Array.Find(tower.Container.ResolveAll<ITimerTrunk>(), static trunk => trunk.CanClaim(false));
        crate?.Claim();
        return crate is null ? null : "opened " + crate.instanceId;
    }

    /// <summary>An Hourglass is worth the most when all rooms work by themselves.</summary>
    private string? TurnHourglass()
    {
        var rooms = tower.Stage.generatorEntities;
        if (!(squanders ? rooms.Any(static room => room.IsAutomated()) : rooms.All(static room => room.IsAutomated()))
            || Array.Find(tower.Container.ResolveAll<ITimeSkipCurrency>(), static glass => glass.Get() >= 1) is not { } hourglass)
            return null;
        // Timestamps are in milliseconds, so an hour to skip adds 3,600,000. The clock itself
        // stays put: the player is granted what the rooms are projected to earn until then.
        var end = tower.Timers.gameTimestamp + (long)(hourglass.timeSkipCurrencyData.secondsToSkip * 1000);
        var earned = tower.Container.Resolve<IProjectionService>().GetProjectedEarnings(tower.Container.Resolve<ICurrency>("mg_currency_game"), end, refreshPayout: true);
        tower.Grant(earned.currencyId, earned.currencyAmount);
        hourglass.Remove(1, "", "", "", "");
        return "turned " + hourglass.instanceId;
    }

    private string? Trade()
    {
        if (Episode < 3 || tower.Content.activeTrade is not { } trade)
            return null;
        // The "or" belongs to the pattern, so the check of canClaim holds for both kinds of goal:
        // one that can already be claimed no longer calls for a trade.
        var isGoal = tower.Stage.activeGoals.Any(static goal => goal is MakeAnyTradeGoal or MakeTradeTypeGoal && !goal.canClaim);
        var isGood = tower.Container.Resolve<ICurrency>(trade.outputCurrencyAmount.currencyId) is IUpgradeableCurrency card && IsWorth(card, trade.inputCurrencyAmount.currencyAmount);
        // MakeTrade stands last because it acts: it is tried only once the trade is valid and
        // there is a reason for it.
        if (trade.IsValid() && (squanders || isGoal || isGood) && trade.MakeTrade())
            return "traded " + trade.instanceId;
        // Reached when the trade is not wanted or did not come about. Returning null lets the same
        // visit go on to the cards.
        trade.DeclineTrade();
        return null;
    }

    private string? BuyCard(string shop)
    {
        var data = Data<PurchaseableUpgradeableCurrencyData>(shop);
        var id = shop + tower.Stage.instanceId;
        if (!_shops.TryGetValue(id, out var open))
        {
            _shops[id] = open = (new(tower.Container, data.allowedUpgradeableCurrencyTagIDs), new(id));
            open.Deck.ConfigureForStage(tower.Stage.instanceId);
            open.Hand.Inject(tower.Container);
        }
        // Cards are drawn only when a period starts. Until it ends, later visits find the same ids
        // in the hand, however often they look.
        if (!open.Hand.IsPeriodRunning)
        {
            open.Hand.StartPeriod(TimerUtil.SecondsToMilliseconds(data.maxTimeSecondsTillRefresh));
            open.Hand.LastActiveUpgradeableCurrencyIds = Array.ConvertAll(open.Deck.GetCurrenciesToDisplay(data.maxNumCurrenciesToPurchase), static card => card.instanceId);
        }
        foreach (var card in open.Hand.LastActiveUpgradeableCurrencyIds.Select(tower.Container.Resolve<IUpgradeableCurrency>))
        {
            var price = _prices.GetCost(card, open.Hand.GetPurchaseCount(card.instanceId));
            // With 100 Cogs a squanderer pays up to 100, the careful player up to 50 and only for
            // a wanted card that lacks copies. A card that fails is skipped, and the next one may
            // still be bought.
            if (price > tower.Amount(Cogs) || !(squanders || IsWorth(card, price)))
                continue;
            // The count goes into GetCost, so the next copy is priced with this purchase included.
            open.Hand.CountPurchase(card.instanceId);
            card.Add(1, "", "", "", "");
            tower.Container.Resolve<ICurrency>(Cogs).Remove(price, "", "", "", "");
            return $"bought a copy of {card.instanceId} for {price}";
        }
        return null;
    }

    /// <summary>Copies of a card that is needed and lacks them, for no more than half of what there is.</summary>
    private bool IsWorth(IUpgradeableCurrency card, double price) =>
        isWanted(card) && price <= tower.Amount(Cogs) / 2
        && card.GetLevelUpgradeData(card.level)?.upgradeRequirements.Any(need => need.requirementId == card.instanceId && need.requiredAmount > card.Get()) == true;

    private string? BuyCrate()
    {
        var cheapest = Data<GachaStoreData>("Crates").purchaseableGachaDatas[0];
        // Only a squanderer gets past this line; the careful player keeps the Prisms for
        // BuyWhatIsMissing.
        if (!squanders || tower.Amount(Prisms) < cheapest.hardCurrencyPrice)
            return null;
        foreach (var payout in tower.Container.Resolve<IRewardService>().CalculateRewards([cheapest.purchaseableGachaId], tower.Container.Resolve<IRandomService>().GetRandomSeed()))
            tower.Grant(payout.currencyId, payout.currencyAmount);
        tower.Container.Resolve<ICurrency>(Prisms).Remove(cheapest.hardCurrencyPrice, "", "", "", "");
        return "bought " + cheapest.purchaseableGachaId;
    }
}

/*
 * Plays one trade from refusal to completion: it is refused while bought is unavailable, refused
 * again when only one unit of sold is missing, carried out once the full amount is there, and
 * refused when nothing is left. MakeGame ties the trade to one currency per side through the tags.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Economy;

public class TradeTests
{
    /// <summary>
    /// The offer is amount × inputValue / outputValue × factor, rounded up: 10 × 1 / 3 gives 4, and
    /// 10 × 2 / 8 × 1.5 = 3.75 gives 4. The third row expects 61, which rounding up yields when 2 /
    /// 5 × 1.5 is worked out first in doubles, just over 0.6.
    /// </summary>
    [Theory]
    [InlineData(100, 3, 2, 1, 150)]
    [InlineData(10, 1, 3, 1, 4)]
    [InlineData(100, 2, 5, 1.5, 61)]
    [InlineData(10, 2, 8, 1.5, 4)]
    public void Trades_follow_the_worth_of_what_is_exchanged(double amount, double inputValue, double outputValue, double factor, double offered)
    {
        using var game = MakeGame(amount, inputValue, outputValue, factor);
        var trade = LoadTrade(game);
        game["sold"] = amount - 1;
        game["bought"] = 0;
        game.Run(() => game.Get<ICurrency>("sold").SetAvailability(true));
        Assert.False(game.Run(() => trade.CalculateCurrencyAmounts(1)));
        game.Run(() => game.Get<ICurrency>("bought").SetAvailability(true));
        Assert.False(game.Run(trade.HasEligibleTradeCombos));

        game["sold"] = amount;
        Assert.Same(trade, game.Run(() => game.Container.Resolve<ITradeService>().GetRandomValidTradeFromTrades([trade])));
        var told = new List<string>();
        game.Hear<MakeExchangeStateAction>(_ => told.Add("exchanged"));
        // Reading the balance inside the handler shows that the bought currency is credited before
        // the trade is announced.
        game.Hear<TradeAcceptedAction>(action => told.Add($"accepted {action.trade.instanceId}, {game.Currencies.GetCurrencyAmount("bought")}"));
        Assert.True(game.Run(trade.MakeTrade));
        Assert.Equal((0, offered), (game["sold"], game["bought"]));
        Assert.Equal(["exchanged", $"accepted trade, {offered}"], told);
        Assert.False(game.Run(trade.MakeTrade));
        Assert.Equal(2, told.Count);
    }

    private static EconomyGame MakeGame(double amount, double inputValue, double outputValue, double factor) => new(
        new TagData("sell"), new TagData("buy"), new ExchangeRateMultiplierData("rate", factor),
        new CurrencyData("sold", tagIds: ["sell"], isContentSpecific: false, customExchangeValue: inputValue),
        new CurrencyData("bought", tagIds: ["buy"], isContentSpecific: false, customExchangeValue: outputValue),
        new TradeData("trade", ["sell"], ["buy"], "rate", amount));

    private static ITrade LoadTrade(EconomyGame game) =>
        game.Run(() => game.Container.Resolve<IEntityLoaderService>().LoadEntity<ITrade, ITradeData>("trade"));
}

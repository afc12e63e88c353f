using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Economy;

public class BoostTests
{
    private const int Hour = 3600;

    [Fact]
    public void A_timed_boost_is_extended_up_to_its_longest_time_and_then_ends()
    {
        using var game = new EconomyGame([.. Make.Room("room"), Boost(4 * Hour, 12 * Hour)]);
        var room = game.LoadRoom("room");
        var boost = LoadBoost(game);
        game.Run(room.Buy);
        for (var i = 0; i < 4; i++)
            game.Run(boost.Activate);
        Assert.Equal(12 * Hour * 1000L, game.Run(() => boost.timeRemaining));
        Assert.Equal(20, room.payoutAmount);

        game.Step(11 * Hour);
        game.Run(boost.Activate);
        Assert.Equal(5 * Hour * 1000L, game.Run(() => boost.timeRemaining));
        game.UnloadSaved(boost);
        boost = LoadBoost(game);
        Assert.True(boost.isActive);
        game.Step(5 * Hour);
        Assert.False(boost.isActive);
        Assert.Equal(10, room.payoutAmount);
        game.UnloadSaved(boost);
        Assert.False(LoadBoost(game).isActive);
    }

    [Fact]
    public void Earnings_are_foretold_with_the_end_of_each_boost()
    {
        using var game = new EconomyGame([.. Make.Room("room"), Boost(1, 1)]);
        var room = game.LoadRoom("room");
        var projections = game.Container.Resolve<IProjectionService>();
        var now = game.Timers.gameTimestamp;
        game.Run(() =>
        {
            Assert.Equal(long.MaxValue, projections.GetTimeToTargetAmount(new CurrencyAmount("money", 25), now, true));
            room.Buy();
            room.Automate();
            Assert.Equal(now, projections.GetTimeToTargetAmount(new CurrencyAmount("money", 0), now, true));
            Assert.Equal(now + 2500, projections.GetTimeToTargetAmount(new CurrencyAmount("money", 25), now));
            Assert.Equal(600, projections.GetProjectedEarnings(game.Get<ICurrency>("money"), now + 60_000).currencyAmount, 6);
        });
        game.Run(LoadBoost(game).Activate);
        game.Run(() =>
        {
            Assert.Equal(now + 2000, projections.GetTimeToTargetAmount(new CurrencyAmount("money", 30), now, true));
            Assert.Equal(30, projections.GetProjectedEarnings(now + 2000).Single(earned => earned.currencyId == "money").currencyAmount, 6);
        });
        Assert.Equal(20, room.payoutAmount);
    }

    private static TimedBoostData Boost(float seconds, float maxSeconds) =>
        new("boost", [new ModifierData(true, "", "boost", 2)], false, seconds, maxSeconds);

    private static ITimedBoost LoadBoost(EconomyGame game) =>
        game.Run(() => game.Container.Resolve<IEntityLoaderService>().LoadEntity<ITimedBoost, ITimedBoostData>("boost"));
}

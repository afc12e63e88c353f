using Marrowby.Framework.Experimental;
using Plovent.Framework;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Headless;

/// <summary>Short ways to those who come by: the lamp, and Madam Ledger.</summary>
internal static class Visitors
{
    /// <summary>It offers an advert, and can be caught then.</summary>
    public static void SendLamp(this Player player)
    {
        player.Host.Run(() =>
        {
            var lamps = player.Get<IFloatingAdService>();
            lamps.OverrideFloatingAdData(FloatingAdData.CreateInstance(new FloatingAdSettings
            {
                moveSpeed = 2,
                maxPathLength = 20,
                minResetTimeOnHit = 100,
                maxResetTimeOnHit = 100,
                rewards = [new() { chanceWeight = 1, currencyType = "mg_currency_soft", rewardAmount = 10, adChance = 1, adMultiplier = 3 }],
            }));
            lamps.ShowFloatingAd();
        });
        const float edge = 60;
        var width = player.Host.Run(static () => Screen.Size.X);
        player.WaitUntil(() => player.Look().Find("FloatingLamp") is { Hindrance: null, At.X: > edge and var x } && x < width - edge, 90, "the lamp");
    }

    /// <summary>She offers to trade Cogs.</summary>
    public static void MeetTrader(this Player player) => player.Host.Run(() =>
    {
        var trade = player.Get<ITrade>("mg_trade_cogs_rooms");
        if (!trade.CalculateCurrencyAmounts(1))
            throw new PlayerException("Madam Ledger finds nothing to trade: she wants Cogs, and a room of ours whose card she can bring.");
        player.Host.Scenes.Find<TradePanel>()!.ShowAndSetData(trade);
    });
}

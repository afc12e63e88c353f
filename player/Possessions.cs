using Plovent.Framework;
using Plovent.IoC;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Networking;

namespace Headless;

/// <summary>What a player owns, and how it comes without being earned.</summary>
public static class Possessions
{
    public static double Owns(this Player player, string currencyId) => player.Host.Run(() => player.Currency(currencyId).Get());

    /// <summary>Sets how much of a currency the player owns.</summary>
    public static void Have(this Player player, double amount, string currencyId) => player.Host.Run(() => player.Currency(currencyId).Set(amount, "", "", "", ""));

    /// <summary>Grants a reward as a goal would.</summary>
    public static void Give(this Player player, string rewardId) => player.Host.Run(() =>
    {
        var rewards = player.Get<IRewardService>();
        if (rewards.GetAllRewards<IReward>().All(reward => reward.instanceId != rewardId))
            throw new PlayerException($"There is no reward {rewardId} here.");
        foreach (var payout in rewards.CalculateRewards([rewardId], EngineRandom.Range(0, int.MaxValue)))
            player.Get<ICurrencyService>().AddCurrencyAmount(payout.currencyId, payout.currencyAmount, "", "", "", "");
    });

    /// <summary>Has the operators leave a credit for the player, who finds it after the next load.</summary>
    public static void LeaveCredit(this Player player, double amount, string currencyId)
    {
        player.WaitForLoad();
        var left = player.Host.Run(() => CreditToolService.LeaveCredit(amount, currencyId));
        player.WaitUntil(() => left.IsCompleted, what: "the server");
        if (!left.IsCompletedSuccessfully)
            throw new PlayerException($"The server took no credit: {left.Exception?.InnerException?.Message}");
    }

    private static ICurrency Currency(this Player player, string id) =>
        player.Get<ICurrencyService>().GetCurrency(id) ?? throw new PlayerException($"There is no currency {id} here.");
}

namespace Vessick.Simulation;

/// <summary>What is owed stands in the content's record, which is saved in one go with the currencies: a kill neither loses it nor pays it twice.</summary>
internal static class OwedAdRewards
{
    public static OwedAdReward Owe(this IResolver resolver, CurrencyAmount amount, AdTriggerLocation location)
    {
        var reward = new OwedAdReward(amount, location);
        resolver.CurrentContent()?.contentSavedData.OweAdReward(reward);
        return reward;
    }

    public static bool OwesForDownload(this IResolver resolver) =>
        resolver.CurrentContent()?.contentSavedData.owedAdRewards.Any(static reward => reward.location == AdTriggerLocation.None) == true;

    /// <summary>Strikes a reward out, for the caller to pay it; false when it was paid already.</summary>
    public static bool Settle(this IResolver resolver, OwedAdReward reward) => resolver.CurrentContent()?.contentSavedData.SettleAdReward(reward) ?? true;

    public static void Pay(this IResolver resolver, OwedAdReward reward)
    {
        if (resolver.Settle(reward))
            resolver.Credit(reward.amount, reward.location);
    }

    /// <summary>Pays what the last run left unpaid.</summary>
    public static void PayAllOwed(this IResolver resolver) => Array.ForEach([.. resolver.CurrentContent()?.contentSavedData.owedAdRewards ?? []], resolver.Pay);

    public static void Credit(this IResolver resolver, CurrencyAmount amount, AdTriggerLocation location)
    {
        if (location == AdTriggerLocation.PvpEnergyAd)
        {
            resolver.Resolve<IEnergyService>().Get(amount.currencyId).Add((int)amount.currencyAmount);
            return;
        }
        var (subsource, details) = location == AdTriggerLocation.FloatingAd ? (location.AsString(), "") : ("watchAd", location.AsString());
        resolver.Resolve<ICurrencyService>().AddCurrencyAmount(amount.currencyId, amount.currencyAmount, "", subsource, details, "");
    }
}

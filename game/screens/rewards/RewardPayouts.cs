namespace Vessick.Presentation;

/// <summary>What rewards would pay, for screens that show them before they are granted.</summary>
public static class RewardPayouts
{
    /// <summary>In their order. Crates, and currencies that the loaded content does not know, are left out.</summary>
    public static IEnumerable<(ICurrency Currency, double Amount)> PayoutsOf(this IResolver resolver, IEnumerable<string> rewardIds) =>
        from id in rewardIds
        where resolver.CanResolve<ICurrencyReward>(id)
        from payout in resolver.Resolve<ICurrencyReward>(id).CalculatePayouts()
        where resolver.CanResolve<ICurrency>(payout.currencyId)
        select (resolver.Resolve<ICurrency>(payout.currencyId), payout.currencyAmount);

    public static void Configure(this RewardItemDisplay display, IResolver resolver, ICurrency currency)
    {
        display.SetDependencies(resolver.Resolve<IContentAssetDatabaseProvider>(), resolver.Resolve<IThemeLocalizationService>());
        display.Configure(currency);
    }
}

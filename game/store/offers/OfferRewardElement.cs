/*
 * Fills one reward row of an offer and gathers the lookups that offer screens share. OfferPanel
 * calls Configure for each promised amount and then sorts the rows by the three values it sets.
 * The OfferLooks extensions turn an offer's ids into currencies, pictures and amounts.
 * GetMainCurrencyId ranks anything but a character as 0; as the sort is stable, an offer of 500
 * coins and 10 of a character yields the character, and one without characters yields its first
 * promise.
 */
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>One thing that an offer gives, with its amount.</summary>
public class OfferRewardElement : Component
{
    [Stored] public RewardItemDisplay rewardDisplay = null!;
    [Stored] public Label amountText = null!;
    [Stored] public string multiplierText = " x ";

    /// <summary>
    /// This and the next two values are meaningful only after Configure; the panel uses them as
    /// sort keys.
    /// </summary>
    public bool IsCharacter { get; private set; }
    public bool IsHardCurrency { get; private set; }
    public double RewardAmount { get; private set; }

    public void Configure(CurrencyAmount currencyAmount, IResolver resolver)
    {
        var currency = rewardDisplay.Show(currencyAmount.currencyId, resolver);
        amountText.Text = multiplierText + NumberFormatter.FormatDouble(currencyAmount.currencyAmount);
        (IsCharacter, IsHardCurrency, RewardAmount) = (currency is IUpgradeableCurrency { IsCharacter: true }, currency.IsHardCurrency(), currencyAmount.currencyAmount);
        // The panel switches off rows it has no reward for, so a reused row must be switched on
        // again.
        Object.Active = true;
    }
}

/// <summary>What the screens of offers need to know of one.</summary>
internal static class OfferLooks
{
    public static ICurrency Show(this RewardItemDisplay display, string currencyId, IResolver resolver)
    {
        var currency = resolver.Resolve<IEntityResolver>().Resolve<ICurrency>(currencyId);
        // The display gets its services before Configure, which is handed only the currency.
        display.SetDependencies(resolver.Resolve<IContentAssetDatabaseProvider>(), resolver.Resolve<IThemeLocalizationService>());
        display.Configure(currency);
        return currency;
    }

    /// <summary>
    /// Null both when there is no picture database and when it has no entry for the offer; callers
    /// treat the two alike.
    /// </summary>
    public static OfferAssetData? GetLook(this IOffer offer, IResolver resolver) =>
        resolver.Pictures() is { } pictures && pictures.TryGetOfferData(offer.instanceId, out var look) ? look : null;

    /// <summary>The first payout of each reward.</summary>
    public static CurrencyAmount[] GetPromises(this IOffer offer, IResolver resolver) =>
        [.. resolver.Resolve<IEntityResolver>().ResolveAll<IReward>(offer.RewardIds).SelectMany(static reward => reward.CalculatePayouts().Take(1))];

    /// <summary>The character of whom it gives the most, else its first reward.</summary>
    public static string GetMainCurrencyId(this IOffer offer, IResolver resolver) => offer.GetPromises(resolver)
        .OrderByDescending(promise => resolver.Resolve<ICurrencyService>().GetCurrency(promise.currencyId) is IUpgradeableCurrency { IsCharacter: true } ? promise.currencyAmount : 0)
        .Select(static promise => promise.currencyId).FirstOrDefault("");
}

namespace Vessick.Presentation;

/// <summary>What a purchase is paid with or is about.</summary>
public enum PurchaseType
{
    None = 0,
    SoftCurrency = 1,
    HardCurrency = 2,
    TimeSkipCurrency = 3,
    IAP = 4,
}

/// <summary>What a purchase with real money promises. The cost's currency is the name of the product.</summary>
public readonly record struct IAPPurchaseRewardDetails(CurrencyAmount RewardAmount, CurrencyAmount CostAmount, int BundleIndex, PurchaseType Type)
{
    public IAPPurchaseRewardDetails(PurchasePreConfirmationAction action)
        : this(action.CurrencyRewardAmount, action.CurrencyCostAmount, action.BundleIndex, action.PurchaseType) { }
}

public static class PurchaseTypes
{
    /// <summary>Whether it is paid with something that the player holds.</summary>
    public static bool HasInGameCost(this PurchaseType type) => type switch
    {
        PurchaseType.None or PurchaseType.IAP => false,
        PurchaseType.SoftCurrency or PurchaseType.HardCurrency or PurchaseType.TimeSkipCurrency => true,
        _ => throw new ArgumentOutOfRangeException(nameof(type), $"{nameof(HasInGameCost)} does not handle {nameof(PurchaseType)}: {type}"),
    };

    /// <summary>The kind of a purchase that is paid in this currency.</summary>
    public static PurchaseType GetPurchaseType(this ICurrencyService currencyService, string costCurrencyId)
    {
        if (string.IsNullOrEmpty(costCurrencyId))
        {
            Log.Error("GetPurchaseType Invalid Purchase Type. Defaulting to None");
            return PurchaseType.None;
        }
        if (currencyService.GetCurrency(costCurrencyId) is not { } currency)
        {
            Log.Error("GetPurchaseType Unable to retrieve currency Id for costCurrency. Defaulting to None");
            return PurchaseType.None;
        }
        return currency.IsHardCurrency() ? PurchaseType.HardCurrency
            : currency.IsSoftCurrency() ? PurchaseType.SoftCurrency
            : currency.IsTimeSkipCurrency() ? PurchaseType.TimeSkipCurrency
            : currency.IsIAPCurrency() ? PurchaseType.IAP
            : PurchaseType.None;
    }
}

namespace Marrowby.Framework.Experimental;

public enum PurchaseLimit
{
    Consumable = 0,
    NonConsumable = 1,
    Unavailable = 2,
}

public enum PurchaseLimitCondition
{
    Unconditional = 0,
    Conditional = 1,
}

/// <summary>Something that the player can buy.</summary>
public interface IPurchasable
{
    bool OneTimePurchase { get; }
    void ApplyPurchase(string source, string subsource, string details, string transactionId);
    void SetPurchased();
    bool IsPurchased();
    bool CanPurchase();
}

public interface IPurchasableEntity : IEntity
{
    IPurchasableEntityData? PurchasableEntityData { get; }

    /// <summary>Whether it is on sale.</summary>
    bool IsAvailable();

    /// <summary>Whether the player may have it, or one more of it.</summary>
    bool IsObtainable();

    void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId);

    /// <summary>Grants what was paid for earlier.</summary>
    void AttemptRedeemPurchase(Action<bool>? onComplete);
}

/// <summary>Something that is bought with real money.</summary>
public interface IInAppPurchasable : IPurchasable
{
    /// <summary>The one name by which a product goes everywhere.</summary>
    string InAppPurchaseId { get; }
}

public interface IInAppPurchasableEntity : IPurchasableEntity, IInAppPurchasable
{
    string GetCostString();
}

public interface IGameCurrencyPurchasableEntity : IPurchasableEntity
{
    double GetCost();
}

public interface IPurchasableEntityData : IEntityData, ISavedDataProvider
{
    bool PurchasableOncePerContentInstance { get; }
    PurchaseLimit PurchaseLimit { get; }
    PurchaseLimitCondition PurchaseLimitCondition { get; }
}

/// <summary>Names a product of the store.</summary>
public interface IInAppPurchasableEntityData_Next : IPurchasableEntityData
{
    string InAppPurchaseId { get; }
    string SKUId { get; }
}

public interface IHardCurrencyBundleEntityData_Patch
{
    CurrencyAmount Reward { get; }
}

/// <summary>A pack of one currency.</summary>
public interface IInAppPurchasableEntityData : IInAppPurchasableEntityData_Next, IHardCurrencyBundleEntityData_Patch
{
    string PresentationId { get; }
}

public interface IPurchasableEntitySavedData : ISavedData
{
    bool Purchased { get; }
    void SetPurchased();
}

public interface IInAppPurchasableEntitySavedData : IPurchasableEntitySavedData;

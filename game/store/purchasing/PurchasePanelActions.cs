/*
 * Carries the facts of a purchase to whoever listens, from the question before buying to success,
 * failure or a lack of currency. A sender fills an action through its Initialize method before
 * dispatching it, as the properties cannot be set from outside. ResetAction clears an action after
 * use, and several do so by calling Initialize with empty values, so a parameter added there needs
 * an empty value too. Nothing here checks amounts, charges the player or grants a reward.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>A purchase waits for the player's yes.</summary>
public abstract class PurchasePreConfirmationAction : BaseAction
{
    /// <summary>
    /// GetType() gives the concrete class even inside this base constructor, so a
    /// CurrencyPurchasePreConfirmationAction lists itself and this base type, and a new subclass is
    /// listed the same way without code of its own.
    /// </summary>
    protected PurchasePreConfirmationAction() => _typesToDispatchAs = [GetType(), typeof(PurchasePreConfirmationAction)];

    public CurrencyAmount CurrencyRewardAmount { get; protected set; }
    public CurrencyAmount CurrencyCostAmount { get; protected set; }
    public int BundleIndex { get; protected set; }
    public PurchaseType PurchaseType { get; protected set; }

    public virtual void Initialize(CurrencyAmount reward, CurrencyAmount cost, int bundleIndex, PurchaseType purchaseType)
    {
        CurrencyRewardAmount = reward;
        CurrencyCostAmount = cost;
        BundleIndex = bundleIndex;
        PurchaseType = purchaseType;
        Log.Warning($"{nameof(PurchasePreConfirmationAction)}{nameof(Initialize)} Purchase Details : "
            + $"Purchase Type '{purchaseType}' Spend '{cost.currencyId}' >> Earn {reward.currencyId}"
            + $"\n - {Describe("reward", reward)}\n - {Describe("cost", cost)}\n - {nameof(bundleIndex)} {bundleIndex} \n - {nameof(purchaseType)} {purchaseType} ");
    }

    public override void ResetAction()
    {
        CurrencyRewardAmount = default;
        CurrencyCostAmount = default;
        BundleIndex = 0;
        PurchaseType = PurchaseType.None;
    }

    /// <summary>
    /// Formats with the invariant culture so that the log reads the same on every device: an amount
    /// of 1.5 is written 1.5, not 1,5, whatever the player's language.
    /// </summary>
    private static string Describe(string name, CurrencyAmount amount) =>
        string.Create(CultureInfo.InvariantCulture, $"{name} currencyId : {amount.currencyId} {name} currencyAmount : {amount.currencyAmount} ");
}

/// <summary>The player wants to buy a currency and has yet to confirm it.</summary>
public class CurrencyPurchasePreConfirmationAction : PurchasePreConfirmationAction
{
    /// <summary>Set by the panel that already asked the player.</summary>
    public bool ShouldIgnoreUIFlowTriggerForInAppPurchase { get; private set; }

    /// <summary>
    /// Goes through the shared Initialize first and then adds the flag. The inherited overload with
    /// four parameters leaves the flag as it was, so use this one when the flag matters.
    /// </summary>
    public void Initialize(CurrencyAmount reward, CurrencyAmount cost, int bundleIndex, PurchaseType purchaseType, bool isNotEnoughCurrencySource)
    {
        Initialize(reward, cost, bundleIndex, purchaseType);
        ShouldIgnoreUIFlowTriggerForInAppPurchase = isNotEnoughCurrencySource;
    }

    public override void ResetAction()
    {
        ShouldIgnoreUIFlowTriggerForInAppPurchase = false;
        base.ResetAction();
    }
}

public class InAppPurchasePreConfirmationAction : PurchasePreConfirmationAction
{
    public string InAppPurchaseItemName { get; private set; } = "";

    /// <summary>
    /// Sets the product name and nothing else. Amounts, bundle index and type come from the
    /// inherited Initialize, and since neither method calls the other, a sender that needs both has
    /// to call both.
    /// </summary>
    public void InitializeIAP(string inAppPurchaseItemName) => InAppPurchaseItemName = inAppPurchaseItemName;
}

/// <summary>A purchase was paid and granted.</summary>
public class CurrencyPurchasedAction : BaseAction
{
    public CurrencyAmount CurrencyRewardAmount { get; private set; }
    public List<CurrencyAmount> CurrencyRewardAmounts { get; private set; } = [];
    public CurrencyAmount CurrencyCostAmount { get; private set; }
    public int BundleIndex { get; private set; }
    public PurchaseType PurchaseType { get; private set; }
    public string IapName { get; private set; } = "";
    public bool ShowPurchaseSuccessPanel { get; private set; }
    public bool IsRedeem { get; private set; }

    /// <summary>
    /// Wraps the one reward in a new list and uses the overload below, so listeners can read
    /// CurrencyRewardAmounts whichever overload was called.
    /// </summary>
    public void Initialize(
        CurrencyAmount reward, CurrencyAmount cost, int bundleIndex, PurchaseType purchaseType, string iapName, bool isRedeem, bool showPurchaseSuccessPanel) =>
        Initialize([reward], cost, bundleIndex, purchaseType, iapName, isRedeem, showPurchaseSuccessPanel);

    public void Initialize(
        List<CurrencyAmount> rewards, CurrencyAmount cost, int bundleIndex, PurchaseType purchaseType, string iapName, bool isRedeem, bool showPurchaseSuccessPanel)
    {
        // The list is kept, not copied, so a sender that changes it afterwards changes what
        // listeners see.
        CurrencyRewardAmounts = rewards;
        // Serves listeners that handle a single reward: a list of 100 coins and 5 gems gives the
        // 100 coins here, and an empty list gives the default amount instead of failing on index
        // 0.
        CurrencyRewardAmount = rewards.Count > 0 ? rewards[0] : default;
        CurrencyCostAmount = cost;
        BundleIndex = bundleIndex;
        PurchaseType = purchaseType;
        IapName = iapName;
        IsRedeem = isRedeem;
        ShowPurchaseSuccessPanel = showPurchaseSuccessPanel;
    }

    /// <summary>
    /// The empty list is a new one that replaces the old, so a list handed in by a sender is let go
    /// and not cleared.
    /// </summary>
    public override void ResetAction() => Initialize([], default, 0, PurchaseType.None, "", false, false);
}

/// <summary>A purchase of currency did not come about.</summary>
public class CurrencyPurchaseFailedAction : BaseAction
{
    public CurrencyAmount CurrencyRewardAmount { get; private set; }
    public CurrencyAmount CurrencyCostAmount { get; private set; }
    public int BundleIndex { get; private set; }
    public PurchaseType PurchaseType { get; private set; }
    public string IapName { get; private set; } = "";
    public string ErrorReason { get; private set; } = "";

    public void Initialize(CurrencyAmount reward, CurrencyAmount cost, int bundleIndex, PurchaseType purchaseType, string iapName, string errorReason)
    {
        CurrencyRewardAmount = reward;
        CurrencyCostAmount = cost;
        BundleIndex = bundleIndex;
        PurchaseType = purchaseType;
        IapName = iapName;
        ErrorReason = errorReason;
    }

    public override void ResetAction() => Initialize(default, default, 0, PurchaseType.None, "", "");
}

/// <summary>The player lacks what something costs.</summary>
public class NotEnoughCurrencyAction : BaseAction
{
    public CurrencyAmount CurrencyAmountNeeded { get; private set; }
    public int BundleIndex { get; private set; }
    public PurchaseType PurchaseType { get; private set; }

    public void Initialize(CurrencyAmount currencyAmountNeeded, int bundleIndex, PurchaseType purchaseType)
    {
        CurrencyAmountNeeded = currencyAmountNeeded;
        BundleIndex = bundleIndex;
        PurchaseType = purchaseType;
    }

    public override void ResetAction() => Initialize(default, 0, PurchaseType.None);
}

/// <summary>The player wants to open a crate and sees first what may be in it.</summary>
public class GachaPreConfirmationAction : BaseAction
{
    public IEntity? GachaEntity { get; private set; }
    public IReadOnlyList<ICurrency>? PotentialRewards { get; private set; }
    public Action? ClaimAction { get; private set; }

    /// <summary>What opening it takes; nothing for a free one.</summary>
    public CurrencyAmount Price { get; private set; }

    /// <summary>
    /// Leaving out the price gives the default amount, which stands for a free crate; ResetAction
    /// relies on this and passes three arguments.
    /// </summary>
    public void Initialize(IEntity? gachaEntity, IReadOnlyList<ICurrency>? potentialRewards, Action? claimAction, CurrencyAmount price = default)
    {
        GachaEntity = gachaEntity;
        PotentialRewards = potentialRewards;
        ClaimAction = claimAction;
        Price = price;
    }

    /// <summary>
    /// Letting go of the entity, the rewards and the callback keeps a used action from holding them
    /// in memory.
    /// </summary>
    public override void ResetAction() => Initialize(null, null, null);
}

/// <summary>The panel of a purchase that was redeemed late has closed.</summary>
public class IapRedeemedAction : BaseAction
{
    public override void ResetAction() { }
}

/// <summary>Tells what a purchase with real money promises, before it is made.</summary>
public class IapPurchaseDetailsInitializedAction : BaseAction
{
    /// <summary>
    /// Holds its own amounts, index and type, so details built from a PurchasePreConfirmationAction
    /// stay as they were when that action is reset.
    /// </summary>
    public IAPPurchaseRewardDetails PurchaseRewardDetails { get; private set; }
    public string PurchasableEntityId { get; private set; } = "";

    public void Initialize(IAPPurchaseRewardDetails purchaseRewardDetails, string purchasableEntityId)
    {
        PurchaseRewardDetails = purchaseRewardDetails;
        PurchasableEntityId = purchasableEntityId;
    }

    public override void ResetAction() => Initialize(default, "");
}

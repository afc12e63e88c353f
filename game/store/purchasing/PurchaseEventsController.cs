namespace Marrowby.Implementation.Experimental;

/// <summary>The steps of a purchase.</summary>
public enum PurchaseState
{
    PurchaseInitiated,
    ProcessPurchase,
    PurchaseSuccess,
    PurchaseFailed,
    PurchaseTimeout,
    ConfirmPendingPurchase,
    ClaimRewards,
    RewardsClaimed,
    SetPurchased,
}

public readonly record struct PurchaseEvent(string iapName, PurchaseState purchaseState)
{
    public override string ToString() => $"[{nameof(PurchaseEvent)}] name = {iapName}, state: {purchaseState}";
}

/// <summary>The trail of this run's purchases, for whoever has to find out what became of one.</summary>
public class PurchaseEventsController : PersistentSingleton<PurchaseEventsController>
{
    private readonly List<PurchaseEvent> purchaseEvents = [];

    public IReadOnlyList<PurchaseEvent> PurchaseEvents => purchaseEvents;

    public static void Record(string iapName, PurchaseState state) => Instance?.AddPurchaseEvent(new PurchaseEvent(iapName, state));

    public void AddPurchaseEvent(PurchaseEvent purchaseEvent) => purchaseEvents.Add(purchaseEvent);
}

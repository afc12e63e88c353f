/*
 * Holds the design data of things that can be bought, and the saved flag that tells whether one
 * was. The data object acts as a factory: given an instance id, it creates the live entity and the
 * saved record, so that both are made for the same instance. The pack that is sold for real money
 * overrides both steps with its own types. Its saved record differs from the general one in a
 * single answer, which Deserialize asks for when the save held nothing.
 */
namespace Marrowby.Implementation.Experimental
{
    /// <summary>What the designers say about anything that can be bought.</summary>
    public abstract class PurchasableEntityData : IPurchasableEntityData
    {
        [Stored] private string _id = "";
        [Stored, GuidReference(typeof(ITagData))] private string[] _tagIds = [];
        [Stored] protected PurchaseLimit _purchaseLimit;
        [Stored] private PurchaseLimitCondition _purchaseLimitCondition;
        [Stored] private bool _isContentSpecific;
        [Stored] private bool _purchasableOncePerContentInstance;

        public string id => _id;
        public string[] tagIds => _tagIds;
        public bool isContentSpecific => _isContentSpecific;
        public bool PurchasableOncePerContentInstance => _purchasableOncePerContentInstance;
        public PurchaseLimit PurchaseLimit => _purchaseLimit;
        public PurchaseLimitCondition PurchaseLimitCondition => _purchaseLimitCondition;

        public abstract IEntity CreateEntity(string instanceId);

        /// <summary>
        /// A derived type that needs its own saved record overrides this; otherwise the plain
        /// purchased flag is used.
        /// </summary>
        public virtual ISavedData CreateSavedData(string instanceId) => new PurchasableEntitySavedData(instanceId);
    }

    /// <summary>A pack that is sold for real money.</summary>
    [Record]
    public class InAppPurchasableEntityData : PurchasableEntityData, IInAppPurchasableEntityData
    {
        [Stored] private string _presentationalId = "";
        [Stored] private CurrencyAmount _reward;
        [Stored] private string _inAppPurchaseId = "";

        public string PresentationId => _presentationalId;
        public CurrencyAmount Reward => _reward;
        public string InAppPurchaseId => _inAppPurchaseId;
        /// <summary>
        /// Reads the same stored field as InAppPurchaseId, so the two cannot differ.
        /// </summary>
        public string SKUId => _inAppPurchaseId;

        /// <summary>
        /// Both arguments are strings, so the order matters: the instance's id first, then the id
        /// of this data.
        /// </summary>
        public override IEntity CreateEntity(string instanceId) => new InAppPurchasableEntity(instanceId, id);

        public override ISavedData CreateSavedData(string instanceId) => new InAppPurchasableEntitySavedData(instanceId);
    }

    /// <summary>Whether something was bought.</summary>
    [Record]
    public class PurchasableEntitySavedData : BaseSavedData, IPurchasableEntitySavedData
    {
        [Stored] private bool _purchased;

        public PurchasableEntitySavedData() { }

        public PurchasableEntitySavedData(string savedId) : base(savedId) { }

        public bool Purchased => _purchased;

        protected virtual bool IsStoredWhenNew => true;

        public void SetPurchased()
        {
            // The flag is set before Save, so that the new value is there to be written. The trail
            // then gets the saved id in the place of the product name.
            _purchased = true;
            Save();
            PurchaseEventsController.Record(savedId, PurchaseState.SetPurchased);
        }

        public override void Reset()
        {
            _purchased = false;
            base.Reset();
        }

        /// <summary>
        /// The result tells only whether a record was found, not whether Reset ran. For a new plain
        /// record the base gives false, IsStoredWhenNew is true, Reset runs and false is returned.
        /// For a new pack Reset is skipped, and the result is false as well.
        /// </summary>
        public override bool Deserialize(out ISavedData savedData)
        {
            var found = base.Deserialize(out savedData);
            if (!found && IsStoredWhenNew)
                Reset();
            return found;
        }
    }

    /// <summary>A pack that was never bought leaves no trace.</summary>
    [Record]
    public class InAppPurchasableEntitySavedData : PurchasableEntitySavedData, IInAppPurchasableEntitySavedData
    {
        public InAppPurchasableEntitySavedData() { }

        public InAppPurchasableEntitySavedData(string savedId) : base(savedId) { }

        protected override bool IsStoredWhenNew => false;
    }
}

namespace Vessick.Balancing
{
    [Record]
    public class InAppPurchasableEntityDataAsset : RecordAsset<InAppPurchasableEntityData>;
}

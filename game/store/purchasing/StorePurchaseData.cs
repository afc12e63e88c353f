namespace Vessick.Balancing;

public interface IIapStorePurchaseData : IStorePurchaseData
{
    /// <summary>The product's name in the shop's catalogue.</summary>
    string IapName { get; }

    CurrencyAmount Reward { get; }
}

/// <summary>What the designers say about an entry of the store.</summary>
public abstract class StorePurchaseData : IStorePurchaseData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(ITagData))] private string[] _tagIds = [];
    [Stored] private bool _isContentSpecific;
    [Stored] private bool _purchasableOncePerContentInstance;

    public string id => _id;
    public string[] tagIds => _tagIds;
    public bool isContentSpecific => _isContentSpecific;
    public bool PurchasableOncePerContentInstance => _purchasableOncePerContentInstance;

    public abstract IEntity CreateEntity(string instanceId);
}

/// <summary>An entry that is sold for real money.</summary>
[Record]
public class IapStorePurchaseData : StorePurchaseData, IIapStorePurchaseData
{
    [Stored] private string _iapName = "";
    [Stored] private CurrencyAmount _reward;

    public string IapName => _iapName;
    public CurrencyAmount Reward => _reward;

    public override IEntity CreateEntity(string instanceId) => new IapStorePurchase(instanceId, id);
}

[Record]
public class IapStoreEntryDataAsset : RecordAsset<IapStorePurchaseData>;

namespace Vessick.Balancing;

public interface IIapStorePurchaseData : IEntityData
{
    /// <summary>The product's name in the shop's catalogue.</summary>
    string IapName { get; }

    CurrencyAmount Reward { get; }
}

/// <summary>What the designers say about an entry of the store.</summary>
public abstract class StorePurchaseData : IEntityData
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

/// <summary>An entry that is sold for real money. The entity that sells it is the store's to make.</summary>
public abstract class IapStorePurchaseData : StorePurchaseData, IIapStorePurchaseData
{
    [Stored] private string _iapName = "";
    [Stored] private CurrencyAmount _reward;

    public string IapName => _iapName;
    public CurrencyAmount Reward => _reward;
}

namespace Plovent.Implementation;

/// <summary>What the designers say about a currency.</summary>
[Record]
public class CurrencyData : ICurrencyData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IRarityData))] private string? _rarityId = "";
    [Stored, GuidReference(typeof(ITagData))] private string[] _tagIds = [];
    [Stored] private bool _isContentSpecific = true;
    [Stored] private double _customExchangeValue;

    public CurrencyData()
    {
    }

    public CurrencyData(string id, string? rarityId = null, string[]? tagIds = null, bool isContentSpecific = true, double customExchangeValue = 0)
    {
        _id = id;
        _rarityId = rarityId;
        _tagIds = tagIds ?? [];
        _isContentSpecific = isContentSpecific;
        _customExchangeValue = customExchangeValue;
    }

    public string id => _id;
    public string rarityId => _rarityId ?? "";
    public string[] tagIds => _tagIds;
    public bool isContentSpecific => _isContentSpecific;

    /// <summary>What one unit is worth; the rarity's default counts when this is 0 or less.</summary>
    public double customExchangeValue => _customExchangeValue;

    public virtual IEntity CreateEntity(string instanceId) => new Currency(instanceId, _id);

    public virtual ISavedData CreateSavedData(string savedId) => new CurrencySavedData(savedId);
}

[Record]
public class CurrencyDataAsset : RecordAsset<CurrencyData>;

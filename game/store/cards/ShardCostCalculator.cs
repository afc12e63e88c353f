namespace Vessick.Presentation;

/// <summary>What the cards of one tag cost.</summary>
[Record]
public class ShardCostCalculatorData
{
    [Stored, GuidReference(typeof(ITagData))] private string _shardId = "";
    [Stored] private int _baseCost;
    [Stored] private int _incrementPerPurchase;

    public string ShardId => _shardId;

    public int GetCost(int purchaseCount) => _baseCost + purchaseCount * _incrementPerPurchase;
}

/// <summary>A card costs more with every copy that was bought since its hand was dealt.</summary>
[Record]
public class ShardCostCalculator : DataAsset
{
    [Stored] private ShardCostCalculatorData[] _data = [];

    public ShardCostCalculatorData? GetShardCostCalculatorData(ICurrency currency) => Array.Find(_data, data => currency.CurrencyHasTag(data.ShardId));

    public int GetCost(ICurrency currency, int purchaseCount)
    {
        var data = GetShardCostCalculatorData(currency);
        if (data is null)
            Log.Warning("Cannot find appropriate shard cost data for " + currency.staticDataId);
        return data?.GetCost(purchaseCount) ?? 0;
    }
}

/// <summary>Which cards a shop deals, how many and how often.</summary>
[Record]
public class PurchaseableUpgradeableCurrencyData : DataAsset, ICheckedData
{
    public const string WeaponTag = "shrd_tag_battle_weapon";

    [Stored, GuidReference(typeof(ITagData))] public string[] allowedUpgradeableCurrencyTagIDs = [];

    /// <summary>Less than a day: the timer's text has no days.</summary>
    [Stored] public float maxTimeSecondsTillRefresh;

    [Stored] public int maxNumCurrenciesToPurchase;

    public IEnumerable<string> FindFaults() => allowedUpgradeableCurrencyTagIDs.Length > 1 && allowedUpgradeableCurrencyTagIDs.Contains(WeaponTag)
        ? ["Weapon currency store logic is handled differently from others so they should never be grouped with others."]
        : [];
}

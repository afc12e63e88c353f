namespace Plovent.Implementation;

/// <summary>What the designers say about a content: its stages in play order and what a new player starts with.</summary>
[Record]
public class ContentData : IContentData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IStageData))] private string[] _stageIds = [];
    [Stored] private CurrencyAmount[] _initialCurrencyAmounts = [];

    public ContentData() { }

    public ContentData(string id, string[] stageIds, CurrencyAmount[]? initialCurrencyAmounts = null)
    {
        _id = id;
        _stageIds = stageIds;
        _initialCurrencyAmounts = initialCurrencyAmounts ?? [];
    }

    public string id => _id;
    public string[] stageIds => _stageIds;
    public CurrencyAmount[] initialCurrencyAmounts => _initialCurrencyAmounts;
    public bool isContentSpecific => true;

    public virtual IEntity CreateEntity(string instanceId) => new Content(instanceId, _id);
    public virtual ISavedData CreateSavedData(string savedId) => new ContentSavedData(savedId);
}

/// <summary>A content with the features that every tower has: collectors, the exchange, a timed crate, trades and the adverts' boost.</summary>
public abstract class FeaturedContentData : ContentData, IStandardContentData
{
    [Stored, GuidReference(typeof(ICollectorEntityData))] private string[] _collectorEntityIds = [];
    [Stored, GuidReference(typeof(IExchangeRateMultiplierData))] private string _softCurrencyMissingResourcesMultiplierId = "";
    [Stored, GuidReference(typeof(IExchangeRateMultiplierData))] private string _upgradeableCurrencyMissingResourcesMultiplierId = "";
    [Stored, GuidReference(typeof(ITimedRewardData))] private string _timerTrunkId = "";
    [Stored, GuidReference(typeof(ITradeData))] private string[] _tradeDataIds = [];
    [Stored] private float _tradeCooldownDuration;
    [Stored, GuidReference(typeof(ITimedBoostData))] private string _videoAdBoostId = "";

    protected FeaturedContentData() { }

    protected FeaturedContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] collectorEntityIds,
        string softCurrencyMissingResourcesMultiplierId, string upgradeableCurrencyMissingResourcesMultiplierId,
        string timerTrunkId, string[] tradeDataIds, float tradeCooldownDuration, string videoAdBoostId)
        : base(id, stageIds, initialCurrencyAmounts)
    {
        _collectorEntityIds = collectorEntityIds;
        _softCurrencyMissingResourcesMultiplierId = softCurrencyMissingResourcesMultiplierId;
        _upgradeableCurrencyMissingResourcesMultiplierId = upgradeableCurrencyMissingResourcesMultiplierId;
        _timerTrunkId = timerTrunkId;
        _tradeDataIds = tradeDataIds;
        _tradeCooldownDuration = tradeCooldownDuration;
        _videoAdBoostId = videoAdBoostId;
    }

    public string[] collectorEntityIds => _collectorEntityIds;
    public string softCurrencyMissingResourcesMultiplierId => _softCurrencyMissingResourcesMultiplierId;
    public string upgradeableCurrencyMissingResourcesMultiplierId => _upgradeableCurrencyMissingResourcesMultiplierId;
    public string timerTrunkId => _timerTrunkId;
    public string[] tradeDataIds => _tradeDataIds;
    public long tradeCooldownDuration => TimerUtil.SecondsToMilliseconds(_tradeCooldownDuration);
    public string videoAdBoostId => _videoAdBoostId;

    public override ISavedData CreateSavedData(string savedId) => new StandardContentSavedData(savedId);
}

/// <summary>The main game's content.</summary>
[Record]
public class StandardContentData : FeaturedContentData
{
    [Stored] private double _ascensionPower;

    public StandardContentData() { }

    public StandardContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] collectorEntityIds,
        string softCurrencyMissingResourcesMultiplierId, string upgradeableCurrencyMissingResourcesMultiplierId,
        string timerTrunkId, string[] tradeDataIds, float tradeCooldownDuration, double ascensionPower, string videoAdBoostId)
        : base(id, stageIds, initialCurrencyAmounts, collectorEntityIds, softCurrencyMissingResourcesMultiplierId,
            upgradeableCurrencyMissingResourcesMultiplierId, timerTrunkId, tradeDataIds, tradeCooldownDuration, videoAdBoostId) =>
        _ascensionPower = ascensionPower;

    public double ascensionPower => _ascensionPower;

    public override IEntity CreateEntity(string instanceId) => new StandardContent(instanceId, id);
}

[Record]
public class ContentDataAsset : RecordAsset<ContentData>, IContentDataAsset
{
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

[Record]
public class StandardContentDataAsset : RecordAsset<StandardContentData>, IContentDataAsset
{
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

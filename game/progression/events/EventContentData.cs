/*
 * Describes a live event as data and makes the runtime entities from it. EventContentData adds
 * milestone ids to the common content data, and StandardEventContentData adds collectors, trades,
 * multipliers, a timed reward and a boost. Both refer to other data by id only. The two asset
 * classes wrap these records and expose them through the general content interface.
 */
namespace Plovent.Implementation;

/// <summary>The tower of a live event, with its milestones in order.</summary>
[Record]
public class EventContentData : ContentData, IEventContentData
{
    /// <summary>
    /// Holds ids, and the attribute names the type they must refer to. The array is neither copied
    /// on the way in nor on the way out, so a change made through the property changes this data.
    /// </summary>
    [Stored, GuidReference(typeof(IMilestoneData))] private string[] _milestoneDataIds = [];

    public EventContentData() { }

    public EventContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] milestoneDataIds)
        : base(id, stageIds, initialCurrencyAmounts) => _milestoneDataIds = milestoneDataIds;

    public string[] milestoneDataIds => _milestoneDataIds;

    /// <summary>
    /// The new entity gets two ids: instanceId for itself and id for the data it was made from.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new EventContent(instanceId, id);
}

/// <summary>The same with the features that the main game has.</summary>
[Record]
public class StandardEventContentData : EventContentData, IStandardEventContentData
{
    [Stored, GuidReference(typeof(IExchangeRateMultiplierData))] private string _softCurrencyMissingResourcesMultiplierId = "";
    [Stored, GuidReference(typeof(IExchangeRateMultiplierData))] private string _upgradeableCurrencyMissingResourcesMultiplierId = "";
    [Stored, GuidReference(typeof(ICollectorEntityData))] private string[] _collectorEntityIds = [];
    [Stored, GuidReference(typeof(ITimedRewardData))] private string _timerTrunkId = "";
    [Stored, GuidReference(typeof(ITradeData))] private string[] _tradeDataIds = [];
    /// <summary>
    /// Kept in seconds, while the property of the same name gives milliseconds.
    /// </summary>
    [Stored] private float _tradeCooldownDuration;
    [Stored, GuidReference(typeof(ITimedBoostData))] private string _videoAdBoostId = "";

    public StandardEventContentData() { }

    /// <summary>
    /// Many parameters here are plain strings or string arrays, so the compiler won't notice two
    /// that are swapped; the soft currency multiplier comes before the upgradeable one.
    /// </summary>
    public StandardEventContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] milestoneDataIds,
        string[] collectorEntityIds, string softCurrencyMissingResourcesMultiplierId, string upgradeableCurrencyMissingResourcesMultiplierId,
        float tradeCooldownDuration, string timerTrunkId, string[] tradeDataIds, string videoAdBoostId)
        : base(id, stageIds, initialCurrencyAmounts, milestoneDataIds)
    {
        _collectorEntityIds = collectorEntityIds;
        _softCurrencyMissingResourcesMultiplierId = softCurrencyMissingResourcesMultiplierId;
        _upgradeableCurrencyMissingResourcesMultiplierId = upgradeableCurrencyMissingResourcesMultiplierId;
        _tradeCooldownDuration = tradeCooldownDuration;
        _timerTrunkId = timerTrunkId;
        _tradeDataIds = tradeDataIds;
        _videoAdBoostId = videoAdBoostId;
    }

    public string[] collectorEntityIds => _collectorEntityIds;
    public string softCurrencyMissingResourcesMultiplierId => _softCurrencyMissingResourcesMultiplierId;
    public string upgradeableCurrencyMissingResourcesMultiplierId => _upgradeableCurrencyMissingResourcesMultiplierId;
    public string timerTrunkId => _timerTrunkId;
    public string[] tradeDataIds => _tradeDataIds;
    /// <summary>
    /// Converted at each read: 2.5 stored seconds come out as 2500.
    /// </summary>
    public long tradeCooldownDuration => TimerUtil.SecondsToMilliseconds(_tradeCooldownDuration);
    public string videoAdBoostId => _videoAdBoostId;

    /// <summary>
    /// Replaces the base version, so standard data yields a StandardEventContent even when called
    /// through an EventContentData reference.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new StandardEventContent(instanceId, id);
    public override ISavedData CreateSavedData(string savedId) => new StandardContentSavedData(savedId);
}

[Record]
public class EventContentDataAsset : RecordAsset<EventContentData>, IContentDataAsset
{
    /// <summary>
    /// Explicit, so it is reached only through the interface; it passes on the typed data as
    /// IContentData.
    /// </summary>
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

/// <summary>
/// Repeats the mapping above because it derives from a different RecordAsset type, not from
/// EventContentDataAsset.
/// </summary>
[Record]
public class StandardEventContentDataAsset : RecordAsset<StandardEventContentData>, IContentDataAsset
{
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

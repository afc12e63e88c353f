/*
 * Describes the content of live events as stored data and creates the matching entity from it. The
 * plain and the featured kind each hold their own milestone list because they derive from
 * different bases. The asset classes wrap one record each and offer it as IContentData.
 */
namespace Plovent.Implementation;

/// <summary>The tower of a live event, with its milestones in order.</summary>
[Record]
public class EventContentData : ContentData, IEventContentData
{
    [Stored, GuidReference(typeof(IMilestoneData))] private string[] _milestoneDataIds = [];

    public EventContentData() { }

    public EventContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] milestoneDataIds)
        : base(id, stageIds, initialCurrencyAmounts) => _milestoneDataIds = milestoneDataIds;

    public string[] milestoneDataIds => _milestoneDataIds;

    /// <summary>
    /// The instance id names the run and finds its settings; the id of this record is passed along
    /// so that the entity can find its static data again.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new EventContent(instanceId, id);
}

/// <summary>The same with the features that the main game has.</summary>
[Record]
public class StandardEventContentData : FeaturedContentData, IStandardEventContentData
{
    [Stored, GuidReference(typeof(IMilestoneData))] private string[] _milestoneDataIds = [];

    public StandardEventContentData() { }

    /// <summary>
    /// The base takes the trade cooldown after the trade ids, not before the timer trunk as here.
    /// Several neighbours are plain strings, so a swapped pair would still compile.
    /// </summary>
    public StandardEventContentData(string id, string[] stageIds, CurrencyAmount[] initialCurrencyAmounts, string[] milestoneDataIds,
        string[] collectorEntityIds, string softCurrencyMissingResourcesMultiplierId, string upgradeableCurrencyMissingResourcesMultiplierId,
        float tradeCooldownDuration, string timerTrunkId, string[] tradeDataIds, string videoAdBoostId)
        : base(id, stageIds, initialCurrencyAmounts, collectorEntityIds, softCurrencyMissingResourcesMultiplierId,
            upgradeableCurrencyMissingResourcesMultiplierId, timerTrunkId, tradeDataIds, tradeCooldownDuration, videoAdBoostId) =>
        _milestoneDataIds = milestoneDataIds;

    public string[] milestoneDataIds => _milestoneDataIds;

    /// <summary>
    /// The entity type has to match this record, as StandardEventContent resolves
    /// IStandardEventContentData by this id.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new StandardEventContent(instanceId, id);
}

[Record]
public class EventContentDataAsset : RecordAsset<EventContentData>, IContentDataAsset
{
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

[Record]
public class StandardEventContentDataAsset : RecordAsset<StandardEventContentData>, IContentDataAsset
{
    IContentData IGuidReferenceableAsset<IContentData>.data => data;
}

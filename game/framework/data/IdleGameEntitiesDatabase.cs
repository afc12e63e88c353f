/*
 * Gathers the records of many kinds of data asset into one flat array. Assets are stored in one
 * array per kind, typed only as DataAsset; reading staticData asks for each array under the
 * interface its records should have and joins the results behind the content's own record. Nothing
 * is cached, so every read gathers again from the stored fields. A new kind of record needs both a
 * field and a line in the getter, since a field without that line would never show up in the
 * result.
 */
namespace Marrowby.Systems;

/// <summary>All records of one content, or those that every content shares.</summary>
[Record]
public class IdleGameEntitiesDatabase : SimpleDatabase
{
    /// <summary>
    /// Stays null in a database that has no content of its own; staticData then leaves the content
    /// record out.
    /// </summary>
    [Stored] protected DataAsset? _contentData;
    /// <summary>
    /// Like the arrays after it, starts empty and may hold null entries. The element type does not
    /// tell which records belong here; that is settled by the interface named in staticData.
    /// </summary>
    [Stored] protected DataAsset?[] _stageData = [];
    [Stored] protected DataAsset?[] _generatorEntityData = [];
    [Stored] protected DataAsset?[] _generatorData = [];
    [Stored] protected DataAsset?[] _generatorBalanceData = [];
    [Stored] protected DataAsset?[] _collectorEntityData = [];
    [Stored] protected DataAsset?[] _collectorData = [];
    [Stored] protected DataAsset?[] _collectorBalanceData = [];
    [Stored] protected DataAsset?[] _currencyData = [];
    [Stored] protected DataAsset?[] _upgradeableCurrencyData = [];
    [Stored] protected DataAsset?[] _generatorUnitTargetSequenceData = [];
    [Stored] protected DataAsset?[] _generatorUnitTargetData = [];
    [Stored] protected DataAsset?[] _ascensionRewardData = [];
    [Stored] protected DataAsset?[] _currencyRewardData = [];
    [Stored] protected DataAsset?[] _gachaRewardData = [];
    [Stored] protected DataAsset?[] _timedRewardData = [];
    [Stored] protected DataAsset?[] _goalData = [];
    [Stored] protected DataAsset?[] _modifierGroupData = [];
    [Stored] protected DataAsset?[] _modifierFormulaData = [];
    [Stored] protected DataAsset?[] _boostData = [];
    [Stored] protected DataAsset?[] _tagData = [];
    [Stored] protected DataAsset?[] _exchangeRateMultiplierData = [];
    [Stored] protected DataAsset?[] _timedTrackData = [];
    [Stored] protected DataAsset?[] _tradeData = [];
    [Stored] protected DataAsset?[] _trackData = [];
    [Stored] protected DataAsset?[] _milestoneData = [];
    [Stored] protected DataAsset?[] _eventSettingsData = [];

    /// <summary>
    /// Null both when no asset is set and when the asset is of another type, so a wrong asset in
    /// _contentData raises no error here: its record is just left out of staticData.
    /// </summary>
    public IContentDataAsset? contentDataAsset => _contentData as IContentDataAsset;

    /// <summary>
    /// Each read builds a new list and a new array. A caller that needs the records repeatedly
    /// should keep the result, and changing that array does not alter the database's own fields.
    /// </summary>
    public override IStaticData[] staticData
    {
        get
        {
            var records = new List<IStaticData>();
            // The content's record, if there is one, takes the first place; without it the result
            // begins with whatever the arrays yield.
            if (contentDataAsset is { } content)
                records.Add(content.data);
            // The order of these calls sets the order of the result, not the order of the fields:
            // _stageData is the first array declared but the fourth one fetched, after tags,
            // exchange rate multipliers and trades.
            records.AddRange(FetchStaticData<ITagData>(_tagData));
            records.AddRange(FetchStaticData<IExchangeRateMultiplierData>(_exchangeRateMultiplierData));
            records.AddRange(FetchStaticData<ITradeData>(_tradeData));
            records.AddRange(FetchStaticData<IStageData>(_stageData));
            records.AddRange(FetchStaticData<IModifierGroupData>(_modifierGroupData));
            records.AddRange(FetchStaticData<IModifierFormulaData>(_modifierFormulaData));
            records.AddRange(FetchStaticData<IGeneratorEntityData>(_generatorEntityData));
            records.AddRange(FetchStaticData<IGeneratorData>(_generatorData));
            records.AddRange(FetchStaticData<IGeneratorBalanceData>(_generatorBalanceData));
            records.AddRange(FetchStaticData<ICollectorEntityData>(_collectorEntityData));
            records.AddRange(FetchStaticData<ICollectorData>(_collectorData));
            records.AddRange(FetchStaticData<ICollectorBalanceData>(_collectorBalanceData));
            records.AddRange(FetchStaticData<ICurrencyData>(_currencyData));
            records.AddRange(FetchStaticData<IUpgradeableCurrencyData>(_upgradeableCurrencyData));
            records.AddRange(FetchStaticData<IGeneratorUnitTargetSequenceData>(_generatorUnitTargetSequenceData));
            records.AddRange(FetchStaticData<IGeneratorUnitTargetData>(_generatorUnitTargetData));
            // Asked for under the general IRewardData, whereas gacha, timed and ascension rewards
            // each have an array and an interface of their own.
            records.AddRange(FetchStaticData<IRewardData>(_currencyRewardData));
            records.AddRange(FetchStaticData<IGachaRewardData>(_gachaRewardData));
            records.AddRange(FetchStaticData<ITimedRewardData>(_timedRewardData));
            records.AddRange(FetchStaticData<IGoalData>(_goalData));
            records.AddRange(FetchStaticData<IAscensionRewardData>(_ascensionRewardData));
            records.AddRange(FetchStaticData<IBoostData>(_boostData));
            records.AddRange(FetchStaticData<ITimedTrackData>(_timedTrackData));
            records.AddRange(FetchStaticData<ITrackData>(_trackData));
            records.AddRange(FetchStaticData<IMilestoneData>(_milestoneData));
            records.AddRange(FetchStaticData<IEventSettingsData>(_eventSettingsData));
            return [.. records];
        }
    }
}

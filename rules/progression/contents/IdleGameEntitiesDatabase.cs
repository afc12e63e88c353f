namespace Marrowby.Systems;

/// <summary>All records of one content, or those that every content shares.</summary>
[Record]
public class IdleGameEntitiesDatabase : SimpleDatabase, IFolderDatabase
{
    [Stored] protected DataAsset? _contentData;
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

    public IContentDataAsset? contentDataAsset => _contentData as IContentDataAsset;

    public override IStaticData[] staticData
    {
        get
        {
            var records = new List<IStaticData>();
            if (contentDataAsset is { } content)
                records.Add(content.data);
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

    public void Gather(IReadOnlyList<object> records)
    {
        var assets = records.OfType<DataAsset>().Where(asset => asset is not SimpleDatabase).ToList();
        Sort(assets);
        foreach (var asset in assets)
            PloventLog.LogException(new DataException($"\"{asset.Name}\" lies in the folder of {Name}, which has no place for a {asset.GetType().Name}."));
    }

    /// <summary>Each asset goes to the first list that takes it: a special kind comes before the general one.</summary>
    protected virtual void Sort(List<DataAsset> assets)
    {
        _contentData ??= assets.Find(asset => asset is IContentDataAsset);
        assets.Remove(_contentData!);
        Take<ITagData>(assets, ref _tagData);
        Take<IExchangeRateMultiplierData>(assets, ref _exchangeRateMultiplierData);
        Take<ITradeData>(assets, ref _tradeData);
        Take<IStageData>(assets, ref _stageData);
        Take<IModifierGroupData>(assets, ref _modifierGroupData);
        Take<IModifierFormulaData>(assets, ref _modifierFormulaData);
        Take<IGeneratorEntityData>(assets, ref _generatorEntityData);
        Take<IGeneratorData>(assets, ref _generatorData);
        Take<IGeneratorBalanceData>(assets, ref _generatorBalanceData);
        Take<ICollectorEntityData>(assets, ref _collectorEntityData);
        Take<ICollectorData>(assets, ref _collectorData);
        Take<ICollectorBalanceData>(assets, ref _collectorBalanceData);
        Take<IUpgradeableCurrencyData>(assets, ref _upgradeableCurrencyData);
        Take<ICurrencyData>(assets, ref _currencyData);
        Take<IGeneratorUnitTargetSequenceData>(assets, ref _generatorUnitTargetSequenceData);
        Take<IGeneratorUnitTargetData>(assets, ref _generatorUnitTargetData);
        Take<IGachaRewardData>(assets, ref _gachaRewardData);
        Take<ITimedRewardData>(assets, ref _timedRewardData);
        Take<IAscensionRewardData>(assets, ref _ascensionRewardData);
        Take<IRewardData>(assets, ref _currencyRewardData);
        Take<IGoalData>(assets, ref _goalData);
        Take<IBoostData>(assets, ref _boostData);
        Take<ITimedTrackData>(assets, ref _timedTrackData);
        Take<ITrackData>(assets, ref _trackData);
        Take<IMilestoneData>(assets, ref _milestoneData);
        Take<IEventSettingsData>(assets, ref _eventSettingsData);
    }

    protected static void Take<TData>(List<DataAsset> assets, ref DataAsset?[] taken) where TData : IStaticData
    {
        taken = [.. taken.Union(assets.Where(asset => asset is IGuidReferenceableAsset<TData>))];
        assets.RemoveAll(asset => asset is IGuidReferenceableAsset<TData>);
    }
}

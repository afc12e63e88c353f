/*
 * Adds four groups of store records to the inherited ones: Sort picks them from a mixed list by
 * interface, and staticData returns them after the base records, filtered to static data.
 */
namespace Vessick.Balancing;

/// <summary>All records of the main game or of one live event, with what the store offers there.</summary>
[Record]
public class GameEntitiesDatabase : IdleGameEntitiesDatabase
{
    [Stored] private DataAsset?[] _upgradeableCurrencyPoolData = [];
    [Stored] private DataAsset?[] _offerConditionData = [];
    [Stored] private DataAsset?[] _offerData = [];
    [Stored] private DataAsset?[] _inAppPurchasableEntityData = [];

    public override IStaticData[] staticData =>
    [
        .. base.staticData,
        .. FetchStaticData<IUpgradeableCurrencyPoolData>(_upgradeableCurrencyPoolData),
        .. FetchStaticData<IStaticData>(_offerConditionData),
        .. FetchStaticData<IStaticData>(_offerData),
        .. FetchStaticData<IStaticData>(_inAppPurchasableEntityData),
    ];

    protected override void Sort(List<DataAsset> assets)
    {
        base.Sort(assets);
        Take<IUpgradeableCurrencyPoolData>(assets, ref _upgradeableCurrencyPoolData);
        Take<IOfferConditionData>(assets, ref _offerConditionData);
        Take<IOfferData>(assets, ref _offerData);
        Take<IInAppPurchasableEntityData>(assets, ref _inAppPurchasableEntityData);
        // A second interface goes into the same field, so both calls work on one array, which
        // staticData reads as plain IStaticData.
        Take<IIapStorePurchaseData>(assets, ref _inAppPurchasableEntityData);
    }
}

/*
 * Gives each kind of goal data a named, non-generic asset class by closing RecordAsset over it.
 * The classes have no bodies, so their behaviour comes wholly from that base and the data type. A
 * new kind of goal data that is to be kept as an asset needs its own line here.
 */
namespace Plovent.Implementation;

// The data assets of the goals, one for each kind.
[Record] public class AutomateGeneratorsGoalDataAsset : RecordAsset<AutomateGeneratorsGoalData>;
[Record] public class AutomateGeneratorTypeGoalDataAsset : RecordAsset<AutomateGeneratorTypeGoalData>;
[Record] public class BuyGeneratorTypeGoalDataAsset : RecordAsset<BuyGeneratorTypeGoalData>;
[Record] public class CollectFromGeneratorTypeGoalDataAsset : RecordAsset<CollectFromGeneratorTypeGoalData>;
[Record] public class CollectFromCollectorTypeGoalDataAsset : RecordAsset<CollectFromCollectorTypeGoalData>;
[Record] public class GetTotalGeneratorUnitsGoalDataAsset : RecordAsset<GetTotalGeneratorUnitsGoalData>;
[Record] public class GetGeneratorUnitsForAllGeneratorsGoalDataAsset : RecordAsset<GetGeneratorUnitsForAllGeneratorsGoalData>;
/// <summary>
/// The name differs from the next one by a single word, as do their data types. Check the type
/// argument against the class name when copying a line, since a wrong pairing can still compile.
/// </summary>
[Record] public class GetGeneratorUnitsForGeneratorTypeGoalDataAsset : RecordAsset<GetGeneratorUnitsForGeneratorTypeGoalData>;
[Record] public class GetGeneratorUnitsForGeneratorsGoalDataAsset : RecordAsset<GetGeneratorUnitsForGeneratorsGoalData>;
[Record] public class HitGeneratorUnitTargetsGoalDataAsset : RecordAsset<HitGeneratorUnitTargetsGoalData>;
[Record] public class CollectCurrencyTypeGoalDataAsset : RecordAsset<CollectCurrencyTypeGoalData>;
[Record] public class SpendCurrencyTypeGoalDataAsset : RecordAsset<SpendCurrencyTypeGoalData>;
/// <summary>
/// Derives straight from RecordAsset, as its neighbours do, so a type test for
/// CollectCurrencyTypeGoalDataAsset does not match it.
/// </summary>
[Record] public class DynamicCollectCurrencyTypeGoalDataAsset : RecordAsset<DynamicCollectCurrencyTypeGoalData>;
[Record] public class CollectUpgradeableCurrencyTypeGoalDataAsset : RecordAsset<CollectUpgradeableCurrencyTypeGoalData>;
[Record] public class GetUpgradesForCurrencyTypeGoalDataAsset : RecordAsset<GetUpgradesForCurrencyTypeGoalData>;
/// <summary>
/// The variants with tags are types of their own too; code that handles the CurrencyType assets
/// does not cover them.
/// </summary>
[Record] public class CollectCurrenciesWithTagsGoalDataAsset : RecordAsset<CollectCurrenciesWithTagsGoalData>;
[Record] public class SpendCurrenciesWithTagsGoalDataAsset : RecordAsset<SpendCurrenciesWithTagsGoalData>;
[Record] public class DynamicCollectCurrenciesWithTagsGoalDataAsset : RecordAsset<DynamicCollectCurrenciesWithTagsGoalData>;
[Record] public class UpgradeCurrenciesWithTagsGoalDataAsset : RecordAsset<UpgradeCurrenciesWithTagsGoalData>;
[Record] public class UpgradeAnyCurrencyGoalDataAsset : RecordAsset<UpgradeAnyCurrencyGoalData>;
[Record] public class MakeAnyTradeGoalDataAsset : RecordAsset<MakeAnyTradeGoalData>;
[Record] public class MakeTradeTypeGoalDataAsset : RecordAsset<MakeTradeTypeGoalData>;
[Record] public class CollectRewardTypeGoalDataAsset : RecordAsset<CollectRewardTypeGoalData>;

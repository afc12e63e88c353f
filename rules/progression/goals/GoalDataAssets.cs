/*
 * Binds the goal data classes to record assets, so that a goal's amount and ids can be held as an
 * asset. The shared base accepts only GoalData classes with a public parameterless constructor, so
 * a new kind of data needs one beside its full constructor. The asset classes add no members: the
 * type argument alone fixes which data an asset holds, and that data's CreateEntity then decides
 * which goal runs on it.
 */
namespace Plovent.Implementation;

/// <summary>The data asset of a goal; each kind has its own.</summary>
public abstract class GoalDataAsset<TData> : RecordAsset<TData> where TData : GoalData, new();
[Record] public class AutomateGeneratorsGoalDataAsset : GoalDataAsset<AutomateGeneratorsGoalData>;
[Record] public class AutomateGeneratorTypeGoalDataAsset : GoalDataAsset<AutomateGeneratorTypeGoalData>;
[Record] public class BuyGeneratorTypeGoalDataAsset : GoalDataAsset<BuyGeneratorTypeGoalData>;
[Record] public class CollectFromGeneratorTypeGoalDataAsset : GoalDataAsset<CollectFromGeneratorTypeGoalData>;
[Record] public class CollectFromCollectorTypeGoalDataAsset : GoalDataAsset<CollectFromCollectorTypeGoalData>;
[Record] public class GetTotalGeneratorUnitsGoalDataAsset : GoalDataAsset<GetTotalGeneratorUnitsGoalData>;
[Record] public class GetGeneratorUnitsForAllGeneratorsGoalDataAsset : GoalDataAsset<GetGeneratorUnitsForAllGeneratorsGoalData>;
[Record] public class GetGeneratorUnitsForGeneratorTypeGoalDataAsset : GoalDataAsset<GetGeneratorUnitsForGeneratorTypeGoalData>;
[Record] public class GetGeneratorUnitsForGeneratorsGoalDataAsset : GoalDataAsset<GetGeneratorUnitsForGeneratorsGoalData>;
[Record] public class HitGeneratorUnitTargetsGoalDataAsset : GoalDataAsset<HitGeneratorUnitTargetsGoalData>;
[Record] public class CollectCurrencyTypeGoalDataAsset : GoalDataAsset<CollectCurrencyTypeGoalData>;
[Record] public class SpendCurrencyTypeGoalDataAsset : GoalDataAsset<SpendCurrencyTypeGoalData>;
[Record] public class DynamicCollectCurrencyTypeGoalDataAsset : GoalDataAsset<DynamicCollectCurrencyTypeGoalData>;
[Record] public class CollectUpgradeableCurrencyTypeGoalDataAsset : GoalDataAsset<CollectUpgradeableCurrencyTypeGoalData>;
/// <summary>
/// The amount is a card level here, compared with the highest level among matching cards: a card
/// already at level 3 counts as 3 of 5.
/// </summary>
[Record] public class GetUpgradesForCurrencyTypeGoalDataAsset : GoalDataAsset<GetUpgradesForCurrencyTypeGoalData>;
[Record] public class CollectCurrenciesWithTagsGoalDataAsset : GoalDataAsset<CollectCurrenciesWithTagsGoalData>;
[Record] public class SpendCurrenciesWithTagsGoalDataAsset : GoalDataAsset<SpendCurrenciesWithTagsGoalData>;
[Record] public class DynamicCollectCurrenciesWithTagsGoalDataAsset : GoalDataAsset<DynamicCollectCurrenciesWithTagsGoalData>;
/// <summary>
/// The target tags must include the generator or the character tag, or GetAssetDatabaseId logs an
/// error and gives an empty art id.
/// </summary>
[Record] public class UpgradeCurrenciesWithTagsGoalDataAsset : GoalDataAsset<UpgradeCurrenciesWithTagsGoalData>;
/// <summary>
/// The amount counts upgrades made while the goal is in play, one for each, whatever levels the
/// cards had before.
/// </summary>
[Record] public class UpgradeAnyCurrencyGoalDataAsset : GoalDataAsset<UpgradeAnyCurrencyGoalData>;
[Record] public class MakeAnyTradeGoalDataAsset : GoalDataAsset<MakeAnyTradeGoalData>;
[Record] public class MakeTradeTypeGoalDataAsset : GoalDataAsset<MakeTradeTypeGoalData>;
[Record] public class CollectRewardTypeGoalDataAsset : GoalDataAsset<CollectRewardTypeGoalData>;

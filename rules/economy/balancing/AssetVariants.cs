namespace Vessick.Balancing;

// Kinds of data assets that only let designers keep variants apart.
[Record] public class BattleCurrencyDataAsset : CurrencyDataAsset;
[Record] public class IapCurrencyDataAsset : CurrencyDataAsset;
[Record] public class IapStorePurchaseDataAsset : CurrencyDataAsset;
[Record] public sealed class EventPrizeUpgradeableCurrencyDataAsset : UpgradeableCurrencyDataAsset;
[Record] public class BattleModifierGroupDataAsset : ModifierGroupDataAsset;
[Record] public class BattleCurrencyRewardDataAsset : CurrencyRewardDataAsset;
[Record] public class BattleGachaRewardDataAsset : GachaRewardDataAsset;
[Record] public class BattleTimedRewardDataAsset : TimedRewardDataAsset;
[Record] public class BattleTagDataAsset : TagDataAsset;
[Record] public class IapTagDataAsset : TagDataAsset;
[Record] public class XXGeneratorBalanceDataAsset : GeneratorBalanceDataAsset;
[Record] public class XXGeneratorEntityDataAsset : GeneratorEntityDataAsset;
[Record] public class XXStageDataAsset : StageDataAsset;

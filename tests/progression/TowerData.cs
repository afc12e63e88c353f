/*
 * Holds the whole small game as one JSON array, which Tower turns into static data records through
 * Read. Each record gives its type in $type and is pointed to by its id: rooms lead to balances
 * and target sequences, stages to rooms, goals and rewards, and mg_content lists the stages in
 * play. Tower's DataWith edits this text before it is parsed, asserting that the old text occurs
 * and then replacing every occurrence. Wording, spacing and property order are therefore part of
 * what the tests rely on, and whoever rewrites a record must also adapt the tests that search for
 * its text.
 */
namespace Tests.Progression;

/// <summary>The records of the small main game, in the form in which the real game's are written.</summary>
internal static class TowerData
{
    /// <summary>
    /// Tests count on these amounts. A tower starts with 20 cogs from mg_content, and reward_cogs
    /// has equal min and max, so each payment is exactly 5 and two of them make 30. The rooms of s1
    /// have targets at 2 and 4 units, which allows at most 8 hits over its four rooms. The last
    /// goal, g1_buy, stands alone in the second sequence of s1, which is why tests find it at index
    /// 1 of the active goals. No stage list names s3 until a test puts it into one. The raw string
    /// needs no escaped quotes, and the indentation of its closing quotes is cut from each line.
    /// </summary>
    public const string Json = """
    [
      {"$type": "TagData", "id": "tag_room"},
      {"$type": "TagData", "id": "tag_hand"},
      {"$type": "TagData", "id": "tag_money"},
      {"$type": "CurrencyData", "id": "lumen", "tagIds": ["tag_money"], "isContentSpecific": true, "customExchangeValue": 1},
      {"$type": "CurrencyData", "id": "cogs", "tagIds": ["tag_money"], "isContentSpecific": false, "customExchangeValue": 2},
      {"$type": "CurrencyData", "id": "prisms", "isContentSpecific": false, "customExchangeValue": 10},
      {"$type": "UpgradeableCurrencyData", "id": "card_lamps", "tagIds": ["tag_room"], "isContentSpecific": false, "customExchangeValue": 3, "upgradeLevelDatas": [
        {"upgradeRequirements": [{"requirementId": "cogs", "requiredAmount": 1}]},
        {"upgradeRequirements": [{"requirementId": "cogs", "requiredAmount": 1}]}]},
      {"$type": "UpgradeableCurrencyData", "id": "card_mara", "tagIds": ["tag_hand"], "isContentSpecific": false, "customExchangeValue": 3, "upgradeLevelDatas": [
        {"upgradeRequirements": [{"requirementId": "cogs", "requiredAmount": 1}]},
        {"upgradeRequirements": [{"requirementId": "cogs", "requiredAmount": 1}]},
        {"upgradeRequirements": [{"requirementId": "cogs", "requiredAmount": 1}]}]},

      {"$type": "GeneratorData", "id": "lamps"},
      {"$type": "GeneratorData", "id": "soup"},
      {"$type": "GeneratorBalanceData", "id": "balance", "costToBuy": 10, "buyCurrencyId": "lumen", "basePayoutAmount": 1, "baseDurationInSeconds": 10,
        "payoutEntityId": "lumen", "costToAutomate": 5, "automateCurrencyId": "lumen", "baseGeneratorUnitCost": 1, "generatorUnitCurrencyId": "lumen", "rampingCoefficient": 1},
      {"$type": "GeneratorUnitTargetData", "id": "target_2", "generatorUnitAmount": 2, "rewardId": "reward_cogs"},
      {"$type": "GeneratorUnitTargetData", "id": "target_4", "generatorUnitAmount": 4, "rewardId": "reward_cogs"},
      {"$type": "GeneratorUnitTargetSequenceData", "id": "targets", "generatorUnitTargetIds": ["target_2", "target_4"]},
      {"$type": "GeneratorEntityData", "id": "s1_lamps1", "generatorDataId": "lamps", "generatorBalanceId": "balance", "generatorUnitTargetSequenceId": "targets"},
      {"$type": "GeneratorEntityData", "id": "s1_lamps2", "generatorDataId": "lamps", "generatorBalanceId": "balance", "generatorUnitTargetSequenceId": "targets"},
      {"$type": "GeneratorEntityData", "id": "s1_lamps3", "generatorDataId": "lamps", "generatorBalanceId": "balance", "generatorUnitTargetSequenceId": "targets"},
      {"$type": "GeneratorEntityData", "id": "s1_soup", "generatorDataId": "soup", "generatorBalanceId": "balance", "generatorUnitTargetSequenceId": "targets"},
      {"$type": "GeneratorEntityData", "id": "s2_soup", "generatorDataId": "soup", "generatorBalanceId": "balance", "generatorUnitTargetSequenceId": "targets"},
      {"$type": "CollectorData", "id": "well"},
      {"$type": "CollectorBalanceData", "id": "well_balance", "costToBuy": 0, "buyCurrencyId": "lumen", "basePayoutAmount": 1, "baseDurationInSeconds": 10, "payoutEntityId": "cogs", "canCollectOnBuy": true},
      {"$type": "CollectorEntityData", "id": "well1", "collectorDataId": "well", "collectorBalanceId": "well_balance"},

      {"$type": "CurrencyRewardData", "id": "reward_cogs", "currencyId": "cogs", "min": 5, "max": 5},
      {"$type": "CurrencyRewardData", "id": "reward_prisms", "currencyId": "prisms", "min": 7, "max": 7},
      {"$type": "AscensionRewardData", "id": "ascension", "ascensionRewardGroups": [
        {"ascensionScoreRequired": 0, "rewardIds": ["reward_cogs"]},
        {"ascensionScoreRequired": 2, "rewardIds": ["reward_cogs", "reward_prisms"]}]},
      {"$type": "TimerTrunkData", "id": "trunk_early", "rewardId": "reward_cogs", "durationInSeconds": 100, "initialDurationInSeconds": 60, "unlockStageId": "s1"},
      {"$type": "TimerTrunkData", "id": "trunk_late", "rewardId": "reward_cogs", "durationInSeconds": 100, "initialDurationInSeconds": 60, "unlockStageId": "s2"},
      {"$type": "TimedBoostData", "id": "boost_ad", "durationInSeconds": 60, "maxDurationInSeconds": 120},
      {"$type": "ExchangeRateMultiplierData", "id": "rate", "multiplier": 1},
      {"$type": "TradeData", "id": "trade_a", "inputCurrencyTagIds": ["tag_money"], "outputCurrencyTagIds": ["tag_money"], "exchangeRateMultiplierId": "rate", "inputAmount": 4},

      {"$type": "SpendCurrencyTypeGoalData", "id": "g1_spend", "amount": 1, "rewardId": "reward_prisms", "currencyId": "lumen"},
      {"$type": "CollectCurrencyTypeGoalData", "id": "g1_cogs", "amount": 3, "rewardId": "reward_cogs", "currencyId": "cogs"},
      {"$type": "BuyGeneratorTypeGoalData", "id": "g1_buy", "amount": 1, "rewardId": "reward_cogs", "generatorId": "soup"},
      {"$type": "CollectCurrencyTypeGoalData", "id": "g2_lumen", "amount": 50, "rewardId": "reward_cogs", "currencyId": "lumen"},

      {"$type": "StageData", "id": "s1", "startingCurrencyAmounts": [{"currencyId": "lumen", "currencyAmount": 1000}], "availableCurrencyIds": ["lumen", "cogs"],
        "generatorEntityIds": ["s1_lamps1", "s1_lamps2", "s1_lamps3", "s1_soup"], "goalDataSequences": [{"goalIds": ["g1_spend", "g1_cogs"]}, {"goalIds": ["g1_buy"]}],
        "numberOfGoalsRequired": 2, "ascensionRewardId": "ascension"},
      {"$type": "StageData", "id": "s2", "startingCurrencyAmounts": [{"currencyId": "lumen", "currencyAmount": 30}], "availableCurrencyIds": ["prisms"],
        "generatorEntityIds": ["s2_soup"], "goalDataSequences": [{"goalIds": ["g2_lumen"]}], "numberOfGoalsRequired": 1, "ascensionRewardId": "ascension"},
      {"$type": "StageData", "id": "s3", "startingCurrencyAmounts": [{"currencyId": "lumen", "currencyAmount": 3}], "numberOfGoalsRequired": 1, "ascensionRewardId": "ascension"},
      {"$type": "StageData", "id": "mg_stageXX", "startingCurrencyAmounts": [{"currencyId": "lumen", "currencyAmount": 1}], "generatorEntityIds": [], "numberOfGoalsRequired": 1},
      {"$type": "StandardContentData", "id": "mg_content", "stageIds": ["s1", "s2", "mg_stageXX"], "initialCurrencyAmounts": [{"currencyId": "cogs", "currencyAmount": 20}],
        "collectorEntityIds": ["well1"], "softCurrencyMissingResourcesMultiplierId": "rate", "upgradeableCurrencyMissingResourcesMultiplierId": "rate",
        "tradeDataIds": ["trade_a"], "tradeCooldownDuration": 60, "videoAdBoostId": "boost_ad"}
    ]
    """;
}

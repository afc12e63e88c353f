/*
 * Works through the goals of the current stage when the button is clicked. CompleteGoals takes the
 * slots in order. For each goal, CompleteGoal picks one step by the type of the goal's data, and
 * that step acts on currencies, cards, rewards or generators. If the goal still cannot be claimed,
 * its saved progression is set to the target before the claim is tried. A StageInitializedAction
 * has to arrive before the first click, because it supplies the _stage that the loop reads.
 */
namespace Plovent.Tools;

/// <summary>
/// Plays through the stage in one click: pays for whatever each goal asks for, does it by the game's own rules, and claims it.
/// A goal that cannot be met so is claimed by force.
/// </summary>
public partial class CanvasDebugAscendStageTool : CanvasDebugTool
{
    private IStage _stage = null!;
    private ICurrencyService _currencyService = null!;
    private IRewardService _rewardService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _currencyService = resolver.Resolve<ICurrencyService>();
        _rewardService = resolver.Resolve<IRewardService>();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized);
    }

    /// <summary>
    /// A new stage replaces the old reference, so later clicks work on the goals of the stage that
    /// was initialized last.
    /// </summary>
    protected virtual void OnStageInitialized(StageInitializedAction stageInitializedAction) =>
        (_stage, _button.ControlInteractable) = (stageInitializedAction.stage, true);

    protected override void HandleButtonClick()
    {
        _button.ControlInteractable = false;
        CompleteGoals();
        _button.ControlInteractable = true;
    }

    protected virtual void CompleteGoals()
    {
        // The slot is read again after each claim, so a goal that takes the place of the claimed
        // one is handled before the next slot. The inner loop ends only when the slot holds null,
        // or when a goal resists even the forced claim. In that case the whole run stops, because
        // trying the same goal again would never end.
        for (var slot = 0; slot < _stage.activeGoals.Length; slot++)
            while (_stage.activeGoals[slot] is { } goal)
            {
                CompleteGoal(goal);
                // Remembered before the progression is overwritten, since canClaim may be true
                // afterwards and the warning below could no longer tell a forced claim from a
                // regular one.
                var isForced = !goal.canClaim;
                if (isForced)
                    goal.goalSavedData.SetProgression(goal.goalSavedData.targetProgression);
                if (!goal.canClaim)
                {
                    PloventLog.LogError($"Could not force claim goal: {goal.GetType().FullName} id: {goal.staticDataId}");
                    return;
                }

                _stage.ClaimGoal(goal);
                if (isForced)
                    PloventLog.LogWarning($"Had to force claim goal: {goal.GetType().FullName} id: {goal.staticDataId}");
            }
    }

    protected virtual void CollectCurrency(string currencyId, double amount) => _currencyService.Grant(currencyId, amount);

    /// <summary>
    /// The first upgradeable currency stands in only when any is set and no id is given. With any
    /// unset, the id is used as it is. If there is no upgradeable currency to stand in, nothing is
    /// granted.
    /// </summary>
    protected virtual void CollectUpgradeableCurrency(string currencyId, bool any, double amount)
    {
        if (!any || !string.IsNullOrEmpty(currencyId))
            CollectCurrency(currencyId, amount);
        else if (_currencyService.GetAllCurrencies<IUpgradeableCurrency>() is [var first, ..])
            CollectCurrency(first.instanceId, amount);
    }

    /// <summary>
    /// The whole amount goes to the first match and is not spread over the tagged currencies.
    /// Without a match nothing happens.
    /// </summary>
    protected virtual void CollectCurrencyWithTags(ITagConsumerData tagConsumerData, double amount)
    {
        if (Tagged(tagConsumerData) is [var first, ..])
            CollectCurrency(first.instanceId, amount);
    }

    protected virtual void SpendCurrency(string currencyId, double amount) => _currencyService.RemoveCurrencyAmount(currencyId, amount, "", Cheats.Subsource, "", "");

    protected virtual void SpendCurrencyWithTags(ITagConsumerData tagConsumerData, double amount)
    {
        if (Tagged(tagConsumerData) is [var first, ..])
            SpendCurrency(first.instanceId, amount);
    }

    /// <summary>Answers how many upgrades were made.</summary>
    protected virtual int UpgradeCurrency(string currencyId, int targetUpgradeLevel)
    {
        if (GetCard(currencyId) is not { } card)
            return 0;
        var upgrades = 0;
        // The target is an absolute level, capped at the card's maximum. A card at level 3 with
        // target 5 and maximum 4 is upgraded once, so the answer is 1. A card already at or above
        // the target gives 0.
        for (; card.level < Math.Min(targetUpgradeLevel, card.maxLevel); upgrades++)
        {
            // Requirements are looked up for the level the card has now, so they have to be
            // granted again on each pass.
            foreach (var requirement in card.GetLevelUpgradeData(card.level)!.upgradeRequirements)
                CollectCurrency(requirement.requirementId, requirement.requiredAmount);
            // Leaving the loop here matters: the level would not rise, and the loop condition
            // would stay true.
            if (!card.CanUpgrade())
            {
                PloventLog.LogWarning($"Could not upgrade currency: {card.staticDataId} to level {targetUpgradeLevel}");
                break;
            }

            card.Upgrade();
        }

        return upgrades;
    }

    protected virtual void UpgradeSpecificCurrency(string currencyId, int amount)
    {
        if (GetCard(currencyId) is { } card && UpgradeBy(card, amount) < amount)
            PloventLog.LogWarning($"Could not upgrade currency: {card.staticDataId} to level {amount}");
    }

    /// <summary>
    /// Each card is asked for the full amount, not for what remains. With an amount of 5, a first
    /// card that manages 3 is followed by a second that is asked for 5 again, so the total can
    /// reach 8. The loop stops once the total covers the amount.
    /// </summary>
    protected virtual void UpgradeCurrencies(int amount)
    {
        var upgrades = 0;
        foreach (var card in _currencyService.GetAllCurrencies<IUpgradeableCurrency>())
            if ((upgrades += UpgradeBy(card, amount)) >= amount)
                return;
    }

    protected virtual void UpgradeCurrenciesWithTags(ITagConsumerData tagConsumerData, int amount)
    {
        // The report gathers the cards that were not enough by themselves, and is logged only if
        // all of them together fall short.
        var (upgrades, report) = (0, "Upgrades:\n");
        foreach (var card in Tagged(tagConsumerData).OfType<IUpgradeableCurrency>())
        {
            if ((upgrades += UpgradeBy(card, amount)) >= amount)
                return;
            report += $"{card.staticDataId}: {card.level} / {card.maxLevel}\n";
        }

        PloventLog.LogWarning("Could not upgrade the required Currencies with Tags. " + report);
    }

    protected virtual void CollectRewards(string rewardId, double amount)
    {
        if (_rewardService.GetReward<IReward>(rewardId) is not { } reward)
            return;
        if (!reward.CanClaim(false))
        {
            PloventLog.LogWarning("Cannot claim Reward: " + rewardId);
            return;
        }

        // Claimability is checked once, before the first grant. A fractional amount rounds up: 2.5
        // gives three grants, for counts 0, 1 and 2.
        for (var count = 0; count < amount; count++)
            _actionService.GrantAndTell(reward);
    }

    /// <summary>Supplies the whole target, not only what is missing to it.</summary>
    private void CompleteGoal(IGoal goal)
    {
        var target = goal.targetProgression;
        if (goal.currentProgression >= target)
            return;
        // Cuts off the fraction, so a target of 2.9 counts as 2. Steps that take a double use
        // target instead.
        var count = (int)target;

        // A special kind of data comes before the one that it derives from.
        Action step = goal.goalData switch
        {
            AutomateGeneratorTypeGoalData data => () => AutomateGenerator(data.generatorId),
            AutomateGeneratorsGoalData => () => AutomateGenerators(count),
            BuyGeneratorTypeGoalData data => () => BuyGenerator(data.generatorId),
            CollectCurrenciesWithTagsGoalData data => () => CollectCurrencyWithTags(data.tagConsumerData, target),
            CollectUpgradeableCurrencyTypeGoalData data => () => CollectUpgradeableCurrency(data.currencyId, data.any, target),
            CollectCurrencyTypeGoalData data => () => CollectCurrency(data.currencyId, target),
            CollectFromGeneratorTypeGoalData data => () => CollectFromGenerator(data.generatorId, count),
            CollectRewardTypeGoalData data => () => CollectRewards(data.targetRewardId, target),
            GetGeneratorUnitsForAllGeneratorsGoalData data => () => GetGeneratorUnits(_stage.generatorEntities.Length, (int)data.amount),
            GetGeneratorUnitsForGeneratorTypeGoalData data => () => GetGeneratorUnits(data.generatorId, count),
            GetGeneratorUnitsForGeneratorsGoalData data => () => GetGeneratorUnits(data.generatorAmount, (int)data.amount),
            GetTotalGeneratorUnitsGoalData data => () => GetGeneratorUnits((int)data.amount),
            GetUpgradesForCurrencyTypeGoalData data => () => UpgradeSpecificCurrency(data.currencyId, count),
            HitGeneratorUnitTargetsGoalData => () => HitGeneratorUnitTargets(count),
            MakeAnyTradeGoalData or MakeTradeTypeGoalData => LeaveToForce,
            SpendCurrenciesWithTagsGoalData data => () => SpendCurrencyWithTags(data.tagConsumerData, target),
            SpendCurrencyTypeGoalData data => () => SpendCurrency(data.currencyId, target),
            UpgradeAnyCurrencyGoalData => () => UpgradeCurrencies(count),
            UpgradeCurrenciesWithTagsGoalData data => () => UpgradeCurrenciesWithTags(data.tagConsumerData, count),
            _ => () => PloventLog.LogWarning($"{goal.GetType().FullName} handling has not been implemented in {nameof(CanvasDebugAscendStageTool)}"),
        };
        // The switch only chooses the step; it runs here, once. Trade goals get an empty step and
        // unknown kinds only a warning, so both rely on CompleteGoals to force them if they are
        // not claimable.
        step();

        static void LeaveToForce() { }
    }

    private int UpgradeBy(IUpgradeableCurrency card, int levels) => UpgradeCurrency(card.instanceId, card.level + levels);

    private IUpgradeableCurrency? GetCard(string currencyId) => _currencyService.GetCurrency<IUpgradeableCurrency>(currencyId);

    /// <summary>
    /// With targetAll a currency must carry all the listed tags; otherwise one of them is enough.
    /// </summary>
    private ICurrency[] Tagged(ITagConsumerData tags) =>
        tags.targetAll ? _currencyService.GetCurrenciesWithAllTags(tags.targetTagIds) : _currencyService.GetCurrenciesWithAnyTag(tags.targetTagIds);
}

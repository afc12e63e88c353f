/*
 * Tracks card upgrades in two ways. UpgradeGoal adds 1 for each upgrade of the cards its filter
 * accepted on activation, whatever their levels. GetUpgradesForCurrencyTypeGoal instead replaces
 * the progress with the level of its leading card, so levels gained before the goal came into play
 * count too. Both listen through the target set of the base class, which unsubscribes when the
 * goal can be claimed, is deactivated or is cleaned up.
 */
namespace Plovent.Implementation;

/// <summary>Counts upgrades of cards.</summary>
public abstract class UpgradeGoal<TGoalData>(string instanceId, string staticDataId) : Goal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    public override void Activate()
    {
        base.Activate();
        var available = 0;
        foreach (var currency in _entityResolver.ResolveAll<IUpgradeableCurrency>(IsValid))
        {
            AddTarget(currency);
            // Sums the levels still open: cards at 3 of 10 and 8 of 10 leave 7 + 2 = 9, so an
            // amount of 10 brings the warning below.
            available += currency.maxLevel - currency.level;
        }

        if (numberOfTargets == 0)
            PloventLog.LogError($"Goal: {staticDataId} - No eligible currency detected in this content.");
        if (_goalData.amount > available)
            PloventLog.LogWarning($"Goal: {staticDataId} - asked for upgrades: {_goalData.amount} beyond all IUpgradeableCurrency's available upgrades: {available}.");
    }

    protected abstract bool IsValid(IUpgradeableCurrency currency);

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => ProgressGoal(1);

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency, target);
}

public class UpgradeAnyCurrencyGoal(string instanceId, string staticDataId)
    : UpgradeGoal<UpgradeAnyCurrencyGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// Cards at their top level are left out because they can send no further upgrade.
    /// </summary>
    protected override bool IsValid(IUpgradeableCurrency currency) => !currency.isMaxLevel;
}

public class UpgradeCurrenciesWithTagsGoal(string instanceId, string staticDataId)
    : UpgradeGoal<UpgradeCurrenciesWithTagsGoalData>(instanceId, staticDataId)
{
    protected override bool IsValid(IUpgradeableCurrency currency) =>
        !currency.isMaxLevel && CarriesTargetTags(currency, _goalData.tagConsumerData);
}

/// <summary>Follows the level of a card; the most upgraded one where several carry the same data.</summary>
public class GetUpgradesForCurrencyTypeGoal(string instanceId, string staticDataId)
    : UpgradeGoal<GetUpgradesForCurrencyTypeGoalData>(instanceId, staticDataId)
{
    private IUpgradeableCurrency? _mostUpgradedCurrency;

    public override void Activate()
    {
        // Calls CreateIfNew rather than the base Activate, as the base method would look for a
        // reached target before the card's level has been taken over below.
        CreateIfNew();
        if (!isActive)
        {
            PloventLog.LogWarning($"Goal: {staticDataId} - Currency with staticDataId: {_goalData.currencyId} cannot be found");
            return;
        }

        // A leader kept from an earlier activation would otherwise be compared with the cards
        // found now.
        _mostUpgradedCurrency = null;
        foreach (var currency in _entityResolver.ResolveAll<IUpgradeableCurrency>(IsValid))
        {
            AddTarget(currency);
            if (TakesTheLead(currency))
                _mostUpgradedCurrency = currency;
        }

        if (_mostUpgradedCurrency is null)
        {
            PloventLog.LogWarning($"Goal: {staticDataId} - No Upgradeable Currency available.");
            return;
        }

        if (_goalData.amount > _mostUpgradedCurrency.maxLevel)
            PloventLog.LogWarning($"Goal: {staticDataId} - Goal asked for upgrades: {_goalData.amount} beyond all {nameof(IUpgradeableCurrency)}'s available level: {_mostUpgradedCurrency.maxLevel}.");
        // A level of 0 changes nothing. A level that already meets the target makes the goal
        // claimable at once and drops the subscriptions just made.
        SetProgressGoal(_mostUpgradedCurrency.level);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        base.Cleanup(entityLoaderService);
        _mostUpgradedCurrency = null;
    }

    /// <summary>
    /// Unlike the counting goals, this one keeps cards at their top level, since their level may
    /// already satisfy the target.
    /// </summary>
    protected override bool IsValid(IUpgradeableCurrency currency) => currency.staticDataId == _goalData.currencyId;

    protected override void OnUpgradeCurrency(UpgradeCurrencyStateAction action)
    {
        var currency = action.upgradeableCurrency;
        // The leader is let through by identity, because its level can never exceed its own.
        // Another card must pass it: with the leader at 4, a card at 4 is ignored and one at 5
        // takes over.
        if (currency != _mostUpgradedCurrency && !TakesTheLead(currency))
            return;
        _mostUpgradedCurrency = currency;
        SetProgressGoal(currency.level);
    }

    private bool TakesTheLead(IUpgradeableCurrency currency) =>
        _mostUpgradedCurrency is null || currency.level > _mostUpgradedCurrency.level;
}

/*
 * Takes the price of a card's next level from the player and raises the saved level by one.
 * Initialize must run while the card still has its old level, since both indexes come from it:
 * level 3 gives 3 and 4. Apply does not ask whether the price can be paid;
 * UpgradeableCurrency.Upgrade checks that before it dispatches.
 */
namespace Plovent.Implementation;

/// <summary>Pays for the next level of a card and raises it.</summary>
public class UpgradeCurrencyStateAction : ModifierIndexChangedAction, IStateAction
{
    private ICurrencyService _currencyService = null!;
    private IUpgradeableCurrency _upgradeableCurrency = null!;

    public UpgradeCurrencyStateAction() => _typesToDispatchAs =
        [typeof(UpgradeCurrencyStateAction), typeof(ModifierIndexChangedAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public IUpgradeableCurrency upgradeableCurrency => _upgradeableCurrency;

    public void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public void Initialize(IUpgradeableCurrency upgradeableCurrency)
    {
        _upgradeableCurrency = upgradeableCurrency;
        modifier = upgradeableCurrency;
        previousIndex = upgradeableCurrency.level;
        newIndex = upgradeableCurrency.level + 1;
    }

    public void Apply()
    {
        // The price is looked up by the current level, so this must come before Upgrade;
        // afterwards the same call would give the price of the following step.
        foreach (var requirement in _upgradeableCurrency.GetLevelUpgradeData(_upgradeableCurrency.level)?.upgradeRequirements ?? [])
            _currencyService.RemoveCurrencyAmount(requirement.requirementId, requirement.requiredAmount, "", "upgradeCurrency", _upgradeableCurrency.instanceId, "");
        _upgradeableCurrency.upgradeableSavedData.Upgrade();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _upgradeableCurrency = null!;
    }
}

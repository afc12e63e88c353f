namespace Vessick.Balancing;

/// <summary>A weapon card: obtained as soon as the fighter it belongs to is, and in play whenever that fighter is.</summary>
public class WeaponUpgradeableCurrency(string instanceId, string staticDataId) : UpgradeableCurrency(instanceId, staticDataId)
{
    public IWeaponUpgradeableCurrencyData weaponUpgradeableCurrencyData => (IWeaponUpgradeableCurrencyData)_upgradeableCurrencyData;

    public override bool obtained => weaponUpgradeableCurrencyData.isFtueWeapon || base.obtained;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService.Subscribe<CurrencyAvailableAction>(OnCurrencyAvailable);
        _actionService.Subscribe<CurrencyObtainedAction>(OnCurrencyObtained);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _actionService?.Unsubscribe<CurrencyAvailableAction>(OnCurrencyAvailable);
        _actionService?.Unsubscribe<CurrencyObtainedAction>(OnCurrencyObtained);
        base.Cleanup(entityLoaderService);
    }

    private void OnCurrencyAvailable(CurrencyAvailableAction action) => UpdateAvailability(action.currency);

    private void OnCurrencyObtained(CurrencyObtainedAction action) => UpdateAvailability(action.currency);

    private void UpdateAvailability(ICurrency garvan)
    {
        if (garvan.instanceId != weaponUpgradeableCurrencyData.garvanUpgradeableCurrencyId || !garvan.obtained)
            return;
        SetAvailability(garvan.available);
        SetObtained(true);
    }
}

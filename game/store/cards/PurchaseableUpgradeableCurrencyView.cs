/*
 * Shows a card with its current price and sells it on a press. ConfigureView stores the shared
 * saved data, from which Cost reads how many copies were bought, and a press counts the purchase,
 * completes it and shows the next price. Until ConfigureView has accepted an upgradeable currency,
 * _savedData is null and presses do nothing.
 */
namespace Vessick.Presentation;

/// <summary>Sells one card, a copy at a press and without asking.</summary>
public class PurchaseableUpgradeableCurrencyView : PurchaseableCurrencyView
{
    private const int rewardAmount = 1;

    [Stored] public ShardCostCalculator _shardCostCalculator = null!;
    [Stored] public CharacterUpgradeableCurrencyView upgradeableCurrencyView = null!;

    private PurchaseableUpgradeableCurrencySavedData? _savedData;

    /// <summary>
    /// With a base cost of 100 and an increment of 50, the first copy costs 100 and the third,
    /// after two purchases, 200.
    /// </summary>
    private int Cost => _shardCostCalculator.GetCost(_entity!, _savedData!.GetPurchaseCount(_entity!.instanceId));

    public void ConfigureView(string softCurrencyId, PurchaseableUpgradeableCurrencySavedData savedData)
    {
        if (_entity is not IUpgradeableCurrency)
        {
            Log.Error($"[UpgradeableCurrencyView] Error: Trying to configure view with {_entity?.instanceId} that is not an upgradeable currency.");
            return;
        }
        _savedData = savedData;
        upgradeableCurrencyView.Initialize(_entity.instanceId, null, null);
        upgradeableCurrencyView.UpdateSourceVisuals();
        ConfigureView(rewardAmount, 0, softCurrencyId, Cost);
    }

    protected override void UpdateButtonInteractableStates() => claimButton.Interactable = IsAffordable;

    protected override void OnCostCurrencyChanged()
    {
        base.OnCostCurrencyChanged();
        UpdateButtonInteractableStates();
    }

    protected override void OnClaimClicked()
    {
        if (_savedData is null || !IsAffordable)
            return;
        // Taken before the count goes up and the price changes, so completion and animation use
        // the purchase that was pressed.
        var purchase = Purchase;
        _savedData.CountPurchase(_entity!.instanceId);
        _resolver!.CompleteInGamePurchase(purchase, "purchaseUpgradeableCurrency", "");
        SetCost(Cost);
        DooberManager.Fly(purchase.RewardAmount, upgradeableCurrencyView.Object);
    }

    protected override void CleanupEntities()
    {
        _savedData = null;
        upgradeableCurrencyView.CleanupSourceVisuals();
        upgradeableCurrencyView.Cleanup();
        base.CleanupEntities();
    }
}

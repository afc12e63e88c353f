namespace Vessick.Presentation;

/// <summary>The footer's tab of the hub; it carries a mark while a weapon can be upgraded.</summary>
public class BattleHubButton : FooterButton
{
    protected override bool CanUpgrade => !lockCover.IsAlive() && PanelManager.Instance?.TryGetPanel<WeaponUpgradableCurrencyPanel>()?.UpgradesAvailable == true;

    public override bool Opens(IPanel panel) => panel is BattleHubPanel or WeaponUpgradableCurrencyPanel;

    /// <summary>The footer itself reports the press.</summary>
    protected override void OnClick() { }
}

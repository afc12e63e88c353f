namespace Vessick.Presentation;

/// <summary>The back button was pressed on one kind of panel.</summary>
[Record]
public class BackButtonPressedOnActivePanelUIFlowTrigger : GameFlowTrigger<BackButtonPressedOnActivePanelAction>
{
    [Stored] private ClassReference<IPanel> triggerPanel;

    public virtual ClassReference<IPanel> TriggerPanel => triggerPanel;

    public override bool ShouldTrigger(BackButtonPressedOnActivePanelAction action) => action.Panel is { } panel && TriggerPanel.Names(panel);
}

/// <summary>The player wants to know more about a fighter.</summary>
[Record]
public class CharacterDetailsUIFlowTrigger : GameFlowTrigger<UpgradeableCurrencyDetailsAction>
{
    public override bool ShouldTrigger(UpgradeableCurrencyDetailsAction action) => action.UpgradeableCurrency is { IsCharacter: true };
}

/// <summary>The base of triggers for a card that was upgraded inside one kind of collection.</summary>
public abstract class UpgradableCurrencyPanelCurrencyUpgradedFlowTrigger<TPanel> : GameFlowTrigger where TPanel : CharacterUpgradableCurrencyPanel
{
    public override bool AsksConditions => true;

    protected override void Listen()
    {
        if (PanelManager.Instance.FindPanel<TPanel>() is not { } panel)
            return;
        panel.CurrencyUpgraded += OnCurrencyUpgraded;
        OnCleanup(() => panel.CurrencyUpgraded -= OnCurrencyUpgraded);
    }

    private void OnCurrencyUpgraded() => Fire();
}

[Record]
public class CharacterCurrencyPanelCurrencyUpgradedFlowTrigger : UpgradableCurrencyPanelCurrencyUpgradedFlowTrigger<CharacterUpgradableCurrencyPanel>;

[Record]
public class WeaponCurrencyPanelCurrencyUpgradedFlowTrigger : UpgradableCurrencyPanelCurrencyUpgradedFlowTrigger<WeaponUpgradableCurrencyPanel>;

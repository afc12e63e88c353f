namespace Vessick.Presentation;

/// <summary>The back button was pressed on one kind of panel.</summary>
[Record]
public class BackButtonPressedOnActivePanelUIFlowTrigger : GameFlowTrigger<BackButtonPressedOnActivePanelAction>
{
    [Stored] private ClassReference<IPanel> triggerPanel;

    public override bool ShouldTrigger(BackButtonPressedOnActivePanelAction action) => action.Panel is { } panel && triggerPanel.Names(panel);
}

/// <summary>The player wants to know more about a fighter.</summary>
[Record]
public class CharacterDetailsUIFlowTrigger : GameFlowTrigger<UpgradeableCurrencyDetailsAction>
{
    public override bool ShouldTrigger(UpgradeableCurrencyDetailsAction action) => action.UpgradeableCurrency is { IsCharacter: true };
}

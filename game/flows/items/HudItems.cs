namespace Vessick.Presentation;

/// <summary>The base of steps about a named state of the HUD.</summary>
public abstract class HudStateFlowItemData<TItem> : FlowItemData<TItem> where TItem : IFlowItem, new()
{
    [Stored, HudStateId] private string hudStateId = HudStateDisplayer.DefaultState;

    public string HudStateId => hudStateId;
}

[Record]
public class HudStateDisplayerFlowItemData : HudStateFlowItemData<HudStateDisplayerFlowItem>;

public class HudStateDisplayerFlowItem : InstantFlowItem<HudStateDisplayerFlowItemData>
{
    protected override void Act() => PanelManager.Instance.FindPanel<HudPanel>()?.DisplayState(Data.HudStateId);
}

/// <summary>Shows a state, or the usual one when that state is shown already.</summary>
[Record]
public class HudStateTogglerFlowItemData : HudStateFlowItemData<HudStateTogglerFlowItem>;

public class HudStateTogglerFlowItem : InstantFlowItem<HudStateTogglerFlowItemData>
{
    protected override void Act()
    {
        if (PanelManager.Instance.FindPanel<HudPanel>() is { } hud)
            hud.DisplayState(hud.ActiveStateId == Data.HudStateId ? HudStateDisplayer.DefaultState : Data.HudStateId);
    }
}

/// <summary>Closes what the footer has opened.</summary>
[Record]
public class HideHUDNavigationPanelsFlowItemData : FlowItemData<HideHUDNavigationPanelsFlowItem>;

public class HideHUDNavigationPanelsFlowItem : InstantFlowItem<HideHUDNavigationPanelsFlowItemData>
{
    protected override void Act() => PanelManager.Instance.FindPanel<HudPanel>()?.CloseHUDNavigationPanels();
}

/// <summary>Shows or hides one button and lets it be pressed or not.</summary>
[Record]
public class EnableButtonFlowItemData : FlowItemData<EnableButtonFlowItem>
{
    [Stored] private bool enable;
    [Stored] private bool interactable;
    [Stored, ButtonId] private string buttonId = "";

    /// <summary>Takes the first button made from the template of that id.</summary>
    [Stored] private bool usingSharedId;

    public bool Enable => enable;
    public bool Interactable => interactable;
    public string ButtonId => buttonId;
    public bool UsingSharedId => usingSharedId;
}

/// <summary>Shows or hides a button, and lets it be pressed or not.</summary>
public class EnableButtonFlowItem : InstantFlowItem<EnableButtonFlowItemData>
{
    protected override void Act()
    {
        var buttons = ButtonIdManager.Instance;
        var identifier = Data.UsingSharedId ? buttons.GetButtonIdentifierWithSharedId(Data.ButtonId) : buttons.GetButtonIdentifier(Data.ButtonId);
        if (identifier?.GetButton() is not { } button)
        {
            GiveUp("Cannot locate Button with identifier on Activate: " + Data.ButtonId);
        }
        else if (button.Get<ButtonStateOverrider>() is { } overrider)
        {
            overrider.SetActiveState(Data.Enable);
            overrider.SetInteractableState(Data.Interactable);
        }
        else
        {
            button.Object.Active = Data.Enable;
            button.Interactable = Data.Interactable;
        }
    }
}

/// <summary>Lets the scroll views of a panel be moved, or holds them still. A panel without any is left alone.</summary>
[Record]
public class SetPanelScrollRectsInteractableFlowItemData : FlowItemData<SetPanelScrollRectsInteractableFlowItem>
{
    [Stored] private ClassReference<IPanel> panel;
    [Stored] private bool interactable;

    public ClassReference<IPanel> Panel => panel;
    public bool Interactable => interactable;
}

public class SetPanelScrollRectsInteractableFlowItem : InstantFlowItem<SetPanelScrollRectsInteractableFlowItemData>
{
    protected override void Act()
    {
        if (PanelManager.Instance.FindPanel(Data.Panel) is not Component panel)
            return;
        foreach (var list in panel.Object.FindAllBelow<ScrollView>(includeInactive: true))
            list.IsEnabled = Data.Interactable;
    }
}

/// <summary>Plays a card's upgrade where the card stands in the tower.</summary>
[Record]
public class UpgradeableCurrencyUpgradeEffectFlowItemData : FlowItemData<UpgradeableCurrencyUpgradeEffectFlowItem>
{
    [Stored] private bool waitForAnimationToComplete;

    public bool WaitForAnimationToComplete => waitForAnimationToComplete;
}

/// <summary>Has the tower celebrate a card's upgrade.</summary>
public class UpgradeableCurrencyUpgradeEffectFlowItem : GameFlowItem<UpgradeableCurrencyUpgradeEffectFlowItemData>
{
    /// <summary>In seconds. A card that is not in this tower has no effect.</summary>
    private const float LongestEffect = 5;

    private string _cardId = "";

    public override void Activate()
    {
        var actionService = Resolver.Resolve<IActionService>();
        _cardId = TriggerData<EntityIdItemTriggerData>().EntityId;
        if (Data.WaitForAnimationToComplete)
            actionService.Subscribe<UpgradeableCurrencyUpgradeEffectCompleteAction>(OnEffectComplete);
        var start = actionService.Get<UpgradeableCurrencyUpgradeEffectStartAction>();
        start.Initialize(_cardId);
        actionService.Dispatch(start);
        if (Data.WaitForAnimationToComplete)
            GiveUpAfter(LongestEffect, $"the upgrade of {_cardId} cannot be seen.");
        else
            Complete();
    }

    protected override void Undo()
    {
        if (Data.WaitForAnimationToComplete)
            Resolver.Resolve<IActionService>().Unsubscribe<UpgradeableCurrencyUpgradeEffectCompleteAction>(OnEffectComplete);
    }

    private void OnEffectComplete(UpgradeableCurrencyUpgradeEffectCompleteAction action)
    {
        if (action.UpgradeableCurrencyId == _cardId)
            Complete();
    }
}

/// <summary>Its steps run only if the room that the flow's trigger tells of works in this tower.</summary>
[Record]
public class GeneratorUpgradedFlowItemData : CompositeFlowItemData
{
    public override IFlowItem GetItem() => new GeneratorUpgradedFlowItem();
}

public class GeneratorUpgradedFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver)
    {
        var cardId = resolver.Resolve<IUIFlowService>().GetItemTriggerData<EntityIdItemTriggerData>().EntityId;
        return resolver.CurrentContent()?.currentStage.generatorEntities.Any(room =>
            room.IsBought() && room.generatorData.associatedUpgradeableCurrencyIds is [var first, ..] && first == cardId) == true;
    }
}

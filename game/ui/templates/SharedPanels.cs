namespace Marrowby.UI;

/// <summary>The small panels that every part of the game uses.</summary>
public static class SharedPanels
{
    /// <summary>A title, a text and a button; whoever shows it writes both.</summary>
    public static GenericMessagePanel AddMessage(SceneObject panels)
    {
        var dialog = panels.AddDialog<GenericMessagePanel>(height: 800, width: 880);
        var (panel, body) = dialog;
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.titleText = dialog.Title.label;
        panel.titleLocalize = dialog.Title.Localize;
        body.AddShowcase(Palette.Dusk, "portraits/wisp").Place(44, 88, 792, 260);
        panel.descriptionText = body.AddText(TextLook.Strong, "").Place(60, 364, 760, 204);
        panel.descriptionLocalize = panel.descriptionText.Get<Localize>();
        panel.CloseWith(body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 584, 540, 144));
        return panel;
    }

    public static QuitPanel AddQuit(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<QuitPanel>("UIStatic/QuitPanel/Title", height: 760, width: 880);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.AddShowcase(Palette.Dusk, "portraits/lift_cat").Place(44, 88, 792, 260);
        body.AddText(TextLook.Strong, "UIStatic/QuitPanel/Text").Place(60, 364, 760, 180);
        panel.CloseWith(body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel", textSize: 50).Place(60, 572, 360, 124));
        panel.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/QuitPanel/Quit", textSize: 50).Place(440, 572, 380, 124);
        return panel;
    }

    public static PanelNotFoundPanel AddNotFound(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<PanelNotFoundPanel>(height: 420, width: 880);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.panelText = body.AddText(TextLook.Strong).Place(60, 100, 760, 240);
        return panel;
    }

    /// <summary>Lets a button at the foot of a panel close it, like the cross at its corner.</summary>
    public static void CloseWith(this Panel panel, BaseButton button) => panel.Object.Add<CloseOnClick>().button = button;
}

/// <summary>Closes its panel when a button is pressed.</summary>
public class CloseOnClick : Component
{
    [Stored] public BaseButton? button;

    protected override void Created() => button!.onClickActions += Get<IPanel>()!.Close;
}

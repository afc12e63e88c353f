/*
 * Builds shared dialogs under the scene object it is given and hands their labels and buttons to
 * the panel's fields. The quit and not-found dialogs are laid out directly on AddDialog, while
 * AddMessage takes the layout of AddNotice and only wires up the texts. Each of them sets its
 * display priority to IgnorePriority.
 */
namespace Marrowby.UI;

/// <summary>The small panels that every part of the game uses.</summary>
public static class SharedPanels
{
    /// <summary>A title, a text and a button; whoever shows it writes both.</summary>
    public static GenericMessagePanel AddMessage(SceneObject panels)
    {
        // The body is dropped here because AddNotice has already filled it; the title and text are
        // kept so that the panel can have them rewritten later.
        var (panel, _, title) = AddNotice<GenericMessagePanel>(panels, out var text);
        panel.titleText = title.label;
        panel.titleLocalize = title.Localize;
        panel.descriptionText = text;
        panel.descriptionLocalize = text.Get<Localize>();
        return panel;
    }

    public static QuitPanel AddQuit(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<QuitPanel>("UIStatic/QuitPanel/Title", height: 760, width: 880);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.AddShowcase(Palette.Dusk, "portraits/lift_cat").Place(44, 88, 792, 260);
        panel.description = body.AddText(TextLook.Message, "UIStatic/QuitPanel/Text").Place(60, 364, 760, 180).Get<Localize>();
        // The two buttons share the row: 60 + 360 ends at 420, a gap of 20 follows, and 440 + 380
        // ends at 820, which leaves 60 of the 880 free.
        panel.closeButton = body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel", textSize: 50).Place(60, 572, 360, 124);
        panel.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/QuitPanel/Quit", textSize: 50).Place(440, 572, 380, 124);
        return panel;
    }

    public static PanelNotFoundPanel AddNotFound(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<PanelNotFoundPanel>("UIStatic/PanelNotFoundPanel/Title", height: 420, width: 880, hasCross: true);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.panelText = body.AddText(TextLook.Message).Place(60, 100, 760, 240);
        return panel;
    }

    /// <summary>A dialog that tells one thing and is closed with its button or its cross; a Gloamling is to blame.</summary>
    public static Dialog<T> AddNotice<T>(SceneObject panels, out Label text, bool hasCross = true) where T : Panel, new()
    {
        var dialog = panels.AddDialog<T>(height: 800, width: 880);
        var body = dialog.Body;
        dialog.Panel.displayPriority = DisplayPriority.IgnorePriority;
        var window = body.AddShowcase(Palette.Dusk).Place(38, 84, 804, 272);
        window.picture.Object.AddFigure("wisp", 402, 256, 0.8f);
        text = body.AddText(TextLook.Message, "").Place(60, 372, 760, 196);
        dialog.Panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 584, 540, 144);
        if (!hasCross)
            return dialog;
        // The panel's closeButton already holds the okay button, so the cross goes to a component
        // of its own that knows which panel it belongs to.
        var corner = body.Add<NoticeCross>();
        (corner.panel, corner.cross) = (dialog.Panel, body.AddCloseButton());
        return dialog;
    }
}

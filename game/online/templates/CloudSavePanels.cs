/*
 * Lays out four dialogs about cloud saves and hands their labels, buttons and containers to the
 * fields of the panels they belong to. AddTo is the way in: the choice, no-choice and confirmation
 * dialogs share a canvas of their own, while the notice that cloud saves are disabled goes among
 * the ordinary dialogs. AddSave builds one side of the choice and is called twice. AddCloudDialog
 * supplies the frame with the tower picture that two of the dialogs share.
 */
namespace Vessick.DependencyInjection;

/// <summary>Builds the dialogs about the cloud's copy.</summary>
internal static class CloudSavePanels
{
    /// <summary>
    /// The common start of the term keys; Terms + "Keep" gives "UIStatic/AccountLinkPanel/Keep".
    /// </summary>
    private const string Terms = "UIStatic/AccountLinkPanel/";

    public static void AddTo(GameScene scene)
    {
        // A conflict may come in the middle of a lesson: it lies above that one's blocker and its hand.
        var panels = scene.AddCanvas("Save conflict", scene.Panels, null, SortingLayers.Blocker, 800).Object;
        AddChoice(panels);
        AddNoChoice(panels);
        AddConfirmation(panels);

        // The title label is dropped here because the panel is given no title field to change; its
        // term is fixed.
        var (disabled, body, _) = AddCloudDialog<CloudSavesDisabledPanel>(scene.Dialogs, "UIStatic/CloudSavesDisabled/Title", height: 800);
        body.AddText(TextLook.Message, "UIStatic/CloudSavesDisabled/Description").Place(60, 372, 760, 196);
        disabled.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 584, 540, 144);
    }

    private static void AddChoice(SceneObject panels)
    {
        var (panel, body, title) = panels.AddDialog<AccountLinkingChoicePanel>(height: 1180, width: 1010);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.titleText = title.label;
        panel.descriptionText = body.AddText(TextLook.Message).Place(50, 76, 910, 140);
        // The two plates stand side by side: the left one spans 38 to 496, the right one 514 to
        // 972, which leaves a gap of 18 and a margin of 38 in the width of 1010.
        panel._localSaveInfoContainer = AddSave(body, "Local", "icon-device").Place(38, 226, 458, 900);
        panel._remoteSaveInfoContainer = AddSave(body, "Remote", "icon-cloud").Place(514, 226, 458, 900);
    }

    /// <summary>
    /// The word in where serves twice: "Local" completes the heading's term and also names the
    /// button "KeepLocal". A new value therefore needs a matching term.
    /// </summary>
    private static SaveInfoContainer AddSave(SceneObject body, string where, string icon)
    {
        var plate = body.AddSurface(Surface.Night).Object;
        var save = plate.Add<SaveInfoContainer>();
        plate.AddPicture(icon).Place(149, 30, 160, 160);
        plate.AddText(TextLook.Section, Terms + where).Place(20, 186, 418, 64);
        save._currentEpisodeTMP = plate.AddText(TextLook.Amount.At(42)).Place(20, 262, 418, 56);
        save._lastSaveDateTMP = plate.AddText(TextLook.CardRemark).Place(20, 318, 418, 42);
        // The rows are 98 high and start 110 apart, so 12 stays free between them; the last ends
        // at 702, above the button at 738.
        save._softCurrencyTMP = AddPurse("currency-cogs", 384);
        save._battleCurrencyTMP = AddPurse("currency-medals", 494);
        save._hardCurrencyTMP = AddPurse("currency-prisms", 604);
        var button = plate.AddButton(ButtonKind.Secondary, Terms + "Keep", textSize: 50).Place(22, 738, 414, 132);
        // Both plates use the same button term, so only the object's name tells the two buttons
        // apart.
        button.Object.Name = "Keep" + where;
        save.chooseSavebutton = button;
        (save.recommendedSprites, save.plainSprites) = (Kit.SpritesOf("button-primary"), Kit.SpritesOf("button-secondary"));
        return save;

        // Returns just the amount's label, since the icon beside it is set once and needs no field
        // in the container.
        Label AddPurse(string currency, float y)
        {
            var row = plate.AddSurface(Surface.Paper).Place(22, y, 414, 98).Object;
            row.AddPicture(currency).Place(22, 10, 74, 74);
            return row.AddText(TextLook.StrongOnPaper.At(40), align: TextAlign.Right).Place(110, 8, 274, 76);
        }
    }

    private static void AddNoChoice(SceneObject panels)
    {
        var (panel, body, title) = AddCloudDialog<AccountLinkingNoChoicePanel>(panels, "", height: 930);
        panel.titleText = title.label;
        panel.descriptionText = body.AddText(TextLook.Message).Place(60, 372, 760, 196);
        panel._notYetButton = body.AddButton(ButtonKind.Primary, Terms + "NotYet", textSize: 60).Place(100, 584, 680, 140);
        panel._useLocalSaveButton = body.AddButton(ButtonKind.Secondary, Terms + "KeepLocal", textSize: 42).Place(100, 748, 680, 112);
    }

    private static void AddConfirmation(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<AccountLinkConfirmationPanel>(Terms + "ConfirmTitle", height: 800, width: 880);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.AddShowcase(Palette.Dusk).Place(38, 84, 804, 272);
        panel._keptIcon = body.AddPicture("icon-cloud").Place(330, 110, 220, 220);
        // The panel receives the text's Localize component here, not the label as in the other
        // dialogs. The exclamation mark only silences the compiler: were the component absent, the
        // field would hold null.
        panel._descriptionParams = body.AddText(TextLook.Message, "").Place(60, 372, 760, 210).Get<Localize>()!;
        panel.closeButton = body.AddButton(ButtonKind.Secondary, Terms + "Back", textSize: 48).Place(50, 604, 370, 124);
        panel._confirmButton = body.AddButton(ButtonKind.Danger, Terms + "Confirm", textSize: 48).Place(440, 604, 390, 124);
    }

    private static Dialog<T> AddCloudDialog<T>(SceneObject panels, string titleTerm, float height) where T : Panel, new()
    {
        var dialog = panels.AddDialog<T>(titleTerm, height, width: 880);
        dialog.Panel.displayPriority = DisplayPriority.IgnorePriority;
        // The picture ends at 84 + 272 = 356, and callers start their text at 372; a taller
        // picture would need their texts moved too.
        dialog.Body.AddShowcase(Palette.Dusk, "account/cloud-tower").Place(38, 84, 804, 272);
        return dialog;
    }
}

/*
 * Builds the automation dialog's object tree and hands the parts that change to AutomationPanel
 * and its rows through their fields. AddTo lays out the dialog from top to bottom, calling AddRoom
 * for the picture and AddCharacter and AddMoney for the requirement rows, which both start from
 * AddRow. Siblings are drawn in the order they are added, so moving a call can change what covers
 * what. Positions are relative to the parent, so moving a parent carries its parts along.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the dialog in which a room learns to work by itself.</summary>
public static class AutomationObjects
{
    public static AutomationPanel AddTo(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<AutomationPanel>("", height: 1276, hasCross: true);
        var (panel, body) = dialog;
        panel.generatorCardName = dialog.Title.label;
        AddRoom(body, panel);

        var heading = body.AddSection("UIStatic/AutomationPanel/Requirements").Place(48, 594, 904, 60);
        panel.requirementsHeadingLabel = heading.Localize;
        panel.requirementsCountLabel = heading.Object.AddPill().label;

        // The sizes fit two rows exactly: 2 × 124 plus a gap of 12 and a padding of 2 × 16 make
        // 292, which is the 300 of the surface less 4 above and below.
        var list = body.AddSurface(Surface.Inset).Place(36, 664, 928, 300).Object.AddList(12, padding: 16).Fill(0, 4, 0, 4).Content!.Object;
        panel.requirementsRowPrototype = AddCharacter(list);
        panel.gameCurrencyAutomationRow = AddMoney(list);

        body.AddText(TextLook.Running.At(32), "UIStatic/AutomationPanel/Text").Place(40, 972, 920, 80);
        var button = body.AddPlate<StyledButton>("button-buy", "Automate").Place(150, 1068, 700, 144);
        button.Identify("AutomateConfirm");
        panel.automateButton = button;
        button.costs = true;
        // The row lines up its children in the order they are made: word, left icon, price, right
        // icon. Wrap is off so that neither text breaks onto a second line inside the button.
        var face = button.face!.Object.AddRow(14);
        face.Alignment = new Vector2(0.5f, 0.5f);
        var word = face.Object.AddText(TextLook.Button.At(56), "UIStatic/AutomationPanel/Automate");
        word.Wrap = false;
        panel.automateWord = word.Object;
        panel.automateButtonIconLeft = face.Object.AddPicture("currency-lumen").Sized(72, 72);
        panel.automateButtonLabel = face.Object.AddText(TextLook.Price);
        panel.automateButtonLabel.Wrap = false;
        panel.automateButtonIconRight = face.Object.AddPicture("arrow-up").Sized(72, 72);
        // The sprites for both looks are fetched now, so the panel can swap them. The first is the
        // look the button was built with.
        panel.requirementsMetState = Kit.SpritesOf("button-buy");
        panel.upgradeState = Kit.SpritesOf("button-secondary");

        // On the button, so that a lesson lifts both.
        var ready = button.Object.AddSticker("UIStatic/AutomationPanel/Banner").Place(560, -26, 190, 56);
        // The with expression makes a changed copy, so the shared button style keeps its outline
        // and drop.
        ready.label.Style = TextLook.Button.At(36).In(Palette.Ink) with { Outline = 0, Drop = 0 };
        ready.Object.LocalRotation = -4;
        panel.buttonBanner = ready.Localize;
        panel.buttonBannerContainer = ready.Object;
        return panel;
    }

    private static void AddRoom(SceneObject body, AutomationPanel panel)
    {
        var window = body.AddWindow().Place(38, 80, 924, 482);
        panel.generatorImage = window.picture;
        // The picture's parent is used so that the glow and the monster lie in the window with the
        // room, and over it because they come later.
        var glass = window.picture.Object.Parent!;
        glass.AddPicture("glow", Color.White.WithAlpha(0.6f)).Place(20, 60, 480, 480);
        panel.monsterImage = glass.AddPicture().Place(80, 14, 340, 460);
        // The monster's picture is chosen later and may have any shape; it is fitted into 340 by
        // 460 without stretching.
        panel.monsterImage.KeepAspect = true;
        var sign = body.AddPicture("button-square-night").Place(830, 104, 108, 108).Object;
        sign.AddPicture("goal-automate").PlaceAt(0.5f, 0.5f, 0, 5, 82, 82);
    }

    private static CardAutomationRow AddCharacter(SceneObject list)
    {
        var row = AddRow<CardAutomationRow>(list, "Character", out var place);
        var window = place.AddWindow().Place(18, 12, 94, 94);
        row.characterImage = window.picture;
        var glass = window.picture.Object.Parent!;
        row.backgrounds = [glass.AddColor(Palette.Blue.Shade)];
        // The colour was added after the character's picture and would cover it; index 0 moves it
        // behind.
        row.backgrounds[0].Object.SiblingIndex = 0;
        row.levelView = window.Object.AddLevelBadges(54);
        row.lockedIcon = place.AddPicture("icon-lock").Place(76, 66, 48, 48).Object;
        // The texts of Known and Missing take up the same space, so only one of the two containers
        // should be active at a time.
        row.labelContainer = place.AddArea("Known");
        // One label carries both lines: 2 × 42 is 84, which fits its height of 98.
        row.label = AddLabel(row.labelContainer);
        row.lockedContainer = place.AddArea("Missing");
        row.lockedLabel = row.lockedContainer.AddText(TextLook.QuietOnPaper.At(32), "UIStatic/AutomationRow/Locked", TextAlign.Left).Place(136, 12, 620, 94).Get<Localize>();
        return row;
    }

    /// <summary>
    /// Unlike the character row, this one keeps name and progress in two labels, one above the
    /// other, and has no locked state.
    /// </summary>
    private static GameCurrencyAutomationRow AddMoney(SceneObject list)
    {
        var row = AddRow<GameCurrencyAutomationRow>(list, "Money", out var place);
        row.currencyImage = place.AddPicture("currency-lumen").Place(18, 12, 94, 94);
        row.currencyNameText = place.AddText(TextLook.StrongOnPaper, align: TextAlign.Left).Place(136, 16, 620, 44);
        row.label = place.AddText(TextLook.QuietOnPaper.At(30), align: TextAlign.Left).Place(136, 58, 620, 44);
        return row;
    }

    /// <summary>
    /// Makes what both kinds of row share and gives back the surface through place, to which the
    /// caller adds its own parts. Those must stay left of the mark at 794; the texts end at 136 +
    /// 620 = 756.
    /// </summary>
    private static T AddRow<T>(SceneObject list, string name, out SceneObject place) where T : AutomationRow, new()
    {
        // The width is the list's 928 less its padding of 16 on both sides.
        place = list.AddSurface(Surface.Paper).Sized(896, 124).Object;
        place.Name = name;
        var row = place.Add<T>();
        // Begins as a check; the two sprites below let the row change it.
        row.icon = place.AddPicture("icon-check").Place(794, 22, 72, 72);
        row.hasRequirementSprite = Kit.Picture("icon-check");
        row.missingRequirementSprite = Kit.Picture("icon-cross");
        return row;
    }

    /// <summary>Two lines: who, and how far.</summary>
    private static Label AddLabel(SceneObject place) =>
        place.AddText(TextLook.StrongOnPaper with { LineHeight = 42 }, align: TextAlign.Left).Place(136, 8, 620, 98);
}

/*
 * Builds the two crate dialogs in code: the confirmation with its picture, cards and buttons, and
 * the table of odds. AddTo is the entry and adds both to the given parent. Each builder gets a
 * panel and a body from AddStoreDialog, lays parts out on the body and stores them in the panel's
 * or view's fields, which is how the panel's own code reaches them. A part that is placed but not
 * assigned is mere decoration or fixed text.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the question before a crate is opened, and its odds.</summary>
internal static class CrateDialogs
{
    private const string Terms = "UIStatic/GachaConfirmationPanel/";

    public static void AddTo(SceneObject dialogs)
    {
        AddConfirmation(dialogs);
        AddOdds(dialogs);
    }

    private static void AddConfirmation(SceneObject dialogs)
    {
        // The parts run down the height of 1190: the display from 84 to 570, the heading to 654,
        // the cards from 668 to 918 and the buttons from 960 to 1120.
        var (panel, body, title) = dialogs.AddStoreDialog<GachaConfirmationPanel>("", 1190, 1000);
        panel.title = title.Localize!;
        (panel.gachaImage, panel.backdrop) = body.AddDisplay(Palette.Dusk, 40, 84, 920, 486, margin: 50);
        panel.gachaGlow = panel.gachaImage.Object.Parent!.AddPicture("reward-rays").PlaceAt(0.5f, 0.5f, 0, 0, 700, 700);
        // The rays are added after the crate's picture and would cover it, so they take over its
        // place in the order to stand behind it.
        panel.gachaGlow.Object.SiblingIndex = panel.gachaImage.Object.SiblingIndex;
        panel.gachaGlow.Object.Add<CanvasGroup>().Alpha = 0.2f;
        panel.gachaGlow.Object.Add<Turning>().degreesPerSecond = 10;
        body.AddSection(Terms + "ChanceFor").Place(46, 594, 908, 60);
        var row = body.AddRow(12).Place(40, 668, 920, 250);
        row.Alignment = new Vector2(0.5f);
        panel.currencyCardViews = [AddCurrency(row.Object)];
        // Five cards of 174 with four gaps of 12 take 918 of the row's 920, so the row has room
        // for five at once.
        panel.upgradableCurrencyCards = [.. Enumerable.Range(0, 5).Select(_ => AddCard(row.Object))];

        // The two buttons fill the row exactly: 280 + 24 + 604 = 908. Widening one means narrowing
        // the other.
        var buttons = body.AddRow(24).Place(46, 960, 908, 160);
        buttons.Alignment = new Vector2(0.5f);
        panel.probabilityButton = buttons.Object.AddButton(ButtonKind.Secondary, Terms + "Odds", "icon-info", 44).Sized(280, 160);
        panel.probabilityButtonIdentifier = panel.probabilityButton.Identify("GachaOdds");
        panel.claimButton = buttons.Object.AddPriceButton(Terms + "Open", ButtonKind.Primary, 56).Sized(604, 160);
        panel.claimButton.Identify("GachaOpen");
        panel.Object.AddStorePurse();
    }

    private static CurrencyCardView AddCurrency(SceneObject row)
    {
        var card = row.AddSurface(Surface.Paper).Sized(174, 250).Object.Add<CurrencyCardView>();
        card.iconImage = card.Object.AddPicture("currency-cogs").Place(27, 34, 120, 120);
        card.currencyNameText = card.Object.AddText(TextLook.NarrowOnPaper).AtFoot(50, 44, margin: 10);
        return card;
    }

    private static CardFrame AddCard(SceneObject row)
    {
        var card = row.AddCardFrame<CardFrame>().Sized(174, 250);
        // Long names wrap, so the line height is kept just above the type size, 27 to 26, to hold
        // the lines close together.
        card.title.Style = card.title.Style.At(26) with { LineHeight = 27 };
        card.title.AtFoot(48, 62, margin: 6).Wrap = true;
        return card;
    }

    private static void AddOdds(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddStoreDialog<GachaProbabilityPanel>("UIStatic/GachaProbabilityPanel/Title", 1190, 1000);
        var view = panel.gachaProbabilityView = body.Add<GachaProbabilityView>();
        body.StackParts(top: 88, bottom: 56);
        var head = body.AddArea("Head").Get<Box>()!.Sized(900, 150).Object;
        view.gachaImage = head.AddPicture("crate-tin").Place(0, 0, 170, 150);
        head.AddText(TextLook.Running, "UIStatic/GachaProbabilityPanel/Text", TextAlign.Left).Place(190, 0, 710, 150);
        var well = body.AddColumn(10);
        // A row of 888 and the padding of 20 on both sides make 928; these numbers have to change
        // together.
        well.Object.Add<LayoutElement>().PreferredWidth = 928;
        well.Padding = new SliceMargins(20, 20, 20, 20);
        var rows = well.Object;
        // The backdrop is a child of the column it lies behind. Without IsIgnored the layout would
        // stack it as one more row.
        rows.AddSurface(Surface.Inset).Fill().Object.Add<LayoutElement>().IsIgnored = true;
        // The three currency rows come first and the four rarities below them. A currency row is
        // matched by tag, such as "shrd_tag_currency_soft", and a rarity row by id; only the
        // battle row is marked isMainGameOnly.
        foreach (var kind in (string[])["soft", "hard", "battle"])
        {
            var row = AddRow(view, rows, "currency-cogs");
            (row.currencyTagId, row.isMainGameOnly) = ("shrd_tag_currency_" + kind, kind == "battle");
        }
        foreach (var rarity in (string[])["common", "rare", "epic", "legendary"])
            AddRow(view, rows, "packs/card-mini-" + rarity).rarityIds = ["shrd_rarity_" + rarity];
    }

    private static PotentialEarningsView AddRow(GachaProbabilityView view, SceneObject rows, string picture)
    {
        var place = rows.AddSurface(Surface.Paper).Sized(888, 110).Object;
        var row = place.Add<PotentialEarningsView>();
        row.currencyIcon = place.AddPicture(picture).Place(20, 12, 78, 78);
        row.currencyNameText = place.AddText(TextLook.StrongOnPaper.At(36), align: TextAlign.Left).Place(118, 12, 320, 78);
        row.upToText = place.AddText(TextLook.QuietOnPaper.At(30), align: TextAlign.Left).Place(450, 12, 220, 78);
        row.percentageText = place.AddPicture("window", Palette.PaperWell).Place(682, 18, 184, 66).Object.AddText(TextLook.StrongOnPaper.At(36)).Fill();
        // The row registers itself with the view here, so callers only set what it stands for. The
        // order of the calls is both the order on screen and the order in this list.
        view.potentialEarningsContainers.Add(row);
        return row;
    }
}

/*
 * Builds the dialog that offers doubled income, with a bar that shows the remaining time on a
 * scale of hours. AddTo makes the panel, registers it with the overlay group of the game's content
 * view, then fills one IncomeAdView with the texts, bar and button that change later. The scene
 * must already hold a GameContentView.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the offer to double the income.</summary>
internal static class IncomeObjects
{
    private const int Marks = 3;
    /// <summary>
    /// Three marks of 4 hours make the full bar 12 hours, labelled 0, 4, 8 and 12 h.
    /// </summary>
    private const int HoursPerMark = 4;

    public static void AddTo(GameScene scene)
    {
        var (panel, body, title) = scene.Dialogs.AddDialog<IncomeAdPanel>(height: 1020, width: 904, hasCross: true);
        var group = scene.Dialogs.AddArea("Overlays").Add<OverlayUIContentCanvasGroup>();
        group.incomeAdPanel = panel;
        scene.Find<GameContentView>()!.overlayUIContentGroup = group;

        var view = body.Add<IncomeAdView>();
        view.gameCurrencyTagId = "shrd_tag_currency_game";
        view.titleText = title.label;

        var window = body.AddShowcase(Palette.Brass).Place(34, 80, 836, 384).picture.Object;
        window.AddFigure("tobb_hask", 190, 400, 0.8f, "victory");
        window.AddPicture("currency-lumen").Place(540, 126, 216, 216).Object.Add<ThemePictures>();
        window.AddPicture("currency-lumen").Place(438, 216, 150, 150).Object.Add<ThemePictures>();
        window.AddText(TextLook.Title.At(170)).Place(350, 20, 280, 210).Text = "×2";

        var time = body.AddRow(14).Place(60, 490, 784, 70);
        time.Alignment = new Vector2(0.5f, 0.5f);
        time.Object.AddPicture("icon-clock").Sized(52, 52);
        view.timeRemainingText = time.Object.AddText(TextLook.Strong.At(50));

        var bar = body.AddBar(BarKind.Episode).Place(52, 574, 800, 66);
        view.progressImage = bar.fill!;
        for (var mark = 0; mark <= Marks; mark++)
        {
            // The cast matters: whole-number division would put marks 1 and 2 at 0 instead of 0.33
            // and 0.67.
            var share = (float)mark / Marks;
            // The two ends of the bar get a label but no tick.
            if (mark is > 0 and < Marks)
                bar.Object.AddColor(Palette.Night.Light).PlaceAt(share, 0.5f, 0, 0, 6, 54);
            // The offset pulls the outer labels inwards: 22 to the right at share 0, 22 to the
            // left at share 1.
            bar.Object.AddText(TextLook.Strong.At(26).In(Palette.QuietOnNight)).PlaceAt(share, 0, (0.5f - share) * 44, -28, 90, 40).Text = $"{mark * HoursPerMark} h";
        }
        body.AddText(TextLook.Strong.At(31), "UIStatic/IncomeAdPanel/Text").Place(50, 700, 804, 70);
        view.adButton = body.AddAdButton(AdTriggerLocation.DoubleIncomeAd).Place(122, 804, 660, 146);
        view.watchAdButton = view.adButton.baseButton!;
    }
}

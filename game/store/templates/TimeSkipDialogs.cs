/*
 * Builds three steps of using a time skip: the question, the turning hourglass and the success
 * dialog. AddTo creates them and stores the labels, pictures and views in their panels. The
 * question borrows its button from PurchaseDialogs, and the success its whole dialog.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the question before an Hourglass is turned, its turning, and what it paid.</summary>
internal static class TimeSkipDialogs
{
    /// <summary>
    /// Sets both the clip's length and the seconds given to the effect panel, so the two stay
    /// equal.
    /// </summary>
    private const float TurningSeconds = 1.6f;

    /// <summary>
    /// The glass leans to 14 degrees at 0.2 s, is upside down at 0.75 s and has come full circle at
    /// 1.3 s. The last 0.3 s hold it still, and -360 looks the same as the start.
    /// </summary>
    private static readonly MotionClip TurnOver = new MotionClip("Turn over", TurningSeconds)
        .Move<SceneObject>("", static (glass, degrees) => glass.LocalRotation = degrees, Ease.InOutSine, (0, 0), (0.2f, 14), (0.75f, -180), (1.3f, -360));

    public static void AddTo(SceneObject dialogs)
    {
        AddConfirmation(dialogs);

        var (effect, stage, ribbon) = dialogs.AddCelebration<TimeSkipEffectPanel>(Palette.Teal, out _, middle: 960);
        (effect.displayPriority, effect.title, effect.seconds) = (DisplayPriority.IgnorePriority, ribbon.PlaceAt(0.5f, 1, 0, -420, 0, 96).label, TurningSeconds);
        effect.picture = stage.AddPicture("packs/hourglass-small").PlaceAt(0.5f, 0.5f, 0, 0, 600, 600);
        effect.picture.Object.Add<ClipPlayer>().Add(TurnOver).PlaysAtStart = true;

        var (success, body, title) = dialogs.AddGoodNews<TimeSkipSuccessfulPanel>("", 868);
        success.title = title.label;
        success.body = body.AddText(TextLook.Message).Place(60, 92, 780, 120);
        success.currencyAmountView = body.AddBundleCard<CurrencyAmountView>().Place(136, 236, 628, 370);
    }

    private static void AddConfirmation(SceneObject dialogs)
    {
        var (panel, body, title) = dialogs.AddStoreDialog<TimeSkipConfirmationPanel>("", 1020);
        (panel.title, panel.gameCurrencyTagId, panel.skipIcon) = (title.label, "shrd_tag_currency_game", Kit.Picture("icon-speed"));
        var card = panel.timeSkipCurrencyCard = body.Add<TimeSkipCurrencyCardView>();
        // This second Fill replaces the even margin from AddDisplay. The window ends at 84 + 400 =
        // 484, and the inset of 104 stops the picture at 380, where the name begins.
        card.iconImage = body.AddDisplay(Palette.Teal, 40, 84, 820, 400).Picture.Fill(20, 14, 20, 104);
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(130, 140, 84), (96, 290, 56), (686, 126, 72), (736, 280, 60)])
            body.AddPicture("icon-clock").Place(x, y, size, size);
        card.currencyNameText = body.AddText(TextLook.Name.At(36)).Place(60, 380, 780, 48);
        panel.durationText = body.AddText(TextLook.Name.At(28)).Place(60, 428, 780, 42);
        panel.body = body.AddText(TextLook.Message.At(33)).Place(60, 500, 780, 110);

        panel.benefitCurrencyContainer = body.AddSurface(Surface.Hologram).Place(120, 628, 660, 136).Object;
        var earnings = panel.benefitCurrencyContainer.AddRow().Fill(20, 0, 20, 8);
        earnings.Alignment = new Vector2(0.5f);
        panel.projectedGameCurrencyIcon = earnings.Object.AddPicture("currency-lumen").Sized(80, 80);
        panel.projectedEarningsQuantityText = earnings.Object.AddText(TextLook.Price.At(54));

        PurchaseDialogs.AddConfirmButton(panel, body, "TimeSkipConfirm").Place(120, 800, 660, 150);
        // Needs confirmButtonText, which AddConfirmButton has just set. The text's parent is the
        // button's row, so this icon follows the text; its 66 nearly matches the left icon's 58 *
        // 1.15 = 66.7.
        panel.confirmButtonIconRight = panel.confirmButtonText.Object.Parent!.AddPicture("icon-speed").Sized(66, 66);
    }
}

/*
 * Builds the trade offer and the receipt shown for it. The offer has a window with the balloon
 * above, two sides made by AddSide, and buttons to decline or accept; the receipt starts from
 * AddGoodNews. The views, labels and buttons are stored in the two panels for later use.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds Madam Ledger's offer, and her receipt.</summary>
internal static class TradeDialogs
{
    private const string Terms = "UIStatic/TradePanel/";

    public static void AddTo(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddStoreDialog<TradePanel>(Terms + "Title", 1390, 1000);
        AddBalloon(body);
        (panel.incomingView, panel.outputView) = (AddSide(body, 60), AddSide(body, 560));
        // The sides cover 60 to 440 and 560 to 940, and this picture fills the space between them
        // from 445 to 555.
        body.AddPicture("icon-swap").Place(445, 770, 110, 110);
        panel.declineButton = body.AddButton(ButtonKind.Secondary, Terms + "Decline").Place(46, 1178, 396, 140);
        panel.tradeButton = body.AddButton(ButtonKind.Primary, Terms + "Accept", textSize: 64).Place(462, 1178, 492, 140);

        var (receipt, paper) = dialogs.AddGoodNews<TradeConfirmPanel>("UIStatic/TradeConfirmationPanel/Title", 980);
        // The figure is added to the picture's parent, so it stands inside the window instead of
        // directly on the paper.
        paper.AddDisplay(Palette.Brass, 40, 84, 820, 520).Picture.Object.Parent!.AddFigure("madam_ledger", 190, 480, 0.95f, "talk");
        receipt.currencyAmountView = paper.AddSmallPrize().Place(470, 134, 290, 370);
        receipt.descriptionLabel = paper.AddText(TextLook.Message).Place(60, 630, 780, 110);
    }

    /// <summary>Her balloon is too large for the window, and rises out of the dialog.</summary>
    private static void AddBalloon(SceneObject body)
    {
        var window = body.AddWindow("rooms/tower/sky").Place(40, 84, 920, 450);
        window.picture.Tiled = true;
        var sky = window.picture.Object.Parent!;
        sky.AddPicture("glow", Color.White.WithAlpha(0.5f)).Place(620, -70, 360, 360);
        sky.AddPicture("rooms/tower/moon").Place(730, 40, 140, 140);
        sky.AddSpeech(TextLook.StrongOnPaper.At(33), Terms + "Patter", 390, 204, 500);
        var balloon = body.AddArea("Balloon");
        // The balloon takes the ribbon's index, then the window takes the balloon's. Each step
        // pushes the previous holder back, giving the order window, balloon, ribbon. Reversing the
        // two lines would put the window over the balloon.
        balloon.SiblingIndex = body.Child("Ribbon")!.SiblingIndex;
        window.Object.SiblingIndex = balloon.SiblingIndex;
        balloon.AddFigure("madam_ledger", 210, 490, 0.68f, "talk").Object.Add<BalloonDress>();
        // The shadow comes with the figure, so this has to follow AddFigure.
        balloon.Child("shadow")!.Active = false;
    }

    private static TradeOfferView AddSide(SceneObject body, float x)
    {
        var side = body.AddArea("Side").Place(x, 560, 380, 592);
        var view = side.Add<TradeOfferView>();
        view.title = side.AddText(TextLook.Strong.At(36).In(Palette.Lamp.Light), "").Place(0, 0, 380, 56).Get<Localize>()!;
        view.currencyAmountView = side.AddSmallPrize().Place(45, 92, 290, 370);
        var owned = side.AddRow(8).Place(0, 536, 380, 48);
        owned.Alignment = new Vector2(0.5f);
        owned.Object.AddText(TextLook.Quiet, Terms + "Amount").Wrap = false;
        view.currencyIcon = owned.Object.AddPicture("currency-cogs").Sized(40, 40);
        view.currencyAmountLabel = owned.Object.AddText(TextLook.Strong.At(30));
        // The container is the whole row, so switching it off hides caption, icon and number
        // together.
        view.currencyProgressContainer = owned.Object;
        return view;
    }
}

using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds Madam Ledger's offer, and her receipt.</summary>
internal static class TradeDialogs
{
    private const string Terms = "UIStatic/TradePanel/";

    public static void AddTo(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddStoreDialog<TradePanel>(Terms + "Title", 1240, 1000);
        var sky = body.AddDisplay(Palette.Night, 40, 84, 920, 340).Picture.Object.Parent!;
        sky.AddPicture("portraits/madam_ledger").Place(20, 0, 340, 340);
        sky.AddPicture("bubble-speech").Place(380, 70, 510, 200).Object.AddText(TextLook.StrongOnPaper.At(32), Terms + "Patter").Fill(36, 16, 36, 26);
        (panel.incomingView, panel.outputView) = (AddSide(body, 60), AddSide(body, 560));
        body.AddPicture("icon-swap").Place(445, 640, 110, 110);
        panel.declineButton = body.AddButton(ButtonKind.Secondary, Terms + "Decline").Place(46, 1036, 396, 140);
        panel.tradeButton = body.AddButton(ButtonKind.Primary, Terms + "Accept", textSize: 64).Place(462, 1036, 492, 140);

        var (receipt, paper) = dialogs.AddGoodNews<TradeConfirmPanel>("UIStatic/TradeConfirmationPanel/Title", 920);
        receipt.descriptionLabel = paper.AddText(TextLook.Message).Place(60, 92, 780, 110);
        receipt.currencyAmountView = paper.AddSmallPrize().Place(305, 240, 290, 370);
    }

    private static TradeOfferView AddSide(SceneObject body, float x)
    {
        var side = body.AddArea("Side").Place(x, 428, 380, 592);
        var view = side.Add<TradeOfferView>();
        view.title = side.AddText(TextLook.Strong.At(36).In(Palette.Lamp.Light), "").Place(0, 0, 380, 56).Get<Localize>()!;
        view.currencyAmountView = side.AddSmallPrize().Place(45, 92, 290, 370);
        var owned = side.AddRow(8).Place(0, 536, 380, 48);
        owned.Alignment = new Vector2(0.5f);
        owned.Object.AddText(TextLook.Quiet, Terms + "Amount").Wrap = false;
        view.currencyIcon = owned.Object.AddPicture("currency-cogs").Sized(40, 40);
        view.currencyAmountLabel = owned.Object.AddText(TextLook.Strong.At(30));
        view.currencyProgressContainer = owned.Object;
        return view;
    }
}

using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts the panels around ads into the game scene.</summary>
public static class AdObjects
{
    public static void AddTo(GameScene scene)
    {
        var (panel, body, title) = scene.Dialogs.AddDialog<TaskCompletionRewardPanel>(height: 920, width: 880);
        panel.titleText = title.label;
        var window = body.AddShowcase(Palette.Teal).Place(38, 84, 804, 480).picture.Object;
        window.AddFigure("hand_porter", 136, 440, 0.9f, "victory");
        panel.currencyAmountView = window.AddSmallPrize();
        panel.currencyAmountView.Get<Box>()!.AnchoredPosition = new Vector2(0, 24);
        panel.bodyText = body.AddText(TextLook.Message).Place(60, 580, 760, 120);
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 714, 540, 144);
    }
}

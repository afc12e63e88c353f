namespace Vessick.DependencyInjection;

/// <summary>Puts the panels around ads into the game scene.</summary>
public static class AdObjects
{
    public static void AddTo(GameScene scene)
    {
        var (panel, body, title) = scene.Dialogs.AddDialog<TaskCompletionRewardPanel>(height: 860, width: 880);
        panel.titleText = title.label;
        var window = body.AddShowcase(Palette.Teal).Place(38, 84, 804, 420).picture.Object;
        window.AddFigure("hand_porter", 150, 400, 0.9f, "victory");
        panel.currencyAmountView = window.AddSmallPrize();
        panel.currencyAmountView.Get<Box>()!.AnchoredPosition = default;
        panel.bodyText = body.AddText(TextLook.Message).Place(60, 520, 760, 120);
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 654, 540, 144);
    }
}

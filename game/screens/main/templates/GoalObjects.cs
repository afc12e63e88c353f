using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds what shows goals: the cards of the HUD and the panels about them.</summary>
internal static class GoalObjects
{
    /// <summary>A reach that covers every screen: the mouse need not travel from the goal's button to the dialog's.</summary>
    private const float Everywhere = 9000;

    public static void AddCard(SceneObject cards)
    {
        var card = cards.AddSurface(Surface.Paper).Sized(336, 186).Object;
        card.Name = "Goal";
        card.Add<LessonPage>();
        var view = card.Add<ActiveGoalView>();

        var tile = card.AddPicture("button-square").Place(16, 18, 80, 80);
        view.goalIconImage = tile.Object.AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, 62, 62);
        view.goalIconImage.KeepAspect = true;
        view.goalText = card.AddText(TextLook.StrongOnPaper.At(26) with { LineHeight = 29 }, "", TextAlign.Left).Place(104, 12, 214, 90);
        view.goalLocalize = view.goalText.Get<Localize>();

        view.progressBar = card.AddBar(BarKind.Goal).Place(16, 118, 212, 42);
        view.goalProgressText = view.progressBar.text;
        view.goalProgressText!.Style = TextLook.Small.At(28);
        var well = card.AddPicture("window", Palette.PaperWell).Place(238, 104, 80, 66);
        var reward = well.Object.AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, 58, 58);

        var claim = card.AddButton(ButtonKind.Buy, "UIStatic/ActiveGoalView/Claim", textSize: 40).Place(12, 100, 312, 80);
        claim.label!.Fill(18, 0, 74, 0);
        var prize = claim.face!.Object.AddPicture().PlaceAt(1, 0.5f, -40, 0, 62, 62);
        prize.Object.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;
        view.claimButton = claim;
        view.claimGoalButtonIdentifier = claim.Identify(sharedId: "GoalClaimButton");
        reward.KeepAspect = prize.KeepAspect = true;
        view.rewardImages = [reward, prize];

        var info = card.AddIconButton("icon-info").PlaceAt(1, 1, -13, -3, 50, 50).Widen(88);
        // So small a button is all sign.
        info.face!.Object.Children[0].Get<Box>()!.Fill(-1, -3, -1, -3);
        view.goalInfoButton = info;

        // The whole card answers, beneath its two buttons.
        var whole = card.AddArea("Whole card");
        whole.SiblingIndex = 0;
        whole.Add<Touchable>();
        view.cardButton = whole.Add<CardButton>().ShineOn(card);
        whole.Add<ButtonPressAudio>();
    }

    public static void AddPanels(SceneObject dialogs)
    {
        AddComplete(dialogs);
        var fresh = AddExplained<GoalNewPanel>(dialogs, "UIStatic/GoalNewPanel/Title", 1068, out var freshBody);
        fresh.confirmButton = freshBody.AddButton(ButtonKind.Primary, "UIStatic/GoalNewPanel/Confirm", textSize: 56).Place(190, 862, 500, 132).Widen(Everywhere);

        var known = AddExplained<GoalProgressPanel>(dialogs, "UIStatic/GoalProgressPanel/Title", 1178, out var body);
        known.closeButton = body.AddCloseButton();
        var prize = body.AddSurface(Surface.Night).Place(90, 852, 700, 96).Object;
        prize.AddText(TextLook.Quiet, "UIStatic/GoalProgressPanel/Reward", TextAlign.Left).Place(32, 8, 170, 76);
        known.rewardIconImage = prize.AddPicture().Place(204, 10, 74, 74);
        known.rewardIconImage.KeepAspect = true;
        known.rewardText = prize.AddText(TextLook.Strong, align: TextAlign.Left).Place(292, 8, 390, 76);
        known.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 56).Place(190, 976, 500, 128).Widen(Everywhere);
        known.closeButton.Object.SiblingIndex = int.MaxValue;
    }

    private static void AddComplete(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<GoalCompletePanel>("UIStatic/GoalCompletePanel/Title", height: 860, width: 880, hasCross: true);
        var (panel, body) = dialog;
        dialog.Title.Object.Get<Image>()!.Sprite = Kit.Picture("ribbon-gold");
        panel.Object.AddTriumph();

        panel.goalText = body.AddText(TextLook.Message.In(Palette.QuietOnNight), "").Place(60, 92, 760, 66).Get<Localize>();
        var window = body.AddShowcase(Palette.Brass).Place(50, 174, 780, 382).picture.Object;

        panel.gachaRewardView = AddView<GachaRewardView>(window);
        panel.gachaRewardView.gachaImage = AddPrize(panel.gachaRewardView.Object, 290);

        var currency = panel.currencyRewardView = AddView<CurrencyRewardView>(window);
        currency.rewardImage = AddPrize(currency.Object, 230);
        currency.rewardImage.Object.Get<Box>()!.AnchoredPosition = new Vector2(0, 34);
        currency.rewardAmountText = currency.Object.AddText(TextLook.Price.At(72)).PlaceAt(0.5f, 0, 0, 62, 500, 90);

        var card = panel.upgradeableCurrencyRewardView = AddView<UpgradeableCurrencyRewardView>(window);
        // A hand of cards, lest it be taken for the room or the Garvan.
        foreach (var side in (int[])[-1, 1])
            card.Object.AddPicture("prize-back").PlaceAt(0.5f, 0.5f, side * 100, 0, 188, 258).Object.LocalRotation = side * -14;
        card.currencyAmountView = card.Object.AddSmallPrize().PlaceAt(0.5f, 0.5f, 0, 8, 224, 282);

        panel.rewardText = body.AddText(TextLook.Message.At(40), "UIDynamic/GoalCompletePanel/Reward").Place(50, 574, 780, 70).Get<Localize>();
        panel.claimButton = body.AddButton(ButtonKind.Primary, "UIStatic/GoalCompletePanel/Claim", textSize: 62).Place(150, 654, 580, 140).Widen(Everywhere);
        panel.closeButton!.Object.SiblingIndex = int.MaxValue;
    }

    /// <summary>What a goal asks for, with a picture of it and how far the player is.</summary>
    private static T AddExplained<T>(SceneObject dialogs, string title, float height, out SceneObject body) where T : GoalTypePanel, new()
    {
        var (panel, frame) = dialogs.AddDialog<T>(title, height, width: 880);
        body = frame;
        var window = frame.AddShowcase(Palette.Blue).Place(50, 100, 780, 400).picture.Object;
        var sign = AddView<Image>(window);
        panel.standardView.goalPresentationStandard = sign.Object;
        panel.standardView.goalIconImage = AddPrize(sign.Object, 250);
        panel.generatorView.goalPresentationGenerator = AddView<Image>(window).Object;
        panel.generatorView.generatorMapImage = panel.generatorView.goalPresentationGenerator.AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, 973, 400);
        var plate = panel.generatorView.goalPresentationGenerator.AddPicture("room-sign").Place(20, 316, 340, 64);
        panel.generatorName = plate.Object.AddText(TextLook.Button.At(40) with { Outline = 0, Drop = 0 }).Fill(16, 0, 16, 0);

        panel.goalText = frame.AddText(TextLook.Message.At(40), "").Place(50, 516, 780, 100);
        panel.goalLocalize = panel.goalText.Get<Localize>();
        panel.howTo = frame.AddText(TextLook.Running.At(32)).Place(60, 704, 760, 130);
        var progress = frame.AddBar(BarKind.Goal).Place(140, 626, 600, 62);
        progress.text!.Style = TextLook.Price.At(34);
        panel.goalProgress = progress.Object.Add<GoalProgress>();
        panel.goalProgress.progressBar = progress;
        panel.goalProgress.goalProgressText = progress.text;
        return panel;
    }

    private static T AddView<T>(SceneObject window) where T : Component, new() => window.AddArea(typeof(T).Name).Add<T>();

    private static Image AddPrize(SceneObject parent, float size)
    {
        var prize = parent.AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, size, size);
        prize.KeepAspect = true;
        return prize;
    }
}

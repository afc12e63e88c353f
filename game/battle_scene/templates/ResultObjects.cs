using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the screen that tells how a battle ended.</summary>
internal static class ResultObjects
{
    private const string Terms = "UIStatic/BattleResult/";
    private const string Tips = "UIStatic/BattleTips/";
    private const int Lanes = 5;

    /// <summary>Where the frame begins and the guild stands, from the top of the design.</summary>
    private const float Ground = 860;

    private static readonly AnimatorTable Counted = new AnimatorTable()
        .Trigger(CharacterBattleView.IsUpgraded)
        .State("Still")
        .State("Counted", new MotionClip("Counted", 1).Scale("", (0, 1), (0.35f, 1.16f), (1, 1)))
        .GoFromAny("Counted", CharacterBattleView.IsUpgraded);

    public static void AddTo(SceneObject screens)
    {
        var panel = screens.AddOverlay<BattleResultPanel>().Unqueued();
        (panel.tintFadeInDuration, panel.victoryStingSound, panel.failureStingSound) = (0.25f, "Sting_Victory", "Sting_Defeat");
        (panel.outcomeContainerStartingScale, panel.outcomeContainerScaleInDuration, panel.outcomeContainerScaleInEaseType) = (0.2f, 0.35f, Ease.OutBack);
        (panel.mainContainerSizeDeltaDuration, panel.mainContainerSizeDeltaEaseType) = (0.35f, Ease.OutCubic);
        var tint = panel.Object.AddArea("Tint");
        panel.tintCanvasGroup = tint.Add<CanvasGroup>();
        tint.AddColor(Palette.Dim.WithAlpha(0.9f)).TakesTouches = true;

        var stage = panel.Object.AddArea("Stage").Get<Box>()!.PlaceAt(0.5f, 0.5f, 0, 0, 1080, 1920).Object;
        panel.light = AddLight(stage);
        var main = panel.mainContainerTransform = stage.AddArea("Main").Get<Box>()!;
        main.Pivot = new Vector2(0.5f, 0);
        main.Fill();
        panel.victoryMainContentContainer = AddVictory(main.Object);
        panel.defeatMainContentContainer = AddLoss(main.Object);
        AddOutcome(panel, stage);
    }

    private static CanvasGroup AddLight(SceneObject stage)
    {
        var light = stage.AddArea("Light");
        light.AddSunburst(380).Color = Palette.Lamp.Base.WithAlpha(0.16f);
        light.AddConfetti(rate: 10);
        return light.Add<CanvasGroup>();
    }

    private static void AddOutcome(BattleResultPanel panel, SceneObject stage)
    {
        var outcome = panel.battleOutcomeContainer = stage.AddArea("Outcome").Add<BattleOutcomeContainer>();
        var place = outcome.Object;
        var glory = outcome.rainbowMask = place.AddArea("Glory");
        glory.AddPicture("glow", Color.White.WithAlpha(0.7f)).Place(190, Ground - 640, 700, 700);
        glory.AddPicture("effects/rainbow").Place(0, Ground - 720, 1080, 580);

        // The first stands in the middle and before the others.
        outcome.evenShift = 105;
        outcome.figures = [.. ((float[])[895, 185, 725, 355, 540]).Select(x => place.AddArea("Place").AddFigure("mara_quill", x, Ground - 56, 0.95f, looksLeft: x > 540)).Reverse()];

        panel.victoryBannerContainer = AddBanner("ribbon-gold");
        panel.defeatBannerContainer = AddBanner("ribbon-defeat");
        var remark = panel.defeatBannerContainer.AddPicture("bubble-speech").Place(310, 250, 460, 130).Object;
        remark.AddPicture("bubble-tail").PlaceAt(0.5f, 0, 0, -22, 70, 70);
        remark.AddText(TextLook.StrongOnPaper.At(46), Terms + "Loss/Remark").Fill(24, 10, 24, 18);
        outcome.outcomeLabel = place.AddText(TextLook.Title.At(88), "").Place(280, Ground - 66, 520, 116).Get<Localize>()!;

        SceneObject AddBanner(string picture)
        {
            var banner = place.AddArea("Banner");
            banner.AddPicture(picture).Place(300, Ground - 48, 480, 96).Object.LocalScale = new Vector2(1.45f);
            return banner;
        }
    }

    private static (T Container, SceneObject Body) AddFrame<T>(SceneObject main, float height, BarKind health, float cardsFrom = 92) where T : MainBattleResultContainer, new()
    {
        var container = main.AddArea(typeof(T).Name).Add<T>();
        var body = container.Object.AddSurface(Surface.Main).Place(40, Ground, 1000, height).Object;
        var cards = body.AddRow(10).Place(40, cardsFrom, 920, 222);
        cards.Alignment = new Vector2(0.5f);
        container.characters = [.. Enumerable.Range(0, Lanes).Select(_ => AddCard(cards.Object, health))];
        return (container, body);
    }

    private static CharacterBattleView AddCard(SceneObject row, BarKind health)
    {
        var (place, background, portrait) = row.AddFighterCard(176, 222, 56);
        var card = place.Add<CharacterBattleView>();
        var bar = place.AddBar(health).Place(34, 174, 134, 38);
        (card.backgroundImage, card.portraitImage, card.healthSlider, card.healthLabel) = (background, portrait, bar.fill!, bar.text!);
        card.victoryHealthIcon = place.AddPicture("icon-health").Place(4, 170, 46, 46).Object;
        card.defeatHealthIcon = place.AddPicture("effects/health-out").Place(4, 170, 46, 46).Object;
        card.defeatedOverlay = portrait.Object.Parent!.AddColor(Palette.Grey.Shade.WithAlpha(0.75f)).Object;
        card.defeatedOverlay.AddText(TextLook.Title.At(54), "Battle/Word/Out").Fill(8, 8, 8, 8).Object.LocalRotation = 12;
        card.defeatedTint = Palette.Red.Base;
        card.animator = place.Add<StateAnimator>();
        card.animator.Table = Counted;
        return card;
    }

    private static BattleVictoryContainer AddVictory(SceneObject main)
    {
        var (victory, body) = AddFrame<BattleVictoryContainer>(main, 950, BarKind.Goal);

        var mini = victory.miniVictoryContainer = body.AddArea("Mini").Add<MiniVictoryContainer>();
        (mini.crateImage, mini.paramsManager) = AddCrate(mini.Object, Terms + "Mini/Victory", "UIDynamic/BattleResult/Mini/Crate");

        var daily = victory.dailyPvpVictoryContainer = body.AddArea("Daily").Add<DailyPvpVictoryContainer>();
        (daily.crateImage, daily.pointsParamsManager) = AddCrate(daily.Object, Terms + "DailyPvp/Victory/Title", "UIDynamic/BattleResult/DailyPvp/Victory/Points");
        (daily.characters, daily.sequenceSpeed) = (victory.characters, 0.5f);

        var boss = victory.bossVictoryContainer = body.AddArea("Boss").Add<BossVictoryContainer>();
        (boss.characters, boss.fillSpeed, boss.ghostBarFillSpeed) = (victory.characters, 0.7f, 0.35f);
        (boss.garvanHighlightSound, boss.barFillSound) = ("Reward_Medals", "UI_BarFill");
        boss.survivingGarvansText = boss.Object.AddText(TextLook.Message).Place(50, 350, 900, 56);
        var plate = boss.Object.AddSurface(Surface.Hologram).Place(44, 440, 912, 250).Object;
        plate.AddText(TextLook.Strong.In(Palette.Teal.Light), Terms + "Boss/Bonus", TextAlign.Left).Place(44, 40, 540, 56);
        boss.bonusRewardsPercentText = plate.AddText(TextLook.Section.At(84), align: TextAlign.Right).Place(590, 16, 280, 104);
        var bar = plate.AddBar(BarKind.Episode, hasGhost: true).Place(40, 132, 832, 62);
        (boss.rewardBar, boss.rewardGhostBar) = (bar.fill!, bar.ghost!);

        var claim = victory.claimRewardsButton = body.AddButton(ButtonKind.Primary, Terms + "Claim", textSize: 64).Place(200, 744, 600, 146);
        claim.IdentifyAndReport("ResultContinue");
        return victory;
    }

    private static (Image Crate, Localize Prize) AddCrate(SceneObject block, string title, string prize)
    {
        block.AddText(TextLook.Message, title).Place(50, 350, 900, 56);
        var plate = block.AddSurface(Surface.Hologram).Place(44, 430, 912, 280).Object;
        plate.AddPicture("glow", Color.White.WithAlpha(0.7f)).Place(30, -20, 320, 320);
        var crate = plate.AddPicture().Place(70, 20, 240, 230);
        crate.KeepAspect = true;
        return (crate, plate.AddText(TextLook.Section.At(68), prize).Place(340, 30, 540, 210).Get<Localize>()!);
    }

    private static BattleLossContainer AddLoss(SceneObject main)
    {
        var (loss, body) = AddFrame<BattleLossContainer>(main, 1030, BarKind.Enemy, cardsFrom: 132);
        // The faces are the others', and in a daily battle they may be one's own as well.
        body.AddText(TextLook.Strong, Terms + "Loss/StillStanding").Place(60, 78, 880, 48);
        body.AddSection(Tips + "Title/Upper").Place(46, 364, 908, 56);
        var well = body.AddSurface(Surface.Inset).Place(36, 424, 928, 402).Object.AddColumn(8).Fill(14, 14, 14, 14);
        well.Alignment = new Vector2(0.5f);
        loss.weaponCollectionButton = AddHelp("icon-power", Terms + "Loss/Actions/Upgrade", Tips + "UpgradeWeapons", "Go");
        loss.weaponCollectionIdentifier = loss.weaponCollectionButton.Identify("ResultWeapons");
        loss.battleStoreButton = AddHelp("footer-store", "UIStatic/BattleHub/Store", Tips + "PowerfulGarvans", "Shop");
        loss.battleStoreIdentifier = loss.battleStoreButton.Identify("ResultStore");
        loss.Object.ShowWithStore(loss.battleStoreButton.Object.Parent!);

        var tips = loss.tips = well.Object.AddColumn(8).Object.Add<BattleTipsContainer>();
        (tips.content, tips.battleTipViewTemplate) = (tips.Object, Template.Of(Tip));
        tips.battleTipData = [new BattleTipData { Identifier = "formation", Image = Kit.Picture("icon-swap"), MessageTerm = Tips + "BattleFormation" }];

        loss.notNowButton = body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Cancel").Place(44, 844, 340, 136);
        loss.nowNowIdentifier = loss.notNowButton.Identify("ResultNotNow");
        loss.tryAgainButton = body.AddButton(ButtonKind.Primary, Terms + "TryAgain", textSize: 62).Place(408, 844, 548, 136);
        loss.tryAgainIdentifier = loss.tryAgainButton.Identify("ResultTryAgain");
        loss.continueButton = body.AddButton(ButtonKind.Primary, Terms + "Continue", textSize: 62).Place(200, 844, 600, 136);
        loss.continueIdentifier = loss.continueButton.Identify("ResultOnwards");
        return loss;

        BaseButton AddHelp(string picture, string title, string message, string action)
        {
            var row = AddAdvice(well.Object, title, message, width: 560);
            row.image.Sprite = Kit.Picture(picture);
            return row.tryButton = row.Object.AddButton(ButtonKind.Secondary, Terms + "Loss/Actions/" + action, textSize: 42).PlaceAt(1, 0.5f, -112, 3, 190, 96);
        }
    }

    private static SceneObject Tip()
    {
        var tip = AddAdvice(new SceneObject("Tips"), Terms + "Tip", "", width: 760).Object;
        tip.Parent = null;
        return tip;
    }

    private static BattleTipView AddAdvice(SceneObject list, string title, string message, float width)
    {
        var paper = list.AddSurface(Surface.Paper).Sized(900, 119).Object;
        var view = paper.Add<BattleTipView>();
        view.image = paper.AddPicture("window", Palette.Night.Light).Place(18, 11, 90, 90).Object.AddPicture().Fill(10, 10, 10, 10);
        paper.AddText(TextLook.StrongOnPaper, title, TextAlign.Left).Place(126, 10, width, 46);
        view.messageLabel = paper.AddText(TextLook.QuietOnPaper, message, TextAlign.Left).Place(126, 56, width, 42).Get<Localize>()!;
        return view;
    }
}

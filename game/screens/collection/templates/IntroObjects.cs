using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the panels in which newcomers are introduced.</summary>
internal static class IntroObjects
{
    public static void AddTo(SceneObject dialogs)
    {
        AddGarvan(dialogs);
        AddMonster(dialogs);
    }

    private static void AddGarvan(SceneObject dialogs)
    {
        var (panel, stage, title) = AddIntro<CharacterIntroGarvanPanel>(dialogs, "UIStatic/CharacterIntroPanel/Garvan");
        panel.title = title.Localize;
        panel.role = stage.AddText(TextLook.Message with { Outline = 8 }, "").Place(60, 180, 960, 100).Get<Localize>();
        var feet = panel.characterImage.Object.Parent!.AddArea("Alive");
        panel.figure = new SceneObject("Figure", feet).Place(540, 1176, 0, 0).Add<Skeleton>();
        panel.figure.IsUnscaled = true;
        var plates = AddPlates(stage);

        var garvan = AddPlate(plates);
        panel.garvanPortrait = garvan.AddWindow().Place(24, 24, 92, 92).picture;
        panel.garvanDescription = garvan.AddText(TextLook.Quiet.At(26) with { LineHeight = 32 }, align: TextAlign.Left).Place(134, 16, 346, 108);
        var facts = garvan.AddColumn(10).Place(24, 134, 454, 240).Object;
        panel.levelText = facts.AddFactRow<ModifierRowItem>(454, "badge-level", "UIStatic/StatContainer/Level").previousModifierLabel;
        panel.garvanStatsView = facts.AddFacts(454);
        panel.rarityText = facts.AddFactRow<ModifierRowItem>(454, "icon-star", "UIStatic/CharacterIntroPanel/Rarity").previousModifierLabel;

        var weapon = AddPlate(plates);
        panel.weaponPlate = weapon;
        panel.weaponImage = weapon.AddShowcase(Palette.Blue).Place(24, 24, 92, 92).picture;
        panel.weaponName = weapon.AddText(TextLook.Strong, align: TextAlign.Left).Place(134, 26, 346, 46);
        weapon.AddText(TextLook.Quiet.At(27), "UIStatic/CharacterIntroPanel/Weapon", TextAlign.Left).Place(134, 72, 346, 40);
        panel.weaponStatsView = weapon.AddWeaponFacts(454).Place(24, 134, 454, 240);
    }

    private static void AddMonster(SceneObject dialogs)
    {
        var (panel, stage, _) = AddIntro<CharacterIntroMonsterPanel>(dialogs, "UIStatic/CharacterIntroPanel/Monster");
        var figure = panel.characterImage.Object.Parent!;
        panel.generatorImage = figure.AddWindow().Place(60, 640, 960, 395).picture;
        figure.Child("Window")!.SiblingIndex = 0;

        stage.Child("Shadow")!.Active = false;

        var plates = AddPlates(stage);
        plates.Parent!.AddText(TextLook.Message with { Outline = 8 }, "UIStatic/CharacterIntroPanel/MonsterRemark").Place(110, 1660, 860, 110);
        var facts = AddPlate(plates, height: 202).AddColumn(10).Fill(24, 24, 24, 24).Object;
        var production = panel.productionView = facts.Add<GeneratorProductionView>();
        production.totalProductionValueLabel = AddFact("goal-collect", "UIStatic/GeneratorModifierPanel/PayoutTitle");
        production.productionTimeLabel = AddFact("icon-clock", "UIStatic/GeneratorModifierPanel/CycleTitle");

        Label AddFact(string picture, string term) => facts.AddFactRow<ModifierRowItem>(454, picture, term).previousModifierLabel!;
    }

    private static Dialog<T> AddIntro<T>(SceneObject dialogs, string title) where T : CharacterIntroPanel, new()
    {
        var intro = dialogs.AddCelebration<T>(Palette.Blue, out var rays, title);
        var (panel, stage) = intro;
        panel.displayPriority = DisplayPriority.High;
        panel.rays = rays;
        panel.animator = stage.Add<StateAnimator>();
        panel.animator.Table = IntroMotion.Table;

        stage.AddPicture("glow").Place(-60, 160, 1200, 1200);
        var shadow = stage.AddPicture("shadow").Place(210, 1122, 660, 108).Object;
        shadow.Name = "Shadow";
        shadow.Add<CanvasGroup>();
        var figure = stage.AddArea("Figure");
        panel.characterImage = figure.AddPicture().Place(200, 300, 680, 890);
        panel.characterOffsetImage = figure.AddPicture().Place(240, 560, 600, 620);
        panel.characterImage.KeepAspect = panel.characterOffsetImage.KeepAspect = true;

        panel.characterName = stage.AddText(TextLook.Title.At(130) with { Drop = 9 }).PlaceAt(0.5f, 0.5f, 0, -300, 1040, 150);
        panel.characterName.Object.Name = "Name";
        panel.characterName.Object.Add<CanvasGroup>();
        var hint = stage.AddText(TextLook.Button.At(52), "UIStatic/Common/TapToContinue").Place(140, 1796, 800, 70);
        hint.Object.Name = "Hint";
        hint.Object.Add<CanvasGroup>();

        var tap = stage.AddArea("Close");
        tap.Get<Box>()!.Fill(-1600, -1600, -1600, -1600);
        tap.Add<Touchable>();
        panel.closeButton = tap.Add<BaseButton>();
        tap.Add<ButtonPressAudio>();
        return intro;
    }

    private static SceneObject AddPlates(SceneObject stage)
    {
        var place = stage.AddArea("Plates");
        place.Add<CanvasGroup>();
        var row = place.AddRow(24).Place(26, 1340, 1028, 400);
        row.Alignment = new Vector2(0.5f, 0.5f);
        return row.Object;
    }

    private static SceneObject AddPlate(SceneObject row, float height = 400) => row.AddSurface(Surface.Night).Sized(502, height).Object;
}

using System.Numerics;
using static Vessick.DependencyInjection.EffectParts;

namespace Vessick.DependencyInjection;

/// <summary>The scene in which one battle is fought. It is laid over the tower's, and goes afterwards.</summary>
public static class BattleScene
{
    public const string Name = "Scenes/Battle";

    private const int Lanes = 5;
    private const float DesignAspect = 9f / 16;

    private static readonly AnimatorTable Marker = new AnimatorTable()
        .Bool(FighterGridPosition.IsPopulated, true).Trigger(FighterGridPosition.IsFriendly).Trigger(FighterGridPosition.IsEnemy)
        .State("Taken", new MotionClip("Taken", 0.1f).Show("lane-free", (0, false)).Show("ring", (0, true)))
        .State("Free", new MotionClip("Free", 0.9f, ClipWrap.Loop).Show("lane-free", (0, true)).Show("ring", (0, false)).Scale("lane-free", (0, 1.15f), (0.45f, 1.28f), (0.9f, 1.15f)))
        .Go("Taken", "Free", "!" + FighterGridPosition.IsPopulated)
        .Go("Free", "Taken", FighterGridPosition.IsPopulated);

    public static void Build(Scene scene)
    {
        var root = scene.Add("Battle");
        root.Add<DrawLayer>().Layer = DrawLayers.Battle;
        root.Add<ScreenHold>().holder = ScreenHolder.Battle;
        root.Add<BattleInstaller>();
        var camera = new SceneObject("Battle camera", root).Add<Camera>();
        (camera.CameraDepth, camera.Shows, camera.Background) = (5, DrawLayers.Battle, Palette.Ink);

        var player = root.Add<BattlePlayer>();
        var grid = player.fighterGrid = new SceneObject("Lanes", root).Add<FighterGrid>();
        player.endBattleDuration = 1.5f;
        (grid.config, grid.battleSceneCamera, grid.battlePlayer, grid.beamInSound) = (Layout(), camera, player, "Fight_BeamIn");
        grid.backgroundTransform = AddBackground(root);
        grid.playerTeamPositions = [.. Enumerable.Range(0, Lanes).Select(_ => AddPosition(grid.Object, BattleTeam.Player))];
        grid.enemyTeamPositions = [.. Enumerable.Range(0, Lanes).Select(_ => AddPosition(grid.Object, BattleTeam.Enemy))];
        grid.commotion = AddCommotion(root, camera);

        var canvas = new SceneObject("Bars", root).Add<Canvas>();
        (canvas.Camera, canvas.SortingLayer, canvas.SortingOrder) = (camera, SortingLayers.Foreground, 45);
        var safe = canvas.Object.AddArea("Safe area");
        safe.Add<SafeAreaBox>();
        grid.battleTeamStatsDisplay = AddTeamStats(safe, player);
        player.speedupControls = AddSpeeds(safe, player);
        player.battleOptions = AddOptions(safe);
    }

    private static FighterGridConfig Layout()
    {
        return new FighterGridConfig
        {
            DepthOffset = 0.1f,
            // Who strikes at the back row stands before the front row, not in it.
            SmallHorizontalOffset = Length(225),
            LargeHorizontalOffset = Length(360),
            Lanes = Lanes,
            NearestScale = 1.2f,
            StrategyStartingVerticalPosition = Length(960 - 405),
            StrategyPositionVerticalOffset = Length(139),
            StrategyFighterScale = Curve.Straight(0.75f, 0.75f),
            BattleStartingVerticalPosition = Length(960 - 800),
            BattlePositionVerticalOffset = Length(205),
            BattleFighterScale = Curve.Straight(1, 1),
            // A taller screen than the design is still covered.
            BackgroundScale = new Curve([.. ((float[])[0.25f, 0.35f, 0.45f, DesignAspect]).Select(static aspect =>
                new CurveKey(aspect, 1.02f * DesignAspect / aspect, -DesignAspect / (aspect * aspect), -DesignAspect / (aspect * aspect)))]),
            BackgroundSelectionViewVerticalOffset = Length(335),
            BossScaleModifier = 1.1f,
        };

        static Curve Length(float pixels) => Curve.Straight(Pixels(pixels, 0).X, Pixels(pixels, 0).X);
    }

    private static SceneObject AddBackground(SceneObject root)
    {
        var background = new SceneObject("Background", root).Add<BattleBackground>();
        background.backgroundSpriteRenderer = AddPart(0);
        background.continuations = Array.ConvertAll(WideScenery.Places, AddPart);
        Array.ForEach([-1, 1], AddDusk);
        return background.Object;

        // The light is where the fight is.
        void AddDusk(int side)
        {
            // Over both pictures of its side.
            var size = new Vector2(2 * Canvas.DesignSize.Y, 2 * Canvas.DesignSize.X);
            var dusk = new SceneObject("Dusk", background.Object) { LocalPosition = Pixels(1.5f * side * WideScenery.Step, 0) }.Add<WorldSprite>();
            (dusk.Sprite, dusk.SortingOrder) = (Kit.Picture("fade-up"), -99);
            (dusk.Object.LocalScale, dusk.Object.LocalRotation) = (size / dusk.Sprite.Size, side * 90);
        }

        WorldSprite AddPart(int index)
        {
            var part = new SceneObject("Picture", background.Object) { LocalPosition = Pixels(index * WideScenery.Step, 0) }.Add<WorldSprite>();
            (part.FlipX, part.SortingOrder) = (WideScenery.IsMirrored(index), -100 - Math.Abs(index));
            return part;
        }
    }

    private static FighterGridPosition AddPosition(SceneObject lanes, BattleTeam team)
    {
        var place = new SceneObject($"{team} lane", lanes);
        var position = place.Add<FighterGridPosition>();
        (position.team, position.scaleOutDuration) = (team, 0.2f);
        position.availableColor = team == BattleTeam.Player ? Palette.Teal.Light : Palette.Red.Base;
        var marker = position.scaler = new SceneObject("Marker", place);
        position.indicatorAnimator = marker.Add<StateAnimator>();
        position.indicatorAnimator.Table = Marker;
        var ring = marker.AddEffectPicture("mark", order: OnFloor);
        (ring.Object.Name, ring.Object.LocalScale) = ("ring", new Vector2(0.85f));
        position.spriteRenderers = [ring];
        var free = marker.AddEffectPicture("ui/lane-free", order: OnFloor).Object;
        (free.Name, free.Active) = ("lane-free", false);
        position.characterParent = new SceneObject("Fighter", place);
        if (team == BattleTeam.Enemy)
            return position;
        position.beamInEffect = place.AddBeam<BeamInEffect>(position.characterParent);
        var reach = FighterObjects.AddWorldCanvas(new SceneObject("Reach", marker), 0).Object;
        reach.AddArea("Touch").Add<TouchArea>().PlaceAt(0.5f, 0.5f, 0, 100, 190, 300);
        return position;
    }

    private static BattleCommotion AddCommotion(SceneObject root, Camera camera)
    {
        var commotion = new SceneObject("Words and numbers", root).Add<BattleCommotion>();
        (commotion.battleCamera, commotion.wordHeight) = (camera, Pixels(0, 350).Y);
        (commotion.shakeMagnitude, commotion.shakeSeconds) = (Pixels(8, 0).X, 0.15f);
        commotion.shoutTemplate = Word(FighterObjects.Lettering(120, Color.White));
        commotion.whisperTemplate = Word(TextLook.Name.At(48));
        return commotion;

        static FloatingNumber Word(TextStyle look)
        {
            var word = FighterObjects.Floating(look, FighterObjects.Words, width: 450);
            (word.Lifetime, word.Rise) = (0.49f, 0);
            return word;
        }
    }

    private static BattleTeamStatsDisplay AddTeamStats(SceneObject screen, BattlePlayer player)
    {
        var stats = screen.AddArea("Teams").Add<BattleTeamStatsDisplay>().PlaceAt(0.5f, 1, 0, -85, 1080, 170);
        stats.battlePlayer = player;
        AddSide(stats.garvans, isLeft: true, "Guild", BarKind.Goal, "portraits/mara_quill");
        AddSide(stats.enemies, isLeft: false, "Opponents", BarKind.Enemy, "daily/avatar-unknown");
        return stats;

        void AddSide(BattleTeamStatsDisplay.Side side, bool isLeft, string name, BarKind kind, string fallback)
        {
            var area = stats.Object.AddArea(name);
            Put(area.AddSurface(Surface.Night), 90, 26, 444, 128);
            Put(area.AddText(TextLook.Button.At(32) with { Drop = 0 }, "UIStatic/BattleTeamStats/" + name, isLeft ? TextAlign.Left : TextAlign.Right), 154, 38, 160, 44);
            var power = Put(area.AddCount("icon-power", TextLook.Strong.At(31).In(Palette.Lamp.Light)), 316, 38, 196, 44);
            power.Get<RowLayout>()!.Alignment = new Vector2(isLeft ? 1 : 0, 0.5f);
            var bar = Put(area.AddBar(kind), 146, 88, 370, 44);
            (side.powerDisplay, side.healthFill, side.healthText) = (power.label, bar.fill!, bar.text!);

            var medal = Put(area.AddPicture("round", Palette.Ink), 8, 24, 130, 130).Object;
            var glass = medal.AddPicture("round", isLeft ? Palette.Blue.Shade : Palette.Red.Shade).Fill(8, 8, 8, 8).Object;
            glass.Add<SpriteMask>().Sprite = Kit.Picture("round");
            side.avatarImage = glass.AddPicture().Fill(-8, -4, -8, -12);
            (side.avatarContainer, side.fallbackAvatarContainer) = (side.avatarImage.Object, glass.AddPicture(fallback).Fill(-8, -4, -8, -12).Object);
            glass.LocalScale = new Vector2(isLeft ? 1 : -1, 1);

            T Put<T>(T thing, float x, float y, float width, float height) where T : Component => thing.Place(isLeft ? x : 1080 - x - width, y, width, height);
        }
    }

    private static BattleSpeedupControls AddSpeeds(SceneObject screen, BattlePlayer player)
    {
        var controls = screen.AddArea("Speeds").Add<BattleSpeedupControls>().PlaceAt(0.5f, 0, 0, 85, 1080, 170);
        controls.Object.Active = false;
        controls.battlePlayer = player;
        controls.backgroundImage = controls.Object.AddPicture("footer-bar").Fill(-HudObjects.Beside, 0, -HudObjects.Beside, -200);
        controls.speedValues = [1, 2];
        controls.speedupButtons = [AddSpeed("Speed1", 310), AddSpeed("Speed2", 550)];
        (controls.activeButtonBackground, controls.activeButtonPressedBackground) = (Kit.Picture("button-primary"), Kit.Picture("button-primary-pressed"));
        (controls.availableButtonBackground, controls.availableButtonPressedBackground) = (Kit.Picture("button-secondary"), Kit.Picture("button-secondary-pressed"));
        (controls.lockedButtonBackground, controls.lockedButtonIcon, controls.activeButtonIcon) = (Kit.Picture("button-disabled"), Kit.Picture("icon-lock"), Kit.Picture("icon-speed"));
        (controls.lockedHorizontalPadding, controls.availableHorizontalPadding, controls.activeHorizontalPadding) = (16, 24, 16);
        return controls;

        BattleSpeedupButton AddSpeed(string name, float x)
        {
            var button = controls.Object.AddPlate<StyledButton>("button-secondary", name).Place(x, 40, 220, 112);
            var speed = button.Object.Add<BattleSpeedupButton>();
            var row = button.face!.Object.AddRow(10);
            row.Alignment = new Vector2(0.5f);
            (speed.Button, speed.LayoutGroup) = (button, row);
            speed.IconImage = row.Object.AddPicture().Sized(56, 56);
            speed.Text = row.Object.AddText(TextLook.Button.At(54));
            speed.Tooltip = button.Object.AddTooltip(440);
            return speed;
        }
    }

    private static BattleOptions AddOptions(SceneObject screen)
    {
        var options = screen.AddArea("Options").Add<BattleOptions>().PlaceAt(0.5f, 1, 0, -240, 564, 104);
        options.Object.Active = false;
        options.winButton = options.Object.AddButton(ButtonKind.Buy, "UIStatic/BattleCompletionStatus/Win/Upper").Place(0, 0, 210, 104);
        options.loseButton = options.Object.AddButton(ButtonKind.Danger, "UIStatic/BattleCompletionStatus/Lose/Upper").Place(230, 0, 210, 104);
        options.simulateButton = options.Object.AddIconButton("icon-speed").Place(460, 0, 104, 104);
        return options;
    }
}

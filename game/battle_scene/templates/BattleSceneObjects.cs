using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts into the game scene what leads to a fight and away from it.</summary>
public static class BattleSceneObjects
{
    private static readonly AnimatorTable Curtain = new AnimatorTable()
        .Trigger("Close")
        .State("Open", new MotionClip("Open", 0.6f).Fade("Frame", (0, 1)).Fade("Frame/Stairs", (0, 0), (0.4f, 0), (0.6f, 1)))
        .State("Closing", new MotionClip("Close", 0.25f).Fade("Frame", (0, 1), (0.05f, 1), (0.25f, 0)).Call(0.25f, nameof(Panel.HideComplete)))
        .GoFromAny("Closing", "Close");

    public static void AddTo(GameScene scene)
    {
        // Beneath the other screens: a battle's buttons open those.
        var overBattle = scene.Screens.AddArea("Over the battle");
        overBattle.SiblingIndex = 0;
        SelectionObjects.AddTo(overBattle);
        ResultObjects.AddTo(overBattle);
        PreviewObjects.AddTo(scene.Dialogs);
        DailyBattleObjects.AddTo(scene.Dialogs);
        HubObjects.AddTo(scene);
        AddLoading(scene.Dialogs);
        AddCracks(scene);
        // The rooms work on, but nobody sees or touches them.
        scene.WorldCamera.Object.Add<IdleSceneInteractive>();
        scene.Find<CameraPan>()!.Object.Add<IdleSceneInteractive>();
    }

    /// <summary>A panel that neither waits for others nor lets them wait.</summary>
    internal static T Unqueued<T>(this T panel) where T : Panel
    {
        (panel.panelShowType, panel.displayPriority) = (PanelShowType.Modal, DisplayPriority.IgnorePriority);
        return panel;
    }

    /// <summary>Keeps a way to the battle store out of sight until there is a store.</summary>
    internal static void ShowWithStore(this SceneObject screen, SceneObject way)
    {
        var gate = screen.Add<ShownFromMoment>();
        (gate.target, gate.moment) = (way, HudObjects.FlowRecord<MomentDataAsset>("ftue_store"));
    }

    private static void AddLoading(SceneObject dialogs)
    {
        var panel = dialogs.AddOverlay<BattleLoadingPanel>().Unqueued();
        panel.HideWithAnimation = true;
        panel.Object.Add<StateAnimator>().Table = Curtain;
        panel.Object.Add<ScreenHold>().holder = ScreenHolder.Battle;
        var frame = panel.Object.AddArea("Frame");
        frame.Add<CanvasGroup>();
        frame.AddColor(Palette.Night.Shade).TakesTouches = true;
        frame.AddSunburst(160).Color = Palette.Night.Base;
        // Only who has to wait sees more than a curtain: a blink of it would be noise.
        var stairs = frame.AddArea("Stairs");
        stairs.Add<CanvasGroup>();
        stairs.AddPicture("glow", Color.White.WithAlpha(0.6f)).PlaceAt(0.5f, 0.5f, 0, 160, 800, 800);
        stairs.AddArea("Ground").Get<Box>()!.PlaceAt(0.5f, 0.5f, 0, -20, 0, 0).Object.AddFigure("mara_quill", -20, 0, 1.05f, "walk");
        stairs.AddText(TextLook.Section.At(64), "UIStatic/BattleLoading/Text").PlaceAt(0.5f, 0.5f, 0, -120, 800, 90);
        var track = stairs.AddPicture("bar-frame").PlaceAt(0.5f, 0.5f, 0, -220, 620, 52).Object;
        panel.slider = track.AddArea("Slider").Add<Slider>().Fill(6, 6, 6, 6);
        panel.slider.Fill = panel.slider.Object.AddPicture("bar-fill-units").Fill().Box;
    }

    private static void AddCracks(GameScene scene)
    {
        var effect = scene.Dialogs.AddArea("Cracks").Add<GridCrackingEffect>();
        (effect.effectTimeInSeconds, effect.postEffectDelayInSeconds, effect.gridCrackingSound) = (1.2f, 0.4f, "Wall_Crack");
        (effect.shakeCam, effect.shakeMagnitude) = (scene.WorldCamera, EffectParts.Pixels(12, 0).X);
        var cracks = effect.Object.AddPicture("effects/wall-cracks").Fill();
        (effect.cracks, cracks.TakesTouches, cracks.Object.Active) = (cracks, true, false);
        var rubble = cracks.Object.AddScatter("rubble", 1, 6);
        (rubble.PlaysAtOnce, rubble.Rate, rubble.Lifetime, rubble.Area) = (true, 14, 0.9f, new Vector2(300, 500));
    }
}

namespace Vessick.DependencyInjection;

/// <summary>The scene that the program opens first, and to which a reset returns.</summary>
public static class SplashScene
{
    public const string Name = "Splash";

    public static void Build(Scene scene)
    {
        AddPicture(scene.Add("Splash").Add<Canvas>().Object);
        AddPanels(scene.Add("Start panels"));
        AudioObjects.AddTo(scene.Add("Audio"));
        scene.Add("Music").Add<SplashMusic>();
        scene.Add("Sequence").Add<LoadingSequenceManager>().foldersToReadAhead =
            ["battle", "flows", "main", "global", "presentation/shared", "presentation/Theme0000", "presentation/Theme0001", "presentation/Theme0002"];
    }

    private static void AddPicture(SceneObject screen) => StartPicture.AddTo(screen, "backgrounds/cutscene_tower")
        .Fade(1000, 0.55f)
        .InFront()
        .Figure("isolde_vane", 160, 1800, 1.05f)
        .Figure("korr_bellamy", 925, 1800, 1.05f, looksLeft: true)
        .Figure("tobb_hask", 345, 1850, 1.15f)
        .Figure("old_bracket", 760, 1850, 1.1f, looksLeft: true)
        .Glow(560, 1560, 420)
        .Figure("mara_quill", 560, 1890, 1.3f, "victory")
        .Logo(1040, 1.0889f, glowRadius: 560);

    /// <summary>They come along into the game scene, whose own panels sleep until the load run wakes them.</summary>
    private static void AddPanels(SceneObject panels)
    {
        var canvas = panels.Add<Canvas>();
        canvas.SortingLayer = SortingLayers.Blocker;
        StartDialogs.AddPrivacyPolicy(panels);
        StartDialogs.AddAnalyticsPermission(panels);
        StartDialogs.AddInterruptions(panels);
        StartDialogs.AddLoadingFailed(panels);
        SharedPanels.AddMessage(panels);
        SharedPanels.AddQuit(panels);
        AccountObjects.AddLink(panels);
        AccountObjects.AddDeletionSteps(panels);
        LoadingPanels.Add(panels);
        panels.Add<PanelManager>();
        panels.Add<PersistentPanelManagerObject>();
    }
}

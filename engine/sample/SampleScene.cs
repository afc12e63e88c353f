using Engine.Sample;

namespace Engine;

/// <summary>
/// The engine on one screen, without any game: a tower with thirty figures and buttons in it that is dragged about, a panel with texts,
/// a list and fields, sparks, materials and music. It shows that the engine stands alone, and is what benchmarks measure.
/// </summary>
public static class SampleScene
{
    public const string Name = "sample";

    public static void Start(GameHost host)
    {
        host.Scenes.Register(Name, Build);
        host.Scenes.Load(Name);
    }

    private static void Build(Scene scene)
    {
        var camera = scene.Add("camera").Add<Camera>();
        camera.Background = Color.Parse("#141040");
        camera.Object.Add<FitWidth>();

        var tower = scene.Add(Tower.Build(camera));
        var canvas = scene.Add("canvas").Add<Canvas>();
        var safe = canvas.Object.Box("safe area").Object;
        safe.Add<SafeAreaBox>();
        Hud.Build(safe);
        Panel.Build(safe, tower.Get<Tower>()!);
        Band.Build(safe, safe.FindBelow<Slider>(includeInactive: true)!);
    }
}

/// <summary>Has a camera show the same width of the world on every screen: more of its height on a taller one.</summary>
internal sealed class FitWidth : Component
{
    protected internal override void Enabled()
    {
        Screen.Info.Resized += Fit;
        Fit();
    }

    protected internal override void Disabled() => Screen.Info.Resized -= Fit;

    private void Fit()
    {
        var camera = Get<Camera>()!;
        camera.OrthographicSize = Canvas.DesignSize.X / WorldSprite.PixelsPerUnit / camera.Aspect / 2;
    }
}

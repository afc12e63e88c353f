namespace Vessick.DependencyInjection;

/// <summary>
/// The game scene while it is built: its cameras and the places where the subsystems put what they show.
/// Rules have no place here: economy, progression and battle run without a picture.
/// </summary>
public sealed class GameScene
{
    public const string Name = "Scenes/IdleGame";

    private readonly Scene _scene;

    private GameScene(Scene scene)
    {
        _scene = scene;
        Systems = scene.Add("Systems");
        WorldCamera = AddCamera("World camera", 0, DrawLayers.World);
        StandardUiCamera = AddCamera("Standard UI camera", 20, DrawLayers.Ui);
        FullscreenUiCamera = AddCamera("Full-screen UI camera", 30, DrawLayers.Ui);

        World = scene.Add("World");
        // Behind the UI also while the tutorial has the world's camera draw both.
        World.Add<SortingGroup>().SortingOrder = -100;
        Panels = scene.Add("Panels");
        Panels.Active = false;
        Panels.Add<PanelManager>();
        StandardCanvas = AddCanvas("Standard", Panels, StandardUiCamera, SortingLayers.Default, 0);
        FullscreenCanvas = AddCanvas("Full screen", Panels, FullscreenUiCamera, SortingLayers.Foreground, 0);
        Screens = Area("Screens", StandardCanvas.Object);
        Hud = Area("Hud", StandardCanvas.Object);
        Dialogs = Area("Dialogs", FullscreenCanvas.Object);
        Loading = AddCanvas("Loading", null, null, SortingLayers.Foreground, 100).Object;
        Blockers = scene.Add("Blockers");
    }

    /// <summary>Components without a picture.</summary>
    public SceneObject Systems { get; }

    /// <summary>Draws the UI too while the tutorial darkens the world.</summary>
    public Camera WorldCamera { get; }
    public Camera StandardUiCamera { get; }
    public Camera FullscreenUiCamera { get; }

    /// <summary>The tower and all that stands in it.</summary>
    public SceneObject World { get; }

    /// <summary>Holds the panel manager and all panels; it sleeps until the load run wakes it.</summary>
    public SceneObject Panels { get; }

    /// <summary>The bars around the world and the panels that leave them in sight.</summary>
    public Canvas StandardCanvas { get; }

    /// <summary>Panels that cover everything.</summary>
    public Canvas FullscreenCanvas { get; }

    /// <summary>Panels between the bars of the HUD, which stay in sight.</summary>
    public SceneObject Screens { get; }

    public SceneObject Hud { get; }

    /// <summary>Panels that darken everything else.</summary>
    public SceneObject Dialogs { get; }

    /// <summary>Loading panels: outside the panels, because they are up before those wake.</summary>
    public SceneObject Loading { get; }

    /// <summary>What keeps the player from touching anything but one thing.</summary>
    public SceneObject Blockers { get; }

    public static void Build(Scene scene)
    {
        var parts = new GameScene(scene);
        FrameworkObjects.AddTo(parts.Systems);
        UiObjects.AddTo(parts);
        TimeAwayObjects.AddTo(parts.Systems);
        MainScreenObjects.AddTo(parts);
        CollectionObjects.AddTo(parts);
        RewardObjects.AddTo(parts);
        EventObjects.AddTo(parts);
        SettingsObjects.AddTo(parts);
        StoryObjects.AddTo(parts);
        StoreObjects.AddTo(parts);
        OnlineObjects.AddTo(parts);
        FlowObjects.AddTo(parts);
        AdObjects.AddTo(parts);
        BattleObjects.AddTo(parts.Systems);
        BattleSceneObjects.AddTo(parts);
        BootObjects.AddTo(parts);
    }

    /// <summary>What another subsystem put into the scene, asleep or not.</summary>
    public T? Find<T>() where T : class => _scene.Find<T>();

    /// <summary>An empty box over the whole of its parent.</summary>
    public static SceneObject Area(string name, SceneObject parent)
    {
        var area = new SceneObject(name, parent);
        area.Add<Box>().Fill();
        return area;
    }

    public Canvas AddCanvas(string name, SceneObject? parent, Camera? camera, string sortingLayer, int sortingOrder)
    {
        var canvas = (parent is null ? _scene.Add(name) : new SceneObject(name, parent)).Add<Canvas>();
        canvas.Camera = camera;
        canvas.SortingLayer = sortingLayer;
        canvas.SortingOrder = sortingOrder;
        return canvas;
    }

    private Camera AddCamera(string name, int depth, DrawLayers shows)
    {
        var camera = _scene.Add(name).Add<Camera>();
        camera.CameraDepth = depth;
        camera.Shows = shows;
        // The 1080 pixels of the design fill the width.
        camera.OrthographicSize = Canvas.DesignSize.Y / 2 / WorldSprite.PixelsPerUnit;
        return camera;
    }
}

/*
 * Builds the cutscene stage and the tower floors that serve as its scenery. The first AddPlayer
 * makes a hidden root with a backdrop for a game's canvas and passes it to the generic one, which
 * adds the player, its stage and its actor prototypes and stores them in the player's fields.
 * Sceneries offers each floor as a template, laid out in rooms around the middle and sized by the
 * same StageSize.
 */
namespace Plovent.Tools;

/// <summary>The cutscene player with its actors. The sample game and the editor show the same stage.</summary>
internal static class CutsceneObjects
{
    public const int PlayerOrder = 100;

    /// <summary>In front of every actor, whatever its layer.</summary>
    public const int ControlsOrder = 200;

    public static readonly Vector2 StageSize = new(1200, 600);

    /// <summary>
    /// The backdrop takes the order just below, 49, and so stays behind the stage.
    /// </summary>
    private const int SceneryOrder = 50;

    public static PlotPointController AddPlayer(SceneObject canvas)
    {
        var root = canvas.Area("Cutscene").Fill().Object;
        var backdrop = root.Area("backdrop").Fill().Object.InFront(SceneryOrder - 1).Add<Image>();
        (backdrop.Sprite, backdrop.Color) = (Shapes.Solid, Look.Night);
        // Switched off here and not in the generic overload, which leaves the state of the root to
        // its caller.
        root.Active = false;
        return AddPlayer<PlotPointController>(root);
    }

    /// <summary>Makes an object a player, with the stage in its middle.</summary>
    public static T AddPlayer<T>(SceneObject root) where T : BasePlotPointController, new()
    {
        var player = root.InFront(PlayerOrder).Add<T>();
        var stage = root.Area("stage").At(Widgets.Middle, Vector2.Zero, StageSize).Object.InFront(SceneryOrder);
        stage.Paint(Look.Well).Sprite = Shapes.Solid;
        // A floor is far wider than the stage, so whatever lies outside the 1200 by 600 has to be
        // cut off.
        stage.Add<RectMask>();
        // Scenery and actors share this parent, so moving it pans them together. The scenery is
        // added first and lies behind the actors.
        player._panContainer = stage.Area("pan");
        player._sceneryRoot = player._panContainer.Object.Area("scenery");
        player._actorRoot = player._panContainer.Object.Area("actors");
        // A child of the root and not of the stage, whose mask would cut it off. Its upper right
        // corner is placed 600 across and 316 down from the middle: flush with the stage's right
        // edge and 16 below its lower one.
        player._continueButton = root.Press("Continue");
        player._continueButton.Object.InFront(ControlsOrder).Get<Box>()!
            .At(Widgets.Middle, new Vector2(StageSize.X / 2, -StageSize.Y / 2 - 16), new Vector2(200, 44), Vector2.One);

        var prototypes = root.Area("prototypes").Object;
        // The inactive parent keeps the prototypes from being seen, while each actor's own active
        // state is left as it is.
        prototypes.Active = false;
        player._imageActor = AddActor<PlotPointImageActor>(prototypes);
        player._imageActor._image = player._imageActor.Object.Add<Image>();
        player._textActor = AddActor<PlotPointTextActor>(prototypes);
        (player._textActor._rectTransform, player._textActor._text) = (player._textActor.Get<Box>()!, player._textActor.Object.Add<Label>());
        player._speechBubbleActor = AddBubble(prototypes);
        return player;
    }

    private static PlotPointSpeechBubbleActor AddBubble(SceneObject prototypes)
    {
        var bubble = AddActor<PlotPointSpeechBubbleActor>(prototypes);
        // The body rests on the middle of its lower edge, at a height of 67. The tail starts at 0
        // and is 76 high, so the two overlap by 9 and leave no gap; moving or resizing one means
        // adjusting the other.
        bubble._body = bubble.Object.Area("body").At(Widgets.Middle, new Vector2(50, 67), new Vector2(200, 150), new Vector2(0.5f, 0)).Object.Add<Image>();
        bubble._body.Sprite = Assets.Picture("ui/bubble-speech");
        bubble._text = bubble._body.Object.Area("text").Fill(26, 22, 26, 14).Object.Add<Label>();
        bubble._text.Style = Look.Body with { Size = 24 };
        bubble._tail = bubble.Object.Area("tail").At(Widgets.Middle, Vector2.Zero, new Vector2(90, 76), Vector2.Zero).Object.Add<Image>();
        bubble._tail.Sprite = Assets.Picture("ui/bubble-tail");
        return bubble;
    }

    private static T AddActor<T>(SceneObject prototypes) where T : PlotPointBaseActor, new()
    {
        // Each prototype is named after its type and has a canvas of its own.
        var actor = prototypes.Area(typeof(T).Name).Object.Add<Canvas>().Object.Add<T>();
        actor._layerResolver = actor.Object.Add<PlotPointLayerResolver>();
        return actor;
    }
}

/// <summary>Floors of a tower, each of rooms side by side: one step of the view shows the next room.</summary>
internal static class Sceneries
{
    /// <summary>How the names of their templates begin.</summary>
    public const string Directory = "sceneries/";

    /// <summary>
    /// A centred room leaves 200 of the 1200 wide stage on either side, where its neighbours show,
    /// and 76 of wall above and below.
    /// </summary>
    private static readonly Vector2 RoomSize = new(800, 448);

    /// <summary>
    /// The template's name and the name given to Floor must agree. The other arguments are folders
    /// of room pictures, from left to right.
    /// </summary>
    [Template(Directory + "workshops")]
    private static SceneObject Workshops() => Floor("workshops", "wig_loft", "clock_repair", "lamp_works", "star_bakery", "soup_kitchen");

    [Template(Directory + "attics")]
    private static SceneObject Attics() => Floor("attics", "storm_pantry", "echo_library", "map_room", "cloud_laundry", "moth_stables");

    private static SceneObject Floor(string name, params string[] rooms)
    {
        var floor = new SceneObject(Directory + name);
        // Two rooms' width more than needed: five rooms give 7 × 800 = 5600, so there is still
        // wall beside the outermost room when the view is centred on it.
        floor.Add<Box>().Size = new Vector2(RoomSize.X * (rooms.Length + 2), CutsceneObjects.StageSize.Y);
        var wall = floor.Add<Image>();
        (wall.Sprite, wall.Tiled) = (Assets.Picture("ui/masonry-tile"), true);
        // Whole-number division centres an odd count: five rooms stand at -1600, -800, 0, 800 and
        // 1600. Four would stand at -1600 to 800, half a room off to the left. Layers are added
        // from back to front.
        foreach (var (index, room) in rooms.Index())
            foreach (var layer in new[] { "back", "furniture", "front" })
                floor.Area(room).At(Widgets.Middle, new Vector2((index - rooms.Length / 2) * RoomSize.X, 0), RoomSize).Object.Add<Image>().Sprite =
                    Assets.Picture($"rooms/{room}/{layer}");
        return floor;
    }
}

using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the tower that stands in the world: its rooms, its lift, and those who live between them.</summary>
internal static class TowerObjects
{
    /// <summary>From here the floor of the first room is seen just above the bars at the bottom.</summary>
    private static readonly Vector2 Home = new Vector2(0, 518) / WorldSprite.PixelsPerUnit;

    public static WorldStageCanvasGroup AddTo(GameScene scene)
    {
        var tower = new SceneObject("Tower", scene.World);
        var stage = tower.Add<WorldStageCanvasGroup>();
        var sky = AddSky(tower);
        var frame = AddFrame(tower);
        frame.sky = sky;
        AddRooms(tower, stage, frame);
        AreaObjects.AddTo(tower, stage, frame);

        var pan = scene.Find<CameraPan>()!;
        pan.boundsIncludedObjects = [frame.view.Parent!];
        pan.OnTouch += frame.AnswerClick;
        pan.defaultCameraPosition!.Position = Home;
        var panTo = pan.Object.Add<CameraPanTo>();
        panTo.headerHeight = HudObjects.HeaderHeight;
        panTo.worldGeneratorGroup = stage.worldGeneratorGroup;
        panTo.globalAreaGroup = stage.globalAreaGroup;
        panTo.prizeAreaGroup = stage.prizeAreaGroup;
        panTo.inactiveWorkerAreaGroup = stage.inactiveWorkerAreaGroup;
        new SceneObject("Introductions", scene.Systems).Add<CharacterIntroController>();
        return stage;
    }

    private static void AddRooms(SceneObject tower, WorldStageCanvasGroup stage, TowerFrame frame)
    {
        var rooms = new SceneObject("Rooms", tower);
        stage.worldGeneratorGroup = rooms.Add<WorldGeneratorGroup>();
        stage.worldGeneratorGroup.horizontalOffset = 1.52f;
        stage.worldGeneratorGroup.generatorVerticalSpacing = 1.094f;
        stage.worldGeneratorGroup.frame = frame;
        RoomControls.Add(rooms, GeneratorAlignment.Left);
        RoomControls.Add(rooms, GeneratorAlignment.Right);
    }

    private static TowerFrame AddFrame(SceneObject tower)
    {
        var canvas = AddCanvas("Frame", tower, -10);
        var frame = canvas.Add<TowerFrame>();
        frame.walls = Point("Walls", canvas);
        frame.top = Point("Top", canvas);
        var background = frame.top.Add<PrizeAreaBackgroundView>();
        background.prizeAreaBackgroundTransform = Point("Backdrop", frame.top);
        background.eventSeparatorTransform = Point("Event", frame.top);
        frame.lift = AddLift(canvas);

        frame.view = new SceneObject("Everything", new SceneObject("View", canvas));
        var everything = frame.view.Add<WorldSprite>();
        everything.Sprite = Shapes.Solid;
        everything.Alpha = 0;
        frame.viewBottom = -596;
        frame.viewAboveTop = 1050;
        return frame;
    }

    private static Lift AddLift(SceneObject canvas)
    {
        var place = Point("Lift", canvas);
        place.LocalPosition = Lift.StopAt(0);
        var lift = place.Add<Lift>();
        lift.lightOff = RoomPictures.LightOff;
        var back = TowerPieces.Put(place, "rooms/tower/lift", -68, -100, 136, 200);
        lift.passenger = Point("Passenger", back.Object.AddOnlooker("UI_Lift"));
        lift.passenger.LocalPosition = new Vector2(0, -68);
        lift.passenger.LocalScale = new Vector2(0.32f);
        lift.passenger.Add<Skeleton>().Data = Engine.Assets.System.Find("figure:hand_porter") as SkeletonData;
        var front = TowerPieces.Put(place, "rooms/tower/lift_front", -68, -100, 136, 200);
        lift.cabin = [back, front];
        back.Color = front.Color = RoomPictures.LightOff;
        lift.passenger.Active = false;
        Ambience.AddTo(lift.passenger, "Ambience_Shaft", reach: 2.5f);
        return lift;
    }

    private static TowerSky AddSky(SceneObject tower)
    {
        var place = AddCanvas("Sky", tower, -20);
        var sky = place.Add<TowerSky>();
        const float Tile = 960;
        // Beside the tower it goes all the way down, for screens that are wider than high.
        sky.pictures = [AddPart(-540, 1080, 0), AddPart(-540 - TowerFrame.Beside, TowerFrame.Beside, -4 * Tile), AddPart(540, TowerFrame.Beside, -4 * Tile)];
        AddTown(tower);
        return sky;

        Image AddPart(float x, float width, float bottom)
        {
            var part = TowerPieces.Put(place, "rooms/tower/sky", x, bottom, width, 3 * Tile - bottom);
            part.Tiled = true;
            return part;
        }
    }

    /// <summary>The roofs around the tower, which only a wide window shows.</summary>
    private static void AddTown(SceneObject tower)
    {
        var town = AddCanvas("Town", tower, -19);
        town.Add<Town>().seenFrom = Home.Y;
        AddStreet(-540 - TowerFrame.Beside, 0);
        // Other houses stand on the right.
        AddStreet(540, 675);

        void AddStreet(float left, float offset)
        {
            var houses = TowerPieces.Put(town, "rooms/tower/town", left, TowerFrame.Street, TowerFrame.Beside, 720);
            (houses.Tiled, houses.TileOffset) = (true, new Vector2(offset, 0));
        }
    }

    public static SceneObject AddCanvas(string name, SceneObject parent, int order)
    {
        var canvas = new SceneObject(name, parent).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.SortingOrder = order;
        canvas.Box.Size = Vector2.Zero;
        return canvas.Object;
    }

    public static SceneObject Point(string name, SceneObject parent)
    {
        var point = new SceneObject(name, parent);
        point.Add<Box>().Size = Vector2.Zero;
        return point;
    }
}

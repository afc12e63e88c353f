using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the tower that stands in the world: its rooms, its lift, and those who live between them.</summary>
internal static class TowerObjects
{
    private static readonly Color LightOff = Color.Parse("#4b4790");

    public static WorldStageCanvasGroup AddTo(GameScene scene)
    {
        var tower = new SceneObject("Tower", scene.World);
        var stage = tower.Add<WorldStageCanvasGroup>();
        AddSky(tower);
        var frame = AddFrame(tower);
        AddRooms(tower, stage, frame);

        stage.globalAreaGroup = new SceneObject("Global", tower).Add<GlobalAreaGroup>();
        stage.prizeAreaGroup = new SceneObject("Prizes", tower).Add<PrizeAreaGroup>();
        stage.inactiveWorkerAreaGroup = new SceneObject("Waiting hands", tower).Add<InactiveWorkerAreaGroup>();

        var pan = scene.Find<CameraPan>()!;
        pan.boundsIncludedObjects = [frame.view.Parent!];
        // The floor of the first room lies on the bars at the bottom.
        pan.defaultCameraPosition!.Position = new Vector2(0, 518) / WorldSprite.PixelsPerUnit;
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
        place.LocalPosition = new Vector2(0, 110);
        var lift = place.Add<Lift>();
        lift.lightOff = LightOff;
        var back = TowerPieces.Put(place, "rooms/tower/lift", -68, -100, 136, 200);
        lift.passenger = Point("Passenger", place);
        lift.passenger.LocalPosition = new Vector2(0, -68);
        lift.passenger.LocalScale = new Vector2(0.32f);
        lift.passenger.Add<Skeleton>().Data = Engine.Assets.System.Find("figure:hand_porter") as SkeletonData;
        var front = TowerPieces.Put(place, "rooms/tower/lift_front", -68, -100, 136, 200);
        lift.cabin = [back, front];
        back.Color = front.Color = LightOff;
        lift.passenger.Active = false;
        return lift;
    }

    private static void AddSky(SceneObject tower)
    {
        var sky = AddCanvas("Sky", tower, -20);
        sky.Add<NightSky>();
        for (var i = -2; i < 2; i++)
            TowerPieces.Put(sky, "rooms/tower/sky", -540, i * 960, 1080, 960);
        var glow = TowerPieces.Put(sky, "glow", -370 - 192, 600 - 192, 384, 384);
        glow.Alpha = 0.5f;
        TowerPieces.Put(sky, "rooms/tower/moon", -370 - 80, 600 - 80, 160, 160);
    }

    private static SceneObject AddCanvas(string name, SceneObject parent, int order)
    {
        var canvas = new SceneObject(name, parent).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.SortingOrder = order;
        canvas.Box.Size = Vector2.Zero;
        return canvas.Object;
    }

    private static SceneObject Point(string name, SceneObject parent)
    {
        var point = new SceneObject(name, parent);
        point.Add<Box>().Size = Vector2.Zero;
        return point;
    }
}

using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// The pictures of the rooms, 1000 by 560 in layers: dark until the room is bought, then lit, with a fight in front of its
/// furniture. Positions are those of the pictures, y down.
/// </summary>
internal static class RoomTemplates
{
    private const float Scale = RoomPictures.Scale;

    private const float Width = 444;
    private const float FloorLine = 505;
    private static readonly Color LightOff = RoomPictures.LightOff;

    [Template("rooms/lamp_works")]
    private static SceneObject LampWorks() => Room("lamp_works", new(690, 38), new(111, 51), RoomMotion.Swing(7, 2.4f), ["snib"], hands: 2);

    [Template("rooms/soup_kitchen")]
    private static SceneObject SoupKitchen() => Room("soup_kitchen", new(611, 222), new(38, 44), RoomMotion.Rise(36, 0.7f, 1.6f, 1.6f), ["mawk", "snib"], hands: 2)
        .Sounding("Ambience_Soup");

    [Template("rooms/wig_loft")]
    private static SceneObject WigLoft() => Room("wig_loft", new(268, 380), new(52, 124), RoomMotion.Stretch(0.9f, 1.12f, 0.9f), ["snib", "wisp"], hands: 1);

    [Template("rooms/moth_stables")]
    private static SceneObject MothStables() => Room("moth_stables", new(494, 300), new(93, 68), RoomMotion.Flutter(60, 26, 4.2f), ["mawk", "wisp"], hands: 1);

    [Template("rooms/storm_pantry")]
    private static SceneObject StormPantry() => Room("storm_pantry", new(500, 200), new(81, 81), RoomMotion.Spark(2.2f), ["bulwark", "snib"], hands: 2);

    [Template("rooms/echo_library")]
    private static SceneObject EchoLibrary() => Room("echo_library", new(522, 92), new(80, 80), RoomMotion.Rise(0, 0.5f, 1.5f, 1.4f), ["thresher", "snib"], hands: 1);

    [Template("rooms/cloud_laundry")]
    private static SceneObject CloudLaundry() => Room("cloud_laundry", new(322, 266), new(67, 47), RoomMotion.Flutter(15, 6, 3), ["mawk", "snib"], hands: 1);

    [Template("rooms/clock_repair")]
    private static SceneObject ClockRepair() => Room("clock_repair", new(700, 140), new(77, 77), RoomMotion.Turn(6), ["tallow", "thresher"], hands: 2)
        .Sounding("Ambience_Clocks");

    [Template("rooms/chimney_market")]
    private static SceneObject ChimneyMarket() => Room("chimney_market", new(690, 30), new(46, 8), RoomMotion.Stretch(1, 1.14f, 1.2f), ["bulwark", "tallow"], hands: 1);

    [Template("rooms/sail_loft")]
    private static SceneObject SailLoft() => Room("sail_loft", new(600, 62), new(62, 8), RoomMotion.Swing(6, 3), ["wisp", "thresher"], hands: 1);

    [Template("rooms/map_room")]
    private static SceneObject MapRoom() => Room("map_room", new(604, 104), new(14, 34), RoomMotion.Waver(70, -40, 120, 10), ["tallow", "mawk"], hands: 1);

    [Template("rooms/star_bakery")]
    private static SceneObject StarBakery() => Room("star_bakery", new(690, 96), new(44, 44), RoomMotion.Rise(28, 1, 1, 2, -36), ["bulwark", "wisp"], hands: 1);

    /// <summary>With hands the room has a fight: the first of its Gloamlings is the big one, the last gives the grunts.</summary>
    public static SceneObject Room(string name, Vector2 movingAt, Vector2 movingPivot, MotionClip motion, string[] gloamlings, int hands = 0)
    {
        var root = new SceneObject(name);
        root.Add<Box>().Size = new Vector2(Width, 284);
        var simulator = root.Add<GeneratorSimulator>();
        var window = root.AddArea("Window");
        window.Add<RectMask>();

        var unlit = new Material(Shaders.Picture);
        unlit.Set("_Color", LightOff);
        var dark = Sprite(new SceneObject("Dark", window), RoomPictures.Whole(name));
        dark.Material = unlit;
        var lit = Sprite(new SceneObject("Lit", window), RoomPictures.Behind(name));
        var moving = AddMoving(window, name, movingAt, movingPivot, motion);
        var front = Sprite(new SceneObject("Front", window), RoomPictures.Front(name));
        lit.Alpha = front.Alpha = 0;
        var places = hands > 0 ? RoomFight.AddTo(window, simulator, gloamlings[0], gloamlings[^1], hands) : [];

        simulator.purchaseVfx.inActiveGeneratorSprite = dark;
        simulator.purchaseVfx.activeGeneratorSprite = lit;
        simulator.purchaseVfx.propGeneratorSprites = [front];
        simulator.purchaseVfx.baseMaterial = new Material(Shaders.Picture);
        simulator.upgradeVfx.upgradeMaterial = lit;
        simulator.upgradeVfx.baseMaterial = new Material(Shaders.Sweep);
        simulator.upgradeVfx.particleSystemTransform = RoomEffects.AddSparks(window);
        (simulator.upgradeVfx.startPos, simulator.upgradeVfx.endPos) = (new Vector2(-Width / 2, 0), new Vector2(Width / 2, 0));

        var floor = Sprite(new SceneObject("Floor", root), Kit.Picture("rooms/tower/floor_1"));
        floor.Object.LocalPosition = new Vector2(0, -147);
        simulator.floor.floorRenderer = floor;
        simulator.floor.floorLevelSprites = [.. new[] { 1, 1, 1, 1, 2, 2, 2, 3 }.Select(static kind => Kit.Picture($"rooms/tower/floor_{kind}"))];
        floor.Material = unlit;

        simulator.simulatorTransform = new SceneObject("Mirrored", root);
        var intruders = root.Add<RoomIntruders>();
        intruders.dark = dark;
        intruders.floor = floor;
        intruders.awake = [moving, AddFlicker(window, every: 7 + movingAt.X % 47 / 10)];
        AddIntruders(simulator.simulatorTransform, intruders, gloamlings);
        simulator.audio = root.Add<GeneratorAudio>();
        AddHands(root, simulator, places);
        return root;
    }

    /// <summary>The room is heard once it is lit.</summary>
    private static SceneObject Sounding(this SceneObject room, string groupId)
    {
        var place = new SceneObject("Ambience", room) { Active = false };
        Ambience.AddTo(place, groupId, reach: 4);
        var intruders = room.Get<RoomIntruders>()!;
        intruders.awake = [.. intruders.awake, place];
        return room;
    }

    private static SceneObject AddFlicker(SceneObject window, float every)
    {
        var shade = window.AddColor(Palette.Ink.WithAlpha(0)).Object;
        shade.Add<ClipPlayer>().Add(RoomMotion.Flicker(every)).PlaysAtStart = true;
        return shade;
    }

    private static void AddIntruders(SceneObject mirrored, RoomIntruders intruders, string[] gloamlings)
    {
        intruders.eyes = mirrored.AddArea("Eyes");
        TowerPieces.Eyes(intruders.eyes, -96, 0, 0.9f);
        TowerPieces.Eyes(intruders.eyes, 60, -52, 0.6f);
        TowerPieces.Eyes(intruders.eyes, 138, 24, 1);
        intruders.gang = new SceneObject("Gang", mirrored) { Active = false };
        for (var i = 0; i < gloamlings.Length; i++)
        {
            var place = new SceneObject(gloamlings[i], intruders.gang) { LocalPosition = At(664 - i * 276, FloorLine + 32), LocalScale = new Vector2(0.42f) };
            var figure = place.Add<Skeleton>();
            figure.Data = Engine.Assets.System.Find("figure:" + gloamlings[i]) as SkeletonData;
        }
    }

    private static void AddHands(SceneObject root, GeneratorSimulator simulator, SceneObject[] places)
    {
        var anchors = root.Add<WorkerAnchorContainer>();
        anchors.workerTransforms = places;
        anchors.upgradeableCurrencyUpgradeEffect = RoomEffects.AddMovingUpgrade(simulator.simulatorTransform!, below: -100, scale: 0.85f);
        anchors.maxUpgradeEffectLocalPositionX = (Width - RoomEffects.UpgradeWidth) / 2;
        var area = root.Add<WorkerAreaGroup>();
        area.anchorContainer = anchors;
        simulator.workers.workerAreaGroup = simulator.collectionCombatSequence.workerAreaGroup = simulator.automationCombatSequence.workerAreaGroup = area;
    }

    private static SceneObject AddMoving(SceneObject window, string name, Vector2 at, Vector2 pivot, MotionClip motion)
    {
        var place = new SceneObject("Moving", window) { LocalPosition = At(at.X, at.Y) };
        var holder = new SceneObject("Holder", place);
        holder.Add<ClipPlayer>().Add(motion).PlaysAtStart = true;
        var picture = Sprite(new SceneObject("Picture", holder), Kit.Picture($"rooms/{name}/moving"));
        var size = picture.Sprite!.Size;
        picture.Object.LocalPosition = new Vector2(size.X / 2 - pivot.X, pivot.Y - size.Y / 2) * Scale;
        picture.Object.LocalScale = new Vector2(Scale);
        return place;
    }

    private static WorldSprite Sprite(SceneObject place, Sprite picture)
    {
        var sprite = place.Add<WorldSprite>();
        sprite.Sprite = picture;
        return sprite;
    }

    private static Vector2 At(float x, float y) => new Vector2(x - 500, 280 - y) * Scale;
}

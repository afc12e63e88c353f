/*
 * Supplies the data for the event rooms and leaves the building to shared code. Each template
 * method names its room, the place and pivot of the part that moves, the motion it makes and two
 * gloamling ids. All of them go through Room to RoomTemplates.Room, and nothing is kept between
 * calls. In each entry the name passed on is the same as the last part of the template path.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The rooms of the towers to which live events lead. They earn without hands.</summary>
internal static class EventRooms
{
    [Template("rooms/net_loft")]
    private static SceneObject NetLoft() => Room("net_loft", new(716, 262), new(46, 40), RoomMotion.Hop(30, 20, 0.9f, 2), "snib", "mawk");

    [Template("rooms/fog_kitchen")]
    private static SceneObject FogKitchen() => Room("fog_kitchen", new(612, 176), new(48, 42), RoomMotion.Rise(36, 0.8f, 1.5f, 2), "wisp", "snib");

    [Template("rooms/gull_post")]
    private static SceneObject GullPost() => Room("gull_post", new(694, 210), new(80, 110), RoomMotion.Flutter(15, 7, 3.2f), "thresher", "wisp");

    [Template("rooms/great_lens")]
    private static SceneObject GreatLens() => Room("great_lens", new(560, 160), new(60, 60), RoomMotion.Glint(0.7f, 2.4f), "tallow", "bulwark");

    [Template("rooms/mitten_mill")]
    private static SceneObject MittenMill() => Room("mitten_mill", new(300, 244), new(190, 190), RoomMotion.Turn(10), "snib", "mawk");

    [Template("rooms/cocoa_works")]
    private static SceneObject CocoaWorks() => Room("cocoa_works", new(696, 302), new(34, 30), RoomMotion.Hop(25, 0, 0.8f, 2), "mawk", "tallow");

    [Template("rooms/sledge_yard")]
    private static SceneObject SledgeYard() => Room("sledge_yard", new(800, 26), new(132, 8), RoomMotion.Swing(5, 2.8f), "bulwark", "snib");

    [Template("rooms/ice_organ")]
    private static SceneObject IceOrgan() => Room("ice_organ", new(600, 300), new(34, 56), RoomMotion.Rise(46, 0.8f, 1, 1.8f, 16), "wisp", "thresher");

    /// <summary>
    /// Passes everything on unchanged. The gloamlings arrive in the order in which the caller wrote
    /// them, so swapping the two ids changes which one RoomTemplates.Room sees first.
    /// </summary>
    private static SceneObject Room(string name, Vector2 movingAt, Vector2 movingPivot, MotionClip motion, params string[] gloamlings) =>
        RoomTemplates.Room(name, movingAt, movingPivot, motion, gloamlings);
}

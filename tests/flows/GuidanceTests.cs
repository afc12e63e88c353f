/*
 * Plays the game through a headless player and checks which buttons can be pressed while a hand
 * points at one. Pressable lists the ids of controls without a hindrance, and most checks compare
 * that list before and after a tap, a drag or a step back. PointAt puts a hand on a button for a
 * moment and expects that button alone to remain. The waits between steps give the camera, the
 * flying coins and the panels time to settle.
 */
using System.Numerics;
using Headless;
using Marrowby.UI;
using Vessick.Presentation;

namespace Tests.Flows;

public sealed class GuidanceTests
{
    private const string FirstRoom = "GeneratorBuyButton_mg_stage001_gen01";

    [Fact]
    public void A_new_player_can_only_press_what_the_hand_points_at()
    {
        using var player = new Player(start: Player.StartWithConsents);
        player.WaitFor(FirstRoom);
        // The camera has to get there first.
        player.Wait(2);

        Assert.Equal([FirstRoom], Pressable(player));
        var place = player.Look().Find(FirstRoom)!.At;
        // One drag starts away from the button and one on it. If either moved the view, the button
        // would be seen more than 1 away from its old place.
        player.Drag(new Vector2(400, 300), new Vector2(400, 700));
        player.Drag(place, place + new Vector2(0, 300));
        Assert.InRange(Vector2.Distance(place, player.Look().Find(FirstRoom)!.At), 0, 1);

        // Nobody pays by going back.
        player.Back();
        player.Wait(1);
        // The same button is still the only one, so going back has not bought the unit; the tap
        // below does.
        Assert.Equal([FirstRoom], Pressable(player));
        player.Tap(FirstRoom);
        player.Wait(1);
        Assert.NotNull(player.Look().Find("50"));
        Assert.NotNull(player.Look().Find("/10"));
        Assert.Null(player.Look().Find("Lights out?"));
        // The first coins come by it, as by a tap, and not the second unit; Mara waits for both.
        foreach (var next in (string[])["GeneratorCollectButton_mg_stage001_gen01", FirstRoom])
        {
            // Two rounds: in the first, going back is enough to collect; in the second it buys
            // nothing, so only FirstRoom is tapped.
            player.Wait(4);
            Assert.Equal([next], Pressable(player));
            player.Back();
            if (next == FirstRoom)
                player.Tap(next);
        }
        player.WaitFor("Mara Quill");
        player.Wait(1.5);
        player.Back();
        player.Wait(0.5);
        Assert.Null(player.Look().Find("Mara Quill"));
        Assert.Null(player.Look().Find("Lights out?"));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_buys_the_second_unit_while_the_first_coins_fly_is_not_held_up()
    {
        const string collect = "GeneratorCollectButton_mg_stage001_gen01";
        using var player = new Player(start: Player.StartWithConsents);
        player.WaitFor(FirstRoom);
        player.Wait(2);
        player.Tap(FirstRoom);
        player.Wait(3);
        // No wait between these two taps: the purchase has to count while the coins are still on
        // their way.
        player.Tap(collect);
        player.Tap(FirstRoom);
        player.WaitFor("Mara Quill", 3);
    }

    [Fact]
    public void Wherever_a_hand_points_nothing_else_can_be_pressed()
    {
        using var player = new Player(start: Player.StartTaught);
        player.WaitFor(FirstRoom);
        player.Wait(1);
        var before = Pressable(player);
        PointAt<TestPointerControllerWorldSpace>(player, FirstRoom);
        PointAt<TestPointerControllerStandard>(player, "Footer_Rooms");
        // Both hands are destroyed by now, so the list must be as it was, in the same order.
        Assert.Equal(before, Pressable(player));
        // Going back with no hand up brings the "Quit" button that the fullscreen hand is then put
        // on.
        player.Back();
        player.Wait(0.5);
        PointAt<TestPointerControllerFullscreen>(player, "Quit");
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_comes_back_to_an_open_collection_is_welcomed_and_finds_the_footer_alive()
    {
        using var tower = new Tests.Screens.Main.PlayedTower();
        var player = tower.Player;
        tower.Have(1e4);
        player.Tap(FirstRoom);
        player.Host.Run(() => tower.Room(1).Automate());
        player.Tap("Footer_Rooms");
        player.WaitFor("Close_Rooms");

        player.Minimize(TimeSpan.FromMinutes(40));
        player.WaitFor("Welcome back!", 2);
        player.Wait(1);
        player.Tap("Okay");
        player.Wait(1);
        player.Tap("Footer_Rooms");
        player.WaitFor("Close_Rooms", 1);
    }

    private static void PointAt<T>(Player player, string button) where T : Component, new()
    {
        // Searches all loaded scenes for the object's name or the identifier's id, and throws when
        // neither is found. The name given must also be the id that Look reports, or the
        // comparison below fails.
        var hand = player.Host.Run(() => player.Host.Scenes.Loaded.SelectMany(scene => scene.Roots).SelectMany(root => root.FindAllBelow<BaseButton>())
            .First(found => found.Object.Name == button || found.Get<ButtonIdentifier>()?.Id == button).Object.Add<T>());
        player.Wait(0.5);
        Assert.Equal([button], Pressable(player));
        player.Host.Run(hand.Destroy);
        player.Wait(0.1);
    }

    private static List<string> Pressable(Player player) =>
        [.. player.Look().Things.Where(thing => thing is { IsControl: true, Hindrance: null }).Select(thing => thing.Id)];
}

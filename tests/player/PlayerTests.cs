/*
 * Checks the simulated player itself, on which the other tests rely: that it reads and uses a
 * scene, refuses to press what is off, covered or missing, does not see through the loading
 * picture, and keeps or loses preferences depending on how the game ends. Small scenes made on the
 * spot serve where the whole game is not needed.
 */
using System.Numerics;
using Headless;

namespace Tests.Headless;

public sealed class PlayerTests
{
    [Fact]
    public void It_reads_and_uses_the_engines_sample_scene()
    {
        using var player = new Player(start: SampleScene.Start);
        player.Tap("Burst");
        Assert.Contains("Thank you", player.Look().ToString());

        player.Tap("Buy");
        player.Tap("Buy");
        Assert.Equal("+14", player.Look().Find("Buy")!.Text);

        player.Tap("Name");
        player.Type("Mara");
        Assert.Equal("Mara", player.Look().Find("Name")!.Text);

        // Seen before scrolling, so that its absence afterwards proves the list has moved.
        Assert.Contains("Tower keeper 1", player.Look().ToString());
        player.Scroll("List", -5);
        Assert.DoesNotContain(player.Look().Things, thing => thing.Text == "Tower keeper 1");
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void It_presses_only_what_a_player_could_press()
    {
        // Both are filled in when the scene is built, so they may be used only after it has been
        // loaded.
        Button? late = null;
        Button? twice = null;
        using var player = new Player(start: host => host.Scenes.Register("one", scene =>
        {
            var canvas = scene.Add("Canvas").Add<Canvas>().Object;
            Add<Button>("Off", 300).ControlInteractable = false;
            Add<Button>("Below", 0);
            late = Add<Button>("Late", -300);
            // Two buttons share this name: the first lies under the curtain and the second is free
            // at -450. A plain "Twice" must find the free one, while "Twice#1" insists on the
            // covered one.
            Add<Button>("Twice", 0);
            twice = Add<Button>("Twice", -450);
            var picture = new SceneObject("Picture", canvas);
            picture.Add<Box>().At(new Vector2(0.5f), new Vector2(0, -600), new Vector2(200, 100));
            picture.Add<Image>();
            var cover = scene.Add("Cover").Add<Canvas>();
            // Puts this canvas above the other. Its curtain, 200 high, covers the buttons at
            // height 0, which reach from -50 to 50, but not those at 300 or -300.
            cover.SortingOrder = 1;
            var curtain = new SceneObject("Curtain", cover.Object);
            curtain.Add<Box>().Size = new Vector2(400, 200);
            curtain.Add<TouchArea>();

            T Add<T>(string name, float height) where T : Component, new()
            {
                var place = new SceneObject(name, canvas);
                place.Add<Box>().At(new Vector2(0.5f), new Vector2(0, height), new Vector2(200, 100));
                place.Add<Image>();
                return place.Add<T>();
            }
        }));
        player.Host.Run(() => player.Host.Scenes.Load("one"));
        player.WaitFor("Off");

        Assert.Contains("off", Assert.Throws<PlayerException>(() => player.Tap("Off")).Message);
        Assert.Contains("Cover/Curtain", Assert.Throws<PlayerException>(() => player.Tap("Below")).Message);
        Assert.Contains("not on the screen", Assert.Throws<PlayerException>(() => player.Tap("Nowhere")).Message);

        // A picture without a button can be tapped too; the step passes if nothing is thrown.
        player.Tap("Picture");

        var pressed = 0;
        late!.Clicked = () => pressed++;
        player.Tap("Late");
        Assert.Equal(1, pressed);

        twice!.Clicked = () => pressed++;
        player.Tap("Twice");
        // The counter is shared, so 2 means one press for each of the two buttons.
        Assert.Equal(2, pressed);
        Assert.Contains("Cover/Curtain", Assert.Throws<PlayerException>(() => player.Tap("Twice#1")).Message);
    }

    [Fact]
    public void It_does_not_see_the_tower_behind_the_loading_picture()
    {
        using var player = new Player();
        player.WaitFor("AgreeButton");
        player.Wait(1);
        player.Tap("AgreeButton");
        player.WaitFor("DeclineButton");
        player.Wait(1);
        // The tower's button must stay unseen until the last question is answered, and only then
        // appear.
        Assert.Null(player.Look().Find("Evict!"));
        player.Tap("DeclineButton");
        player.WaitFor("Evict!");
        Assert.DoesNotContain("LoadingPanel", player.Look().ToString());
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Closing_the_game_saves_and_killing_it_does_not(bool killed, int expected)
    {
        // Starts without any scene, since only preferences and the clock matter here.
        using var player = new Player(start: _ => { });
        player.Host.Run(() =>
        {
            Preferences.SetInt("level", 1);
            Preferences.Save();
        });
        player.Step();
        // Level 1 was saved explicitly, level 2 is only set. Closing must write the 2, while
        // killing must leave the 1.
        player.Host.Run(() => Preferences.SetInt("level", 2));
        var before = player.Host.Clock.UtcNow;
        player.Restart(TimeSpan.FromHours(8), killed);
        Assert.Equal(expected, player.Host.Run(() => Preferences.GetInt("level")));
        // The clock must move on by the eight hours; the extra 0.01 hours leave 36 seconds for the
        // restart itself.
        Assert.InRange(player.Host.Clock.UtcNow - before, TimeSpan.FromHours(8), TimeSpan.FromHours(8.01));
    }
}

/*
 * Checks how the camera follows drags, flings, the wheel and programmed moves, and where it comes
 * to rest. The constructor builds a small scene with touch input, a pan and its manager, anew for
 * each test case. Tests feed input in pixels, advance the host frame by frame and read the
 * camera's position in world units. Two tests play the whole tower instead, and one checks the
 * scaler's arithmetic alone.
 */
using System.Numerics;
using Headless;
using Marrowby.UI;
using Tests.Screens.Main;

namespace Tests.Ui;

/// <summary>A world 40 units high on a screen that shows 10 of them; 192 pixels are one unit.</summary>
public sealed class CameraTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly CameraPan _pan;
    private readonly SceneObject _world;
    private readonly SceneObject _camera;

    public CameraTests()
    {
        (_pan, _world, _camera) = _host.Run(() =>
        {
            var scene = _host.Scenes.Active;
            var world = scene.Add("world");
            // The pictures have no height, so the world spans exactly -20 to 20. A view 10 high
            // keeps its centre within -15 to 15, and the elastic band of 1 leaves -14 to 14 as the
            // range of rest.
            AddPicture(world, -20);
            AddPicture(world, 20);
            var camera = scene.Add("camera").Add<Camera>();
            var input = scene.Add("input");
            input.Add<TouchSurface>();
            input.Add<InputHandler>();
            var pan = input.Add<CameraPan>();
            pan.boundsIncludedObjects = [world];
            pan.elasticSize = new Vector2(0, 1);
            pan.defaultCameraPosition = scene.Add("home");
            var manager = new CameraManager { mainCamera = camera, cameraPan = pan };
            scene.Add("manager").Add(manager);
            // The bounds are worked out by this call, so it follows the placing of the pictures. A
            // test that moves them calls it again.
            pan.UpdateCameraBounds();
            return (pan, world, camera.Object);
        });
    }

    private InputFeed Feed => _host.Part<InputSystem>().Feed;

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(768, 1024)]
    [InlineData(540, 1200)]
    public void On_every_screen_the_first_room_is_in_sight_when_the_game_begins(int width, int height)
    {
        using var tower = new PlayedTower(width, height);
        Assert.Null(tower.Player.Look().Find("GeneratorBuyButton_mg_stage001_gen01")!.Hindrance);
    }

    [Fact]
    public void The_world_follows_the_finger_up_and_down_and_goes_on_when_it_is_let_go()
    {
        // The finger goes down 192 pixels, which is one unit, and the camera goes up by 1. The 96
        // pixels sideways have no effect.
        Drag(new Vector2(-96, -192), frames: 4);
        Assert.Equal(new Vector2(0, 1), _camera.LocalPosition, Nearly);
        Lift();
        Steps(6);
        var first = _camera.LocalPosition.Y;
        Steps(60);
        var second = _camera.LocalPosition.Y;
        Assert.True(second > first && first > 1);
        Steps(600);
        var rest = _camera.LocalPosition;
        // This is one long frame of a whole second, unlike the short ones of Steps, and the
        // resting camera must not move at all.
        Step(1);
        Assert.Equal(rest, _camera.LocalPosition);
    }

    [Fact]
    public void At_the_edge_the_camera_gives_way_by_less_than_the_band_and_springs_back()
    {
        _host.Run(() => _pan.Point = new Vector2(0, 14));
        // Ten units of drag from 14 would lead to 24, but the band gives way by no more than 1.
        Drag(new Vector2(0, -1920), frames: 10);
        Assert.InRange(_camera.LocalPosition.Y, 14.5f, 15f);
        Lift();
        Steps(200);
        Assert.Equal(14, _camera.LocalPosition.Y, 0.001f);
    }

    [Theory]
    [InlineData(15f)]
    [InlineData(15.3f)]
    public void A_camera_that_is_caught_at_or_beyond_the_end_of_the_band_does_not_jump(float flungTo)
    {
        _host.Run(() => _pan.Point = new Vector2(0, flungTo));
        // The touch catches the camera before it springs back. From 15.3 it may come in to 15, the
        // outer end of the band, but it must not fall on towards 14.
        Feed.TouchDown(0, new Vector2(500, 960));
        Steps(3);
        Assert.InRange(_camera.LocalPosition.Y, 14.9f, 15f);
    }

    [Fact]
    public void A_pausing_panel_holds_the_tower_still_while_its_rooms_work_on()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Have(1e6, "mg_currency_game");
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        var pan = tower.Find<CameraPan>();
        // It covers nothing, so that the finger reaches the world.
        var pause = player.Host.Run(() => PanelManager.Instance.Object.AddOverlay<TestPanel>());
        pause.PauseTime = true;
        player.Host.Run(pause.Show);
        var (before, room) = (pan.Point, tower.Room(1));
        Assert.False(room.CanCollect());
        player.Drag(new Vector2(270, 300), new Vector2(270, 500));
        player.Wait(5);
        Assert.Equal((before, true), (pan.Point, room.CanCollect()));

        player.Host.Run(pause.Close);
        // The same gesture moves the tower once the panel is closed, so the earlier stillness came
        // from the pause and not from a drag that missed.
        player.Drag(new Vector2(270, 300), new Vector2(270, 500));
        Assert.True(pan.Point.Y > before.Y + 0.3f);
    }

    [Fact]
    public void The_wheel_scrolls_and_is_used_up()
    {
        Feed.MoveMouse(new Vector2(500, 900));
        Feed.Scroll(new Vector2(0, 2));
        Steps(120);
        Assert.Equal(2, _camera.LocalPosition.Y, 0.001f);
        // Inertia works again.
        Drag(new Vector2(0, -192), frames: 4);
        Lift();
        Steps(30);
        // The wheel left the camera at 2 and the drag adds 1, so anything above 3.2 has to come
        // from inertia.
        Assert.True(_camera.LocalPosition.Y > 3.2f);
    }

    [Fact]
    public void The_wheel_comes_to_rest_where_the_tower_ends()
    {
        Feed.MoveMouse(new Vector2(500, 900));
        Feed.Scroll(new Vector2(0, 90));
        var steps = new List<float>();
        while (steps.Count < 60)
        {
            var before = _camera.LocalPosition.Y;
            Steps(1);
            // A negative entry would mean that the camera overshot 14 and came back, which the
            // lower limit of 0 below rules out.
            steps.Add(_camera.LocalPosition.Y - before);
        }
        Assert.Equal(14, _camera.LocalPosition.Y, 0.001f);
        // Each frame takes less than the one before, to the last.
        Assert.All(steps.Zip(steps.Skip(1)), static pair => Assert.InRange(pair.Second, 0, pair.First + 0.01f));
        Assert.True(steps[0] < 4);
    }

    [Fact]
    public void A_paused_world_is_not_dragged_and_a_button_keeps_its_finger()
    {
        _host.Run(() => TimeScale.Pause(this));
        Drag(new Vector2(0, -192), frames: 4);
        Assert.Equal(Vector2.Zero, _camera.LocalPosition);
        Lift();
        Steps(2);

        _host.Run(() =>
        {
            TimeScale.Release(this);
            var canvas = _host.Scenes.Active.Add("canvas").Add<Canvas>();
            new SceneObject("panel", canvas.Object).Add<Box>().Fill().Object.Add<TouchArea>();
        });
        Drag(new Vector2(0, -192), frames: 4);
        Assert.Equal(Vector2.Zero, _camera.LocalPosition);
    }

    /// <summary>
    /// The expected value is the visible width measured in background sizes. At 1080 by 2400 it is
    /// 1, an exact fit. The other two screens show more at the sides because the height has a
    /// minimum: 1.33 / (768 / 1024) and 3.16 / (1600 / 900) both come to about 1.78 background
    /// sizes.
    /// </summary>
    [Theory]
    [InlineData(1080, 2400, 1.0)]
    [InlineData(768, 1024, 1.33)]
    [InlineData(1600, 900, 3.16)]
    public void The_tower_fills_the_width_until_a_screen_is_too_low_for_its_rooms(float width, float height, double shownWidth) =>
        Assert.Equal(shownWidth, 2 * CameraScaler.HalfHeight(new Vector2(width, height)) * width / height / CameraScaler.backgroundSize, 0.01);

    [Fact]
    public void A_world_smaller_than_the_view_stays_in_the_middle()
    {
        _host.Run(() =>
        {
            foreach (var child in _world.Children)
                child.LocalPosition = new Vector2(0, 2);
            _pan.UpdateCameraBounds();
            _pan.Point = new Vector2(0, 1);
        });
        Steps(200);
        var middle = _camera.LocalPosition.Y;
        // Only a range is asked for here; the check after it demands that the camera has stopped
        // completely.
        Assert.InRange(middle, 1f, 2f);
        Steps(10);
        Assert.Equal(middle, _camera.LocalPosition.Y);

        // Without anything in it the world is where the touch surface is.
        _host.Run(() =>
        {
            _pan.boundsIncludedObjects = [];
            _pan.UpdateCameraBounds();
        });
        Steps(10);
        Assert.Equal(Vector2.Zero, _camera.LocalPosition);
    }

    [Fact]
    public void Moves_to_a_place_keep_to_the_middle_and_a_new_one_silences_the_old()
    {
        var arrived = new List<string>();
        _host.Run(() =>
        {
            // Both moves start in the same block, but only the second reports its arrival, and the
            // camera ends at x = 0 despite the 3.
            _pan.MoveTo(new Vector2(3, 5), 1, () => arrived.Add("old"));
            _pan.MoveTo(new Vector2(3, 8), 1, () => arrived.Add("new"));
        });
        Steps(30);
        Assert.True(_host.Run(() => _pan.IsTweening));
        Steps(40);
        Assert.Equal(["new"], arrived);
        Assert.Equal(new Vector2(0, 8), _camera.LocalPosition, Nearly);
        // With a duration of 0 the callback runs inside the call, so it is heard without a step.
        _host.Run(() => _pan.MoveTo(Vector2.Zero, 0, () => arrived.Add("at once")));
        Assert.Equal("at once", arrived[^1]);
    }

    [Fact]
    public void A_move_to_a_place_at_the_edge_ends_where_the_camera_can_stay()
    {
        _host.Run(() => _pan.MoveTo(new Vector2(0, -20), 0, null));
        // Read before any step: the goal of -20 must already have been cut to a place the camera
        // can keep, or the next 60 frames would pull it back.
        var arrival = _camera.LocalPosition;
        Steps(60);
        Assert.True(arrival.Y < -10);
        Assert.Equal(arrival, _camera.LocalPosition, Nearly);
    }

    private static void AddPicture(SceneObject world, float y)
    {
        var picture = new SceneObject("room", world) { LocalPosition = new Vector2(0, y) }.Add<WorldSprite>();
        picture.Sprite = new Sprite("room", new Vector2(192, 0));
    }

    private static bool Nearly(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;

    private Vector2 _finger;

    private void Lift() => Feed.TouchUp(0, _finger);

    /// <summary>
    /// Gives the touch a frame of its own, then moves it in equal parts: -192 over 4 frames is 48
    /// pixels a frame. The finger stays down at the end, so a caller that wants to let go has to
    /// call Lift.
    /// </summary>
    private void Drag(Vector2 distance, int frames)
    {
        var start = new Vector2(500, 960);
        _finger = start + distance;
        Feed.TouchDown(0, start);
        Step(1 / 60.0);
        for (var i = 1; i <= frames; i++)
        {
            Feed.TouchMove(0, start + distance * i / frames);
            Step(1 / 60.0);
        }
    }

    private void Step(double seconds) => _host.Step(seconds);

    private void Steps(int count)
    {
        for (; count > 0; count--)
            Step(1 / 60.0);
    }
}

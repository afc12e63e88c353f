/*
 * Checks how mouse, finger and key events given to the InputFeed become touches, clicks and drags
 * on scene objects. Where events matter, a PressListener or DragListener on the object writes them
 * into the shared _heard list; the test moves the pointer frame by frame, and Expect compares the
 * list in order and empties it. Hit testing is also asked directly, through Touched. Positions are
 * screen pixels from the lower left corner, on a screen of 1080 by 1920.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class InputTests : ScreenTest
{
    private readonly List<string> _heard = [];

    private InputFeed Feed => Host.Part<InputSystem>().Feed;

    [Fact]
    public void What_is_drawn_last_is_touched_first()
    {
        Host.Run(() =>
        {
            Host.Scenes.Active.Add("world").Add<TouchSurface>();
            var camera = Host.Scenes.Active.Add("camera").Add<Camera>();
            var sign = Host.Scenes.Active.Add("sign").Add<WorldSprite>();
            // 192 pixels are one unit, so the sign spans x 444 to 636 around the middle of the
            // screen; (0, 0) misses it and falls to the world's TouchSurface.
            sign.Sprite = new Sprite("sign", new Vector2(192, 192));
            sign.TakesTouches = true;
            Assert.Equal("sign", Touched(540, 960));
            Assert.Equal("world", Touched(0, 0));
            Assert.Null(Input.HitTest(new Vector2(-1, 0)));

            Canvas.Camera = camera;
            Canvas.SortingOrder = 1;
            Add("panel", Canvas.Object, 0, 0, 1080, 1920);
            var top = Add("top", Canvas.Object, 500, 900, 100, 100);
            Assert.Equal("top", Touched(540, 960));
            top.SiblingIndex = 0;
            Assert.Equal("panel", Touched(540, 960));

            // A nested canvas with an order of its own is lifted over everything, and a camera of higher depth over that.
            var lifted = top.Add<Canvas>();
            lifted.OverrideSorting = true;
            lifted.SortingOrder = 2;
            Assert.Equal("top", Touched(540, 960));
            var over = Host.Scenes.Active.Add("over").Add<Canvas>();
            over.Camera = Host.Scenes.Active.Add("upper").Add<Camera>();
            // At depth -1 the sheet lies under the other camera's canvas although it covers the
            // whole screen; at 1 it lies over even the lifted one.
            over.Camera.CameraDepth = -1;
            Add("sheet", over.Object, 0, 0, 1080, 1920);
            Assert.Equal("top", Touched(540, 960));
            over.Camera.CameraDepth = 1;
            Assert.Equal("sheet", Touched(540, 960));
        });
    }

    [Fact]
    public void Groups_and_masks_let_touches_through()
    {
        Host.Run(() =>
        {
            Add("floor", Canvas.Object, 0, 0, 1080, 1920);
            var window = Add("window", Canvas.Object, 0, 0, 500, 500);
            window.Add<RectMask>();
            // The curtain reaches from 400 to 900, but the mask cuts it at 500: (450, 450) hits
            // it, while (600, 600) goes through to the floor.
            Add("curtain", window, 400, 400, 500, 500);
            Assert.Equal("curtain", Touched(450, 450));
            Assert.Equal("floor", Touched(600, 600));
            window.Add<CanvasGroup>().BlocksTouches = false;
            Assert.Equal("floor", Touched(450, 450));
            window.Active = false;
            Canvas.Object.Add<CanvasGroup>().BlocksTouches = false;
            Assert.Null(Touched(450, 450));
        });
    }

    [Fact]
    public void A_click_needs_both_ends_on_the_same_control()
    {
        var row = Listen(Add("row", 0, 0, 1000, 100));
        // The icon has no listener, so a press on it goes up to the row; moving from the icon to
        // the bare part of the row therefore still ends in a click.
        Host.Run(() => Add("icon", row, 0, 0, 100, 100));
        Listen(Add("other", 0, 200, 1000, 100));
        Tap(50, 50);
        Expect("row enter", "row down", "row up", "row click");
        Press(50, 50);
        Move(500, 50);
        Release(500, 50);
        Expect("row down", "row up", "row click");
        Press(50, 50);
        Move(50, 250);
        Release(50, 250);
        // The release goes to the row that was pressed, not to the one under the pointer, and
        // neither is clicked.
        Expect("row down", "row exit", "other enter", "row up");
        Feed.PressMouse(new Vector2(50, 250), PointerEvent.RightButton);
        Feed.ReleaseMouse(new Vector2(50, 250), PointerEvent.RightButton);
        Frames(2);
        Expect();
    }

    [Fact]
    public void A_press_that_moves_on_becomes_a_drag_of_whoever_handles_drags()
    {
        var list = Add("list", 0, 0, 1000, 1000);
        Host.Run(() => list.Add<DragListener>().Heard = _heard);
        var row = Host.Run(() => Add("row", list, 0, 0, 1000, 100));
        Listen(row);
        Press(50, 50);
        Move(50, 58);
        // Eight pixels are not enough to begin a drag; the list only learns that one may come.
        Expect("row enter", "row down", "list potential");
        Move(50, 90);
        Move(50, 90);
        Move(50, 95);
        Release(50, 95);
        // Forty pixels from the press begin the drag and end the row's press without a click. Each
        // drag tells the way since the last move, 90 - 58 = 32 and then 95 - 90 = 5; the repeated
        // move to 90 raises nothing.
        Expect("list begin", "row up", "list drag 32", "list drag 5", "list end");
        Press(50, 50);
        Move(50, 52);
        Release(50, 52);
        Expect("row down", "list potential", "row up", "row click");
    }

    [Fact]
    public void Each_finger_presses_for_itself_and_one_that_is_taken_away_clicks_nothing()
    {
        Listen(Add("left", 0, 0, 100, 100));
        Listen(Add("right", 200, 0, 100, 100));
        Feed.TouchDown(7, new Vector2(50, 50));
        Feed.TouchDown(9, new Vector2(250, 50));
        Frames(1);
        Host.Run(() => Assert.Equal([(7, TouchPhase.Began), (9, TouchPhase.Began)], Input.Touches.Select(touch => (touch.FingerId, touch.Phase))));
        Expect("left enter", "left down", "right enter", "right down");
        Feed.TouchUp(7, new Vector2(50, 50));
        Feed.TouchCancel(9);
        Frames(1);
        // A lifted finger clicks and then leaves, while the mouse stays over what it clicked; the
        // cancelled finger gets its up and exit but no click.
        Expect("left up", "left click", "left exit", "right up", "right exit");
        Frames(1);
        Host.Run(() => Assert.Empty(Input.Touches));
    }

    [Fact]
    public void A_tap_within_one_frame_is_seen_as_two()
    {
        var seen = new List<(bool, bool, bool)>();
        Feed.PressMouse(new Vector2(5, 5));
        Feed.ReleaseMouse(new Vector2(5, 5));
        Feed.KeyDown(Key.Back);
        Feed.KeyUp(Key.Back);
        for (var i = 0; i < 3; i++)
        {
            Frames(1);
            Host.Run(() => seen.Add((Input.WasMousePressed(), Input.WasMouseReleased(), Input.WasBackPressed)));
        }
        // Press and release are spread over two frames so that each can be seen. The back key, fed
        // after the release, comes with it in the second frame.
        Assert.Equal([(true, false, false), (false, true, true), (false, false, false)], seen);
    }

    [Fact]
    public void A_key_that_is_held_down_counts_once()
    {
        var presses = 0;
        for (var i = 0; i < 3; i++)
        {
            // Only the first of the three is a fresh press, and no KeyUp comes between them.
            Feed.KeyDown(Key.Back, isRepeat: i > 0);
            Frames(1);
            Host.Run(() => presses += Input.WasBackPressed ? 1 : 0);
        }
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Buttons_in_the_world_are_met_through_the_camera_and_move_with_it()
    {
        var camera = Host.Run(() =>
        {
            var stand = Host.Scenes.Active.Add("stand").Add<Canvas>();
            stand.Space = CanvasSpace.World;
            var buy = Listen(Add("buy", stand.Object, 0, 0, 100, 100));
            buy.Get<Box>()!.At(new Vector2(0.5f), Vector2.Zero, new Vector2(100));
            var camera = Host.Scenes.Active.Add("camera").Add<Camera>();
            // 1080 pixels of the screen show 1080 pixels of the world's pictures.
            camera.OrthographicSize = 5;
            return camera;
        });
        Tap(540, 960);
        Expect("buy enter", "buy down", "buy up", "buy click");
        Host.Run(() => camera.Object.Position = new Vector2(0, 1));
        Tap(540, 960);
        Expect("buy exit");
        // With the camera one unit up, the button appears 192 pixels lower, at y 768.
        Tap(540, 960 - 192);
        Expect("buy enter", "buy down", "buy up", "buy click");
    }

    [Fact]
    public void A_failing_handler_is_logged_and_does_not_stop_the_others()
    {
        var button = Listen(Add("button", 0, 0, 100, 100));
        Host.Run(() => button.Add<Button>().Clicked += () => throw new InvalidOperationException("broken"));
        Tap(50, 50);
        Tap(50, 50);
        Assert.Equal(["broken", "broken"], Logged);
    }

    [Fact]
    public void What_vanishes_under_the_finger_is_forgotten()
    {
        var button = Listen(Add("button", 0, 0, 100, 100));
        Press(50, 50);
        // Drops the enter and the down, so that Expect checks only what follows the destroying.
        _heard.Clear();
        Host.Run(button.Destroy);
        Release(50, 50);
        Expect();
        Assert.Empty(Logged);
    }

    [Fact]
    public void Waiting_for_input_allocates_nothing()
    {
        Add("button", 0, 0, 100, 100);
        // The pointer rests on the button and ten frames pass first, so that only idle frames are
        // measured.
        Move(50, 50);
        Frames(10);
        Assert.Equal(0, Allocated.By(() => Frames(100)));
    }

    private static string? Touched(float x, float y) => Input.HitTest(new Vector2(x, y))?.Name;

    /// <summary>
    /// Hands the shared list to the listener, so that the events of different objects stand in one
    /// order, and returns the object so that the call can wrap Add.
    /// </summary>
    private SceneObject Listen(SceneObject place)
    {
        Host.Run(() => place.Add<PressListener>().Heard = _heard);
        return place;
    }

    /// <summary>
    /// Emptying the list lets the next call see only newer events; with no arguments it asserts
    /// that nothing was heard.
    /// </summary>
    private void Expect(params string[] events)
    {
        Assert.Equal(events, _heard);
        _heard.Clear();
    }

    private sealed class PressListener : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler
    {
        public List<string> Heard = [];

        public void OnPointerDown(PointerEvent pointer) => Heard.Add(Object + " down");

        public void OnPointerUp(PointerEvent pointer) => Heard.Add(Object + " up");

        public void OnPointerClick(PointerEvent pointer) => Heard.Add(Object + " click");

        public void OnPointerEnter(PointerEvent pointer) => Heard.Add(Object + " enter");

        public void OnPointerExit(PointerEvent pointer) => Heard.Add(Object + " exit");
    }

    private sealed class DragListener : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
    {
        public List<string> Heard = [];

        public void OnPotentialDrag(PointerEvent pointer) => Heard.Add(Object + " potential");

        public void OnBeginDrag(PointerEvent pointer) => Heard.Add(Object + " begin");

        /// <summary>
        /// Whole moves print without decimals, as in "list drag 32", so the tests that expect this
        /// text feed whole pixels.
        /// </summary>
        public void OnDrag(PointerEvent pointer) => Heard.Add($"{Object} drag {pointer.Delta.Y}");

        public void OnEndDrag(PointerEvent pointer) => Heard.Add(Object + " end");
    }
}

/*
 * Feeds mouse, touch and stylus input to a button on a test stage and checks what it shows and
 * which clicks it reports. xUnit builds a new instance for each test case, so the stage and its
 * "buy" button are set up afresh every time. Input queued through the feed takes effect when the
 * stage steps. Take then gives the names heard since the previous Take, joined by spaces.
 */
using System.Numerics;
using Marrowby.UI;

namespace Tests.Ui;

public sealed class ButtonTests : IDisposable
{
    private static readonly Vector2 OnButton = new(200, 150);
    private static readonly Vector2 Beside = new(600, 900);

    private readonly UiStage _stage = new();
    private readonly BaseButton _button;
    private readonly Sprite _rest = new("rest", Vector2.One);
    private readonly Sprite _held = new("held", Vector2.One);
    private readonly Sprite _off = new("off", Vector2.One);

    public ButtonTests()
    {
        _button = _stage.AddButton("buy", new Vector2(100, 100));
        _stage.Run(() =>
        {
            _button.targetImage = _button.Object.Add<Image>();
            _button.SetStateSprites(new ButtonStateSprites(_rest, _held, _off));
        });
        // The first test expects the animator to be off already, so the new button gets two frames
        // to settle.
        _stage.Step();
        _stage.Step();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_press_is_seen_in_the_same_frame_and_squashes()
    {
        // A resting button costs nothing.
        Assert.False(_button.buttonAnimator!.IsEnabled);
        _stage.Feed.PressMouse(OnButton);
        _stage.Step();
        Assert.Same(_held, _button.targetImage!.Sprite);
        // The squash is gradual: 0.97 after the frame of the press, 0.94 after another 0.1
        // seconds.
        Assert.Equal(0.97f, _button.Object.LocalScale.X, 0.001f);
        _stage.Step(0.1);
        Assert.Equal(0.94f, _button.Object.LocalScale.X, 0.001f);
        _stage.Feed.ReleaseMouse(OnButton);
        _stage.Step();
        Assert.Equal("buy", _stage.Take());
        Assert.Same(_rest, _button.targetImage!.Sprite);
        for (var i = 0; i < 20; i++)
            _stage.Step();
        Assert.Equal(1, _button.Object.LocalScale.X);
        Assert.False(_button.buttonAnimator!.IsEnabled);
    }

    [Fact]
    public void Sliding_off_and_coming_back_is_no_click()
    {
        _stage.Feed.PressMouse(OnButton);
        // Press and move are queued before a single step, so the pointer has left by the end of
        // that frame and the held sprite must not remain.
        _stage.Feed.MoveMouse(Beside);
        _stage.Step();
        Assert.Same(_rest, _button.targetImage!.Sprite);
        _stage.Feed.MoveMouse(OnButton);
        _stage.Feed.ReleaseMouse(OnButton);
        _stage.Step();
        _stage.Step();
        Assert.Equal("", _stage.Take());
        _stage.Tap(OnButton);
        Assert.Equal("buy", _stage.Take());
    }

    [Fact]
    public void A_drag_that_begins_on_a_button_scrolls_the_list()
    {
        var (list, row) = _stage.Host.Run(() =>
        {
            var view = new SceneObject("view", _stage.Canvas.Object);
            view.Add<Box>().At(Vector2.Zero, new Vector2(0, 600), new Vector2(400, 400));
            view.Add<TouchArea>();
            var content = new SceneObject("content", view);
            content.Add<Box>().At(Vector2.One, Vector2.Zero, new Vector2(400, 1000));
            var scroll = view.Add<ScrollView>();
            scroll.Content = content.Get<Box>();
            return (scroll, _stage.AddButton("row", new Vector2(0, 700), content));
        });
        _stage.Step();
        var start = list.VerticalPosition;
        // Worked out from the row's own box, because its place on the screen depends on the
        // content that holds it.
        var finger = row.Object.LocalToWorld(row.Object.Get<Box>()!.LocalRect.Center);
        _stage.Feed.TouchDown(0, finger);
        _stage.Step();
        _stage.Feed.TouchMove(0, finger + new Vector2(0, 40));
        _stage.Step();
        _stage.Feed.TouchMove(0, finger + new Vector2(0, 80));
        _stage.Step();
        Assert.True(list.VerticalPosition < start);
        _stage.Feed.TouchUp(0, finger + new Vector2(0, 80));
        _stage.Step();
        // The list has taken the touch for its drag, so lifting the finger must not count as a
        // click on the row.
        Assert.Equal("", _stage.Take());
    }

    [Fact]
    public void A_stylus_trembles_more_before_the_list_takes_its_drag()
    {
        var list = _stage.Host.Run(() => _stage.Canvas.Object.Add<DragTaker>());
        _stage.Feed.TouchDown(0, OnButton, isStylus: true);
        _stage.Step();
        // Both moves are measured from where the stylus touched down: 11 pixels are still a
        // tremble and 13 are a drag, so the threshold lies between them.
        _stage.Feed.TouchMove(0, OnButton + new Vector2(0, 11));
        _stage.Step();
        Assert.Equal(0, list.Begun);
        _stage.Feed.TouchMove(0, OnButton + new Vector2(0, 13));
        _stage.Step();
        Assert.Equal(1, list.Begun);
    }

    [Fact]
    public void Simulated_clicks_need_no_pointer_but_an_unlocked_button()
    {
        _stage.Run(() =>
        {
            _button.Clicked();
            _button.disableOnClick = true;
            // This click is heard and locks the button, so the next one is dropped. Switching the
            // object off and on lifts the lock for a third "buy", and the last call fails because
            // Interactable is false: five calls, three clicks.
            _button.Clicked();
            _button.Clicked();
            _button.Object.Active = false;
            _button.Object.Active = true;
            _button.Clicked();
            _button.disableOnClick = false;
            _button.Interactable = false;
            _button.Clicked();
        });
        Assert.Equal("buy buy buy", _stage.Take());
        Assert.Same(_off, _button.targetImage!.Sprite);
    }

    [Fact]
    public void A_button_that_waits_for_its_animation_takes_no_second_click_meanwhile()
    {
        _button.waitForAnimation = true;
        var clicked = 0;
        _stage.Run(() => BaseButton.onPushButtonClicked += _ => clicked++);
        _stage.Feed.PressMouse(OnButton);
        _stage.Step();
        _stage.Run(() =>
        {
            // The clicks have to wait for the animation: nothing is heard inside this block, and
            // two frames later the two calls have given a single "buy".
            _button.buttonAnimator!.SetTrigger("Release");
            _button.Clicked();
            _button.Clicked();
            Assert.Equal("", _stage.Take());
        });
        _stage.Step();
        _stage.Step();
        Assert.Equal("buy", _stage.Take());
        Assert.Equal(1, clicked);
    }

    [Fact]
    public void The_lock_leaves_only_the_white_list()
    {
        var other = _stage.AddButton("other", new Vector2(100, 400));
        var changes = new List<bool>();
        other.OnInteractableChanged += changes.Add;
        _stage.Run(() => BaseButton.LockButtons([_button], disableOthers: true, pulseEnabled: true));
        _stage.Tap(new Vector2(200, 450));
        _stage.Tap(OnButton);
        Assert.Equal("buy", _stage.Take());
        Assert.True(_button.buttonAnimator!.GetBool("Highlighted"));

        _stage.Run(() =>
        {
            // Unlocking switches "other" on although it was set to off during the lock. Lock,
            // assignment and unlock give just two notices, so being switched off twice is reported
            // once.
            other.Interactable = false;
            BaseButton.UnlockButtons();
        });
        _stage.Tap(new Vector2(200, 450));
        Assert.Equal("other", _stage.Take());
        Assert.Equal([false, true], changes);
    }

    [Fact]
    public void A_canvas_group_switches_its_buttons_off()
    {
        _stage.Run(() =>
        {
            var group = _stage.Canvas.Object.Add<CanvasGroup>();
            group.Interactable = false;
            // No step lies between the assignment and this check, so the group must reach its
            // buttons at once.
            Assert.Same(_off, _button.targetImage!.Sprite);
            _button.Clicked();
            group.Interactable = true;
            Assert.Same(_rest, _button.targetImage!.Sprite);
        });
        Assert.Equal("", _stage.Take());
    }

    [Fact]
    public void A_button_that_is_off_refuses_a_click_but_not_a_drag_or_a_press_that_it_took_while_it_was_on()
    {
        _button.Refused += () => _stage.Heard.Add("no");
        _stage.Feed.PressMouse(OnButton);
        _stage.Step();
        // The press began while the button was on, so its release is neither a click nor a
        // refusal.
        _stage.Run(() => _button.Interactable = false);
        _stage.Feed.ReleaseMouse(OnButton);
        _stage.Step();
        _stage.Feed.PressMouse(OnButton);
        // Moving 40 pixels before the release makes this a drag, which is not refused either. Only
        // the tap in place further down is answered with "no".
        _stage.Feed.MoveMouse(OnButton + new Vector2(40, 0));
        _stage.Feed.ReleaseMouse(OnButton + new Vector2(40, 0));
        _stage.Step();
        _stage.Step();
        Assert.Equal("", _stage.Take());
        _stage.Tap(OnButton);
        Assert.Equal("no", _stage.Take());
        _stage.Run(() => _button.Interactable = true);
        Assert.Same(_rest, _button.targetImage!.Sprite);
    }

    [Theory]
    [InlineData(true, "")]
    [InlineData(false, "cut")]
    public void What_a_mask_cuts_off_a_button_is_pressed_only_if_the_button_says_so(bool heedsMasks, string heard)
    {
        var window = _stage.Host.Run(() =>
        {
            var made = new SceneObject("window", _stage.Canvas.Object);
            made.Add<Box>().At(Vector2.Zero, new Vector2(0, 600), new Vector2(100, 100));
            return made.Add<RectMask>().Object;
        });
        // The window is 100 wide and the tap at x = 150 falls on the part of the button that it
        // cuts off. With true the mask is heeded and nothing is heard; with false the same tap
        // gives "cut".
        _stage.AddButton("cut", Vector2.Zero, window).Get<Touchable>()!.ignoreMaskedRaycasts = heedsMasks;
        _stage.Tap(new Vector2(150, 650));
        Assert.Equal(heard, _stage.Take());
    }

    private sealed class DragTaker : Component, IBeginDragHandler
    {
        public int Begun { get; private set; }

        public void OnBeginDrag(PointerEvent pointer) => Begun++;
    }
}

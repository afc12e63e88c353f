/*
 * Once a frame, in the input stage, Step ages what was polled in the last frame and then takes raw
 * inputs from Feed in their order, until the queue is empty or an input has to wait for the next
 * frame. Keys and wheel are kept here for polling; pointers go through a PointerTrack, one for the
 * mouse and one per finger id, which uses HitTest, Send and FocusAbove to reach objects. Typed
 * text and keys go to the object in Focused. The static Input class reads its answers from the
 * same state, so that state holds for one frame at a time.
 */
using System.Numerics;

namespace Engine;

/// <summary>Turns what came in since the last frame into events for the objects on the screen.</summary>
public sealed class InputSystem
{
    private const int MouseButtons = 3;

    /// <summary>
    /// Tracks stay in the list after their finger lifts; TakeFinger finds them again by id.
    /// </summary>
    private readonly List<PointerTrack> _fingers = [];
    private readonly PointerTrack _mouse;
    private readonly List<Touch> _touches = [];
    /// <summary>
    /// Indexed by the key's number, so Key must count up from 0 without gaps.
    /// </summary>
    private readonly KeyState[] _keys = new KeyState[Enum.GetValues<Key>().Length];
    private readonly bool[] _mouseHeld = new bool[MouseButtons];
    private readonly bool[] _mousePressed = new bool[MouseButtons];
    private readonly bool[] _mouseReleased = new bool[MouseButtons];
    private SceneObject? _focused;
    private long _seenTree;
    private bool _isMouseInside;
    /// <summary>
    /// What listeners of TextWanted were last told, so that moving from one text field to another
    /// tells them nothing new.
    /// </summary>
    private bool _wantsText;

    public InputSystem()
    {
        _mouse = new PointerTrack(this, ~PointerEvent.LeftButton);
        var host = GameHost.Current;
        host.During(FrameStage.Input, Step);
        host.Paused += paused =>
        {
            if (paused)
                CancelAll();
        };
    }

    /// <summary>
    /// Tapped is a key that went down and up within one frame: WasPressed still answers true for
    /// it, IsHeld does not. Keys need no waiting in the queue because of it.
    /// </summary>
    private enum KeyState { Up, Held, Pressed, Tapped }

    public InputFeed Feed { get; } = new();

    /// <summary>The system's clipboard; the window puts the real one in place.</summary>
    public IClipboard Clipboard { get; set; } = new MemoryClipboard();

    /// <summary>Told when typed text begins or ceases to be wanted: a phone shows its keyboard, a window switches text input on.</summary>
    public event Action<bool>? TextWanted;

    internal List<TouchSurface> Surfaces { get; } = [];

    internal PressGuard Presses { get; } = new();

    internal IReadOnlyList<Touch> Touches => _touches;

    internal Vector2 MousePosition => _mouse.Position;

    internal Vector2 Wheel { get; private set; }

    internal float DragThreshold { get; set; } = 10;

    internal SceneObject? Focused
    {
        // An object that was destroyed while it had the focus counts as none, so callers need no
        // check of their own.
        get => _focused.IsAlive() ? _focused : null;
        set
        {
            if (_focused == value)
                return;
            var old = Focused;
            // Stored before the handlers are told, so that one who reads Focused inside OnFocus
            // sees the new object.
            _focused = value;
            old?.Get<IKeyHandler>()?.OnFocus(false);
            value?.Get<IKeyHandler>()?.OnFocus(true);
            var wantsText = value?.Get<IKeyHandler>() is { WantsText: true };
            if (wantsText != _wantsText)
                TextWanted?.Invoke(_wantsText = wantsText);
        }
    }

    /// <summary>
    /// Buttons run from 0 to 2; another number is outside the array and throws.
    /// </summary>
    internal bool IsMouseHeld(int button) => _mouseHeld[button];

    internal bool WasMousePressed(int button) => _mousePressed[button];

    internal bool WasMouseReleased(int button) => _mouseReleased[button];

    internal bool WasPressed(Key key) => _keys[(int)key] is KeyState.Pressed or KeyState.Tapped;

    internal bool IsHeld(Key key) => _keys[(int)key] is KeyState.Pressed or KeyState.Held;

    /// <summary>
    /// What is drawn last is touched first. A canvas group may let touches through; the world's touch surface takes what nobody else took.
    /// </summary>
    internal (SceneObject? Object, Camera? Camera) HitTest(Vector2 screenPoint)
    {
        var host = GameHost.Current;
        var things = host.Part<DrawOrder>().Things;
        // The draw order runs from back to front, so the search runs from its end and stops at the
        // first visual that passes each test.
        for (var i = things.Count - 1; i >= 0; i--)
        {
            var visual = things[i].Visual;
            if (visual.TakesTouches && (things[i].TryGetLocal(screenPoint, out var local) || visual.IsHitBeyondMasks) && visual.Hits(local)
                && CanvasGroup.At(visual.Object).BlocksTouches)
                return (visual.Object, things[i].Camera);
        }
        var screen = Screen.Size;
        var isOnScreen = screenPoint.X >= 0 && screenPoint.Y >= 0 && screenPoint.X <= screen.X && screenPoint.Y <= screen.Y;
        // The surface added last wins. It comes without a camera, as does a point that meets
        // nothing.
        return (isOnScreen && Surfaces.Count > 0 ? Surfaces[^1].Object : null, null);
    }

    /// <summary>Calls the nearest active handler on an object or above it, and answers whose it was.</summary>
    internal static SceneObject? Send<T>(SceneObject? from, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        var handler = Handler<T>(from);
        if (handler is not null)
            Tell(handler, pointer, call);
        return handler;
    }

    /// <summary>The nearest object, from the given one upwards, with an active handler.</summary>
    internal static SceneObject? Handler<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            foreach (var component in at.Components)
                if (component is T && component.IsActiveAndEnabled)
                    return at;
        return null;
    }

    /// <summary>Calls all active handlers of one object.</summary>
    internal static void Tell<T>(SceneObject handler, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        // Counts by index and reads Count anew each round, since a handler may add or remove
        // components while it runs. An exception is logged and the next handler still gets its
        // call.
        for (var i = 0; i < handler.Components.Count; i++)
        {
            if (handler.Components[i] is not T told || !handler.Components[i].IsActiveAndEnabled)
                continue;
            try
            {
                call(told, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    /// <summary>A press gives the focus to the text field it meets, if that can be used, and takes it from any other.</summary>
    internal void FocusAbove(SceneObject? hit)
    {
        // A press that meets no key handler finds null here and so clears the focus. A handler
        // without a Control on its object counts as usable.
        var field = Handler<IKeyHandler>(hit);
        Focused = field?.Get<Control>() is { CanInteract: false } ? null : field;
    }

    private void Step()
    {
        Wheel = Vector2.Zero;
        Array.Clear(_mousePressed);
        Array.Clear(_mouseReleased);
        // Pressed and Held become Held, Tapped and Up become Up. This must come before new input
        // is taken, or this frame's presses would be lost at once.
        foreach (ref var key in _keys.AsSpan())
            key = key is KeyState.Pressed or KeyState.Held ? KeyState.Held : KeyState.Up;
        AgeTouches();
        Presses.ForgetOld();
        while (Feed.TryPeek(out var input) && !MustWait(input))
        {
            // Dropped before it is acted on, so that an exception on the way does not bring the
            // same input back in the next frame.
            Feed.Drop();
            Take(input);
        }
        // Objects may have moved away from or under a mouse that stands still, so a changed tree
        // calls for a new look at what it is over.
        var tree = GameHost.Current.Scenes.TreeVersion;
        if (_seenTree == tree)
            return;
        _seenTree = tree;
        if (_isMouseInside)
            _mouse.Refresh();
    }

    private void AgeTouches()
    {
        // Goes backwards because it removes on the way. An ended touch is thus seen for the one
        // frame in which it ended.
        for (var i = _touches.Count - 1; i >= 0; i--)
        {
            if (_touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                _touches.RemoveAt(i);
            else
                _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary, Delta = Vector2.Zero };
        }
    }

    /// <summary>A pointer goes down and up in different frames, so that those who ask once a frame see both.</summary>
    private bool MustWait(in RawInput input)
    {
        if (input.Kind is not (RawKind.Down or RawKind.Up or RawKind.Cancel))
            return false;
        // With a left press and release queued together, the press sets _mousePressed[0], the
        // release (id -1, button 0) finds it set and waits. Whatever stands behind it in the queue
        // waits too, which keeps the order.
        if (input.PointerId < 0)
            return _mousePressed[~input.PointerId] || _mouseReleased[~input.PointerId];
        var touch = FindTouch(input.PointerId);
        return touch >= 0 && _touches[touch].Phase is TouchPhase.Began or TouchPhase.Ended or TouchPhase.Cancelled;
    }

    private void Take(in RawInput input)
    {
        switch (input.Kind)
        {
            case RawKind.Scroll:
                // For a scroll, Position carries notches; several in one frame add up.
                Wheel += input.Position;
                _mouse.Scroll(input.Position);
                break;
            case RawKind.KeyDown:
                PressKey(input);
                break;
            case RawKind.KeyUp:
                _keys[(int)input.Key] = WasPressed(input.Key) ? KeyState.Tapped : KeyState.Up;
                break;
            case RawKind.Text:
                Focused?.Get<IKeyHandler>()?.OnText(input.Text!);
                break;
            default:
                if (input.PointerId < 0)
                    TakeMouse(input);
                else
                    TakeFinger(input);
                break;
        }
    }

    private void TakeMouse(in RawInput input)
    {
        var button = ~input.PointerId;
        if (input.Kind == RawKind.Leave)
        {
            _isMouseInside = false;
            // With the left button down the hover is left alone, so leaving the window does not
            // disturb a press under way.
            if (!_mouse.IsDown)
                _mouse.Hover(null);
            return;
        }
        _isMouseInside = true;
        _mouse.Move(input.Position);
        if (input.Kind == RawKind.Move)
            return;
        var isDown = input.Kind == RawKind.Down;
        _mouseHeld[button] = isDown;
        (isDown ? _mousePressed : _mouseReleased)[button] = true;
        // The other buttons are noted for polling above, but press nothing.
        if (button != PointerEvent.LeftButton)
            return;
        if (isDown)
            _mouse.Press(input.Position, isStylus: false);
        else
            _mouse.Lift(input.Position);
    }

    private void TakeFinger(in RawInput input)
    {
        var id = input.PointerId;
        var finger = _fingers.Find(f => f.Id == id);
        if (finger is null)
            _fingers.Add(finger = new PointerTrack(this, id));
        // Without a press there is nothing to move or end, and Note would enter the stray input as
        // a touch that began.
        if (input.Kind != RawKind.Down && !finger.IsDown)
            return;
        // Noted before the track acts, while finger.Position is still the old one, which a cancel
        // needs: it brings no position of its own.
        Note(finger, input);
        switch (input.Kind)
        {
            case RawKind.Down:
                finger.Press(input.Position, input.IsStylus);
                break;
            case RawKind.Move:
                finger.Move(input.Position);
                break;
            case RawKind.Up:
                finger.Lift(input.Position);
                break;
            default:
                finger.Cancel();
                break;
        }
    }

    private void Note(PointerTrack finger, in RawInput input)
    {
        var at = FindTouch(finger.Id);
        var position = input.Kind == RawKind.Cancel ? finger.Position : input.Position;
        if (at < 0 || input.Kind == RawKind.Down)
        {
            if (at >= 0)
                _touches.RemoveAt(at);
            _touches.Add(new Touch(finger.Id, position, Vector2.Zero, TouchPhase.Began, input.IsStylus));
            return;
        }
        var touch = _touches[at];
        var phase = input.Kind switch
        {
            RawKind.Up => TouchPhase.Ended,
            RawKind.Cancel => TouchPhase.Cancelled,
            _ when touch.Phase == TouchPhase.Began => TouchPhase.Began,
            _ => TouchPhase.Moved,
        };
        // Deltas add up within a frame: from 10 to 13 and then to 18 gives 3, then 3 + 18 - 13 =
        // 8. A touch that began in this frame stays Began when it moves.
        _touches[at] = touch with { Position = position, Delta = touch.Delta + position - touch.Position, Phase = phase };
    }

    private int FindTouch(int finger)
    {
        for (var i = 0; i < _touches.Count; i++)
            if (_touches[i].FingerId == finger)
                return i;
        return -1;
    }

    private void PressKey(in RawInput input)
    {
        if (Focused is { ActiveInHierarchy: true } focused)
        {
            // Enter submits first and is then offered to the key handler as well.
            if (input is { Key: Key.Enter, IsRepeat: false })
                focused.Get<ISubmitHandler>()?.OnSubmit();
            if (focused.Get<IKeyHandler>() is { } typing && typing.OnKey(input.Key, input.Modifiers))
                return;
        }
        // A key that the focused object used up never gets here, so WasPressed stays false for it.
        // A repeat is left out because it would look like a fresh press.
        if (!input.IsRepeat)
            _keys[(int)input.Key] = KeyState.Pressed;
    }

    /// <summary>
    /// Run when the program is paused: a release may not be reported meanwhile, and without this a
    /// button or key would stay held.
    /// </summary>
    private void CancelAll()
    {
        foreach (var finger in _fingers)
            finger.Cancel();
        _mouse.Cancel();
        _touches.Clear();
        Array.Clear(_mouseHeld);
        Array.Clear(_keys);
    }
}

/// <summary>
/// One text, read and replaced as a whole; InputSystem.Clipboard takes whichever implementation is
/// put there.
/// </summary>
public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>Holds copied text where there is no system to share it with.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}

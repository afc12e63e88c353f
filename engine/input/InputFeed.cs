using System.Numerics;

namespace Engine;

/// <summary>
/// The one way in for fingers, mouse and keys: the window, the headless player and tests write here, and the next frame acts on it,
/// in this order. Positions are screen pixels, y up.
/// </summary>
public sealed class InputFeed
{
    private readonly Queue<RawInput> _waiting = new();
    private Vector2 _mouse;

    /// <summary>What no frame has acted on yet; a press and its release take a frame each, so that nobody misses either.</summary>
    public int Waiting => _waiting.Count;

    public void MoveMouse(Vector2 position) => Mouse(RawKind.Move, position, PointerEvent.LeftButton);

    public void PressMouse(Vector2 position, int button = PointerEvent.LeftButton) => Mouse(RawKind.Down, position, button);

    public void ReleaseMouse(Vector2 position, int button = PointerEvent.LeftButton) => Mouse(RawKind.Up, position, button);

    /// <summary>The mouse left the window.</summary>
    public void LeaveMouse() => _waiting.Enqueue(new RawInput(RawKind.Leave, ~PointerEvent.LeftButton, _mouse));

    /// <summary>Turns the wheel by notches where the mouse is; up is positive.</summary>
    public void Scroll(Vector2 notches) => _waiting.Enqueue(new RawInput(RawKind.Scroll, ~PointerEvent.LeftButton, notches));

    public void TouchDown(int finger, Vector2 position, bool isStylus = false) =>
        _waiting.Enqueue(new RawInput(RawKind.Down, finger, position, IsStylus: isStylus));

    public void TouchMove(int finger, Vector2 position) => _waiting.Enqueue(new RawInput(RawKind.Move, finger, position));

    public void TouchUp(int finger, Vector2 position) => _waiting.Enqueue(new RawInput(RawKind.Up, finger, position));

    /// <summary>The system took the finger away: no click comes of it.</summary>
    public void TouchCancel(int finger) => _waiting.Enqueue(new RawInput(RawKind.Cancel, finger));

    /// <summary>A key that is held down repeats itself: text fields want that, everybody else counts one press.</summary>
    public void KeyDown(Key key, KeyModifiers modifiers = KeyModifiers.None, bool isRepeat = false) =>
        _waiting.Enqueue(new RawInput(RawKind.KeyDown, Key: key, Modifiers: modifiers, IsRepeat: isRepeat));

    public void KeyUp(Key key) => _waiting.Enqueue(new RawInput(RawKind.KeyUp, Key: key));

    public void Text(string text) => _waiting.Enqueue(new RawInput(RawKind.Text, Text: text));

    internal bool TryPeek(out RawInput input) => _waiting.TryPeek(out input);

    internal void Drop() => _waiting.Dequeue();

    private void Mouse(RawKind kind, Vector2 position, int button)
    {
        _mouse = position;
        _waiting.Enqueue(new RawInput(kind, ~button, position));
    }
}

internal enum RawKind { Move, Down, Up, Cancel, Leave, Scroll, KeyDown, KeyUp, Text }

/// <summary>One thing that a device reported. A mouse button's pointer id is its complement, as handlers see it.</summary>
internal readonly record struct RawInput(
    RawKind Kind, int PointerId = 0, Vector2 Position = default, bool IsStylus = false,
    Key Key = Key.None, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeat = false, string? Text = null);

using System.Numerics;

namespace Engine;

/// <summary>
/// The one way in for fingers, mouse and keys: the window, the headless player and tests write here, and the next frame acts on it,
/// in this order. Positions are screen pixels, y up.
/// </summary>
public sealed class InputFeed
{
    public void MoveMouse(Vector2 position) { }

    public void PressMouse(Vector2 position, int button = PointerEvent.LeftButton) { }

    public void ReleaseMouse(Vector2 position, int button = PointerEvent.LeftButton) { }

    /// <summary>The mouse left the window.</summary>
    public void LeaveMouse() { }

    /// <summary>Turns the wheel by notches where the mouse is; up is positive.</summary>
    public void Scroll(Vector2 notches) { }

    public void TouchDown(int finger, Vector2 position, bool isStylus = false) { }

    public void TouchMove(int finger, Vector2 position) { }

    public void TouchUp(int finger, Vector2 position) { }

    /// <summary>The system took the finger away: no click comes of it.</summary>
    public void TouchCancel(int finger) { }

    public void KeyDown(Key key, KeyModifiers modifiers = KeyModifiers.None) { }

    public void KeyUp(Key key) { }

    public void Text(string text) { }
}

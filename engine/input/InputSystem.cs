using System.Numerics;

namespace Engine;

/// <summary>Turns what came in since the last frame into events for the objects on the screen.</summary>
public sealed class InputSystem
{
    public InputFeed Feed { get; } = new();

    /// <summary>The system's clipboard; the window puts the real one in place.</summary>
    public IClipboard Clipboard { get; set; } = new MemoryClipboard();

    internal IReadOnlyList<Touch> Touches { get; } = [];

    internal Vector2 MousePosition { get; }

    internal Vector2 Wheel { get; }

    internal float DragThreshold { get; set; } = 10;

    internal SceneObject? Focused { get; set; }

    internal bool IsMouseHeld(int button) => false;

    internal bool WasMousePressed(int button) => false;

    internal bool WasMouseReleased(int button) => false;

    internal bool WasPressed(Key key) => false;

    internal bool IsHeld(Key key) => false;

    internal SceneObject? HitTest(Vector2 screenPoint) => null;

    internal static SceneObject? Send<T>(SceneObject? from, PointerEvent pointer, Action<T, PointerEvent> call) where T : class => null;
}

public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>Holds copied text where there is no system to share it with.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}

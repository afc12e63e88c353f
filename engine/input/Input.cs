using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>One finger in the frame under way.</summary>
public readonly record struct Touch(int FingerId, Vector2 Position, Vector2 Delta, TouchPhase Phase, bool IsStylus = false);

/// <summary>What fingers, mouse and keys do in the frame under way, for those who ask instead of being told.</summary>
public static class Input
{
    private static InputSystem System => GameHost.Current.Part<InputSystem>();

    public static IReadOnlyList<Touch> Touches => System.Touches;

    /// <summary>In screen pixels, y up.</summary>
    public static Vector2 MousePosition => System.MousePosition;

    public static bool IsMouseHeld(int button = 0) => System.IsMouseHeld(button);

    /// <summary>Whether the button went down in this frame.</summary>
    public static bool WasMousePressed(int button = 0) => System.WasMousePressed(button);

    public static bool WasMouseReleased(int button = 0) => System.WasMouseReleased(button);

    /// <summary>Notches of the wheel in this frame.</summary>
    public static Vector2 Wheel => System.Wheel;

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool WasPressed(Key key) => System.WasPressed(key);

    public static bool IsHeld(Key key) => System.IsHeld(key);

    /// <summary>Whether "back" was asked for in this frame.</summary>
    public static bool WasBackPressed => System.WasPressed(Key.Back);

    /// <summary>How many pixels a pointer must move before a press becomes a drag.</summary>
    public static float DragThreshold { get => System.DragThreshold; set => System.DragThreshold = value; }

    /// <summary>What takes typed text and Enter now.</summary>
    public static SceneObject? Focused { get => System.Focused; set => System.Focused = value; }

    /// <summary>Hands an event to the nearest handler on an object or above it, and answers who took it.</summary>
    public static SceneObject? Send<T>(SceneObject? from, PointerEvent pointer, Action<T, PointerEvent> call) where T : class =>
        InputSystem.Send(from, pointer, call);

    /// <summary>Whether the last press was the second click of a double click.</summary>
    public static bool IsDoubleClick => System.Presses.IsDoubleClick;

    /// <summary>Whether a press at this point of the screen would be taken now, if anything is there to take it.</summary>
    public static bool TakesPress(Vector2 screenPoint) => System.Presses.MayReach(System.HitTest(screenPoint).Object, screenPoint);

    /// <summary>The topmost object that a touch at this point of the screen meets.</summary>
    public static SceneObject? HitTest(Vector2 screenPoint) => System.HitTest(screenPoint).Object;
}

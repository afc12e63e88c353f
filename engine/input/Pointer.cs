using System.Numerics;

namespace Engine;

/// <summary>What happened to a finger or the mouse, as its handlers are told. Reused: copy what you keep.</summary>
public sealed class PointerEvent
{
    public const int LeftButton = 0;
    public const int RightButton = 1;
    public const int MiddleButton = 2;

    /// <summary>The finger's id; -1 for the mouse's left button, the only one that presses things.</summary>
    public int PointerId { get; internal init; }

    /// <summary>The mouse's button; 0 for a finger.</summary>
    public int Button => PointerId < 0 ? ~PointerId : LeftButton;

    /// <summary>In screen pixels, y up.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    public Vector2 Delta { get; internal set; }

    /// <summary>Notches of the wheel; up is positive.</summary>
    public Vector2 Scroll { get; internal set; }

    public bool IsDragging { get; internal set; }

    public bool IsStylus { get; internal set; }

    /// <summary>The topmost object under the pointer when it went down.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The topmost object under the pointer now.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>The camera through which the pointer meets the pressed thing; none for what lies on a screen canvas.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>Where the pointer is in the coordinates of an object that stands where the pressed thing stands.</summary>
    public Vector2 PositionIn(SceneObject place) => PointIn(place, Position);

    /// <summary>Where the pointer went down, in the same way.</summary>
    public Vector2 PressPositionIn(SceneObject place) => PointIn(place, PressPosition);

    private Vector2 PointIn(SceneObject place, Vector2 point) => place.WorldToLocal(Camera is null ? point : Camera.ScreenToWorld(point));
}

public interface IPointerDownHandler { void OnPointerDown(PointerEvent pointer); }

public interface IPointerUpHandler { void OnPointerUp(PointerEvent pointer); }

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent pointer); }

public interface IPointerExitHandler { void OnPointerExit(PointerEvent pointer); }

/// <summary>Down and up on the same control.</summary>
public interface IPointerClickHandler { void OnPointerClick(PointerEvent pointer); }

/// <summary>Told when a press begins that may become a drag.</summary>
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent pointer); }

public interface IBeginDragHandler { void OnBeginDrag(PointerEvent pointer); }

public interface IDragHandler { void OnDrag(PointerEvent pointer); }

public interface IEndDragHandler { void OnEndDrag(PointerEvent pointer); }

/// <summary>Decides whether a press may reach anything on its object and below. Drags always may.</summary>
public interface IPressGate { bool TakesPresses { get; } }

public interface IScrollHandler { void OnScroll(PointerEvent pointer); }

public interface ISubmitHandler { void OnSubmit(); }

/// <summary>Takes what is typed while it has the focus.</summary>
public interface IKeyHandler
{
    /// <summary>Whether characters are wanted, and so a phone's keyboard.</summary>
    bool WantsText { get; }

    /// <summary>Answers whether the key is used up; the game does not hear of it then.</summary>
    bool OnKey(Key key, KeyModifiers modifiers);

    void OnText(string text);

    void OnFocus(bool focused);
}

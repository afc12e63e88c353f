using System.Numerics;

namespace Engine;

/// <summary>What happened to a finger or the mouse, as its handlers are told. Reused: copy what you keep.</summary>
public sealed class PointerEvent
{
    public const int LeftButton = 0;
    public const int RightButton = 1;
    public const int MiddleButton = 2;

    /// <summary>The finger's id; negative for the mouse: -1, -2 and -3 for its left, right and middle button.</summary>
    public int PointerId { get; internal set; }

    /// <summary>The mouse's button; 0, the left one, for a finger.</summary>
    public int Button { get; internal set; }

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

public interface IScrollHandler { void OnScroll(PointerEvent pointer); }

public interface ISubmitHandler { void OnSubmit(); }

/// <summary>Takes what is typed while it has the focus.</summary>
public interface IKeyHandler
{
    void OnKey(Key key, KeyModifiers modifiers);

    void OnText(string text);

    void OnFocus(bool focused);
}

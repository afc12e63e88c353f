/*
 * Keeps, frame by frame, the touches whose press reached this object, and hands them out through
 * TouchCount and GetTouch. Pointer events mark a slot as pressed and set its drag flag; Update
 * then copies the raw input into the slots, lists those both marked and present, and unmarks the
 * ended ones. Slots 0 to 9 hold fingers and slot 10 the mouse, and the handlers and Update share
 * these arrays.
 */
using System.Numerics;

namespace Marrowby.UI;

/// <summary>What one finger, or the mouse's left button, does in the frame under way.</summary>
public class TouchEvent
{
    public Vector2 Position { get; private set; }

    /// <summary>Pixels moved since the last frame.</summary>
    public Vector2 DeltaPosition { get; private set; }

    public int FingerId { get; private set; }

    public TouchPhase Phase { get; private set; } = TouchPhase.Cancelled;

    public bool Dragging { get; set; }

    /// <summary>
    /// Relies on the order of TouchPhase: Ended comes after the phases of a held touch and before
    /// Cancelled, so an ended touch is still Valid but no longer Touching.
    /// </summary>
    public bool Touching => Phase < TouchPhase.Ended;

    public bool Valid => Phase < TouchPhase.Cancelled;

    public void SetToTouch(in Touch touch) =>
        (Position, DeltaPosition, FingerId, Phase) = (touch.Position, touch.Delta, touch.FingerId, touch.Phase);

    public void SetToMouseButton(int button)
    {
        var position = Input.MousePosition;
        // Position is refreshed only while the slot is marked, so at a press it may date from an
        // earlier one; zero avoids a jump.
        DeltaPosition = Input.WasMousePressed(button) ? Vector2.Zero : position - Position;
        Position = position;
        // The complement of 0 is -1, so a button numbered from 0 up gets a negative id, apart from
        // finger ids of 0 or more.
        FingerId = ~button;
        Phase = Input.WasMousePressed(button) ? TouchPhase.Began
            : Input.WasMouseReleased(button) ? TouchPhase.Ended
            : !Input.IsMouseHeld(button) ? TouchPhase.Cancelled
            : DeltaPosition == Vector2.Zero ? TouchPhase.Stationary : TouchPhase.Moved;
    }
}

/// <summary>Makes its object the last thing that a touch can meet, anywhere on the screen.</summary>
public class SelfRaycaster : TouchSurface;

/// <summary>
/// Knows the touches that began on the world itself, not on a button or a panel: its object takes every touch that nothing else took.
/// </summary>
public class InputHandler : Singleton<InputHandler>, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private const int maxTouchCount = 10;
    private const int touchEventCount = 11;
    private const int leftClickIndex = 10;

    private readonly TouchEvent[] _touchEvents = [.. Enumerable.Range(0, touchEventCount).Select(static _ => new TouchEvent())];
    private readonly TouchEvent[] _filteredTouchEvents = new TouchEvent[touchEventCount];
    private readonly bool[] _touchExists = new bool[touchEventCount];

    /// <summary>Whose press reached the world and has not ended.</summary>
    private readonly bool[] _touching = new bool[touchEventCount];

    public int TouchCount { get; private set; }

    /// <summary>
    /// The returned object is reused in later frames, so read it at once. Entries from TouchCount
    /// on are leftovers.
    /// </summary>
    public TouchEvent GetTouch(int index) => index >= 0 && index < TouchCount ? _filteredTouchEvents[index] : throw new IndexOutOfRangeException();

    public void OnPotentialDrag(PointerEvent pointer) => SetPointerEventData(pointer, initialize: true);

    public void OnBeginDrag(PointerEvent pointer) => SetPointerEventData(pointer, initialize: false);

    public void OnDrag(PointerEvent pointer) => SetPointerEventData(pointer, initialize: false);

    public void OnEndDrag(PointerEvent pointer) => SetPointerEventData(pointer, initialize: false);

    protected override void Update()
    {
        // Leaves out the mouse's slot, whose flag is set anew below whenever it is marked.
        Array.Clear(_touchExists, 0, maxTouchCount);
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            var slot = Math.Max(0, touch.FingerId);
            if (slot >= maxTouchCount)
                continue;
            _touchEvents[slot].SetToTouch(touch);
            _touchExists[slot] = true;
        }
        if (_touching[leftClickIndex])
        {
            _touchEvents[leftClickIndex].SetToMouseButton(PointerEvent.LeftButton);
            _touchExists[leftClickIndex] = _touchEvents[leftClickIndex].Valid;
        }
        TouchCount = 0;
        for (var slot = 0; slot < touchEventCount; slot++)
        {
            // Listing comes before unmarking, so that a touch is still handed out in the frame in
            // which it ends.
            if (_touchExists[slot] && _touching[slot])
                _filteredTouchEvents[TouchCount++] = _touchEvents[slot];
            _touching[slot] &= _touchExists[slot] && _touchEvents[slot].Touching;
        }
    }

    private void SetPointerEventData(PointerEvent pointer, bool initialize)
    {
        if (pointer.Button != PointerEvent.LeftButton || pointer.PointerId >= maxTouchCount)
            return;
        // Pointer -1 goes to slot 10, pointer 3 to slot 3.
        var slot = pointer.PointerId < 0 ? leftClickIndex : pointer.PointerId;
        if (initialize)
            _touching[slot] = true;
        _touchEvents[slot].Dragging = pointer.IsDragging;
    }
}

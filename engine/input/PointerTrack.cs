/*
 * Turns the positions of one pointer into enter, exit, down, up, click, drag and scroll calls on
 * scene objects. Press chooses who will get the up, the click and the drag; Move, Lift and Cancel
 * work with those choices until Release and End clear them. Hover keeps the list of entered
 * objects in step with the object hit, whether or not the pointer is down. Handlers share one
 * event object, so its fields are set before they are told.
 */
using System.Numerics;

namespace Engine;

/// <summary>Follows one finger or mouse button and tells the objects under it what it does.</summary>
internal sealed class PointerTrack
{
    private readonly InputSystem _system;
    private readonly PointerEvent _event;
    private readonly List<SceneObject> _entered = [];
    /// <summary>
    /// Who is owed OnPointerUp; null when the press was refused, found no handler or has been
    /// released.
    /// </summary>
    private SceneObject? _pressed;
    private SceneObject? _clicked;
    /// <summary>
    /// Chosen at the press and kept until End, so a drag goes on reaching it wherever the pointer
    /// moves.
    /// </summary>
    private SceneObject? _dragged;

    public PointerTrack(InputSystem system, int id)
    {
        _system = system;
        _event = new PointerEvent { PointerId = id };
    }

    public int Id => _event.PointerId;

    public Vector2 Position => _event.Position;

    public bool IsDown { get; private set; }

    public void Press(Vector2 position, bool isStylus)
    {
        if (IsDown)
            Cancel();
        IsDown = true;
        _event.Position = _event.PressPosition = position;
        _event.Delta = Vector2.Zero;
        _event.IsDragging = false;
        _event.IsStylus = isStylus;
        var (hit, camera) = _system.HitTest(position);
        Hover(hit);
        _event.Pressed = hit;
        _event.Camera = camera;
        // A refused press leaves _pressed and _clicked null: no down, up or click follows, yet a
        // drag can still come of it.
        if (_system.Presses.MayReach(hit, position))
        {
            _system.FocusAbove(hit);
            _clicked = InputSystem.Handler<IPointerClickHandler>(hit);
            // Note overwrites the earlier press that MayReach compares with, so it has to come
            // after that check.
            _system.Presses.Note(_clicked, position);
            _pressed = InputSystem.Send<IPointerDownHandler>(hit, _event, static (h, e) => h.OnPointerDown(e)) ?? _clicked;
        }
        _dragged = InputSystem.Handler<IDragHandler>(hit);
        if (_dragged is not null)
            InputSystem.Tell<IPotentialDragHandler>(_dragged, _event, static (h, e) => h.OnPotentialDrag(e));
    }

    public void Move(Vector2 position)
    {
        _event.Delta = position - _event.Position;
        _event.Position = position;
        Hover(_system.HitTest(position).Object);
        if (!IsDown || _dragged is null || _event.Delta == Vector2.Zero)
            return;
        if (!_event.IsDragging)
        {
            // Measured from the press and not from the last position, so slow moves add up: with a
            // threshold of 10, steps of 4 along a line give 4, 8 and 12, and the third begins the
            // drag with a Delta of 4.
            if (Vector2.Distance(position, _event.PressPosition) < _system.DragThreshold)
                return;
            _event.IsDragging = true;
            InputSystem.Tell<IBeginDragHandler>(_dragged, _event, static (h, e) => h.OnBeginDrag(e));
            // Whoever was pressed and does not handle drags itself is let go: no click comes of a drag.
            if (_pressed != _dragged)
                Release();
        }
        InputSystem.Tell<IDragHandler>(_dragged, _event, static (h, e) => h.OnDrag(e));
    }

    public void Lift(Vector2 position)
    {
        if (!IsDown)
            return;
        if (position != _event.Position)
            Move(position);
        // Worked out before Release clears _clicked. Another object may lie under the pointer by
        // now, as long as it leads to the same click handler.
        var clicked = _clicked is not null && InputSystem.Handler<IPointerClickHandler>(_event.Over) == _clicked ? _clicked : null;
        Release();
        if (clicked is not null)
            InputSystem.Tell<IPointerClickHandler>(clicked, _event, static (h, e) => h.OnPointerClick(e));
        End();
    }

    /// <summary>Lets go without a click.</summary>
    public void Cancel()
    {
        Release();
        End();
        Hover(null);
    }

    public void Scroll(Vector2 notches)
    {
        _event.Scroll = notches;
        InputSystem.Send<IScrollHandler>(_event.Over, _event, static (h, e) => h.OnScroll(e));
    }

    /// <summary>Looks again at what lies under a pointer that stands still while the scene changes.</summary>
    public void Refresh() => Hover(_system.HitTest(_event.Position).Object);

    /// <summary>Leaves what it no longer stands on and enters what it came to, each with all that lies above it in the tree.</summary>
    public void Hover(SceneObject? over)
    {
        if (_event.Over == over)
            return;
        _event.Over = over;
        for (var i = 0; i < _entered.Count;)
        {
            var left = _entered[i];
            if (IsAbove(left, over))
            {
                i++;
                continue;
            }
            _entered.RemoveAt(i);
            InputSystem.Tell<IPointerExitHandler>(left, _event, static (h, e) => h.OnPointerExit(e));
        }
        for (var at = over; at is not null; at = at.Parent)
        {
            // What lies above an entered object was entered with it. From A to its sibling B in
            // one panel, A is left, B is entered and the walk stops at the panel, which hears
            // nothing.
            if (_entered.Contains(at))
                break;
            if (at.Get<IPointerEnterHandler>() is null && at.Get<IPointerExitHandler>() is null)
                continue;
            _entered.Add(at);
            InputSystem.Tell<IPointerEnterHandler>(at, _event, static (h, e) => h.OnPointerEnter(e));
        }
    }

    private static bool IsAbove(SceneObject above, SceneObject? place)
    {
        for (var at = place; at is not null; at = at.Parent)
            if (at == above)
                return true;
        return false;
    }

    private void Release()
    {
        // The fields are cleared before the handler runs, so a Cancel from within OnPointerUp
        // sends no second one.
        var pressed = _pressed;
        _pressed = null;
        _clicked = null;
        if (pressed is not null)
            InputSystem.Tell<IPointerUpHandler>(pressed, _event, static (h, e) => h.OnPointerUp(e));
    }

    private void End()
    {
        IsDown = false;
        var dragged = _dragged;
        _dragged = null;
        if (dragged is not null && _event.IsDragging)
            InputSystem.Tell<IEndDragHandler>(dragged, _event, static (h, e) => h.OnEndDrag(e));
        _event.IsDragging = false;
        _event.Pressed = null;
        // Ids from 0 up leave everything once let go; negative ids go on hovering.
        if (Id >= 0)
            Hover(null);
    }
}

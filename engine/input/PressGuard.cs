using System.Numerics;

namespace Engine;

/// <summary>
/// Keeps presses from what they were not meant for: from what has only just come up, and the second click of a double click from
/// whatever the first one has brought to its place, or uncovered there.
/// </summary>
internal sealed class PressGuard
{
    /// <summary>Slower clicks are two.</summary>
    private const double DoubleClickSeconds = 0.5;

    /// <summary>A finger comes down beside where it was: so many times as far as a press may move before it becomes a drag.</summary>
    private const float Trembling = 3;

    /// <summary>What the last press met; none when that was the world itself, and so nothing can have come of it.</summary>
    private SceneObject? _control;
    private Vector2 _position;
    private double _pressedAt;

    public bool IsDoubleClick { get; private set; }

    public bool MayReach(SceneObject? hit, Vector2 position)
    {
        for (var at = hit; at is not null; at = at.Parent)
            foreach (var component in at.Components)
                if (component is IPressGate { TakesPresses: false })
                    return false;
        return !FollowsAt(position) || InputSystem.Handler<IPointerClickHandler>(hit) == _control;
    }

    /// <summary>Something takes a press.</summary>
    public void Note(SceneObject? clicked, Vector2 position)
    {
        IsDoubleClick = !IsDoubleClick && FollowsAt(position);
        (_control, _position, _pressedAt) = (clicked?.Get<TouchSurface>() is null ? clicked : null, position, GameTime.UnscaledSeconds);
    }

    /// <summary>Once a frame: an old press counts no more, and its control may be gone.</summary>
    public void ForgetOld()
    {
        if (GameTime.UnscaledSeconds - _pressedAt >= DoubleClickSeconds)
            (_control, IsDoubleClick) = (null, false);
    }

    private bool FollowsAt(Vector2 position) =>
        _control is not null && Vector2.Distance(position, _position) <= Trembling * Input.DragThreshold;
}

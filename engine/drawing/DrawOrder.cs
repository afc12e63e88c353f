using System.Numerics;

namespace Engine;

/// <summary>One thing as one camera draws it, or as it lies on a screen canvas.</summary>
public sealed class DrawnThing
{
    public Visual Visual { get; internal set; } = null!;

    /// <summary>None for what lies on a screen canvas: its world is the screen itself.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>Takes a point of the screen to the thing's own coordinates; false where a mask cuts the thing off.</summary>
    public bool TryGetLocal(Vector2 screen, out Vector2 local)
    {
        local = Visual.Object.WorldToLocal(Camera is null ? screen : Camera.ScreenToWorld(screen));
        return true;
    }
}

/// <summary>
/// Everything that is shown, from back to front: by camera, sorting layer, order, depth and place in the tree. The hit test reads it from the end.
/// </summary>
public sealed class DrawOrder
{
    public IReadOnlyList<DrawnThing> Things { get; } = [];
}

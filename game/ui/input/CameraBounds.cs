using System.Numerics;

namespace Marrowby.UI;

/// <summary>The part of the world in which the camera may move, and how it gives way beyond the edges.</summary>
internal sealed class CameraBounds
{
    private Vector2 _center;
    private Vector2 _extents;

    /// <summary>Encloses the pictures below some objects; what is switched off does not count.</summary>
    public void Enclose(Vector2 pan, SceneObject[] included, Vector3 padding, Vector3 maxExtents)
    {
        var bounds = new Rect(pan.X - 0.5f, StartingHeight(pan.Y, included) - 0.5f, 1, 1);
        foreach (var root in included)
            AddPictures(root, ref bounds);
        _center = new Vector2(pan.X + padding.X, bounds.Center.Y + padding.Y);
        _extents = new Vector2(Limit(bounds.Width / 2 + padding.X, maxExtents.X), Limit(bounds.Height / 2 + padding.Y, maxExtents.Y));

        static float Limit(float extent, float max) => max >= 0 ? MathF.Min(extent, max) : extent;
    }

    /// <summary>How far a camera point lies outside the area in which the view stays clear of the edges. A world smaller than the view is centred.</summary>
    public Vector2 OffsetOf(Vector2 point, Vector2 elasticSize, Camera camera)
    {
        var view = new Vector2(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize);
        var allowed = Vector2.Max(Vector2.Zero, _extents - elasticSize - view);
        var distance = point - _center;
        return distance - Vector2.Clamp(distance, -allowed, allowed);
    }

    /// <summary>What is seen of an overshoot: it approaches the size of the band and never reaches it.</summary>
    public static float RubberDelta(float overshoot, float size) => size == 0 ? 0 : overshoot * size / (MathF.Abs(overshoot) + size);

    /// <summary>The overshoot that is seen as so much. A fling can carry the camera beyond the band: caught there, it is held at the band's end.</summary>
    public static float RubberDeltaInverse(float seen, float size)
    {
        var share = size == 0 ? 0 : MathF.Min(MathF.Abs(seen) / size, 0.95f);
        return MathF.CopySign(size * share / (1 - share), seen);
    }

    private static float StartingHeight(float panHeight, SceneObject[] included)
    {
        var (sum, count) = (panHeight, 0);
        foreach (var root in included)
        {
            count++;
            Add(root);
        }
        return count == 0 ? panHeight : sum / count;

        void Add(SceneObject at)
        {
            foreach (var child in at.Children)
            {
                if (!child.ActiveInHierarchy)
                    continue;
                sum += child.Position.Y;
                count += 2;
                Add(child);
            }
        }
    }

    private static void AddPictures(SceneObject at, ref Rect bounds)
    {
        if (!at.ActiveInHierarchy)
            return;
        foreach (var child in at.Children)
        {
            if (child.Get<WorldSprite>() is { Sprite: not null } picture)
                bounds = Rect.Around(bounds, picture.Bounds);
            AddPictures(child, ref bounds);
        }
    }
}

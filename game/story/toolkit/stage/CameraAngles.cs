/*
 * Puts the camera at a named point of a set, carries it there over time, or outlines the view from
 * that point. ApplyTo changes the camera at once, while AnimateTo returns a tween for the caller
 * to run, built from the camera's state at the time of the call. For the outlines, Gizmos.Renew
 * supplies an empty holder under the owner and Gizmos.Add hangs sprites in it; the actor slots
 * draw their markers the same way.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>A named point of a set for the camera.</summary>
public interface ICameraAngle
{
    SceneObject? Transform { get; }
    int IconIndex { get; }
    void ApplyTo(Camera camera, ICameraAngleData angleData);
    Tween AnimateTo(Camera camera, IStorySequenceCameraAnimationData animation);

    /// <summary>Outlines what the camera would see from here.</summary>
    void DrawGizmo(CameraGizmoConfig? config, float zoom);
}

public class CameraGizmoConfig
{
    public bool Enabled { get; init; } = true;
    public Color Color { get; init; } = Color.White;
    public int AspectWidth { get; init; } = 9;
    public int AspectHeight { get; init; } = 16;
    public float AspectRatio => (float)AspectWidth / AspectHeight;
}

/// <summary>The world is flat: angles of either kind zoom by the size of what is seen, and turn about the view axis.</summary>
public abstract class CameraAngleBase : ICameraAngle
{
    private const float GizmoLineWidth = 0.015f;

    [field: Stored] public SceneObject? Transform { get; init; }

    public int IconIndex => 4;

    public virtual void ApplyTo(Camera camera, ICameraAngleData angleData)
    {
        // Needs a Transform, and throws without one; DrawGizmo simply draws nothing in that case.
        camera.Object.Position = Transform!.Position + angleData.PositionOffset;
        camera.Object.Rotation = Transform.Rotation + angleData.RotationOffset;
        camera.OrthographicSize = angleData.Zoom;
    }

    /// <summary>
    /// Needs a Transform and a target, so ask the animation's HasTarget first.
    /// </summary>
    public virtual Tween AnimateTo(Camera camera, IStorySequenceCameraAnimationData animation)
    {
        var (target, seconds) = (animation.TargetCameraAngleData!, animation.DurationInSeconds);
        // The way is measured from where the camera stands now, so any jump to a starting angle
        // has to come before this call.
        var move = CameraAngleData.Pan(camera, Transform!.Position + target.PositionOffset, target.Zoom, animation);
        if (target.RotationOffset != 0)
            move.Join(TweenCurveInterpolatorQuaternion.Turning(camera.Object, Transform.Rotation + target.RotationOffset, animation.RotCurve).CreateTween(seconds));
        // Compared while the move is being built: a camera already at the target size gets no
        // tween along the zoom curve.
        if (camera.OrthographicSize != target.Zoom)
        {
            var curve = animation.ZoomCurve ?? TweenCurveInterpolatorDefault.Curve;
            move.Join(new TweenCurveInterpolatorFloat(camera.OrthographicSize, target.Zoom, size => camera.OrthographicSize = size, curve).CreateTween(seconds));
        }
        return move;
    }

    public virtual void DrawGizmo(CameraGizmoConfig? config, float zoom)
    {
        if (config is not { Enabled: true } || Transform is null)
            return;
        // Zoom is half the height, so 8 at an aspect of 9 to 16 gives halves of 4.5 and 8, a view
        // of 9 by 16.
        var half = new Vector2(zoom * config.AspectRatio, zoom);
        var gizmo = Gizmos.Renew(Transform);
        // The pass with -1 draws the left and lower edges, the one with 1 the right and upper.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Gizmos.Add(gizmo, Shapes.Solid, new Vector2(side * half.X, 0), new Vector2(GizmoLineWidth, 2 * half.Y)).Color = config.Color;
            Gizmos.Add(gizmo, Shapes.Solid, new Vector2(0, side * half.Y), new Vector2(2 * half.X, GizmoLineWidth)).Color = config.Color;
        }
    }
}

public class CameraAngle2D : CameraAngleBase;

public class CameraAngle3D : CameraAngleBase;

/// <summary>Aids for whoever stages a scene, drawn over all of it.</summary>
internal static class Gizmos
{
    private const string Name = "Gizmo";

    /// <summary>An empty place for the gizmo of an object, instead of the one it had.</summary>
    public static SceneObject Renew(SceneObject owner)
    {
        // Slots and angles use the same child name, so when both draw on one object, the later
        // mark replaces the earlier.
        owner.Child(Name)?.Destroy();
        return new SceneObject(Name, owner);
    }

    public static WorldSprite Add(SceneObject gizmo, Sprite picture, Vector2 middle, Vector2 size)
    {
        // Scale is the wanted size divided by the picture's natural size in units. At 100 pixels
        // per unit, a picture 200 pixels wide measures 2 units, so a width of 10 needs a scale of
        // 5.
        var sprite = new SceneObject(picture.Name, gizmo) { LocalPosition = middle, LocalScale = size * WorldSprite.PixelsPerUnit / picture.Size }.Add<WorldSprite>();
        sprite.Sprite = picture;
        sprite.SortingLayer = SortingLayers.Foreground;
        return sprite;
    }
}

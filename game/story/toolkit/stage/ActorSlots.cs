/*
 * Describes the places of a set where actors stand and draws a marker at them for whoever stages a
 * scene. The base class holds the scene object and does the drawing; the 2D slot adds a drawing
 * order and a scale, which also sizes its marker through GizmoScale.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>A named place of a set where an actor can stand.</summary>
public interface IActorSlot
{
    SceneObject? Transform { get; }
    int IconIndex { get; }
    void DrawGizmo(ActorGizmoConfig? config);
}

public class ActorGizmoConfig
{
    public Sprite Texture { get; init; } = Shapes.Disc;
    public Material? Material { get; init; }
    public float Scale { get; init; } = 10;
    public float VerticalOffset { get; init; }
}

public abstract class ActorSlotBase : IActorSlot
{
    [field: Stored] public SceneObject? Transform { get; init; }

    public int IconIndex => 6;

    protected virtual float GizmoScale => 1;

    public virtual void DrawGizmo(ActorGizmoConfig? config)
    {
        if (config is null || Transform is null)
            return;
        var width = config.Scale * GizmoScale;
        // Raised by half its width, the marker rests on the slot: width 10 without an offset
        // reaches from 0 to 10.
        Gizmos.Add(Gizmos.Renew(Transform), config.Texture, new Vector2(0, width / 2 + config.VerticalOffset), new Vector2(width)).Material = config.Material;
    }
}

/// <summary>Gives whoever stands in it a size and a place in the drawing order.</summary>
public class ActorSlot2D : ActorSlotBase
{
    [Stored] public int zOrder;
    [Stored] public float scaleModifier = 1;

    public Vector2 ScaleModifier => new(scaleModifier);

    protected override float GizmoScale => scaleModifier;
}

public class ActorSlot3D : ActorSlotBase;

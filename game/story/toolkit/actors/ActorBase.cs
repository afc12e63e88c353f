/*
 * Places an actor's scene object, either in a slot as its child or freely by a frame's blocking
 * data, and leaves bounds, focal point and sorting to the subclass.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>What actors of all kinds do alike: take their place, and go.</summary>
public abstract class ActorBase(SceneObject transform) : IActor
{
    public SceneObject Transform => transform;
    public abstract Rect Bounds { get; }
    public abstract Vector2 FocalPoint { get; }
    public virtual ActorHead? Head => null;

    public virtual void PlayAnimations(string[] animationNames, AnimationEndBehavior endBehavior) { }

    public virtual void ApplySlot(IActorSlot slot, bool jumpToPosition = true)
    {
        transform.SetParent(slot.Transform, keepWorldPlace: !jumpToPosition);
        if (jumpToPosition)
            (transform.LocalPosition, transform.LocalScale) = (Vector2.Zero, Vector2.One);
        if (slot is not ActorSlot2D flat)
            return;
        // A flat slot sets the scale even when the actor keeps its world place, and overrides the
        // scale of one from the jump above.
        transform.LocalScale = flat.ScaleModifier;
        SetSortOrder(flat.zOrder);
    }

    public virtual void ApplyBlocking(IStorySequenceBlockingData blocking)
    {
        transform.Position = blocking.Pos;
        transform.LocalRotation = blocking.Rotation;
        transform.LocalScale = new Vector2(blocking.Scale);
        SetSortOrder(blocking.SortOrder);
        // Last, so that the actor is not switched on while it still has its former place and
        // scale.
        transform.Active = true;
    }

    public virtual void InternalUpdate(float deltaSeconds) { }

    public virtual void Destroy() => transform.Destroy();

    protected abstract void SetSortOrder(int order);
}

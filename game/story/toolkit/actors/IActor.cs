using System.Numerics;

namespace StorySequence;

public enum AnimationEndBehavior { Clamp, Loop, GoToIdle }

/// <summary>One actor on the stage.</summary>
public interface IActor
{
    SceneObject Transform { get; }
    Rect Bounds { get; }
    Vector2 FocalPoint { get; }

    /// <summary>Where its head will be once it has arrived on its mark, whatever it does there; none for a thing.</summary>
    ActorHead? Head { get; }

    void PlayAnimations(string[] animationNames, AnimationEndBehavior endBehavior);
    void ApplySlot(IActorSlot slot, bool jumpToPosition = true);
    void ApplyBlocking(IStorySequenceBlockingData blocking);

    /// <summary>Actors move by themselves; this takes them further by hand.</summary>
    void InternalUpdate(float deltaSeconds);

    void Destroy();
}

/// <param name="Face">What no bubble may cover.</param>
/// <param name="WithHat">What a bubble points at.</param>
public readonly record struct ActorHead(Rect Face, Rect WithHat)
{
    public ActorHead Transformed(in Matrix3x2 matrix) => new(Face.Transformed(matrix), WithHat.Transformed(matrix));
}

/*
 * Gives an actor an extra movement for one blocking, either a clip or a slide. An asset wraps a
 * data record whose Instantiate makes a new module; Activate starts the movement and Deactivate
 * ends it. The module is not handed its data when it is made: Activate reads it from the
 * blocking's ActorEffectModuleData and does nothing if the type does not fit. What was started is
 * kept in a field of the module, so one instance serves one actor at a time and needs Deactivate
 * before the next Activate.
 */
using System.Numerics;

namespace StorySequence;

public interface IActorEffectModuleData
{
    IActorEffectModule Instantiate();
}

/// <summary>Moves one actor for the rest of one frame.</summary>
public interface IActorEffectModule
{
    void Activate(IActor actor, IStorySequenceBlockingData blockingData);
    void Deactivate();

    /// <summary>Effects run by themselves; this takes one further by hand.</summary>
    void InternalUpdate(float deltaSeconds);
}

public abstract class BaseActorEffectModuleDataAsset(IActorEffectModuleData data) : DataAsset
{
    public abstract string InspectorHelpText { get; }
    public IActorEffectModuleData Data => data;
}

public class AnimationActorEffectDataAsset(AnimationActorEffectData data) : BaseActorEffectModuleDataAsset(data)
{
    public override string InspectorHelpText =>
        "Can apply an animation clip to actors in slots.\nThis does not work if the actor already has an animation (like SpriteActors)";
}

public interface IAnimationActorEffectData
{
    MotionClip? AnimationClip { get; }
}

public record AnimationActorEffectData(MotionClip? AnimationClip) : IAnimationActorEffectData, IActorEffectModuleData
{
    public IActorEffectModule Instantiate() => new AnimationActorEffect();
}

/// <summary>Plays a clip on top of what the actor does.</summary>
public class AnimationActorEffect : IActorEffectModule
{
    private ClipPlayer? _animation;

    public virtual void Activate(IActor actor, IStorySequenceBlockingData blockingData)
    {
        // Data of another kind and data without a clip both end here, without a log entry.
        if (blockingData.ActorEffectModuleData is not IAnimationActorEffectData { AnimationClip: { } clip })
            return;
        // A player that is already there belongs to the actor. The effect gives way and _animation
        // stays null, which keeps Deactivate from destroying the actor's own player.
        if (actor.Transform.Get<ClipPlayer>() is not null)
        {
            Logs.Log(LogSeverity.Warning, $"Cannot play {clip.Name} because {actor.Transform.Name} already has an Animation component");
            return;
        }
        _animation = actor.Transform.Add<ClipPlayer>().Add(clip);
        _animation.Play(clip.Name, ClipWrap.Once);
    }

    /// <summary>At once: the next frame may bring another clip for the same actor.</summary>
    public virtual void Deactivate()
    {
        // The player may never have been added, or may have gone with its actor; then only the
        // field is left to clear.
        if (_animation.IsAlive())
            _animation.DestroyNow();
        _animation = null;
    }

    public virtual void InternalUpdate(float deltaSeconds) => _animation?.Advance(deltaSeconds);
}

public enum SlideType { None, SlideIn, SlideOut }

public class SlideTweenActorEffectDataAsset(SlideTweenActorEffectData data) : BaseActorEffectModuleDataAsset(data)
{
    public override string InspectorHelpText => "Can apply a slide in or slide out tween effect to actors in slots.";
}

public interface ISlideTweenActorEffectData
{
    SlideType SlideType { get; }
    float SlideDurationSeconds { get; }

    /// <summary>Where a slide in begins and a slide out ends.</summary>
    Vector2 SlidePoint { get; }

    Curve? SlideCurve { get; }
    float StartRotation { get; }
    float EndRotation { get; }
    Curve? RotationCurve { get; }
}

public record SlideTweenActorEffectData(
    SlideType SlideType, float SlideDurationSeconds, Vector2 SlidePoint, Curve? SlideCurve, float StartRotation = 0, float EndRotation = 0, Curve? RotationCurve = null)
    : ISlideTweenActorEffectData, IActorEffectModuleData
{
    public IActorEffectModule Instantiate() => new SlideTweenActorEffect();
}

/// <summary>Slides an actor onto its mark, or off it. It moves and turns only along curves that are given.</summary>
public class SlideTweenActorEffect : IActorEffectModule
{
    private Tween? _tween;

    public virtual void Activate(IActor actor, IStorySequenceBlockingData blockingData)
    {
        // SlideType.None also rules out turning, even when a rotation curve is given.
        if (blockingData.ActorEffectModuleData is ISlideTweenActorEffectData { SlideType: not SlideType.None } data)
            _tween = CreateSlideTween(actor.Transform, data);
    }

    public virtual void Deactivate()
    {
        _tween?.Kill();
        _tween = null;
    }

    public virtual void InternalUpdate(float deltaSeconds) { }

    /// <summary>
    /// Slide and turn are joined, so they run side by side over the same duration. Without either
    /// curve the sequence stays empty and the actor keeps its pose.
    /// </summary>
    protected virtual Tween CreateSlideTween(SceneObject actor, ISlideTweenActorEffectData data)
    {
        var slide = new Sequence(actor);
        if (data.SlideCurve is { } way)
        {
            // The actor must already stand on its mark, because its position is read here before
            // the next line overwrites it. With SlidePoint (-5, 0) and the mark at (2, 0), a slide
            // in jumps to -5 and runs to 2, while a slide out runs from 2 to -5.
            var (start, end) = data.SlideType == SlideType.SlideIn ? (data.SlidePoint, actor.LocalPosition) : (actor.LocalPosition, data.SlidePoint);
            actor.LocalPosition = start;
            slide.Join(actor.LocalMoveTo(end, data.SlideDurationSeconds).Eased(way));
        }
        if (data.RotationCurve is { } turn)
        {
            // Unlike the positions, the angles are not swapped by the slide type: both kinds turn
            // from StartRotation to EndRotation.
            actor.LocalRotation = data.StartRotation;
            slide.Join(actor.RotateTo(data.EndRotation, data.SlideDurationSeconds).Eased(turn));
        }
        return slide;
    }
}

/*
 * Puts actors on the stage that consist of one picture. SpriteActorData copies its prefab
 * component and wraps the copy in a SpriteActor, which plays clips through the copy's ClipPlayer
 * and hands the look of a blocking to its effect manager. PictureActor answers for bounds, focal
 * point and sort order, with a fallback for parts that are missing.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>A thing of the story that is one picture.</summary>
public class SpriteActorAsset(string name, SpriteActorData data) : ActorDataAsset<SpriteActorData>(name, data);

public class SpriteActorData : IActorData
{
    public string ID { get; set; } = "";
    public required SpriteActorAnimation Prefab { get; init; }
    public bool HoloGlitch { get; init; }
    public string DefaultSkinName { get; set; } = "";
    public string DefaultAnimation => Prefab.Animation?.DefaultClip ?? ActorConstants.NO_ANIMATION;

    /// <summary>
    /// False for NO_ANIMATION too, unless a clip has that name, although GetAllAnimationNames lists
    /// it first.
    /// </summary>
    public bool HasAnimation(string animationName) => Prefab.Animation?.Find(animationName) is not null;

    public string[] GetAllAnimationNames() => [ActorConstants.NO_ANIMATION, .. Prefab.Animation?.Clips.Select(clip => clip.Name) ?? []];

    /// <summary>
    /// A picture has no skins; the empty list spares callers a null check.
    /// </summary>
    public List<string> GetAllSkinNames() => [];

    /// <summary>
    /// Unlike the interface, this promises a result, since Prefab is required.
    /// </summary>
    public IActor Instantiate()
    {
        // Template data and hologram default are written to the copy, so the prefab itself stays
        // as it was.
        var instance = Template.Instantiate(Prefab);
        (instance.SpriteActorData, instance.HoloGlitchDefault) = (this, HoloGlitch);
        return new SpriteActor(instance);
    }
}

/// <summary>What an actor of one picture is made of; any of it may be missing.</summary>
public abstract class PictureActorAnimation : Component
{
    [Stored] public WorldSprite? Renderer;
    [Stored] public SortingGroup? SortingGroup;
    [Stored] public SceneObject? FocalPoint;
}

public class SpriteActorAnimation : PictureActorAnimation
{
    [Stored] public ClipPlayer? Animation;
    [Stored] public bool HoloGlitchDefault;
    [Stored] public SSESpriteEffectManager? _SSESpriteEffectManager;

    public SpriteActorData? SpriteActorData { get; set; }
}

/// <summary>An actor that is one picture.</summary>
public abstract class PictureActor(PictureActorAnimation parts) : ActorBase(parts.Object)
{
    /// <summary>
    /// Without a renderer the actor counts as a square of side 1 round its position: at (3, 2) it
    /// begins at (2.5, 1.5).
    /// </summary>
    public override Rect Bounds => parts.Renderer?.Bounds ?? new Rect(Transform.Position.X - 0.5f, Transform.Position.Y - 0.5f, 1, 1);
    public override Vector2 FocalPoint => parts.FocalPoint?.Position ?? Bounds.Center;

    protected override void SetSortOrder(int order)
    {
        // A sorting group takes precedence over the renderer. With neither, the order is dropped.
        if (parts.SortingGroup is { } group)
            group.SortingOrder = order;
        else
            parts.Renderer?.SortingOrder = order;
    }
}

/// <summary>A picture on the stage that plays one clip at a time.</summary>
public class SpriteActor(SpriteActorAnimation instance) : PictureActor(instance)
{
    public override void PlayAnimations(string[] animationNames, AnimationEndBehavior endBehavior)
    {
        // A picture without a clip player is a still one, and asking it to play is not an error.
        if (instance.Animation is not { } clips)
            return;
        clips.Stop();
        if (animationNames.Length > 1)
            Logs.Log(LogSeverity.Warning, $"Actor {Transform.Name} cannot play more than ONE animation at a time!");
        // Only the first name is played, and the array must hold at least one. GoToIdle is mapped
        // to Once, because the clip has to end before the queued idle clip can follow.
        clips.Play(animationNames[0], endBehavior switch
        {
            AnimationEndBehavior.Loop => ClipWrap.Loop,
            AnimationEndBehavior.Clamp => ClipWrap.Clamp,
            _ => ClipWrap.Once,
        });
        // Queue is reached only for GoToIdle; its result tells whether the idle clip exists.
        if (endBehavior == AnimationEndBehavior.GoToIdle && !clips.Queue(ActorConstants.IDLE_ANIMATION))
            Logs.Log(LogSeverity.Warning, $"Actor {Transform.Name} missing Idle Animation!");
    }

    public override void ApplyBlocking(IStorySequenceBlockingData blocking)
    {
        base.ApplyBlocking(blocking);
        // HasAnimations guards the names, which may be null without it. With none given, the
        // current clip plays on.
        if (blocking.HasAnimations)
            PlayAnimations(blocking.AnimationNames!, blocking.AnimationEndBehavior);
        instance._SSESpriteEffectManager?.Apply(blocking, instance.HoloGlitchDefault);
    }

    /// <summary>
    /// Takes only the clip further; tint, pulses and scaling run on their own tweens.
    /// </summary>
    public override void InternalUpdate(float deltaSeconds) => instance.Animation?.Advance(deltaSeconds);
}

/*
 * Puts skeleton figures on the stage. SpineActorData describes a figure and makes instances of it;
 * each SpineActor then drives one ActorSkeletonAnimation. ApplyBlocking is the main path: it sets
 * skin and animations, works out from them where the head will be, and only then starts the render
 * effects. The animations of a frame are spread over tracks by their order in the array, and each
 * track has an idle animation of its own.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>A figure of the story that moves on a skeleton.</summary>
public class SpineActorAsset(string name, SpineActorData data) : ActorDataAsset<SpineActorData>(name, data);

public class SpineActorData : IActorData
{
    public string ID { get; set; } = "";

    /// <summary>Holds an <see cref="ActorSkeletonAnimation"/>, on its topmost object or below.</summary>
    public Template? Prefab { get; init; }

    /// <summary>Read when it is first asked for: most figures of a story are not needed yet.</summary>
    public Lazy<SkeletonData?> SpineData { get; init; } = new((SkeletonData?)null);

    public string FocalPointBone { get; init; } = "";
    public bool HoloGlitch { get; init; }
    public bool ToggleDefaultShadowState { get; init; }
    public bool IsFlipped { get; init; }

    /// <summary>Parts that it always wears, by slot.</summary>
    public Dictionary<string, string> Parts { get; init; } = [];

    public string DefaultSkinName { get; set; } = "";
    /// <summary>
    /// It is enough that the skeleton has some animation; whether one is called "default" is not
    /// checked here. Asking for it loads the skeleton data.
    /// </summary>
    public string DefaultAnimation => SpineData.Value?.Animations.Count > 0 ? ActorConstants.IDLE_ANIMATION : ActorConstants.NO_ANIMATION;

    public bool HasAnimation(string animationName) => SpineData.Value?.HasAnimation(animationName) == true;

    public string[] GetAllAnimationNames() => [ActorConstants.NO_ANIMATION, .. SpineData.Value?.Animations ?? []];

    public List<string> GetAllSkinNames()
    {
        if (Prefab is null)
            Logs.Log(LogSeverity.Error, $"{ID} does not have a SpineActor Prefab attached! Please check {ID} is setup correctly.");
        else if (SpineData.Value is null)
            Logs.Log(LogSeverity.Error, $"{ID}'s SpineActor Prefab does not have a SkeletonDataAsset attached! Please check {Prefab.Root.Name} is setup correctly.");
        else
            return [.. SpineData.Value.Skins];
        return [];
    }

    public IActor? Instantiate()
    {
        // The new instance sleeps until it has a parent, so the search has to include inactive
        // objects. Null means that there is no prefab or that it holds no skeleton.
        if (Prefab?.Instantiate() is not { } root || root.FindBelow<ActorSkeletonAnimation>(includeInactive: true) is not { } figure)
            return null;
        // An ID such as "hero_ActorAsset" gives an object named "hero".
        root.Name = ID.Replace("_ActorAsset", "", StringComparison.Ordinal);
        figure.Data = SpineData.Value;
        figure.FocalBone = FocalPointBone;
        figure.HoloGlitchDefault = HoloGlitch;
        figure.ToggleShadowDefaultState = ToggleDefaultShadowState;
        figure.Flip = IsFlipped;
        foreach (var (slot, part) in Parts)
            figure.SetPart(slot, part);
        return new SpineActor(root, figure);
    }
}

/// <summary>The skeleton of an actor.</summary>
public class ActorSkeletonAnimation : Skeleton
{
    [Stored] public string FocalBone = "";
    [Stored] public bool HoloGlitchDefault;
    [Stored] public bool ToggleShadowDefaultState;
    [Stored] public SSESpineEffectManager? sSESpineEffectManager;
    [Stored] public WorldSprite? shadow;

    /// <summary>Has an animation begin with a cut, not out of the one before it.</summary>
    public static void ClearPreviousState(TrackEntry? entry) => entry?.MixSeconds = 0;

    public void ResetSkeleton() => ResetPose();
}

/// <summary>Gives a figure the animations of another rig with the same bones.</summary>
public class SkeletonAnimationModifierAsset(byte[]? skeletonJSON) : DataAsset
{
    /// <summary>
    /// Has no result: the animations go into the very skeleton data that is passed in.
    /// </summary>
    public void Apply(SkeletonData? skeletonData)
    {
        if (skeletonData is null || skeletonJSON is null)
            Logs.Log(LogSeverity.Error, "Cannot apply SkeletonSkinModifier.... modifier and/or data are null.");
        else
            skeletonData.TakeAnimationsOf(skeletonJSON);
    }
}

/// <summary>A figure on the stage. It plays one animation on each track: the whole figure, its body, its face, its lips.</summary>
public class SpineActor(SceneObject transform, ActorSkeletonAnimation figure) : ActorBase(transform)
{
    private const float IdleDelay = 2;

    /// <summary>At so many moments of an animation the head is looked for.</summary>
    private const int HeadSamples = 8;

    /// <summary>
    /// Worked out by ApplyBlocking alone, so it is null before the first blocking and does not
    /// follow the actor afterwards.
    /// </summary>
    private ActorHead? _head;

    public override Rect Bounds => figure.Bounds;
    public override Vector2 FocalPoint => figure.BonePosition(figure.FocalBone);
    public override ActorHead? Head => _head;
    public bool IsFlipped { get => figure.Flip; set => figure.Flip = value; }

    public void SetSkin(string? skinName) => figure.Skin = skinName;

    public string[] GetSkinNames() => [.. figure.Data?.Skins ?? []];

    public override void PlayAnimations(string[] animationNames, AnimationEndBehavior endBehavior)
    {
        // Tracks and pose are both cleared, so that nothing an old animation did to the bones
        // shows through where the new ones leave them alone.
        figure.ClearAll();
        figure.ResetSkeleton();
        var track = 0;
        foreach (var name in animationNames)
        {
            // Only a name that is found uses up a track. If the second of three is missing, the
            // third plays on track 1 and gets the idle animation of that track.
            if (figure.Data?.HasAnimation(name) == true)
                Play(name, track++, endBehavior);
            else
                Logs.Log(LogSeverity.Warning, $"Actor {figure.Data?.Name} missing animation {name}.");
        }
        // Puts the first pose on the skeleton at once without letting time pass; bounds and bone
        // positions are then those of the new animation.
        figure.Advance(0);
    }

    public override void ApplyBlocking(IStorySequenceBlockingData blocking)
    {
        base.ApplyBlocking(blocking);
        SetSkin(blocking.SpineSkinName);
        // Without animations in the blocking, the figure goes on with what it is playing.
        if (blocking.HasAnimations)
            PlayAnimations(blocking.AnimationNames!, blocking.AnimationEndBehavior);
        // Has to come after skin and animations, which decide the shape, and before the effects,
        // which set the scale to FromScaling. The factor replaces the blocking's scale by the
        // final one: with Scale 0.5 and ToScaling 1.5 it is 3, and 3 times 0.5 is 1.5.
        _head = FindHead()?.Transformed(Matrix3x2.CreateScale(blocking.ScalingEffect ? blocking.ToScaling / blocking.Scale : 1) * Transform.WorldMatrix);
        if (figure.shadow is { } shadow)
            (shadow.Object.Active, shadow.Object.LocalScale) = (blocking.DrawShadow, blocking.ShadowScale);
        figure.sSESpineEffectManager?.Apply(blocking, figure.HoloGlitchDefault);
    }

    public override void InternalUpdate(float deltaSeconds) => figure.Advance(deltaSeconds);

    /// <summary>
    /// Track 0 and those above 3 share the idle animation of the whole figure.
    /// </summary>
    protected virtual string GetIdleAnimationForTrack(int trackIndex) => trackIndex switch
    {
        1 => "Body/default",
        2 => "Face/default",
        3 => "Lipsync/default",
        _ => ActorConstants.IDLE_ANIMATION,
    };

    /// <summary>
    /// The group lets the figure be sorted as one; it is added when the figure has none.
    /// </summary>
    protected override void SetSortOrder(int order) => Transform.GetOrAdd<SortingGroup>().SortingOrder = order;

    private void Play(string animation, int track, AnimationEndBehavior endBehavior)
    {
        // The name must exist in the skeleton, which PlayAnimations has checked.
        var entry = figure.Set(animation, endBehavior == AnimationEndBehavior.Loop, track)!;
        ActorSkeletonAnimation.ClearPreviousState(entry);
        if (entry.Loop)
            entry.Time = EngineRandom.Range(0, entry.Length);
        else if (endBehavior == AnimationEndBehavior.Clamp)
            entry.Completed = () => figure.Clear(track);
        else if (figure.Data!.HasAnimation(GetIdleAnimationForTrack(track)))
            figure.Queue(GetIdleAnimationForTrack(track), loop: true, IdleDelay, track);
        else
            Logs.Log(LogSeverity.Warning, $"Actor {figure.Data.Name} missing idle animation.");
    }

    /// <summary>In the figure's own coordinates: all the room that the face takes in the course of the animation, and where the head stays.</summary>
    private ActorHead? FindHead()
    {
        // The sampling below moves the time of the entry. The old time is kept and put back at the
        // end, so that the animation, including a random start, goes on from where it was.
        var entry = figure.Current();
        var now = entry?.Time ?? 0;
        ActorHead? all = null;
        for (var i = 0; i < HeadSamples; i++)
        {
            // The very end would complete the entry.
            Show(entry?.Length * (i + 0.9f) / HeadSamples ?? 0);
            // The face area grows with each sample. The area with the hat grows only in a loop;
            // otherwise the last sample counts, at 7.9 / 8 = 98.75 percent of the length, where
            // the head comes to rest. Samples without both areas are skipped, and with none left
            // the result is null.
            if (figure.BoundsOf("head", "face", "mouth") is { } face && figure.BoundsOf("head", "face", "hat") is { } withHat)
                all = all is { } before ? new(Rect.Around(before.Face, face), entry?.Loop == true ? Rect.Around(before.WithHat, withHat) : withHat) : new(face, withHat);
        }
        Show(now);
        return all;

        void Show(float time)
        {
            // Without an entry the time is ignored and all samples show the same standing pose.
            entry?.Time = time;
            figure.Advance(0);
        }
    }
}

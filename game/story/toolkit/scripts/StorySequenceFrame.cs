/*
 * Holds the editable data of one cutscene picture and of the figures in it, behind the interfaces
 * through which it is shown. Styles, actors, curves and effect modules are kept as asset
 * references, and the interface properties look through them at every read, so a replaced asset
 * takes effect at once and a missing one reads as null. Nothing here raises an event: after a
 * change to frames or blocking, the owning script's OnValidate has to be called, or its cached
 * actor counts stay as they were.
 */
using System.Numerics;

namespace StorySequence;

/// <inheritdoc cref="IStorySequenceFrame"/>
public class StorySequenceFrame : IStorySequenceFrame
{
    private StorySequenceBlocking[] _blocking = [];

    /// <summary>
    /// The setter keeps a StorySequenceSetBase; any other implementation of the interface turns
    /// into null without an error.
    /// </summary>
    public IStorySequenceSet? Set { get; set => field = value as StorySequenceSetBase; }
    public ICameraAngleData CameraAngleData { get; set; } = new CameraAngleData();
    /// <summary>
    /// Narrowed like Set. A new frame starts with an animation that has no target, so HasTarget is
    /// false until one with a name is given.
    /// </summary>
    public IStorySequenceCameraAnimationData? CameraAnimationData { get; set => field = value as StorySequenceCameraAnimation; } = new StorySequenceCameraAnimation();
    public string Speaker { get; set; } = "";
    public string Text { get; set; } = "";
    public TextStyleDataAssetBase? TextStyleDataAssetReference { get; set; }
    public ITextStyleData? TextStyle => TextStyleDataAssetReference?.Data;
    public float[] TextFloatArgs { get; set; } = [];
    public string[] TextStringArgs { get; set; } = [];

    /// <summary>
    /// Reading wraps the two arrays in a new object each time, so put changed arguments back
    /// through the setter or the two array properties. The setter takes the arrays as they are
    /// handed to it and makes no copy.
    /// </summary>
    public ITextStyleArgsData TextStyleArgsData
    {
        get => new TextStyleArgsData(TextStringArgs, TextFloatArgs);
        set => (TextStringArgs, TextFloatArgs) = (value.TextStringArgs, value.TextFloatArgs);
    }

    /// <summary>
    /// This is the private array itself under a wider type: storing an entry of a class other than
    /// StorySequenceBlocking in it throws an ArrayTypeMismatchException.
    /// </summary>
    public IStorySequenceBlockingData[] Blocking => _blocking;
    public bool IsPauseEnsured { get; set; }
    public float BlurAmount { get; set; }

    // What an editor remembers of a frame.
    public bool UseCameraZoom { get; set; }
    public float BlurTarget { get; set; } = 7;

    public bool FTUHand { get; set; }
    public FTUHand.HandTarget FTUHandTarget { get; set; }
    public FTUHand.HandOrientation FTUHandOrientation { get; set; }
    public bool FTUHandForceInteraction { get; set; }
    public Color SpeechBubbleColour { get; set; } = Color.White;
    public Color NamePlateBubbleColour { get; set; } = Color.White;
    public AudioGroup? SequenceMusic { get; set; }
    public float SequenceMusicCrossFadeTime { get; set; } = 1.2f;

    public void SetLocKeys(string speakerKey, string textKey) => (Speaker, Text) = (speakerKey, textKey);

    /// <summary>
    /// Takes over the caller's array without a copy, so later changes to its elements show in the
    /// frame.
    /// </summary>
    public void SetBlocking(StorySequenceBlocking[] blocking) => _blocking = blocking;

    /// <summary>
    /// The interface has no setter for the zoom, so an angle of another class is left unchanged.
    /// </summary>
    public void SetCameraAngleZoom(float zoom) => (CameraAngleData as CameraAngleData)?.Zoom = zoom;
}

/// <inheritdoc cref="IStorySequenceBlockingData"/>
public class StorySequenceBlocking : IStorySequenceBlockingData
{
    public ActorDataAsset? ActorDataAsset { get; set; }
    /// <summary>
    /// Null without an asset; the script's count then logs a warning and passes over this entry.
    /// </summary>
    public IActorData? Actor => ActorDataAsset?.ActorData;
    public Vector2 Pos { get; set; }
    public float Rotation { get; set; }
    public float Scale { get; set; } = 1;
    public int SortOrder { get; set; }

    /// <summary>For an editor: the scale was chosen, not just left as it was.</summary>
    public bool ScaleSet { get; set; }

    public string? Slot { get; set; }
    public string? EndSlot { get; set; }
    public StorySequenceCurveAsset? MotionCurveAsset { get; set; }
    public Curve? MotionCurve => MotionCurveAsset?.Curve;
    public float MoveDurationSeconds { get; set; }
    public bool DrawShadow { get; set; } = true;
    public Vector2 ShadowScale { get; set; } = new(2.2f, 1);
    public bool HoloGlitch { get; set; }
    /// <summary>
    /// Gives the strength alone; the rest comes from the record's defaults, a delay of 1 to 5, an
    /// attack of 0.2 to 1 and a sustain of 0.5.
    /// </summary>
    public GlitchPulse HoloGlitchPulse { get; set; } = new(0.25f);
    public bool ErrorGlitch { get; set; }
    public GlitchPulse ErrorGlitchPulse { get; set; } = new(1.2f);
    public bool CharacterTint { get; set; }
    public Color ColourTint { get; set; } = Color.White;
    public bool ScalingEffect { get; set; }
    public float FromScaling { get; set; } = 1;
    public float ToScaling { get; set; } = 1;
    public float ScalingTime { get; set; } = 1;
    public float ScalingDelay { get; set; }
    public bool ScaleLooping { get; set; }
    public bool EnablePindleEffect { get; set; }
    public bool PindleExiting { get; set; }
    public string[]? AnimationNames { get; set; }
    /// <summary>
    /// Null and an empty array count alike, so after true there is a first name to read.
    /// </summary>
    public bool HasAnimations => AnimationNames is { Length: > 0 };
    public AnimationEndBehavior AnimationEndBehavior { get; set; }
    public string? SpineSkinName { get; set; }
    public BaseActorEffectModuleDataAsset? ActorEffectModule { get; set; }
    public IActorEffectModuleData? ActorEffectModuleData => ActorEffectModule?.Data;
    public IActorEffectsArgsData ActorEffectsArgsData { get; set; } = new ActorEffectsArgsData([], []);
}

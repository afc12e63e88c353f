namespace StorySequence.Experimental;

/// <summary>A picture among the actors that is drawn out of focus.</summary>
public class BlurActorAsset(string name, BlurActorData data) : ActorDataAsset<BlurActorData>(name, data);

public class BlurActorData : IActorData
{
    public string ID { get; set; } = "";
    public required BlurActorAnimation Prefab { get; init; }
    public float BlurAmount { get; init; }
    public string DefaultSkinName { get; set; } = "";
    public string DefaultAnimation => ActorConstants.NO_ANIMATION;

    public bool HasAnimation(string animationName) => false;

    public string[] GetAllAnimationNames() => [ActorConstants.NO_ANIMATION];

    public List<string> GetAllSkinNames() => [];

    public IActor Instantiate()
    {
        var instance = Template.Instantiate(Prefab);
        (instance.BlurActorData, instance.BlurAmount) = (this, BlurAmount);
        return new BlurActor(instance);
    }
}

public class BlurActorAnimation : PictureActorAnimation
{
    /// <summary>What its data says; what is drawn is the radius of the blocking.</summary>
    [Stored] public float BlurAmount;

    public BlurActorData? BlurActorData { get; set; }
}

/// <summary>All copies of a template share one material: the one that is placed last sets the radius for all.</summary>
public class BlurActor(BlurActorAnimation instance) : PictureActor(instance)
{
    public MotionClip? GetAnimationClip(string animationName) => null;

    public override void ApplyBlocking(IStorySequenceBlockingData blocking)
    {
        base.ApplyBlocking(blocking);
        if (instance.SortingGroup is null)
            instance.Renderer?.Color = blocking.ColourTint;
        if (blocking is StorySequenceBlocking { BlurAmount: var radius })
            instance.Renderer?.Material?.Set(CameraAngleData.BlurRadius, radius);
    }
}

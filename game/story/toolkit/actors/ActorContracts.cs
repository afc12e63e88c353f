using System.Numerics;

namespace StorySequence;

public static class ActorConstants
{
    public const string NO_ANIMATION = "NONE";
    public const string IDLE_ANIMATION = "default";
}

public enum AnimationEndBehavior { Clamp, Loop, GoToIdle }

/// <summary>Somebody or something that can be put on the stage, as often as a frame needs it.</summary>
public interface IActorData
{
    string ID { get; set; }
    string DefaultAnimation { get; }
    string DefaultSkinName { get; set; }
    bool HasAnimation(string animationName);
    string[] GetAllAnimationNames();
    List<string> GetAllSkinNames();

    /// <summary>The instance sleeps until it is given a parent.</summary>
    IActor? Instantiate();
}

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

public abstract class ActorDataAsset : DataAsset
{
    public abstract IActorData ActorData { get; }
}

/// <summary>An actor's asset has the actor's id as its name.</summary>
public abstract class ActorDataAsset<TData> : ActorDataAsset where TData : IActorData
{
    protected ActorDataAsset(string name, TData data)
    {
        Name = data.ID = name;
        ActorData = data;
    }

    public override IActorData ActorData { get; }
}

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
        transform.LocalScale = flat.ScaleModifier;
        SetSortOrder(flat.zOrder);
    }

    public virtual void ApplyBlocking(IStorySequenceBlockingData blocking)
    {
        transform.Position = blocking.Pos;
        transform.LocalRotation = blocking.Rotation;
        transform.LocalScale = new Vector2(blocking.Scale);
        SetSortOrder(blocking.SortOrder);
        transform.Active = true;
    }

    public virtual void InternalUpdate(float deltaSeconds) { }

    public virtual void Destroy() => transform.Destroy();

    protected abstract void SetSortOrder(int order);
}

/// <summary>The ways in which an actor can look, by name.</summary>
public record ActorFacingConfigEntry(string Name);

public class ActorFacingConfig(params ActorFacingConfigEntry[] entries)
{
    public string[] Names { get; } = Array.ConvertAll(entries, entry => entry.Name);
}

public class ActorFacingConfigAsset(ActorFacingConfig config) : DataAsset
{
    public ActorFacingConfig Config => config;
}

/// <summary>One asset of an actor for each way in which it can look, in the order of their names.</summary>
public class ActorFacingData(ActorFacingConfigAsset facingConfig, params ActorDataAsset[] facings)
{
    public ActorFacingConfig Config => facingConfig.Config;
    public ActorDataAsset[] Facings => facings;
    public Dictionary<string, ActorDataAsset> ActorDataMap => field ??= Config.Names.Zip(facings).Reverse().DistinctBy(pair => pair.First).ToDictionary();

    public string? FacingFor(ActorDataAsset actorDataAsset) => Config.Names.ElementAtOrDefault(Array.IndexOf(facings, actorDataAsset));

    public ActorDataAsset? GetActorDataAssetFor(string facing) => ActorDataMap.GetValueOrDefault(facing);
}

public class ActorFacingDataAsset(ActorFacingData data) : DataAsset
{
    public ActorFacingData Data => data;
}

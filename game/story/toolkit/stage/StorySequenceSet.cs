using System.Numerics;

namespace StorySequence;

/// <summary>The backdrop of a frame, with its places for actors and camera. It stands at the origin of the world.</summary>
public interface IStorySequenceSet
{
    Rect Bounds { get; }
    SceneObject Transform { get; }
    string Name { get; }
    bool HasMovement { get; }
    IStorySequenceSet? Instantiate();
    void Init();
    ICameraAngle? FindCameraAngle(string name);
    IActorSlot? FindActorSlot(string name);
    void SetCameraAngle(Camera? activeCamera, ICameraAngleData cameraAngleData);
    void AnimateCamera(Camera activeCamera, IStorySequenceCameraAnimationData cameraAnimation);

    /// <summary>False when there is no such slot.</summary>
    bool SetActorToSlot(IActor actor, string slotName, string? endSlotName, float moveTimeInSeconds, Curve? ease);

    void CallOnNextMovementComplete(Action callback);

    /// <summary>Stops all movement where it stands; who waited for its end is not told.</summary>
    void CompleteActorMovementAndCameraAnimation();

    void SetVisible(bool visible);
}

/// <summary>All that moves in one frame runs as one sequence, whose end may turn the page.</summary>
public abstract class StorySequenceSetBase : Component, IStorySequenceSet
{
    [Stored] private Rect _bounds;

    private Sequence? _moveSequence;
    private Action? _moveCompleteCallback;

    public virtual Rect Bounds => _bounds;
    public virtual SceneObject Transform => Object;
    public virtual string Name => Object.Name;
    public virtual bool HasMovement => _moveSequence is not null;

    public virtual IStorySequenceSet? Instantiate() => this.IsAlive() ? Template.Instantiate(this) : null;

    public abstract void Init();

    public abstract ICameraAngle? FindCameraAngle(string name);

    public abstract IActorSlot? FindActorSlot(string name);

    public virtual void SetCameraAngle(Camera? activeCamera, ICameraAngleData cameraAngleData)
    {
        if (activeCamera is null)
            return;
        activeCamera.Object.Position = cameraAngleData.PositionOffset;
        activeCamera.Object.Rotation = Object.Rotation + cameraAngleData.RotationOffset;
        activeCamera.OrthographicSize = cameraAngleData.Zoom;
    }

    public virtual void AnimateCamera(Camera activeCamera, IStorySequenceCameraAnimationData cameraAnimation) =>
        GetOrCreateMoveSequence().Join(cameraAnimation.TargetCameraAngleData!.AnimateTo(activeCamera, cameraAnimation));

    public virtual bool SetActorToSlot(IActor actor, string slotName, string? endSlotName, float moveTimeInSeconds, Curve? ease)
    {
        if (FindActorSlot(slotName) is not { } slot)
            return false;
        actor.ApplySlot(slot);
        if (!string.IsNullOrEmpty(endSlotName) && FindActorSlot(endSlotName) is { } endSlot)
        {
            actor.ApplySlot(endSlot, jumpToPosition: false);
            GetOrCreateMoveSequence().Join(actor.Transform.LocalMoveTo(Vector2.Zero, moveTimeInSeconds).Eased(ease));
        }
        return true;
    }

    public virtual void CallOnNextMovementComplete(Action callback) => _moveCompleteCallback = callback;

    public virtual void CompleteActorMovementAndCameraAnimation()
    {
        _moveSequence?.Kill();
        _moveSequence = null;
        // It would turn the page at the end of some later move, over a line that nobody has read.
        _moveCompleteCallback = null;
    }

    public virtual void SetVisible(bool visible) => Object.Active = visible;

    /// <summary>Takes in all that the set shows now.</summary>
    public void CalculateBounds() =>
        _bounds = Object.FindAllBelow<Visual>().Select(visual => visual.Bounds).DefaultIfEmpty().Aggregate((all, next) => Rect.Around(all, next));

    private Sequence GetOrCreateMoveSequence() => _moveSequence ??= (Sequence)new Sequence(this).OnComplete(HandleMovementComplete);

    private void HandleMovementComplete()
    {
        var callback = _moveCompleteCallback;
        (_moveSequence, _moveCompleteCallback) = (null, null);
        callback?.Invoke();
    }
}

/// <summary>A set whose slots and angles are found by the names of their objects. Every slot is an angle, too.</summary>
public abstract class StorySequenceSet<TSlot, TAngle> : StorySequenceSetBase where TSlot : ActorSlotBase where TAngle : CameraAngleBase, new()
{
    [Stored] public TSlot[] actorSlots = [];
    [Stored] public TAngle[] cameraAngles = [];

    private readonly Dictionary<string, TSlot> slotsByName = new(StringComparer.Ordinal);
    private readonly Dictionary<string, TAngle> anglesByName = new(StringComparer.Ordinal);

    public override void Init()
    {
        CreateActorSlotIndex();
        CreateCameraIndex();
    }

    public override ICameraAngle? FindCameraAngle(string name) => anglesByName.GetValueOrDefault(name);

    public override IActorSlot? FindActorSlot(string name) => slotsByName.GetValueOrDefault(name);

    public void CreateActorSlotIndex()
    {
        slotsByName.Clear();
        foreach (var slot in actorSlots)
            if (slot.Transform is { } place)
                slotsByName[place.Name] = slot;
    }

    public void CreateCameraIndex()
    {
        anglesByName.Clear();
        foreach (var angle in cameraAngles.Concat(actorSlots.Select(slot => new TAngle { Transform = slot.Transform })))
            if (angle.Transform is { } place)
                anglesByName[place.Name] = angle;
    }
}

public class StorySequenceSet2D : StorySequenceSet<ActorSlot2D, CameraAngle2D>
{
    /// <summary>The radius of its material takes the background out of focus.</summary>
    [Stored] public WorldSprite? backgroundSpriteRenderer;
}

public class StorySequenceSet3D : StorySequenceSet<ActorSlot3D, CameraAngle3D>;

using System.Numerics;

namespace Engine;

/// <summary>A figure of bones and parts that wears a skin and plays named animations.</summary>
public class Skeleton : WorldVisual
{
    [Stored] private SkeletonData? _data;
    [Stored] private string? _skin;
    [Stored] public bool Flip;

    /// <summary>What it plays, looping, whenever it is enabled without anything else to play.</summary>
    [Stored] public string? StartAnimation = "idle";

    public SkeletonData? Data { get => _data; set => _data = value; }

    /// <summary>The name of the skin worn; an unknown name changes nothing.</summary>
    public string? Skin { get => _skin; set => _skin = value; }

    public float Speed { get; set; } = 1;

    /// <summary>Whether it moves by itself; else <see cref="Advance"/> moves it.</summary>
    [Stored] public bool IsSelfMoving = true;

    public bool IsUnscaled { get; set; }

    public override Rect LocalBounds => default;

    /// <summary>Told with the name of every event of every animation.</summary>
    public event Action<string>? EventPassed;

    /// <summary>Plays an animation at once, blending over 0.1 s; none, with a warning, when the rig lacks it.</summary>
    public TrackEntry? Set(string animation, bool loop, int track = 0) => null;

    /// <summary>Plays an animation after the last one of the track: at its end, or a delay after its start.</summary>
    public TrackEntry? Queue(string animation, bool loop, float delay = 0, int track = 0) => null;

    /// <summary>What the track plays now.</summary>
    public TrackEntry? Current(int track = 0) => null;

    /// <summary>Stops a track; the figure keeps its pose until something else moves it.</summary>
    public void Clear(int track = 0) { }

    public void ClearAll() { }

    /// <summary>Back to the resting stance.</summary>
    public void ResetPose() { }

    /// <summary>Moves it by hand; 0 shows the current time at once.</summary>
    public void Advance(float seconds) { }

    /// <summary>Puts a part into a slot, whatever the animations say; none lets them decide again.</summary>
    public void SetPart(string slot, string? part) { }

    public Bone? Bone(string name) => null;

    /// <summary>Where a bone stands in the world; the object's own place when the rig lacks it.</summary>
    public Vector2 BonePosition(string name) => Object.LocalToWorld(Bone(name)?.Position ?? Vector2.Zero);
}

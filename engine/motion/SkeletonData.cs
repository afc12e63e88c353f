using System.Numerics;

namespace Engine;

/// <summary>A figure as it lies on disk: bones, drawing order and animations of a rig, worn by one skin or several.</summary>
public sealed class SkeletonData : IShared
{
    private SkeletonData(string name) => Name = name;

    public string Name { get; }

    public IReadOnlyList<string> Animations { get; } = [];

    public IReadOnlyList<string> Skins { get; } = [];

    public bool HasAnimation(string name) => Animations.Contains(name);

    /// <summary>Seconds; 0 for an unknown animation.</summary>
    public float Length(string animation) => 0;

    /// <summary>Reads a rig and the skin that wears it; <paramref name="part"/> finds the picture of a part's file.</summary>
    public static SkeletonData Load(string rigJson, string skinJson, Func<string, Sprite?> part) => new("");

    /// <summary>Adds another skin for the same rig.</summary>
    public void AddSkin(string skinJson, Func<string, Sprite?> part) { }
}

/// <summary>A bone of one figure, as it stands now, in the coordinates of the figure's object.</summary>
public sealed class Bone
{
    internal Bone(string name) => Name = name;

    public string Name { get; }

    /// <summary>In the coordinates of the skeleton's object.</summary>
    public Matrix3x2 Matrix { get; internal set; } = Matrix3x2.Identity;

    public Vector2 Position => Matrix.Translation;

    /// <summary>Relative to the parent bone.</summary>
    public Vector2 LocalPosition { get; internal set; }
}

/// <summary>One animation on a track, from its start until the next one replaced it.</summary>
public sealed class TrackEntry
{
    internal TrackEntry(string animation, bool loop)
    {
        Animation = animation;
        Loop = loop;
    }

    public string Animation { get; }

    public bool Loop { get; set; }

    /// <summary>Seconds since the entry began, all loops together.</summary>
    public float Time { get; set; }

    /// <summary>Seconds into the animation.</summary>
    public float AnimationTime => Time;

    /// <summary>How long the pose before blends into this one; 0 cuts.</summary>
    public float MixSeconds { get; set; } = 0.1f;

    public float Speed { get; set; } = 1;

    /// <summary>Whether it has reached its end; a looping one, its first.</summary>
    public bool IsComplete { get; internal set; }

    /// <summary>At every end: once, or once a loop.</summary>
    public Action? Completed { get; set; }

    /// <summary>With the name of each event that is passed, in every loop.</summary>
    public Action<string>? Event { get; set; }
}

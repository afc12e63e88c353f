using System.Numerics;

namespace Engine;

/// <summary>A range from which each particle draws its own value.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);
}

/// <summary>
/// Throws out many small pictures: a burst, a glow, rising dust. Lengths are in design pixels, in the world and on a canvas alike.
/// </summary>
public class Particles : WorldVisual
{
    [Stored] public Sprite? Sprite;

    /// <summary>Colours all particles that are thrown from now on.</summary>
    [Stored] public Color StartColor = Color.White;

    /// <summary>How fast the whole effect runs; 1 is as designed.</summary>
    [Stored] public float Speed = 1;

    /// <summary>Plays as soon as it is enabled.</summary>
    [Stored] public bool PlaysAtOnce = true;

    /// <summary>Particles thrown each second while it plays.</summary>
    [Stored] public float Rate = 10;

    /// <summary>Particles thrown at once when it starts to play, and again with every loop.</summary>
    [Stored] public int Burst;

    /// <summary>How long particles are thrown, in seconds.</summary>
    [Stored] public float Duration = 1;

    [Stored] public bool Loops = true;

    [Stored] public Spread Lifetime = 1;
    [Stored] public Spread StartSpeed = 200;
    [Stored] public Spread StartSize = 32;

    /// <summary>Degrees, counter-clockwise; 90 is up.</summary>
    [Stored] public Spread Direction = new(0, 360);

    [Stored] public Spread StartRotation = 0;
    [Stored] public Spread Spin = 0;

    /// <summary>The size of the rectangle around the object in which particles begin.</summary>
    [Stored] public Vector2 Area;

    /// <summary>Pixels a second, added each second.</summary>
    [Stored] public Vector2 Gravity;

    /// <summary>The share of the speed that is lost each second.</summary>
    [Stored] public float Drag;

    [Stored] public Gradient ColorOverLife = Gradient.Between(Color.White, Color.Clear);

    /// <summary>The size at the end of a particle's life, as a share of its start size.</summary>
    [Stored] public float EndSize = 1;

    /// <summary>Thrown particles stay where they are in the world when the object moves on.</summary>
    [Stored] public bool StaysInWorld;

    /// <summary>Runs on unscaled time: for effects of the UI, which go on while the game is paused.</summary>
    [Stored] public bool IgnoresTimeScale;

    public bool IsPlaying { get; private set; }

    public int Count { get; private set; }

    public override Rect LocalBounds => default;

    /// <summary>Plays this effect and all below it from the start.</summary>
    public void Play() => IsPlaying = true;

    /// <summary>Throws no more; what flies lives on. With all below it.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Removes what flies, with all below it.</summary>
    public void Clear() => Count = 0;

    public void StopAndClear()
    {
        Stop();
        Clear();
    }
}

namespace Engine;

/// <summary>A ribbon that follows its object through the world and fades behind it.</summary>
public class Trail : WorldVisual
{
    /// <summary>Seconds after which a piece of the ribbon is gone.</summary>
    [Stored] public float Lifetime = 0.4f;

    /// <summary>In design pixels, at the head.</summary>
    [Stored] public float Width = 40;

    /// <summary>In design pixels, at the end.</summary>
    [Stored] public float EndWidth;

    /// <summary>From the head to the end.</summary>
    [Stored] public Gradient Gradient = Gradient.Between(Color.White, Color.Clear);

    public override Rect LocalBounds => default;

    /// <summary>Forgets the way so far: for an object that was put elsewhere.</summary>
    public void Clear() { }
}

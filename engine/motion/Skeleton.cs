namespace Engine;

/// <summary>A figure of bones and parts that wears a skin and plays named animations.</summary>
public class Skeleton : WorldVisual
{
    [Stored] public bool Flip;

    public float Speed { get; set; } = 1;

    public override Rect LocalBounds => default;
}

namespace Engine;

/// <summary>Cuts off what lies below its object and outside its box; touches outside the box do not reach it either.</summary>
public sealed class RectMask : Component
{
    /// <summary>Moves the cut inwards, in design pixels.</summary>
    [Stored] public SliceMargins Padding;
}

/// <summary>Shows what lies below its object only where a picture is solid: a beam that stays inside its building.</summary>
public sealed class SpriteMask : Component
{
    [Stored] public Sprite? Sprite;
}

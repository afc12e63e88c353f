using System.Numerics;

namespace Engine;

/// <summary>A canvas group as those below it feel it, with the groups around it.</summary>
internal sealed class GroupScope(CanvasGroup group, GroupScope? outer)
{
    public float FinalAlpha => outer is null || group.IgnoresParents ? group.Alpha : group.Alpha * outer.FinalAlpha;
}

/// <summary>A mask as those below it feel it, with the masks around it.</summary>
internal sealed class MaskScope(Component mask, MaskScope? outer)
{
    public MaskScope? Outer => outer;

    /// <summary>Cuts by a picture's shape; none for a plain rectangle.</summary>
    public SpriteMask? Picture => mask as SpriteMask;

    public Matrix3x2 Place => mask.Object.WorldMatrix;

    /// <summary>The rectangle outside of which nothing shows, in the mask's own coordinates.</summary>
    public Rect Area => mask switch
    {
        RectMask rect => rect.Area,
        SpriteMask sprite => sprite.Area,
        _ => default,
    };

    public bool Shows(Vector2 world) => Area.Contains(mask.Object.WorldToLocal(world));
}

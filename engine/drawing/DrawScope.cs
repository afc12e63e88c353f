using System.Numerics;

namespace Engine;

/// <summary>What an object does to everything below it, fading or cutting it, after what the objects above do.</summary>
internal sealed class DrawScope
{
    private readonly Component _source;
    private readonly int _depth;

    private DrawScope(Component source, DrawScope? outer)
    {
        _source = source;
        _depth = outer is null ? 1 : outer._depth + 1;
        Outer = outer;
    }

    public DrawScope? Outer { get; }

    public CanvasGroup? Group => _source as CanvasGroup;

    /// <summary>Draws what lies in it apart.</summary>
    public StillGroup? Still => _source as StillGroup;

    /// <summary>Cuts by a picture's shape; none for a plain rectangle.</summary>
    public SpriteMask? Picture => _source as SpriteMask;

    public Matrix3x2 Place => _source.Object.WorldMatrix;

    /// <summary>The rectangle outside of which nothing shows, in the object's own coordinates; none when nothing is cut.</summary>
    public Rect? Area => _source switch
    {
        RectMask rect => rect.Area,
        SpriteMask sprite => sprite.Area,
        _ => null,
    };

    public static DrawScope Of(Component source, DrawScope? outer) =>
        new(source, source is CanvasGroup { IgnoresParents: true } ? Without<CanvasGroup>(outer) : outer);

    /// <summary>The same without what components of one kind do.</summary>
    public static DrawScope? Without<T>(DrawScope? scope) where T : Component => scope switch
    {
        null => null,
        { _source: T } => Without<T>(scope.Outer),
        _ => new DrawScope(scope._source, Without<T>(scope.Outer)),
    };

    /// <summary>Whether this is another scope or lies inside it.</summary>
    public bool IsWithin(DrawScope other)
    {
        var at = this;
        while (at._depth > other._depth)
            at = at.Outer!;
        return at == other;
    }

    public bool Shows(Vector2 world) => Area is not { } area || area.Contains(_source.Object.WorldToLocal(world));
}

using System.Numerics;

namespace Engine;

/// <summary>What an object does to everything below it, fading or cutting it, after what the objects above do.</summary>
internal sealed class DrawScope
{
    private Component _source = null!;
    private int _depth;

    public DrawScope? Outer { get; private set; }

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

    /// <summary>Whether this is another scope or lies inside it.</summary>
    public bool IsWithin(DrawScope other)
    {
        var at = this;
        while (at._depth > other._depth)
            at = at.Outer!;
        return at == other;
    }

    public bool Shows(Vector2 world) => Area is not { } area || area.Contains(_source.Object.WorldToLocal(world));

    /// <summary>Makes the scopes of one reading of the tree out of those of the last: in a fight it is read anew with every spark.</summary>
    public sealed class Maker
    {
        private readonly List<DrawScope> _scopes = [];
        private int _used;

        /// <summary>Takes all scopes back; they let go of what may be destroyed by now.</summary>
        public void Begin()
        {
            for (; _used > 0; _used--)
                _scopes[_used - 1]._source = null!;
        }

        public DrawScope Of(Component source, DrawScope? outer) =>
            Take(source, source is CanvasGroup { IgnoresParents: true } ? Without<CanvasGroup>(outer) : outer);

        /// <summary>The same without what components of one kind do.</summary>
        public DrawScope? Without<T>(DrawScope? scope) where T : Component => scope switch
        {
            null => null,
            { _source: T } => Without<T>(scope.Outer),
            _ => Take(scope._source, Without<T>(scope.Outer)),
        };

        private DrawScope Take(Component source, DrawScope? outer)
        {
            if (_used == _scopes.Count)
                _scopes.Add(new DrawScope());
            var scope = _scopes[_used++];
            (scope._source, scope._depth, scope.Outer) = (source, outer is null ? 1 : outer._depth + 1, outer);
            return scope;
        }
    }
}

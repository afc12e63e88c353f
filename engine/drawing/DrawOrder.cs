using System.Numerics;

namespace Engine;

/// <summary>One thing as one camera draws it, or as it lies on a screen canvas. Valid until the drawing order changes.</summary>
public sealed class DrawnThing
{
    public Visual Visual { get; internal set; } = null!;

    /// <summary>None for what lies on a screen canvas: there the world is the screen itself.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The length of a design pixel in the thing's own coordinates.</summary>
    public float PixelSize { get; internal set; }

    /// <summary>What the canvas groups above make of the thing's alpha.</summary>
    public float Alpha
    {
        get
        {
            var alpha = 1f;
            for (var scope = Scope; scope is not null; scope = scope.Outer)
                alpha *= scope.Group?.Alpha ?? 1;
            return alpha;
        }
    }

    /// <summary>The innermost of the groups and masks around the thing.</summary>
    internal DrawScope? Scope { get; set; }

    /// <summary>Takes a point of the screen to the thing's own coordinates; false where a mask cuts the thing off.</summary>
    public bool TryGetLocal(Vector2 screen, out Vector2 local)
    {
        var world = Camera is null ? screen : Camera.ScreenToWorld(screen);
        local = Visual.Object.WorldToLocal(world);
        for (var scope = Scope; scope is not null; scope = scope.Outer)
            if (!scope.Shows(world))
                return false;
        return true;
    }

    /// <summary>Whether the thing, uncut and unfaded, reaches over all of a part of the screen.</summary>
    internal bool Covers(in Rect screen)
    {
        for (var scope = Scope; scope is not null; scope = scope.Outer)
            if (scope.Group is not { Alpha: >= 1 })
                return false;
        var place = Visual.Object.WorldMatrix;
        if (place.M12 != 0 || place.M21 != 0)
            return false;
        var bounds = Visual.LocalBounds.Transformed(Camera is null ? place : place * Camera.WorldToScreenMatrix);
        // A hundredth of a pixel may be lost in the sums.
        return bounds.X <= 0.01f && bounds.Y <= 0.01f && bounds.Right >= screen.Right - 0.01f && bounds.Top >= screen.Top - 0.01f;
    }
}

/// <summary>
/// Everything that is shown, from back to front: by camera, sorting layer, order, depth and place in the tree. The hit test reads it from the end.
/// </summary>
public sealed class DrawOrder
{
    private readonly DrawTree _tree = new();
    private readonly List<DrawnThing> _spare = [];
    private readonly List<DrawnThing> _things = [];
    private readonly List<CameraView> _views = [];
    private int _version = -1;

    public IReadOnlyList<DrawnThing> Things
    {
        get
        {
            Refresh();
            return _things;
        }
    }

    /// <summary>What each camera shows, by depth, and at last what lies over all cameras.</summary>
    internal List<CameraView> Views
    {
        get
        {
            Refresh();
            return _views;
        }
    }

    internal List<DrawnThing> List => _things;

    private void Refresh()
    {
        var scenes = GameHost.Current.Scenes;
        if (_version == scenes.TreeVersion)
            return;
        _version = scenes.TreeVersion;
        _tree.Read(scenes);
        _things.Clear();
        _views.Clear();
        foreach (var camera in _tree.Cameras)
            AddView(camera);
        AddView(null);
        // What is left over from a fuller screen would keep destroyed things alive.
        for (var i = _things.Count; i < _spare.Count && _spare[i].Visual is not null; i++)
            (_spare[i].Visual, _spare[i].Scope, _spare[i].Camera) = (null!, null, null);
    }

    private void AddView(Camera? camera)
    {
        var first = _things.Count;
        Flatten(_tree.Roots, camera);
        _views.Add(new CameraView(camera, first, _things.Count));
    }

    private void Flatten(List<DrawNode> nodes, Camera? camera)
    {
        foreach (var node in nodes)
        {
            if (!node.IsShownBy(camera))
                continue;
            if (node.Visual is not null)
                Add(node, camera);
            else
                Flatten(node.Inner!, camera);
        }
    }

    private void Add(DrawNode node, Camera? camera)
    {
        if (_spare.Count == _things.Count)
            _spare.Add(new DrawnThing());
        var thing = _spare[_things.Count];
        thing.Visual = node.Visual!;
        thing.Camera = node.IsOnScreen ? null : camera;
        thing.PixelSize = node.PixelSize;
        thing.Scope = node.Scope;
        _things.Add(thing);
    }
}

/// <summary>The part of the drawing order that one camera shows; without a camera, what lies over all of them.</summary>
internal readonly record struct CameraView(Camera? Camera, int First, int End);

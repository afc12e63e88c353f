/*
 * Turns the tree of scene objects into a tree of draw nodes, ordered back to front, and a list of
 * cameras. Read walks the objects depth first and hands a Scope struct down by value, so what an
 * object sets reaches its children but not its siblings. Visuals become nodes in the scope's
 * current target list; sorting groups and canvases open a node with a list of its own and make
 * that the target. Nodes, lists and effect scopes come from pools that the next Read takes back,
 * so results hold only until then.
 */
namespace Engine;

/// <summary>A thing, or a group of things that are sorted among others as one.</summary>
internal sealed class DrawNode
{
    public int Layer;
    public int Order;
    public float Depth;
    public int Sequence;
    public Visual? Visual;

    /// <summary>What a group holds; only groups have one.</summary>
    public List<DrawNode>? Inner;
    public DrawLayers DrawLayer;
    public bool IsOnScreen;
    public Camera? Camera;
    public float PixelSize;
    public DrawScope? Scope;

    /// <summary>Back to front: the sorting layer, the order, far before near, then the place in the tree.</summary>
    public static int Compare(DrawNode a, DrawNode b)
    {
        if (a.Layer != b.Layer)
            return a.Layer.CompareTo(b.Layer);
        if (a.Order != b.Order)
            return a.Order.CompareTo(b.Order);
        // With depths 10 and 2 the 10 comes first, as the operands are swapped. List.Sort is not
        // stable, so equal nodes need Sequence to keep their tree order.
        return a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Sequence.CompareTo(b.Sequence);
    }

    public bool IsShownBy(Camera? camera)
    {
        // On a screen canvas without a camera, Camera is null and matches only a null argument.
        if (IsOnScreen || Camera is not null)
            return Camera == camera;
        // A group passes whatever its own layer is, since objects below it may set other layers.
        return camera is not null && (Visual is null || (camera.Shows & DrawLayer) != 0);
    }
}

/// <summary>Reads the loaded scenes into sorted groups; made anew only when the tree or something that sorts it changed.</summary>
internal sealed class DrawTree
{
    private static readonly Comparison<DrawNode> BackToFront = DrawNode.Compare;
    private static readonly Comparison<(Camera Camera, int Sequence)> FirstToLast = static (a, b) =>
        a.Camera.CameraDepth != b.Camera.CameraDepth ? a.Camera.CameraDepth.CompareTo(b.Camera.CameraDepth) : a.Sequence.CompareTo(b.Sequence);

    private readonly List<DrawNode> _nodes = [];
    private readonly List<(Camera Camera, int Sequence)> _cameras = [];
    private readonly DrawScope.Maker _scopes = new();

    /// <summary>Apart from the nodes: a thing that comes or goes shifts all nodes behind it, and each would grow to the largest group in time.</summary>
    private readonly List<List<DrawNode>> _groups = [];
    /// <summary>
    /// Pool entries below this index belong to the current reading; those from it on are free.
    /// </summary>
    private int _used;
    private int _usedGroups;

    public List<DrawNode> Roots { get; } = [];

    public List<Camera> Cameras { get; } = [];

    public void Read(SceneManager scenes)
    {
        _used = _usedGroups = 0;
        _scopes.Begin();
        _cameras.Clear();
        Roots.Clear();
        Cameras.Clear();
        var scope = new Scope(Roots) { Layer = DrawLayers.World, PixelSize = 1 / WorldSprite.PixelsPerUnit };
        for (var i = 0; i < scenes.Loaded.Count; i++)
            Read(scenes.Loaded[i], scope);
        Read(scenes.Kept, scope);
        Roots.Sort(BackToFront);
        _cameras.Sort(FirstToLast);
        foreach (var (camera, _) in _cameras)
            Cameras.Add(camera);
        // What was used before and is not now would keep destroyed things alive.
        for (var i = _used; i < _nodes.Count; i++)
            (_nodes[i].Visual, _nodes[i].Scope, _nodes[i].Camera) = (null, null, null);
    }

    private void Read(Scene scene, in Scope scope)
    {
        foreach (var root in scene.RootList)
            Read(root, scope);
    }

    private void Read(SceneObject at, Scope scope)
    {
        if (!at.ActiveInHierarchy)
            return;
        // This changes the method's own copy, so depth adds up along the path from the root.
        scope.Depth += at.LocalDepth;
        Component? mask = null;
        List<DrawNode>? group = null;
        // This pass settles the scope before visuals are added, so a layer or group listed after a
        // visual still applies to it.
        for (var i = 0; i < at.Components.Count; i++)
        {
            var component = at.Components[i];
            if (!component.IsEnabled)
                continue;
            switch (component)
            {
                case Visual:
                    break;
                case Camera camera:
                    _cameras.Add((camera, _cameras.Count));
                    break;
                case DrawLayer layer:
                    scope.Layer = layer.Layer;
                    break;
                case CanvasGroup or StillGroup:
                    scope.Effects = _scopes.Of(component, scope.Effects);
                    break;
                case RectMask or SpriteMask:
                    mask = component;
                    break;
                case SortingGroup when scope.IsOnCanvas && !scope.IsSortedOnCanvas:
                    // Order and depth are zero, so the group is not moved by its own sorting
                    // values; inside it, world visuals sort by theirs.
                    group = Open(ref scope, SortingLayers.Default, 0, 0, scope.Target);
                    scope.IsSortedOnCanvas = true;
                    break;
                case SortingGroup sorting:
                    group = Open(ref scope, sorting.SortingLayer, sorting.SortingOrder, scope.Depth, scope.Target);
                    break;
                case Canvas canvas:
                    // A canvas that opens nothing returns null, and a group opened earlier on this
                    // object must stay noted for sorting. If both open one, the earlier holds at
                    // most the later one's node and needs no sort.
                    group = Open(ref scope, canvas) ?? group;
                    break;
            }
        }
        for (var i = 0; i < at.Components.Count; i++)
            if (at.Components[i] is Visual { IsEnabled: true } visual)
                Add(visual, scope);
        // A mask's own picture is not cut.
        if (mask is not null)
            scope.Effects = _scopes.Of(mask, scope.Effects);
        for (var i = 0; i < at.Children.Count; i++)
            Read(at.Children[i], scope);
        // Sorting waits until the children have added their nodes. Without a group here, they lie
        // in a list that is sorted further up.
        group?.Sort(BackToFront);
    }

    private List<DrawNode>? Open(ref Scope scope, Canvas canvas)
    {
        // A screen canvas lies nearer than anything in the world. A nested canvas with an order of its own leaves the one around it
        // and is sorted among all others.
        if (scope.IsOnCanvas && !canvas.OverrideSorting)
            return null;
        if (scope.IsOnCanvas)
        {
            // The node moves to Roots, outside the group that is drawn apart, so that effect must
            // go; fades and masks stay.
            scope.Effects = _scopes.Without<StillGroup>(scope.Effects);
            scope.IsSortedOnCanvas = false;
            return Open(ref scope, canvas.SortingLayer, canvas.SortingOrder, scope.CanvasDepth, Roots);
        }
        scope.IsOnCanvas = true;
        scope.PixelSize = 1;
        scope.IsOnScreen = canvas.Space == CanvasSpace.Screen;
        // A missing or destroyed camera becomes null, and a canvas not on the screen is then
        // tested by layer like the world.
        scope.Camera = canvas.Camera.IsAlive() ? canvas.Camera : null;
        return Open(ref scope, canvas.SortingLayer, canvas.SortingOrder, scope.CanvasDepth, scope.Target);
    }

    private List<DrawNode> Open(ref Scope scope, string layer, int order, float depth, List<DrawNode> target)
    {
        var node = Take(scope, SortingLayers.IndexOf(layer), order, depth);
        target.Add(node);
        if (_usedGroups == _groups.Count)
            _groups.Add([]);
        var group = _groups[_usedGroups++];
        group.Clear();
        // Scope comes by reference, so the caller's visuals and children now land in the new list.
        return scope.Target = node.Inner = group;
    }

    private void Add(Visual visual, in Scope scope)
    {
        // Null means tree order: all sort values are zero and Sequence decides. Sorting values
        // count only for a WorldVisual outside a canvas or within a sorting group on one.
        var sorted = scope.IsOnCanvas && !scope.IsSortedOnCanvas ? null : visual as WorldVisual;
        var node = sorted is null
            ? Take(scope, 0, 0, 0)
            : Take(scope, SortingLayers.IndexOf(sorted.SortingLayer), sorted.SortingOrder, scope.Depth);
        node.Visual = visual;
        scope.Target.Add(node);
    }

    private DrawNode Take(in Scope scope, int layer, int order, float depth)
    {
        if (_used == _nodes.Count)
            _nodes.Add(new DrawNode());
        var node = _nodes[_used];
        // Pooled nodes still carry the last reading's values, so each field must be set here or by
        // the caller.
        node.Sequence = _used++;
        node.Inner = null;
        node.Visual = null;
        node.Layer = layer;
        node.Order = order;
        node.Depth = depth;
        node.DrawLayer = scope.Layer;
        node.IsOnScreen = scope.IsOnScreen;
        node.Camera = scope.Camera;
        node.PixelSize = scope.PixelSize;
        node.Scope = scope.Effects;
        return node;
    }

    /// <summary>What an object hands down to those below it.</summary>
    private struct Scope(List<DrawNode> target)
    {
        public List<DrawNode> Target = target;
        public DrawLayers Layer;
        public float Depth;
        public bool IsOnCanvas;
        public bool IsSortedOnCanvas;
        public bool IsOnScreen;
        public Camera? Camera;
        public float PixelSize;
        public DrawScope? Effects;

        /// <summary>
        /// The lowest depth sorts last among equal layer and order, thus in front: a screen canvas
        /// covers a world node at depth -5.
        /// </summary>
        public readonly float CanvasDepth => IsOnScreen ? float.MinValue : Depth;
    }
}

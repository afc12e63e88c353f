using System.Numerics;

namespace Engine;

/// <summary>Places the active children of its object, in sibling order.</summary>
public abstract class LayoutGroup : LayoutPart
{
    [Stored] private SliceMargins _padding;
    [Stored] private Vector2 _alignment = new(0.5f, 1);

    private bool _isPlacing;

    /// <summary>Room between the box's edges and its children.</summary>
    public SliceMargins Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children stand when there is room to spare: (0, 1) is the upper left corner, (0.5, 0.5) the middle.</summary>
    public Vector2 Alignment { get => _alignment; set => Set(ref _alignment, value); }

    /// <summary>The size that the children need, padding included.</summary>
    public Vector2 PreferredSize => SizeFor(Own.Width);

    /// <summary>Places the children now, so that positions read on the next line are right. Otherwise it is done once at the end of the frame.</summary>
    public void RebuildNow()
    {
        // The box itself may be waiting for a place in the layout around it.
        LayoutGroup top = this;
        for (var outer = Outer; outer is not null; outer = outer.Outer)
            if (outer.IsWaiting || outer.Get<ContentFitter>() is { IsWaiting: true })
                top = outer;
        top.LayOutAll();
    }

    /// <summary>Asks for a new layout at the end of the frame.</summary>
    public void Rebuild() => Layouts.ContentChanged(Object);

    /// <summary>The size that the children need in a box of some width.</summary>
    internal abstract Vector2 SizeFor(float width);

    internal override void Apply()
    {
        _isPlacing = true;
        PlaceChildren();
        _isPlacing = false;
    }

    /// <summary>A child's size changed, but not by this layout.</summary>
    internal void ChildResized()
    {
        if (!_isPlacing)
            Rebuild();
    }

    protected Box Own => Object.GetOrAdd<Box>();

    protected Vector2 PaddingSize => new(_padding.Left + _padding.Right, _padding.Bottom + _padding.Top);

    protected Rect Inner
    {
        get
        {
            var rect = Own.LocalRect;
            return new Rect(rect.X + _padding.Left, rect.Y + _padding.Bottom, rect.Width - PaddingSize.X, rect.Height - PaddingSize.Y);
        }
    }

    protected abstract void PlaceChildren();

    /// <summary>The children that take part, as <see cref="FindMembers"/> last found them.</summary>
    protected List<Box> Members { get; } = [];

    protected void FindMembers()
    {
        Members.Clear();
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is { Active: true } child && Box.Of(child) is { } box && child.Get<LayoutElement>() is not { IsIgnored: true })
                Members.Add(box);
    }

    protected internal override void Enabled()
    {
        Object.ChildrenChanged += Rebuild;
        base.Enabled();
    }

    protected internal override void Disabled()
    {
        Object.ChildrenChanged -= Rebuild;
        // A panel that hides throws its rows away.
        Members.Clear();
    }

    private LayoutGroup? Outer => Object.Parent?.Get<LayoutGroup>();

    private void LayOutAll()
    {
        Get<ContentFitter>()?.LayOut();
        LayOut();
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Active)
                children[i].Get<LayoutGroup>()?.LayOutAll();
    }
}

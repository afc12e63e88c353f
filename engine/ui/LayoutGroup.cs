using System.Numerics;

namespace Engine;

/// <summary>Places the active children of its object, in sibling order.</summary>
public abstract class LayoutGroup : Component
{
    [Stored] private SliceMargins _padding;
    [Stored] private Vector2 _alignment = new(0.5f, 1);

    /// <summary>Room between the box's edges and its children.</summary>
    public SliceMargins Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children stand when there is room to spare: (0, 1) is the upper left corner, (0.5, 0.5) the middle.</summary>
    public Vector2 Alignment { get => _alignment; set => Set(ref _alignment, value); }

    /// <summary>The size that the children need, padding included.</summary>
    public abstract Vector2 PreferredSize { get; }

    /// <summary>Places the children now, so that positions read on the next line are right. Otherwise it is done once at the end of the frame.</summary>
    public void RebuildNow() { }

    /// <summary>Asks for a new layout at the end of the frame.</summary>
    public void Rebuild() { }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Rebuild();
    }
}

/// <summary>Children in one line.</summary>
public abstract class LineLayout : LayoutGroup
{
    [Stored] private float _spacing;
    [Stored] private bool _stretchesAcross;
    [Stored] private bool _fitsChildren;

    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Makes all children as wide as the column, or as high as the row.</summary>
    public bool StretchesAcross { get => _stretchesAcross; set => Set(ref _stretchesAcross, value); }

    /// <summary>Gives children the size that their content prefers along the line; otherwise they keep their own.</summary>
    public bool FitsChildren { get => _fitsChildren; set => Set(ref _fitsChildren, value); }

    public override Vector2 PreferredSize => Vector2.Zero;
}

/// <summary>Children side by side, from the left.</summary>
public sealed class RowLayout : LineLayout
{
}

/// <summary>Children below each other, from the top.</summary>
public sealed class ColumnLayout : LineLayout
{
}

/// <summary>Children of one size in rows and columns, from the upper left unless told otherwise.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Stored] private Vector2 _cellSize = new(100, 100);
    [Stored] private Vector2 _spacing;
    [Stored] private int _columns;
    [Stored] private bool _startsRight;
    [Stored] private bool _startsBelow;

    public Vector2 CellSize { get => _cellSize; set => Set(ref _cellSize, value); }

    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>How many cells stand in a row; 0 for as many as the width holds.</summary>
    public int Columns { get => _columns; set => Set(ref _columns, value); }

    public bool StartsRight { get => _startsRight; set => Set(ref _startsRight, value); }

    public bool StartsBelow { get => _startsBelow; set => Set(ref _startsBelow, value); }

    public override Vector2 PreferredSize => Vector2.Zero;
}

/// <summary>Tells the layout above what its object wants; what is not set is asked of the content.</summary>
public sealed class LayoutElement : Component
{
    [Stored] public float? PreferredWidth;
    [Stored] public float? PreferredHeight;

    /// <summary>The share of the room to spare, along the line, that the object takes.</summary>
    [Stored] public float Flexible;

    /// <summary>The layout leaves the object alone.</summary>
    [Stored] public bool IsIgnored;
}

/// <summary>Makes its box as large as its content: a label's text, a layout's children.</summary>
public sealed class ContentFitter : Component
{
    [Stored] public bool FitsWidth;
    [Stored] public bool FitsHeight = true;
}

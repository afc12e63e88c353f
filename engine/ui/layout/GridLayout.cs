/*
 * Lays out children in equal cells, whatever their own sizes. Measuring and placing both collect
 * the members first, then derive the column count from the width and the block's size from that
 * count. Placing aligns that block inside the padding and fills it row by row.
 */
using System.Numerics;

namespace Engine;

/// <summary>Children of one size in rows and columns, from the upper left unless told otherwise.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Stored] private Vector2 _cellSize = new(100, 100);
    [Stored] private Vector2 _spacing;
    [Stored] private int _columns;
    [Stored] private bool _startsRight;
    [Stored] private bool _startsBelow;
    [Stored] private bool _centresLastRow;

    public Vector2 CellSize { get => _cellSize; set => Set(ref _cellSize, value); }

    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>How many cells stand in a row; 0 for as many as the width holds.</summary>
    public int Columns { get => _columns; set => Set(ref _columns, value); }

    public bool StartsRight { get => _startsRight; set => Set(ref _startsRight, value); }

    public bool StartsBelow { get => _startsBelow; set => Set(ref _startsBelow, value); }

    /// <summary>Whether a last row that is not full stands in the middle.</summary>
    public bool CentresLastRow { get => _centresLastRow; set => Set(ref _centresLastRow, value); }

    internal override Vector2 SizeFor(float width)
    {
        FindMembers();
        return SizeOf(ColumnsIn(width - PaddingSize.X)) + PaddingSize;
    }

    protected override void PlaceChildren()
    {
        FindMembers();
        var inner = Inner;
        var columns = ColumnsIn(inner.Width);
        var size = SizeOf(columns);
        var corner = new Vector2(inner.X, inner.Y) + (inner.Size - size) * Alignment;
        var step = _cellSize + _spacing;
        for (var i = 0; i < Members.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            // Counts the empty cells of the last row; fuller rows give 0 or less. Five children in
            // three columns leave one gap, so row 1 shifts by half a step. Row 0 is exempt because
            // SizeOf already narrows the block to its members.
            var gaps = _centresLastRow && row > 0 ? Math.Max(0, (row + 1) * columns - Members.Count) : 0;
            var along = (column + gaps / 2f) * step.X;
            var x = _startsRight ? size.X - _cellSize.X - along : along;
            // Y grows upwards, so row 0 gets the highest y unless the grid starts below.
            var y = _startsBelow ? row * step.Y : size.Y - _cellSize.Y - row * step.Y;
            Members[i].Put(new Rect(corner.X + x, corner.Y + y, _cellSize.X, _cellSize.Y));
        }
    }

    /// <summary>
    /// n cells have only n - 1 spacings, hence the added one: width 320, cells of 100 and spacing
    /// 10 give 330.01 / 110, so 3. An infinite width puts all members in one row.
    /// </summary>
    private int ColumnsIn(float width) =>
        _columns > 0 ? _columns : (int)Math.Clamp((width + _spacing.X + 0.01f) / (_cellSize.X + _spacing.X), 1, Math.Max(1, Members.Count));

    private Vector2 SizeOf(int columns)
    {
        // Rounds the rows up: 5 members in 3 columns make 7 / 3 = 2.
        var cells = new Vector2(Math.Min(columns, Members.Count), (Members.Count + columns - 1) / columns);
        return Vector2.Max(Vector2.Zero, cells * (_cellSize + _spacing) - _spacing);
    }
}

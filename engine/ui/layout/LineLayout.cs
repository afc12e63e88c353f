using System.Numerics;

namespace Engine;

/// <summary>Children in one line.</summary>
public abstract class LineLayout : LayoutGroup
{
    /// <summary>In units of the canvas; less is a matter of rounding.</summary>
    private const float SmallestGap = 0.5f;

    private readonly List<Vector2> _sizes = [];

    [Stored] private float _spacing;
    [Stored] private bool _stretchesAcross;
    [Stored] private bool _fitsChildren;

    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Makes all children as wide as the column, or as high as the row.</summary>
    public bool StretchesAcross { get => _stretchesAcross; set => Set(ref _stretchesAcross, value); }

    /// <summary>Gives children the size that their content prefers along the line; otherwise they keep their own.</summary>
    public bool FitsChildren { get => _fitsChildren; set => Set(ref _fitsChildren, value); }

    private protected abstract bool IsColumn { get; }

    internal override Vector2 SizeFor(float width)
    {
        var (length, across) = Measure(width - PaddingSize.X);
        return (IsColumn ? new Vector2(across, length) : new Vector2(length, across)) + PaddingSize;
    }

    protected override void PlaceChildren()
    {
        var inner = Inner;
        var (length, _) = Measure(inner.Width);
        var spare = (IsColumn ? inner.Height : inner.Width) - length;
        spare -= GiveAway(MathF.Max(0, spare));
        spare += TakeBack(-spare);
        // From the top downwards, or from the left.
        var at = IsColumn ? inner.Top - spare * (1 - Alignment.Y) : inner.X + spare * Alignment.X;
        for (var i = 0; i < Members.Count; i++)
        {
            var size = _sizes[i];
            if (IsColumn)
            {
                var width = _stretchesAcross ? inner.Width : size.X;
                at -= size.Y;
                Members[i].Put(new Rect(inner.X + (inner.Width - width) * Alignment.X, at, width, size.Y));
                at -= _spacing;
            }
            else
            {
                var height = _stretchesAcross ? inner.Height : size.Y;
                Members[i].Put(new Rect(at, inner.Y + (inner.Height - height) * Alignment.Y, size.X, height));
                at += size.X + _spacing;
            }
        }
    }

    /// <summary>Finds the children's sizes, and how long and how wide the line gets.</summary>
    private (float Length, float Across) Measure(float width)
    {
        FindMembers();
        _sizes.Clear();
        var (length, across) = (_spacing * Math.Max(0, Members.Count - 1), 0f);
        foreach (var member in Members)
        {
            var size = WantedSize(member, width);
            _sizes.Add(size);
            length += IsColumn ? size.Y : size.X;
            across = MathF.Max(across, IsColumn ? size.X : size.Y);
        }
        return (length, across);
    }

    private Vector2 WantedSize(Box member, float width)
    {
        var size = member.Size;
        var fitter = member.Get<ContentFitter>();
        var fitsWidth = fitter is { FitsWidth: true } || (_fitsChildren && !IsColumn);
        var fitsHeight = fitter is { FitsHeight: true } || (_fitsChildren && IsColumn);
        if (IsColumn && _stretchesAcross)
            (size.X, fitsWidth) = (width, false);
        if (fitsWidth)
            size.X = MathF.Min(width, Layouts.ContentSize(member.Object, width).X);
        if (fitsHeight)
            size.Y = Layouts.ContentSize(member.Object, size.X).Y;
        var element = member.Get<LayoutElement>();
        return new Vector2(element?.PreferredWidth ?? size.X, element?.PreferredHeight ?? size.Y);
    }

    /// <summary>Lets the flexible children grow into the room to spare; answers how much they took.</summary>
    private float GiveAway(float spare)
    {
        var total = 0f;
        foreach (var member in Members)
            total += member.Get<LayoutElement>()?.Flexible ?? 0;
        if (total <= 0)
            return 0;
        var taken = 0f;
        for (var i = 0; i < Members.Count; i++)
        {
            var more = spare * (Members[i].Get<LayoutElement>()?.Flexible ?? 0) / MathF.Max(1, total);
            _sizes[i] += IsColumn ? new Vector2(0, more) : new Vector2(more, 0);
            taken += more;
        }
        return taken;
    }

    /// <summary>In a row that is too long the texts give way, and shrink; answers by how much.</summary>
    private float TakeBack(float missing)
    {
        if (IsColumn || !_fitsChildren || missing < SmallestGap)
            return 0;
        var total = 0f;
        for (var i = 0; i < Members.Count; i++)
            total += GivesWay(Members[i]) ? _sizes[i].X : 0;
        if (total <= 0)
            return 0;
        var share = MathF.Min(1, missing / total);
        for (var i = 0; i < Members.Count; i++)
            if (GivesWay(Members[i]))
                _sizes[i] *= new Vector2(1 - share, 1);
        return total * share;
    }

    private static bool GivesWay(Box member) => member.Get<Label>() is { Shrinks: true };
}

/// <summary>Children side by side, from the left.</summary>
public sealed class RowLayout : LineLayout
{
    private protected override bool IsColumn => false;
}

/// <summary>Children below each other, from the top.</summary>
public sealed class ColumnLayout : LineLayout
{
    private protected override bool IsColumn => true;
}

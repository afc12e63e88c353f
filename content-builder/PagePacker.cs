namespace ContentBuilder;

/// <summary>Lays rectangles into pages without overlap: each goes to the lowest place where it fits, the highest first.</summary>
internal sealed class PagePacker
{
    /// <summary>
    /// Unless a picture is larger. A page takes memory as a whole, and one button that grows for a moment asks for its page in full size.
    /// </summary>
    private const int UsualSize = 1024;

    private readonly List<(int X, int Y, int Width)> _skyline;
    private readonly (int Width, int Height) _room;

    private PagePacker(int width, int height)
    {
        _room = (width, height);
        _skyline = [(0, 0, width)];
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>The page and place of every size, in the order given, and the size of each page.</summary>
    public static ((int Page, int X, int Y)[] Places, (int Width, int Height)[] Pages) Pack(IReadOnlyList<(int Width, int Height)> sizes)
    {
        var places = new (int, int, int)[sizes.Count];
        var pages = new List<PagePacker>();
        var area = sizes.Sum(size => (long)size.Width * size.Height);
        foreach (var index in Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width))
        {
            var (width, height) = sizes[index];
            var page = 0;
            (int X, int Y) place = default;
            while (page < pages.Count && !pages[page].TryPlace(width, height, out place))
                page++;
            if (page == pages.Count)
            {
                pages.Add(new PagePacker(Math.Max(width, Math.Min((int)Math.Sqrt(area * 1.05), UsualSize)), Math.Max(height, UsualSize)));
                pages[page].TryPlace(width, height, out place);
            }
            places[index] = (page, place.X, place.Y);
        }
        return (places, [.. pages.Select(page => (page.Width, page.Height))]);
    }

    private bool TryPlace(int width, int height, out (int X, int Y) place)
    {
        place = default;
        var best = -1;
        for (var i = 0; i < _skyline.Count; i++)
        {
            if (Rest(i, width) is not { } y || y + height > _room.Height || (best >= 0 && y >= place.Y))
                continue;
            best = i;
            place = (_skyline[i].X, y);
        }
        if (best < 0)
            return false;

        _skyline.Insert(best, (place.X, place.Y + height, width));
        var end = place.X + width;
        while (best + 1 < _skyline.Count && _skyline[best + 1].X < end)
        {
            var covered = _skyline[best + 1];
            _skyline.RemoveAt(best + 1);
            if (covered.X + covered.Width <= end)
                continue;
            _skyline.Insert(best + 1, (end, covered.Y, covered.X + covered.Width - end));
            break;
        }
        Width = Math.Max(Width, end);
        Height = Math.Max(Height, place.Y + height);
        return true;
    }

    /// <summary>How high a rectangle of that width would lie when it starts at a step of the skyline; none when it sticks out.</summary>
    private int? Rest(int step, int width)
    {
        if (_skyline[step].X + width > _room.Width)
            return null;
        var y = 0;
        for (var left = width; left > 0; left -= _skyline[step++].Width)
            y = Math.Max(y, _skyline[step].Y);
        return y;
    }
}

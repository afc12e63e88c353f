using System.Numerics;

namespace Tests.EngineLayer;

public sealed class LayoutTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Box _box;

    public LayoutTests()
    {
        var canvas = _stage.Canvas();
        _box = _stage.Host.Run(() => new SceneObject("group", canvas.Object).Add<Box>().At(Stage.Middle, Vector2.Zero, new Vector2(400, 300)));
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0, 1, -190, 80)]
    [InlineData(0.5f, 0.5f, -120, 0)]
    [InlineData(1, 0, -50, -80)]
    public void A_row_stands_where_its_alignment_says_less_spacing_and_padding(float x, float y, float first, float height) => _stage.Host.Run(() =>
    {
        var row = _box.Object.Add<RowLayout>();
        (row.Spacing, row.Alignment, row.Padding) = (20, new Vector2(x, y), new SliceMargins(10, 20, 10, 20));
        var children = Add(3, new Vector2(66.666664f, 100));
        row.RebuildNow();
        // Three of 66.7 and two gaps of 20 take 240 of 380.
        Assert.Equal(first, children[0].Object.LocalPosition.X - 33.333332f, 0.01f);
        Assert.Equal(height, children[0].Object.LocalPosition.Y, 0.01f);
        Assert.Equal(86.666664f, children[1].Object.LocalPosition.X - children[0].Object.LocalPosition.X, 0.01f);
        Assert.Equal(new Vector2(260, 140), Vector2.Round(row.PreferredSize));
    });

    [Fact]
    public void A_column_follows_sibling_order_skips_inactive_children_and_is_laid_out_at_the_end_of_the_frame()
    {
        var children = _stage.Host.Run(() =>
        {
            (_box.Object.Add<ColumnLayout>().Spacing, var children) = (10, Add(4, new Vector2(50)));
            children[1].Object.Active = false;
            children[3].Object.SiblingIndex = 0;
            return children;
        });
        _stage.Host.Step(0);
        Assert.Equal([65, 0, 5, 125], children.Select((c, i) => i == 1 ? 0 : c.Object.LocalPosition.Y));
        _stage.Host.Run(() => children[3].Object.Destroy());
        _stage.Host.Step(0);
        Assert.Equal(125, children[0].Object.LocalPosition.Y);
    }

    [Fact]
    public void Flexible_children_share_the_room_to_spare_and_ignored_ones_are_left_alone() => _stage.Host.Run(() =>
    {
        var row = _box.Object.Add<RowLayout>();
        row.StretchesAcross = true;
        var children = Add(4, new Vector2(100));
        children[0].Object.Add<LayoutElement>().Flexible = 1;
        children[1].Object.Add<LayoutElement>().Flexible = 3;
        children[2].Object.Add<LayoutElement>().IsIgnored = true;
        children[3].Object.Add<LayoutElement>().PreferredWidth = 40;
        row.RebuildNow();
        Assert.Equal([140, 220, 100, 40], children.Select(c => c.Width));
        Assert.Equal([300, 300, 100, 300], children.Select(c => c.Height));
    });

    [Theory]
    [InlineData(false, false, 0, 1, "-200,150 -90,150 20,150 -200,40")]
    [InlineData(true, true, 0, 1, "20,40 -90,40 -200,40 20,150")]
    [InlineData(false, false, 1, 0, "-120,60 -10,60 100,60 -120,-50")]
    public void A_grid_fills_rows_from_its_start_corner(bool fromRight, bool fromBelow, float x, float y, string upperLeftCorners) => _stage.Host.Run(() =>
    {
        var grid = _box.Object.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.StartsRight, grid.StartsBelow, grid.Alignment) = (new Vector2(100), new Vector2(10), fromRight, fromBelow, new Vector2(x, y));
        var children = Add(4, new Vector2(5));
        grid.RebuildNow();
        var corners = children.Select(c => $"{c.Object.LocalPosition.X - 50},{c.Object.LocalPosition.Y + 50}");
        Assert.Equal(upperLeftCorners, string.Join(' ', corners));
        Assert.Equal(new Vector2(320, 210), grid.PreferredSize);
    });

    [Theory]
    [InlineData(2, "-55 55")]
    [InlineData(4, "-110 0 110 0")]
    [InlineData(5, "-110 0 110 -55 55")]
    public void A_grid_can_put_a_short_last_row_in_the_middle(int count, string middles) => _stage.Host.Run(() =>
    {
        var grid = _box.Object.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Alignment, grid.CentresLastRow) = (new Vector2(100), new Vector2(10), new Vector2(0.5f), true);
        var children = Add(count, new Vector2(5));
        grid.RebuildNow();
        Assert.Equal(middles, string.Join(' ', children.Select(static child => child.Object.LocalPosition.X)));
    });

    [Fact]
    public void A_box_grows_with_its_text_and_the_layout_around_it_follows_in_the_same_frame()
    {
        var (bubble, below, label) = _stage.Host.Run(() =>
        {
            _box.Object.Add<ColumnLayout>().StretchesAcross = true;
            var children = Add(2, new Vector2(50));
            var inner = children[0].Object.Add<ColumnLayout>();
            (inner.StretchesAcross, inner.FitsChildren, inner.Padding) = (true, true, new SliceMargins(20, 20, 20, 20));
            children[0].Object.Add<ContentFitter>();
            var label = new SceneObject("text", children[0].Object).Add<Label>();
            (label.Text, label.Style) = ("One line", new TextStyle { LineHeight = 40 });
            return (children[0], children[1], label);
        });
        _stage.Host.Step(0);
        Assert.Equal((80, 150 - 80 - 25), (bubble.Height, below.Object.LocalPosition.Y));
        _stage.Host.Run(() => label.Text = "Now this text is so long that it needs two lines");
        _stage.Host.Step(0);
        Assert.Equal((120, 150 - 120 - 25), (bubble.Height, below.Object.LocalPosition.Y));
    }

    [Fact]
    public void In_a_row_that_is_too_long_the_text_gives_way()
    {
        var (picture, label) = _stage.Host.Run(() =>
        {
            _box.Object.Add<RowLayout>().FitsChildren = true;
            var picture = Add(1, new Vector2(60))[0];
            picture.Object.Add<LayoutElement>().PreferredWidth = 60;
            var label = new SceneObject("text", _box.Object).Add<Label>();
            (label.Text, label.Wrap, label.Style) = ("443,470,000,000,000,000,000", false, new TextStyle { Size = 40 });
            return (picture, label);
        });
        _stage.Host.Step(0);
        Assert.Equal(60, picture.Width);
        Assert.Equal(_box.Width - 60, label.Object.Get<Box>()!.Width, 0.01f);
    }

    private Box[] Add(int count, Vector2 size) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var box = new SceneObject($"child {i}", _box.Object).Add<Box>();
        box.Size = size;
        return box;
    })];
}

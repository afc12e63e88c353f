using System.Numerics;

namespace Tests.EngineLayer;

public sealed class BoxTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Box _outer;
    private readonly Box _box;

    public BoxTests()
    {
        var canvas = _stage.Canvas();
        _outer = _stage.Host.Run(() => new SceneObject("outer", canvas.Object).Add<Box>().At(Stage.Middle, Vector2.Zero, new Vector2(400, 200)));
        _box = _stage.Host.Run(() => new SceneObject("inner", _outer.Object).Add<Box>());
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    // Anchors, pivot, distance, size beyond the anchors: the rectangle in the parent's coordinates, which reach from -200, -100 to 200, 100.
    [InlineData(0, 0, 0, 0, 0, 0, 10, 20, 50, 40, -190, -80, 50, 40)]
    [InlineData(1, 1, 1, 1, 1, 1, -10, -20, 50, 40, 140, 40, 50, 40)]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, -20, -20, -190, -90, 380, 180)]
    [InlineData(0, 0.5f, 1, 0.5f, 0, 0, 5, 0, 0, 30, -195, 0, 400, 30)]
    public void A_rectangle_lies_between_its_anchors(
        float minX, float minY, float maxX, float maxY, float pivotX, float pivotY, float x, float y, float sizeX, float sizeY,
        float left, float bottom, float width, float height) => _stage.Host.Run(() =>
    {
        (_box.AnchorMin, _box.AnchorMax, _box.Pivot) = (new Vector2(minX, minY), new Vector2(maxX, maxY), new Vector2(pivotX, pivotY));
        (_box.SizeDelta, _box.AnchoredPosition) = (new Vector2(sizeX, sizeY), new Vector2(x, y));
        Assert.Equal(new Rect(left, bottom, width, height), _box.LocalRect.Transformed(_box.Object.LocalMatrix));
    });

    [Fact]
    public void What_hangs_on_anchors_follows_a_new_size_and_moving_the_object_moves_the_box() => _stage.Host.Run(() =>
    {
        _box.Fill(10, 10, 10, 10);
        var resized = 0;
        _box.Resized += () => resized++;
        _outer.Size = new Vector2(600, 300);
        Assert.Equal(new Vector2(580, 280), _box.Size);
        _outer.Size = new Vector2(600, 300);
        Assert.Equal(1, resized);

        _box.At(Vector2.Zero, Vector2.Zero, new Vector2(10));
        _box.Object.LocalPosition += new Vector2(30, 0);
        Assert.Equal(new Vector2(30, 0), _box.AnchoredPosition);
        _outer.Size = new Vector2(400, 200);
        Assert.Equal(new Vector2(-170, -100), _box.Object.LocalPosition);
    });

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_place_between_the_anchors() => _stage.Host.Run(() =>
    {
        _box.At(Vector2.Zero, new Vector2(10), new Vector2(20));
        var canvas = _outer.Object.Parent!;
        var before = _box.Object.Position;
        _box.Object.SetParent(canvas, keepWorldPlace: true);
        Assert.Equal(before, _box.Object.Position);
        Assert.Equal(new Vector2(20), _box.Size);
        _box.AnchoredPosition = new Vector2(10);
        _box.Object.SetParent(_outer.Object, keepWorldPlace: false);
        Assert.Equal(new Vector2(-190, -90), _box.Object.LocalPosition);
    });

    [Fact]
    public void The_safe_area_is_followed_when_it_changes() => _stage.Host.Run(() =>
    {
        var safe = new SceneObject("safe", _outer.Object.Parent).Add<SafeAreaBox>().Get<Box>()!;
        Assert.Equal(new Vector2(1080, 1920), safe.Size);
        Screen.Info.Resize(new Vector2(540, 1200), new Rect(0, 50, 540, 1100));
        Assert.Equal(new Vector2(1080, 2200), safe.Size);
        Assert.Equal(new Vector2(270, 600), Vector2.Round(safe.Object.Position));
    });
}

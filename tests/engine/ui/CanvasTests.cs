using System.Numerics;

namespace Tests.EngineLayer;

public sealed class CanvasTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(540, 960, 1080, 1920)]
    [InlineData(1080, 2400, 1080, 2400)]
    [InlineData(1600, 1200, 2560, 1920)]
    public void A_screen_canvas_holds_the_whole_design_on_every_screen(int width, int height, float canvasWidth, float canvasHeight)
    {
        var canvas = _stage.Canvas();
        var square = _stage.Square(canvas.Object, Stage.Red);
        _stage.Host.Run(() =>
        {
            square.Box.At(Vector2.One, Vector2.Zero, new Vector2(100));
            Screen.Info.Resize(new Vector2(width, height));
            Assert.Equal(new Vector2(canvasWidth, canvasHeight), canvas.Box.Size);
            Assert.Equal(new Vector2(width, height), square.Object.LocalToWorld(new Vector2(square.Box.LocalRect.Right, square.Box.LocalRect.Top)));
        });
        Stage.AssertLike(Stage.Red, _stage.Look(new Vector2(width - 2, height - 2))[0]);
    }

    [Fact]
    public void A_canvas_in_the_world_moves_with_it()
    {
        var camera = _stage.Camera();
        var canvas = _stage.Canvas();
        _stage.Host.Run(() => canvas.Space = CanvasSpace.World);
        _stage.Square(canvas.Object, Stage.Red, 100);
        var middle = new Vector2(540, 960);
        Assert.Equal([Stage.Red, Color.Black], _stage.Look(middle + new Vector2(48, 0), middle + new Vector2(52, 0)));
        _stage.Host.Run(() => camera.Object.Position = new Vector2(0, 1));
        Assert.Equal([Color.Black, Stage.Red], _stage.Look(middle, middle - new Vector2(0, 192)));
    }

    [Fact]
    public void A_nested_canvas_follows_the_tree_until_it_sets_its_own_layer_and_order()
    {
        var canvas = _stage.Canvas();
        var lifted = _stage.Square(canvas.Object, Stage.Red);
        var blocker = _stage.Square(canvas.Object, Stage.Blue, 500);
        var nested = _stage.Host.Run(() =>
        {
            var nested = lifted.Object.Add<Canvas>();
            (nested.SortingLayer, nested.SortingOrder) = (SortingLayers.Blocker, 5);
            return nested;
        });
        Stage.AssertLike(Stage.Blue, _stage.LookAtMiddle());
        _stage.Host.Run(() => nested.OverrideSorting = true);
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        Assert.True(blocker.IsEnabled);
    }

    [Fact]
    public void A_canvas_is_drawn_by_the_camera_that_it_names_and_that_can_change()
    {
        var (far, near) = (_stage.Camera(), _stage.Camera());
        var (first, second) = (_stage.Canvas(), _stage.Canvas());
        _stage.Square(first.Object, Stage.Red);
        _stage.Square(second.Object, Stage.Blue);
        _stage.Host.Run(() => (far.CameraDepth, near.CameraDepth, first.Camera, second.Camera) = (0, 1, near, far));
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        _stage.Host.Run(() => (first.Camera, second.Camera) = (far, near));
        Stage.AssertLike(Stage.Blue, _stage.LookAtMiddle());
        _stage.Host.Run(() => first.Camera = null);
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
    }
}

using System.Numerics;

namespace Tests.EngineLayer;

public sealed class GraphicTests : IDisposable
{
    private static readonly Vector2 Center = new(540, 960);

    private readonly Stage _stage = new();
    private readonly Canvas _canvas;

    public GraphicTests() => _canvas = _stage.Canvas();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void What_lies_in_a_group_fades_as_one_picture_unless_a_group_ignores_its_parents()
    {
        var group = _stage.Host.Run(() => new SceneObject("group", _canvas.Object).Add<CanvasGroup>());
        _stage.Square(group.Object, Stage.Blue, 300);
        var front = _stage.Square(group.Object, Stage.Red);
        _stage.Host.Run(() => group.Alpha = 0.5f);
        // Nothing of the blue square shines through the red one.
        Assert.Equal([new Color(0.5f, 0, 0), new Color(0, 0, 0.5f)], Seen(Center, Center + new Vector2(130, 0)));
        var own = _stage.Host.Run(() => front.Object.Add<CanvasGroup>());
        _stage.Host.Run(() => own.IgnoresParents = true);
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        _stage.Host.Run(() => (group.Alpha, own.IgnoresParents) = (0, false));
        Stage.AssertLike(Color.Black, _stage.LookAtMiddle());
    }

    [Fact]
    public void An_image_without_a_sprite_draws_nothing_and_one_that_keeps_its_aspect_stands_in_the_middle()
    {
        var image = _stage.Square(_canvas.Object, Color.White);
        _stage.Host.Run(() => (image.Sprite, image.KeepAspect) = (Stage.TwoHalves(Stage.Red, Stage.Green), true));
        _stage.Host.Run(() => image.Box.Size = new Vector2(400, 100));
        Assert.Equal([Color.Black, Stage.Red, Stage.Green], Seen(Center - new Vector2(60, 0), Center - new Vector2(30, 0), Center + new Vector2(30, 0)));
        _stage.Host.Run(() => image.Sprite = null);
        Stage.AssertLike(Color.Black, _stage.LookAtMiddle());
    }

    [Fact]
    public void Slice_margins_keep_their_size_when_the_picture_is_stretched()
    {
        var halves = Stage.TwoHalves(Stage.Red, Stage.Green);
        var image = _stage.Square(_canvas.Object, Color.White, 400);
        _stage.Host.Run(() => image.Sprite = new Sprite("frame", halves.Size)
        {
            Page = halves.Page,
            Source = halves.Source,
            Slices = new SliceMargins(30, 10, 34, 10),
        });
        // The red half is 32 wide: 30 of it are the margin, 2 are stretched together with nothing green.
        Assert.Equal([Stage.Red, Stage.Green], Seen(Center - new Vector2(180, 0), Center + new Vector2(168, 0)));
        _stage.Host.Run(() => image.Sprite = halves);
        Assert.Equal([Stage.Red, Stage.Red], Seen(Center - new Vector2(180, 0), Center - new Vector2(10, 0)));
    }

    [Theory]
    [InlineData(FillKind.Horizontal, false, 0.25f, "left")]
    [InlineData(FillKind.Horizontal, true, 0.25f, "right")]
    [InlineData(FillKind.Vertical, false, 0.25f, "bottom")]
    [InlineData(FillKind.Vertical, true, 0.25f, "top")]
    [InlineData(FillKind.Radial, false, 0.5f, "right")]
    [InlineData(FillKind.Radial, true, 0.5f, "left")]
    public void A_filled_image_shows_its_share_from_one_side(FillKind kind, bool fromEnd, float amount, string shown)
    {
        var image = _stage.Square(_canvas.Object, Stage.Red);
        _stage.Host.Run(() => (image.Fill, image.FillFromEnd, image.FillAmount) = (kind, fromEnd, amount));
        var (names, sides) = (new[] { "left", "right", "bottom", "top" }, new Vector2[] { new(-90, 0), new(90, 0), new(0, -90), new(0, 90) });
        if (kind == FillKind.Radial)
            (names, sides) = (names[..2], sides[..2]);
        var seen = Seen([.. sides.Select(side => Center + side)]);
        Assert.Equal(names.Select(name => name == shown ? Stage.Red : Color.Black), seen);
    }

    [Fact]
    public void A_rectangular_mask_and_the_shape_of_a_picture_cut_what_lies_below_them()
    {
        var mask = _stage.Host.Run(() => new SceneObject("mask", _canvas.Object).Add<Box>().At(Stage.Middle, Vector2.Zero, new Vector2(100)));
        _stage.Square(mask.Object, Stage.Red, 400);
        var cut = _stage.Host.Run(() => mask.Object.Add<RectMask>());
        var (inside, outside, left) = (Center + new Vector2(40, 0), Center + new Vector2(60, 0), Center - new Vector2(40, 0));
        Assert.Equal([Stage.Red, Color.Black], Seen(inside, outside));
        _stage.Host.Run(() =>
        {
            cut.Destroy();
            mask.Object.Add<SpriteMask>().Sprite = HalfSolid();
        });
        Assert.Equal([Stage.Red, Color.Black, Color.Black], Seen(left, inside, outside));
    }

    [Fact]
    public void A_mask_that_is_turned_needs_no_more_pixels_of_its_page()
    {
        var read = new System.Collections.Concurrent.ConcurrentQueue<string>();
        using var pixels = SkiaSharp.SKImage.Create(new SkiaSharp.SKImageInfo(32, 32));
        var page = new AtlasPage("page", file =>
        {
            read.Enqueue(file);
            return pixels.Encode().ToArray();
        });
        var mask = _stage.Host.Run(() => new SceneObject("mask", _canvas.Object).Add<Box>().At(Stage.Middle, Vector2.Zero, new Vector2(32)));
        _stage.Square(mask.Object, Stage.Red);
        _stage.Host.Run(() =>
        {
            mask.Object.LocalRotation = 45;
            mask.Object.Add<SpriteMask>().Sprite = new Sprite("large", new Vector2(64)) { Page = page, Source = new SkiaSharp.SKRectI(0, 0, 64, 64) };
        });
        _stage.LookAtMiddle();
        Assert.Equal([AtlasPage.FileOf("page", 1)], read);
    }

    [Fact]
    public void Particles_fly_in_the_world_and_on_a_canvas_until_they_are_stopped()
    {
        var effect = _stage.Host.Run(() => new SceneObject("burst", _canvas.Object).Add<Particles>());
        _stage.Host.Run(() =>
        {
            (effect.Sprite, effect.StartColor, effect.ColorOverLife) = (Shapes.Solid, Stage.Red, Gradient.Of(Color.White));
            (effect.Rate, effect.Burst, effect.Loops, effect.Lifetime) = (0, 3, false, 1);
            (effect.Direction, effect.StartSpeed, effect.StartSize, effect.PlaysAtOnce) = (0, 100, 50, false);
            effect.StopAndClear();
        });
        _stage.Host.Step(0.1);
        Assert.Equal(0, effect.Count);
        _stage.Host.Run(effect.Play);
        _stage.Host.Step(0.1);
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        _stage.Host.Run(() => effect.Speed = 2);
        _stage.Host.Step(0.4);
        Assert.Equal(3, effect.Count);
        Assert.Equal([Color.Black, Stage.Red], Seen(Center, Center + new Vector2(80, 0)));
        _stage.Host.Step(0.2);
        Assert.Equal((0, false), (effect.Count, effect.IsPlaying));
    }

    [Fact]
    public void A_trail_is_left_behind_and_fades()
    {
        _stage.Camera();
        var trail = _stage.Root("comet");
        _stage.Host.Run(() => trail.Add<Trail>().Gradient = Gradient.Of(Stage.Green));
        _stage.Host.Step(0.1);
        _stage.Host.Run(() => trail.Position = new Vector2(1, 0));
        _stage.Host.Step(0.1);
        Stage.AssertLike(Stage.Green, Seen(Center + new Vector2(100, 0))[0]);
        _stage.Host.Step(0.5);
        Stage.AssertLike(Color.Black, Seen(Center + new Vector2(100, 0))[0]);
    }

    private Color[] Seen(params Vector2[] points) => [.. _stage.Look(points).Select(c => new Color(Round(c.R), Round(c.G), Round(c.B)))];

    private static float Round(float channel) => MathF.Round(channel * 20) / 20;

    /// <summary>A picture whose right half is clear.</summary>
    private static Sprite HalfSolid()
    {
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(64, 64));
        surface.Canvas.ClipRect(new SkiaSharp.SKRect(0, 0, 32, 64));
        surface.Canvas.Clear(SkiaSharp.SKColors.White);
        return new Sprite("half", surface.Snapshot());
    }
}

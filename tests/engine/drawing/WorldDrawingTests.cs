/*
 * Checks how cameras place, sort and layer what lies in the world, and when a change is presented
 * at all. Each test fills a fresh Stage, whose camera shows 10 units over 1920 pixels, so one unit
 * is 192 pixels. Blocks lie over each other at the world's middle unless moved, so the colour in
 * the middle of the screen tells which one is in front.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public sealed class WorldDrawingTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_picture_as_wide_as_the_design_fills_the_width_that_the_camera_shows()
    {
        var camera = _stage.Camera();
        var block = _stage.Block(Stage.Red);
        _stage.Host.Run(() => block.Object.LocalScale = new Vector2(1080 / Shapes.Solid.Size.X, 1));
        var seen = _stage.Look(new Vector2(1, 960), new Vector2(1078, 960));
        Assert.All(seen, color => Stage.AssertLike(Stage.Red, color));
        _stage.Host.Run(() =>
        {
            // One unit to the right is 192 pixels, 540 + 192 = 732. One unit up is a tenth of the
            // ten units shown, so the viewport place goes from 0.5 to 0.6.
            Assert.Equal(new Vector2(540 + 192, 960), camera.WorldToScreen(Vector2.UnitX));
            Assert.Equal(new Vector2(0.5f, 0.6f), camera.WorldToViewport(new Vector2(0, 1)));
            Assert.Equal(1, camera.ScreenToWorld(new Vector2(540, 960 + 192)).Y, 0.001f);
            Assert.Equal(1080 / 192f, block.Bounds.Width, 0.001f);
        });
    }

    [Theory]
    [InlineData("sorting layer", "layer before order")]
    [InlineData("order", "order before depth")]
    [InlineData("depth", "depth before the place in the tree")]
    [InlineData("tree", "later in the tree")]
    public void What_lies_in_front_is_decided_by(string difference, string _)
    {
        _stage.Camera();
        // Each difference must win over all that come after it.
        var front = difference == "tree" ? null : _stage.Block(Stage.Red);
        // Except in the tree case the front block is made before this one, so the tree alone would
        // favour blue and the tested difference has to overcome it.
        var back = _stage.Block(Stage.Blue);
        front ??= _stage.Block(Stage.Red);
        _stage.Host.Run(() =>
        {
            // An order of -5 would lose by itself, so a win shows that the layer is compared
            // first; in the next case depth 9 would lose likewise, as the smaller depth lies in
            // front.
            if (difference == "sorting layer")
                (front.SortingLayer, front.SortingOrder) = (SortingLayers.Foreground, -5);
            if (difference == "order")
                (front.SortingOrder, front.Object.LocalDepth) = (1, 9);
            if (difference == "depth")
                front.Object.LocalDepth = -1;
        });
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        _stage.Host.Run(() => back.Object.Destroy());
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
    }

    [Fact]
    public void A_sorting_group_is_sorted_among_the_others_as_one_thing()
    {
        _stage.Camera();
        var figure = _stage.Root("figure");
        _stage.Host.Run(() => figure.Add<SortingGroup>());
        var inside = _stage.Block(Stage.Green, figure);
        var outside = _stage.Block(Stage.Red);
        // The 100 counts only inside the figure; outside it the group's own order meets the red
        // block's 1, so red wins until the group is given 2.
        _stage.Host.Run(() => (inside.SortingOrder, outside.SortingOrder) = (100, 1));
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        _stage.Host.Run(() => figure.Get<SortingGroup>()!.SortingOrder = 2);
        Stage.AssertLike(Stage.Green, _stage.LookAtMiddle());
    }

    [Fact]
    public void On_a_canvas_a_sorting_group_sorts_what_it_holds_and_keeps_its_place_in_the_tree()
    {
        var canvas = _stage.Canvas().Object;
        var group = _stage.Host.Run(() => new SceneObject("group", canvas).Add<SortingGroup>().Object);
        var first = _stage.Block(Stage.Green, group);
        _stage.Block(Stage.Red, group);
        // Order 1 lifts green over red, which is later in the tree, but only within the group: the
        // blue square added to the canvas afterwards still covers both.
        _stage.Host.Run(() => first.SortingOrder = 1);
        Stage.AssertLike(Stage.Green, _stage.LookAtMiddle());
        _stage.Square(canvas, Stage.Blue);
        Stage.AssertLike(Stage.Blue, _stage.LookAtMiddle());
    }

    [Fact]
    public void A_second_camera_shows_its_own_layer_through_full_screen_passes()
    {
        var world = _stage.Camera();
        var story = _stage.Camera();
        var tower = _stage.Block(Stage.Blue);
        var set = _stage.Root("set");
        _stage.Block(Stage.Red, set);
        var grading = new Material(Shaders.Grading);
        _stage.Host.Run(() =>
        {
            set.Add<DrawLayer>().Layer = DrawLayers.Story;
            (world.Shows, story.Shows, story.CameraDepth) = (DrawLayers.World, DrawLayers.Story, 1);
            story.Passes.Add(grading);
            // The table turns red (1, 0, 0) into green (0, 1, 0). It would turn blue into red, so
            // the blue seen later shows that the world camera's picture is not graded.
            grading.Set("_ColorGradingLUT", ColorTable.Make("swap", color => new Color(color.B, color.R, color.G)));
        });
        Stage.AssertLike(Stage.Red, _stage.LookAtMiddle());
        grading.Set("_LUTControl", 1);
        Stage.AssertLike(Stage.Green, _stage.LookAtMiddle());
        _stage.Host.Run(() => story.IsEnabled = false);
        Stage.AssertLike(Stage.Blue, _stage.LookAtMiddle());
        // The camera shows 2.8125 units to either side, so at 5 the tower is out of sight, and
        // black shows that the world camera leaves out the red block.
        _stage.Host.Run(() => tower.Object.Position = new Vector2(5, 0));
        Stage.AssertLike(Color.Black, _stage.LookAtMiddle());
    }

    [Fact]
    public void A_sprite_without_pixels_is_drawn_as_a_placeholder_and_light_adds_to_what_lies_behind()
    {
        _stage.Camera();
        var block = _stage.Block(Stage.Red);
        var light = _stage.Block(Stage.Blue);
        _stage.Host.Run(() => light.IsLight = true);
        Stage.AssertLike(new Color(1, 0, 1), _stage.LookAtMiddle());
        _stage.Host.Run(() =>
        {
            light.IsEnabled = false;
            (block.Sprite, block.Color) = (new Sprite("lost", new Vector2(100)), Color.White);
            block.Object.Position = new Vector2(0.1f, 0.1f);
        });
        Assert.NotEqual(Color.Black, _stage.LookAtMiddle());
    }

    [Fact]
    public void What_a_full_screen_picture_hides_is_not_drawn_and_its_moves_draw_nothing()
    {
        _stage.Camera();
        var block = _stage.Block(Stage.Red);
        var cover = _stage.Square(_stage.Canvas().Object, Stage.Blue);
        var target = new MemoryTarget(1080, 1920);
        _stage.Host.Run(() => _stage.Host.Part<Renderer>().Target = target);
        // The tuple is evaluated from left to right: the block moves while the cover is only 200
        // wide, and then the cover fills the screen.
        Assert.Equal((1, 1), (Drawn(() => block.Object.Position += Vector2.UnitX), Drawn(() => cover.Box.Fill())));
        Assert.Equal(0, Drawn(() => block.Object.Position -= Vector2.UnitX));
        Assert.Equal(1, Drawn(() => cover.Alpha = 0.5f));
        // The red in the mix shows that the block is back in the middle: its hidden move presented
        // nothing but was not lost.
        Stage.AssertLike(new Color(0.5f, 0, 0.5f), _stage.LookAtMiddle());

        // The step before the change presents what is still pending, so the difference counts only
        // the change's own picture.
        int Drawn(Action change)
        {
            _stage.Host.Step(0);
            var before = target.Presented;
            _stage.Host.Run(change);
            _stage.Host.Step(0);
            return target.Presented - before;
        }
    }
}

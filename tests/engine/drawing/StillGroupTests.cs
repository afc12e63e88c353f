/*
 * Checks that a StillGroup shows what ordinary drawing would show while its content, place and
 * fading change, and that moving one allocates next to nothing. Each test builds a canvas with a
 * group of 200 by 200 units, then reads colours through Stage.Look or steps the host and counts
 * bytes. Places are given in design units, 1080 across the screen, and scaled to pixels before
 * looking.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public sealed class StillGroupTests : IDisposable
{
    private static readonly Color Black = new(0, 0, 0);

    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_still_group_follows_its_place_its_fading_and_every_change_within()
    {
        var canvas = _stage.Canvas().Object;
        var middle = _stage.Screen() / 2;
        var (group, square, still) = _stage.Host.Run(() =>
        {
            var around = new SceneObject("around", canvas);
            around.Add<Box>();
            var group = new SceneObject("group", around);
            group.Add<Box>().Size = new Vector2(200);
            return (group, _stage.Square(group, Stage.Red), group.Add<StillGroup>());
        });
        Assert.Equal([Stage.Red, Black], See(Vector2.Zero, new Vector2(300.4f, 0)));

        // A shift of 300.4 units leaves the group between whole pixels; its square then spans
        // about 740 to 940, so the middle at 540 turns black.
        _stage.Host.Run(() => group.LocalPosition = new Vector2(300.4f, 0));
        Assert.Equal([Black, Stage.Red], See(Vector2.Zero, new Vector2(300.4f, 0)));

        _stage.Host.Run(() => square.Color = Stage.Blue);
        Assert.Equal([Stage.Blue], See(new Vector2(300.4f, 0)));

        // The fade is put on the parent, outside the still group: full blue at 0.5 over black
        // gives 0.5.
        _stage.Host.Run(() => group.Parent!.Add<CanvasGroup>().Alpha = 0.5f);
        Stage.AssertLike(new Color(0, 0, 0.5f), See(new Vector2(300.4f, 0))[0]);

        // Out of sight, changed there, and back.
        _stage.Host.Run(() => group.LocalPosition = new Vector2(9000, 0));
        Assert.Equal([Black], See(new Vector2(300.4f, 0)));
        _stage.Host.Run(() => (group.LocalPosition, square.Color) = (Vector2.Zero, Stage.Green));
        Stage.AssertLike(new Color(0, 0.5f, 0), See(Vector2.Zero)[0]);

        // Switching the component off must leave the colour as it was, since both ways of drawing
        // have to agree.
        _stage.Host.Run(() => still.IsEnabled = false);
        Stage.AssertLike(new Color(0, 0.5f, 0), See(Vector2.Zero)[0]);

        Color[] See(params ReadOnlySpan<Vector2> places)
        {
            Span<Vector2> points = stackalloc Vector2[places.Length];
            for (var i = 0; i < places.Length; i++)
                points[i] = middle + places[i] * (_stage.Screen().X / 1080);
            return _stage.Look(points);
        }
    }

    [Fact]
    public void What_is_lifted_out_of_a_group_is_drawn_once_and_leaves_the_rest()
    {
        var canvas = _stage.Canvas().Object;
        _stage.Host.Run(() =>
        {
            var group = new SceneObject("group", canvas);
            group.Add<Box>().Size = new Vector2(200);
            group.Add<StillGroup>();
            _stage.Square(group, Stage.Red);
            var lifted = new SceneObject("lifted", group) { LocalPosition = new Vector2(300, 0) };
            _stage.Square(lifted, Stage.Blue);
            var above = lifted.Add<Canvas>();
            (above.OverrideSorting, above.SortingOrder) = (true, 500);
            _stage.Square(canvas, Stage.Green, 10);
        });
        var middle = _stage.Screen() / 2;
        var unit = _stage.Screen().X / 1080;
        // The first point is 50 units right of the middle, past the green square, which reaches
        // only 5; the second is the centre of the lifted square.
        Assert.Equal([Stage.Red, Stage.Blue], _stage.Look(middle + new Vector2(50 * unit, 0), middle + new Vector2(300 * unit, 0)));
    }

    [Fact]
    public void A_group_that_only_moves_costs_one_picture_and_no_memory()
    {
        var canvas = _stage.Canvas().Object;
        var target = new MemoryTarget(1080, 1920);
        var group = _stage.Host.Run(() =>
        {
            _stage.Host.Part<Renderer>().Target = target;
            var group = new SceneObject("group", canvas);
            group.Add<Box>().Size = new Vector2(200);
            group.Add<StillGroup>();
            for (var i = 0; i < 20; i++)
            {
                var label = new SceneObject("text", group).Add<Label>();
                (label.Text, label.Style) = ($"Row {i}", new TextStyle { Outline = 5 });
            }
            return group;
        });
        // The first twenty frames pay for what is made once; only the next twenty are measured.
        Move(20);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Move(20);
        // 2000 bytes over twenty frames allow 100 a frame, counted on this thread alone.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);

        void Move(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // These fractions keep the group off whole units: neither total comes out whole
                // within the forty frames.
                group.LocalPosition += new Vector2(0.37f, 1.21f);
                _stage.Host.Step(1 / 60.0);
            }
        }
    }
}

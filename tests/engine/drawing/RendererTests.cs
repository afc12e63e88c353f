/*
 * Checks when the renderer presents a picture and that steady drawing allocates no memory. The
 * first two tests share one host with the sample scene, which Fixture starts once and advances by
 * two steps; the other two build a small Stage of their own. Host.Step drives the frames,
 * MemoryTarget counts the pictures presented, and Allocated.By measures the steps given to it.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public sealed class RendererTests(RendererTests.Fixture sample) : IClassFixture<RendererTests.Fixture>
{
    private readonly GameHost _host = sample.Host;

    [Fact]
    public void The_sample_scene_shows_its_figures_rows_and_buttons_without_complaint() => _host.Run(() =>
    {
        Assert.Empty(sample.Complaints);
        Assert.Equal(30, _host.Scenes.FindAll<Skeleton>().Count);
        Assert.Equal(200, _host.Scenes.Find<ScrollView>()!.Content!.Object.Children.Count);
        Assert.NotEqual(0, _host.Part<Renderer>().PicturesDrawn);
    });

    [Fact]
    public void A_picture_in_which_nothing_changed_is_not_drawn_again_and_costs_no_memory()
    {
        // Time stands still: no figure moves.
        for (var i = 0; i < 40; i++)
            _host.Step(0);
        // The forty steps before let pending work settle, so this count is the base: twenty idle
        // steps add 0, the moved slider adds 1, and Redraw adds 1 more although nothing changed.
        var drawn = sample.Target.Presented;
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 20; i++)
                _host.Step(0);
        }));
        Assert.Equal(drawn, sample.Target.Presented);

        _host.Run(() => _host.Scenes.Find<Slider>()!.Value = 0.1f);
        _host.Step(0);
        Assert.Equal(drawn + 1, sample.Target.Presented);
        _host.Run(() => _host.Part<Renderer>().Redraw());
        _host.Step(0);
        Assert.Equal(drawn + 2, sample.Target.Presented);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pictures_that_move_and_fade_together_cost_no_memory(bool throughShader)
    {
        using var stage = new Stage();
        var target = new MemoryTarget(54, 96);
        var group = stage.Host.Run(() =>
        {
            stage.Host.Part<Renderer>().Target = target;
            Screen.Info.Resize(new Vector2(54, 96));
            return stage.Canvas().Object.Add<CanvasGroup>();
        });
        stage.Square(group.Object, Stage.Red);
        var moved = stage.Square(group.Object, Stage.Blue);
        stage.Host.Run(() =>
        {
            group.Alpha = 0.5f;
            moved.Material = new Material(Shaders.Dissolve);
            moved.Material.Set("_Cutoff", throughShader ? 0.3f : 0);
            // At 0.02 seconds a step the square turns by 7.2 degrees, so every step has something
            // new to present.
            moved.Object.RotateBy(360, 1).Eased(Ease.Linear).Looped(-1);
        });

        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 10; i++)
                stage.Host.Step(0.02);
        }));
        // The action holds ten steps, so 50 pictures fit five runs of it by Allocated.By with one
        // picture a step.
        Assert.Equal(50, target.Presented);
    }

    [Fact]
    public void Sparks_that_come_and_go_among_groups_cost_no_memory()
    {
        using var stage = new Stage();
        var canvas = stage.Canvas().Object;
        var spark = stage.Square(canvas, Stage.Red).Object;
        for (var i = 0; i < 5; i++)
            stage.Square(canvas, Stage.Blue);
        stage.Host.Run(() =>
        {
            stage.Host.Part<Renderer>().Target = new MemoryTarget(54, 96);
            Screen.Info.Resize(new Vector2(54, 96));
            // Adding components leaves the list of children as it is while it is walked; the spark
            // is among them and gets a group too.
            foreach (var square in canvas.Children)
                square.Add<CanvasGroup>();
            spark.Add<Canvas>();
            // The spark flips once a step, so the two measured steps hold one coming and one
            // going.
            stage.Host.During(FrameStage.Update, () => spark.Active = !spark.Active);
        });

        Assert.Equal(0, Allocated.By(() =>
        {
            stage.Host.Step(0);
            stage.Host.Step(0);
        }));
    }

    public sealed class Fixture : IDisposable
    {
        public Fixture()
        {
            // Listening starts before the scene does, so that complaints raised while it starts
            // are kept too.
            Host.Logged += entry =>
            {
                if (entry.Level != LogLevel.Info)
                    Complaints.Add(entry);
            };
            Host.Run(() =>
            {
                Host.Part<Renderer>().Target = Target;
                Screen.Info.Resize(new Vector2(540, 960));
            });
            SampleScene.Start(Host);
            Host.Step(0.02);
            Host.Step(0.02);
        }

        internal GameHost Host { get; } = new();

        internal MemoryTarget Target { get; } = new(540, 960);

        internal List<LogEntry> Complaints { get; } = [];

        public void Dispose() => Host.Dispose();
    }
}

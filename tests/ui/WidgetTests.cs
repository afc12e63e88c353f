/*
 * Drives the UI widgets on a real UiStage, without mocks. Each test builds its objects under the
 * stage's canvas, mostly through Add, acts on them inside _stage.Run and checks state, layout or
 * log. Tests that depend on time move it with _stage.Step and hold it with TimeScale.Pause, so
 * their results rest on exact steps and not on the clock of the machine.
 */
using System.Numerics;
using Marrowby.UI;

namespace Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and each InlineData row, so no stage,
    /// log or canvas is shared between them; Dispose ends the stage afterwards.
    /// </summary>
    private readonly UiStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(10, 0, 1)]
    [InlineData(10, 4, 7 / 12f)]
    [InlineData(10, 9, 0)]
    [InlineData(4, 3, 1)]
    [InlineData(2, 1, 1)]
    public void A_list_brings_a_row_into_its_middle_as_far_as_it_can_and_a_short_one_stays_at_the_top(int rows, int wanted, float position) => _stage.Run(() =>
    {
        // The view is 400 high and rows are 100 high without gaps. Ten rows make 1000, which
        // leaves 600 to scroll. The middle of row 4 lies at 450 and should come to 200, so the
        // list scrolls 250 of 600: 1 - 250/600 = 7/12. Row 0 would need -150 and row 9 would need
        // 750, so they stop at the ends, 1 and 0. Four rows fill the view exactly and stay at 1.
        var list = _stage.Canvas.Object.AddList(spacing: 0, padding: 0).Place(0, 0, 400, 400);
        for (var i = 0; i < rows; i++)
            list.Content!.Object.AddPicture().Sized(400, 100);
        // The layout is built before measuring, since the expected position depends on where the
        // rows lie.
        list.Rebuild();
        var row = list.Content!.Object.Children[wanted].Get<Box>()!;
        Assert.Equal(position, ScrollRectUtilities.ScrollToRectVertical(list, row, 0.5f, 1), 0.001f);
    });

    [Fact]
    public void A_tooltip_closes_when_any_other_opens() => _stage.Run(() =>
    {
        // Neither tooltip joins a ToggleGroup here, so the closing has to come from the tooltips
        // themselves.
        var (first, second) = (Add<Tooltip>("first"), Add<Tooltip>("second"));
        first.Toggle();
        second.Toggle();
        Assert.Equal((ToggleState.Off, ToggleState.On), (first.State, second.State));
    });

    [Fact]
    public void Of_a_group_of_tooltips_one_is_open_and_closes_by_itself_in_game_time() => _stage.Run(() =>
    {
        var (first, second) = (Add<Tooltip>("first"), Add<Tooltip>("second"));
        var group = new ToggleGroup();
        group.Add(first);
        // Added twice on purpose: the list of changes below still expects each change of the first
        // tooltip once.
        group.Add(first);
        group.Add(second);
        var changes = new List<string>();
        first.onToggled += (_, state) => changes.Add($"first {state}");
        second.onToggled += (_, state) => changes.Add($"second {state}");

        first.Toggle();
        second.Toggle();
        // The order matters too: the open tooltip reports Off before the new one reports On.
        Assert.Equal(["first On", "first Off", "second On"], changes);
        TimeScale.Pause(this);
        // A step of 3 is longer than a tooltip stays open, yet it must not count while the time is
        // paused.
        _stage.Step(3);
        Assert.Equal(ToggleState.On, second.State);
        TimeScale.Release(this);
        // With the pause left out, 1.9 is still too early and 1.9 + 0.2 = 2.1 is late enough,
        // which puts the closing near 2.
        _stage.Step(1.9);
        Assert.Equal(ToggleState.On, second.State);
        _stage.Step(0.2);
        Assert.Equal(ToggleState.Off, second.State);
        // Closing by itself must raise onToggled just as a click does.
        Assert.Equal("second Off", changes[^1]);
    });

    [Fact]
    public void A_pool_gives_its_objects_out_and_takes_them_back() => _stage.Run(() =>
    {
        var pool = Add<PoolerController>("pool");
        pool.model = pool.Object.Add<PoolerModel>();
        // The icon starts inactive and is queued by hand, so the pool holds exactly one object and
        // the second request must find it empty.
        var icon = new SceneObject("icon", pool.Object) { Active = false };
        pool.model.ObjectPool.Enqueue(icon);
        Assert.Same(icon, pool.SpawnObjectFromPool());
        Assert.True(icon.Active);
        Assert.Null(pool.SpawnObjectFromPool());
        // An empty pool answers null and logs one error that ends with the name of the pool's
        // object; Assert.Single also fails if anything else was logged.
        Assert.Equal("Error: SpawnObjectFromPool called for pool that has no more items pooled: pool", Assert.Single(_stage.Log));
        pool.ReturnAllToPool();
        Assert.False(icon.Active);
        Assert.Single(pool.model.ObjectPool);
        Assert.Empty(pool.GetSpawnedObjects());
    });

    [Fact]
    public void Boxes_keep_clear_of_notches_and_goals_share_the_width()
    {
        // The widgets are built before the screen changes, so the test covers their answer to a
        // change and not just their first layout.
        var box = _stage.Host.Run(() =>
        {
            Add<DetectSafeAreaChange>("detect");
            var safe = Add<ResizeForSafeArea>("safe");
            var area = safe.Object.Add<Box>().Fill();
            var goals = new SceneObject("goals", safe.Object);
            // The fields are set before Add attaches the view, so it never runs without its parent
            // and layout element.
            var view = new ResizeGoalViewForSafeArea { parentTransform = area, goalLayoutElement = goals.Add<LayoutElement>() };
            goals.Add(view);
            return area;
        });
        _stage.Run(() => Screen.Info.Resize(new Vector2(1080, 2400), new Rect(0, 100, 1080, 2200)));
        // The safe area runs from 100 to 2300 of 2400: 100/2400 = 0.0417 and 2300/2400 = 0.9583.
        Assert.Equal(0.0417f, box.AnchorMin.Y, 0.0001f);
        Assert.Equal(0.9583f, box.AnchorMax.Y, 0.0001f);
        Assert.Equal(1080 / 3f - 12, box.Object.Child("goals")!.Get<LayoutElement>()!.PreferredWidth);
    }

    [Fact]
    public void A_pattern_drifts_while_time_runs() => _stage.Run(() =>
    {
        var image = Add<Image>("pattern");
        image.Sprite = new Sprite("dots", new Vector2(40, 20));
        image.Object.Add(new UIScrollingSprite(image, 0.5f, 0));
        _stage.Step(0.5);
        // Half a unit of time at speed 0.5 covers a quarter of the tile, and a quarter of its
        // width of 40 is 10, against the direction of the speed.
        Assert.Equal(new Vector2(-10, 0), image.TileOffset);
        TimeScale.Pause(this);
        _stage.Step(0.5);
        Assert.Equal(new Vector2(-10, 0), image.TileOffset);
    });

    private T Add<T>(string name) where T : Component, new() => new SceneObject(name, _stage.Canvas.Object).Add<T>();
}

/*
 * Exercises loading scenes by name: waking in stages, replacing, loading beside another, unloading
 * and failing. The constructor registers "tower" and "battle", whose builders put a Listener on an
 * object and an Early on its child, and "broken", whose builder throws. The Listeners and Early
 * write to one shared _heard, so the order of hooks can be compared across objects. Load starts a
 * load and steps the two frames it needs.
 */
namespace Tests.EngineLayer;

public class SceneLoadTests
{
    private readonly GameHost _host = new();
    private readonly List<string> _heard = [];

    public SceneLoadTests()
    {
        foreach (var name in new[] { "tower", "battle" })
        {
            _host.Scenes.Register(name, scene =>
            {
                scene.Add(name).Add(new Listener { Heard = _heard, Name = name });
                // The child is added last, yet its Created must come first, because Early carries
                // a CreateOrder of -1.
                new SceneObject("late", scene.Roots[0]).Add(new Early(_heard));
            });
        }
        _host.Scenes.Register("broken", _ => throw new InvalidOperationException("No such lamp."));
    }

    [Fact]
    public void A_scene_wakes_stage_by_stage_over_more_than_one_frame()
    {
        var load = _host.Run(() => _host.Scenes.Load("tower"));
        Assert.False(load.IsDone);
        _host.Step(0.1);
        Assert.Equal((0.5f, false), (load.Progress, load.IsDone));
        _host.Step(0.1);
        Assert.Equal((1, true), (load.Progress, load.IsDone));
        Assert.Same(_host.Scenes.Active, load.Scene);
        // The hooks of a frame appear once each: when the load is done, the scene has taken part
        // in a single frame.
        Assert.Equal(["early created", "tower created", "tower enabled", "tower started", "tower update", "tower late"], _heard);
    }

    [Fact]
    public void A_new_scene_replaces_all_but_the_kept_objects()
    {
        Load("tower");
        _host.Run(() =>
        {
            _host.Scenes.Kept.Add("kept").Add(new Listener { Heard = _heard, Name = "kept" });
            _host.Scenes.Active.Add("dying").Add(new Listener { Heard = _heard, Name = "dying" });
            // Roots[1] is "dying", added after "tower". Its end is still pending when the load
            // begins and must be over before "battle" is created.
            _host.Scenes.Active.Roots[1].Destroy();
        });
        _heard.Clear();
        Load("battle");
        Assert.Equal(["tower disabled", "tower destroyed", "early created", "battle created"],
            _heard.Where(line => !line.StartsWith("kept") && !line.StartsWith("dying") && !line.Contains("update") && !line.Contains("late")).Take(4));
        Assert.DoesNotContain("kept destroyed", _heard);
        Assert.True(_heard.IndexOf("dying destroyed") < _heard.IndexOf("battle created"));
        Assert.False(_host.Scenes.IsLoaded("tower"));
    }

    [Fact]
    public void A_scene_loaded_beside_another_goes_by_its_handle()
    {
        Load("tower");
        var battle = Load("battle", additive: true);
        Assert.Equal("tower", _host.Scenes.Active.Name);
        Assert.True(_host.Scenes.IsLoaded("battle"));

        // The closing hooks are expected right after this call, with no frame in between.
        _host.Run(battle.Unload);
        Assert.Contains("battle destroyed", _heard);
        Assert.DoesNotContain("tower destroyed", _heard);
        Assert.Equal(["tower"], _host.Scenes.Loaded.Select(scene => scene.Name));
    }

    [Theory]
    [InlineData("broken")]
    [InlineData("missing")]
    public void A_load_that_fails_says_so_and_leaves_the_old_scene(string name)
    {
        Load("tower");
        var errors = new List<LogEntry>();
        _host.Logged += errors.Add;
        // Load also asserts IsDone, so a failed load must finish like a good one; the null Scene
        // tells them apart.
        var load = Load(name);
        Assert.Null(load.Scene);
        Assert.Single(errors);
        Assert.Equal("tower", _host.Scenes.Active.Name);
    }

    private SceneLoad Load(string name, bool additive = false)
    {
        var load = _host.Run(() => _host.Scenes.Load(name, additive));
        _host.Step(0.1);
        _host.Step(0.1);
        Assert.True(load.IsDone);
        return load;
    }

    [CreateOrder(-1)]
    private sealed class Early(List<string> heard) : Component
    {
        protected override void Created() => heard.Add("early created");
    }
}

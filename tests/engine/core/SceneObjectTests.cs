/*
 * Follows scene objects and components through waking, frames, switching off and destruction,
 * whether at once, with the frame or after a delay. Further tests cover look-ups in the tree,
 * world places under a new parent and the order of siblings. Listen attaches a Listener that
 * writes to the shared _heard, so the tests of hooks change the tree inside Run, step the host and
 * compare that list. The tests of places and siblings build their objects outside a scene and step
 * no frames.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class SceneObjectTests
{
    private readonly GameHost _host = new();
    private readonly List<string> _heard = [];

    [Fact]
    public void Hooks_run_in_order_when_an_object_first_becomes_active()
    {
        _host.Run(() =>
        {
            var parent = _host.Scenes.Active.Add("parent");
            parent.Active = false;
            // Active is the object's own switch, while ActiveInHierarchy counts the parents too.
            // The child is therefore switched on but asleep, and no hook runs.
            var child = new SceneObject("child", parent);
            Listen(child);
            Assert.True(child.Active);
            Assert.False(child.ActiveInHierarchy);
            Assert.Empty(_heard);

            // The setter itself wakes the child: both hooks are heard before it returns, whereas
            // "started" waits for the next frame.
            parent.Active = true;
            Assert.Equal(["created", "enabled"], _heard);
        });
        _host.Step(0.1);
        Assert.Equal(["created", "enabled", "started", "update", "late"], _heard);

        // Destroy alone runs no hook, so the count stays at five until a frame is stepped.
        _host.Run(() => _host.Scenes.Active.Roots[0].Destroy());
        Assert.Equal(5, _heard.Count);
        _host.Step(0.1);
        Assert.Equal(["disabled", "destroyed"], _heard[5..]);
    }

    [Fact]
    public void What_is_made_during_a_frame_starts_before_its_first_hook_of_a_frame()
    {
        _host.Run(() => Listen(_host.Scenes.Active.Add("maker"), "maker").Then["update"] = () =>
        {
            // Hear adds its line before it runs the action, so at the maker's first update the
            // list holds created, enabled, started and update, which makes four.
            if (_heard.Count == 4)
                Listen(_host.Scenes.Active.Add("made"), "made");
        });
        _host.Step(0.1);
        // The new object is started in time for the late hooks of the same frame but gets no
        // update in it.
        Assert.Equal(["made created", "made enabled", "made started", "maker late", "made late"], _heard[4..]);
    }

    [Fact]
    public void Those_behind_one_that_was_switched_off_go_on()
    {
        var problems = new List<LogEntry>();
        _host.Logged += problems.Add;
        var first = _host.Run(() => _host.Scenes.Active.Add("first"));
        _host.Run(() =>
        {
            Listen(first, "first");
            Listen(_host.Scenes.Active.Add("second"), "second");
        });
        _host.Step(0.1);
        // The first listener drops out of the calls ahead of the second, which must neither be
        // skipped nor run twice in the two frames that follow.
        _host.Run(() => first.Active = false);
        _heard.Clear();
        _host.Step(0.1);
        _host.Step(0.1);
        Assert.Equal(["second update", "second late", "second update", "second late"], _heard);
        Assert.Empty(problems);
    }

    [Fact]
    public void Waking_hooks_may_switch_off_and_destroy_what_would_wake_next()
    {
        _host.Run(() =>
        {
            var parent = _host.Scenes.Active.Add("parent");
            parent.Active = false;
            var first = Listen(new SceneObject("first", parent), "first");
            var off = new SceneObject("off", parent);
            Listen(off, "off");
            var dead = new SceneObject("dead", parent);
            Listen(dead, "dead");
            Listen(new SceneObject("last", parent), "last");
            // Runs while the waking is under way: "off" and "dead" are already due but must be
            // passed over, and the exception must keep neither "last" nor the Enabled of "first"
            // from running.
            first.Then["created"] = () =>
            {
                off.Active = false;
                dead.Destroy();
                throw new InvalidOperationException("The others wake all the same.");
            };
            parent.Active = true;
        });
        // Each Created comes before the first Enabled, also across siblings.
        Assert.Equal(["first created", "last created", "first enabled", "last enabled"], _heard);
    }

    [Fact]
    public void A_destroyed_object_is_gone_for_everyone_at_once_and_ends_with_the_frame()
    {
        _host.Run(() =>
        {
            var parent = _host.Scenes.Active.Add("parent");
            var upper = new SceneObject("upper", parent);
            var component = Listen(upper, "upper");
            Listen(new SceneObject("lower", upper), "lower");
            // This one was never awake, so it must get neither a disabled nor a destroyed hook.
            Listen(new SceneObject("asleep", upper) { Active = false });
            _heard.Clear();

            upper.Destroy();
            Assert.Empty(parent.Children);
            // The destroyed object still holds its own children, so "lower" can be reached through
            // it, and it counts as dead as well.
            Assert.False(upper.IsAlive() || component.IsAlive() || upper.Children[0].IsAlive());
            Assert.Null(upper.Get<Listener>());
            Assert.Null(_host.Scenes.Find<Listener>());
            Assert.Empty(_heard);
        });
        _host.Step(0.1);
        // Both objects are disabled before either is destroyed, the parent ahead of its child.
        Assert.Equal(["upper disabled", "lower disabled", "upper destroyed", "lower destroyed"], _heard);
    }

    [Fact]
    public void Destroying_now_runs_the_hooks_inside_the_call_also_when_the_end_was_near()
    {
        _host.Run(() =>
        {
            var one = _host.Scenes.Active.Add("one");
            var component = Listen(one, "one");
            component.DestroyNow();
            // The first two lines are created and enabled, so the closing hooks begin at index 2.
            // The second listener adds two more lines when it wakes, hence index 6 below.
            Assert.Equal(["one disabled", "one destroyed"], _heard[2..]);
            Assert.Empty(one.Components);

            Listen(one, "two");
            one.Destroy();
            // Brings the pending end forward. The frame stepped afterwards must not run the hooks
            // a second time, so the count stays at eight.
            one.DestroyNow();
            Assert.Equal(["two disabled", "two destroyed"], _heard[6..]);
        });
        _host.Step(0.1);
        Assert.Equal(8, _heard.Count);
    }

    [Fact]
    public void Destroying_after_some_time_waits_while_the_game_is_paused()
    {
        var effect = _host.Run(() => _host.Scenes.Active.Add("effect"));
        _host.Run(() =>
        {
            // The delay counts scaled time: five seconds in a pause use up none of it, and one
            // second after the release uses up the whole.
            effect.DestroyAfter(1);
            TimeScale.Pause(this);
        });
        _host.Step(5);
        Assert.True(effect.IsAlive());
        _host.Run(() => TimeScale.Release(this));
        _host.Step(1);
        Assert.False(effect.IsAlive());
    }

    [Fact]
    public void Look_ups_take_classes_and_interfaces_in_tree_order()
    {
        _host.Run(() =>
        {
            var root = _host.Scenes.Active.Add("root");
            var off = new SceneObject("off", root) { Active = false };
            var on = new SceneObject("on", root);
            var deep = new SceneObject("deep", on);
            var kept = _host.Scenes.Kept.Add("kept");
            // Gate derives from Door and Door implements IOpen, so inDeep answers to all three
            // types. inOff sits on an inactive object.
            Door inOff = off.Add<Door>(), inDeep = deep.Add<Gate>(), inRoot = root.Add<Door>(), inKept = kept.Add<Door>();

            // The search includes the object it starts from, and so does FindAbove further down:
            // both find the Door on root itself.
            Assert.Same(inRoot, root.FindBelow<IOpen>());
            Assert.Same(inDeep, on.FindBelow<Door>());
            Assert.Equal([inRoot, inOff, inDeep], root.FindAllBelow<Door>(includeInactive: true));
            Assert.Equal([inRoot, inDeep], root.FindAllBelow<IOpen>());
            Assert.Same(inRoot, off.Parent!.FindAbove<IOpen>());
            Assert.Same(inDeep, _host.Scenes.Find<Gate>());
            // Unlike FindAllBelow, this takes the inactive one without being asked. What is in the
            // kept scene comes last.
            Assert.Equal([inRoot, inOff, inDeep, inKept], _host.Scenes.FindAll<IOpen>());
            Assert.Equal([kept], _host.Scenes.Kept.Roots);
            Assert.Null(root.FindBelow<Camera>(includeInactive: true));
        });
    }

    [Theory]
    [InlineData(30, 2, 2)]
    [InlineData(90, -1, 1)]
    [InlineData(-45, -3, 3)]
    [InlineData(0, 1, -0.5)]
    public void An_object_can_keep_its_place_in_the_world_under_any_parent(float turn, float scaleX, float scaleY)
    {
        var parent = new SceneObject("parent") { LocalPosition = new Vector2(5, -3), LocalRotation = turn, LocalScale = new Vector2(scaleX, scaleY) };
        var child = new SceneObject("child") { LocalPosition = new Vector2(1, 2), LocalRotation = 20, LocalScale = new Vector2(-1, 1) };
        // Three points that are not on one line settle the whole mapping: place, turn, scale and
        // mirroring.
        Vector2[] points = [Vector2.Zero, Vector2.UnitX, Vector2.One];
        var before = Array.ConvertAll(points, child.LocalToWorld);

        // Under a parent scaled unevenly a turned child is skewed, which a position, a rotation
        // and a scale cannot undo. The case with 1 and -0.5 therefore checks only the setters
        // below.
        if (MathF.Abs(scaleX) == MathF.Abs(scaleY))
        {
            child.SetParent(parent, keepWorldPlace: true);
            Assert.All(points.Zip(before), pair => Assert.True(Vector2.Distance(child.LocalToWorld(pair.First), pair.Second) < 1e-4));
        }
        child.SetParent(null, keepWorldPlace: false);
        // The local values stay as they are, so the two setters have to work out new ones from the
        // parent's turn, scale and mirroring.
        child.SetParent(parent, keepWorldPlace: false);
        child.Position = new Vector2(7, 7);
        child.Rotation = 33;
        Assert.True(Vector2.Distance(new Vector2(7, 7), child.LocalToWorld(Vector2.Zero)) < 1e-4);
        Assert.Equal(33, child.Rotation, 3);
    }

    [Fact]
    public void Siblings_keep_the_order_they_are_given()
    {
        var parent = new SceneObject("parent");
        SceneObject a = new("a", parent), b = new("b", parent), c = new("c", parent);
        var changes = 0;
        parent.ChildrenChanged += () => changes++;
        // The order goes from a, b, c to c, a, b, and then to c, b, a because 99 is cut to the
        // last place. b already stands at 1, so the third line announces no change.
        c.SiblingIndex = 0;
        a.SiblingIndex = 99;
        b.SiblingIndex = 1;
        Assert.Equal([c, b, a], parent.Children);
        Assert.Equal(2, changes);
        // b is a child of parent, so this would close a loop.
        Assert.Throws<InvalidOperationException>(() => parent.Parent = b);
    }

    private Listener Listen(SceneObject on, string name = "")
    {
        // List and name are set before the component is added, because adding it to an active
        // object runs Created and Enabled at once.
        var listener = new Listener { Heard = _heard, Name = name };
        on.Add(listener);
        return listener;
    }

    private interface IOpen;

    private class Door : Component, IOpen;

    private sealed class Gate : Door;
}

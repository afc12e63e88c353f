/*
 * Pins down when component hooks run and when a routine advances. Listener writes each hook to a
 * list, so the tests compare whole sequences after each change or Step.
 */
using System.Collections;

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
            var child = new SceneObject("child", parent);
            // While the parent is inactive not even Created runs; activating the parent reaches
            // down to the child and runs both hooks at once.
            child.Add<Listener>().Heard = _heard;
            Assert.Empty(_heard);

            parent.Active = true;
            Assert.Equal(["created", "enabled"], _heard);
        });
        _host.Step(0.1);
        Assert.Equal(["created", "enabled", "started", "update"], _heard);

        // Destroy only marks the object: the hooks follow in the next step, and that step brings
        // no further update.
        _host.Run(() => _host.Scenes.Active.Roots[0].Destroy());
        Assert.Equal(4, _heard.Count);
        _host.Step(0.1);
        Assert.Equal(["disabled", "destroyed"], _heard[4..]);
    }

    [Fact]
    public void A_routine_steps_once_inside_the_start_call_and_then_with_the_frames()
    {
        var steps = 0;
        _host.Run(() =>
        {
            var listener = _host.Scenes.Active.Add("runner").Add<Listener>();
            listener.Heard = _heard;
            listener.StartRoutine(Count());
        });
        Assert.Equal(1, steps);
        _host.Step(0.1);
        Assert.Equal(2, steps);
        _host.Step(0.5);
        Assert.Equal(2, steps);
        _host.Step(0.5);
        Assert.Equal(3, steps);

        // The first part runs inside StartRoutine, the second in the next step. The second wait
        // starts there, so 0.5 s is too short and 0.5 + 0.5 s just enough.
        IEnumerator Count()
        {
            steps++;
            yield return Wait.Frame;
            steps++;
            yield return Wait.Seconds(1);
            steps++;
        }
    }

    private sealed class Listener : Component
    {
        /// <summary>
        /// Starts with a list of its own, so a hook that runs before a test hands over its list has
        /// somewhere to write.
        /// </summary>
        public List<string> Heard = [];

        protected override void Created() => Heard.Add("created");

        protected override void Enabled() => Heard.Add("enabled");

        protected override void Started() => Heard.Add("started");

        protected override void Update() => Heard.Add("update");

        protected override void Disabled() => Heard.Add("disabled");

        protected override void Destroyed() => Heard.Add("destroyed");
    }
}

/*
 * Checks the life of singletons: who becomes the instance, what outlives a change of scene, and
 * when one is made on demand. Adding a component wakes it within the same call, so claims on the
 * instance can be checked at once, while a scene change needs frames. The private classes at the
 * end each derive from one base with themselves as type argument, which gives each its own
 * instance.
 */
using Harrowdell.Utils;
using Marrowby.Common.Experimental;

namespace Tests.Framework;

public class SingletonTests
{
    private readonly GameHost _host = new();

    [Fact]
    public void The_first_to_wake_is_the_instance_and_a_second_destroys_itself()
    {
        _host.Run(() =>
        {
            var first = _host.Scenes.Active.Add("first").Add<Sole>();
            var second = _host.Scenes.Active.Add("second").Add<Sole>();
            Assert.Same(first, Sole.Instance);
            // The rejected second is never initialised, so Initialise may claim resources without
            // a duplicate doing so too.
            Assert.Equal((1, 0), (first.Initialised, second.Initialised));
            Assert.False(second.IsAlive());

            first.Object.Destroy();
            // The place is free as soon as the object is destroyed, so a third can take it before
            // the frame ends.
            Assert.False(Sole.Exists);
            Assert.Same(_host.Scenes.Active.Add("third").Add<Sole>(), Sole.Instance);
        });
        // After another frame the third must still be the instance; late teardown of the first two
        // must not clear it.
        _host.Step(0.1);
        _host.Run(() => Assert.Equal("third", Sole.Instance.Object.Name));
    }

    [Fact]
    public void Persistent_ones_survive_a_change_of_scene_and_reloadable_ones_do_not()
    {
        _host.Scenes.Register("next", _ => { });
        _host.Run(() =>
        {
            var parent = _host.Scenes.Active.Add("parent");
            new SceneObject("kept", parent).Add<Kept>();
            new SceneObject("reloadable", parent).Add<Reloadable>();
            // Both have left their parent on waking, so the parent cannot take them along when its
            // scene is unloaded.
            Assert.Empty(parent.Children);
            _host.Scenes.Load("next");
        });
        _host.Step(0.1);
        _host.Step(0.1);
        // Leaving the parent alone does not save a singleton: Reloadable did so too and is gone
        // after the load.
        _host.Run(() => Assert.Equal((true, false), (Kept.Exists, Reloadable.Exists)));
    }

    [Fact]
    public void An_automatic_one_is_made_when_it_is_needed()
    {
        _host.Run(() =>
        {
            // Asking Exists creates nothing, so it can be used as a check; ForcedInstance below
            // makes the object.
            Assert.False(Automatic.Exists);
            Assert.Same(Automatic.ForcedInstance, Automatic.Instance);
            Assert.Same(_host.Scenes.Kept, Automatic.Instance.Object.Scene);
        });
        // The instance belongs to the host it was made in, so a new host starts without one
        // although the class is the same.
        new GameHost().Run(() => Assert.False(Automatic.Exists));
    }

    [Fact]
    public void Real_seconds_pass_while_the_game_is_paused()
    {
        var routine = _host.Run(() =>
        {
            TimeScale.Pause(this);
            return CoroutineHelper.Instance.StartRoutine(CoroutineHelper.WaitForRealSeconds(0.5f));
        });
        // The pause holds scaled time at zero, so only unscaled time can end the wait: 0.4 is
        // short of 0.5, and 0.6 is past it.
        _host.Step(0.4);
        Assert.False(routine.IsDone);
        _host.Step(0.2);
        Assert.True(routine.IsDone);
    }

    private sealed class Sole : Marrowby.Common.Experimental.Singleton<Sole>
    {
        public int Initialised;

        protected override void Initialise() => Initialised++;
    }

    private sealed class Kept : Marrowby.Common.Experimental.PersistentSingleton<Kept>;

    private sealed class Reloadable : ReloadablePersistentSingleton<Reloadable>;

    private sealed class Automatic : AutoPersistentSingleton<Automatic>;
}

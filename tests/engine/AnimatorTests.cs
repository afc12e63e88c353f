/*
 * Exercises the state animator and the clip player on a small panel with a child named Body. The
 * constructor builds the panel, gives it the shared transition table and steps once by zero
 * seconds, so each test starts in Idle with no clip time used. Tests change parameters inside Run,
 * let Step carry out transitions and move clips, and then read state names, rotations, alpha or
 * the _heard list.
 */
namespace Tests.EngineLayer;

public class AnimatorTests
{
    /// <summary>
    /// Clip targets are paths from the animator's object: the empty path is the panel itself and
    /// "Body" its child. Idle turns 90 degrees per second, which makes clip time readable from the
    /// rotation. "Useless" has no clip, "Button Pressed" is left when its clip ends, and "Closing"
    /// can be entered from every state.
    /// </summary>
    private static readonly AnimatorTable Panel = new AnimatorTable()
        .Bool("IsUseful", true)
        .Trigger("Pressed")
        .Trigger("Close")
        .State("Idle", new MotionClip("Idle", 1, ClipWrap.Loop).Move<SceneObject>("", static (o, v) => o.LocalRotation = v, Ease.Linear, (0, 0), (1, 90)))
        .State("Button Pressed", new MotionClip("Press", 0.5f).Scale("", (0, 1), (0.5f, 2)))
        .State("Useless")
        .State("Closing", new MotionClip("Close", 0.25f).Fade("Body", (0, 1), (0.25f, 0)).Call(0.25f, "HideComplete"))
        .Go("Idle", "Useless", "!IsUseful")
        .Go("Useless", "Idle", "IsUseful")
        .Go("Idle", "Button Pressed", "Pressed")
        .GoAtEnd("Button Pressed", "Idle")
        .GoFromAny("Closing", "Close");

    private readonly GameHost _host = new();
    private readonly StateAnimator _animator;
    private readonly CanvasGroup _body;
    private readonly List<string> _heard = [];

    public AnimatorTests()
    {
        (_animator, _body) = _host.Run(() =>
        {
            var panel = _host.Scenes.Active.Add("panel");
            panel.Add<Closer>().Heard = _heard;
            var body = new SceneObject("Body", panel).Add<CanvasGroup>();
            var animator = panel.Add<StateAnimator>();
            animator.Table = Panel;
            return (animator, body);
        });
        _host.Step(0);
    }

    [Fact]
    public void A_trigger_is_pending_until_the_animation_stage_of_the_same_frame_takes_it()
    {
        Assert.Equal("Idle", _animator.StateName);
        _host.Run(() => _animator.SetTrigger("Pressed"));
        Assert.True(_animator.IsPending("Pressed"));
        Assert.Equal("Idle", _animator.StateName);
        _host.Step(0.1);
        Assert.False(_animator.IsPending("Pressed"));
        Assert.Equal("Button Pressed", _animator.StateName);

        // No transition out of "Button Pressed" asks for this trigger, so it stays pending.
        _host.Run(() => _animator.SetTrigger("Pressed"));
        _host.Step(0.1);
        Assert.True(_animator.IsPending("Pressed"));
        // Without this reset the pending trigger would press the button again as soon as the
        // clip's end leads back to Idle.
        _host.Run(() => _animator.ResetTrigger("Pressed"));
        _host.Step(0.5);
        Assert.Equal("Idle", _animator.StateName);
    }

    [Fact]
    public void Several_transitions_follow_each_other_in_one_frame()
    {
        _host.Run(() => _animator.SetBool("IsUseful", false));
        _host.Step(0.1);
        Assert.Equal("Useless", _animator.StateName);
        _host.Run(() =>
        {
            // Both are set before one step: the bool leads from "Useless" to "Idle", and the
            // trigger goes on from there in the same frame.
            _animator.SetBool("IsUseful", true);
            _animator.SetTrigger("Pressed");
        });
        _host.Step(0.1);
        Assert.Equal("Button Pressed", _animator.StateName);
    }

    [Fact]
    public void A_closing_clip_fades_what_lies_below_and_calls_its_panel_by_name()
    {
        _animator.StateEnded += state => _heard.Add("end of " + state);
        _animator.StateLeft += state => _heard.Add("left " + state);
        _host.Run(() => _animator.SetTrigger("Close"));
        // This step only enters "Closing"; its 0.1 s does not count for the new clip. The next
        // 0.125 s is therefore half of the 0.25 s fade, giving alpha 0.5.
        _host.Step(0.1);
        _host.Step(0.125);
        Assert.Equal(0.5f, _body.Alpha);
        Assert.Equal(["left Idle"], _heard);
        _host.Step(0.125);
        Assert.Equal(0, _body.Alpha);
        Assert.Equal(["left Idle", "hidden", "end of Closing"], _heard);
    }

    [Fact]
    public void Looping_clips_go_round_and_speed_counts()
    {
        _animator.Speed = 2;
        // 0.75 s at speed 2 is 1.5 s of clip time, which wraps to 0.5 s and so to 45 degrees.
        _host.Step(0.75);
        Assert.Equal(45, _animator.Object.LocalRotation, 0.001f);
    }

    [Fact]
    public void Switching_the_object_off_starts_anew_while_a_sleeping_animator_keeps_its_state()
    {
        _host.Run(() => _animator.SetBool("IsUseful", false));
        _host.Step(0.1);
        _host.Run(() =>
        {
            _animator.IsEnabled = false;
            _animator.IsEnabled = true;
        });
        Assert.Equal("Useless", _animator.StateName);
        // Switching the object off drops the state and the trigger set meanwhile. IsUseful is back
        // at its default true as well, since false would lead from Idle to "Useless".
        _host.Run(() =>
        {
            _animator.Object.Active = false;
            _animator.SetTrigger("Pressed");
            _animator.Object.Active = true;
        });
        Assert.False(_animator.IsPending("Pressed"));
        _host.Step(0.1);
        Assert.Equal("Idle", _animator.StateName);
    }

    [Fact]
    public void Below_a_canvas_animators_run_on_while_the_game_is_paused()
    {
        _host.Run(() => TimeScale.Pause(this));
        _host.Step(0.5);
        Assert.Equal(0, _animator.Object.LocalRotation);
        _host.Run(() =>
        {
            var canvas = _host.Scenes.Active.Add("canvas");
            canvas.Add<Canvas>();
            _animator.Object.Parent = canvas;
            // The animator is put to sleep and woken after moving below the canvas, which keeps
            // its state. The pause is still in force, so the 45 degrees after 0.5 s come from time
            // that ignores it.
            _animator.IsEnabled = false;
            _animator.IsEnabled = true;
        });
        _host.Step(0.5);
        Assert.Equal(45, _animator.Object.LocalRotation);
    }

    [Fact]
    public void A_clip_player_queues_holds_and_can_be_moved_by_hand()
    {
        var player = _host.Run(() => _body.Object.Add<ClipPlayer>()
            .Add(new MotionClip("Rise", 1).Move<SceneObject>("", static (o, v) => o.LocalRotation = v, Ease.Linear, (0, 0), (1, 10)))
            .Add(new MotionClip("Stay", 1, ClipWrap.Clamp).Move<SceneObject>("", static (o, v) => o.LocalRotation = v, Ease.Linear, (0, 20), (1, 30))));
        player.Ended += _heard.Add;
        _host.Run(() =>
        {
            Assert.False(player.Play("Fall"));
            // Play without a name starts the clip that was added first, here "Rise".
            Assert.True(player.Play());
            Assert.True(player.Queue("Stay"));
        });
        _host.Step(0.5);
        Assert.Equal(5, _body.Object.LocalRotation);
        _host.Step(0.5);
        Assert.Equal(("Stay", 20f), (player.Current!.Name, _body.Object.LocalRotation));
        // "Stay" clamps: it holds its last value, still counts as playing and never reports an
        // end, which is why only "Rise" is heard.
        _host.Step(2);
        Assert.Equal((true, 30f), (player.IsPlaying, _body.Object.LocalRotation));
        // With speed 0 a step leaves the pose alone even though Time was changed; Sample applies
        // it, and 0.5 s lies halfway between 20 and 30.
        player.Speed = 0;
        player.Time = 0.5f;
        _host.Step(1);
        Assert.Equal(30, _body.Object.LocalRotation);
        player.Sample();
        Assert.Equal(25, _body.Object.LocalRotation);
        Assert.Equal(["Rise"], _heard);
    }

    [Fact]
    public void Running_clips_allocate_nothing()
    {
        _host.Run(() => _body.Object.Add<ClipPlayer>().Add(new MotionClip("Sway", 1, ClipWrap.Loop).Scale("", (0, 1), (1, 2))).Play());
        // These steps come before the measurement so that one-time costs, such as compiling
        // methods on first use, are not counted.
        for (var i = 0; i < 30; i++)
            _host.Step(0.1);
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 100; i++)
                _host.Step(0.1);
        }));
    }

    /// <summary>
    /// Nothing here calls HideComplete directly; the closing clip finds it by its name, so renaming
    /// it means changing the table too.
    /// </summary>
    private sealed class Closer : Component
    {
        public List<string> Heard = [];

        private void HideComplete() => Heard.Add("hidden");
    }
}

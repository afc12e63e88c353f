using System.Numerics;

namespace Tests.EngineLayer;

public class TweenTests
{
    private readonly GameHost _host = new();
    private readonly SceneObject _moved;
    private readonly List<string> _heard = [];

    public TweenTests() => _moved = _host.Run(() => _host.Scenes.Active.Add("moved"));

    [Fact]
    public void A_tween_reads_its_start_at_the_first_step_and_lands_exactly_on_its_end()
    {
        _host.Run(() => _moved.LocalMoveTo(new Vector2(10, 0), 1).Delayed(0.5f).Eased(Ease.Linear));
        _host.Step(0.25);
        _host.Run(() => _moved.LocalPosition = new Vector2(4, 2));
        _host.Step(0.75);
        Assert.Equal(new Vector2(7, 1), _moved.LocalPosition);
        _host.Step(5);
        Assert.Equal(new Vector2(10, 0), _moved.LocalPosition);
    }

    [Theory]
    [InlineData(Ease.Linear, 0.25f, 0.25f)]
    [InlineData(Ease.InQuad, 0.5f, 0.25f)]
    [InlineData(Ease.OutQuad, 0.5f, 0.75f)]
    [InlineData(Ease.InOutCubic, 0.25f, 0.0625f)]
    [InlineData(Ease.OutSine, 0.5f, 0.7071f)]
    [InlineData(Ease.InCirc, 0.6f, 0.2f)]
    [InlineData(Ease.OutQuint, 0.5f, 0.96875f)]
    [InlineData(Ease.OutBack, 0.5f, 1.0877f)]
    [InlineData(Ease.OutBounce, 0.5f, 0.765625f)]
    public void An_easing_follows_its_shape(Ease ease, float time, float share) => Assert.Equal(share, ease.At(time), 0.0001f);

    [Fact]
    public void Every_easing_begins_at_0_and_ends_at_1()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0));
            Assert.Equal(1, ease.At(1));
            Assert.InRange(ease.At(0.999f), 0.95f, 1.01f);
            Assert.InRange(ease.At(0.001f), -0.01f, 0.05f);
        }
    }

    [Fact]
    public void A_curve_may_leave_the_way_and_end_where_it_likes()
    {
        var arc = new Curve(new CurveKey(0, 0, 4, 4), new CurveKey(0.5f, 1), new CurveKey(1, 0, -4, -4));
        _host.Run(() => _moved.LocalMoveYTo(10, 1).Eased(arc));
        _host.Step(0.5);
        Assert.Equal(10, _moved.LocalPosition.Y, 0.001f);
        _host.Step(0.5);
        Assert.Equal(0, _moved.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void Moves_by_a_distance_add_up()
    {
        _host.Run(() =>
        {
            _moved.LocalPosition = new Vector2(1, 1);
            _moved.MoveBy(new Vector2(4, 0), 1).Eased(Ease.Linear);
            _moved.MoveBy(new Vector2(0, 2), 2).Eased(Ease.Linear);
        });
        _host.Step(1);
        Assert.Equal(new Vector2(5, 2), _moved.LocalPosition);
        _host.Step(1);
        Assert.Equal(new Vector2(5, 3), _moved.LocalPosition);
    }

    [Fact]
    public void Yoyo_loops_run_back_and_an_endless_one_stops_where_it_stands()
    {
        Tween twice = null!, endless = null!;
        _host.Run(() =>
        {
            twice = _moved.LocalMoveXTo(10, 1).Eased(Ease.Linear).Looped(2, yoyo: true);
            endless = _moved.ScaleXTo(3, 1).Eased(Ease.Linear).Looped(-1, yoyo: true);
        });
        _host.Step(1.25);
        Assert.Equal(7.5f, _moved.LocalPosition.X);
        _host.Step(1);
        Assert.False(twice.IsAlive);
        Assert.Equal(0, _moved.LocalPosition.X);
        Assert.Equal(1.5f, _moved.LocalScale.X);
        _host.Run(() => endless.Kill(complete: true));
        Assert.Equal(1.5f, _moved.LocalScale.X);
    }

    [Fact]
    public void Tweens_are_found_killed_and_completed_by_their_target()
    {
        _host.Run(() =>
        {
            var camera = _moved.Add<Camera>();
            _moved.LocalMoveXTo(10, 1).OnComplete(() => _heard.Add("moved"));
            new Sequence().Append(camera.SizeTo(1, 1)).OnComplete(() => _heard.Add("zoomed"));
            Assert.True(Tweens.IsTweened(camera));
            Tweens.Kill(_moved);
            Assert.False(Tweens.IsTweened(_moved));
            Assert.True(Tweens.IsTweened(camera));
            Tweens.Complete(camera);
            Assert.Equal(1, camera.OrthographicSize);
            Assert.False(Tweens.IsTweened(camera));
        });
        _host.Step(1);
        Assert.Equal(0, _moved.LocalPosition.X);
        Assert.Equal(["zoomed"], _heard);
    }

    [Fact]
    public void A_tween_runs_on_while_its_target_sleeps_and_ends_silently_with_it()
    {
        _host.Run(() => _moved.LocalMoveXTo(10, 1).Eased(Ease.Linear).OnComplete(() => _heard.Add("done")));
        _host.Run(() => _moved.Active = false);
        _host.Step(0.5);
        Assert.Equal(5, _moved.LocalPosition.X);
        _host.Run(_moved.Destroy);
        _host.Step(1);
        Assert.Equal(5, _moved.LocalPosition.X);
        Assert.Empty(_heard);
    }

    [Fact]
    public void Only_unscaled_tweens_run_while_the_game_is_paused()
    {
        _host.Run(() =>
        {
            TimeScale.Pause(this);
            _moved.LocalMoveXTo(10, 1);
            _moved.LocalMoveYTo(10, 1).Unscaled();
        });
        _host.Step(1);
        Assert.Equal(new Vector2(0, 10), _moved.LocalPosition);
    }

    [Fact]
    public void A_sequence_appends_joins_inserts_waits_and_calls()
    {
        _host.Run(() => new Sequence()
            .Append(_moved.LocalMoveXTo(10, 1).Eased(Ease.Linear))
            .Join(_moved.ScaleTo(3, 0.5f).Eased(Ease.Linear))
            .Call(() => _heard.Add("there"))
            .Interval(1)
            .Append(_moved.LocalMoveXTo(0, 1).Eased(Ease.Linear))
            .Insert(0.5f, _moved.RotateBy(720, 2).Eased(Ease.Linear))
            .OnComplete(() => _heard.Add("back")));
        _host.Step(0.5);
        Assert.Equal((5f, 3f, 0f), (_moved.LocalPosition.X, _moved.LocalScale.X, _moved.LocalRotation));
        Assert.Empty(_heard);
        _host.Step(1);
        Assert.Equal((10f, 360f), (_moved.LocalPosition.X, _moved.LocalRotation));
        Assert.Equal(["there"], _heard);
        _host.Step(1);
        Assert.Equal(5, _moved.LocalPosition.X);
        _host.Step(9);
        Assert.Equal((0f, 720f), (_moved.LocalPosition.X, _moved.LocalRotation));
        Assert.Equal(["there", "back"], _heard);
    }

    [Fact]
    public void A_sequence_eases_speeds_up_and_repeats_as_a_whole()
    {
        Sequence sequence = null!;
        _host.Run(() =>
        {
            sequence = new Sequence()
                .Append(_moved.LocalMoveXTo(10, 1).Eased(Ease.Linear))
                .Append(_moved.LocalMoveXTo(20, 1).Eased(Ease.Linear))
                .Call(() => _heard.Add("end"));
            sequence.Eased(Ease.InQuad).Looped(2).AtSpeed(2);
        });
        _host.Step(0.5);
        Assert.Equal(5, _moved.LocalPosition.X);
        _host.Step(0.5);
        _host.Step(0.5);
        Assert.Equal(5, _moved.LocalPosition.X);
        Assert.Equal(["end"], _heard);
        _host.Step(0.5);
        Assert.Equal(20, _moved.LocalPosition.X);
        Assert.Equal(["end", "end"], _heard);
    }

    [Fact]
    public void A_sequence_without_length_completes_on_the_next_step_so_it_may_start_itself_again()
    {
        var rounds = 0;
        _host.Run(Start);
        Assert.Equal(0, rounds);
        _host.Step(0.1);
        _host.Step(0.1);
        Assert.Equal(2, rounds);

        void Start() => new Sequence().OnComplete(() =>
        {
            rounds++;
            Start();
        });
    }

    [Fact]
    public void A_failing_callback_is_logged_and_the_others_run_on()
    {
        var logged = new List<LogEntry>();
        _host.Logged += logged.Add;
        _host.Run(() =>
        {
            _moved.LocalMoveXTo(10, 1).OnStep(() => throw new InvalidOperationException("broken"));
            Tweens.To(() => 0f, _ => throw new InvalidOperationException("lost"), 1, 1);
            _moved.LocalMoveYTo(10, 1);
        });
        _host.Step(0.5);
        _host.Step(0.5);
        Assert.Equal(new Vector2(10, 10), _moved.LocalPosition);
        Assert.Equal(["broken", "lost", "broken"], logged.Select(entry => entry.Message));
    }

    [Fact]
    public void A_path_is_followed_at_an_even_speed_and_a_turn_takes_the_shorter_way()
    {
        _host.Run(() =>
        {
            _moved.LocalRotation = 350;
            _moved.LocalMoveAlong([new(0, 0), new(3, 0), new(3, 1)], 1).Eased(Ease.Linear);
            _moved.RotateTo(10, 1).Eased(Ease.Linear);
        });
        _host.Step(0.5);
        Assert.Equal(new Vector2(2, 0), _moved.LocalPosition);
        Assert.Equal(360, _moved.LocalRotation);
        _host.Step(0.5);
        Assert.Equal(new Vector2(3, 1), _moved.LocalPosition);
    }

    [Fact]
    public void A_routine_can_wait_for_a_tween()
    {
        _host.Run(() => _moved.Add<Camera>().StartRoutine(Steps()));
        _host.Step(0.5);
        Assert.Empty(_heard);
        _host.Step(0.6);
        _host.Step(0.1);
        Assert.Equal(["arrived"], _heard);

        System.Collections.IEnumerator Steps()
        {
            yield return _moved.LocalMoveXTo(10, 1);
            _heard.Add("arrived");
        }
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        _host.Run(() =>
        {
            for (var i = 0; i < 100; i++)
                _moved.LocalMoveXTo(10, 100);
            new Sequence().Append(_moved.ScaleTo(2, 50)).Append(_moved.ScaleTo(1, 50));
        });
        for (var i = 0; i < 20; i++)
            _host.Step(0.01);
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 100; i++)
                _host.Step(0.01);
        }));
    }
}

/*
 * Pins down how the action bus delivers actions: who hears them, in which order, and what happens
 * when listeners interfere with a running dispatch. Listeners write into _heard, whose order is
 * then compared. Score carries a value that a reset clears, and Raise changes a Counter held in
 * the container, so the tests can see both the reuse of action objects and the moment at which a
 * state change is applied.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;

namespace Tests.Framework;

public class ActionServiceTests
{
    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];
    private readonly IActionService _bus;

    public ActionServiceTests()
    {
        _game.Container.Bind<Raise>().AsSingleton().Conclude();
        _game.Container.Bind<Score>().AsSingleton().Conclude();
        _bus = _game.Actions;
    }

    [Fact]
    public void Listeners_are_called_by_priority_and_then_in_the_order_they_came()
    {
        _bus.Subscribe<Score>(_ => _heard.Add("250"), 250);
        _bus.Subscribe<Score>(_ => _heard.Add("1000"), 1000);
        _bus.Subscribe<Score>(_ => _heard.Add("500"));
        _bus.Subscribe<Score>(_ => _heard.Add("500, later"));
        _bus.Dispatch<Score>();
        Assert.Equal(["1000", "500", "500, later", "250"], _heard);
    }

    [Fact]
    public void A_state_action_changes_the_state_before_anybody_hears_of_it()
    {
        // Even at priority 1000 the listener reads the new value, so Apply has to run before the
        // first listener.
        _bus.Subscribe<Raise>(raise => _heard.Add($"{raise.State.Value}"), 1000);
        _bus.Dispatch(_bus.Get<Raise>());
        _bus.Dispatch<Raise>();
        Assert.Equal(["1", "2"], _heard);
    }

    [Fact]
    public void Everybody_hears_a_targeted_action_before_the_listeners_of_the_target()
    {
        var (target, other) = (new object(), new object());
        _bus.Subscribe<ModifierToggledAction>(_ => _heard.Add("target"), target, 1000);
        _bus.Subscribe<ModifierToggledAction>(_ => _heard.Add("other"), other);
        _bus.Subscribe<ModifierAction>(_ => _heard.Add("family"), 1000);
        _bus.Subscribe<ModifierToggledAction>(_ => _heard.Add("own class"), 250);
        _bus.Subscribe<AmbrelAction>(_ => _heard.Add("any engine event"), 250);
        _bus.Subscribe<AmbrelPausedAction>(_ => _heard.Add("pause"), 1000);

        // Priority orders listeners within a group, not across groups: the own class at 250 comes
        // before the family at 1000, and the target's listener at 1000 comes last. The listener
        // for the other object stays silent.
        _bus.Dispatch(_bus.Get<ModifierToggledAction>(), target);
        Assert.Equal(["own class", "family", "target"], _heard);

        _heard.Clear();
        _bus.Dispatch<AmbrelPausedAction>();
        // Here the base type is heard first, the reverse of the modifier case, and again in spite
        // of the priorities.
        Assert.Equal(["any engine event", "pause"], _heard);
    }

    [Fact]
    public void Listeners_may_come_and_go_during_a_dispatch()
    {
        Action<Score> late = _ => _heard.Add("late");
        Action<Score> removed = _ => _heard.Add("removed");
        Action<Score> first = null!;
        first = _ =>
        {
            _heard.Add("first");
            _bus.Unsubscribe(first);
            _bus.Unsubscribe(removed);
            _bus.Subscribe(late, 400);
            _bus.Subscribe(late, 250);
        };
        _bus.Subscribe(first, 1000);
        _bus.Subscribe(removed, 1000);
        _bus.Subscribe(removed, 500);
        _bus.Subscribe<Score>(_ => _heard.Add("last"), 250);

        // The priorities are fixed when the dispatch begins, and so are the listeners of the one
        // being served. So "removed" still runs at 1000 but is gone at 500, "late" at the new
        // priority 400 waits for the next dispatch, and "late" at 250 is heard because that list
        // is read when its turn comes.
        _bus.Dispatch<Score>();
        Assert.Equal(["first", "removed", "last", "late"], _heard);

        _heard.Clear();
        _bus.Dispatch<Score>();
        Assert.Equal(["late", "last", "late"], _heard);
    }

    [Fact]
    public void An_action_taken_during_its_own_delivery_does_not_change_what_later_listeners_read()
    {
        _bus.Subscribe<Score>(score =>
        {
            if (score.Points >= 3)
                return;
            // The shared Score is still being delivered, so Get must hand out a spare; writing 2
            // into the shared one would change what the second listener reads. Inner dispatches
            // finish first, hence 3, 2, 1.
            var next = _bus.Get<Score>();
            next.Points = score.Points + 1;
            _bus.Dispatch(next);
        });
        _bus.Subscribe<Score>(score => _heard.Add($"{score.Points}"));

        var first = _bus.Get<Score>();
        Assert.Same(first, _bus.Get<Score>());
        first.Points = 1;
        _bus.Dispatch(first);

        Assert.Equal(["3", "2", "1"], _heard);
        Assert.Same(first, _bus.Get<Score>());
        Assert.Equal(0, first.Points);
    }

    [Fact]
    public void A_spare_state_action_is_injected_like_the_shared_one()
    {
        var nested = false;
        _bus.Subscribe<Raise>(raise =>
        {
            if (nested)
                return;
            nested = true;
            _bus.Dispatch<Raise>();
        });
        _bus.Dispatch<Raise>();
        // The shared and the spare action raise the same counter, which gives 2. A spare that had
        // not been injected would fail in Apply on a null State.
        Assert.Equal(2, _game.Container.Resolve<Raise>().State.Value);
    }

    [Fact]
    public void Nothing_is_applied_or_heard_without_a_target() => _game.Run(() =>
    {
        _bus.Dispatch(_bus.Get<Raise>(), null!);
        Assert.Equal("Tried to Dispatch to a null instance. Either pass a non null instance or Dispatch globally.", Assert.Single(_game.Reports.Errors));
        Assert.Equal(0, _game.Container.Resolve<Raise>().State.Value);
    });

    [Fact]
    public void A_failing_listener_reaches_the_sender_and_leaves_the_bus_usable()
    {
        Action<Score> failing = _ => throw new InvalidOperationException("no");
        _bus.Subscribe(failing);
        Assert.Throws<InvalidOperationException>(() => _bus.Dispatch<Score>());
        _bus.Unsubscribe(failing);
        // The shared action must be available again even though its delivery ended in an
        // exception.
        Assert.Same(_game.Container.Resolve<Score>(), _bus.Get<Score>());
    }

    [Fact]
    public void A_method_that_listens_to_any_action_shares_a_priority_with_the_others_and_can_leave()
    {
        // Kept in a variable because Unsubscribe has to be given the same delegate that was
        // subscribed.
        Action<IAction> any = action => _heard.Add($"any: {action.GetType().Name}");
        _bus.Subscribe<Score>(_ => _heard.Add("score"));
        _bus.Subscribe<Score>(any);
        _bus.Dispatch<Score>();
        _bus.Unsubscribe<Score>(any);
        _bus.Dispatch<Score>();
        Assert.Equal(["score", "any: Score", "score"], _heard);
    }

    [Fact]
    public void Nobody_hears_the_rest_of_a_dispatch_in_which_the_bus_is_cleaned_up()
    {
        _bus.Subscribe<Score>(_ => _bus.Cleanup(), 1000);
        _bus.Subscribe<Score>(_ => _heard.Add("later"));
        _bus.Dispatch<Score>();
        Assert.Empty(_heard);
    }

    private sealed class Score : BaseAction
    {
        public int Points;

        public override void ResetAction() => Points = 0;
    }

    private sealed class Counter
    {
        public int Value;
    }

    private sealed class Raise : BaseAction, IStateAction
    {
        public Counter State = null!;

        public void Inject(IResolver resolver)
        {
            // The first action to be injected binds the counter; later ones, spares included, find
            // it and share it.
            if (!resolver.CanResolve<Counter>())
                ((IContainer)resolver).Bind<Counter>().AsSingleton().Conclude();
            State = resolver.Resolve<Counter>();
        }

        public override void ResetAction() { }

        public void Apply() => State.Value++;
    }
}

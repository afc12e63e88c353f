/*
 * Checks how an energy pool refills with time, is spent, announces changes and is saved. The clock
 * is moved by hand, and a step of the game lets the open pool notice it. Load builds another pool
 * over the same saved data, which stands for the game being closed and opened again, so saved
 * changes must be written with SerializeDirty first.
 */
using Plovent.Framework;
using Tests.Framework;
using Vessick.Systems;

namespace Tests.Battles;

public sealed class EnergyTests : IDisposable
{
    private const int Tick = 600;

    private readonly TestGame _game = new();
    private readonly List<(int Old, int New)> _changes = [];
    private EnergySaveData _pool;

    public EnergyTests()
    {
        // Bound and subscribed before the pool is made, so that no announcement is missed.
        _game.Container.Bind<EnergyChangedAction>().AsSingleton().Conclude();
        _game.Actions.Subscribe<EnergyChangedAction>(change => _changes.Add((change.OldAmount, change.NewAmount)));
        _pool = Load(5);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// One energy is left after spending. 1500 seconds hold two ticks of 600, giving 3, and the 300
    /// left over leave 300 to wait. A thousand ticks stop at the maximum of 5 but keep the extra
    /// 100 seconds. A clock set back pays nothing and starts a full tick.
    /// </summary>
    [Theory]
    [InlineData(599, 1, 1)]
    [InlineData(1500, 3, 300)]
    [InlineData(Tick * 1000 + 100, 5, 500)]
    [InlineData(-100, 1, Tick)]
    [InlineData(-Tick * 1000, 1, Tick)]
    public void Time_pays_whole_ticks_and_keeps_the_rest_whether_the_game_is_open_or_closed(int seconds, int amount, int wait)
    {
        _game.Run(() => _pool.Spend(4));
        Serializer.SerializeDirty();
        Clock.Advance(seconds);
        var loaded = Load(5);
        // A step without time of its own: the open pool catches up with the moved clock.
        _game.Step(0);

        Assert.All([_pool, loaded], pool => Assert.Equal((amount, TimeSpan.FromSeconds(wait)), _game.Host.Run(() => (pool.CurrentEnergy, pool.TimeUntilNextTick))));
    }

    [Fact]
    public void Spending_is_announced_refused_beyond_the_amount_and_leaves_the_tick_running()
    {
        Clock.Advance(Tick + 200);
        _game.Step(0);
        _game.Run(() =>
        {
            Assert.Equal((true, false), (_pool.Spend(2), _pool.Spend(4)));
            Assert.Throws<ArgumentException>(() => _pool.Spend(-1));
            _pool.Add(9);
            // The full pool is 200 seconds into a tick, and neither spending nor adding restarts
            // it: 600 - 200 = 400. Adding 9 to 3 stops at 5, and the refused calls announce
            // nothing.
            Assert.Equal(TimeSpan.FromSeconds(400), _pool.TimeUntilNextTick);
        });
        Assert.Equal([(5, 3), (3, 5)], _changes);
    }

    [Fact]
    public void A_stored_amount_is_cut_to_a_lowered_maximum()
    {
        Serializer.SerializeDirty();
        _pool = Load(3);
        Assert.Equal(3, _pool.CurrentEnergy);
    }

    [Fact]
    public void Frames_between_two_ticks_save_nothing()
    {
        // The pool must be below its maximum so that a tick is pending; ten seconds then pass
        // without completing it.
        _game.Run(() => _pool.Spend(1));
        Serializer.SerializeDirty();
        for (var frame = 0; frame < 10; frame++)
            _game.Step(1);
        Assert.False(Serializer.hasDirtyData);
    }

    private ManualClock Clock => (ManualClock)_game.Host.Clock;

    private ISerializer Serializer => _game.Container.Resolve<ISerializer>();

    private EnergySaveData Load(int maximum) => _game.Host.Run(() =>
    {
        var pool = new EnergySaveData(new EnergyConfiguration("matches", maximum, maximum, Tick, 1));
        pool.Inject(_game.Container);
        return pool;
    });
}

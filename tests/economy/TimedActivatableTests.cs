/*
 * Checks how a timed activation drives the thing it controls, using a sale that switches a track
 * on and off. Load registers data for both and loads the sale entity; the tests then move the
 * clock with Step and compare the sale's state with the shared _heard list. Track writes its calls
 * to that list and the constructor's subscription adds the ended action, so the list shows the
 * order across both sources.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Tests.Framework;

namespace Tests.Economy;

public class TimedActivatableTests
{
    /// <summary>
    /// Durations and timeRemaining are in milliseconds while Step takes seconds, so Step(1800) uses
    /// up 1,800,000 of these 3,600,000.
    /// </summary>
    private const long Hour = 3_600_000;

    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];
    private readonly IEntityLoaderService _entities;

    public TimedActivatableTests()
    {
        _entities = _game.Host.Run(() => _game.Container.Resolve<IEntityLoaderService>());
        _game.Step(0);
        _game.Actions.Subscribe<TimedActivatableEndedAction>(action => _heard.Add($"{action.timedActivatable.instanceId} ended"));
    }

    [Fact]
    public void An_activation_ends_when_its_time_is_up_and_not_before_a_reset_begins_anew()
    {
        var sale = Load(defaultActive: true);
        Assert.Equal(["track on"], _heard);
        _game.Step(1800);
        _game.Run(() => Assert.Equal((true, Hour / 2), (sale.isActive, sale.timeRemaining)));

        // The second half hour brings the total to exactly the duration; the track is switched off
        // before the ended action is heard.
        _game.Step(1800);
        _game.Run(() => Assert.Equal((false, 0), (sale.isActive, sale.timeRemaining)));
        Assert.Equal(["track on", "track off", "sale ended"], _heard);

        // A completed activation refuses to start again: the call only warns, and the list stays
        // at three entries until Reset.
        _game.Run(sale.Activate);
        Assert.Equal("Attempted to activate completed ITimedActivatable.", Assert.Single(_game.Reports.Warnings));
        Assert.Equal(3, _heard.Count);

        _game.Run(sale.Reset);
        _game.Run(sale.Activate);
        Assert.Equal(["track reset", "track on"], _heard[3..]);
        _game.Run(() => Assert.Equal(Hour, sale.timeRemaining));
    }

    [Fact]
    public void An_activation_goes_on_after_the_game_was_closed()
    {
        var sale = Load(defaultActive: true);
        _game.Step(1800);
        _game.Run(() =>
        {
            _game.Container.Resolve<ISerializer>().SerializeDirty();
            _entities.UnloadEntity(sale);
        });
        _heard.Clear();
        // Time spent unloaded counts too: 1800 s before and 600 s here leave 1200 s, a third of
        // the hour.
        _game.Step(600);

        // With defaultActive false, being active can only come from the saved data; loading also
        // switches the track on again.
        sale = Load(defaultActive: false);
        _game.Run(() => Assert.Equal((true, Hour / 3), (sale.isActive, sale.timeRemaining)));
        _game.Step(1200);
        Assert.Equal(["track on", "track off", "sale ended"], _heard);
    }

    [Fact]
    public void What_it_controls_is_not_active_by_itself()
    {
        Load(defaultActive: false, trackActive: true);
        Assert.Equal(["track off"], _heard);
        Assert.Equal("track should not be default active since it is controlled by sale. track is now deactivated.", Assert.Single(_game.Reports.Warnings));
    }

    private Sale Load(bool defaultActive, bool trackActive = false) => _game.Host.Run(() =>
    {
        var data = _game.Container.Resolve<IDataLoaderService>();
        // The ids match those loaded next, so a second Load within one test can bring in other
        // definitions.
        data.ClearData([new SaleData(false), new TrackData(_heard, false)]);
        data.LoadData([new SaleData(defaultActive), new TrackData(_heard, trackActive)]);
        return _entities.LoadEntity<Sale, ITimedActivatableData>("sale");
    });

    private sealed class Sale() : TimedActivatable<IActivatable>("sale", "sale");

    private sealed class SaleData(bool startsActive) : ITimedActivatableData
    {
        public string id => "sale";
        public bool defaultActive => startsActive;
        public string activatableId => "track";
        public long duration => Hour;
        public bool isContentSpecific => false;

        public IEntity CreateEntity(string instanceId) => new Sale();
        public ISavedData CreateSavedData(string instanceId) => new TimedActivatableSavedData(instanceId);
    }

    private sealed class TrackData(List<string> heard, bool isActive) : IActivatableData
    {
        public string id => "track";

        public IEntity CreateEntity(string instanceId) => new Track(heard) { isActive = isActive };
    }

    /// <summary>
    /// Activate and Deactivate only record the call and leave isActive as CreateEntity set it, so
    /// the tests judge the track by the list.
    /// </summary>
    private sealed class Track(List<string> heard) : IActivatable
    {
        public string staticDataId => "track";
        public string instanceId => "track";
        public bool isActive { get; set; }

        public void Activate() => heard.Add("track on");
        public void Deactivate() => heard.Add("track off");
        public void Reset() => heard.Add("track reset");
        public void Inject(IResolver resolver) { }
        public void Initialize() { }
        public void Cleanup(IEntityLoaderService entityLoaderService) { }
    }
}

/*
 * Follows static data, and the entities made from it, through loading and unloading. The data
 * service registers data in the container; the entity service uses it to create an entity and its
 * saved record, counts the loads and removes both at the last unload. The listeners set up in the
 * constructor and the Lamp itself write into the same _heard list, so the order of announcements
 * and lifecycle calls can be compared directly.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;

namespace Tests.Framework;

public class EntityLoaderTests
{
    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];
    private readonly IDataLoaderService _data;
    private readonly IEntityLoaderService _entities;

    public EntityLoaderTests()
    {
        (_data, _entities) = _game.Host.Run(() => (_game.Container.Resolve<IDataLoaderService>(), _game.Container.Resolve<IEntityLoaderService>()));
        _game.Actions.Subscribe<EntityAddedAction>(action => _heard.Add($"{action.entity.instanceId} added"));
        _game.Actions.Subscribe<EntityInitializedAction>(action => _heard.Add($"{action.entity.instanceId} initialized"));
        _game.Actions.Subscribe<EntityRemovedAction>(action => _heard.Add($"{action.entity.instanceId} removed"));
    }

    [Fact]
    public void Data_is_found_by_every_type_it_has_until_it_is_cleared() => _game.Run(() =>
    {
        var lamp = new LampData("lamp", _heard);
        _data.LoadData([lamp]);
        // One object is registered under its class and under the data interfaces it implements, so
        // clearing it has to remove all of these entries.
        Assert.Same(lamp, _game.Container.Resolve<IStaticData>("lamp"));
        Assert.Same(lamp, _game.Container.Resolve<ILampData>("lamp"));
        Assert.Same(lamp, _game.Container.Resolve<LampData>("lamp"));
        Assert.False(_game.Container.CanResolve<IInjectable>("lamp"));

        _data.ClearData([lamp]);
        Assert.False(_game.Container.CanResolve<IStaticData>("lamp") || _game.Container.CanResolve<ILampData>("lamp") || _game.Container.CanResolve<LampData>("lamp"));
    });

    [Fact]
    public void Everybody_is_told_all_ids_by_type_also_of_data_that_was_there() => _game.Run(() =>
    {
        // Loaded before the listener subscribes, so that the second load meets data that is
        // already there and must still name it.
        var lamp = new LampData("lamp", _heard);
        _data.LoadData([lamp]);
        _game.Actions.Subscribe<StaticDataAddedAction>(action =>
        {
            // A listener may load more data while it reads.
            if (action.dataIdDict.ContainsKey(typeof(LampData)))
                _data.LoadData([new TagData("extra")]);
            // The load above announces itself at once, so "extra" is written first. That inner
            // announcement has no LampData, which stops the recursion, and the ids being read by
            // the outer one stay as they were.
            _heard.Add(string.Join(", ", action.dataIdDict.Select(entry => $"{entry.Key.Name}: {string.Join(' ', entry.Value)}")));
        });
        _data.LoadData([new TagData("t1"), lamp, new TagData("t2")]);
        Assert.Equal(["TagData: extra", "TagData: t1 t2, LampData: lamp"], _heard);
    });

    [Fact]
    public void An_entity_lives_from_its_first_load_to_its_last_unload() => _game.Run(() =>
    {
        _data.LoadData([new LampData("lamp", _heard)]);

        var lamp = _entities.LoadEntity<Lamp, ILampData>("lamp");
        // This second load returns the same lamp and is counted, without a further injection or
        // announcement. An empty instance id gives the same entity as none.
        Assert.Same(lamp, _entities.LoadEntity<Lamp, ILampData>("lamp", ""));
        Assert.Equal(["injected", "lamp added", "Initialize", "lamp initialized"], _heard);

        _heard.Clear();
        _entities.UnloadEntity(lamp);
        Assert.True(_game.Container.CanResolve<IEntity>("lamp"));
        Assert.Empty(_heard);

        _entities.UnloadEntity(lamp);
        // Removal is announced before Cleanup runs, so listeners still meet an entity that has not
        // been cleaned up.
        Assert.Equal(["lamp removed", "Cleanup"], _heard);
        Assert.False(_game.Container.CanResolve<IEntity>("lamp") || _game.Container.CanResolve<ISavedData>("lamp"));

        // A third unload exceeds the two loads; it is reported as an error and not thrown.
        _entities.UnloadEntity(lamp);
        Assert.Equal("Entity <b>lamp</b> has never been loaded with EntityLoaderService", Assert.Single(_game.Reports.Errors));
    });

    [Fact]
    public void A_record_of_one_content_is_stored_under_its_name_and_found_under_the_entity() => _game.Run(() =>
    {
        _data.LoadData([new LampData("lamp", _heard) { isContentSpecific = true }]);
        _entities.LoadEntity<Lamp, ILampData>("lamp", "lamp_1");
        // With isContentSpecific set, the record is created with the longer name for storage,
        // while the container knows it by the plain instance id.
        Assert.Equal("mg_content_lamp_1", _game.Container.Resolve<LampRecord>("lamp_1").SavedId);
    });

    [Fact]
    public void An_entity_without_data_is_reported_and_not_loaded() => _game.Run(() =>
    {
        _data.LoadData([new LampData("b", _heard)]);
        var lamps = _entities.LoadEntities<Lamp, ILampData>(["a", "b"]);
        Assert.Equal([null, "b"], lamps.Select(lamp => lamp?.instanceId));
        Assert.Null(_entities.LoadEntity<Lamp, ILampData>("c"));
        Assert.Contains(_game.Reports.Exceptions, report => report is DataException { Message: var message }
            && message == $"Failed to load data of type <b>{typeof(ILampData).FullName}</b> with Id <b>c</b>");

        // The list still holds the null for "a", which the unload has to pass over to reach "b".
        _entities.UnloadEntities(lamps);
        Assert.Equal("Cleanup", _heard[^1]);
    });

    private interface ILampData : IEntityData, ISavedDataProvider;

    private sealed class LampData(string dataId, List<string> heard) : ILampData
    {
        public string id => dataId;
        public bool isContentSpecific { get; init; }

        public IEntity CreateEntity(string instanceId) => new Lamp(id, instanceId, heard);

        public ISavedData CreateSavedData(string instanceId) => new LampRecord(instanceId);
    }

    private sealed class Lamp(string dataId, string ownId, List<string> heard) : IEntity
    {
        public string staticDataId => dataId;
        public string instanceId => ownId;

        public void Inject(IResolver resolver) => heard.Add("injected");
        public void Initialize() => heard.Add("Initialize");
        public void Cleanup(IEntityLoaderService entityLoaderService) => heard.Add("Cleanup");
    }

    private sealed class LampRecord(string savedId) : ISavedData
    {
        public readonly string SavedId = savedId;
        public long timeCreated => 0;
        public long timeModified => 0;

        public void Delete() { }
        public void Reset() { }
    }
}

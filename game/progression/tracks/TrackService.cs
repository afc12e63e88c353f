/*
 * Loads and unloads track entities as static data comes and goes. Inject must run before
 * Initialize, which subscribes to the two data actions; Cleanup ends both subscriptions. The
 * service keeps no list of tracks itself but asks the entity resolver.
 */
namespace Plovent.Implementation;

/// <summary>Keeps a track alive for as long as its data is loaded.</summary>
public class TrackService : ITrackService
{
    private IActionService _actionService = null!;
    private IEntityLoaderService _entityLoaderService = null!;
    private IEntityResolver _entityResolver = null!;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService.Subscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
        // Called last, so both subscriptions stand when the caller hears back.
        callback?.Invoke(this);
    }

    public void Cleanup()
    {
        // Works because delegates for the same method on the same object compare equal, so this
        // must name the handlers that Initialize used.
        _actionService.Unsubscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService.Unsubscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
    }

    public ITrack[] GetAllTracks() => _entityResolver.ResolveAll<ITrack>();

    private void OnStaticDataAdded(StaticDataAddedAction action)
    {
        _entityLoaderService.LoadEntitiesOf<ITimedActivatable, ITimedTrackData>(action);
        _entityLoaderService.LoadEntitiesOf<ITrack, ITrackData>(action);
    }

    private void OnStaticDataRemoved(StaticDataRemovedAction action)
    {
        // Mirrors the loading pair for pair; a type pair added there needs its counterpart here,
        // or its entities would stay.
        _entityLoaderService.UnloadEntitiesOf<ITimedActivatable, ITimedTrackData>(action, _entityResolver);
        _entityLoaderService.UnloadEntitiesOf<ITrack, ITrackData>(action, _entityResolver);
    }
}

namespace Plovent.Implementation;

/// <summary>Keeps a track alive for as long as its data is loaded.</summary>
public class TrackService : EntityKeepingService<ITrack, ITrackData>, ITrackService
{
    public ITrack[] GetAllTracks() => _entityResolver.ResolveAll<ITrack>();

    protected override void OnStaticDataAdded(StaticDataAddedAction action)
    {
        _entityLoaderService.LoadEntitiesOf<ITimedActivatable, ITimedTrackData>(action);
        base.OnStaticDataAdded(action);
    }

    protected override void OnStaticDataRemoved(StaticDataRemovedAction action)
    {
        _entityLoaderService.UnloadEntitiesOf<ITimedActivatable, ITimedTrackData>(action, _entityResolver);
        base.OnStaticDataRemoved(action);
    }
}

namespace Plovent.Implementation;

/// <summary>A service that keeps one kind of entity alive for as long as its data is loaded.</summary>
public abstract class EntityKeepingService<TEntity, TData> : IService where TEntity : class, IEntity where TData : class, IEntityData
{
    protected IActionService _actionService = null!;
    protected IEntityLoaderService _entityLoaderService = null!;
    protected IEntityResolver _entityResolver = null!;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public virtual void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService.Subscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
        callback?.Invoke(this);
    }

    public virtual void Cleanup()
    {
        _actionService.Unsubscribe<StaticDataAddedAction>(OnStaticDataAdded);
        _actionService.Unsubscribe<StaticDataRemovedAction>(OnStaticDataRemoved);
    }

    protected virtual void OnStaticDataAdded(StaticDataAddedAction action) => _entityLoaderService.LoadEntitiesOf<TEntity, TData>(action);

    protected virtual void OnStaticDataRemoved(StaticDataRemovedAction action) => _entityLoaderService.UnloadEntitiesOf<TEntity, TData>(action, _entityResolver);
}

namespace Plovent.Implementation;

/// <summary>Makes entities, binds them with their saved records, and removes them when nobody uses them any more.</summary>
public class EntityLoaderService : BindingService, IEntityLoaderService
{
    private readonly Dictionary<IEntity, int> _referenceDict = new(ReferenceEqualityComparer.Instance);
    private SerializationService _serializationService = null!;

    protected IResolver _resolver = null!;
    protected IActionService? _actionService;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _serializationService = resolver.Resolve<SerializationService>();
    }

    public override void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public override void Cleanup()
    {
        _referenceDict.Clear();
        _resolver = null!;
        _actionService = null;
        _serializationService = null!;
        base.Cleanup();
    }

    public virtual TReturn LoadEntity<TReturn, TData>(string dataId, string? instanceId = null)
        where TReturn : IEntity where TData : IEntityData
    {
        if (string.IsNullOrEmpty(instanceId))
            instanceId = dataId;
        if (!_resolver.CanResolve<TReturn>(instanceId))
            CreateEntity<TData>(dataId, instanceId);
        var result = _resolver.Resolve<TReturn>(instanceId);
        if (result == null || !TrackReference(result))
            return result!;

        DispatchToEntity<EntityAddedAction>(result);
        result.Initialize();
        DispatchToEntity<EntityInitializedAction>(result);
        return result;
    }

    public virtual TReturn[] LoadEntities<TReturn, TData>(string[] dataIds) where TReturn : IEntity where TData : IEntityData =>
        LoadEntities<TReturn, TData>(_resolver.ResolveAll<TData>(dataIds));

    /// <summary>Loads an entity for every record of the kind.</summary>
    public virtual TReturn[] LoadAllEntities<TReturn, TData>() where TReturn : IEntity where TData : IEntityData =>
        LoadEntities<TReturn, TData>(_resolver.ResolveAll<TData>());

    /// <summary>One entity per record, in their order; none for a missing record, which has been reported.</summary>
    public virtual TReturn[] LoadEntities<TReturn, TData>(TData[] datas) where TReturn : IEntity where TData : IEntityData =>
        Array.ConvertAll(datas, data => data == null ? default! : LoadEntity<TReturn, TData>(data.id));

    public virtual void UnloadEntities<TEntity>(TEntity[] entities) where TEntity : IEntity
    {
        foreach (var entity in entities)
            UnloadEntity(entity);
    }

    /// <summary>Bears a missing entity: one without data was never made.</summary>
    public virtual void UnloadEntity<TEntity>(TEntity entity) where TEntity : IEntity
    {
        if (entity == null || !UntrackReference(entity))
            return;
        UnbindEntity(entity);
        DispatchToEntity<EntityRemovedAction>(entity);
        entity.Cleanup(this);
    }

    protected virtual void CreateEntity<TData>(string dataId, string instanceId) where TData : IEntityData
    {
        var data = _resolver.Resolve<TData>(dataId);
        if (data == null)
        {
            PloventLog.LogException(new DataException($"Failed to load data of type <b>{typeof(TData).FullName}</b> with Id <b>{dataId}</b>"));
            return;
        }
        var entity = data.CreateEntity(instanceId);
        BindObject(entity, entity.instanceId);

        if (data is not ISavedDataProvider provider)
            return;
        var savedId = provider.isContentSpecific ? _serializationService.GenerateContentSpecificSavedId(instanceId) : instanceId;
        BindObject(provider.CreateSavedData(savedId), entity.instanceId);
    }

    /// <summary>Counts one more user; true for the first.</summary>
    protected virtual bool TrackReference(IEntity result)
    {
        var count = _referenceDict.GetValueOrDefault(result) + 1;
        _referenceDict[result] = count;
        return count == 1;
    }

    /// <summary>Counts one user less; true for the last.</summary>
    protected virtual bool UntrackReference(IEntity entity)
    {
        if (!_referenceDict.TryGetValue(entity, out var count))
        {
            PloventLog.LogError($"Entity <b>{entity.instanceId}</b> has never been loaded with {GetType().Name}");
            return false;
        }
        if (count > 1)
            _referenceDict[entity] = count - 1;
        else
            _referenceDict.Remove(entity);
        return count == 1;
    }

    /// <summary>The saved state itself stays stored.</summary>
    protected virtual void UnbindEntity(IEntity entity)
    {
        UnbindObject(entity, entity.instanceId);
        if (_resolver.CanResolve<ISavedData>(entity.instanceId))
            UnbindObject(_resolver.Resolve<ISavedData>(entity.instanceId), entity.instanceId);
    }

    private void DispatchToEntity<TAction>(IEntity entity) where TAction : EntityAction
    {
        var action = _actionService!.Get<TAction>();
        action.entity = entity;
        _actionService.Dispatch(action, entity);
    }
}

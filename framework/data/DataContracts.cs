namespace Plovent.Framework;

/// <summary>A read-only record of the designers, known by its id.</summary>
public interface IStaticData
{
    string id { get; }
}

/// <summary>Static data that knows which values make no sense. Content with faults is refused when it is built; the game reports them.</summary>
public interface ICheckedData
{
    /// <summary>One sentence for each fault.</summary>
    IEnumerable<string> FindFaults();
}

/// <summary>Static data from which a live object of the game is made.</summary>
public interface IEntityData : IStaticData
{
    IEntity CreateEntity(string instanceId);
}

/// <summary>Static data whose entity keeps a saved record.</summary>
public interface ISavedDataProvider : IStaticData
{
    /// <summary>Whether the record belongs to the content being played rather than to the player as a whole.</summary>
    bool isContentSpecific { get; }

    ISavedData CreateSavedData(string instanceId);
}

/// <summary>A live object of the game: a room, a currency, a goal, a stage.</summary>
public interface IEntity : IInjectable
{
    string staticDataId { get; }
    string instanceId { get; }

    void Initialize();

    /// <summary>Takes the loader that unloads the entity, so that it can unload entities of its own.</summary>
    void Cleanup(IEntityLoaderService entityLoaderService);
}

/// <summary>Binds static data under its id and every type it can be asked for by.</summary>
public interface IDataLoaderService : IService
{
    void LoadData(IStaticData[] data);
    void ClearData(IStaticData[] data);
}

/// <summary>Makes entities from their static data and counts who uses them: the first load creates, the last unload removes.</summary>
public interface IEntityLoaderService : IService
{
    /// <summary>Without an instance id the entity is known by its data id.</summary>
    TReturn LoadEntity<TReturn, TData>(string dataId, string? instanceId = null) where TReturn : IEntity where TData : IEntityData;

    TReturn[] LoadEntities<TReturn, TData>(string[] dataIds) where TReturn : IEntity where TData : IEntityData;
    void UnloadEntity<TEntity>(TEntity entity) where TEntity : IEntity;
    void UnloadEntities<TEntity>(TEntity[] entities) where TEntity : IEntity;
}

/// <summary>A data asset that others name by id.</summary>
public interface IGuidReferenceableAsset
{
    string id { get; }
}

/// <summary>A data asset that holds one record.</summary>
public interface IGuidReferenceableAsset<out TData> : IGuidReferenceableAsset
{
    TData data { get; }
}

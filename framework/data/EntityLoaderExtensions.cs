namespace Plovent.Implementation;

/// <summary>For services whose entities live exactly as long as their data is loaded.</summary>
public static class EntityLoaderExtensions
{
    public static void LoadEntitiesOf<TEntity, TData>(this IEntityLoaderService loader, StaticDataAddedAction added)
        where TEntity : class, IEntity
        where TData : class, IEntityData
    {
        foreach (var (type, ids) in added.dataIdDict)
            if (typeof(TData).IsAssignableFrom(type))
                loader.LoadEntities<TEntity, TData>([.. ids]);
    }

    public static void UnloadEntitiesOf<TEntity, TData>(this IEntityLoaderService loader, StaticDataRemovedAction removed, IEntityResolver resolver)
        where TEntity : class, IEntity
        where TData : class, IEntityData
    {
        foreach (var (type, ids) in removed.dataIdDict)
            if (typeof(TData).IsAssignableFrom(type))
                loader.UnloadEntities(resolver.ResolveAll<TEntity>([.. ids]));
    }
}

namespace Marrowby.UI;

/// <summary>The objects of a pool: those that wait and those in use. Whoever uses the pool fills it.</summary>
public class PoolerModel : Component
{
    [Stored] public Pool Pooler = new();

    public Queue<SceneObject> ObjectPool { get; } = [];
    public List<SceneObject> SpawnedObjects { get; } = [];

    /// <summary>What the pool is filled with, and how often.</summary>
    public class Pool
    {
        [Stored] public SceneObject? template;
        [Stored] public int size;
    }
}

/// <summary>Hands out short-lived objects again and again.</summary>
public class PoolerController : Component
{
    [Stored] public PoolerModel? model;

    public SceneObject? SpawnObjectFromPool()
    {
        if (model is null || !model.ObjectPool.TryDequeue(out var spawned))
        {
            Log.Error("SpawnObjectFromPool called for pool that has no more items pooled: " + model?.Object.Name);
            return null;
        }
        spawned.Active = true;
        model.SpawnedObjects.Add(spawned);
        return spawned;
    }

    public void ReturnObjectToPool(SceneObject obj)
    {
        if (model is null)
            return;
        model.ObjectPool.Enqueue(obj);
        obj.Active = false;
        model.SpawnedObjects.Remove(obj);
    }

    public void ReturnAllToPool()
    {
        for (var i = (model?.SpawnedObjects.Count ?? 0) - 1; i >= 0; i--)
            if (model!.SpawnedObjects[i].IsAlive())
                ReturnObjectToPool(model.SpawnedObjects[i]);
    }

    public List<SceneObject> GetSpawnedObjects() => model?.SpawnedObjects ?? [];
}

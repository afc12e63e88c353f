namespace Engine;

/// <summary>Finds, loads, counts and releases everything that content is made of.</summary>
public sealed class AssetSystem
{
    /// <summary>Loads an asset by kind and name, or answers none and reports why.</summary>
    public Task<T?> Load<T>(string id) where T : class => Task.FromResult<T?>(null);

    public void Release(string id) { }
}

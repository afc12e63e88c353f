namespace Vessick.Common;

/// <summary>Loads and releases whole collections of assets, and holds back what a new player has not downloaded yet.</summary>
public static class AddressableExtensions
{
    /// <summary>From this stage on the game uses downloaded content.</summary>
    public const int EndOfFtueStageIndex = 5;

    public static int GetStageIndex() => Preferences.GetInt(ProgressPrefs.CurrentStageIndex);

    /// <summary>Loads every reference that names an asset; fails when one of them fails.</summary>
    public static Task LoadCollection<T>(this IReadOnlyList<AssetReference<T>> references) where T : class =>
        Task.WhenAll(references.Where(reference => reference.HasId).Select(LoadRequired).ToArray());

    /// <summary>Loads an asset without which the game cannot go on.</summary>
    public static async Task<T> LoadRequired<T>(this AssetReference<T> reference) where T : class =>
        await reference.Load() ?? throw new KeyNotFoundException($"The game cannot do without \"{reference.Id}\".");

    /// <summary>Loads what is not loaded yet and may be; a failed load counts as done.</summary>
    public static Task LoadCollection<T>(this IReadOnlyList<MultiMappedAssetReference<T>> references, Action<float>? onProgress = null) where T : class
    {
        var mayUseDownloads = GetStageIndex() >= EndOfFtueStageIndex;
        var loads = new List<Task>();
        foreach (var reference in references)
            if (reference.AssetReference is { HasId: true, State: AssetState.None } && (mayUseDownloads || !reference.RequiresDownload))
                loads.Add(reference.AssetReference.Load());
        return loads.LoadWithProgress(onProgress);
    }

    public static void UnloadCollection<T>(this IReadOnlyList<AssetReference<T>> references) where T : class
    {
        foreach (var reference in references)
            reference.Release();
    }

    public static void UnloadCollection<T>(this IReadOnlyList<MultiMappedAssetReference<T>> references) where T : class
    {
        foreach (var reference in references)
            reference.AssetReference.Release();
    }
}

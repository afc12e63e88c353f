namespace Vessick.Assets;

/// <summary>The assets of one kind that a database holds, each under one or more ids.</summary>
[Record]
public class MultiMappedAssetCollection<T> : IMultiMappedAssetCollection where T : class
{
    [Stored] private List<MultiMappedAssetReference<T>> _assetReferences = [];
    [Stored] private T? _assetPlaceholder;

    public Task LoadCollection() => _assetReferences.LoadCollection();

    public void UnloadCollection() => _assetReferences.UnloadCollection();

    public bool CollectionLoaded()
    {
        foreach (var reference in _assetReferences)
            if (reference.AssetReference.State == AssetState.None)
                return false;
        return true;
    }

    public bool TryGetAssetFromId<TOut>(string id, out TOut? asset) where TOut : class
    {
        if (typeof(TOut) != typeof(T))
            throw new TypeAccessException(
                $"Method {nameof(TryGetAssetFromId)} tried to access asset of different type {typeof(TOut).FullName} than the required type {typeof(T).FullName}");
        foreach (var reference in _assetReferences)
        {
            if (!reference.HasId(id))
                continue;
            asset = reference.AssetReference.Asset as TOut;
            return true;
        }
        asset = _assetPlaceholder as TOut;
        return false;
    }
}

/// <summary>Where and how an author's tool searches the files for the entries of a collection.</summary>
public record MultiMappedCollectionSearchConditionValues(
    string folderPath, string searchPattern, SearchOption searchOption, List<string> searchExcludes, List<string> searchTerms);

/// <summary>A collection and the key under which its database keeps it.</summary>
public readonly record struct AssetDatabasePairing(string AssetId, IMultiMappedAssetCollection AssetCollection);

/// <summary>A database's collections by their asset key.</summary>
public class AssetDatabaseDictionary
{
    private readonly Dictionary<string, IMultiMappedAssetCollection> _collections = new(StringComparer.Ordinal);

    public AssetDatabaseDictionary(params IEnumerable<AssetDatabasePairing> pairings)
    {
        foreach (var (key, collection) in pairings)
            if (!_collections.TryAdd(key, collection))
                Log.Error($"Duplicate element with key '{key}' already exists in the {GetType().FullName}");
    }

    public Task LoadAssets() => Task.WhenAll(_collections.Values.Select(collection => collection.LoadCollection()).ToArray());

    public void UnloadAssets()
    {
        foreach (var collection in _collections.Values)
            collection.UnloadCollection();
    }

    public bool AssetsLoaded() => _collections.Values.All(collection => collection.CollectionLoaded());

    public bool TryGetAssetFromId<T>(string key, string id, out T? asset) where T : class
    {
        if (_collections.TryGetValue(key, out var collection))
            return collection.TryGetAssetFromId(id, out asset);
        Log.Error($"Key '{key}' does not exist within the dictionary.");
        asset = null;
        return false;
    }
}

/// <summary>The keys under which the databases keep their collections.</summary>
public static class AssetDatabaseDefinitions
{
    public const string GoalIcon = "goalIcon";
    public const string RarityColor = "rarityColor";
    public const string MediumCurrencyIcon = "mediumCurrencyIcon";
    public const string MediumOutlineCurrencyIcon = "mediumOutlineCurrencyIcon";
    public const string LargeCurrencyIcon = "largeCurrencyIcon";
    public const string LargeOutlineCurrencyIcon = "largeOutlineCurrencyIcon";
    public const string CharacterHead = "characterHead";
    public const string CharacterPortrait = "characterPortrait";
    public const string CharacterFull = "characterFull";
    public const string Character = "character";
    public const string WeaponCard = "weaponCard";
    public const string WeaponFull = "weaponFull";
    public const string ModifierIcon = "modifierIcon";
    public const string GeneratorIcon = "generatorIcon";
    public const string GeneratorMapActive = "generatorMapActive";
    public const string GeneratorMapInactive = "generatorMapInactive";
    public const string Gacha = "gacha";
    public const string Currency = "currency";
    public const string CurrencyPackIcon = "currencyPackIcon";
    public const string Offer = "offer";
    public const string LoadingScreen = "loadingScreenSprite";
    public const string EventEntryIcon = "eventEntryIcon";
    public const string EventPanelBanner = "eventPanelBanner";
    public const string ThemeRecolourData = "themeRecolourData";
    public const string GeneratorPrefab = "GeneratorPrefab";
    public const string WorkerPrefab = "WorkerPrefab";
    public const string PrizeAreaPrefab = "PrizeAreaPrefab";
}

/*
 * Gives derived databases lazy access to their collections: the first load, unload, check or
 * lookup builds a dictionary from GetAssetPairings, and later ones reuse it until it is unloaded.
 */
namespace Vessick.Assets;

/// <summary>A set of asset collections that is loaded and released as a whole.</summary>
public abstract class BaseAssetDatabase : DataAsset, IAssetDatabase
{
    [Stored] private string _themeId = "";

    private AssetDatabaseDictionary? _assetDatabaseDictionary;

    public string ThemeId => _themeId;

    protected AssetDatabaseDictionary AssetDatabaseDictionary => _assetDatabaseDictionary ??= new AssetDatabaseDictionary(GetAssetPairings());

    public virtual Task LoadAssets() => AssetDatabaseDictionary.LoadAssets();

    public virtual void UnloadAssets()
    {
        AssetDatabaseDictionary.UnloadAssets();
        // Dropping the dictionary makes the next use ask GetAssetPairings again, so the pairings
        // must stay readable more than once.
        _assetDatabaseDictionary = null;
    }

    public virtual bool AssetsLoaded() => AssetDatabaseDictionary.AssetsLoaded();

    protected abstract IEnumerable<AssetDatabasePairing> GetAssetPairings();

    protected bool TryGet<T>(string key, string id, out T? asset) where T : class => AssetDatabaseDictionary.TryGetAssetFromId(key, id, out asset);
}

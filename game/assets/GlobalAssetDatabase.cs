/*
 * Looks up icons, rarity colours and avatars that do not depend on the played content, and keeps
 * small databases of single themes beside them. Gather fills the list of theme databases and has
 * to run before LoadAssets, which loads this database's collections and the theme databases
 * together. A theme database is then found by its theme id and asked for its assets without a
 * further id. Both classes get their dictionary from the base class and add pairings and typed
 * access.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.Assets;

/// <summary>What all contents share, and a glimpse of every theme.</summary>
[Record]
public class GlobalAssetDatabase : BaseAssetDatabase, IGlobalAssetDatabase, IFolderDatabase
{
    [Stored] private MultiMappedAssetCollection<Sprite> _goalIconReferences = new();
    [Stored] private MultiMappedAssetCollection<RarityColorDisplayData> _rarityColorReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _avatarPortraitReferences = new();

    private List<MetaAssetDatabase> _metaAssetDatabases = [];

    public void Gather(IReadOnlyList<object> records) => _metaAssetDatabases = [.. records.OfType<MetaAssetDatabase>()];

    public override Task LoadAssets() => Task.WhenAll(base.LoadAssets(), LoadMetaAssets());

    /// <summary>
    /// Skips what is loaded already, so a repeated call fetches only what is missing, and an empty
    /// list gives a finished task at once.
    /// </summary>
    public Task LoadMetaAssets() => Task.WhenAll(
        _metaAssetDatabases.Where(database => !database.AssetsLoaded()).Select(database => database.LoadAssets()).ToArray());

    public bool TryGetGoalIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.GoalIcon, id, out sprite);

    public bool TryGetRarityColor(string rarityID, out Color color)
    {
        var found = TryGet<RarityColorDisplayData>(AssetDatabaseDefinitions.RarityColor, rarityID, out var data);
        // White stands in for a missing colour, so only the returned bool tells a white rarity
        // from an unknown one.
        color = data?.RarityColor ?? Color.White;
        return found && data is not null;
    }

    /// <summary>
    /// Avatars use the same key as the character portraits of a content, without a clash, because
    /// each database has its own dictionary.
    /// </summary>
    public bool TryGetAvatarPortrait(string avatarId, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.CharacterPortrait, avatarId, out sprite);

    public bool TryGetMetaAssetDatabase(string themeId, [NotNullWhen(true)] out IThemeMetaDatabase? metaAssetDatabase)
    {
        // An unknown theme gives null and false with an error in the log; unlike a missing stage
        // it does not throw.
        metaAssetDatabase = _metaAssetDatabases.Find(database => database.ThemeId == themeId);
        if (metaAssetDatabase is null)
            Log.Error($"ThemeID: {themeId} was not found within the collection of {typeof(IThemeMetaDatabase).FullName}, returning null.");
        return metaAssetDatabase is not null;
    }

    protected override IEnumerable<AssetDatabasePairing> GetAssetPairings() =>
    [
        new(AssetDatabaseDefinitions.GoalIcon, _goalIconReferences),
        new(AssetDatabaseDefinitions.RarityColor, _rarityColorReferences),
        new(AssetDatabaseDefinitions.CharacterPortrait, _avatarPortraitReferences),
    ];
}

/// <summary>What is shown of a theme while another one is played. Each asset lies under the text of its key.</summary>
[Record]
public class MetaAssetDatabase : BaseAssetDatabase, IThemeMetaDatabase
{
    [Stored] private MultiMappedAssetCollection<Sprite> _loadingScreenImageReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _eventEntryIconImageReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _eventPanelBannerImageReferences = new();
    [Stored] private MultiMappedAssetCollection<BaseThemeRecolourData> _themeRecolourDataAssetReferences = new();

    public bool TryGetThemeRecolourData(out BaseThemeRecolourData? data) => TryGet(AssetDatabaseDefinitions.ThemeRecolourData, out data);

    public bool TryGetLoadingScreenSprite(out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.LoadingScreen, out sprite);

    public bool TryGetEventEntryIcon(out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.EventEntryIcon, out sprite);

    public bool TryGetEventPanelBanner(out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.EventPanelBanner, out sprite);

    protected override IEnumerable<AssetDatabasePairing> GetAssetPairings() =>
    [
        new(AssetDatabaseDefinitions.LoadingScreen, _loadingScreenImageReferences),
        new(AssetDatabaseDefinitions.EventEntryIcon, _eventEntryIconImageReferences),
        new(AssetDatabaseDefinitions.EventPanelBanner, _eventPanelBannerImageReferences),
        new(AssetDatabaseDefinitions.ThemeRecolourData, _themeRecolourDataAssetReferences),
    ];

    /// <summary>
    /// Passes the key as the id too, so each collection must hold a reference whose id matches its
    /// key's text, or the lookup finds nothing.
    /// </summary>
    private bool TryGet<T>(string key, out T? asset) where T : class => TryGet(key, key, out asset);
}

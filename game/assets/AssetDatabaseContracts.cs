using System.Diagnostics.CodeAnalysis;

namespace Marrowby.Assets
{
    /// <summary>The pictures, colours and templates of one theme, content or stage, by the ids of what they show.</summary>
    public interface IAssetDatabase
    {
        string ThemeId { get; }

        /// <summary>Completes when everything in the database has loaded.</summary>
        Task LoadAssets();
        void UnloadAssets();

        /// <summary>Whether every load was started, not whether every asset is there.</summary>
        bool AssetsLoaded();
    }

    /// <summary>What all contents share. Every look-up here and below may answer true with no asset while it still loads.</summary>
    public interface IGlobalAssetDatabase : IAssetDatabase
    {
        Task LoadMetaAssets();
        bool TryGetGoalIcon(string id, out Sprite? sprite);
        /// <summary>White when the rarity has no colour.</summary>
        bool TryGetRarityColor(string rarityID, out Color color);
        bool TryGetAvatarPortrait(string avatarId, out Sprite? sprite);
        bool TryGetMetaAssetDatabase(string themeId, [NotNullWhen(true)] out IThemeMetaDatabase? metaAssetDatabase);
    }

    /// <summary>What is shown of a theme while another one is played.</summary>
    public interface IThemeMetaDatabase
    {
        bool TryGetThemeRecolourData(out BaseThemeRecolourData? data);
        bool TryGetLoadingScreenSprite(out Sprite? sprite);
        bool TryGetEventEntryIcon(out Sprite? sprite);
        bool TryGetEventPanelBanner(out Sprite? sprite);
    }

    /// <summary>The templates that stand in the world of one stage.</summary>
    public interface IStageAssetDatabase : IAssetDatabase
    {
        bool TryGetGeneratorPrefab(string id, out Template? template);
        bool TryGetWorkerPrefab(string id, out Template? template);
        bool TryGetPrizeAreaPrefab(out Template? template);
    }

    /// <summary>Which theme belongs to the main game and to each live event.</summary>
    public interface IThemeIdDatabase
    {
        string MainGameTheme { get; }
        bool TryGetThemeIdFromEventSettingsId(string eventSettingsId, out string themeId);
    }

    /// <summary>Hands out the asset databases of what is being played.</summary>
    public interface IAssetDatabaseProvider
    {
        IGlobalAssetDatabase? GlobalContentAssetDatabase { get; }
        IAssetDatabase? CurrentThemeAssetDatabase { get; }
        IStageAssetDatabase? CurrentStageAssetDatabase { get; }
        IThemeIdDatabase? ThemeIdDatabase { get; }
        Task LoadMetaAssetDatabases();
        void Cleanup();
    }
}

namespace Vessick.Assets
{
    /// <summary>Everything that one content shows of its currencies, figures, rooms, crates and offers.</summary>
    public interface IContentAssetDatabase : IAssetDatabase
    {
        IGlobalAssetDatabase GlobalAssetDatabase { get; }
        bool IsMainGameContent { get; }
        Task LoadStageAssets(string stageId);
        void UnloadStageAssets(string stageId);
        bool TryGetMediumCurrencyIcon(string id, out Sprite? sprite);
        bool TryGetMediumOutlineCurrencyIcon(string id, out Sprite? sprite);
        bool TryGetLargeCurrencyIcon(string id, out Sprite? sprite);
        bool TryGetLargeOutlineCurrencyIcon(string id, out Sprite? sprite);
        bool TryGetCharacterHead(string id, out Sprite? sprite);
        bool TryGetCharacterPortrait(string id, out Sprite? sprite);
        bool TryGetCharacterFull(string id, out Sprite? sprite);
        bool TryGetCharacterData(string id, out CharacterAssetData? characterAssetData);
        bool TryGetWeaponCard(string id, out Sprite? sprite);
        bool TryGetWeaponFull(string id, out Sprite? sprite);
        bool TryGetGeneratorIcon(string id, out Sprite? sprite);
        bool TryGetModifierIcon(string id, out Sprite? sprite);
        bool TryGetGeneratorMapActive(string id, out Sprite? sprite);
        bool TryGetGachaData(string id, out GachaAssetData? gachaAssetData);
        bool TryGetCurrencyData(string id, out CurrencyAssetData? currencyAssetData);
        bool TryGetCurrencyPackIcon(string id, out Sprite? sprite);
        bool TryGetOfferData(string id, out OfferAssetData? offerAssetData);
    }

    public interface IContentAssetDatabaseProvider : IAssetDatabaseProvider
    {
        /// <summary>The database of the content being played.</summary>
        IContentAssetDatabase? CurrentContentAssetDatabase { get; }
    }

    /// <summary>A set of assets that loads and goes as a whole.</summary>
    public interface IMultiMappedAssetCollection
    {
        Task LoadCollection();
        void UnloadCollection();
        bool CollectionLoaded();
        bool TryGetAssetFromId<TOut>(string id, out TOut? asset) where TOut : class;
    }
}

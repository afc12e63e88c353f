/*
 * Keeps a content's collections under fixed keys and looks assets up by key and id, with a missing
 * second form replaced by a plainer one when the pairings are built. Stage databases are gathered
 * apart from this and found by stage id. LoadAssets covers only the content's own collections, so
 * a stage has to be loaded and unloaded by its own calls. Gather must run before a stage is looked
 * up, because an unknown stage id throws instead of returning nothing.
 */
namespace Vessick.Assets;

/// <summary>
/// The pictures and looks of one content, and its stages with what stands in them. Pictures that have no other form for a
/// second use (an outline, a larger size) serve for both.
/// </summary>
[Record]
public class ContentAssetDatabase : BaseAssetDatabase, IContentAssetDatabase, IFolderDatabase
{
    [Stored] private MultiMappedAssetCollection<Sprite> _mediumCurrencyIconReferences = new();
    /// <summary>
    /// Null makes GetAssetPairings use the medium icons for this key; a collection that is present
    /// but empty is not null and is taken as it is.
    /// </summary>
    [Stored] private MultiMappedAssetCollection<Sprite>? _mediumOutlineCurrencyIconReferences;
    [Stored] private MultiMappedAssetCollection<Sprite>? _largeCurrencyIconReferences;
    [Stored] private MultiMappedAssetCollection<Sprite>? _largeOutlineCurrencyIconReferences;
    [Stored] private MultiMappedAssetCollection<Sprite> _characterPortraitReferences = new();
    /// <summary>
    /// Null here leaves heads to the portraits; the full figures below have no such substitute.
    /// </summary>
    [Stored] private MultiMappedAssetCollection<Sprite>? _characterHeadReferences;
    [Stored] private MultiMappedAssetCollection<Sprite> _characterFullReferences = new();
    [Stored] private MultiMappedAssetCollection<CharacterAssetData> _characterReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _weaponCardReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite>? _weaponFullReferences;
    [Stored] private MultiMappedAssetCollection<Sprite> _modifierIconReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _generatorIconReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite>? _generatorMapActiveReferences;
    [Stored] private MultiMappedAssetCollection<GachaAssetData> _gachaReferences = new();
    [Stored] private MultiMappedAssetCollection<CurrencyAssetData> _currencyReferences = new();
    [Stored] private MultiMappedAssetCollection<Sprite> _currencyPackIconReferences = new();
    [Stored] private MultiMappedAssetCollection<OfferAssetData> _offerReferences = new();

    /// <summary>
    /// Filled by Gather alone and not stored, so it stays empty until then and FindStage throws for
    /// each id.
    /// </summary>
    private List<StageAssetDatabase> _stageAssetDatabases = [];

    /// <summary>Given by the provider, which loads both.</summary>
    public IGlobalAssetDatabase GlobalAssetDatabase { get; set; } = null!;

    /// <summary>
    /// True when the text 0000 stands anywhere in the theme id, so both "0000" and "x0000y" count,
    /// while "0001" does not. GetAssetPairings reads it, so the theme id decides whether weapons
    /// can be found.
    /// </summary>
    public bool IsMainGameContent => ThemeId.Contains("0000", StringComparison.Ordinal);

    /// <summary>
    /// Keeps only the stage databases among the records and replaces the former list, so a second
    /// call with fewer records forgets the rest. The order of the records is kept, which decides
    /// between two databases with the same stage id.
    /// </summary>
    public void Gather(IReadOnlyList<object> records) => _stageAssetDatabases = [.. records.OfType<StageAssetDatabase>()];

    public IStageAssetDatabase GetStageAssetDatabase(string stageId) => FindStage(stageId, "No IStageAssetDatabase found for ");

    /// <summary>
    /// Not async, so an unknown stage id throws at the call itself and not when the task is
    /// awaited.
    /// </summary>
    public Task LoadStageAssets(string stageId) => FindStage(stageId, "No data found for ").LoadAssets();

    public void UnloadStageAssets(string stageId) => FindStage(stageId, "No data found for ").UnloadAssets();

    public bool TryGetMediumCurrencyIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.MediumCurrencyIcon, id, out sprite);

    public bool TryGetMediumOutlineCurrencyIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.MediumOutlineCurrencyIcon, id, out sprite);

    public bool TryGetLargeCurrencyIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.LargeCurrencyIcon, id, out sprite);

    public bool TryGetLargeOutlineCurrencyIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.LargeOutlineCurrencyIcon, id, out sprite);

    public bool TryGetCharacterHead(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.CharacterHead, id, out sprite);

    public bool TryGetCharacterPortrait(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.CharacterPortrait, id, out sprite);

    public bool TryGetCharacterFull(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.CharacterFull, id, out sprite);

    public bool TryGetCharacterData(string id, out CharacterAssetData? characterAssetData) =>
        TryGet(AssetDatabaseDefinitions.Character, id, out characterAssetData);

    /// <summary>
    /// Weapon keys are paired only for the main game; in other contents the dictionary is given no
    /// collection for this key.
    /// </summary>
    public bool TryGetWeaponCard(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.WeaponCard, id, out sprite);

    public bool TryGetWeaponFull(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.WeaponFull, id, out sprite);

    public bool TryGetGeneratorIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.GeneratorIcon, id, out sprite);

    public bool TryGetModifierIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.ModifierIcon, id, out sprite);

    public bool TryGetGeneratorMapActive(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.GeneratorMapActive, id, out sprite);

    public bool TryGetGachaData(string id, out GachaAssetData? gachaAssetData) => TryGet(AssetDatabaseDefinitions.Gacha, id, out gachaAssetData);

    public bool TryGetCurrencyData(string id, out CurrencyAssetData? currencyAssetData) => TryGet(AssetDatabaseDefinitions.Currency, id, out currencyAssetData);

    public bool TryGetCurrencyPackIcon(string id, out Sprite? sprite) => TryGet(AssetDatabaseDefinitions.CurrencyPackIcon, id, out sprite);

    public bool TryGetOfferData(string id, out OfferAssetData? offerAssetData) => TryGet(AssetDatabaseDefinitions.Offer, id, out offerAssetData);

    /// <summary>
    /// An iterator, so its body runs only when the pairings are enumerated for the dictionary. A
    /// fallback pairs the very same collection with two keys, so an id has to be stored only once
    /// to answer for both forms.
    /// </summary>
    protected override IEnumerable<AssetDatabasePairing> GetAssetPairings()
    {
        yield return new(AssetDatabaseDefinitions.MediumCurrencyIcon, _mediumCurrencyIconReferences);
        yield return new(AssetDatabaseDefinitions.MediumOutlineCurrencyIcon, _mediumOutlineCurrencyIconReferences ?? _mediumCurrencyIconReferences);
        yield return new(AssetDatabaseDefinitions.LargeCurrencyIcon, _largeCurrencyIconReferences ?? _mediumCurrencyIconReferences);
        // Tries the large outline, then the plain large, then the medium: with a large collection
        // but no large outline, an outline lookup gives the large icon. The medium outline is not
        // considered, so size wins over outline.
        yield return new(AssetDatabaseDefinitions.LargeOutlineCurrencyIcon, _largeOutlineCurrencyIconReferences ?? _largeCurrencyIconReferences ?? _mediumCurrencyIconReferences);
        yield return new(AssetDatabaseDefinitions.CharacterHead, _characterHeadReferences ?? _characterPortraitReferences);
        yield return new(AssetDatabaseDefinitions.CharacterPortrait, _characterPortraitReferences);
        yield return new(AssetDatabaseDefinitions.CharacterFull, _characterFullReferences);
        yield return new(AssetDatabaseDefinitions.Character, _characterReferences);
        yield return new(AssetDatabaseDefinitions.ModifierIcon, _modifierIconReferences);
        yield return new(AssetDatabaseDefinitions.GeneratorIcon, _generatorIconReferences);
        yield return new(AssetDatabaseDefinitions.GeneratorMapActive, _generatorMapActiveReferences ?? _generatorIconReferences);
        yield return new(AssetDatabaseDefinitions.Gacha, _gachaReferences);
        yield return new(AssetDatabaseDefinitions.Currency, _currencyReferences);
        yield return new(AssetDatabaseDefinitions.CurrencyPackIcon, _currencyPackIconReferences);
        yield return new(AssetDatabaseDefinitions.Offer, _offerReferences);
        // Live events know no weapons.
        if (!IsMainGameContent)
            yield break;
        yield return new(AssetDatabaseDefinitions.WeaponCard, _weaponCardReferences);
        yield return new(AssetDatabaseDefinitions.WeaponFull, _weaponFullReferences ?? _weaponCardReferences);
    }

    /// <summary>
    /// Shared by lookup, loading and unloading; the caller's text only changes the message. The
    /// comparison is exact and case-sensitive, and the first match wins.
    /// </summary>
    private StageAssetDatabase FindStage(string stageId, string problem) =>
        _stageAssetDatabases.Find(database => database.StageId == stageId) ?? throw new KeyNotFoundException(problem + stageId);
}

/// <summary>The templates of one stage's rooms and hands.</summary>
[Record]
public class StageAssetDatabase : BaseAssetDatabase, IStageAssetDatabase
{
    /// <summary>
    /// FindStage compares the requested stage id with this text, so it has to equal the content's
    /// current stage id for the stage to load.
    /// </summary>
    [Stored, GuidReference(typeof(IStageData))] private string _stageId = "";
    [Stored] private MultiMappedAssetCollection<Template> _generatorPrefabReferences = new();
    [Stored] private MultiMappedAssetCollection<Template> _workerPrefabReferences = new();
    [Stored] private MultiMappedAssetCollection<Template> _prizeAreaPrefabReferences = new();

    public string StageId => _stageId;

    public bool TryGetGeneratorPrefab(string id, out Template? template) => TryGet(AssetDatabaseDefinitions.GeneratorPrefab, id, out template);

    public bool TryGetWorkerPrefab(string id, out Template? template) => TryGet(AssetDatabaseDefinitions.WorkerPrefab, id, out template);

    /// <summary>
    /// No id is asked for, since the key doubles as the id; the stored reference must therefore
    /// carry an id that matches the key's text.
    /// </summary>
    public bool TryGetPrizeAreaPrefab(out Template? template) =>
        TryGet(AssetDatabaseDefinitions.PrizeAreaPrefab, AssetDatabaseDefinitions.PrizeAreaPrefab, out template);

    protected override IEnumerable<AssetDatabasePairing> GetAssetPairings() =>
    [
        new(AssetDatabaseDefinitions.GeneratorPrefab, _generatorPrefabReferences),
        new(AssetDatabaseDefinitions.WorkerPrefab, _workerPrefabReferences),
        new(AssetDatabaseDefinitions.PrizeAreaPrefab, _prizeAreaPrefabReferences),
    ];
}

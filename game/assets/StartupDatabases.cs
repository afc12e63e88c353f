/*
 * Keeps references by id to the game's databases, not the databases themselves, in three stored
 * data assets. Private stored fields hold the references and properties expose them; the story
 * asset also nests the asset that lists what its scenes use. The fields start with new references
 * and empty lists, so an asset that was created but not yet filled can still be read and looped
 * over.
 */
namespace Marrowby.Addressables;

/// <summary>Where the databases of the game's static data lie: the main game's, the shared one and one per live event.</summary>
[Record]
public class IdleGameEntitiesAssetDatabaseData : DataAsset
{
    [Stored] private AssetIdReference<IdleGameEntitiesDatabase> _mainGameAssetReference = new();
    [Stored] private AssetIdReference<IdleGameEntitiesDatabase> _globalGameAssetReference = new();
    [Stored] private List<AssetIdReference<IdleGameEntitiesDatabase>> _eventAssetReferences = [];

    /// <summary>
    /// Needed beside the other constructor, since declaring that one takes away the implicit one
    /// without arguments; this one leaves the field defaults in place.
    /// </summary>
    public IdleGameEntitiesAssetDatabaseData() { }

    /// <summary>
    /// The event list is kept as given, not copied, so later changes that the caller makes to it
    /// show up here too.
    /// </summary>
    public IdleGameEntitiesAssetDatabaseData(
        AssetIdReference<IdleGameEntitiesDatabase> mainGame,
        AssetIdReference<IdleGameEntitiesDatabase> global,
        List<AssetIdReference<IdleGameEntitiesDatabase>> events)
    {
        _mainGameAssetReference = mainGame;
        _globalGameAssetReference = global;
        _eventAssetReferences = events;
    }

    public AssetIdReference<IdleGameEntitiesDatabase> MainGameAssetReference => _mainGameAssetReference;
    public AssetIdReference<IdleGameEntitiesDatabase> GlobalGameAssetReference => _globalGameAssetReference;
    /// <summary>
    /// Hands out the stored list itself: adding or removing through this property changes the
    /// asset.
    /// </summary>
    public List<AssetIdReference<IdleGameEntitiesDatabase>> EventAssetReferences => _eventAssetReferences;
}

/// <summary>Where the story databases lie, and what their scenes show.</summary>
[Record]
public class StorySequenceAssetDatabaseData : DataAsset
{
    [Stored] private List<AssetIdReference<StorySequenceDatabase>> _assetIdReferences = [];
    [Stored] private AssetIdReference<StorySequenceDatabase> _assetIdCharacterIntroReferenceBaseGame = new();
    [Stored] private AssetIdReference<StorySequenceDatabase> _assetIdCharacterIntroReferencePostFTUE = new();
    /// <summary>
    /// Created together with its owner, so reading it before any data is filled in gives an asset
    /// with four empty lists, not null.
    /// </summary>
    [Stored] private StorySequenceContentAssetDatabaseData _sequenceContentAssetDatabase = new();

    public List<AssetIdReference<StorySequenceDatabase>> AssetIdReferences => _assetIdReferences;

    /// <summary>How characters are introduced until the fifth stage is done.</summary>
    public AssetIdReference<StorySequenceDatabase> AssetIdCharacterIntroReferenceBaseGame { get => _assetIdCharacterIntroReferenceBaseGame; set => _assetIdCharacterIntroReferenceBaseGame = value; }

    /// <summary>
    /// The two intro references can be replaced through their setters; the list of story databases
    /// has no setter and can change only in its contents.
    /// </summary>
    public AssetIdReference<StorySequenceDatabase> AssetIdCharacterIntroReferencePostFTUE { get => _assetIdCharacterIntroReferencePostFTUE; set => _assetIdCharacterIntroReferencePostFTUE = value; }
    public StorySequenceContentAssetDatabaseData SequenceContentAssetDatabase => _sequenceContentAssetDatabase;
}

/// <summary>The sets, actors, props and blurs of the story.</summary>
[Record]
public class StorySequenceContentAssetDatabaseData : DataAsset
{
    /// <summary>
    /// Each kind of content has its own asset type, so each gets its own typed list.
    /// </summary>
    [Stored] private List<AssetIdReference<Template>> _setAssetIdReferences = [];
    [Stored] private List<AssetIdReference<SpineActorAsset>> _actorAssetIdReferences = [];
    [Stored] private List<AssetIdReference<SpriteActorAsset>> _propAssetIdReferences = [];
    [Stored] private List<AssetIdReference<BlurActorAsset>> _blurAssetIdReferences = [];

    public List<AssetIdReference<Template>> SetAssetIdReferences => _setAssetIdReferences;
    public List<AssetIdReference<SpineActorAsset>> ActorAssetIdReferences => _actorAssetIdReferences;
    public List<AssetIdReference<SpriteActorAsset>> PropAssetIdReferences => _propAssetIdReferences;
    public List<AssetIdReference<BlurActorAsset>> BlurAssetIdReferences => _blurAssetIdReferences;
}

/*
 * Gives the player a picture that is chosen once at random and then kept with the saves. Inject
 * registers the service for custom save loading; LoadCustomSavedData then creates the save record,
 * and the record draws an avatar when nothing could be loaded. Until that has happened, and again
 * after Cleanup, there is no avatar and lookups return false.
 */
namespace Vessick.PlayerProfile;

/// <summary>How the player appears to others.</summary>
public interface IPlayerProfileService : IService
{
    /// <summary>The key under which leaderboard rows carry the picture.</summary>
    const string AvatarSaveKeyId = "PlayerAvatar";

    /// <summary>None until the saves are loaded.</summary>
    string? AvatarId { get; }

    bool TryGetAvatar(out Sprite? sprite);
}

/// <summary>The player's avatar, drawn by lot at the first start.</summary>
[Record]
public class PlayerProfileSaveData : BaseSavedData
{
    [Stored] private string avatarId = "";

    /// <summary>
    /// Used only for the draw and not itself stored; empty when the parameterless constructor was
    /// used.
    /// </summary>
    private readonly IReadOnlyList<string> _defaultIds = [];

    public PlayerProfileSaveData() { }

    public PlayerProfileSaveData(string savedId, IReadOnlyList<string> defaultIds) : base(savedId) => _defaultIds = defaultIds;

    public string AvatarId => avatarId;

    /// <summary>
    /// True means that a save was found. On false the record is still usable: an avatar has been
    /// drawn and saved.
    /// </summary>
    public override bool Deserialize(out ISavedData savedData)
    {
        if (base.Deserialize(out savedData))
            return true;
        // Needs at least one default name, which LoadCustomSavedData supplies.
        avatarId = _defaultIds[EngineRandom.Range(0, _defaultIds.Count)];
        // Saved at once, so that the next start loads this avatar and does not draw another.
        Save();
        return false;
    }

    public override void Reset()
    {
        // Cleared before the base resets; no new avatar is drawn here, only in Deserialize.
        avatarId = "";
        base.Reset();
    }
}

/// <summary>Keeps the player's avatar with their saves, so that it travels with them to another machine.</summary>
public class PlayerProfileService : IPlayerProfileService, ICustomSaveDataService
{
    public const string SaveDataKey = "PlayerProfile";

    /// <summary>
    /// The chosen name goes into the save, so a name taken out of this list can still turn up in
    /// the saves of existing players.
    /// </summary>
    public static readonly IReadOnlyList<string> DefaultAvatars =
    [
        "mg_upgradeable_gen01_worker01", "mg_upgradeable_gen02_worker01", "mg_upgradeable_gen03_worker01",
        "mg_upgradeable_gen04_worker01", "mg_upgradeable_gen05_worker01",
    ];

    private IContentAssetDatabaseProvider? _databaseProvider;
    /// <summary>
    /// Null before loading and after Cleanup, which is what makes AvatarId null.
    /// </summary>
    private PlayerProfileSaveData? _saveData;

    public string? AvatarId => _saveData?.AvatarId;

    public void Inject(IResolver resolver)
    {
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        _databaseProvider = null;
        _saveData = null;
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        _saveData = new PlayerProfileSaveData(SaveDataKey, DefaultAvatars);
        _saveData.Inject(resolver);
    }

    public bool TryGetAvatar(out Sprite? sprite)
    {
        // Set first because the lookup is skipped when there is no id or no database, and the out
        // parameter needs a value even then.
        sprite = null;
        // A missing database yields null, which the comparison turns into false, the same answer
        // as for an unknown picture.
        return AvatarId is { } id && _databaseProvider?.GlobalContentAssetDatabase?.TryGetAvatarPortrait(id, out sprite) == true;
    }
}

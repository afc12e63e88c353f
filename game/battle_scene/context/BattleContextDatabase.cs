using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>The backgrounds of the battles and the objects of the fighters.</summary>
[Record]
public class BattleContextDatabaseData : DataAsset
{
    /// <summary>Ends the id of a Garvan's object where it fights for another player.</summary>
    public const string GarvanPvPIdSuffix = "_PvP";

    [Stored] private MultiMappedAssetReference<Template>[] _fighterBattleObjectReferences = [];
    [Stored] private MultiMappedAssetReference<Sprite>[] _battleBackgroundReferences = [];

    public MultiMappedAssetReference<Template>[] fighterBattleObjectReferences => _fighterBattleObjectReferences;
    public MultiMappedAssetReference<Sprite>[] battleBackgroundReferences => _battleBackgroundReferences;
}

/// <summary>Loads what a battle shows before its scene opens, and releases all of it when the scene has closed.</summary>
public class BattleContextDatabase : IBattleContextDatabase
{
    private readonly Dictionary<string, AssetReference> _handles = new(StringComparer.Ordinal);
    private BattleContextDatabaseData _data = new();

    public void SetData(BattleContextDatabaseData? data) => _data = data ?? new BattleContextDatabaseData();

    public Task LoadAssets(IBattleData battleData, Action<float>? onProgress = null)
    {
        var loads = new List<Task>();
        TryGet(_data.battleBackgroundReferences, battleData.Id, out _, loads);
        foreach (var opponent in battleData.Opponents)
            if (opponent is not null)
                TryGet(_data.fighterBattleObjectReferences, GetFighterLookupId(opponent), out _, loads);
        return loads.LoadWithProgress(onProgress);
    }

    public void UnloadAssets()
    {
        foreach (var handle in _handles.Values)
            handle.Release();
        _handles.Clear();
    }

    public bool TryGetBattleFighterObject(string id, [NotNullWhen(true)] out AssetReference<Template>? fighterObject) =>
        TryGet(_data.fighterBattleObjectReferences, id, out fighterObject);

    public bool TryGetBattleBackground(string id, [NotNullWhen(true)] out AssetReference<Sprite>? background) =>
        TryGet(_data.battleBackgroundReferences, id, out background);

    /// <summary>Garvans carry weapons, the Gloam does not.</summary>
    public static bool IsGarvanFighter(IFighterData fighterData) => !string.IsNullOrEmpty(fighterData.WeaponId);

    /// <summary>The id under which an opponent's object is found.</summary>
    public static string GetFighterLookupId(IFighterData fighterData) =>
        IsGarvanFighter(fighterData) ? fighterData.Id + BattleContextDatabaseData.GarvanPvPIdSuffix : fighterData.Id;

    /// <summary>Starts the load of an asset that nobody has asked for yet.</summary>
    private bool TryGet<T>(MultiMappedAssetReference<T>[] references, string id, [NotNullWhen(true)] out AssetReference<T>? handle,
        List<Task>? loads = null) where T : class
    {
        handle = _handles.GetValueOrDefault(id) as AssetReference<T> ?? Array.Find(references, reference => reference.HasId(id))?.AssetReference;
        if (handle is null)
            return false;
        _handles[id] = handle;
        if (handle.State == AssetState.None)
        {
            var load = handle.Load();
            loads?.Add(load);
        }
        return true;
    }
}

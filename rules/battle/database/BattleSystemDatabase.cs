using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Where the records of all battles and fighters lie, and what all battles share.</summary>
[Record]
public class BattleSystemDatabaseData : DataAsset, IFolderDatabase
{
    [Stored] private int _numLanes = 5;
    [Stored] private string _clientSceneName = "Battle";
    [Stored] private AssetReference<FighterDataAsset>[] _fighterDataReferences = [];
    [Stored] private AssetReference<BattleDataAsset>[] _battleDataReferences = [];
    [Stored] private AssetReference<DailyBattleLeaderboardRewards>[] _dailyBattleLeaderboardRewards = [];

    public int numLanes => _numLanes;
    public string clientSceneName => _clientSceneName;
    public AssetReference<FighterDataAsset>[] fighterDataReferences => _fighterDataReferences;
    public AssetReference<BattleDataAsset>[] battleDataReferences => _battleDataReferences;
    public AssetReference<DailyBattleLeaderboardRewards>[] dailyBattleLeaderboardRewards => _dailyBattleLeaderboardRewards;

    public void Gather(IReadOnlyList<object> records)
    {
        _fighterDataReferences = ReferTo<FighterDataAsset>(fighter => !fighter.IsGuest);
        _battleDataReferences = ReferTo<BattleDataAsset>(_ => true);
        _dailyBattleLeaderboardRewards = ReferTo<DailyBattleLeaderboardRewards>(_ => true);

        AssetReference<T>[] ReferTo<T>(Func<T, bool> isWanted) where T : DataAsset =>
            [.. records.OfType<T>().Where(isWanted).Select(record => new AssetReference<T>("data:" + record.Name))];
    }
}

/// <summary>Every battle and fighter of the game, loaded once.</summary>
public partial class BattleSystemDatabase : IBattleSystemDatabase, IFighterResolver
{
    /// <summary>The rarity of those who have no weapon.</summary>
    public const string MonsterRarityId = "generator:shrd_rarity_common";

    private readonly Dictionary<string, FighterDataAsset> _fighterDatas = new(StringComparer.Ordinal);
    private readonly Dictionary<string, BattleDataAsset> _battleDatas = new(StringComparer.Ordinal);
    private readonly Dictionary<string, DailyBattleLeaderboardRewards> _dailyBattleLeaderboardRewards = new(StringComparer.Ordinal);
    private IEntityResolver _entityResolver = null!;
    private BattleSystemDatabaseData _data = new();
    private bool _initialized;

    public int NumLanes => _data.numLanes;
    public string ClientSceneName => _data.clientSceneName;

    public void Inject(IResolver resolver) => _entityResolver = resolver.Resolve<IEntityResolver>();

    public void SetData(BattleSystemDatabaseData? data) =>
        _data = data ?? throw new ArgumentException($"Expected {typeof(BattleSystemDatabase).FullName} not null.", nameof(data));

    /// <summary>Completes in any case: a record that cannot be loaded, or whose id is taken, is reported and left out.</summary>
    public async void Initialize(Action<float>? onProgress, Action? onComplete)
    {
        if (_initialized)
            onProgress?.Invoke(1);
        else
            await LoadExtensions.LoadWithProgress(
            [
                .. _data.fighterDataReferences.Select(reference => Load(reference, fighter => fighter.Id, _fighterDatas)),
                .. _data.battleDataReferences.Select(reference => Load(reference, battle => battle.Id, _battleDatas)),
                .. _data.dailyBattleLeaderboardRewards.Select(reference => Load(reference, rewards => rewards.Id, _dailyBattleLeaderboardRewards)),
            ], onProgress);
        _initialized = true;
        onComplete?.Invoke();
    }

    /// <summary>Built anew for every call, with the fighters as strong as they are now: keep it while a screen is open.</summary>
    public bool TryGetBattleData(string? id, [NotNullWhen(true)] out IBattleData? battleData)
    {
        battleData = id is not null && _battleDatas.TryGetValue(id, out var asset) ? GetBattleDataFromAsset(asset) : null;
        return battleData is not null;
    }

    public bool TryGetDailyBattleLeaderboardRewards(string id, [NotNullWhen(true)] out DailyBattleLeaderboardRewards? rewards) =>
        _dailyBattleLeaderboardRewards.TryGetValue(id, out rewards);

    private static async Task Load<T>(AssetReference<T> reference, Func<T, string> idOf, Dictionary<string, T> records) where T : class
    {
        if (await reference.Load() is { } record && !records.TryAdd(idOf(record), record))
            Log.Error($"There is another {typeof(T).Name} with the id \"{idOf(record)}\"; \"{reference.Id}\" is left out.");
    }

    private BattleData GetBattleDataFromAsset(IBattleDataAsset asset) => new(asset, Array.ConvertAll(asset.Opponents, GetFighterDataFromAsset))
    {
        BattleName = asset.BattleName,
        PlayerFighters = Array.ConvertAll(asset.PlayerFighters, GetFighterDataFromAsset),
    };
}

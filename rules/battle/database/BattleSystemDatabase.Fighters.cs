using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

// Who fights, and how strong they are.
public partial class BattleSystemDatabase
{
    public bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null)
    {
        fighterData = id is not null && _fighterDatas.TryGetValue(id, out var asset) ? GetFighterDataFromAsset(asset, specificLevel) : null;
        return fighterData is not null;
    }

    public IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData) =>
        battleData?.PlayerFighterResolutionStrategy switch
        {
            null => [],
            PlayerFighterResolutionStrategy.Default => GetOwnedFighters().Values,
            PlayerFighterResolutionStrategy.Explicit => [.. battleData.PlayerFighters.OfType<IFighterData>()],
            PlayerFighterResolutionStrategy.Union => GetOwnedFightersAnd(battleData.PlayerFighters),
            var strategy => throw new ArgumentOutOfRangeException(nameof(battleData), strategy, null),
        };

    [return: NotNullIfNotNull(nameof(fighterData))]
    public Fighter? GetFighter(IFighterData? fighterData, IBattleData? battleData = null)
    {
        if (fighterData is null)
            return null;
        var health = fighterData.GetHealthForBattle(battleData);
        return new Fighter
        {
            Health = health,
            MaxHealth = health,
            Damage = fighterData.GetDamageForBattle(battleData),
            Skills = [.. fighterData.Skills.Select(skill => skill.FromData())],
            OffensiveTagIds = [.. fighterData.OffensiveTagIds.Select(tag => tag.Id)],
            DefensiveTagIds = [.. fighterData.DefensiveTagIds.Select(tag => tag.Id)],
            Metadata = new FighterMetadata { id = fighterData.Id, level = fighterData.CurrentLevel },
        };
    }

    public IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas) => Array.ConvertAll(fighterMetadatas ?? [],
        metadata => metadata is not null && TryGetFighterData(metadata.id, out var fighterData, metadata.level) ? fighterData : null);

    public bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData) =>
        ValidateBattleTags(Array.ConvertAll(fighters ?? [], fighter => GetFighter(fighter, battleData)), battleData);

    /// <summary>Somebody of the team must carry each tag that the battle requires.</summary>
    public bool ValidateBattleTags(Fighter?[]? fighters, IBattleData battleData) =>
        battleData.OffensiveTags.All(tag => !tag.Required || Carries(fighter => fighter.OffensiveTagIds, tag.Id, fighters))
        && battleData.DefensiveTags.All(tag => !tag.Required || Carries(fighter => fighter.DefensiveTagIds, tag.Id, fighters));

    /// <summary>What a fighter has at a level, each with the level that unlocked it.</summary>
    public static TResult[] GetByLevel<T, TResult>(IEnumerable<LevelConstrained<T>> entries, int level, Func<T, int, TResult> converter) =>
        [.. entries.Where(entry => entry.levelToUnlock <= level).Select(entry => converter(entry.item, (int)entry.levelToUnlock))];

    public static T[] GetByLevel<T>(IEnumerable<LevelConstrained<T>> entries, int level) => GetByLevel(entries, level, (item, _) => item);

    private static bool Carries(Func<Fighter, IReadOnlyList<int>> tags, int tagId, Fighter?[]? fighters) =>
        fighters is not null && Array.Exists(fighters, fighter => fighter is not null && tags(fighter).Contains(tagId));

    private Dictionary<string, IFighterData> GetOwnedFighters() => _fighterDatas
        .Where(fighter => FindCurrency<ICurrency>(fighter.Key) is { obtained: true })
        .ToDictionary(fighter => fighter.Key, fighter => (IFighterData)GetFighterDataFromAsset(fighter.Value, null));

    private Dictionary<string, IFighterData>.ValueCollection GetOwnedFightersAnd(IEnumerable<IFighterData?> others)
    {
        var fighters = GetOwnedFighters();
        foreach (var other in others)
            if (other is not null)
                fighters[other.Id] = other;
        return fighters.Values;
    }

    [return: NotNullIfNotNull(nameof(asset))]
    private FighterData? GetFighterDataFromAsset(IFighterDataAsset? asset) => asset is null ? null : GetFighterDataFromAsset(asset, null);

    /// <summary>A fighter is as good as its weapon, whatever level is asked for.</summary>
    private FighterData GetFighterDataFromAsset(IFighterDataAsset asset, int? specificLevel)
    {
        if (FindCurrency<IUpgradeableCurrency>(asset.WeaponId) is not { } weapon)
            return new FighterData(asset);
        var level = Math.Clamp(specificLevel ?? weapon.modifierDataIndex, 0, weapon.maxLevel);
        return new FighterData(asset, weapon.modifierDataCollection?.modifierDatas, weapon.rarityData?.id, level);
    }

    /// <summary>Enemies are no cards and carry none.</summary>
    private T? FindCurrency<T>(string? id) where T : class, ICurrency =>
        !string.IsNullOrEmpty(id) && _entityResolver.CanResolve<T>(id) ? _entityResolver.Resolve<T>(id) : null;
}

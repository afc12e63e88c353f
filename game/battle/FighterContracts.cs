/*
 * Describes fighters in three stages: IFighterDataAsset as written content, IFighterData as the
 * player's version, and Fighter as the mutable combatant of a simulation. IFighterResolver covers
 * the steps between them: TryGetFighterData finds the player's version by id, and GetFighter turns
 * that into a combatant. IFighterService offers similar queries without GetFighter and adds an
 * expected battle power. The extension methods total up teams and look for tags, and they accept
 * null fighters.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>A fighter as the current player meets it: at the level of its weapon, with what that level unlocks.</summary>
public interface IFighterData
{
    string Id { get; }
    string? WeaponId { get; }
    string RarityId { get; }
    int BaseHealth { get; }
    int BaseDamage { get; }
    int CurrentLevel { get; }
    BattlePower BaseBattlePower { get; }
    IReadOnlyList<Tag> OffensiveTagIds { get; }
    IReadOnlyList<Tag> DefensiveTagIds { get; }
    IReadOnlyList<ISkillData> Skills { get; }

    int GetHealthForBattle(IBattleData? battleData);
    int GetDamageForBattle(IBattleData? battleData);
    BattlePower GetPowerForBattle(IBattleData? battleData);
    int GetHealthByLevel(int level);
    int GetDamageByLevel(int level);
    BattlePower GetPowerByLevel(int level);
}

/// <summary>A fighter as the designers wrote it.</summary>
public interface IFighterDataAsset
{
    string Id { get; }
    string? WeaponId { get; }
    int Damage { get; }
    int Health { get; }
    /// <summary>
    /// Pairs each skill with the level that unlocks it; the ISkillData entries in IFighterData
    /// carry their unlock level themselves.
    /// </summary>
    LevelConstrained<ISkillDataAsset>[] Skills { get; }
    LevelConstrained<OffenseTag>[] OffensiveTagIds { get; }
    LevelConstrained<DefenseTag>[] DefensiveTagIds { get; }
}

/// <summary>Something that a fighter gets at a level.</summary>
[Record]
public struct LevelConstrained<T>(uint levelToUnlock, T item)
{
    /// <summary>
    /// The initializer copies the constructor parameter of the same name into the field. A default
    /// value of the struct skips the constructor, which leaves level 0 and a default item.
    /// </summary>
    [Stored] public uint levelToUnlock = levelToUnlock;
    [Stored] public T item = item;
}

/// <summary>One combatant inside one simulation.</summary>
public class Fighter
{
    public int Damage { get; set; }
    public int Health { get; set; }
    public int MaxHealth { get; set; }
    public IReadOnlyList<Skill> Skills { get; set; } = [];
    /// <summary>
    /// Plain tag ids here, where IFighterData lists Tag values.
    /// </summary>
    public IReadOnlyList<int> OffensiveTagIds { get; set; } = [];
    public IReadOnlyList<int> DefensiveTagIds { get; set; } = [];
    public BattleTeam Team { get; set; }
    public int Lane { get; set; }
    public List<StatusEffect> StatusEffects { get; set; } = [];
    public FighterMetadata Metadata { get; set; } = new();
}

/// <summary>Turns the designers' fighters into the current player's, and those into combatants.</summary>
public interface IFighterResolver
{
    bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null);
    IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData);

    /// <summary>
    /// Tells the compiler that only a null fighter may give a null result, so an implementation
    /// that cannot build a given fighter must not answer with null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(fighterData))]
    Fighter? GetFighter(IFighterData? fighterData, IBattleData? battleData = null);

    IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas);
    /// <summary>
    /// The two overloads differ just in the array type, so a bare null literal as the first
    /// argument is ambiguous and needs a cast.
    /// </summary>
    bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData);
    bool ValidateBattleTags(Fighter?[]? fighters, IBattleData battleData);
}

/// <summary>The screens' way to the fighters.</summary>
public interface IFighterService : IInjectable
{
    bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null);
    IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData);
    BattlePower GetExpectedPlayerBattlePowerForBattle(IBattleData battleData);
    IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas);
    bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData);
}

public static class FighterDataExtensions
{
    /// <summary>
    /// An empty lane counts as 0, and so does a missing team: healths of 100, none and 50 give 150.
    /// Sum adds ints with overflow checking, so a total above int.MaxValue throws an
    /// OverflowException.
    /// </summary>
    public static int GetCollectionHealth(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        fighters?.Sum(fighter => fighter?.GetHealthForBattle(battleData) ?? 0) ?? 0;

    public static int GetCollectionDamage(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        fighters?.Sum(fighter => fighter?.GetDamageForBattle(battleData) ?? 0) ?? 0;

    /// <summary>
    /// The cast to a nullable double lets an empty lane become null and then 0. The sum runs in
    /// double and is wrapped in a BattlePower once, at the end; a null team gives a power made from
    /// 0.
    /// </summary>
    public static BattlePower GetCollectionBattlePower(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        new(fighters?.Sum(fighter => (double?)fighter?.GetPowerForBattle(battleData) ?? 0) ?? 0);

    /// <summary>
    /// The tag type picks the list to search, so the same id under the other type does not match. A
    /// null fighter has no list and gives false.
    /// </summary>
    public static bool HasTag(this IFighterData? fighterData, int tagId, TagType tagType) => tagType switch
    {
        TagType.Offense => HasTagInCollection(fighterData?.OffensiveTagIds, tagId),
        TagType.Defense => HasTagInCollection(fighterData?.DefensiveTagIds, tagId),
        _ => false,
    };

    /// <summary>
    /// Compares ids alone; a null collection counts as having no tags.
    /// </summary>
    public static bool HasTagInCollection(IReadOnlyCollection<Tag>? tags, int tagId) => tags?.Any(tag => tag.Id == tagId) ?? false;

    /// <summary>This build has no test fighters.</summary>
    public static bool IsTestFighter(this IFighterData? fighterData, out string? testFighterId)
    {
        testFighterId = null;
        return false;
    }
}

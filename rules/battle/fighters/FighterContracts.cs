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
    LevelConstrained<SkillDataAsset>[] Skills { get; }
    LevelConstrained<OffenseTag>[] OffensiveTagIds { get; }
    LevelConstrained<DefenseTag>[] DefensiveTagIds { get; }
}

/// <summary>Something that a fighter gets at a level.</summary>
[Record]
public struct LevelConstrained<T>(uint levelToUnlock, T item)
{
    [Stored] public uint levelToUnlock = levelToUnlock;
    [Stored] public T item = item;
}

/// <summary>Turns the designers' fighters into the current player's, and those into combatants.</summary>
public interface IFighterResolver
{
    bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null);
    IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData);

    [return: NotNullIfNotNull(nameof(fighterData))]
    Fighter? GetFighter(IFighterData? fighterData, IBattleData? battleData = null);

    IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas);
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

/*
 * Groups fighters into two sides, of which AttackSequence picks one per container and round. A
 * CombatCharacterRow keeps its grunt and hand for life, and Configure introduces them to each
 * other and to the boss.
 */
namespace Vessick.Presentation;

/// <summary>Two sides that take turns at attacking each other.</summary>
public interface ICombatContainer
{
    MonsterCombatCharacter[] Monsters { get; }
    GarvanCombatCharacter[] Garvans { get; }
    ICombatCharacter[] Characters { get; }
}

public static class ICombatContainerExtensions
{
    public static void SetAudioSources(this ICombatCharacter[] characters, AudioSource? audioSource)
    {
        foreach (var character in characters)
            character.SetAudioSource(audioSource);
    }
}

/// <summary>One hand and its grunt.</summary>
public class CombatCharacterRow(MonsterCombatCharacter monster, GarvanCombatCharacter garvan) : ICombatContainer
{
    public MonsterCombatCharacter[] Monsters { get; } = [monster];
    public GarvanCombatCharacter[] Garvans { get; } = [garvan];
    /// <summary>
    /// The grunt comes first: CollectionAttackSequence.ActiveRows reads the first entry to tell
    /// whether a row is active.
    /// </summary>
    public ICombatCharacter[] Characters { get; } = [monster, garvan];

    public void Configure(BossCombatCharacter boss, AudioSource? audioSource)
    {
        monster.Configure(Garvans);
        garvan.Configure(boss, monster);
        Characters.SetAudioSources(audioSource);
    }
}

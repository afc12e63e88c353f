/*
 * Runs the fight of several hands against one boss as a single container, itself, so
 * AttackSequence lets either all active hands or the boss strike in a round. Configure(true)
 * reaches ConfigureCharacters, which fills the three arrays that the rounds and the special read.
 */
using System.Collections;

namespace Vessick.Presentation;

/// <summary>The fight of an automated room: the hands face the boss, and strike a special whenever the room pays.</summary>
public class AutomationAttackSequence : AttackSequence, ICombatContainer
{
    [Stored] public float bossAttackChance = 0.66f;

    /// <summary>
    /// Built once and kept: it holds this object, so arrays replaced by a later ConfigureCharacters
    /// are seen through it.
    /// </summary>
    public override IReadOnlyList<ICombatContainer> CombatContainers => field ??= [this];

    public GarvanCombatCharacter[] Garvans { get; private set; } = [];
    public MonsterCombatCharacter[] Monsters { get; private set; } = [];
    public ICombatCharacter[] Characters { get; private set; } = [];

    protected override void ConfigureCharacters()
    {
        var boss = bossAnchor.Boss;
        List<GarvanCombatCharacter> garvans = [];
        foreach (var anchor in garvanParentAnchors)
        {
            if (FirstBelow<GarvanCombatCharacter>(anchor) is { } garvan)
            {
                garvan.Configure(boss, boss);
                garvans.Add(garvan);
            }
            else if (anchor.Children.Count > 0)
            {
                Log.Warning("[AutomationAttackSequence] Warning: garvan parent anchor is filled but no Garvan combat character was located.");
            }
        }
        // Must be set before the boss is configured below, which takes this array as its
        // opponents.
        Garvans = [.. garvans];
        Monsters = [boss];
        Characters = [.. garvans, boss];
        boss.Configure(specialBlock: true, Garvans);
        Characters.SetAudioSources(AudioSource);
    }

    /// <summary>
    /// At 0.66 the hands strike in about 34 of 100 rounds, the boss in the others.
    /// </summary>
    protected override bool ShouldGarvansPerformBasicAttack() => EngineRandom.Range(0f, 1f) > bossAttackChance;

    protected override IEnumerator DoSpecialAttack()
    {
        foreach (var garvan in Garvans)
            garvan.PlayMeleeSpecialAttack();
        yield break;
    }
}

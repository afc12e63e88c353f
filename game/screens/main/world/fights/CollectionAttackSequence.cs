using System.Collections;

namespace Vessick.Presentation;

/// <summary>The fight of a room that is collected by hand: each hand has a grunt, the boss looks on, and a collect sends the hands at it.</summary>
public class CollectionAttackSequence : AttackSequence
{
    private const float SecondsBetweenLunges = 0.25f;

    /// <summary>Where the lunge of each row ends.</summary>
    [Stored] public SceneObject[] specialAttackTargets = [];

    /// <summary>A grunt is the first child of its anchor.</summary>
    [Stored] public SceneObject[] gruntMonsterParentAnchors = [];

    private readonly List<ICombatContainer> combatCharacterRows = [];

    public override IReadOnlyList<ICombatContainer> CombatContainers => combatCharacterRows;

    public int ActiveRows => combatCharacterRows.Count(static row => row.Characters[0].Object.Active);

    /// <summary>Everybody comes down in a beam, and the fight starts when they have landed.</summary>
    public void BeamIn()
    {
        bossAnchor.Boss.BeamIn();
        foreach (var row in combatCharacterRows)
        {
            row.Monsters[0].BeamIn();
            row.Garvans[0].BeamIn();
        }
        StartBasicAttackSequence(CombatCharacterBeamInEffect.beamDurationSeconds);
    }

    /// <summary>Ends the fight for good: the boss gloats, the grunts sulk, the hands go back to their places.</summary>
    public void StartAutomationSequence()
    {
        StopSequence();
        bossAnchor.Boss.AutomationStarted();
        foreach (var row in combatCharacterRows)
        {
            row.Monsters[0].AutomationStarted();
            row.Garvans[0].AutomationStarted();
        }
    }

    protected override void ConfigureCharacters()
    {
        var monsterQueue = new Queue<MonsterCombatCharacter>(gruntMonsterParentAnchors.Select(FirstBelow<MonsterCombatCharacter>).OfType<MonsterCombatCharacter>());
        combatCharacterRows.Clear();
        foreach (var anchor in garvanParentAnchors)
            TryAddCombatCharacterRow(anchor, monsterQueue);
        foreach (var spare in monsterQueue)
            spare.Object.Active = false;
        bossAnchor.Boss.Configure(specialBlock: false, [.. combatCharacterRows.Select(static row => row.Garvans[0])]);
        bossAnchor.Boss.SetAudioSource(AudioSource);
    }

    protected override void InitiateAttacks()
    {
        base.InitiateAttacks();
        bossAnchor.Boss.AttemptVictoryOrSpecial();
    }

    protected override IEnumerator DoSpecialAttack()
    {
        bossAnchor.Boss.StopRangedEffects();
        StartLungingSpecialAttacks();
        yield break;
    }

    private void StartLungingSpecialAttacks()
    {
        var gap = ActiveRows >= 2 ? SecondsBetweenLunges : 0;
        for (var i = 0; i < combatCharacterRows.Count; i++)
            combatCharacterRows[i].Garvans[0].PlayLungingSpecialAttack(specialAttackTargets[i].Position, i * gap);
    }

    private void TryAddCombatCharacterRow(SceneObject anchor, Queue<MonsterCombatCharacter> monsterQueue)
    {
        if (FirstBelow<GarvanCombatCharacter>(anchor) is not { } garvan)
            return;
        if (!monsterQueue.TryDequeue(out var grunt))
        {
            Log.Warning($"[CollectionAttackSequence] Warning: Not enough grunt monsters have been configured for {Object.Name}, "
                + "num garvans and grunts must be 1:1 for attack sequence to work.");
            return;
        }
        // The hand's own switch counts: it may be won while the room is switched off.
        var joinsLate = IsDue && garvan.Object.Active && !grunt.Object.Active;
        grunt.Object.Active = garvan.Object.Active;
        if (joinsLate)
            grunt.BeamIn();
        var row = new CombatCharacterRow(grunt, garvan);
        row.Configure(bossAnchor.Boss, AudioSource);
        combatCharacterRows.Add(row);
    }
}

/*
 * Builds a room's two fights and connects them to its simulator. AddTo makes the shared places for
 * the hands, then one attack sequence for collecting by hand, with a boss and grunts, and one for
 * automation, with a boss alone. It adds the attack effects and the sorting, and last gives the
 * simulator's sequences, transition and boss list their references. The hands aren't made here:
 * their places are returned for the caller to fill.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// The two fights of a room, in front of all its furniture: hands on the left, the Gloam on the right, on whichever side of the lift it is.
/// Places are pixels from the middle of the window, y up.
/// </summary>
internal static class RoomFight
{
    private const float GruntScale = 0.3f;
    private const float SecondsBetweenPuffs = 0.1f;

    /// <summary>
    /// Further right than when alone, which leaves the middle to the grunts.
    /// </summary>
    private static readonly Vector2 BossBehindGrunts = new(146, -116);
    private static readonly Vector2 BossAlone = new(90, -116);

    /// <summary>From the front to the back.</summary>
    private static readonly (Vector2 Hand, Vector2 Grunt, Vector2 Lunge)[] Rows =
    [
        (new(-86, -130), new(44, -130), new(30, -130)),
        (new(-160, -106), new(-12, -106), new(10, -106)),
    ];

    /// <summary>Answers the places of the hands.</summary>
    public static SceneObject[] AddTo(SceneObject window, GeneratorSimulator simulator, string bossId, string gruntId, int hands)
    {
        // Starts inactive; OnlyInSight gets it as the object to show, with the simulator's box as
        // the area to watch. The simulator must already have that box, its transition, both combat
        // sequences and its bosses.
        var fight = new SceneObject("Fight", window) { Active = false };
        fight.Add<SortingGroup>();
        var sight = simulator.Object.Add<OnlyInSight>();
        (sight.box, sight.shown) = (simulator.Get<Box>()!, fight);

        // Takes rows from the front, so one hand uses only the first. More hands than there are
        // rows throws.
        var rows = Rows[..hands];
        // Both sequences get this same array, so a hand keeps its place when the room goes from
        // one fight to the other.
        var places = Array.ConvertAll(rows, row => Place("Hand", fight, row.Hand));
        var collection = AddSequence<CollectionAttackSequence>(fight, "By hand", places, bossId, BossBehindGrunts);
        var automation = AddSequence<AutomationAttackSequence>(fight, "Automated", places, bossId, BossAlone);
        // Grunts belong to the collection fight alone, one for each hand and facing it in the same
        // row.
        var grunts = Array.ConvertAll(rows, row => AddGrunt(Place("Grunt", collection.sequenceTransform, row.Grunt), gruntId));
        collection.gruntMonsterParentAnchors = Array.ConvertAll(grunts, static grunt => grunt.Object.Parent!);
        collection.specialAttackTargets = Array.ConvertAll(rows, row => Place("Lunge", collection.sequenceTransform, row.Lunge));
        var thrower = collection.bossAnchor.Boss;
        // One throw for each hand, so that the boss can aim at all of them in one attack; all
        // share one look, chosen by the boss's id.
        thrower.rangedEffects = Array.ConvertAll(rows, _ => AddThrow(thrower, ThrownBy(bossId)));
        thrower.useSingleFlashForRangedAttacks = true;
        AddMelee(automation.bossAnchor.Boss);
        SortByDepth(fight, places, grunts, thrower, automation.bossAnchor.Boss);

        var transition = simulator.automationTransition;
        transition.collectionAttackSequence = simulator.collectionCombatSequence.collectionAttackSequence = collection;
        transition.automationAttackSequence = simulator.automationCombatSequence.automationAttackSequence = automation;
        // Holds the monsters of the collection fight only; the automation boss is left out because
        // it stays on.
        transition.monstersToFade = [.. grunts.Select(static grunt => grunt.animator), thrower.animator];
        // With two rows the puffs come at 0 and 0.1 s at grunt height, and the large one at 0.1 s
        // at (118, -46), midway between the two boss places and 70 up.
        transition.explosionEffects =
        [
            .. rows.Select((row, i) => Puff(fight, 0.3f, row.Grunt + new Vector2(0, 36), i)),
            // It also hides the boss's coming back.
            Puff(fight, 0.6f, (BossBehindGrunts + BossAlone) / 2 + new Vector2(0, 70), 1),
        ];
        simulator.bosses.bossAnchors = [collection.bossAnchor, automation.bossAnchor];
        return places;
    }

    /// <summary>
    /// Other ids, such as "tallow", throw the drop, which AddThrow makes small and tints violet.
    /// </summary>
    private static string ThrownBy(string gloamling) => gloamling switch
    {
        "snib" => "coin",
        "mawk" => "tar",
        "thresher" => "gloam-fist",
        "bulwark" => "slipper",
        "wisp" => "cold-flame",
        _ => "drop",
    };

    private static T AddSequence<T>(SceneObject fight, string name, SceneObject[] hands, string bossId, Vector2 bossAt) where T : AttackSequence, new()
    {
        var sequence = new SceneObject(name, fight).Add<T>();
        // Holds only the monsters and lunge targets and starts hidden. The hands stand outside it,
        // under the fight, so hiding one side's Gloam leaves them in sight.
        sequence.sequenceTransform = new SceneObject("Gloam", sequence.Object) { Active = false };
        sequence.garvanParentAnchors = hands;
        sequence.bossAnchor = Place("Boss", sequence.sequenceTransform, bossAt).Add<BossAnchor>();
        // Bulwark and thresher are drawn at a smaller scale than the others; every boss is still
        // larger than a grunt at 0.3.
        var boss = sequence.bossAnchor.boss = AddMonster<BossCombatCharacter>(sequence.bossAnchor.Object, bossId, bossId is "bulwark" or "thresher" ? 0.5f : 0.62f);
        boss.audioData = FighterParts.Data<BossAudioData>("room_boss_sounds");
        boss.blockAnimations = ["hit"];
        return sequence;
    }

    private static GruntCombatCharacter AddGrunt(SceneObject place, string id)
    {
        var grunt = AddMonster<GruntCombatCharacter>(place, id, GruntScale);
        // Hidden one by one, apart from the group above them, so each grunt must be made active
        // before it is seen.
        grunt.Object.Active = false;
        grunt.audioData = FighterParts.Data<GruntAudioData>("room_grunt_sounds");
        grunt.blockEffect = grunt.Object.AddEffect(grunt.Object.AddPop("hit-light", 0.3f, -30, 44));
        return grunt;
    }

    private static T AddMonster<T>(SceneObject place, string id, float scale) where T : MonsterCombatCharacter, new()
    {
        var monster = new SceneObject(id, place).AddFighter<T, GarvanCombatCharacter>(id, scale, looksLeft: true);
        // AddFighter has just set the beam, so it can't be null here.
        monster.beamInEffect!.ApplyColorPalette(FighterParts.Data<BattleEffectColourPalette>("room_gloam_colours"));
        return monster;
    }

    private static void AddMelee(BossCombatCharacter boss)
    {
        // The swipe is made for a figure that looks right. Turning the parent over puts the claws
        // at -110, towards the hands, and reverses their spin too. The heavy hit below hangs on
        // the boss directly and so has a negative x of its own.
        var mirrored = new SceneObject("Mirrored", boss.Object) { LocalScale = new Vector2(-1, 1) };
        var claws = mirrored.AddSwipe("claws", 0.45f, 110, 70, FighterParts.AttackLands);
        claws.StartColor = Palette.Violet.Light;
        boss.meleeAttackEffect = boss.Object.AddEffect(claws);
        boss.specialBlockEffect = boss.Object.AddEffect(boss.Object.AddPop("hit-heavy", 0.35f, -50, 70));
    }

    private static BossRangedEffect AddThrow(BossCombatCharacter boss, string thing)
    {
        var effect = Place("Throw", boss.Object, new Vector2(-60, 70)).Add<BossRangedEffect>();
        // Flash, projectile and impact share this hidden parent, so one switch shows or hides the
        // whole throw.
        var parts = effect.effectTransform = new SceneObject("Parts", effect.Object) { Active = false };
        effect.aimOffset = new Vector2(24, 70);
        effect.flashEffect = parts.AddPop("muzzle", 0.4f, 0, 0, 0.2f);
        var follower = effect.flashEffect.Object.Add<ImprovedBoneFollower>();
        (follower.boneName, follower.followBoneRotation, follower.followSkeletonFlip) = ("handNear", false, false);
        // Ties the flash to the boss's hand bone; it takes the position but neither the rotation
        // nor the flip.
        follower.skeletonRenderer = boss.animator;
        effect.projectileEffect = parts.AddBurst(thing, 1, 1);
        // Replaces the size that AddBurst set, since coins and drops are smaller than the other
        // things thrown.
        effect.projectileEffect.StartSize = thing is "coin" or "drop" ? 38 : 62;
        effect.flashEffect.StartColor = Palette.Violet.Light;
        if (thing == "drop")
            effect.projectileEffect.StartColor = Palette.Violet.Light;
        effect.impactEffect = parts.AddPop("hit-gloam", 0.3f, 0, 0);
        return effect;
    }

    /// <summary>
    /// The delay is the turn times 0.1 s, so equal turns go off together.
    /// </summary>
    private static DelayedEffect Puff(SceneObject fight, float scale, Vector2 at, int turn) =>
        new() { delaySeconds = turn * SecondsBetweenPuffs, particleSystems = [fight.AddPop("poof", scale, at.X, at.Y, 0.6f)] };

    /// <summary>The bosses stand between the two rows.</summary>
    private static void SortByDepth(SceneObject fight, SceneObject[] hands, GruntCombatCharacter[] grunts, params BossCombatCharacter[] bosses)
    {
        List<SortOrderSetter> backToFront = [];
        // For two rows the list is grunt 1, hand 1, both bosses, grunt 0, hand 0. For one row the
        // bosses come first, behind everything.
        for (var row = hands.Length - 1; row >= 0; row--)
        {
            if (row == 0)
                backToFront.AddRange(bosses.Select(static boss => boss.animator.AddSortOrder()));
            // A hand's place gets a sender, since the figure is added later and carries its own
            // SortOrderReceiver; a grunt's skeleton is here already and is sorted directly.
            backToFront.AddRange(grunts[row].animator.AddSortOrder(), hands[row].Add<SortOrderSender>());
        }
        fight.Add<GeneratorSortOrderHandler>().segmentCollection = new SortOrderSegmentCollection(new SortOrderSegment(0, [.. backToFront]));
    }

    private static SceneObject Place(string name, SceneObject parent, Vector2 at) => new(name, parent) { LocalPosition = at };
}

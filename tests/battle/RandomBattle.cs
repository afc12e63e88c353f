/*
 * Builds a random battle from a seed: two teams, their skills and perhaps a condition that ends
 * the fight. Teams are made lane by lane, and each skill is put together from a random selector,
 * action and conditions. Everything draws from one generator in a fixed order, so the same seed
 * gives the same battle. Adding, removing or reordering a draw changes the battles of the seeds.
 */
using Vessick.BattleSystem.Simulation;

namespace Tests.Battles;

/// <summary>Two teams with whatever skills the designers' parts can be put together to.</summary>
public sealed class RandomBattle
{
    private readonly Random _random;

    public RandomBattle(int seed)
    {
        // Must exist before the teams are made, since they draw from it: first the players, then
        // the enemies, then the conditions.
        _random = new Random(seed);
        Board = new Board(Team(), Team());
        Conditions = _random.Next(2) == 0 ? [] : [new SoftLockTerminationCondition()];
    }

    public Board Board { get; }
    public ITerminationCondition[] Conditions { get; }

    private Fighter?[] Team()
    {
        var team = new Fighter?[Board.Lanes];
        // A lane is filled three times in four, so a team may even be empty. A fighter has 1 to
        // 499 health, 0 to 99 damage and up to three skills; no damage and no skills are wanted
        // cases too.
        for (var lane = 0; lane < team.Length; lane++)
            if (_random.Next(4) > 0)
                team[lane] = Board.Fighter(_random.Next(1, 500), _random.Next(0, 100), [.. Enumerable.Range(0, _random.Next(4)).Select(_ => Skill())]);
        return team;
    }

    /// <summary>
    /// One skill in ten revives its owner, in one round between 0 and 19. It is made with alive set
    /// to false, so that a dead fighter can use it.
    /// </summary>
    private Skill Skill()
    {
        // Only the dead can be revived, and only whoever asks about itself is one fighter.
        if (_random.Next(10) == 0)
            return Board.Skill("revive", new SelfTargetSelector(), new ReviveAction { reviveHealthPercent = Share() }, Flip(), alive: false,
                conditions: [new DeadCondition { targetSelector = new SelfTargetSelector() }, new IsRoundCondition(_random.Next(20))]);
        // The id comes from only a hundred, so two skills may share one. The action may nest two
        // levels deep.
        return Board.Skill($"skill{_random.Next(100)}", Selector(), Action(2), Flip(), Flip(), (SkillConditionResolutionStrategy)_random.Next(2),
            [.. Enumerable.Range(0, _random.Next(3)).Select(_ => Condition())]);
    }

    private SkillTargetSelector Selector()
    {
        SkillTargetSelector selector = _random.Next(4) switch
        {
            0 => new SelfTargetSelector(),
            1 => new AlliesSelector(),
            2 => new EnemiesSelector(),
            _ => new FirstValidEnemySelector(),
        };
        // Half of the selectors are wrapped with up to two mutators; a wrapper with none is
        // possible as well.
        return Flip()
            ? selector
            : new MutatingSkillTargetSelector { targetSelector = selector, filters = [.. Enumerable.Range(0, _random.Next(3)).Select(_ => Mutator())] };
    }

    /// <summary>
    /// Thresholds run from 1 to 100, and the count from -1 to 3, so that zero and negative counts
    /// are met too.
    /// </summary>
    private SkillTargetSelectorMutator Mutator() => _random.Next(6) switch
    {
        0 => new AdjacentFighterTargetMutator(),
        1 => new HealthBelowThresholdTargetMutator { healthThreshold = _random.Next(1, 101) },
        2 => new HighestHealthTargetMutator(),
        3 => new LowestHealthTargetMutator(),
        4 => new HighestAndLowestHealthTargetMutator(),
        _ => new NextFightersTargetMutator { count = _random.Next(-1, 4) },
    };

    /// <summary>
    /// The checks for life, death and a health threshold ask only about the owner; those for battle
    /// power and summed health may look at several fighters.
    /// </summary>
    private SkillCondition Condition() => _random.Next(6) switch
    {
        0 => new AliveCondition { targetSelector = new SelfTargetSelector() },
        1 => new DeadCondition { targetSelector = new SelfTargetSelector() },
        2 => new HealthBelowThresholdCondition { targetSelector = new SelfTargetSelector(), healthThreshold = _random.Next(1, 101) },
        3 => new IsBattlePowerGreaterCondition { targetSelector = Selector() },
        4 => new SumTargetsHealthBelowThresholdCondition { targetSelector = Selector(), healthThreshold = _random.Next(1, 101) },
        _ => new IsRoundCondition(_random.Next(20)),
    };

    /// <summary>
    /// The last two kinds hold further actions and are drawn only while depth is above 0, which
    /// ends the nesting: an action of depth 2 may hold one of depth 1, and that one only simple
    /// ones. Stuns may last -1 to 3, so zero and negative durations occur.
    /// </summary>
    private SkillAction Action(int depth) => _random.Next(depth > 0 ? 11 : 9) switch
    {
        0 => new DealDamageAction(),
        1 => new DealModifiedDamageAction { modifier = Share() * 3 },
        2 => new DealDamageModifiedByRelativeHealthAction { modifierMin = Share(), modifierMax = 1 + Share(), minHealthThreshold = _random.Next(101) },
        3 => new ExecuteAction(),
        4 => new HealAction(),
        5 => new HealModifiedDamageAction { modifier = Share() * 3 },
        6 => new MutateDamageAction { modifier = Share() * 4 },
        7 => new StunTargetAction { duration = _random.Next(-1, 4) },
        8 => new NullAction(),
        9 => new ConditionalAction { condition = Condition(), trueAction = Action(depth - 1), falseAction = Action(depth - 1) },
        _ => new SequentialActionsAction { skillActions = [Action(depth - 1), Action(depth - 1)] },
    };

    /// <summary>
    /// From 0 up to but not including 1, so a modifier of Share() * 3 stays below 3, and 1 +
    /// Share() is always above a minimum drawn from Share().
    /// </summary>
    private float Share() => _random.NextSingle();

    private bool Flip() => _random.Next(2) == 0;
}

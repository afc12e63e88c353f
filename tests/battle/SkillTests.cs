using Vessick.BattleSystem.Simulation;
using static Tests.Battles.Board;

namespace Tests.Battles;

/// <summary>Whom the parts of a skill find and what they do to them.</summary>
public class SkillTests
{
    /// <summary>The other side: a free lane, one fallen, and three who stand.</summary>
    private static Board NewBoard() => new(
        [Hurt(50, 100), Hurt(0, 100), Hurt(100, 100)],
        [Hurt(40, 100), null, Hurt(0, 100), Hurt(90, 100), Hurt(20, 100)]);

    private static readonly Dictionary<string, (SkillTargetSelector Selector, string Found)> s_selectors = new()
    {
        ["self"] = (new SelfTargetSelector(), "*Player/0"),
        ["allies"] = (new AlliesSelector(), "*Player/0 Player/2"),
        ["enemies"] = (new EnemiesSelector(), "*Enemy/0 Enemy/3 Enemy/4"),
        ["opposite"] = (new FirstValidEnemySelector(), "*Enemy/0"),
        ["weak enemies"] = (Changed(new HealthBelowThresholdTargetMutator { healthThreshold = 90 }), "*Enemy/0 Enemy/4"),
        ["weaker enemies"] = (Changed(new HealthBelowThresholdTargetMutator { healthThreshold = 30 }), "*Enemy/4"),
        ["nobody is that weak"] = (Changed(new HealthBelowThresholdTargetMutator { healthThreshold = 20 }), ""),
        ["healthiest"] = (Changed(new HighestHealthTargetMutator()), "*Enemy/3"),
        ["weakest"] = (Changed(new LowestHealthTargetMutator()), "*Enemy/4"),
        ["both"] = (Changed(new HighestAndLowestHealthTargetMutator()), "*Enemy/3 Enemy/4"),
        ["weakest and those beside"] = (Changed(new LowestHealthTargetMutator(), new AdjacentFighterTargetMutator()), "Enemy/3 *Enemy/4"),
        ["healthiest and those beside"] = (Changed(new HighestHealthTargetMutator(), new AdjacentFighterTargetMutator()), "*Enemy/3 Enemy/4"),
        ["next, past a free lane and one who fell"] = (
            new MutatingSkillTargetSelector { targetSelector = new FirstValidEnemySelector(), filters = [new NextFightersTargetMutator { count = 1 }] },
            "*Enemy/0 Enemy/3"),
        ["all next"] = (
            new MutatingSkillTargetSelector { targetSelector = new FirstValidEnemySelector(), filters = [new NextFightersTargetMutator()] },
            "*Enemy/0 Enemy/3 Enemy/4"),
    };

    public static TheoryData<string> Selectors => [.. s_selectors.Keys];

    [Theory, MemberData(nameof(Selectors))]
    public void Finds(string name)
    {
        var board = NewBoard();
        var targets = s_selectors[name].Selector.GetTargets(board.TurnOf(board.Players[0]!));
        Assert.Equal(s_selectors[name].Found,
            string.Join(' ', targets.Select(target => (target == targets.PrimaryTarget ? "*" : "") + $"{target.Team}/{target.Lane}")));
    }

    [Fact]
    public void Who_has_fallen_finds_its_allies_without_being_one()
    {
        var board = NewBoard();
        var targets = new AlliesSelector().GetTargets(board.TurnOf(board.Players[1]!));
        Assert.Equal([board.Players[0]!, board.Players[2]!], targets);
        Assert.Null(targets.PrimaryTarget);
    }

    private static readonly Dictionary<string, (SkillAction Action, int Health, int Damage)> s_actions = new()
    {
        ["hit"] = (new DealDamageAction(), 30, 10),
        ["hit with a part, rounded down"] = (new DealModifiedDamageAction { modifier = 0.77f }, 35, 10),
        ["hit harder than there is health"] = (new DealModifiedDamageAction { modifier = 9 }, 0, 10),
        ["hit out of despair"] = (new DealDamageModifiedByRelativeHealthAction { modifierMin = 1, modifierMax = 2, minHealthThreshold = 25 }, 22, 10),
        ["hit out of deeper despair"] = (new DealDamageModifiedByRelativeHealthAction { modifierMin = 1, modifierMax = 2, minHealthThreshold = 60 }, 10, 10),
        ["finish off"] = (new ExecuteAction(), 0, 10),
        ["heal"] = (new HealAction(), 70, 10),
        ["heal no further than whole"] = (new HealModifiedDamageAction { modifier = 9 }, 100, 10),
        ["double"] = (new MutateDamageAction { modifier = 1.5f }, 50, 20),
        ["disarm"] = (new MutateDamageAction { modifier = 0.5f }, 50, 0),
        ["the stronger one hits"] = (new ConditionalAction
        {
            condition = new IsBattlePowerGreaterCondition { targetSelector = new EnemiesSelector() },
            trueAction = new DealDamageAction(),
            falseAction = new NullAction(),
        }, 30, 10),
        ["one after the other"] = (new SequentialActionsAction { skillActions = [new DealDamageAction(), new HealAction(), new DealDamageAction()] }, 30, 10),
    };

    public static TheoryData<string> Actions => [.. s_actions.Keys];

    [Theory, MemberData(nameof(Actions))]
    public void Does(string name)
    {
        var attacker = new Fighter { Health = 60, MaxHealth = 100, Damage = 20 };
        var target = new Fighter { Health = 50, MaxHealth = 100, Damage = 10 };
        var board = new Board([attacker], [target]);
        s_actions[name].Action.Execute(board.TurnOf(attacker), target, []);
        Assert.Equal((s_actions[name].Health, s_actions[name].Damage), (target.Health, target.Damage));
    }

    [Theory]
    [InlineData(9, 70)]
    [InlineData(10, 50)]
    public void Nothing_heals_in_a_long_battle(int round, int health)
    {
        var healer = new Fighter { Health = 50, MaxHealth = 100, Damage = 20 };
        new HealAction().Execute(new Board([healer], []).TurnOf(healer, round), healer, []);
        Assert.Equal(health, healer.Health);
    }

    [Theory]
    [InlineData(0.5f, 50)]
    [InlineData(0, 1)]
    public void Reviving_leaves_at_least_a_spark(float share, int health)
    {
        var fallen = Hurt(0, 101);
        new ReviveAction { reviveHealthPercent = share }.Execute(new Board([fallen], []).TurnOf(fallen), fallen, []);
        Assert.Equal(health, fallen.Health);
    }

    [Theory]
    [InlineData(SkillConditionResolutionStrategy.All, new int[0], true)]
    [InlineData(SkillConditionResolutionStrategy.Any, new int[0], true)]
    [InlineData(SkillConditionResolutionStrategy.All, new[] { 3, 4 }, false)]
    [InlineData(SkillConditionResolutionStrategy.Any, new[] { 4, 3 }, true)]
    [InlineData(SkillConditionResolutionStrategy.Any, new[] { 4, 5 }, false)]
    public void Conditions_combine(SkillConditionResolutionStrategy strategy, int[] rounds, bool fires)
    {
        var fighter = Striker(10);
        var skill = Skill("skill", new SelfTargetSelector(), new NullAction(), strategy: strategy, conditions: [.. rounds.Select(round => new IsRoundCondition(round))]);
        Assert.Equal(fires, skill.TryExecute(new Board([fighter], []).TurnOf(fighter, 3), out _));
    }

    [Fact]
    public void A_skill_without_a_target_leaves_the_turn_to_the_next()
    {
        var finish = Skill("finish", Changed(new HealthBelowThresholdTargetMutator { healthThreshold = 20 }), new ExecuteAction());
        var board = new Board([Fighter(10, 10, finish, Strike)], [Fighter(11)]);
        board.Fight();
        Assert.Equal(["strike Player/0 > Enemy/0 1"], board.Events(0));
        Assert.Equal(["finish Player/0 > Enemy/0 0"], board.Events(1));
    }

    private static MutatingSkillTargetSelector Changed(params SkillTargetSelectorMutator[] filters) =>
        new() { targetSelector = new EnemiesSelector(), filters = filters };
}

using Vessick.BattleSystem.Simulation;
using static Tests.Battles.Board;

namespace Tests.Battles;

/// <summary>The course of a battle: who acts when, what is recorded, and how it ends.</summary>
public class SimulationTests
{
    [Fact]
    public void Lanes_act_in_turn_the_player_first_until_a_side_has_fallen()
    {
        var board = new Board([Striker(50, 30), Striker(20, 30)], [Striker(30, 20), Striker(60, 50)]);

        Assert.Equal(BattleCompletionStatus.Win, board.Fight());

        Assert.Equal(
            ["strike Player/0 > Enemy/0 0", "strike Player/1 > Enemy/1 30", "strike Enemy/1 > Player/1 0"], board.Events(0));
        Assert.Equal(["strike Player/0 > Enemy/1 0"], board.Events(1));
        Assert.Equal((50, 0), (board.Rounds[1].totalGarvanHealth, board.Rounds[1].totalEnemyHealth));
        Assert.Equal([50, 0, null, null, null], Enumerable.Range(0, Lanes).Select(lane => board.Rounds[1].BattleState[0, lane]));
    }

    [Fact]
    public void When_both_sides_fall_at_once_the_player_has_lost()
    {
        var revenge = Skill("revenge", new FirstValidEnemySelector(), new ExecuteAction(), alive: false);
        var board = new Board([Striker(10)], [Fighter(10, 0, revenge)]);
        Assert.Equal(BattleCompletionStatus.Loss, board.Fight());
        Assert.Single(board.Rounds);
    }

    [Theory]
    [InlineData(0, 1, new[] { 0 })]       // has not acted yet: loses this round's turn
    [InlineData(0, 2, new[] { 0, 1 })]
    [InlineData(2, 1, new int[0])]        // has acted already
    [InlineData(2, 3, new[] { 1, 2 })]
    [InlineData(0, 0, new int[0])]        // a stun of no length stuns nobody
    public void A_stun_takes_the_turns_that_are_still_to_come(int stunner, int duration, int[] lostRounds)
    {
        var bell = Skill("bell", new EnemiesSelector(), new StunTargetAction { duration = duration }, conditions: new IsRoundCondition(0));
        var players = new Fighter?[] { Striker(100, 1), Striker(100, 1), Striker(100, 1) };
        players[stunner]!.Skills = [bell, Strike];
        var board = new Board(players, [null, Striker(12)]);

        board.Fight();

        var lost = board.Rounds.Where(round => round.Actions.Exists(action => action.Id == StunTargetAction.StunnedSkillId));
        Assert.Equal(lostRounds, lost.Select(round => round.Index));
        if (duration == 0)
            return;
        var ended = board.Rounds.Find(round => round.Actions[0].Id == BattleAction.StatusEffectUpdateActionId)!;
        Assert.Equal(duration, ended.Index);
        Assert.Equal([new StatusEffectResult(StatusEffectType.Stunned, StatusEffectChange.Removed)], ended.Actions[0].TargetFighterStates![0].StatusEffectResults!);
    }

    [Fact]
    public void A_battle_in_which_nobody_is_hurt_ends_lost_as_often_as_it_is_fought()
    {
        var condition = new SoftLockTerminationCondition();
        for (var time = 0; time < 2; time++)
        {
            var board = new Board([Fighter(10)], [Fighter(10)]);
            Assert.Equal(BattleCompletionStatus.Loss, board.Fight(condition));
            Assert.Equal(5, board.Rounds.Count);
        }
    }

    [Fact]
    public void A_battle_that_stalls_later_ends_as_well()
    {
        var once = Skill("once", new FirstValidEnemySelector(), new DealDamageAction(), conditions: new IsRoundCondition(1));
        var board = new Board([Fighter(10, 1, once)], [Fighter(10)]);
        Assert.Equal(BattleCompletionStatus.Loss, board.Fight(new SoftLockTerminationCondition()));
        Assert.Equal(Battle.MaxRounds, board.Rounds.Count);
    }

    [Fact]
    public void A_skill_may_decide_the_battle()
    {
        var board = new Board([Striker(10)], [Striker(100)]);
        Assert.Equal(BattleCompletionStatus.Win, board.Fight(new FirstInstanceOfSkillTerminationCondition("strike", BattleCompletionStatus.Win)));
        Assert.Equal(["strike Player/0 > Enemy/0 90"], board.Events(0));
    }

    [Theory]
    [InlineData(10.6, 0)]
    [InlineData(12, 2)]
    [InlineData(1e12, int.MaxValue)]
    [InlineData(double.PositiveInfinity, int.MinValue)]
    public void Powers_sort_the_strongest_first(double other, int order) => Assert.Equal(order, new BattlePower(10).CompareTo(new BattlePower(other)));

    [Fact]
    public void Ten_thousand_random_battles_end_and_repeat_exactly()
    {
        for (var seed = 0; seed < 10_000; seed++)
        {
            var first = new RandomBattle(seed);
            var second = new RandomBattle(seed);
            Assert.Equal(first.Board.Fight(first.Conditions), second.Board.Fight(second.Conditions));
            Assert.Equal(first.Board.Fingerprint(), second.Board.Fingerprint());
            foreach (var fighter in first.Board.Players.Concat(first.Board.Enemies))
                Assert.True(fighter is null || (fighter.Health >= 0 && fighter.Health <= fighter.MaxHealth && fighter.Damage >= 0));
        }
    }
}

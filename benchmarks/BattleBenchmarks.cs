/*
 * Simulates one whole battle per invocation and returns its rounds. The skills, the skill table
 * and the termination conditions are static and shared by both teams, while the ten fighters live
 * as long as the benchmark instance. FiveAgainstFive therefore calls Refresh on both teams before
 * Battle.Simulate, or a battle would start with the health and status effects that the last one
 * left behind.
 */
using BenchmarkDotNet.Attributes;
using Vessick.BattleSystem.Simulation;

namespace Benchmarks;

/// <summary>Five against five over twenty rounds: every turn looks for targets and hits, some heal, stun or hit many.</summary>
[MemoryDiagnoser]
public class BattleBenchmarks
{
    private const int Lanes = 5;
    private const int Rounds = 20;
    private const int Health = 1_000_000;

    /// <summary>
    /// Static fields are initialized from top to bottom, so the skills have to stand above the
    /// Skills table that reads them.
    /// </summary>
    private static readonly Skill Strike = Make("strike", new FirstValidEnemySelector(), new DealDamageAction());
    private static readonly Skill Soup = Make("soup", Change(new AlliesSelector(), new HealthBelowThresholdTargetMutator { healthThreshold = 99.9f },
        new LowestHealthTargetMutator()), new HealModifiedDamageAction { modifier = 1.5f }, Every(4));
    private static readonly Skill Sweep = Make("sweep", Change(new FirstValidEnemySelector(), new AdjacentFighterTargetMutator()),
        new DealModifiedDamageAction { modifier = 0.8f }, Every(3));
    private static readonly Skill Arms = Make("arms", new EnemiesSelector(), new DealModifiedDamageAction { modifier = 0.5f }, Every(2));
    private static readonly Skill Toll = Make("toll", Change(new EnemiesSelector(), new HighestHealthTargetMutator()),
        new SequentialActionsAction { skillActions = [new DealDamageAction(), new StunTargetAction { duration = 1 }] }, Every(5));

    /// <summary>
    /// Indexed by lane: the fighter in lane 2 gets Sweep and Strike. Refresh needs one row for each
    /// of the Lanes.
    /// </summary>
    private static readonly Skill[][] Skills = [[Strike], [Soup, Strike], [Sweep, Strike], [Arms, Strike], [Toll, Strike]];
    private static readonly ITerminationCondition[] Conditions = [new SoftLockTerminationCondition(), new EndAfter(Rounds)];

    private readonly Fighter[] _players = NewTeam(BattleTeam.Player);
    private readonly Fighter[] _enemies = NewTeam(BattleTeam.Enemy);

    [Benchmark]
    public List<BattleRound> FiveAgainstFive()
    {
        Refresh(_players);
        Refresh(_enemies);
        Battle.Simulate(Lanes, _players, _enemies, Conditions, out var rounds);
        return rounds;
    }

    private static Fighter[] NewTeam(BattleTeam team) =>
        [.. Enumerable.Range(0, Lanes).Select(lane => new Fighter { Team = team, Lane = lane, MaxHealth = Health, Damage = 100 })];

    private static void Refresh(Fighter[] team)
    {
        foreach (var fighter in team)
        {
            fighter.Health = Health;
            fighter.Skills = Skills[fighter.Lane];
            fighter.StatusEffects.Clear();
        }
    }

    private static Skill Make(string id, SkillTargetSelector selector, SkillAction action, params SkillCondition[] conditions) =>
        new(id, conditions, selector, action, SkillConditionResolutionStrategy.Any, mustBeAliveToExecute: true, endTurnOnExecute: true);

    private static MutatingSkillTargetSelector Change(SkillTargetSelector selector, params SkillTargetSelectorMutator[] filters) =>
        new() { targetSelector = selector, filters = filters };

    /// <summary>
    /// Gives the multiples of the interval, and the division rounds down: Every(5) yields rounds 0,
    /// 5, 10 and 15, Every(3) yields six rounds from 0 to 15.
    /// </summary>
    private static SkillCondition[] Every(int rounds) => [.. Enumerable.Range(0, Rounds / rounds).Select(time => new IsRoundCondition(time * rounds))];

    private sealed class EndAfter(int rounds) : ITerminationCondition
    {
        /// <summary>
        /// Index counts from zero here, so 20 rounds end at index 19. Win is returned there only
        /// while the enemies have health left; in all other cases the answer is Processing.
        /// </summary>
        public BattleCompletionStatus ShouldTerminate(BattleRound currentRound) =>
            currentRound.Index == rounds - 1 && currentRound.totalEnemyHealth > 0 ? BattleCompletionStatus.Win : BattleCompletionStatus.Processing;
    }
}

/*
 * Sets up two teams of five lanes, runs the battle simulation on them and keeps the rounds for
 * tests to read. The constructor places the fighters and writes side and lane into them; Fight
 * then fills Rounds, which Events turns into readable lines and Fingerprint into one number. The
 * static helpers build fighters and skills with defaults. Events and Fingerprint say something
 * only after Fight.
 */
using Vessick.BattleSystem.Simulation;

namespace Tests.Battles;

/// <summary>Two small teams and short ways to give them skills.</summary>
public sealed class Board
{
    public const int Lanes = 5;

    public readonly Fighter?[] Players = new Fighter?[Lanes];
    public readonly Fighter?[] Enemies = new Fighter?[Lanes];
    public List<BattleRound> Rounds = [];

    /// <summary>Places fighters by lane; none for an empty lane.</summary>
    public Board(Fighter?[] players, Fighter?[] enemies)
    {
        Place(players, Players, BattleTeam.Player);
        Place(enemies, Enemies, BattleTeam.Enemy);
    }

    /// <summary>
    /// Replaces Rounds with the list of this fight.
    /// </summary>
    public BattleCompletionStatus Fight(params ITerminationCondition[] conditions) =>
        Battle.Simulate(Lanes, Players, Enemies, conditions, out Rounds);

    /// <summary>
    /// Lets a test ask a selector, condition or action directly, as on this fighter's turn, without
    /// running a battle.
    /// </summary>
    public SkillInfo TurnOf(Fighter fighter, int round = 0) => new(Players, Enemies, fighter, round);

    /// <summary>Everything that happened in a round: "strike Player/0 > Enemy/0 70".</summary>
    public string[] Events(int round) =>
    [
        .. Rounds[round].Actions.Select(action => $"{action.Id} {action.CurrentFighterState} > "
            + string.Join(", ", action.TargetFighterStates!.Select(state => $"{state} {state.Health}"))),
    ];

    /// <summary>Differs as soon as anything went differently.</summary>
    public int Fingerprint()
    {
        // HashCode uses a random seed for each process, so fingerprints can be compared within one
        // run but not stored as expected values.
        var hash = new HashCode();
        foreach (var round in Rounds)
        {
            hash.Add((round.Index, round.totalGarvanHealth, round.totalEnemyHealth));
            foreach (var action in round.Actions)
            {
                hash.Add((action.Id, action.CurrentFighterState.Team, action.CurrentFighterState.LaneIndex, action.PrimaryFighterIndex));
                foreach (var state in action.TargetFighterStates!)
                    hash.Add((state.Team, state.LaneIndex, state.Health, state.StatusEffects!.Length, state.StatusEffectResults!.Length));
            }
        }
        return hash.ToHashCode();
    }

    public static Fighter Fighter(int health, int damage = 10, params Skill[] skills) =>
        new() { Health = health, MaxHealth = health, Damage = damage, Skills = skills };

    /// <summary>Somebody who hits the opposite enemy.</summary>
    public static Fighter Striker(int health, int damage = 10) => Fighter(health, damage, Strike);

    /// <summary>
    /// Starts below its maximum, unlike Fighter, which sets both to the same value.
    /// </summary>
    public static Fighter Hurt(int health, int maxHealth) => new() { Health = health, MaxHealth = maxHealth };

    public static Skill Strike => Skill("strike", new FirstValidEnemySelector(), new DealDamageAction());

    /// <summary>
    /// A call that leaves out some of the defaults has to name the conditions argument; with none
    /// given the skill has an empty list.
    /// </summary>
    public static Skill Skill(string id, SkillTargetSelector selector, SkillAction action, bool endsTurn = true, bool alive = true,
        SkillConditionResolutionStrategy strategy = SkillConditionResolutionStrategy.All, params SkillCondition[] conditions) =>
        new(id, conditions, selector, action, strategy, alive, endsTurn);

    /// <summary>
    /// Writes into the fighters as well as the array, so one fighter object must not be used for
    /// two lanes. A list shorter than the team leaves the other lanes empty.
    /// </summary>
    private static void Place(Fighter?[] fighters, Fighter?[] team, BattleTeam side)
    {
        for (var lane = 0; lane < fighters.Length; lane++)
        {
            if (fighters[lane] is not { } fighter)
                continue;
            (fighter.Team, fighter.Lane) = (side, lane);
            team[lane] = fighter;
        }
    }
}

/*
 * Gives conditions, selectors and actions one view of the battle, seen from the acting fighter.
 * The constructor checks teams, lanes and lengths once, so the later lookups can rely on them.
 * CurrentTeam and OtherTeam derive from the current fighter's team and swap sides with it.
 */
namespace Vessick.BattleSystem.Simulation;

/// <summary>What a skill sees of the battle: both teams by lane, whose turn it is, and the round.</summary>
public readonly struct SkillInfo
{
    private readonly IReadOnlyList<Fighter?> _playerFighters;
    private readonly IReadOnlyList<Fighter?> _enemyFighters;

    /// <summary>
    /// Creates a workspace of its own; the other constructor lets a caller pass one in and reuse it
    /// across contexts.
    /// </summary>
    public SkillInfo(IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters, Fighter? currentFighter, int roundIndex)
        : this(playerFighters, enemyFighters, currentFighter, roundIndex, new SkillWorkspace()) { }

    public SkillInfo(IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters, Fighter? currentFighter, int roundIndex,
        SkillWorkspace workspace)
    {
        if (playerFighters is null)
            throw new ArgumentException("Expected an array of player fighters but got null.", nameof(playerFighters));
        if (playerFighters.Count == 0)
            throw new ArgumentException("Expected a non zero length player collection.");
        if (enemyFighters is null)
            throw new ArgumentException("Expected an array of enemy fighters but got null.", nameof(enemyFighters));
        if (enemyFighters.Count == 0)
            throw new ArgumentException("Expected a non zero length enemy collection.");
        // Equal lengths make a lane valid in one team valid in the other, which is why the lane
        // check below can use the player count for either side.
        if (playerFighters.Count != enemyFighters.Count)
            throw new ArgumentException(
                $"Expected fighter arrays to match, got {playerFighters.Count} player fighters and {enemyFighters.Count} enemy fighters.");
        // A null fighter doesn't match the pattern and is accepted; one whose team is Invalid is
        // refused.
        if (currentFighter is { Team: not (BattleTeam.Player or BattleTeam.Enemy) })
            throw new ArgumentException("The current fighter has an invalid team.");
        if (currentFighter is not null && (currentFighter.Lane < 0 || currentFighter.Lane >= playerFighters.Count))
            throw new ArgumentException("The current fighter has an invalid lane.");

        // The lists are kept, not copied, so changes to the fighters during a turn are visible
        // through this context.
        _playerFighters = playerFighters;
        _enemyFighters = enemyFighters;
        CurrentFighter = currentFighter;
        RoundIndex = roundIndex;
        Workspace = workspace;
    }

    /// <summary>
    /// May be null. Skill.ShouldActivate then refuses any skill that needs its user alive.
    /// </summary>
    public Fighter? CurrentFighter { get; }
    public int RoundIndex { get; }
    public SkillWorkspace Workspace { get; }

    public IReadOnlyList<Fighter?> CurrentTeam => GetCurrentTeam();
    public IReadOnlyList<Fighter?> OtherTeam => GetOtherTeam();

    /// <summary>
    /// Needs a current fighter; without one, this and GetOtherTeam throw a NullReferenceException.
    /// </summary>
    public IReadOnlyList<Fighter?> GetCurrentTeam() => GetFightersByTeam(CurrentFighter!.Team);

    /// <summary>
    /// Relative to who acts: for an enemy fighter, the other team is the player's.
    /// </summary>
    public IReadOnlyList<Fighter?> GetOtherTeam() =>
        GetFightersByTeam(CurrentFighter!.Team == BattleTeam.Player ? BattleTeam.Enemy : BattleTeam.Player);

    /// <summary>
    /// Indexed by lane, with null for an empty one, so callers must skip nulls.
    /// </summary>
    public IReadOnlyList<Fighter?> GetFightersByTeam(BattleTeam team) => team switch
    {
        BattleTeam.Player => _playerFighters,
        BattleTeam.Enemy => _enemyFighters,
        _ => throw new ArgumentException("Invalid Team supplied on the fighter."),
    };
}

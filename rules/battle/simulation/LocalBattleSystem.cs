/*
 * Turns a battle's data and the player's chosen ids into a finished result in one synchronous
 * pass. Inject has to run first, because both fields are null until then. GetBattleResultAsync
 * checks its input, seats each team by lane through PlaceTeam and hands both arrays to
 * Battle.Simulate. The win amount is then read from the same player array that went into the
 * simulation.
 */
namespace Vessick.BattleSystem.Simulation;

/// <summary>Puts the two teams together and computes their battle to its end.</summary>
public class LocalBattleSystem : IBattleSystem
{
    private IBattleSystemDatabase _database = null!;
    private IFighterResolver _fighterResolver = null!;

    public void Inject(IResolver resolver)
    {
        _database = resolver.Resolve<IBattleSystemDatabase>();
        _fighterResolver = resolver.Resolve<IFighterResolver>();
    }

    /// <summary>
    /// The ids are indexed by lane, with null for a lane left empty, so the array must be exactly
    /// NumLanes long. The method isn't async: a failed check throws at the call itself, not through
    /// the returned task.
    /// </summary>
    public Task<BattleResult> GetBattleResultAsync(IBattleData battleData, string?[] playerFighterIds)
    {
        if (string.IsNullOrEmpty(battleData?.Id))
            throw new ArgumentException("Expected a battleId");
        if (playerFighterIds is null)
            throw new ArgumentException("Expected a player fighter array");
        if (playerFighterIds.Length != _database.NumLanes)
            throw new ArgumentException(
                $"Expected the player ids collection to be the same length as {_database.NumLanes} but got {playerFighterIds.Length}.");

        var available = _fighterResolver.GetPlayerFightersForBattle(battleData);
        // A null id and an id that matches no available fighter both reach the resolver as null.
        var playerFighters = PlaceTeam(battleData, BattleTeam.Player,
            lane => playerFighterIds[lane] is { } id ? available.FirstOrDefault(fighter => fighter.Id == id) : null);
        if (!_fighterResolver.ValidateBattleTags(playerFighters, battleData))
            throw new InvalidOperationException("Tag validation failed.");
        // Opponents are matched to lanes by position. With five lanes and three opponents, lanes 3
        // and 4 ask for null; opponents beyond the last lane are ignored.
        var enemyFighters = PlaceTeam(battleData, BattleTeam.Enemy, lane => battleData.Opponents.ElementAtOrDefault(lane));

        var status = Battle.Simulate(_database.NumLanes, playerFighters, enemyFighters, battleData.TerminationConditions, out var rounds);
        // Has to follow the simulation, since it counts the fighters as the battle left them.
        var (winAmount, survivors) = CalculateWinAmount(playerFighters);
        return Task.FromResult(new BattleResult
        {
            Status = status,
            WinAmount = winAmount,
            NumFightersSurvived = survivors,
            Rounds = rounds,
            RewardId = status switch
            {
                BattleCompletionStatus.Win => battleData.WinRewardId,
                BattleCompletionStatus.Loss => battleData.LossRewardId,
                _ => null,
            },
            PlayerFighterMetaDatas = Array.ConvertAll(playerFighters, fighter => fighter?.Metadata),
            OpponentFighterMetaDatas = Array.ConvertAll(enemyFighters, fighter => fighter?.Metadata),
        });
    }

    /// <summary>Share and number of the fighters who are still standing.</summary>
    public static (float Ratio, int Survivors) CalculateWinAmount(IReadOnlyCollection<Fighter?> fighters)
    {
        // Empty lanes count neither as present nor as lost: two standing, one fallen and one empty
        // lane give 2/3 and 2. The check for zero keeps an empty team from dividing 0 by 0, which
        // would be NaN.
        var present = fighters.Count(fighter => fighter is not null);
        var survivors = fighters.Count(Battle.IsValidFighter);
        return (present == 0 ? 0 : (float)survivors / present, survivors);
    }

    private Fighter?[] PlaceTeam(IBattleData battleData, BattleTeam team, Func<int, IFighterData?> fighterInLane)
    {
        var fighters = new Fighter?[_database.NumLanes];
        for (var lane = 0; lane < fighters.Length; lane++)
        {
            if (_fighterResolver.GetFighter(fighterInLane(lane), battleData) is not { } fighter)
                continue;
            // SkillInfo rejects a current fighter whose team or lane is invalid, and FighterState
            // copies both into the replay, so they are set before the fighter is used.
            fighter.Team = team;
            fighter.Lane = lane;
            fighters[lane] = fighter;
        }
        return Array.Exists(fighters, fighter => fighter is not null)
            ? fighters
            : throw new NotSupportedException("Received a collection of empty fighters.");
    }
}

namespace Vessick.BattleSystem.Simulation;

/// <summary>
/// The course of a battle, computed at once: nothing random, no clock, so that the same teams always fight the same battle.
/// </summary>
public static class Battle
{
    /// <summary>Whoever has not won by then has lost: two teams that cannot hurt each other would fight for ever.</summary>
    public const int MaxRounds = 100;

    /// <summary>Both lists have one entry per lane; the fighters are changed in place.</summary>
    public static BattleCompletionStatus Simulate(int numLanes, IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters,
        IReadOnlyCollection<ITerminationCondition> terminationConditions, out List<BattleRound> rounds)
    {
        var conditions = terminationConditions as ITerminationCondition[] ?? [.. terminationConditions];
        var workspace = new SkillWorkspace();
        rounds = [];
        while (rounds.Count < MaxRounds)
        {
            var round = new BattleRound(rounds.LastOrDefault(), rounds.Count, numLanes);
            rounds.Add(round);
            ProcessStatusEffects(playerFighters, enemyFighters, round, workspace.ResultsOf(0));
            var status = ProcessLanes(playerFighters, enemyFighters, conditions, round, workspace);
            Finish(round, playerFighters, enemyFighters);
            if (status == BattleCompletionStatus.Processing)
                status = AskWhetherToEnd(conditions, round);
            if (status != BattleCompletionStatus.Processing)
                return status;
        }
        return BattleCompletionStatus.Loss;
    }

    public static bool IsValidFighter(Fighter? fighter) => fighter is { Health: > 0 };

    public static int GetTeamHealth(IReadOnlyList<Fighter?> fighters)
    {
        var health = 0;
        for (var lane = 0; lane < fighters.Count; lane++)
            health += fighters[lane]?.Health ?? 0;
        return health;
    }

    /// <summary>Lane by lane, the player's fighter first.</summary>
    private static BattleCompletionStatus ProcessLanes(IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters,
        ITerminationCondition[] terminationConditions, BattleRound round, SkillWorkspace workspace)
    {
        for (var lane = 0; lane < playerFighters.Count; lane++)
        {
            var status = ProcessFighterSkills(playerFighters[lane]);
            if (status == BattleCompletionStatus.Processing)
                status = ProcessFighterSkills(enemyFighters[lane]);
            if (status != BattleCompletionStatus.Processing)
                return status;
            if (!CanFight(playerFighters))
                return BattleCompletionStatus.Loss;
            if (!CanFight(enemyFighters))
                return BattleCompletionStatus.Win;
        }
        return BattleCompletionStatus.Processing;

        // A turn: every skill that fires, up to the first that ends it.
        BattleCompletionStatus ProcessFighterSkills(Fighter? fighter)
        {
            if (fighter is null)
                return BattleCompletionStatus.Processing;
            var context = new SkillInfo(playerFighters, enemyFighters, fighter, round.Index, workspace);
            foreach (var skill in fighter.Skills)
            {
                if (!skill.TryExecute(context, out var action))
                    continue;
                round.Actions.Add(action);
                var status = AskWhetherToEnd(terminationConditions, round);
                if (status != BattleCompletionStatus.Processing || skill.EndTurnOnExecute)
                    return status;
            }
            return BattleCompletionStatus.Processing;
        }
    }

    /// <summary>Ends what lasts until this round, and records it as the round's first action.</summary>
    private static void ProcessStatusEffects(IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters, BattleRound round,
        List<StatusEffectResult> results)
    {
        List<FighterState>? states = null;
        EndFor(playerFighters);
        EndFor(enemyFighters);
        if (states is not null)
            round.Actions.Add(new BattleAction { Id = BattleAction.StatusEffectUpdateActionId, TargetFighterStates = states });

        void EndFor(IReadOnlyList<Fighter?> fighters)
        {
            for (var lane = 0; lane < fighters.Count; lane++)
            {
                if (fighters[lane] is not { } fighter)
                    continue;
                results.Clear();
                fighter.UpdateStatusEffects(round.Index, results);
                if (results.Count > 0)
                    (states ??= []).Add(new FighterState(fighter, true, results));
            }
        }
    }

    private static BattleCompletionStatus AskWhetherToEnd(ITerminationCondition[] terminationConditions, BattleRound round)
    {
        foreach (var condition in terminationConditions)
            if (condition.ShouldTerminate(round) is not BattleCompletionStatus.Processing and var status)
                return status;
        return BattleCompletionStatus.Processing;
    }

    private static bool CanFight(IReadOnlyList<Fighter?> fighters)
    {
        for (var lane = 0; lane < fighters.Count; lane++)
            if (IsValidFighter(fighters[lane]))
                return true;
        return false;
    }

    private static void Finish(BattleRound round, IReadOnlyList<Fighter?> playerFighters, IReadOnlyList<Fighter?> enemyFighters)
    {
        round.totalEnemyHealth = GetTeamHealth(enemyFighters);
        round.totalGarvanHealth = GetTeamHealth(playerFighters);
        for (var lane = 0; lane < playerFighters.Count; lane++)
        {
            round.BattleState[(int)BattleTeam.Player, lane] = playerFighters[lane]?.Health;
            round.BattleState[(int)BattleTeam.Enemy, lane] = enemyFighters[lane]?.Health;
        }
    }
}

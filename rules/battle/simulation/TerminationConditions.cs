namespace Vessick.BattleSystem.Simulation;

/// <summary>Ends the battle as soon as a given skill was used, by whomever.</summary>
[Record]
public class FirstInstanceOfSkillTerminationCondition : ITerminationCondition
{
    [Stored, GuidReference(typeof(ISkillDataAsset))] public string skillId = "";
    [Stored] public BattleCompletionStatus statusToReturnOnMatch;

    public FirstInstanceOfSkillTerminationCondition() { }

    public FirstInstanceOfSkillTerminationCondition(string testSkillId, BattleCompletionStatus testReturnStatus)
    {
        skillId = testSkillId;
        statusToReturnOnMatch = testReturnStatus;
    }

    public BattleCompletionStatus ShouldTerminate(BattleRound currentRound) =>
        currentRound.Actions is [.., var last] && last.Id == skillId ? statusToReturnOnMatch : BattleCompletionStatus.Processing;
}

/// <summary>Ends a battle as lost when nobody was hurt from its beginning to now.</summary>
[Record]
public class SoftLockTerminationCondition : ITerminationCondition
{
    public const int numRoundsNoChange = 5;

    /// <summary>Reads the rounds of the battle instead of remembering them: battles share their conditions.</summary>
    public BattleCompletionStatus ShouldTerminate(BattleRound currentRound)
    {
        var unchanged = 0;
        for (var round = currentRound; round is not null; round = round.Previous)
        {
            if (round.totalGarvanHealth == currentRound.totalGarvanHealth && round.totalEnemyHealth == currentRound.totalEnemyHealth)
                unchanged++;
            else if (unchanged < numRoundsNoChange || round.Previous is null)
                return BattleCompletionStatus.Processing;
        }
        return unchanged >= numRoundsNoChange ? BattleCompletionStatus.Loss : BattleCompletionStatus.Processing;
    }
}

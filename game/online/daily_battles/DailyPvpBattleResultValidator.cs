/*
 * Marks the result of a daily battle as expired when the battle no longer belongs to the running
 * day, changing the given result in place.
 */
namespace Vessick.BattleSystem.Pvp;

/// <summary>A daily battle that ends after its day counts for nothing.</summary>
public readonly struct DailyPvpBattleResultValidator(IResolver resolver) : IBattleResultValidator
{
    private readonly IBattleProgressService _battleProgressService = resolver.Resolve<IBattleProgressService>();
    private readonly IDailyBattleSchedulerService _dailyBattleSchedulerService = resolver.Resolve<IDailyBattleSchedulerService>();
    private readonly ITimerService _timerService = resolver.Resolve<ITimerService>();

    /// <summary>Answers whether the result is that of a daily battle.</summary>
    public bool Validate(ref BattleResult? battleResult)
    {
        if (battleResult is null || _battleProgressService.LastSeenBattleType != BattleType.DailyPvp)
            return false;
        // Expired if no day is active, if the end has been reached (the exact end moment
        // included), or if another battle is scheduled by now. The answer stays true even then, as
        // it only tells the battle's type.
        if (_dailyBattleSchedulerService.LimitedTimeActivityScheduler is not { CurrentActivityScheduledState: LimitedTimeActivityScheduledState.Active } day
            || _timerService.systemTime >= day.EndDate || _battleProgressService.LastSeenBattle?.Id != day.ScheduledActivityId)
            battleResult.Status = BattleCompletionStatus.PvpExpired;
        return true;
    }
}

/*
 * Carries news of the day's battle to subscribers of the action service, with a new id or state
 * where there is one; the scheduler gets such an action, calls Initialize and then dispatches it.
 */
namespace Vessick.Simulation;

/// <summary>What happens to the day's battle.</summary>
public abstract class DailyBattleAction : BaseAction
{
    public override void ResetAction() { }
}

public class DailyBattleScheduledAction : DailyBattleAction
{
    public string DailyBattleId { get; private set; } = null!;

    public void Initialize(string dailyBattleId) => DailyBattleId = dailyBattleId;
    /// <summary>
    /// Drops the id, so a handler that needs it later should copy the string, not keep the action.
    /// </summary>
    public override void ResetAction() => DailyBattleId = null!;
}

public class DailyBattleScheduleStateChangeAction : DailyBattleAction
{
    public LimitedTimeActivityScheduledState State { get; private set; }

    public void Initialize(LimitedTimeActivityScheduledState state) => State = state;
    public override void ResetAction() => State = LimitedTimeActivityScheduledState.NoActivity;
}

public class DailyBattleOpponentFoundAction : DailyBattleAction;

/// <summary>The server has taken a battle's score.</summary>
public class DailyBattleCountedAction : DailyBattleAction;

/*
 * Counts accepted trades towards a goal. Activate stores the target, then listens to the trades
 * that IsEligible lets through, and each TradeAcceptedAction on one of them adds 1. The subclasses
 * differ only in that filter. Trades are looked up on activation alone, so one that appears later
 * is not counted until the goal is activated again.
 */
namespace Plovent.Implementation;

/// <summary>Counts trades made.</summary>
public abstract class MakeTradeGoal<TGoalData>(string instanceId, string staticDataId) : Goal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    public override void Activate()
    {
        base.Activate();
        foreach (var trade in _entityResolver.ResolveAll<ITrade>(IsEligible))
            AddTarget(trade);
        // Finding nothing is only reported; the goal stays in play with its target stored.
        if (numberOfTargets == 0)
            PloventLog.LogWarning($"Goal: {staticDataId} - No eligible trades detected in this content.");
    }

    protected abstract bool IsEligible(ITrade trade);

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<TradeAcceptedAction>(OnMakeTrade, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<TradeAcceptedAction>(OnMakeTrade, target);

    /// <summary>
    /// Once this step reaches the target, the base class drops the subscriptions, so further trades
    /// add nothing.
    /// </summary>
    private void OnMakeTrade(TradeAcceptedAction action) => ProgressGoal(1);
}

public class MakeAnyTradeGoal(string instanceId, string staticDataId) : MakeTradeGoal<MakeAnyTradeGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ITrade trade) => true;
}

public class MakeTradeTypeGoal(string instanceId, string staticDataId) : MakeTradeGoal<MakeTradeTypeGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ITrade trade) => trade.staticDataId == _goalData.tradeId;
}

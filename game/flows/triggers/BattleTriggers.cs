/*
 * Starts flows from what happens around a battle: its loading, its end, the return from it and the
 * request for one. The classes built on an action type only filter the action and choose data;
 * their base listens, asks ShouldTrigger, then DataFor, and fires. Two work differently: one looks
 * for a remembered victory when a load run ends, the other listens to an event of
 * IBattleProgressService. The triggers that are set to a battle type report a missing one through
 * BattleTypes.
 */
namespace Vessick.Simulation
{
    /// <summary>A fight has been shown to its end.</summary>
    [Record]
    public class BattleCompletedUIFlowTrigger : GameFlowTrigger<BattleCompletedAction>
    {
        [Stored] private BattleCompletionStatus status;

        public override bool ShouldTrigger(BattleCompletedAction action) => action.Result.Status == status;

        protected override IItemTriggerData[] DataFor(BattleCompletedAction action) => [new BattleResultItemTriggerData(action.Result)];
    }

    [Record]
    public class BattleContextLoadedUIFlowTrigger : GameFlowTrigger<BattleContextLoadedAction>
    {
        protected override IItemTriggerData[] DataFor(BattleContextLoadedAction action) => [new BattleContextLoadedItemTriggerData(action.BattleData)];
    }

    /// <summary>The player is back from a battle of one kind and outcome. Only a won boss brings its result along: the way up depends on it.</summary>
    [Record]
    public class BattleContextUnloadedUIFlowTrigger : GameFlowTrigger<BattleContextUnloadedAction>, ICheckedData
    {
        [Stored] private BattleCompletionStatus battleCompletionStatus;
        [Stored] private BattleType battleType;

        /// <summary>
        /// Without a result the status compares as null, so nothing matches, not even a setting of
        /// None.
        /// </summary>
        public override bool ShouldTrigger(BattleContextUnloadedAction action) =>
            action.BattleType == battleType && action.BattleResult?.Status == battleCompletionStatus;

        public IEnumerable<string> FindFaults() => BattleTypes.FindFaults(this, battleType);

        /// <summary>
        /// Called only after ShouldTrigger has agreed, so the settings stand for the action's own
        /// type and status, and a won boss has a result. Null leaves the flow without data.
        /// </summary>
        protected override IItemTriggerData[]? DataFor(BattleContextUnloadedAction action) =>
            battleType == BattleType.Boss && battleCompletionStatus == BattleCompletionStatus.Win ? [new BattleResultItemTriggerData(action.BattleResult)] : null;
    }

    /// <summary>The end of a load run after which a tenant is beaten and the guild has not moved up: the game ended in between.</summary>
    [Record]
    public class VictoryRememberedUIFlowTrigger : AsyncLoadCompleteTrigger
    {
        protected override void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
        {
            // Only null means that no victory is remembered; an amount of 0 still fires. The flow
            // gets a new result in which just the status and the amount are set.
            if (ShouldTrigger() && Resolver.Resolve<IBattleProgressService>().Victory is { } winAmount)
                Fire(new BattleResultItemTriggerData(new BattleResult { Status = BattleCompletionStatus.Win, WinAmount = winAmount }));
        }
    }

    /// <summary>A mini battle bars the way until it is fought.</summary>
    [Record]
    public class BlockingMiniBattleUIFlowTrigger : GameFlowTrigger
    {
        protected override void Listen()
        {
            // Kept in a local so that the cleanup unsubscribes from the same service. The event is
            // not on the action bus, so ListenTo cannot take care of it.
            var battles = Resolver.Resolve<IBattleProgressService>();
            battles.OnBlockingBattleSet += OnBlockingBattleSet;
            OnCleanup(() => battles.OnBlockingBattleSet -= OnBlockingBattleSet);
        }

        private void OnBlockingBattleSet() => Fire();
    }

    internal static class BattleTypes
    {
        public static IEnumerable<string> FindFaults(IFlowTrigger trigger, BattleType battleType) =>
            battleType == BattleType.None ? [$"{trigger.GetType().Name} does not support trigger on battle type {battleType}"] : [];
    }
}

namespace Vessick.Presentation
{
    /// <summary>Everything about a battle is over, its rewards included.</summary>
    [Record]
    public class BattleFlowCompleteTrigger : GameFlowTrigger<BattleFlowCompletedAction>, ICheckedData
    {
        [Stored] private bool battleIdDependant;
        [Stored, GuidReference(typeof(IBattleDataAsset))] private string battleId = "";

        public override bool AsksConditions => true;

        /// <summary>
        /// While battleIdDependant is off, the end of any battle passes and battleId is ignored,
        /// which is why FindFaults accepts an empty id then.
        /// </summary>
        public override bool ShouldTrigger(BattleFlowCompletedAction action) => !battleIdDependant || action.BattleId == battleId;

        public IEnumerable<string> FindFaults() => battleIdDependant && battleId.Length == 0 ? ["battleId is null or empty."] : [];
    }

    [Record]
    public class BattleRequestedUIFlowTrigger : GameFlowTrigger<BattleRequestedAction>, ICheckedData
    {
        [Stored] private BattleType battleType;

        public override bool ShouldTrigger(BattleRequestedAction action) => action.BattleType == battleType;

        public IEnumerable<string> FindFaults() => BattleTypes.FindFaults(this, battleType);
    }

    /// <summary>
    /// Has no settings and no data: each such action fires it.
    /// </summary>
    [Record]
    public class DailyBattleOpponentFoundUIFlowTrigger : GameFlowTrigger<DailyBattleOpponentFoundAction>;

    [Record]
    public class DailyBattleCountedUIFlowTrigger : GameFlowTrigger<DailyBattleCountedAction>;
}

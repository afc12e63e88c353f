namespace Vessick.BattleSystem.Simulation;

/// <summary>Opens a mini battle when exactly so many of a stage's goals are claimed.</summary>
public class GoalBattleTrigger(GoalBattleTriggerData data) : BattleTrigger(data)
{
    public override BattleType BattleType => BattleType.Mini;
    public int GoalsToTrigger => data.goalsToTrigger;

    protected override bool HasComeFarEnough(IStage stage) => stage.stageSavedData.GetNumberOfCompletedGoals() == GoalsToTrigger;
}

/// <summary>Opens the boss battle once enough of a stage's goals are claimed to go on.</summary>
public class BossBattleTrigger(BossBattleTriggerData data) : BattleTrigger(data)
{
    public override BattleType BattleType => BattleType.Boss;

    protected override bool HasComeFarEnough(IStage stage) =>
        stage.stageSavedData.GetNumberOfCompletedGoals() >= stage.stageData.numberOfGoalsRequired;
}

/// <summary>What the triggers share: a stage, and a battle that is looked up when it is first needed.</summary>
public abstract class BattleTrigger(IBattleTriggerData data) : IBattleTrigger, IInjectable
{
    private IBattleSystemDatabase _database = null!;
    private IBattleData? _battleData;

    public abstract BattleType BattleType { get; }
    public string StageId => data.StageId;

    public IBattleData? BattleData
    {
        get
        {
            if (_battleData is null)
                _database.TryGetBattleData(data.BattleId, out _battleData);
            return _battleData;
        }
    }

    public void Inject(IResolver resolver) => _database = resolver.Resolve<IBattleSystemDatabase>();

    public bool CanTrigger(IContent content) =>
        content.currentStageId == StageId && content.currentStage is { } stage && HasComeFarEnough(stage);

    protected abstract bool HasComeFarEnough(IStage stage);
}

[Record]
public class GoalBattleTriggerData : IBattleTriggerData
{
    [Stored, GuidReference(typeof(IStageData))] public string stageId = "";
    [Stored, ClaimedGoals] public int goalsToTrigger = 1;
    [Stored, GuidReference(typeof(IBattleDataAsset))] public string battleId = "";

    public string StageId => stageId;
    public string BattleId => battleId;
}

[Record]
public class GoalBattleTriggerDataAsset : DataAsset, IBattleTriggerDataAsset
{
    [Stored] public GoalBattleTriggerData goalBattleTriggerData = new();

    public IBattleTrigger CreateTrigger() => new GoalBattleTrigger(goalBattleTriggerData);
}

[Record]
public class BossBattleTriggerData : IBattleTriggerData
{
    [Stored, GuidReference(typeof(IStageData))] public string stageId = "";
    [Stored, GuidReference(typeof(IBattleDataAsset))] public string battleId = "";

    public string StageId => stageId;
    public string BattleId => battleId;
}

[Record]
public class BossBattleTriggerDataAsset : DataAsset, IBattleTriggerDataAsset
{
    [Stored] public BossBattleTriggerData bossBattleTriggerData = new();

    public IBattleTrigger CreateTrigger() => new BossBattleTrigger(bossBattleTriggerData);
}

public static class BattleTriggerExtensions
{
    /// <summary>A beaten tenant is not asked for again while the guild moves up.</summary>
    public static bool IsBossBattleDue(this IBattleProgressService battles, IStage stage) =>
        battles.Victory is null && !stage.stageSavedData.hasCompleted && stage.CanAscend();

    public static bool HasMiniGoalTriggerForGoalNumber(this IEnumerable<GoalBattleTrigger> triggers, int goalNumber, out string? battleId)
    {
        var trigger = triggers.FirstOrDefault(trigger => trigger.GoalsToTrigger == goalNumber);
        battleId = trigger?.BattleData?.Id;
        return trigger is not null;
    }
}

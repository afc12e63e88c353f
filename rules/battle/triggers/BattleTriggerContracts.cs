namespace Vessick.BattleSystem.Simulation;

/// <summary>Opens a battle on a stage when the player has come far enough.</summary>
public interface IBattleTrigger
{
    BattleType BattleType { get; }
    IBattleData? BattleData { get; }
    string StageId { get; }

    bool CanTrigger(IContent content);
}

public interface IBattleTriggerData
{
    string BattleId { get; }
    string StageId { get; }
}

public interface IBattleTriggerDataAsset
{
    IBattleTrigger CreateTrigger();
}

/// <summary>Keeps the triggers of every stage and requests the battle of the first that can fire.</summary>
public interface IBattleTriggerService : IService
{
    void AddTriggers(IEnumerable<IBattleTrigger> triggers);
    void Trigger<TTrigger>() where TTrigger : IBattleTrigger;
    IEnumerable<TTrigger> GetTriggers<TTrigger>() where TTrigger : IBattleTrigger;
}

/// <summary>Remembers the battles requested, and the one that bars the way until it is fought.</summary>
public interface IBattleProgressService : ICustomSaveDataService
{
    Action? OnBlockingBattleSet { get; set; }
    Action? OnBlockingBattleUnset { get; set; }
    IBattleData? LastSeenBattle { get; }
    BattleType LastSeenBattleType { get; }

    void SetBlockingMiniBattle(string battleId);
    bool HasBlockingMiniBattle { get; }
    bool HasSeenBattle(string battleId);

    /// <summary>What a battle has earned at its last blow and not paid yet; none when nothing is owed.</summary>
    string? OwedRewardId { get; }

    /// <summary>The share of the team that has beaten the tenant, while the guild has not moved up; none when there is no such victory.</summary>
    float? Victory { get; }

    /// <summary>The loaded battle scene, none while there is none.</summary>
    SceneLoad? ActiveSceneHandle { get; }
}

using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Computes a whole battle before anything of it is shown.</summary>
public interface IBattleSystem : IInjectable
{
    /// <summary>One fighter id per lane, none for an empty lane.</summary>
    Task<BattleResult> GetBattleResultAsync(IBattleData battleData, string?[] playerFighterIds);
}

/// <summary>Ends a battle before one of the teams has fallen.</summary>
public interface ITerminationCondition
{
    /// <summary><see cref="BattleCompletionStatus.Processing"/> lets the battle go on.</summary>
    BattleCompletionStatus ShouldTerminate(BattleRound currentRound);
}

public enum PlayerFighterResolutionStrategy
{
    /// <summary>The fighters that the player owns.</summary>
    Default = 0,

    /// <summary>Exactly the battle's own player fighters.</summary>
    Explicit = 1,

    /// <summary>Both; the battle's own replace owned ones with the same id.</summary>
    Union = 2,
}

/// <summary>A battle as the current player meets it.</summary>
public interface IBattleData
{
    const int NoMainOpponentIndex = -1;

    string Id { get; }
    string BattleName { get; }

    /// <summary>By enemy lane, none for an empty lane.</summary>
    IReadOnlyList<IFighterData?> Opponents { get; }

    int MainOpponentIndex { get; }
    int PlayerFighterCount { get; }
    IReadOnlyList<IBattleTagData> OffensiveTags { get; }
    IReadOnlyList<IBattleTagData> DefensiveTags { get; }
    string? WinRewardId { get; }
    string? LossRewardId { get; }
    PlayerFighterResolutionStrategy PlayerFighterResolutionStrategy { get; }
    IReadOnlyCollection<IFighterData?> PlayerFighters { get; }
    IReadOnlyCollection<ITerminationCondition> TerminationConditions { get; }
}

/// <summary>A battle as the designers wrote it.</summary>
public interface IBattleDataAsset
{
    IFighterDataAsset?[] Opponents { get; }
    string Id { get; }
    string BattleName { get; }
    int PlayerFighterCount { get; }
    int MainOpponentIndex { get; }
    IBattleTagData[] OffensiveTags { get; }
    IBattleTagData[] DefensiveTags { get; }
    string? WinRewardId { get; }
    string? LossRewardId { get; }
    PlayerFighterResolutionStrategy PlayerFighterResolutionStrategy { get; }
    IFighterDataAsset?[] PlayerFighters { get; }
    ITerminationCondition[] TerminationConditions { get; }
}

/// <summary>Every battle and fighter of the game.</summary>
public interface IBattleSystemDatabase : IInjectable
{
    int NumLanes { get; }

    /// <summary>The battle scene's name below "Scenes/".</summary>
    string ClientSceneName { get; }

    void Initialize(Action<float>? onProgress, Action? onComplete);
    bool TryGetBattleData(string? id, [NotNullWhen(true)] out IBattleData? battleData);
    bool TryGetDailyBattleLeaderboardRewards(string id, [NotNullWhen(true)] out DailyBattleLeaderboardRewards? rewards);
}

/// <summary>Holds the team that is being chosen for a battle; the battle scene's screens provide it.</summary>
public interface IFighterSelectionController : IService
{
    /// <summary>Begins with an empty team and lets the player choose.</summary>
    void OnBattleContextLoaded(IBattleData battleData);
}

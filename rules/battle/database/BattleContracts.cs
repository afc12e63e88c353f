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

    Action<IFighterData>? OnFighterSelected { get; set; }
    Action<IFighterData>? OnFighterDeselected { get; set; }

    /// <summary>With the old fighter and the new one.</summary>
    Action<IFighterData, IFighterData>? OnFighterReplaced { get; set; }

    Action<IFighterData>? OnPlayerFighterSpawned { get; set; }
    Action? OnFiltersChanged { get; set; }

    /// <summary>By lane, none for an empty lane.</summary>
    IReadOnlyList<IFighterData?> SelectedFighters { get; }

    /// <summary>The team is full, and carries every tag that the battle requires.</summary>
    bool FighterTeamIsValid { get; }

    /// <summary>The team is valid, and all of it has landed.</summary>
    bool CanStartBattle { get; }

    /// <summary>Into the first empty lane, unless the team is full.</summary>
    void SelectFighter(IFighterData fighter);

    /// <summary>After an upgrade: the same fighter with new numbers.</summary>
    void ReplaceFighter(IFighterData oldFighter, IFighterData newFighter);

    void DeselectFighter(IFighterData fighter);
    void FighterSpawned(IFighterData fighter);
    bool IsSelected(IFighterData fighter);
    int NumberOfSelectedFightersWithTag(int tagId, TagType tagType);
    void AddFilter(int tagId, TagType tagType);
    void RemoveFilter(int tagId, TagType tagType);
    bool HasFilter(int tagId, TagType tagType);
    void ClearFilters();
    bool MatchesFilters(IFighterData fighter);
}

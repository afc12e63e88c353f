namespace Plovent.Framework;

/// <summary>One level of a content: its generators, and goal slots that each walk through their own sequence of goals.</summary>
public interface IStage : IEntity, IModifiable
{
    IGeneratorEntity[] generatorEntities { get; }
    IStageData stageData { get; }
    IStageSavedData stageSavedData { get; }

    /// <summary>One entry per slot; empty where the slot has no goal in play.</summary>
    IGoal?[] activeGoals { get; }

    bool CanAscend();
    void ClaimGoal(IGoal goal);
}

public interface IStageData : IEntityData, ISavedDataProvider, IModifiableData
{
    CurrencyAmount[] startingCurrencyAmounts { get; }
    string[] availableCurrencyIds { get; }
    string[] generatorEntityIds { get; }
    GoalDataSequence[] goalDataSequences { get; }
    int numberOfGoalsRequired { get; }
    string ascensionRewardId { get; }
}

public interface IStageSavedData : ISavedData, IInjectable
{
    bool hasStarted { get; }
    bool hasCompleted { get; }

    /// <summary>Per slot the index of the goal in play, which is the number of goals claimed there.</summary>
    int[] activeGoalIndices { get; }

    void BeginStage();
    void EndStage();
    void Ascend();
    int GetNumberOfCompletedGoals();
    void ClaimGoal(int slot);
}

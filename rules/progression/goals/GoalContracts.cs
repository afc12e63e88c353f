namespace Plovent.Framework;

/// <summary>A countable task that a player completes for a reward.</summary>
public interface IGoal : IActivatable
{
    IGoalData goalData { get; }
    IGoalSavedData goalSavedData { get; }
    double currentProgression { get; }
    double targetProgression { get; }
    double normalizedProgress { get; }
    bool canClaim { get; }
}

/// <summary>A goal whose target follows from what the player's generators earn in a given time.</summary>
public interface IDynamicGoal : IGoal;

/// <summary>Marks a number of goals that the player has claimed in an episode; content with more than the episode has is refused.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ClaimedGoalsAttribute : Attribute;

public interface IGoalData : IActivatableData, ISavedDataProvider
{
    double amount { get; }
    string rewardId { get; }
}

public interface IDynamicGoalData : IGoalData
{
    /// <summary>Milliseconds of production that the target stands for.</summary>
    long duration { get; }
}

public interface IGoalSavedData : ISavedData, IInjectable
{
    double progression { get; }
    double targetProgression { get; }
    bool canClaim { get; }
    bool claimed { get; }
    double normalizedProgress { get; }

    void Progress(double value);
    void SetProgression(double value);
    void SetTargetProgression(double targetProgression);
    void Claim();
    void Ascend();
}

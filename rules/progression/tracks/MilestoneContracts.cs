namespace Plovent.Framework;

/// <summary>An amount of one currency to be gained; whoever owns it activates it and moves on when it is reached.</summary>
public interface IMilestone : IActivatable
{
    IMilestoneData milestoneData { get; }
    IMilestoneSavedData milestoneSavedData { get; }
    double targetProgression { get; }
    double currentProgression { get; }
    double normalizedProgress { get; }
    bool canClaim { get; }

    void Activate(double initialProgress);
}

public interface IMilestoneData : IActivatableData, ISavedDataProvider
{
    string currencyId { get; }
    double targetAmount { get; }
}

public interface IMilestoneSavedData : ISavedData, IInjectable
{
    double progression { get; }
    void Progress(double amount);
    void SetProgression(double value);
    bool isActive { get; }
    void Activate();
    void Deactivate();
}

namespace Vessick.Simulation;

/// <summary>Answers what screens and advertisements ask about the rooms.</summary>
public interface IGeneratorService : IService
{
    /// <summary>The loaded room with units that earns most per millisecond, if any earns something.</summary>
    IGeneratorEntity? GetHighestEarningGenerator();

    bool HasActiveAutomatedGenerator();

    /// <summary>The id of the kind of room in the current stage that a card acts on; none for a card for all rooms.</summary>
    string? GetAffectedGeneratorInCurrentStage(IUpgradeableCurrency entity);
}

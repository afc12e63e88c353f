namespace Vessick.Presentation;

/// <summary>The side of the world on which a generator stands.</summary>
public enum GeneratorAlignment
{
    Left = 0,
    Right = 1,
}

/// <summary>What happens to a generator, for those who show it.</summary>
public interface ISimulatorResponses
{
    Action? onWaitToPurchase { get; set; }
    Action? onWaitToCollect { get; set; }
    Action? onPurchase { get; set; }
    Action? onCollect { get; set; }
    Action? onCollectAutomated { get; set; }
    Action? onAutomate { get; set; }
    Action<int, bool>? onLoadComplete { get; set; }
    Action<int>? onUpgrade { get; set; }
}

public interface IWorkerResponses
{
    Action<IUpgradeableCurrency[]>? onWorkerLoadComplete { get; set; }
    Action<string>? onWorkerPurchased { get; set; }
    Action<string, int>? onWorkerUpgrade { get; set; }
}

public interface IUpgradeableResponses
{
    Action<int, bool>? onLoadComplete { get; set; }
    Action<int, bool, GeneratorAlignment>? onUpgradeStart { get; set; }
    Action<int>? onUpgradeIn { get; set; }
    Action<int>? onUpgradeOut { get; set; }
    Action<int>? onUpgradeComplete { get; set; }
}

public interface ISimulatorListener
{
    void Configure(ISimulatorResponses responses);
    void Cleanup(ISimulatorResponses responses);
}

public interface IWorkerListener
{
    void Configure(IWorkerResponses responses);
    void Cleanup(IWorkerResponses responses);
}

public interface IUpgradeableListener
{
    void Configure(IUpgradeableResponses responses);
    void Cleanup(IUpgradeableResponses responses);
}

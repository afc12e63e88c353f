namespace Vessick.Presentation;

// One interface for each thing that can happen to a room, so that a listener says by its bases what it answers to.

public interface ISimulatorWaitToPurchaseState
{
    void OnWaitToPurchase();
}

public interface ISimulatorWaitToCollectState
{
    void OnWaitToCollect();
}

public interface ISimulatorPurchaseState
{
    void OnPurchase();
}

public interface ISimulatorCollectState
{
    void OnCollect();
}

public interface ISimulatorCollectAutomatedState
{
    void OnCollectAutomated();
}

public interface ISimulatorAutomateState
{
    void OnAutomate();
}

/// <summary>The room stands in the world; level 0 is not bought.</summary>
public interface ISimulatorLoadCompleteState
{
    void OnLoadComplete(int level, bool automated);
}

public interface ISimulatorUpgradeState
{
    void OnUpgrade(int level);
}

public interface IWorkerLoadCompleteState
{
    void OnWorkerLoadComplete(IUpgradeableCurrency[] workerEntities);
}

public interface IWorkerPurchasedState
{
    void OnWorkerPurchased(string workerId);
}

public interface IWorkerUpgradeState
{
    void OnWorkerUpgrade(string workerId, int level);
}

public interface IUpgradeableUpgradeStartState
{
    void OnUpgradeStart(int level, bool automated, GeneratorAlignment generatorAlignment);
}

public interface IUpgradeableUpgradeInState
{
    void OnUpgradeIn(int level);
}

public interface IUpgradeableUpgradeOutState
{
    void OnUpgradeOut(int level);
}

public interface IUpgradeableUpgradeCompleteState
{
    void OnUpgradeComplete(int level);
}

/// <summary>Gives a room its voice.</summary>
public interface IGeneratorAudio
{
    void SetupAudioSource();
}

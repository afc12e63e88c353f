using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>How long a room's old look takes to go and its new one to come.</summary>
[Record]
public class SimulatorOffsetValues
{
    [Stored] public float fadeInTime = 0.3f;
    [Stored] public float fadeOutTime = 0.3f;

    public float FadeInTime => fadeInTime;
    public float FadeOutTime => fadeOutTime;
}

/// <summary>
/// The picture of one room: is told what happens to the room and passes it on to the parts that show it, always in the same order.
/// </summary>
public class GeneratorSimulator : Component,
    ISimulatorResponses, IWorkerResponses, IUpgradeableResponses,
    ISimulatorWaitToPurchaseState, ISimulatorWaitToCollectState, ISimulatorPurchaseState, ISimulatorCollectState, ISimulatorCollectAutomatedState,
    ISimulatorAutomateState, ISimulatorLoadCompleteState, ISimulatorUpgradeState, IWorkerLoadCompleteState, IWorkerPurchasedState, IWorkerUpgradeState,
    IUpgradeableUpgradeStartState, IUpgradeableUpgradeInState, IUpgradeableUpgradeOutState, IUpgradeableUpgradeCompleteState
{
    /// <summary>What is mirrored in the rooms on the right.</summary>
    [Stored] public SceneObject? simulatorTransform;
    [Stored] public GeneratorFloor floor = new();
    [Stored] public Component? audio;
    [Stored] public GeneratorCollectionCombatSequence collectionCombatSequence = new();
    [Stored] public GeneratorAutomationCombatSequence automationCombatSequence = new();
    [Stored] public GeneratorAutomationTransition automationTransition = new();
    [Stored] public GeneratorPurchaseVfx purchaseVfx = new();
    [Stored] public GeneratorUpgradeVfx upgradeVfx = new();
    [Stored] public GeneratorWorkers workers = new();
    [Stored] public GeneratorBosses bosses = new();
    [Stored] public SimulatorOffsetValues offsetValues = new();

    private ISimulatorListener[] simulatorListeners = [];
    private IWorkerListener[] workerListeners = [];
    private IUpgradeableListener[] upgradeableListeners = [];

    /// <summary>The room is being lit: upgrades are not shown meanwhile.</summary>
    public bool isPurchase { get; set; }

    public IGeneratorAudio? Audio => audio as IGeneratorAudio;
    public GeneratorWorkers Workers => workers;
    public GeneratorBosses Bosses => bosses;

    public Action? onWaitToPurchase { get; set; }
    public Action? onWaitToCollect { get; set; }
    public Action? onPurchase { get; set; }
    public Action? onCollect { get; set; }
    public Action? onCollectAutomated { get; set; }
    public Action? onAutomate { get; set; }
    public Action<int, bool>? onLoadComplete { get; set; }
    public Action<int>? onUpgrade { get; set; }
    public Action<IUpgradeableCurrency[]>? onWorkerLoadComplete { get; set; }
    public Action<string>? onWorkerPurchased { get; set; }
    public Action<string, int>? onWorkerUpgrade { get; set; }
    public Action<int, bool, GeneratorAlignment>? onUpgradeStart { get; set; }
    public Action<int>? onUpgradeIn { get; set; }
    public Action<int>? onUpgradeOut { get; set; }
    public Action<int>? onUpgradeComplete { get; set; }

    /// <summary>Brings the room to life; level 0 is not bought.</summary>
    public virtual void Initialize(int level, bool automated, GeneratorAlignment generatorAlignment, IUpgradeableCurrency[] workerEntities)
    {
        Audio?.SetupAudioSource();
        if (simulatorTransform is not null)
            simulatorTransform.LocalScale = new Vector2(generatorAlignment == GeneratorAlignment.Right ? -1 : 1, simulatorTransform.LocalScale.Y);
        Configure();
        OnLoadComplete(level, automated);
        OnWorkerLoadComplete(workerEntities);
    }

    public virtual void Cleanup()
    {
        foreach (var listener in simulatorListeners)
            listener.Cleanup(this);
        foreach (var listener in workerListeners)
            listener.Cleanup(this);
        foreach (var listener in upgradeableListeners)
            listener.Cleanup(this);
    }

    public virtual void OnWaitToPurchase() => onWaitToPurchase?.Invoke();

    public virtual void OnWaitToCollect() => onWaitToCollect?.Invoke();

    public virtual void OnPurchase() => onPurchase?.Invoke();

    public virtual void OnCollect() => onCollect?.Invoke();

    public virtual void OnCollectAutomated() => onCollectAutomated?.Invoke();

    public virtual void OnAutomate() => onAutomate?.Invoke();

    public virtual void OnLoadComplete(int level, bool automated) => onLoadComplete?.Invoke(level, automated);

    /// <summary>Not heard while the room is being lit: buying it is its first level.</summary>
    public virtual void OnUpgrade(int level)
    {
        if (!isPurchase)
            onUpgrade?.Invoke(level);
    }

    public virtual void OnWorkerLoadComplete(IUpgradeableCurrency[] workerEntities) => onWorkerLoadComplete?.Invoke(workerEntities);

    public virtual void OnWorkerPurchased(string workerId) => onWorkerPurchased?.Invoke(workerId);

    public virtual void OnWorkerUpgrade(string workerId, int level) => onWorkerUpgrade?.Invoke(workerId, level);

    public virtual void OnUpgradeStart(int level, bool automated, GeneratorAlignment generatorAlignment)
    {
        OnUpgrade(level);
        StartRoutine(Upgrade(level, automated, generatorAlignment));
    }

    public virtual void OnUpgradeIn(int level) => onUpgradeIn?.Invoke(level);

    public virtual void OnUpgradeOut(int level) => onUpgradeOut?.Invoke(level);

    public virtual void OnUpgradeComplete(int level) => onUpgradeComplete?.Invoke(level);

    protected virtual IWorkerListener[] BuildWorkerListeners() => [workers, collectionCombatSequence, automationCombatSequence];

    protected virtual ISimulatorListener[] BuildSimulatorListeners()
    {
        ISimulatorListener?[] listeners =
        [
            floor, audio as ISimulatorListener, workers, collectionCombatSequence, automationCombatSequence, automationTransition, bosses, purchaseVfx, upgradeVfx,
        ];
        return [.. listeners.OfType<ISimulatorListener>()];
    }

    protected virtual IUpgradeableListener[] BuildUpgradableListeners() => [];

    private void Configure()
    {
        workerListeners = BuildWorkerListeners();
        foreach (var listener in workerListeners)
            listener.Configure(this);
        simulatorListeners = BuildSimulatorListeners();
        foreach (var listener in simulatorListeners)
            listener.Configure(this);
        upgradeableListeners = BuildUpgradableListeners();
        foreach (var listener in upgradeableListeners)
            listener.Configure(this);
    }

    private IEnumerator Upgrade(int level, bool automated, GeneratorAlignment generatorAlignment)
    {
        if (isPurchase)
            yield break;
        onUpgradeStart?.Invoke(level, automated, generatorAlignment);
        OnUpgradeOut(level - 1);
        yield return Wait.Seconds(offsetValues.FadeOutTime);
        OnUpgradeIn(level);
        yield return Wait.Seconds(offsetValues.FadeInTime);
        OnUpgradeComplete(level);
    }
}

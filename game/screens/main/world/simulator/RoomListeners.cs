namespace Vessick.Presentation;

/// <summary>The floor of a room grows finer with the room's level.</summary>
[Record]
public class GeneratorFloor : ISimulatorListener, ISimulatorUpgradeState, ISimulatorLoadCompleteState
{
    [Stored] public WorldSprite? floorRenderer;

    /// <summary>By level; the first one is for a room that is not bought, the last one for all higher levels.</summary>
    [Stored] public Sprite[] floorLevelSprites = [];

    public virtual void Configure(ISimulatorResponses responses)
    {
        responses.onLoadComplete += OnLoadComplete;
        responses.onUpgrade += OnUpgrade;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onLoadComplete -= OnLoadComplete;
        responses.onUpgrade -= OnUpgrade;
    }

    public virtual void OnUpgrade(int level) => UpdateLevelDisplay(level);

    public virtual void OnLoadComplete(int level, bool automated) => UpdateLevelDisplay(level);

    private void UpdateLevelDisplay(int level)
    {
        if (floorRenderer is not null && floorLevelSprites.Length > 0)
            floorRenderer.Sprite = floorLevelSprites[Math.Clamp(level, 0, floorLevelSprites.Length - 1)];
    }
}

/// <summary>Brings a room's hands to their places, shows those that the player has, and their upgrades.</summary>
[Record]
public class GeneratorWorkers : ISimulatorListener, IWorkerListener,
    ISimulatorLoadCompleteState, ISimulatorPurchaseState, IWorkerLoadCompleteState, IWorkerPurchasedState, IWorkerUpgradeState
{
    private const int maxWorkers = 2;

    [Stored] public WorkerAreaGroup? workerAreaGroup;

    /// <summary>First the templates, then the hands made from them, which the worker area writes into the same list.</summary>
    private WorkerRepresentation?[] _workers = [];
    private bool _isActive;

    public void ApplySourceAssets(WorkerRepresentation?[] sourceAssets)
    {
        if (sourceAssets.Length > maxWorkers)
        {
            Log.Error($"[GeneratorWorkers] Error: GeneratorWorkers is only configured for {maxWorkers} workers. But {sourceAssets.Length} have been assigned.");
            return;
        }
        _workers = [.. sourceAssets];
    }

    public void ConfigureUpgradeEffect(IModifierService modifierService, IActionService actionService, GeneratorAlignment generatorAlignment) =>
        workerAreaGroup?.ConfigureUpgradeEffect(modifierService, actionService, generatorAlignment);

    public virtual void Configure(ISimulatorResponses responses)
    {
        responses.onLoadComplete += OnLoadComplete;
        responses.onPurchase += OnPurchase;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onLoadComplete -= OnLoadComplete;
        responses.onPurchase -= OnPurchase;
    }

    public virtual void Configure(IWorkerResponses responses)
    {
        responses.onWorkerLoadComplete += OnWorkerLoadComplete;
        responses.onWorkerPurchased += OnWorkerPurchased;
        responses.onWorkerUpgrade += OnWorkerUpgrade;
    }

    public virtual void Cleanup(IWorkerResponses responses)
    {
        responses.onWorkerLoadComplete -= OnWorkerLoadComplete;
        responses.onWorkerPurchased -= OnWorkerPurchased;
        responses.onWorkerUpgrade -= OnWorkerUpgrade;
        workerAreaGroup?.CleanupRepresentation();
    }

    public virtual void OnLoadComplete(int level, bool automated) => _isActive = level > 0;

    public virtual void OnPurchase()
    {
        _isActive = true;
        workerAreaGroup?.SetActive(true);
    }

    public virtual void OnWorkerLoadComplete(IUpgradeableCurrency[] workerEntities) =>
        workerAreaGroup?.InitializeRepresentation(workerEntities, _isActive, _workers);

    public virtual void OnWorkerPurchased(string workerId) => workerAreaGroup?.SetActive(_isActive);

    public virtual void OnWorkerUpgrade(string workerId, int level)
    {
        if (workerAreaGroup is not { IsActiveAndEnabled: true })
            return;
        foreach (var worker in _workers)
            if (worker?.Id == workerId)
                workerAreaGroup.WorkerPlayUpgradeEffect(workerId, level);
    }
}

/// <summary>Sends the bosses away when their room is put away.</summary>
[Record]
public class GeneratorBosses : ISimulatorListener
{
    [Stored] public List<BossAnchor> bossAnchors = [];

    public virtual void Configure(ISimulatorResponses responses) { }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        foreach (var anchor in bossAnchors)
            anchor.Cleanup();
    }
}

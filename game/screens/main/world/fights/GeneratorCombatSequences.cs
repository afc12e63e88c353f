/*
 * Decides which of a room's two fights runs, from the events of the room and its hands. Loading
 * sets the flags behind IsActive, and the hands' arrival then configures the fight and starts it
 * if it is active. The two subclasses supply the fight and the condition: bought but not automated
 * for collecting, automated for the other, so both are not active under the same flags. Collects
 * and payouts are passed on as special attacks.
 */
namespace Vessick.Presentation;

/// <summary>Shows one of a room's two fights while it is its turn, with the hands that the room has. A room without hands has none.</summary>
public abstract class GeneratorCombatSequence : ISimulatorListener, IWorkerListener, ISimulatorAutomateState, ISimulatorLoadCompleteState, IWorkerPurchasedState
{
    [Stored] public WorkerAreaGroup? workerAreaGroup;

    /// <summary>
    /// Written by OnLoadComplete and OnAutomate, and read by the subclasses in IsActive.
    /// </summary>
    protected bool _automated;

    public abstract bool IsActive { get; }

    protected abstract AttackSequence? Fight { get; }

    public virtual void Configure(ISimulatorResponses responses)
    {
        workerAreaGroup?.WorkersInitialized += OnWorkersInitialized;
        responses.onLoadComplete += OnLoadComplete;
        responses.onAutomate += OnAutomate;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        workerAreaGroup?.WorkersInitialized -= OnWorkersInitialized;
        responses.onLoadComplete -= OnLoadComplete;
        responses.onAutomate -= OnAutomate;
        // Stopped along with the unsubscribing, so that the fight does not run on without its
        // room's events.
        Fight?.StopSequence();
    }

    public virtual void Configure(IWorkerResponses responses) => responses.onWorkerPurchased += OnWorkerPurchased;

    public virtual void Cleanup(IWorkerResponses responses) => responses.onWorkerPurchased -= OnWorkerPurchased;

    /// <summary>The change-over is the work of <see cref="GeneratorAutomationTransition"/>.</summary>
    public virtual void OnAutomate() => _automated = true;

    public virtual void OnLoadComplete(int level, bool automated) => _automated = automated;

    /// <summary>
    /// Configures the fight again after a purchase, but does not start it.
    /// </summary>
    public virtual void OnWorkerPurchased(string workerId) => Fight?.Configure(IsActive);

    private void OnWorkersInitialized(WorkerRepresentation?[] workers)
    {
        // IsActive rests on the flags from OnLoadComplete. If the hands came before it, a room
        // bought earlier would be configured as inactive and its fight not started here.
        Fight?.Configure(IsActive);
        if (IsActive)
            Fight?.StartSequence();
    }
}

/// <summary>Runs the fight from a room's purchase to its automation, and makes a lunge of every collect.</summary>
[Record]
public class GeneratorCollectionCombatSequence : GeneratorCombatSequence, ISimulatorPurchaseState, ISimulatorCollectState
{
    [Stored] public CollectionAttackSequence? collectionAttackSequence;

    private bool _purchased;

    /// <summary>
    /// Turns false as soon as OnAutomate sets the flag, so collects make no more lunges while the
    /// transition is still playing.
    /// </summary>
    public override bool IsActive => _purchased && !_automated;

    protected override AttackSequence? Fight => collectionAttackSequence;

    public override void Configure(ISimulatorResponses responses)
    {
        base.Configure(responses);
        responses.onPurchase += OnPurchase;
        responses.onCollect += OnCollect;
    }

    public override void Cleanup(ISimulatorResponses responses)
    {
        base.Cleanup(responses);
        responses.onPurchase -= OnPurchase;
        responses.onCollect -= OnCollect;
    }

    public virtual void OnPurchase()
    {
        // Configures with true outright and beams the hands in, where a loaded room goes through
        // OnWorkersInitialized and StartSequence.
        _purchased = true;
        collectionAttackSequence?.Configure(true);
        collectionAttackSequence?.BeamIn();
    }

    public virtual void OnCollect()
    {
        if (IsActive)
            collectionAttackSequence?.StartSpecialAttackSequence();
    }

    /// <summary>
    /// The base class subscribes this method, and the virtual call lands here, so it needs no
    /// subscription of its own. Level 0 means not bought; level 3 without automation makes the
    /// fight active.
    /// </summary>
    public override void OnLoadComplete(int level, bool automated)
    {
        base.OnLoadComplete(level, automated);
        _purchased = level > 0;
    }
}

/// <summary>Runs the fight of an automated room, and makes a special of every payout.</summary>
[Record]
public class GeneratorAutomationCombatSequence : GeneratorCombatSequence, ISimulatorCollectAutomatedState
{
    [Stored] public AutomationAttackSequence? automationAttackSequence;

    public override bool IsActive => _automated;

    protected override AttackSequence? Fight => automationAttackSequence;

    public override void Configure(ISimulatorResponses responses)
    {
        base.Configure(responses);
        responses.onCollectAutomated += OnCollectAutomated;
    }

    public override void Cleanup(ISimulatorResponses responses)
    {
        base.Cleanup(responses);
        responses.onCollectAutomated -= OnCollectAutomated;
    }

    /// <summary>
    /// The payout goes straight to the fight, without asking IsActive as OnCollect does.
    /// </summary>
    public virtual void OnCollectAutomated() => automationAttackSequence?.StartSpecialAttackSequence();
}

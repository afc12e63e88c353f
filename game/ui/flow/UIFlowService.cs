/*
 * Keeps one UIFlowSystem per configured content and forwards queries to it. Inject must come
 * before Configure, which hands the resolver to triggers and conditions. Cleanup ends the system
 * but remembers which leisure flows were still waiting, and the next Configure queues them again.
 */
namespace Marrowby.UIFlow;

/// <summary>Runs the flows that open the game's screens, one at a time.</summary>
public class UIFlowService : IUIFlowService
{
    private UIFlowSystem? _uiFlowSystem;
    private IResolver _resolver = null!;
    private string[] _waitingForLeisure = [];

    public ICompositeFlowItem? ActiveFlow => _uiFlowSystem?.ActiveFlow;

    public int QueueLength => _uiFlowSystem?.QueueLength ?? 0;

    public void Inject(IResolver resolver) => _resolver = resolver;

    public void Initialize(Action<IService>? callback = null) { }

    /// <summary>Arms the triggers of a content. Those of the game subscribe to what they watch when they are injected.</summary>
    public void Configure(IFlowItemBuilder builder, IFlowDatabase database)
    {
        _uiFlowSystem = new UIFlowSystem(builder, database);
        foreach (var trigger in _uiFlowSystem.GetTriggers<IIdleGameFlowTrigger>())
        {
            trigger.Inject(_resolver);
            foreach (var condition in trigger.Data?.Conditions ?? [])
                (condition as IIdleGameTriggerCondition)?.Inject(_resolver);
        }
        // Looked up by type, because the new content has its own data objects; a type it lacks is
        // dropped. What the old trigger attached is not carried over.
        foreach (var flowType in _waitingForLeisure)
            if (Array.Find(database.Flows, flow => flow.FlowType == flowType) is { } waiting)
                _uiFlowSystem.TriggerFlow(waiting, new ItemTriggerDataContainer());
        _waitingForLeisure = [];
    }

    public T GetItemTriggerData<T>() where T : class, IItemTriggerData => _uiFlowSystem is { } system
        ? system.GetItemTriggerData<T>()
        : throw new TypeAccessException($"{typeof(T).Name} does not exist within dictionary.");

    public void Cleanup()
    {
        if (_uiFlowSystem is null)
            return;
        // Copied before the system's cleanup empties the queue. A type that waited twice returns
        // once.
        _waitingForLeisure = [.. _uiFlowSystem.WaitingForLeisure.Distinct()];
        _uiFlowSystem.Cleanup();
        _uiFlowSystem = null;
    }
}

/*
 * Connects triggers, flow data, the queue and the screen's turns. A fired trigger reaches
 * OnTriggered, which finds the flow by type and passes it to TriggerFlow; that builds it and
 * queues it. The queue starts it when its turn has come, asked again at every tick of ScreenTurns,
 * and OnFlowEnd makes room for the next.
 */
namespace Harrowdell.UIFlow;

/// <summary>Turns fired triggers into flows and runs them one at a time.</summary>
public class UIFlowSystem
{
    private readonly IFlowItemBuilder _itemBuilder;
    private readonly FlowQueue _flowQueue = new();
    private readonly ScreenTurns _turns = ScreenTurns.Current;
    private readonly TriggerContainer _triggerContainer;
    private readonly FlowContainer _flowContainer;
    private readonly Dictionary<ICompositeFlowItem, ItemTriggerDataContainer> _triggerDataContainers = [];

    public UIFlowSystem(IFlowItemBuilder itemBuilder, IFlowDatabase database)
    {
        _itemBuilder = itemBuilder;
        _triggerContainer = new TriggerContainer(database.FlowTriggers);
        _triggerContainer.Triggered += OnTriggered;
        _flowContainer = new FlowContainer(database.Flows);
        _turns.Ticked += _flowQueue.StartNext;
        // The delegate's parameter type picks the overload of Holds that takes a Turn.
        _turns.HasFlow = _flowQueue.Holds;
        _turns.TurnOfFlow = _flowQueue.TurnOfRunning;
    }

    public ICompositeFlowItem? ActiveFlow => _flowQueue.Peek();

    public int QueueLength => _flowQueue.Count;

    /// <summary>The types of the flows that wait for the player's leisure.</summary>
    public IEnumerable<string> WaitingForLeisure =>
        _flowQueue.Waiting.Select(static flow => (flow as Flow)?.Data).Where(static data => data?.Turn == Turn.Leisure).Select(static data => data!.FlowType);

    public List<T> GetTriggers<T>() => _triggerContainer.GetTriggers<T>();

    public T GetItemTriggerData<T>() where T : class, IItemTriggerData => ActiveFlow is { } flow && _triggerDataContainers.TryGetValue(flow, out var container)
        ? container.GetData<T>()
        : throw new TypeAccessException($"{typeof(T).Name} does not exist within dictionary.");

    /// <summary>Queues a new run of a flow, whatever runs or waits already.</summary>
    public void TriggerFlow(IFlowData flowData, ItemTriggerDataContainer itemTriggerData)
    {
        var flow = UIFlowUtilities.BuildItem<ICompositeFlowItem>(_itemBuilder, flowData);
        if (flowData is FlowData { Turn: Turn.AtOnce })
        {
            // Cleans up only itself: it may run beside another flow, and OnFlowEnd would end that
            // one instead.
            flow.Initialize(_itemBuilder, flowData, ((IFlowItem)flow).Cleanup);
        }
        else
        {
            flow.Initialize(_itemBuilder, flowData, OnFlowEnd);
            _triggerDataContainers[flow] = itemTriggerData;
        }
        // Comes after the trigger data is stored, since the flow may start within this call and
        // its first step may ask for that data.
        _flowQueue.Enqueue(flow);
    }

    public void Cleanup()
    {
        _turns.Ticked -= _flowQueue.StartNext;
        // Removes only this system's own handler; one that another system has set since stays.
        _turns.HasFlow -= _flowQueue.Holds;
        _turns.TurnOfFlow -= _flowQueue.TurnOfRunning;
        foreach (var container in _triggerDataContainers.Values)
            container.Cleanup();
        _triggerDataContainers.Clear();
        _flowContainer.Cleanup();
        _triggerContainer.Triggered -= OnTriggered;
        _triggerContainer.Cleanup();
        _flowQueue.Cleanup();
        _itemBuilder.Cleanup();
    }

    private void OnTriggered(IFlowTrigger trigger)
    {
        if (trigger.Data is not { } data || _flowContainer.GetFlow(data.FlowType) is not { } flowData)
            return;
        // Applies only to a flow whose single item is gated. With a second item beside it, the
        // flow is queued at every firing.
        if (flowData.GetItemDatas() is [IGatedFlowItemData only] && (_flowQueue.Holds(flowData) || !_itemBuilder.IsDue(only)))
            return;
        var itemTriggerData = new ItemTriggerDataContainer();
        foreach (var itemData in trigger.ItemTriggerData ?? [])
            itemTriggerData.AddItemTriggerData(itemData);
        TriggerFlow(flowData, itemTriggerData);
    }

    private void OnFlowEnd()
    {
        // Must precede Dequeue, which may start the next flow at once; ActiveFlow would then no
        // longer be the one that ended.
        if (ActiveFlow is { } ended && _triggerDataContainers.Remove(ended, out var container))
            container.Cleanup();
        _flowQueue.Dequeue();
    }
}

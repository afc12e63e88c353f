namespace Harrowdell.UIFlow;

/// <summary>One step of a scripted flow; it runs the completion action it was given when it is done.</summary>
public interface IFlowItem
{
    void Initialize(IFlowItemData data, Action completeAction);
    void Cleanup();
    bool ShouldActivate();
    void Activate();
    void Complete();
}

/// <summary>A step that is itself an ordered sequence of steps.</summary>
public interface ICompositeFlowItem
{
    IFlowItem? CurrentActiveFlowItem { get; }
    List<IFlowItem> GetCurrentCompositeTraversal();
    int ItemCount { get; }
    void Initialize(IFlowItemBuilder itemBuilder, ICompositeFlowItemData data, Action completeAction);
    IFlowItem? GetNonCompositeActiveFlowItem();
}

/// <summary>The authored side of a flow item; it makes a new item for every run.</summary>
public interface IFlowItemData
{
    IFlowItem GetItem();
}

public interface ICompositeFlowItemData : IFlowItemData
{
    IFlowItemData[] GetItemDatas();
}

/// <summary>
/// A step or a sequence that knows before it is built whether it is due. A flow that is nothing else is built only when it will run and waits at
/// most once, however often its trigger fires.
/// </summary>
public interface IGatedFlowItemData : IFlowItemData
{
    bool IsDue(IResolver resolver);
}

/// <summary>A whole flow, found by its type when a trigger names it.</summary>
public interface IFlowData : ICompositeFlowItemData
{
    string FlowType { get; }
}

/// <summary>Watches the game and starts the flow that its data names.</summary>
public interface IFlowTrigger
{
    IFlowTriggerData? Data { get; }
    IItemTriggerData[]? ItemTriggerData { get; }
    void Initialize(Action<IFlowTrigger> triggered, IFlowTriggerData data);
    void Cleanup();
}

public interface IFlowTriggerData
{
    IFlowTrigger? Trigger { get; }
    ITriggerCondition[] Conditions { get; }
    string FlowType { get; }
}

/// <summary>Answers at firing time whether a flow may start now.</summary>
public interface ITriggerCondition
{
    bool ShouldTrigger();
}

/// <summary>Marks data that a trigger hands to the items of the flow it starts.</summary>
public interface IItemTriggerData;

public interface ITriggerContainer
{
    Action<IFlowTrigger>? Triggered { get; set; }
    List<T> GetTriggers<T>();
    T? GetTrigger<T>(string flowType) where T : class, IFlowTrigger;
    void Cleanup();
}

public interface IFlowQueue
{
    int Count { get; }
    void Enqueue(ICompositeFlowItem flow);
    void Dequeue();
    ICompositeFlowItem? Peek();
    void Cleanup();
}

public interface IFlowItemBuilder
{
    IFlowItem BuildItem(IFlowItemData data);

    /// <summary>Whether the sequence would run if its turn were now.</summary>
    bool IsDue(IGatedFlowItemData data) => true;

    void Cleanup();
}

public interface IFlowContainer
{
    IFlowData? GetFlow(string flowType);
    void Cleanup();
}

public interface IFlowDatabase
{
    FlowTriggerData[] FlowTriggers { get; }
    IFlowData[] Flows { get; }
}

/// <summary>A flow item that answers the back button while it is the running one.</summary>
public interface IConsumesBackActionInput
{
    void ConsumeBackActionInput();
}

namespace Harrowdell.UIFlow;

/// <summary>The flows that were started, in the order of their triggers. One runs at a time: the first whose turn on the screen has come.</summary>
public class FlowQueue : IFlowQueue
{
    private readonly List<ICompositeFlowItem> _waiting = [];
    private ICompositeFlowItem? _running;

    public int Count => _waiting.Count + (_running is null ? 0 : 1);

    public IReadOnlyList<ICompositeFlowItem> Waiting => _waiting;

    public void Enqueue(ICompositeFlowItem flow)
    {
        _waiting.Add(flow);
        StartNext();
    }

    /// <summary>Ends the running flow; the next one starts within this call.</summary>
    public void Dequeue()
    {
        (_running as IFlowItem)?.Cleanup();
        _running = null;
        StartNext();
    }

    /// <summary>While a flow runs, only those begin that cannot wait for it.</summary>
    public void StartNext()
    {
        while (_waiting.Find(static flow => flow is Flow { Data.Turn: Turn.AtOnce }) is { } urgent && ScreenTurns.Current.HasCome(Turn.AtOnce))
        {
            _waiting.Remove(urgent);
            UIFlowUtilities.AttemptItemActivation((IFlowItem)urgent);
        }
        for (var i = 0; _running is null && i < _waiting.Count; i++)
        {
            if (_waiting[i] is Flow { Data: { } data } && !ScreenTurns.Current.HasCome(data.Turn))
                continue;
            _running = _waiting[i];
            _waiting.RemoveAt(i);
            UIFlowUtilities.AttemptItemActivation((IFlowItem)_running);
            return;
        }
    }

    /// <summary>Whether a run of the flow is under way or waits for its turn.</summary>
    public bool Holds(IFlowData flow)
    {
        foreach (var queued in _waiting)
            if ((queued as Flow)?.Data == flow)
                return true;
        return (_running as Flow)?.Data == flow;
    }

    /// <summary>The same for any flow with that turn.</summary>
    public bool Holds(Turn turn)
    {
        foreach (var queued in _waiting)
            if ((queued as Flow)?.Data?.Turn == turn)
                return true;
        return (_running as Flow)?.Data?.Turn == turn;
    }

    public Turn? TurnOfRunning() => (_running as Flow)?.Data?.Turn;

    public ICompositeFlowItem? Peek() => _running;

    public void Cleanup()
    {
        (_running as IFlowItem)?.Cleanup();
        while (_waiting is [var flow, ..])
        {
            _waiting.RemoveAt(0);
            ((IFlowItem)flow).Cleanup();
        }
        _running = null;
    }
}

/// <summary>The flows of the content by their type.</summary>
public class FlowContainer : IFlowContainer
{
    private readonly Dictionary<string, IFlowData> _flows = new(StringComparer.Ordinal);

    public FlowContainer(IFlowData[] flows)
    {
        foreach (var flow in flows)
            if (!_flows.TryAdd(flow.FlowType, flow))
                Log.Warning("_flows already contains a value associated with this key: " + flow.FlowType);
    }

    public IFlowData? GetFlow(string flowType)
    {
        if (_flows.TryGetValue(flowType, out var flow))
            return flow;
        Log.Error($"_flows does not contain a value associated with the key: {flowType}, when GetFlow was called.");
        return null;
    }

    public void Cleanup() => _flows.Clear();
}

/// <summary>The triggers of the content, armed; it tells the one who listens which of them fired.</summary>
public class TriggerContainer : ITriggerContainer
{
    private IFlowTrigger[] _flowTriggers;

    public TriggerContainer(FlowTriggerData[] triggers)
    {
        _flowTriggers = [.. triggers.Select(data => data.Trigger).OfType<IFlowTrigger>()];
        foreach (var data in triggers)
            data.Trigger?.Initialize(AttemptTrigger, data);
    }

    public Action<IFlowTrigger>? Triggered { get; set; }

    public List<T> GetTriggers<T>() => [.. _flowTriggers.OfType<T>()];

    public T? GetTrigger<T>(string flowType) where T : class, IFlowTrigger
    {
        foreach (var trigger in _flowTriggers)
            if (trigger is T wanted && trigger.Data?.FlowType == flowType)
                return wanted;
        Log.Error($"[TriggerContainer] Error: Unable to locate trigger for {flowType} of type: {typeof(T).Name}.");
        return null;
    }

    public void Cleanup()
    {
        Triggered = null;
        foreach (var trigger in _flowTriggers)
            trigger.Cleanup();
        _flowTriggers = [];
    }

    private void AttemptTrigger(IFlowTrigger trigger) => Triggered?.Invoke(trigger);
}

/// <summary>Makes items without injecting them.</summary>
public class FlowItemBuilder : IFlowItemBuilder
{
    public IFlowItem BuildItem(IFlowItemData data) => data.GetItem();

    public void Cleanup() { }
}

/// <summary>What the trigger of one flow hands to its items, by class name.</summary>
public class ItemTriggerDataContainer
{
    private readonly Dictionary<string, List<IItemTriggerData>> _itemTriggerDatas = new(StringComparer.Ordinal);

    public void AddItemTriggerData(IItemTriggerData data)
    {
        var name = data.GetType().Name;
        if (!_itemTriggerDatas.TryGetValue(name, out var list))
            _itemTriggerDatas[name] = list = [];
        list.Add(data);
    }

    public T GetData<T>() where T : class, IItemTriggerData
    {
        if (!_itemTriggerDatas.TryGetValue(typeof(T).Name, out var list))
            throw new TypeAccessException($"{typeof(T).Name} does not exist within the {nameof(_itemTriggerDatas)} dictionary.");
        return list.OfType<T>().FirstOrDefault() ?? throw new TypeAccessException($"No triggers were castable to type {typeof(T).Name}.");
    }

    public void Cleanup() => _itemTriggerDatas.Clear();
}

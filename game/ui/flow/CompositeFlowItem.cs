namespace Harrowdell.UIFlow;

/// <summary>Runs its child items one after another; the base of every flow and of the items that gate a sequence.</summary>
public class CompositeFlowItem : ICompositeFlowItem, IFlowItem
{
    protected IFlowItemBuilder? _itemBuilder;
    protected ICompositeFlowItemData? _data;
    protected Action? _completeAction;
    protected IFlowItem[] _flowItems = [];
    private IFlowItemData[] _flowItemDatas = [];
    private int _currentActiveFlowItemIndex;

    public virtual IFlowItem? CurrentActiveFlowItem =>
        _flowItems.Length == 0 ? null : _flowItems[Math.Clamp(_currentActiveFlowItemIndex, 0, _flowItems.Length - 1)];

    public virtual int ItemCount => _flowItems.Length;

    /// <summary>This item and what is active below it, level by level.</summary>
    public virtual List<IFlowItem> GetCurrentCompositeTraversal()
    {
        List<IFlowItem> traversal = [this];
        if (CurrentActiveFlowItem is ICompositeFlowItem composite)
            traversal.AddRange(composite.GetCurrentCompositeTraversal());
        else if (CurrentActiveFlowItem is { } item)
            traversal.Add(item);
        return traversal;
    }

    /// <summary>Builds all children at once; they are initialized in order, and activated one after another.</summary>
    public virtual void Initialize(IFlowItemBuilder itemBuilder, ICompositeFlowItemData data, Action completeAction)
    {
        _itemBuilder = itemBuilder;
        _data = data;
        _completeAction = completeAction;
        _currentActiveFlowItemIndex = 0;
        _flowItemDatas = data.GetItemDatas();
        if (_flowItemDatas.Length == 0)
        {
            Log.Warning("CompositeFlowItem does not contain any flow items to active.");
            return;
        }
        _flowItems = Array.ConvertAll(_flowItemDatas, itemBuilder.BuildItem);
        for (var i = 0; i < _flowItems.Length; i++)
        {
            var index = i;
            if (_flowItems[i] is ICompositeFlowItem composite && _flowItemDatas[i] is ICompositeFlowItemData compositeData)
                composite.Initialize(itemBuilder, compositeData, () => ItemCompleted(index));
            else
                _flowItems[i].Initialize(_flowItemDatas[i], () => ItemCompleted(index));
        }
    }

    /// <summary>The innermost item that is active.</summary>
    public virtual IFlowItem? GetNonCompositeActiveFlowItem() =>
        CurrentActiveFlowItem is ICompositeFlowItem composite ? composite.GetNonCompositeActiveFlowItem() : CurrentActiveFlowItem;

    public virtual void Initialize(IFlowItemData data, Action completeAction)
    {
        if (_itemBuilder is not null && data is ICompositeFlowItemData composite)
            Initialize(_itemBuilder, composite, completeAction);
        else
            _completeAction = completeAction;
    }

    public virtual void Cleanup()
    {
        foreach (var item in _flowItems)
            item.Cleanup();
        _data = null;
        _completeAction = null;
        _flowItems = [];
        _flowItemDatas = [];
    }

    public virtual bool ShouldActivate() => true;

    public virtual void Activate()
    {
        if (_flowItems.Length > 0)
            UIFlowUtilities.AttemptItemActivation(_flowItems[0]);
        else
            _completeAction?.Invoke();
    }

    public virtual void Complete() => _completeAction?.Invoke();

    private void ItemCompleted(int index)
    {
        // An item may report its end twice, or after its flow was cleaned up; only the active one moves the sequence on.
        if (index != _currentActiveFlowItemIndex || index >= _flowItems.Length)
            return;
        _currentActiveFlowItemIndex++;
        if (_currentActiveFlowItemIndex < _flowItems.Length)
            UIFlowUtilities.AttemptItemActivation(_flowItems[_currentActiveFlowItemIndex]);
        else
            Complete();
    }
}

/// <summary>A running flow.</summary>
public class Flow : CompositeFlowItem
{
    public FlowData? Data => _data as FlowData;
}

/// <summary>The rules by which items are activated, built and made.</summary>
public static class UIFlowUtilities
{
    /// <summary>Activates an item, or completes it at once when it does not want its turn. An item that fails is passed over, so that no flow gets stuck.</summary>
    public static void AttemptItemActivation(IFlowItem flowItem)
    {
        try
        {
            if (flowItem.ShouldActivate())
                flowItem.Activate();
            else
                flowItem.Complete();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            flowItem.Complete();
        }
    }

    public static T BuildItem<T>(IFlowItemBuilder flowItemBuilder, IFlowItemData flowItemData) where T : class =>
        flowItemBuilder.BuildItem(flowItemData) as T ?? throw new TypeAccessException();

    public static T GetItem<T>(IFlowItemData flowItemData) where T : class => flowItemData.GetItem() as T ?? throw new TypeAccessException();
}

/// <summary>Starts a trigger's flow when all its conditions agree.</summary>
public static class FlowTriggerExtensions
{
    public static void AttemptTrigger(this IFlowTrigger trigger, Action<IFlowTrigger>? triggered)
    {
        foreach (var condition in trigger.Data?.Conditions ?? [])
            if (!condition.ShouldTrigger())
                return;
        triggered?.Invoke(trigger);
    }
}

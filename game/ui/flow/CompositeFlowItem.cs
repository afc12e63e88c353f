namespace Harrowdell.UIFlow;

/// <summary>Runs its child items one after another; the base of every flow and of the items that gate a sequence.</summary>
public class CompositeFlowItem : ICompositeFlowItem, IFlowItem
{
    protected IFlowItemBuilder? _itemBuilder;
    protected ICompositeFlowItemData? _data;
    protected Action? _completeAction;
    protected IFlowItem[] _flowItems = [];

    public virtual IFlowItem? CurrentActiveFlowItem => default;

    public virtual int ItemCount => _flowItems.Length;

    public virtual List<IFlowItem> GetCurrentCompositeTraversal() => [];

    public virtual void Initialize(IFlowItemBuilder itemBuilder, ICompositeFlowItemData data, Action completeAction) { }

    public virtual IFlowItem? GetNonCompositeActiveFlowItem() => default;

    public virtual void Initialize(IFlowItemData data, Action completeAction) { }

    public virtual void Cleanup() { }

    public virtual bool ShouldActivate() => true;

    public virtual void Activate() { }

    public virtual void Complete() { }
}

/// <summary>A running flow.</summary>
public class Flow : CompositeFlowItem
{
    public FlowData? Data => _data as FlowData;
}

/// <summary>The rules by which items are activated, built and made.</summary>
public static class UIFlowUtilities
{
    /// <summary>Activates an item, or completes it at once when it does not want its turn.</summary>
    public static void AttemptItemActivation(IFlowItem flowItem) { }

    public static T BuildItem<T>(IFlowItemBuilder flowItemBuilder, IFlowItemData flowItemData) where T : class => default!;

    public static T GetItem<T>(IFlowItemData flowItemData) where T : class => default!;
}

/// <summary>Starts a trigger's flow when all its conditions agree.</summary>
public static class FlowTriggerExtensions
{
    public static void AttemptTrigger(this IFlowTrigger trigger, Action<IFlowTrigger>? triggered) { }
}

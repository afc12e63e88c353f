namespace Marrowby.UIFlow;

/// <summary>Makes the items of the game's flows and injects them, whatever depth they lie in.</summary>
public class IdleGameFlowItemBuilder(IResolver resolver) : IFlowItemBuilder
{
    private IResolver? _resolver = resolver;

    public IFlowItem BuildItem(IFlowItemData data)
    {
        var item = data.GetItem();
        if (_resolver is not null)
            (item as IInjectable)?.Inject(_resolver);
        return item;
    }

    public bool IsDue(IGatedFlowItemData data) => _resolver is not null && data.IsDue(_resolver);

    public void Cleanup() => _resolver = null;
}

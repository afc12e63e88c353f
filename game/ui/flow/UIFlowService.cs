namespace Marrowby.UIFlow;

/// <summary>Runs the flows that open the game's screens; it has none yet.</summary>
public class UIFlowService : PassiveService, IUIFlowService
{
    public ICompositeFlowItem? ActiveFlow => null;
    public int QueueLength => 0;

    public void Configure(IFlowItemBuilder builder, IFlowDatabase database) { }

    public T GetItemTriggerData<T>() where T : class, IItemTriggerData => throw new InvalidOperationException("No flow is running.");
}

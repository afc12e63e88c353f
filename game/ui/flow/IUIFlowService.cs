namespace Marrowby.UIFlow;

/// <summary>Runs the scripted flows of the loaded content, one at a time.</summary>
public interface IUIFlowService : IService
{
    ICompositeFlowItem? ActiveFlow { get; }

    /// <summary>How many flows are queued, the running one included.</summary>
    int QueueLength { get; }

    void Configure(IFlowItemBuilder builder, IFlowDatabase database);

    /// <summary>The data of this type that the running flow's trigger attached.</summary>
    T GetItemTriggerData<T>() where T : class, IItemTriggerData;
}

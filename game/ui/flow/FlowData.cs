namespace Harrowdell.UIFlow;

/// <summary>The triggers and flows of the game as a designer writes them.</summary>
[Record]
public class FlowDatabase : IFlowDatabase
{
    [Stored] private FlowTriggerData[] _flowTriggers = [];
    [Stored] private IFlowData[] _flows = [];

    public FlowTriggerData[] FlowTriggers => _flowTriggers;
    public IFlowData[] Flows => _flows;

    public void SetTriggers(FlowTriggerData[] triggers) => _flowTriggers = triggers;

    public void SetFlows(IFlowData[] flows) => _flows = flows;
}

/// <summary>Holds the flow database as an asset.</summary>
[Record]
public class FlowDatabaseAsset : DataAsset
{
    [Stored] private FlowDatabase _flowDatabase = new();

    public FlowDatabase Database => _flowDatabase;
}

/// <summary>Which trigger starts which flow, and what must hold for it.</summary>
[Record]
public class FlowTriggerData : DataAsset, IFlowTriggerData
{
    [Stored] private string _flowType = "FlowType";
    [Stored] private IFlowTrigger? _trigger;
    [Stored] private ITriggerCondition[] _conditions = [];

    public string FlowType => _flowType;
    public IFlowTrigger? Trigger => _trigger;
    public ITriggerCondition[] Conditions => _conditions;
}

/// <summary>An ordered sequence of items inside a flow.</summary>
[Record]
public class CompositeFlowItemData : DataAsset, ICompositeFlowItemData
{
    [Stored] private IFlowItemData[] _flowItemDatas = [];

    public IFlowItemData[] GetItemDatas() => _flowItemDatas;

    public virtual IFlowItem GetItem() => new CompositeFlowItem();
}

/// <summary>A flow: its key and its items in order.</summary>
[Record]
public class FlowData : CompositeFlowItemData, IFlowData
{
    [Stored] private string _flowType = "FlowType";

    public string FlowType => _flowType;

    public override IFlowItem GetItem() => new Flow();
}

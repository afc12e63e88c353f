/*
 * Stores the authored side of the flows: which trigger starts which flow, under what conditions,
 * and which items run in what order. FlowDatabaseAsset sorts the records of a folder into triggers
 * and flows; the flow type string is what ties the two together. GetItem makes a new runtime item
 * at each call, and a composite item then asks its data for the children. The FindFaults methods
 * report broken content as text: a trigger or sequence checks itself, and the database asset
 * checks what needs the whole set.
 */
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

/// <summary>The flows of a content folder, with what starts them.</summary>
[Record]
public class FlowDatabaseAsset : DataAsset, IFolderDatabase, ICheckedData
{
    [Stored] private FlowDatabase _flowDatabase = new();

    public FlowDatabase Database => _flowDatabase;

    /// <summary>
    /// Replaces both arrays at each call. A record that is neither a trigger nor a flow is left
    /// out.
    /// </summary>
    public void Gather(IReadOnlyList<object> records)
    {
        _flowDatabase.SetTriggers([.. records.OfType<FlowTriggerData>()]);
        _flowDatabase.SetFlows([.. records.OfType<IFlowData>()]);
        // Reports about a flow call it by what it is.
        foreach (var trigger in Database.FlowTriggers)
            trigger.Name = $"{trigger.FlowType} ({trigger.Trigger?.GetType().Name})";
        foreach (var flow in Database.Flows.OfType<FlowData>())
            flow.Name = flow.FlowType;
    }

    public IEnumerable<string> FindFaults()
    {
        // Stays a list, since a set would swallow the duplicates looked for next. With flows A, A
        // and B and triggers for A and C, the reports are: A exists more than once, C is missing,
        // nothing starts B.
        var flows = Database.Flows.Select(static flow => flow.FlowType).ToList();
        var triggered = Database.FlowTriggers.Select(static trigger => trigger.FlowType).ToHashSet(StringComparer.Ordinal);
        foreach (var twice in flows.GroupBy(static flow => flow, StringComparer.Ordinal).Where(static same => same.Count() > 1))
            yield return $"there is more than one flow \"{twice.Key}\".";
        foreach (var missing in triggered.Except(flows))
            yield return $"a trigger starts \"{missing}\", but there is no such flow.";
        var asked = Database.FlowTriggers.SelectMany(static trigger => trigger.Conditions).OfType<IsNotActiveFlowTriggerCondition>();
        foreach (var missing in asked.Select(static condition => condition.FlowType).Except(flows))
            yield return $"a condition asks for \"{missing}\", but there is no such flow.";
        foreach (var idle in flows.Except(triggered))
            yield return $"nothing starts the flow \"{idle}\".";
    }
}

/// <summary>Which trigger starts which flow, and what must hold for it.</summary>
[Record]
public class FlowTriggerData : DataAsset, IFlowTriggerData, ICheckedData
{
    [Stored] private string _flowType = "FlowType";
    /// <summary>
    /// TriggerContainer arms this very object, so unlike a flow item it is not made anew for a run.
    /// </summary>
    [Stored] private IFlowTrigger? _trigger;
    [Stored] private ITriggerCondition[] _conditions = [];

    public string FlowType => _flowType;
    public IFlowTrigger? Trigger => _trigger;
    public ITriggerCondition[] Conditions => _conditions;

    public IEnumerable<string> FindFaults()
    {
        if (!FlowData.IsFlowType(_flowType))
            yield return $"{Name}: flowType does not contain a valid value.";
        if (_trigger is null)
            yield return $"{Name}: trigger is null, assign a trigger.";
        if (_trigger is GameFlowTrigger { AsksConditions: false } && _conditions.Length > 0)
            yield return $"a {_trigger.GetType().Name} never asks conditions.";
    }
}

/// <summary>An ordered sequence of items inside a flow.</summary>
[Record]
public class CompositeFlowItemData : DataAsset, ICompositeFlowItemData, ICheckedData
{
    [Stored] private IFlowItemData[] _flowItemDatas = [];

    public IFlowItemData[] GetItemDatas() => _flowItemDatas;

    public virtual IFlowItem GetItem() => new CompositeFlowItem();

    public virtual IEnumerable<string> FindFaults()
    {
        var name = Name.Length > 0 ? Name : GetType().Name;
        // Stops here on null, because the length check that follows would throw instead of adding
        // a report.
        if (_flowItemDatas is null)
        {
            yield return $"{name}: flowItemDatas is null, and does not contain any flow item data.";
            yield break;
        }
        if (_flowItemDatas.Length == 0)
            yield return $"{name}: flowItemDatas does not contain any flow item data.";
        for (var i = 0; i < _flowItemDatas.Length; i++)
        {
            // CompositeFlowItem builds and initializes its children recursively at the start, so a
            // sequence that contains itself would never finish building.
            if (_flowItemDatas[i] is null)
                yield return $"{name}: flowItemDatas at index {i} is null.";
            else if (_flowItemDatas[i] == this)
                yield return $"{name}: flowItemDatas at index {i} is self referential.";
        }
    }
}

/// <summary>A flow: its key and its items in order.</summary>
[Record]
public class FlowData : CompositeFlowItemData, IFlowData
{
    [Stored] private string _flowType = "FlowType";
    /// <summary>
    /// Read by FlowQueue to decide when the flow may start. A record that sets nothing gets
    /// Turn.Tower, the enum's first value.
    /// </summary>
    [Stored] private Turn _turn;

    public string FlowType => _flowType;
    public Turn Turn => _turn;

    /// <summary>
    /// Must be a Flow: the queue reads the turn only from that type and starts any other composite
    /// without asking for one.
    /// </summary>
    public override IFlowItem GetItem() => new Flow();

    public override IEnumerable<string> FindFaults() =>
        IsFlowType(_flowType) ? base.FindFaults() : base.FindFaults().Append($"{Name}: flowType does not contain a valid value.");

    /// <summary>
    /// "FlowType" is what a new record starts with, so it counts as not filled in, like the empty
    /// string.
    /// </summary>
    internal static bool IsFlowType(string flowType) => flowType is not ("" or "FlowType");
}

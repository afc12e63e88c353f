/*
 * Drives the flow service with hand-made triggers and items to check the order in which flows
 * start, finish and are cleaned up. Configure hands over a database with one flow, and Fire asks
 * for a run of it. An item writes "name:note" when it is activated and "-name" when it is cleaned
 * up. Take returns these entries in order and empties the list, so a check sees only what is new.
 */
using Harrowdell.UIFlow;
using Marrowby.UIFlow;

namespace Tests.Ui;

public sealed class FlowTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _heard = [];
    private readonly List<string> _log = [];
    private readonly UIFlowService _flows = new();
    private readonly Trigger _trigger = new();

    public FlowTests() => _host.Logged += entry => _log.Add(entry.Message);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Flows_run_one_after_the_other_and_read_the_data_of_their_own_trigger()
    {
        Configure(new FlowDatabaseOf(_trigger, [Step("a", waits: true), Step("b")]));
        _trigger.Fire("first");
        // The first flow still waits at "a", so this one queues. Fire replaces the trigger's data,
        // yet "b" of the first flow must still read "first".
        _trigger.Fire("second");
        Assert.Equal("a:first", Take());
        Assert.Equal(2, _flows.QueueLength);
        Running().Complete();
        // The first flow ended, and the second began, within the call that completed the item.
        Assert.Equal("b:first -a -b a:second", Take());
        // Kept in a variable because no flow is active after the first Complete; the second call
        // on the same item must do nothing.
        var last = Running();
        last.Complete();
        last.Complete();
        Assert.Equal("b:second -a -b", Take());
        Assert.Null(_flows.ActiveFlow);
        Assert.Throws<TypeAccessException>(_flows.GetItemTriggerData<Note>);
    }

    [Fact]
    public void Items_may_be_skipped_fail_or_hold_a_sequence_of_their_own()
    {
        var inner = new Composite([Step("x"), Step("y", waits: true)]);
        Configure(new FlowDatabaseOf(_trigger, [Step("skipped", isWanted: false), Step("broken", fails: true), inner, Step("end")]));
        _host.Run(() => _trigger.Fire("go"));
        Assert.Equal("broken:go x:go y:go", Take());
        Assert.Equal(3, _flows.ActiveFlow!.GetCurrentCompositeTraversal().Count);
        Assert.Equal("broken", Assert.Single(_log));
        Running().Complete();
        // Items are cleaned up in order when the whole flow ends, not one by one as they complete,
        // and the skipped and the failed one are included.
        Assert.Equal("end:go -skipped -broken -x -y -end", Take());
    }

    [Fact]
    public void Conditions_are_asked_until_one_refuses()
    {
        _trigger.Conditions = [new Condition(true), new Condition(false), new Condition(true)];
        Configure(new FlowDatabaseOf(_trigger, [Step("a")]));
        _trigger.Fire("go");
        Assert.Equal("", Take());
        // The second condition refuses, so the third is not asked at all.
        Assert.Equal([1, 1, 0], _trigger.Conditions.Select(condition => ((Condition)condition).Asked));
    }

    [Fact]
    public void Clean_up_ends_everything_without_completing_it_and_the_service_can_be_configured_again()
    {
        Configure(new FlowDatabaseOf(_trigger, [Step("a", waits: true), Step("b")]));
        _trigger.Fire("first");
        _trigger.Fire("second");
        var running = Running();
        // Cleans up the running flow and the queued one, hence "-a -b" twice. Completing the old
        // item afterwards does not start "b", and the trigger has dropped its callback when
        // "third" is fired.
        _flows.Cleanup();
        running.Complete();
        _trigger.Fire("third");
        Assert.Equal("a:first -a -b -a -b", Take());

        Configure(new FlowDatabaseOf(_trigger, [Step("a")]));
        _trigger.Fire("new");
        Assert.Equal("a:new -a", Take());
    }

    private void Configure(IFlowDatabase database) => _host.Run(() => _flows.Configure(new FlowItemBuilder(), database));

    private StepData Step(string name, bool waits = false, bool isWanted = true, bool fails = false) => new(this, name, waits, isWanted, fails);

    private IFlowItem Running() => _flows.ActiveFlow!.GetNonCompositeActiveFlowItem()!;

    private string Take()
    {
        var heard = string.Join(' ', _heard);
        _heard.Clear();
        return heard;
    }

    private sealed record Note(string Text) : IItemTriggerData;

    private sealed class Condition(bool answer) : ITriggerCondition
    {
        public int Asked { get; private set; }

        public bool ShouldTrigger()
        {
            Asked++;
            return answer;
        }
    }

    private sealed class Trigger : IFlowTrigger
    {
        private Action<IFlowTrigger>? _triggered;

        public ITriggerCondition[] Conditions { get; set; } = [];
        public IFlowTriggerData? Data { get; private set; }
        public IItemTriggerData[]? ItemTriggerData { get; private set; }

        public void Initialize(Action<IFlowTrigger> triggered, IFlowTriggerData data) => (_triggered, Data) = (triggered, new Asked(this, data.FlowType));

        public void Cleanup() => _triggered = null;

        public void Fire(string note)
        {
            // Two notes of the same type are offered, and the tests expect the service to hand out
            // the first.
            ItemTriggerData = [new Note(note), new Note("other")];
            this.AttemptTrigger(_triggered);
        }

        /// <summary>
        /// Conditions are read from the owner on each access, so an array that is set after
        /// Initialize counts too.
        /// </summary>
        private sealed record Asked(Trigger Owner, string FlowType) : IFlowTriggerData
        {
            IFlowTrigger IFlowTriggerData.Trigger => Owner;
            public ITriggerCondition[] Conditions => Owner.Conditions;
        }
    }

    private sealed record StepData(FlowTests Test, string Name, bool Waits, bool IsWanted, bool Fails) : IFlowItemData
    {
        public IFlowItem GetItem() => new Item(this);
    }

    private sealed class Item(StepData step) : IFlowItem
    {
        /// <summary>
        /// Cleanup leaves this set, so a late Complete still calls back, and it is the service that
        /// has to ignore it.
        /// </summary>
        private Action? _complete;

        public void Initialize(IFlowItemData data, Action completeAction) => _complete = completeAction;

        public void Cleanup() => step.Test._heard.Add("-" + step.Name);

        public bool ShouldActivate() => step.IsWanted;

        public void Activate()
        {
            // Written before the failure, so that a broken item is heard too. An item that does
            // not wait completes inside its own activation, and the next one starts within that
            // call.
            step.Test._heard.Add($"{step.Name}:{step.Test._flows.GetItemTriggerData<Note>().Text}");
            if (step.Fails)
                throw new InvalidOperationException(step.Name);
            if (!step.Waits)
                Complete();
        }

        public void Complete() => _complete?.Invoke();
    }

    private class Composite(IFlowItemData[] items) : ICompositeFlowItemData
    {
        public IFlowItemData[] GetItemDatas() => items;

        public virtual IFlowItem GetItem() => new CompositeFlowItem();
    }

    /// <summary>
    /// One object serves as the database, its single flow and that flow's sequence of items.
    /// GetItem is overridden so that the service gets a Flow instead of the CompositeFlowItem of a
    /// nested sequence.
    /// </summary>
    private sealed class FlowDatabaseOf(IFlowTrigger trigger, IFlowItemData[] items) : Composite(items), IFlowDatabase, IFlowData
    {
        public string FlowType => "FlowType";
        public FlowTriggerData[] FlowTriggers { get; } = [TriggerDataOf(trigger)];
        public IFlowData[] Flows => [this];

        public override IFlowItem GetItem() => new Flow();

        private static FlowTriggerData TriggerDataOf(IFlowTrigger trigger)
        {
            var data = new FlowTriggerData();
            // The field is private and is looked up by name. If it were renamed, GetField would
            // return null and this line would throw.
            typeof(FlowTriggerData).GetField("_trigger", System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(data, trigger);
            return data;
        }
    }
}

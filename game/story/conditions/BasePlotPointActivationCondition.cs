namespace Plovent.Implementation;

/// <summary>The base of the data of every activation condition.</summary>
public abstract class BasePlotPointActivationConditionData : IPlotPointActivationConditionData
{
    [Stored] private string _id = "";

    protected BasePlotPointActivationConditionData() { }

    protected BasePlotPointActivationConditionData(string id) => _id = id;

    public virtual string id => _id;

    public void SetId(string newId) => _id = newId;

    public abstract IPlotPointActivationCondition CreateCondition();
}

/// <summary>Holds the data of a condition of any kind.</summary>
public abstract class BasePlotPointActivationConditionDataAsset : DataAsset, IPlotPointActivationConditionDataAsset
{
    public abstract IPlotPointActivationConditionData data { get; }
    public string id => data.id;
    public IPlotPointActivationConditionData plotPointData => data;
}

/// <summary>Holds the data of a condition of one kind.</summary>
public abstract class ActivationConditionDataAsset<TData> : BasePlotPointActivationConditionDataAsset
    where TData : class, IPlotPointActivationConditionData, new()
{
    [Stored] protected TData _data = new();

    public override IPlotPointActivationConditionData data => _data;
}

/// <summary>The base of every condition that starts a cutscene: it subscribes to what it waits for and fires once.</summary>
public abstract class BasePlotPointActivationCondition<TData>(string conditionDataId) : IPlotPointActivationCondition
    where TData : class, IPlotPointActivationConditionData
{
    protected IActionService? _actionService;
    protected IPlotPointService? _plotPointService;

    public virtual string staticDataId => conditionDataId;

    protected TData? plotPointActivationConditionData { get; private set; }

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _plotPointService = resolver.Resolve<IPlotPointService>();
        plotPointActivationConditionData = resolver.Resolve<TData>(staticDataId);
    }

    public abstract void Subscribe();

    public abstract void Unsubscribe();

    public virtual void Cleanup()
    {
        Unsubscribe();
        _actionService = null;
        _plotPointService = null;
        plotPointActivationConditionData = null;
    }

    protected virtual void FireConditionMet() => _plotPointService?.ActivatePlotPoint(this);
}

/// <summary>A condition that waits for one kind of action. Without its data, which the container has reported, it is never met.</summary>
public abstract class ActionActivationCondition<TData, TAction>(string conditionDataId) : BasePlotPointActivationCondition<TData>(conditionDataId)
    where TData : class, IPlotPointActivationConditionData
    where TAction : IAction
{
    public override void Subscribe() => _actionService?.Subscribe<TAction>(OnAction);

    public override void Unsubscribe() => _actionService?.Unsubscribe<TAction>(OnAction);

    protected virtual bool IsMet(TAction action, TData data) => true;

    private void OnAction(TAction action)
    {
        if (plotPointActivationConditionData is { } data && IsMet(action, data))
            FireConditionMet();
    }
}

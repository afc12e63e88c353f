namespace Plovent.Implementation;

/// <summary>The base of the data of every activation condition.</summary>
public abstract class BasePlotPointActivationConditionData : IPlotPointActivationConditionData
{
    [Stored] private string _id = "";

    public virtual string id => _id;

    public abstract IPlotPointActivationCondition CreateCondition();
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

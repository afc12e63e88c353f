namespace Plovent.Implementation;

/// <summary>Spares each action the list of types it is delivered as: its own class alone, unless its constructor says more.</summary>
public abstract class BaseAction : IAction
{
    protected Type[] _typesToDispatchAs;

    protected BaseAction() => _typesToDispatchAs = [GetType()];

    public Type[] typesToDispatchAs => _typesToDispatchAs;

    public abstract void ResetAction();
}

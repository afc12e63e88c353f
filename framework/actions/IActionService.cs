namespace Plovent.Framework;

/// <summary>Something that happened or is asked for; travels over the action bus. One shared instance per type.</summary>
public interface IAction
{
    /// <summary>The types under whose listeners the action is delivered, in delivery order. Fixed for the action's life.</summary>
    Type[] typesToDispatchAs { get; }

    /// <summary>Empties the fields before the instance is used again.</summary>
    void ResetAction();
}

/// <summary>An action that changes the state of the game itself, before any listener hears of it.</summary>
public interface IStateAction : IAction, IInjectable
{
    void Apply();
}

/// <summary>
/// The action bus: calls everybody who listens to an action, highest priority first, inside the call. Take the action
/// with <see cref="Get{T}"/>, fill it and dispatch it before taking the same type again. Listeners must not keep it.
/// </summary>
public interface IActionService : IService
{
    void Subscribe<T>(Action<T> listener, int priority = 500) where T : IAction;

    /// <summary>Listens only to the actions dispatched to one object.</summary>
    void Subscribe<T>(Action<T> listener, object instance, int priority = 500) where T : IAction;

    void Unsubscribe<T>(Action<T> listener) where T : IAction;
    void Unsubscribe<T>(Action<T> listener, object instance) where T : IAction;

    /// <summary>Dispatches the type's shared instance with empty fields.</summary>
    void Dispatch<T>() where T : IAction;

    /// <summary>Name the concrete type: listeners of a derived action do not hear one dispatched as its base.</summary>
    void Dispatch<T>(T actionTrigger) where T : IAction;

    /// <summary>Calls the global listeners, then those of the object.</summary>
    void Dispatch<T>(T actionTrigger, object instance) where T : IAction;

    /// <summary>The type's shared instance with empty fields; a spare one while that instance is being delivered.</summary>
    T Get<T>() where T : IAction;
}

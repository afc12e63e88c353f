namespace Plovent.Implementation;

/// <summary>Remembers what somebody listens to, so that all of it can be taken back without a second list.</summary>
public sealed class Subscriptions
{
    private readonly List<Action> _undo = [];

    public void Add<T>(IActionService actionService, Action<T> listener, int priority = 500) where T : IAction
    {
        actionService.Subscribe(listener, priority);
        _undo.Add(() => actionService.Unsubscribe(listener));
    }

    public void Add<T>(IActionService actionService, Action<T> listener, object instance, int priority = 500) where T : IAction
    {
        actionService.Subscribe(listener, instance, priority);
        _undo.Add(() => actionService.Unsubscribe(listener, instance));
    }

    public void Clear()
    {
        foreach (var undo in _undo)
            undo();
        _undo.Clear();
    }
}

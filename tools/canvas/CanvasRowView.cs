namespace Plovent.Tools;

/// <summary>What the canvas's views of entities share: whatever they listen to is dropped with the entity.</summary>
public abstract class CanvasRowView<TEntity> : CanvasEntityView<TEntity> where TEntity : class, IEntity
{
    private readonly Subscriptions _subscriptions = new();
    private Routine? _refill;

    /// <summary>The entity on show; there is none before the view is initialized and after its clean-up.</summary>
    public TEntity entity => _entity!;

    /// <summary>The content that the player is in.</summary>
    protected IContent content => _entityResolver!.Resolve<IContent>(_resolver!.Resolve<IUserSavedData>().contentInstanceId);

    /// <summary>The id by which tracks name the content in which they may be claimed.</summary>
    protected string contentDataId => _entityResolver!.ResolveAll<IContent>().FirstOrDefault()?.staticDataId ?? "";

    /// <summary>Ends a half of the load that takes no time.</summary>
    protected static IEnumerator Done(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    /// <summary>Reports the progress of one of several equal steps.</summary>
    protected static Action<float> Step(Action<float>? onProgress, int step, float steps) => progress => onProgress?.Invoke((step + progress) / steps);

    protected override void CleanupEntities()
    {
        _refill?.Stop();
        _subscriptions.Clear();
    }

    protected void Listen<T>(Action<T> listener) where T : IAction => _subscriptions.Add(_actionService!, listener);

    protected void ListenTo<T>(object target, Action<T> listener) where T : IAction => _subscriptions.Add(_actionService!, listener, target);

    /// <summary>Fills the view's panel anew, in place of a refill that is still under way. A hidden view is filled when it is shown.</summary>
    protected void Refill(IEnumerator fill)
    {
        _refill?.Stop();
        if (Object.ActiveInHierarchy)
            _refill = StartRoutine(fill);
    }
}

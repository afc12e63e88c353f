namespace Vessick.Simulation;

/// <summary>A phase that can tell its load run that it will never complete.</summary>
public interface IFailingLoadPhase : ILoadPhase
{
    /// <summary>Set by the run before it loads the phase.</summary>
    Action<Exception>? Failed { get; set; }
}

/// <summary>The base of the game's load phases, which get all they need through their constructors.</summary>
public abstract class ConstructedLoadPhase : IFailingLoadPhase
{
    public Action<Exception>? Failed { get; set; }

    public abstract void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete);

    public virtual void CancelLoad() { }

    public virtual void Cleanup() { }

    public void Inject(IResolver resolver) =>
        throw new NotSupportedException("Use the constructor, need to refactor ILoadPhase to not be injectable");

    /// <summary>Reports the last progress and the end of the phase.</summary>
    protected void Complete(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        onProgress?.Invoke(this, 1);
        onComplete?.Invoke(this);
    }

    /// <summary>Runs work that waits for others. Its failure reaches the load run, which would wait for ever otherwise.</summary>
    protected async void LoadAsync(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception exception)
        {
            if (Failed is null)
                Log.Exception(exception);
            Failed?.Invoke(exception);
        }
    }
}

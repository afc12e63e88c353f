namespace Plovent.Implementation;

/// <summary>The base of the framework's phases: their work is done when it has been called.</summary>
public abstract class FrameworkLoadPhase : ILoadPhase
{
    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        Load();
        onProgress?.Invoke(this, 1);
        onComplete?.Invoke(this);
    }

    public virtual void CancelLoad() { }

    public virtual void Cleanup() { }

    public virtual void Inject(IResolver resolver) { }

    protected abstract void Load();
}

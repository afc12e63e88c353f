namespace Vessick.Simulation;

/// <summary>The base of the game's load phases, which get all they need through their constructors.</summary>
public abstract class ConstructedLoadPhase : ILoadPhase
{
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
}

namespace Vessick.DependencyInjection;

/// <summary>A service without a life of its own: it waits to be asked.</summary>
public abstract class PassiveService : IService
{
    public virtual void Inject(IResolver resolver) { }

    public virtual void Initialize(Action<IService>? callback = null) { }

    public virtual void Cleanup() { }
}

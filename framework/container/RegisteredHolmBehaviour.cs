namespace Marrowby.Common.Experimental;

/// <summary>A scene component that sets itself up when it is created and tears down when it is destroyed.</summary>
public abstract class RegisteredHolmBehaviour : Component
{
    protected override void Created() => Register();

    protected override void Destroyed() => Deregister();

    protected virtual void Register() => Initialise();

    protected virtual void Deregister() => Deinitialise();

    protected virtual void Initialise() { }

    protected virtual void Deinitialise() { }
}

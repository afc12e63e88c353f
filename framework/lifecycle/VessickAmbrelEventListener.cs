namespace Vessick.Common;

/// <summary>
/// The game's bridge to the engine. It is silent but for pauses until the container injects it, and again after
/// <see cref="Cleanup"/>, so that no frame reaches services that a reset has taken down.
/// </summary>
public class VessickAmbrelEventListener : AmbrelEventListener
{
    private bool isSubscribed;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        SubscribeActions();
    }

    public void Cleanup()
    {
        UnsubscribeActions();
        _actionService = null;
    }

    protected override void Destroyed() => Cleanup();

    protected override void FrameBegan()
    {
        if (CanBeginDispatchingEvents())
            base.FrameBegan();
    }

    protected override void FixedUpdate()
    {
        if (CanBeginDispatchingEvents())
            base.FixedUpdate();
    }

    protected override void LateUpdate()
    {
        if (CanBeginDispatchingEvents())
            base.LateUpdate();
    }

    private bool CanBeginDispatchingEvents() => _actionService != null;

    private void SubscribeActions()
    {
        if (HasActionService() && !isSubscribed)
            isSubscribed = true;
    }

    private void UnsubscribeActions()
    {
        if (HasActionService() && isSubscribed)
            isSubscribed = false;
    }

    private bool HasActionService()
    {
        if (_actionService == null)
            Log.Info("[VessickAmbrelEventListener] _actionService was null while trying to access it");
        return _actionService != null;
    }
}

namespace Vessick.Common;

/// <summary>
/// The game's bridge to the engine. It is silent but for pauses until the container injects it, and again after
/// <see cref="Cleanup"/>, so that no frame reaches services that a reset has taken down.
/// </summary>
public class VessickAmbrelEventListener : AmbrelEventListener
{
    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        ReportMissingActionService();
    }

    public void Cleanup()
    {
        ReportMissingActionService();
        _actionService = null;
    }

    protected override void Destroyed() => Cleanup();

    protected override void FrameBegan()
    {
        if (_actionService != null)
            base.FrameBegan();
    }

    protected override void FixedUpdate()
    {
        if (_actionService != null)
            base.FixedUpdate();
    }

    protected override void LateUpdate()
    {
        if (_actionService != null)
            base.LateUpdate();
    }

    private void ReportMissingActionService()
    {
        if (_actionService == null)
            Log.Info("[VessickAmbrelEventListener] _actionService was null while trying to access it");
    }
}

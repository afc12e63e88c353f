namespace Plovent.Tools;

/// <summary>Starts the game anew, with or without what the user has saved.</summary>
public class CanvasDebugResetGameTool : CanvasDebugTool
{
    [Stored] public Toggle _toggle = null!;

    private IStartup _startup = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _startup = resolver.Resolve<IStartup>();
    }

    protected override void HandleButtonClick()
    {
        PloventLog.Log("Debug: Resetting the game" + (_toggle.IsOn ? " and the user's save" : ""));
        _startup.ResetGame(_toggle.IsOn);
    }
}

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

    protected override void HandleButtonClick() => _startup.ResetGame(_toggle.IsOn);
}

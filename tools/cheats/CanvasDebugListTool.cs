namespace Plovent.Tools;

/// <summary>A cheat that acts on one of a list, which is filled whenever a content is loaded. With an empty list it does nothing.</summary>
public abstract class CanvasDebugListTool : CanvasDebugTool
{
    [Stored] public Dropdown _dropdown = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService.Subscribe<PloventInitializedAction>(OnPloventInitialized);
    }

    protected override void HandleButtonClick()
    {
        if (_dropdown.Chosen() is { } chosen)
            Use(chosen);
    }

    protected abstract void OnPloventInitialized(PloventInitializedAction action);

    protected abstract void Use(string option);
}

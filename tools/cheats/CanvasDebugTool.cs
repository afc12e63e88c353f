namespace Plovent.Tools;

/// <summary>One cheat with its button. What it subscribes to ends with the bus, which a reset replaces.</summary>
public abstract class CanvasDebugTool : Component, IInjectable
{
    [Stored] public FlatButton _button = null!;

    protected IActionService _actionService = null!;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    public virtual void Initialize(bool active) => Object.Active = active;

    protected override void Created() => _button.Clicked += HandleButtonClick;

    protected override void Destroyed() => _button.Clicked -= HandleButtonClick;

    protected abstract void HandleButtonClick();
}

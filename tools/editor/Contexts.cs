namespace Plovent.Tools;

/// <summary>What the editor is doing: each menu, dialog and panel knows in which of these it takes part.</summary>
[Flags]
public enum ContextType
{
    /// <summary>Selecting it selects the default context.</summary>
    None = 0,
    NoSequence = 1 << 0,
    Edit = 1 << 1,
    Play = 1 << 2,
    SequenceMenu = 1 << 10,
    SceneryMenu = 1 << 11,
    ActorMenu = 1 << 12,
    ActionMenu = 1 << 13,
    SaveSequenceDialog = 1 << 21,
    LoadSequenceDialog = 1 << 22,
    SwapSceneryDialog = 1 << 23,
    EditLayerDialog = 1 << 24,
    AddActionDialog = 1 << 25,
    DeleteSequenceDialog = 1 << 26,
}

public delegate void ContextSelectedHandler(ContextType selection);

/// <summary>Holds the current context: takes it from the providers below it and tells the receivers below it.</summary>
public class ContextController : Component
{
    [Stored] private ContextType _defaultContext = ContextType.NoSequence;

    public event ContextSelectedHandler? onContextSelected;

    public ContextType currentContext { get; private set; }

    /// <summary>Setting it also selects it.</summary>
    public ContextType defaultContext
    {
        get => _defaultContext;
        set => SelectContext(_defaultContext = value);
    }

    public virtual void RegisterProvider(ContextProvider provider) => provider.onSelected += HandleContextSelected;

    public virtual void SelectContext(ContextType selection) => HandleContextSelected(selection);

    protected override void Created()
    {
        RegisterContextProviders();
        RegisterContextReceivers();
    }

    protected override void Started() => HandleContextSelected(_defaultContext);

    protected virtual void RegisterContextProviders() => Object.FindAllBelow<ContextProvider>(includeInactive: true).ForEach(RegisterProvider);

    protected virtual void RegisterContextReceivers()
    {
        foreach (var receiver in Object.FindAllBelow<ContextReceiver>(includeInactive: true))
            onContextSelected += receiver.HandleContextSelected;
    }

    protected virtual void HandleContextSelected(ContextType selection)
    {
        currentContext = selection == ContextType.None ? _defaultContext : selection;
        onContextSelected?.Invoke(currentContext);
    }
}

/// <summary>Selects a context when it is told to.</summary>
public class ContextProvider : Component
{
    [Stored] public ContextType _type;

    public Action<ContextType>? onSelected { get; set; }

    public virtual void ProvideContext() => Provide(_type);

    protected virtual void RegisterSelf() => Object.FindAbove<ContextController>()?.RegisterProvider(this);

    protected void Provide(ContextType type)
    {
        // A copy that was made after the controller looked around is not known to it.
        if (onSelected is null)
            RegisterSelf();
        onSelected?.Invoke(type);
    }
}

/// <summary>Selects a context when the button of its object is pressed.</summary>
public class ButtonContextProvider : ContextProvider
{
    protected override void Created() => Get<Button>()!.Clicked += HandleClick;

    protected virtual void HandleClick() => ProvideContext();
}

/// <summary>The same, and a second press leaves the context again.</summary>
public class ContextToggle : ButtonContextProvider
{
    [Stored] public ContextType _inactiveType;

    protected override void HandleClick() => Provide(Object.FindAbove<ContextController>()?.currentContext == _type ? _inactiveType : _type);
}

/// <summary>Is shown only in its contexts.</summary>
public class ContextReceiver : Component
{
    [Stored] public ContextType _availableContext;

    public virtual void HandleContextSelected(ContextType selection) => Toggle((selection & _availableContext) != 0);

    protected virtual void Toggle(bool active) => Object.Active = active;
}

/// <summary>Stays to be seen outside its contexts, but dimmed and deaf.</summary>
public class CanvasGroupContextReceiver : ContextReceiver
{
    private CanvasGroup _group => field ??= Object.GetOrAdd<CanvasGroup>();

    protected override void Toggle(bool active) => (_group.Alpha, _group.Interactable) = (active ? 1 : 0.5f, active);
}

public class DialogContextReceiver : ContextReceiver;

/// <summary>A menu that opens beside the control it belongs to.</summary>
public class MenuContextReceiver : ContextReceiver
{
    private const float MARGIN = 5;

    [Stored] public VerticalMenuDirection _verticalDirection;
    [Stored] public HorizontalMenuDirection _horizontalDirection;
    [Stored] public Box _parent = null!;

    public enum VerticalMenuDirection { Up, Down }

    public enum HorizontalMenuDirection { Left, Right }

    protected override void Toggle(bool active)
    {
        base.Toggle(active);
        if (!active)
            return;
        var around = _parent.LocalRect;
        var (pivotX, x) = _horizontalDirection switch
        {
            HorizontalMenuDirection.Left => (1f, around.Right + MARGIN),
            HorizontalMenuDirection.Right => (0f, around.Left - MARGIN),
            _ => (0.5f, 0f),
        };
        var (pivotY, y) = _verticalDirection switch
        {
            VerticalMenuDirection.Up => (0f, around.Top + MARGIN),
            VerticalMenuDirection.Down => (1f, around.Bottom - MARGIN),
            _ => (0.5f, 0f),
        };
        Get<Box>()!.Pivot = new Vector2(pivotX, pivotY);
        Object.Position = _parent.Object.LocalToWorld(new Vector2(x, y));
    }
}

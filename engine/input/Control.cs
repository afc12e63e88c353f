namespace Engine;

public enum ControlState { Normal, Highlighted, Pressed, Disabled }

/// <summary>How a control tints its picture in each state.</summary>
[Record]
public sealed record ControlColors
{
    [Stored] public Color Normal = Color.White;
    [Stored] public Color Highlighted = Color.White;
    [Stored] public Color Pressed = new(0.8f, 0.8f, 0.8f);
    [Stored] public Color Disabled = new(0.6f, 0.6f, 0.6f, 0.8f);
}

/// <summary>The base of everything that can be pressed: its own interactable flag and what the canvas groups above allow.</summary>
public class Control : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler
{
    [Stored] private bool _interactable = true;
    [Stored] private ControlColors? _colors;

    /// <summary>The picture that <see cref="Colors"/> tint.</summary>
    [Stored] public Graphic? TargetGraphic;

    /// <summary>The control's own flag.</summary>
    public bool ControlInteractable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            StateChanged();
        }
    }

    /// <summary>Whether it can be used now: its own flag and all canvas groups above allow it.</summary>
    public bool CanInteract => _interactable && CanvasGroup.At(Object).Interactable;

    /// <summary>Tints of the target picture; none leaves it alone.</summary>
    public ControlColors? Colors
    {
        get => _colors;
        set
        {
            if (_colors == value)
                return;
            _colors = value;
            StateChanged();
        }
    }

    public ControlState State =>
        !CanInteract ? ControlState.Disabled
        : IsPointerDown && IsPointerInside ? ControlState.Pressed
        : IsPointerInside ? ControlState.Highlighted
        : ControlState.Normal;

    public bool IsPointerDown { get; private set; }

    public bool IsPointerInside { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        IsPointerDown = true;
        StateChanged();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        IsPointerDown = false;
        StateChanged();
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        IsPointerInside = true;
        StateChanged();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        IsPointerInside = false;
        StateChanged();
    }

    protected internal override void Enabled() => StateChanged();

    protected internal override void Disabled()
    {
        IsPointerDown = false;
        IsPointerInside = false;
    }

    /// <summary>Told whenever <see cref="State"/> may have changed.</summary>
    protected virtual void StateChanged()
    {
        if (_colors is null || TargetGraphic is null)
            return;
        TargetGraphic.Color = State switch
        {
            ControlState.Disabled => _colors.Disabled,
            ControlState.Pressed => _colors.Pressed,
            ControlState.Highlighted => _colors.Highlighted,
            _ => _colors.Normal,
        };
    }

    /// <summary>Told when a canvas group above changed.</summary>
    protected internal virtual void CanvasGroupsChanged() => StateChanged();
}

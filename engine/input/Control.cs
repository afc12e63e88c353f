namespace Engine;

/// <summary>The base of everything that can be pressed: its own interactable flag and what the canvas groups above allow.</summary>
public class Control : Component
{
    [Stored] private bool _interactable = true;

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

    /// <summary>Told when the own flag, or what the groups above allow, may have changed.</summary>
    protected virtual void StateChanged() { }

    /// <summary>Told when a canvas group above changed.</summary>
    protected internal virtual void CanvasGroupsChanged() => StateChanged();
}

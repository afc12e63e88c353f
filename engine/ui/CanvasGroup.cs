namespace Engine;

/// <summary>Fades, disables or lets touches through for everything below it.</summary>
public class CanvasGroup : Component
{
    [Stored] private float _alpha = 1;
    [Stored] private bool _interactable = true;
    [Stored] private bool _blocksTouches = true;
    [Stored] private bool _ignoresParents;

    /// <summary>Something of the group changed, its alpha too.</summary>
    public event Action? Changed;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            Changed?.Invoke();
        }
    }

    public bool Interactable { get => _interactable; set => Set(ref _interactable, value); }

    public bool BlocksTouches { get => _blocksTouches; set => Set(ref _blocksTouches, value); }

    public bool IgnoresParents { get => _ignoresParents; set => Set(ref _ignoresParents, value); }

    /// <summary>What the groups on an object and above it come to.</summary>
    public static (float Alpha, bool Interactable, bool BlocksTouches) At(SceneObject? place)
    {
        var (alpha, interactable, blocks) = (1f, true, true);
        for (var at = place; at is not null; at = at.Parent)
        {
            if (at.Get<CanvasGroup>() is not { IsEnabled: true } group)
                continue;
            alpha *= group._alpha;
            interactable &= group._interactable;
            blocks &= group._blocksTouches;
            if (group._ignoresParents)
                break;
        }
        return (alpha, interactable, blocks);
    }

    private void Set(ref bool field, bool value)
    {
        if (field == value)
            return;
        SortingLayers.Set(ref field, value);
        Changed?.Invoke();
        if (Object is not null)
            TellControls(Object);
    }

    private static void TellControls(SceneObject below)
    {
        foreach (var component in below.Components)
            (component as Control)?.CanvasGroupsChanged();
        foreach (var child in below.Children)
            TellControls(child);
    }
}

namespace Engine;

/// <summary>Is on or off, and shows a mark while it is on.</summary>
public class Toggle : Control, IPointerClickHandler, ISubmitHandler
{
    [Stored] private bool _isOn;

    /// <summary>Shown while the toggle is on.</summary>
    [Stored] public SceneObject? Mark;

    /// <summary>Shown while it is off.</summary>
    [Stored] public SceneObject? OffMark;

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            SetQuietly(value);
            ValueChanged.Each(value);
        }
    }

    public Action<bool>? ValueChanged { get; set; }

    /// <summary>Changes the value without telling anyone.</summary>
    public void SetQuietly(bool isOn)
    {
        _isOn = isOn;
        ShowMarks();
    }

    public virtual void OnPointerClick(PointerEvent pointer) => OnSubmit();

    public virtual void OnSubmit()
    {
        if (IsActiveAndEnabled && CanInteract)
            IsOn = !IsOn;
    }

    protected internal override void Enabled()
    {
        base.Enabled();
        ShowMarks();
    }

    private void ShowMarks()
    {
        if (Mark is not null)
            Mark.Active = _isOn;
        if (OffMark is not null)
            OffMark.Active = !_isOn;
    }
}

namespace Engine;

public sealed record DropdownOption(string Text, Sprite? Sprite = null);

/// <summary>Shows one of several texts; a press opens the list of all, a press elsewhere closes it.</summary>
public class Dropdown : Control, IPointerClickHandler, IKeyHandler
{
    private readonly List<DropdownOption> _options = [];
    private readonly List<SceneObject> _rows = [];
    private int _value;

    /// <summary>Shows the chosen text.</summary>
    [Stored] public Label? Caption;

    /// <summary>Shows the chosen picture.</summary>
    [Stored] public Image? CaptionImage;

    /// <summary>Shown while the dropdown is open; it stands below the dropdown in the tree.</summary>
    [Stored] public SceneObject? List;

    /// <summary>The inactive row that every option of the open list is a copy of: its first label takes the text, its button chooses it.</summary>
    [Stored] public SceneObject? Row;

    public IReadOnlyList<DropdownOption> Options => _options;

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
            if (_value == value)
                return;
            _value = value;
            Refresh();
            ValueChanged.Each(value);
        }
    }

    /// <summary>Told with every change, also one made by code.</summary>
    public Action<int>? ValueChanged { get; set; }

    public bool IsOpen { get; private set; }

    public bool WantsText => false;

    public void Add(string text) => Add(new DropdownOption(text));

    public void Add(DropdownOption option)
    {
        _options.Add(option);
        Refresh();
    }

    public void Remove(int index)
    {
        _options.RemoveAt(index);
        Refresh();
    }

    /// <summary>Removes all options; the index stays for those who fill it again.</summary>
    public void Clear()
    {
        _options.Clear();
        Refresh();
    }

    public void SetQuietly(int value)
    {
        _value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
        Refresh();
    }

    /// <summary>Shows the chosen option again, after options changed.</summary>
    public void Refresh()
    {
        var chosen = _value < _options.Count ? _options[_value] : null;
        if (Caption is not null)
            Caption.Text = chosen?.Text ?? "";
        if (CaptionImage is not null)
            CaptionImage.Sprite = chosen?.Sprite;
    }

    public void Open()
    {
        if (IsOpen || !IsActiveAndEnabled || !CanInteract || List is null || Row is null || _options.Count == 0)
            return;
        IsOpen = true;
        for (var i = 0; i < _options.Count; i++)
            _rows.Add(MakeRow(i));
        List.Active = true;
        Input.Focused = Object;
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        List!.Active = false;
        foreach (var row in _rows)
            row.Destroy();
        _rows.Clear();
        if (Input.Focused == Object)
            Input.Focused = null;
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    public virtual bool OnKey(Key key, KeyModifiers modifiers)
    {
        if (!IsOpen || key is not (Key.Up or Key.Down or Key.Enter or Key.Back))
            return false;
        if (key is Key.Up or Key.Down)
            Value += key == Key.Up ? -1 : 1;
        else
            Close();
        return true;
    }

    public virtual void OnText(string text) { }

    public virtual void OnFocus(bool focused)
    {
        if (!focused)
            Close();
    }

    protected internal override void Enabled()
    {
        base.Enabled();
        Refresh();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        Close();
    }

    private SceneObject MakeRow(int index)
    {
        var row = Template.Instantiate(Row!, Row!.Parent);
        row.Name = _options[index].Text;
        if (row.FindBelow<Label>(includeInactive: true) is { } label)
            label.Text = _options[index].Text;
        if (row.FindBelow<Button>(includeInactive: true) is { } button)
            button.Clicked += () =>
            {
                Close();
                Value = index;
            };
        row.Active = true;
        return row;
    }
}

namespace Engine;

public sealed record DropdownOption(string Text, Sprite? Sprite = null);

/// <summary>Shows one of several texts; a press opens the list of all.</summary>
public class Dropdown : Control, IPointerClickHandler, ISubmitHandler
{
    private readonly List<DropdownOption> _options = [];
    private int _value;

    /// <summary>Shows the chosen text.</summary>
    [Stored] public Label? Caption;

    /// <summary>The inactive row that every option of the open list is a copy of; its first label takes the text.</summary>
    [Stored] public SceneObject? Row;

    public IReadOnlyList<DropdownOption> Options => _options;

    /// <summary>The index of the chosen option.</summary>
    public int Value { get => _value; set => _value = value; }

    /// <summary>Told with every change, also one made by code.</summary>
    public Action<int>? ValueChanged { get; set; }

    public bool IsOpen { get; private set; }

    public void Add(string text) => Add(new DropdownOption(text));

    public void Add(DropdownOption option) => _options.Add(option);

    public void Remove(int index) => _options.RemoveAt(index);

    /// <summary>Removes all options; the index stays for those who fill it again.</summary>
    public void Clear() => _options.Clear();

    public void SetQuietly(int value) => _value = value;

    /// <summary>Shows the chosen option's text again, after options changed.</summary>
    public void Refresh() { }

    public void Open() { }

    public void Close() { }

    public virtual void OnPointerClick(PointerEvent pointer) { }

    public virtual void OnSubmit() { }
}

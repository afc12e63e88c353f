namespace Engine;

/// <summary>Keeps the label of its object in the player's language: it holds the term, the label gets the translation.</summary>
public class Localize : Component
{
    private static readonly HostLocal<Localize?> AtWork = new();

    [Stored] private string _term = "";
    [Stored] private string _form = "{0}";
    [Stored] private Dictionary<string, string> _parameters = [];
    private int _shownVersion = -1;

    /// <summary>The text that is under way to a label right now; it can still be changed.</summary>
    public static Localize? Current => AtWork.Value;

    /// <summary>A term without a translation is shown itself; an empty one leaves the label alone.</summary>
    public virtual string Term
    {
        get => _term;
        set
        {
            if (_term == value)
                return;
            _term = value;
            Refresh();
        }
    }

    /// <summary>What stands around the translation, which takes the place of {0}: a picture before it, for example.</summary>
    public string Form
    {
        get => _form;
        set
        {
            if (_form == value)
                return;
            _form = value;
            Refresh();
        }
    }

    /// <summary>What the label is about to get.</summary>
    public string Translation { get; set; } = "";

    /// <summary>May change the <see cref="Translation"/> before the label gets it.</summary>
    public Action<Localize>? Modify { get; set; }

    /// <summary>Puts a value where the text says {NAME}.</summary>
    public void SetParameter(string name, string value)
    {
        if (_parameters.TryGetValue(name, out var old) && old == value)
            return;
        _parameters[name] = value;
        Refresh();
    }

    /// <summary>Translates once more: what <see cref="Modify"/> puts in has changed.</summary>
    public void Refresh()
    {
        if (!IsEnabled || _term.Length == 0 || Object?.Get<Label>() is not { } label)
            return;
        _shownVersion = Texts.Library.Version;
        var outer = AtWork.Value;
        AtWork.Value = this;
        try
        {
            Translation = Texts.Find(_term) ?? _term;
            foreach (var (name, value) in _parameters)
                Translation = Translation.Replace($"{{{name}}}", value, StringComparison.Ordinal);
            Modify.Each(this);
            label.Text = _form.Replace("{0}", Translation, StringComparison.Ordinal);
        }
        finally
        {
            AtWork.Value = outer;
        }
    }

    protected internal override void Enabled()
    {
        Texts.Library.Shown.Add(this);
        if (_shownVersion != Texts.Library.Version)
            Refresh();
    }

    protected internal override void Disabled() => Texts.Library.Shown.Remove(this);
}

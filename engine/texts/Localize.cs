namespace Engine;

/// <summary>Keeps the label of its object in the current language: it holds the term, the label gets the translation.</summary>
public class Localize : Component
{
    [Stored] private string _term = "";

    public virtual string Term { get => _term; set => _term = value; }

    /// <summary>May change the translation before the label gets it.</summary>
    public Func<string, string>? Modify;
}

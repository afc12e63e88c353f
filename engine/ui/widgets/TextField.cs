namespace Engine;

/// <summary>Answers the character to put in for the one typed at a place of the text, or '\0' for none.</summary>
public delegate char CharacterCheck(string text, int index, char typed);

/// <summary>One line of text that the player can write.</summary>
public class TextField : Control, IPointerClickHandler, IDragHandler, IKeyHandler, ISubmitHandler
{
    [Stored] private string _text = "";

    [Stored] public Label? Label;

    /// <summary>Shown while the field is empty.</summary>
    [Stored] public Label? Placeholder;

    /// <summary>0 is as long as one likes.</summary>
    [Stored] public int MaxLength;

    public string Text { get => _text; set => _text = value; }

    public bool IsFocused { get; private set; }

    /// <summary>Where the next character goes.</summary>
    public int Caret { get; private set; }

    public CharacterCheck? Check { get; set; }

    /// <summary>Told with every change, also one made by code.</summary>
    public Action<string>? ValueChanged { get; set; }

    /// <summary>Told with Enter.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Told when the field loses the focus.</summary>
    public Action<string>? EditEnded { get; set; }

    public void SetQuietly(string text) => _text = text;

    public void Focus() { }

    public virtual void OnPointerClick(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) { }

    public virtual void OnKey(Key key, KeyModifiers modifiers) { }

    public virtual void OnText(string text) { }

    public virtual void OnFocus(bool focused) { }

    public virtual void OnSubmit() { }
}

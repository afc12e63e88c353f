using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Answers the character to put in for the one typed at a place of the text, or '\0' for none.</summary>
public delegate char CharacterCheck(string text, int index, char typed);

/// <summary>One line of text that the player can write, select, copy and paste.</summary>
public class TextField : Control, IDragHandler, IKeyHandler, ISubmitHandler
{
    private const float BlinkSeconds = 0.5f;

    [Stored] private string _text = "";
    [Stored] private Label? _label;

    /// <summary>Shown while the field is empty.</summary>
    [Stored] public Label? Placeholder;

    /// <summary>Stands where the next character goes, while the field has the focus. Its pivot is at its foot.</summary>
    [Stored] public Box? CaretMark;

    /// <summary>Lies behind the selected characters.</summary>
    [Stored] public Box? SelectionMark;

    /// <summary>0 is as long as one likes.</summary>
    [Stored] public int MaxLength;

    private int _selectionStart;
    private float _blink;

    /// <summary>Shows the text as it was typed, on one line.</summary>
    public Label? Label
    {
        get => _label;
        set
        {
            _label = value;
            if (value is null)
                return;
            value.IsRich = false;
            value.Wrap = false;
        }
    }

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            SetQuietly(value);
            ValueChanged.Each(_text);
        }
    }

    public bool IsFocused { get; private set; }

    /// <summary>Where the next character goes.</summary>
    public int Caret { get; private set; }

    public string SelectedText => _text[SelectionLeft..SelectionRight];

    public bool WantsText => true;

    public CharacterCheck? Check { get; set; }

    /// <summary>Told with every change, also one made by code.</summary>
    public Action<string>? ValueChanged { get; set; }

    /// <summary>Told with Enter.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Told when the field loses the focus.</summary>
    public Action<string>? EditEnded { get; set; }

    private int SelectionLeft => Math.Min(Caret, _selectionStart);

    private int SelectionRight => Math.Max(Caret, _selectionStart);

    /// <summary>Changes the text without telling anyone.</summary>
    public void SetQuietly(string text)
    {
        _text = text;
        Place(Math.Min(Caret, text.Length), keepSelection: false);
    }

    public void Focus()
    {
        if (IsActiveAndEnabled && CanInteract)
            Input.Focused = Object;
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Place(IndexUnder(pointer), keepSelection: false);
    }

    public virtual void OnDrag(PointerEvent pointer) => Place(IndexUnder(pointer), keepSelection: true);

    public virtual bool OnKey(Key key, KeyModifiers modifiers)
    {
        var selects = modifiers.HasFlag(KeyModifiers.Shift);
        var jumps = modifiers.HasFlag(KeyModifiers.Control);
        switch (key)
        {
            case Key.Left:
                Place(!selects && HasSelection ? SelectionLeft : jumps ? WordBefore() : Before(Caret), selects);
                return true;
            case Key.Right:
                Place(!selects && HasSelection ? SelectionRight : jumps ? WordAfter() : After(Caret), selects);
                return true;
            case Key.Home or Key.Up:
                Place(0, selects);
                return true;
            case Key.End or Key.Down:
                Place(_text.Length, selects);
                return true;
            case Key.Backspace:
                Remove(HasSelection ? SelectionLeft : jumps ? WordBefore() : Before(Caret), SelectionRight);
                return true;
            case Key.Delete:
                Remove(SelectionLeft, HasSelection ? SelectionRight : jumps ? WordAfter() : After(Caret));
                return true;
            case Key.Back:
                Input.Focused = null;
                return true;
            case Key.A or Key.C or Key.V or Key.X when jumps:
                UseClipboard(key);
                return true;
        }
        // Letters come again as text; the game must not take them for commands.
        return key is Key.Space or Key.A or Key.C or Key.V or Key.X or Key.Z or Key.Enter;
    }

    public virtual void OnText(string text)
    {
        if (!CanInteract)
            return;
        var before = _text;
        var (left, right) = (SelectionLeft, SelectionRight);
        var changed = _text.Remove(left, right - left);
        foreach (var typed in text)
        {
            if (char.IsControl(typed) || (MaxLength > 0 && changed.Length >= MaxLength))
                continue;
            var allowed = Check is null ? typed : Check(changed, left, typed);
            if (allowed != '\0')
                changed = changed.Insert(left++, allowed.ToString());
        }
        _text = changed;
        Place(left, keepSelection: false);
        if (changed != before)
            ValueChanged.Each(changed);
    }

    public virtual void OnFocus(bool focused)
    {
        IsFocused = focused;
        ShowCaret();
        if (!focused)
            EditEnded.Each(_text);
    }

    public virtual void OnSubmit()
    {
        Submitted.Each(_text);
        if (IsFocused)
            Input.Focused = null;
    }

    protected internal override void Enabled()
    {
        base.Enabled();
        Show();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        if (IsFocused)
            Input.Focused = null;
    }

    protected internal override void Update()
    {
        if (!IsFocused || CaretMark is null)
            return;
        _blink = (_blink + GameTime.UnscaledDelta) % (2 * BlinkSeconds);
        CaretMark.Object.Active = _blink < BlinkSeconds;
    }

    private bool HasSelection => Caret != _selectionStart;

    private void Place(int caret, bool keepSelection)
    {
        Caret = caret;
        if (!keepSelection)
            _selectionStart = caret;
        Show();
    }

    private void Remove(int from, int to)
    {
        if (from == to || !CanInteract)
            return;
        _text = _text.Remove(from, to - from);
        Place(from, keepSelection: false);
        ValueChanged.Each(_text);
    }

    private void UseClipboard(Key key)
    {
        var clipboard = GameHost.Current.Part<InputSystem>().Clipboard;
        if (key == Key.A)
        {
            _selectionStart = 0;
            Place(_text.Length, keepSelection: true);
        }
        else if (key == Key.V)
        {
            OnText(clipboard.Text);
        }
        else if (HasSelection)
        {
            clipboard.Text = SelectedText;
            if (key == Key.X)
                Remove(SelectionLeft, SelectionRight);
        }
    }

    /// <summary>What readers take for one character may be several in the text: an accent, a face.</summary>
    private int After(int index) => index >= _text.Length ? index : index + StringInfo.GetNextTextElementLength(_text, index);

    private int Before(int index)
    {
        var before = 0;
        for (var at = 0; at < index; at = After(at))
            before = at;
        return before;
    }

    private int WordBefore()
    {
        var at = Caret;
        while (at > 0 && char.IsWhiteSpace(_text[at - 1]))
            at--;
        while (at > 0 && !char.IsWhiteSpace(_text[at - 1]))
            at--;
        return at;
    }

    private int WordAfter()
    {
        var at = Caret;
        while (at < _text.Length && !char.IsWhiteSpace(_text[at]))
            at++;
        while (at < _text.Length && char.IsWhiteSpace(_text[at]))
            at++;
        return at;
    }

    private int IndexUnder(PointerEvent pointer) => _label?.IndexAt(pointer.PositionIn(_label.Object)) ?? _text.Length;

    private void Show()
    {
        if (_label is not null)
            _label.Text = _text;
        if (Placeholder is not null)
            Placeholder.Object.Active = _text.Length == 0;
        ShowCaret();
    }

    private void ShowCaret()
    {
        _blink = 0;
        if (CaretMark is not null)
            CaretMark.Object.Active = IsFocused;
        if (SelectionMark is not null)
            SelectionMark.Object.Active = IsFocused && HasSelection;
        if (!IsFocused || _label is null)
            return;
        if (CaretMark is not null)
            CaretMark.Object.Position = _label.Object.LocalToWorld(_label.CaretAt(Caret));
        if (SelectionMark is null || !HasSelection)
            return;
        var (left, right) = (_label.CaretAt(SelectionLeft), _label.CaretAt(SelectionRight));
        SelectionMark.Object.Position = _label.Object.LocalToWorld(left + (right - left) * SelectionMark.Pivot);
        SelectionMark.Width = right.X - left.X;
    }
}

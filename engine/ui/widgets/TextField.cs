using System.Numerics;

namespace Engine;

/// <summary>Answers the character to put in for the one typed at a place of the text, or '\0' for none.</summary>
public delegate char CharacterCheck(string text, int index, char typed);

/// <summary>Text that the player can write, select, copy and paste.</summary>
public class TextField : Control, IDragHandler, IKeyHandler, ISubmitHandler
{
    private const float BlinkSeconds = 0.5f;

    [Stored] private string _text = "";
    [Stored] private Label? _label;
    [Stored] private bool _isMultiline;

    /// <summary>Shown while the field is empty.</summary>
    [Stored] public Label? Placeholder;

    /// <summary>Stands where the next character goes, while the field has the focus; it gets the height of the line.</summary>
    [Stored] public Box? CaretMark;

    [Stored] public SelectionMark? SelectionMark;

    /// <summary>0 is as long as one likes.</summary>
    [Stored] public int MaxLength;

    /// <summary>Escape leaves the field, and is not used up by that: the only field of a dialog closes with it.</summary>
    [Stored] public bool SharesBack;

    private int _selectionStart;
    private float _blink;
    private Vector2 _shift;

    /// <summary>Shows the text as it was typed. What does not fit its box moves along with the caret, so a mask belongs around it.</summary>
    public Label? Label
    {
        get => _label;
        set
        {
            _label = value;
            PrepareLabel();
        }
    }

    /// <summary>Whether the text may have several lines: Enter begins a new one then.</summary>
    public bool IsMultiline
    {
        get => _isMultiline;
        set
        {
            _isMultiline = value;
            PrepareLabel();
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

    private bool HasSelection => Caret != _selectionStart;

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
                Place(!selects && HasSelection ? SelectionLeft : jumps ? TextSteps.WordBefore(_text, Caret) : TextSteps.Before(_text, Caret), selects);
                return true;
            case Key.Right:
                Place(!selects && HasSelection ? SelectionRight : jumps ? TextSteps.WordAfter(_text, Caret) : TextSteps.After(_text, Caret), selects);
                return true;
            case Key.Home or Key.End:
                Place(IndexBeside(new Vector2(key == Key.Home ? float.MinValue : float.MaxValue, 0)), selects);
                return true;
            case Key.Up or Key.Down:
                Place(IndexBeside(new Vector2(0, key == Key.Up ? 1 : -1)), selects);
                return true;
            case Key.Backspace:
                Remove(HasSelection ? SelectionLeft : jumps ? TextSteps.WordBefore(_text, Caret) : TextSteps.Before(_text, Caret), SelectionRight);
                return true;
            case Key.Delete:
                Remove(SelectionLeft, HasSelection ? SelectionRight : jumps ? TextSteps.WordAfter(_text, Caret) : TextSteps.After(_text, Caret));
                return true;
            case Key.Back:
                Input.Focused = null;
                return !SharesBack;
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
        var left = SelectionLeft;
        var changed = _text.Remove(left, SelectionRight - left);
        foreach (var typed in text.ReplaceLineEndings("\n"))
        {
            if (char.IsControl(typed) && !(typed == '\n' && _isMultiline))
                continue;
            // A character of two halves needs room for both.
            if (MaxLength > 0 && changed.Length + (char.IsHighSurrogate(typed) ? 1 : 0) >= MaxLength)
                break;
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
        ShowMarks();
        if (!focused)
            EditEnded.Each(_text);
    }

    public virtual void OnSubmit()
    {
        if (_isMultiline)
        {
            OnText("\n");
            return;
        }
        // Whoever hears of it may want more to be typed.
        if (IsFocused)
            Input.Focused = null;
        Submitted.Each(_text);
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

    private void PrepareLabel()
    {
        if (_label is null)
            return;
        _label.IsRich = false;
        _label.Wrap = _isMultiline;
        _label.Shrinks = false;
    }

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

    private int IndexUnder(PointerEvent pointer) => _label?.IndexAt(pointer.PositionIn(_label.Object)) ?? _text.Length;

    /// <summary>The character at a distance from the caret: lines up or down, any length to the sides.</summary>
    private int IndexBeside(Vector2 way)
    {
        if (_label is null)
            return way.X + way.Y < 0 ? 0 : _text.Length;
        var caret = _label.CaretAt(Caret);
        return _label.IndexAt(new Vector2(caret.X + way.X, caret.Y + caret.Height * (0.5f + way.Y)));
    }

    private void Show()
    {
        if (_label is not null)
            _label.Text = _text;
        if (Placeholder is not null)
            Placeholder.Object.Active = _text.Length == 0;
        ShowMarks();
    }

    private void ShowMarks()
    {
        _blink = 0;
        if (CaretMark is not null)
            CaretMark.Object.Active = IsFocused;
        if (SelectionMark is not null)
            SelectionMark.Object.Active = IsFocused && HasSelection;
        if (_label is null)
            return;
        if (!IsFocused)
        {
            Move(_label, Vector2.Zero);
            return;
        }
        var caret = _label.CaretAt(Caret);
        FollowCaret(_label, caret);
        SelectionMark?.Show(_label, SelectionLeft, SelectionRight);
        if (CaretMark is null)
            return;
        CaretMark.Height = caret.Height;
        CaretMark.Object.Position = _label.Object.LocalToWorld(new Vector2(caret.X, caret.Y + caret.Height * CaretMark.Pivot.Y));
    }

    /// <summary>Moves a text that is larger than its box so that the caret is seen.</summary>
    private void FollowCaret(Label label, in Rect caret)
    {
        var (box, first, last) = (label.Box.LocalRect, label.CaretAt(0), label.CaretAt(_text.Length));
        var right = box.Right - (CaretMark?.Width ?? 0);
        Move(label, new Vector2(
            _isMultiline ? 0 : Nearest(_shift.X, right - last.X, box.Left - first.X, box.Left - caret.X, right - caret.X),
            Nearest(_shift.Y, box.Top - first.Top, box.Bottom - last.Bottom, box.Bottom - caret.Bottom, box.Top - caret.Top)));

        // A text that fits stays where it is. A longer one leaves no empty room at its ends, and moves no more than the caret needs.
        static float Nearest(float shift, float from, float to, float least, float most) =>
            from >= to ? 0 : Math.Clamp(Math.Clamp(shift, from, to), least, MathF.Max(least, most));
    }

    private void Move(Label label, Vector2 shift)
    {
        if (_shift == shift)
            return;
        label.Box.AnchoredPosition += shift - _shift;
        _shift = shift;
    }
}

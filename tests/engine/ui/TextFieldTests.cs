/*
 * Checks a text field with its label, caret, selection and placeholder: focus, typing, filtering,
 * selection, clipboard and scrolling of long text. The constructor lays the field at 100 to 400
 * across and 100 to 160 up, and collects each reported value in a list. Text reaches the field
 * only while it has focus, so the tests tap at (200, 130) before they type. Keys and text go
 * through the helpers of the base class, one frame for each event.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class TextFieldTests : ScreenTest
{
    private readonly TextField _field;
    private readonly Label _label;
    private readonly List<string> _heard = [];

    public TextFieldTests()
    {
        var place = Add("name", 100, 100, 300, 60);
        (_field, _label) = Host.Run(() =>
        {
            var field = place.Add<TextField>();
            var label = new SceneObject("text", place).Add<Label>();
            label.Align = TextAlign.Left;
            label.Box.Fill();
            field.Label = label;
            field.CaretMark = new SceneObject("caret", place).Add<Box>();
            field.SelectionMark = new SceneObject("selection", place).Add<SelectionMark>();
            field.Placeholder = new SceneObject("hint", place).Add<Label>();
            return (field, label);
        });
        _field.ValueChanged += _heard.Add;
    }

    [Fact]
    public void Typing_goes_where_it_was_touched_and_ends_with_enter()
    {
        // Nothing has the focus yet, so this text goes nowhere and the placeholder stays.
        Type("lost");
        Assert.True(_field.Placeholder!.Object.Active);
        Tap(200, 130);
        Type("Mara");
        Hit(Key.Home);
        Type("<b>");
        // A piece of text is reported once as a whole, not letter by letter, and the value is
        // always the full text.
        Assert.Equal(["Mara", "<b>Mara"], _heard);
        Assert.Equal("<b>Mara", _label.Text);
        Assert.False(_field.Placeholder!.Object.Active);
        _field.Submitted += text => _heard.Add("sent " + text);
        Hit(Key.Enter);
        // Enter has ended the focus; had this text been taken, the last entry heard would be
        // another one.
        Type("lost");
        Assert.Equal("sent <b>Mara", _heard[^1]);
        Assert.False(_field.CaretMark!.Object.Active);
    }

    [Fact]
    public void Characters_are_checked_and_counted()
    {
        _field.MaxLength = 4;
        // The third argument is the typed character, and the result is what goes in: an o becomes
        // 0, and the zero character means that nothing does.
        _field.Check = (_, _, typed) => char.IsAsciiDigit(typed) ? typed : typed == 'o' ? '0' : '\0';
        Tap(200, 130);
        // 1, o, 2 and 3 fill the four places as 1023. Tab, dash and line break are refused on the
        // way, and 4 and 5 come too late.
        Type("1o\t-2\n345");
        Assert.Equal("1023", _field.Text);
        _field.Check = null;
        Hit(Key.Backspace);
        // This character takes two chars in UTF-16, but only one place is free. It must be left
        // out whole, since half of it would be broken text.
        Type("\U0001F409");
        Assert.Equal("102", _field.Text);
    }

    [Fact]
    public void Selections_are_replaced_copied_cut_and_pasted()
    {
        Tap(200, 130);
        Type("one two  three");
        // With both modifiers the caret goes back by a word and selects it.
        Hit(Key.Left, KeyModifiers.Control | KeyModifiers.Shift);
        Assert.Equal("three", _field.SelectedText);
        Hit(Key.X, KeyModifiers.Control);
        Hit(Key.Home);
        Hit(Key.V, KeyModifiers.Control);
        Assert.Equal("threeone two  ", _field.Text);
        Hit(Key.A, KeyModifiers.Control);
        Type("x");
        Assert.Equal("x", _field.Text);
        // Typing over a selection is no cut, so the clipboard still holds the earlier word.
        Assert.Equal("three", Host.Part<InputSystem>().Clipboard.Text);
        Host.Run(() => _field.Text = "drag over me");
        Drag(new Vector2(102, 130), new Vector2(390, 130));
        Assert.Equal("drag over me", _field.SelectedText);
        Assert.True(_field.SelectionMark!.Object.Active);
    }

    [Fact]
    public void An_accent_goes_with_its_letter()
    {
        Tap(200, 130);
        // The accent is a char of its own that combines with the e, so the text has three chars
        // but two letters.
        Type("ae\u0301");
        Hit(Key.Left);
        Type("-");
        Assert.Equal("a-e\u0301", _field.Text);
        // The caret stands before the e, and one press removes both of its chars.
        Hit(Key.Delete);
        Assert.Equal("a-", _field.Text);
    }

    [Fact]
    public void A_long_text_moves_with_its_caret_and_shows_its_beginning_afterwards()
    {
        Tap(200, 130);
        Type(new string('m', 60));
        AssertCaretIsInside();
        // The text is wider than the field's 300, so the label moves left to keep the caret at its
        // end in sight.
        Assert.True(_label.Box.AnchoredPosition.X < -300);
        for (var i = 0; i < 30; i++)
            Hit(Key.Left);
        AssertCaretIsInside();
        Hit(Key.Home);
        AssertCaretIsInside();
        Assert.Equal(0, _label.Box.AnchoredPosition.X);
        Hit(Key.End);
        // The caret was at the end; when the focus goes, the text is shown from its beginning all
        // the same.
        Hit(Key.Back);
        Assert.False(_field.IsFocused);
        Assert.Equal(0, _label.Box.AnchoredPosition.X);

        void AssertCaretIsInside()
        {
            var caret = Host.Run(() => _field.CaretMark!.Object.Position.X);
            Assert.InRange(caret, 100, 400);
        }
    }

    [Fact]
    public void Enter_begins_a_new_line_where_several_are_allowed()
    {
        Host.Run(() =>
        {
            _field.IsMultiline = true;
            _label.VerticalAlign = TextVerticalAlign.Top;
        });
        Tap(200, 130);
        Type("first line");
        Hit(Key.Enter);
        // Carriage return and line feed come in as a single line break.
        Type("second\r\nthird");
        Assert.Equal("first line\nsecond\nthird", _field.Text);
        // The third line does not fit into a height of 60, so the label moves up to show the
        // caret.
        Assert.True(_label.Box.AnchoredPosition.Y > 20);
        Hit(Key.Up);
        // Home and End go to the ends of the caret's line, not of the whole text, as the star and
        // the exclamation mark show.
        Hit(Key.Home);
        Type("*");
        Hit(Key.Up);
        Hit(Key.End);
        Type("!");
        Assert.Equal("first line!\n*second\nthird", _field.Text);
    }

    [Fact]
    public void A_field_that_is_switched_off_takes_neither_focus_nor_text()
    {
        _field.ControlInteractable = false;
        Tap(200, 130);
        Assert.False(_field.IsFocused);
        _field.ControlInteractable = true;
        Tap(200, 130);
        // Switching the object off takes away a focus it already has, so the x is not heard.
        Host.Run(() => _field.Object.Active = false);
        Assert.False(_field.IsFocused);
        Type("x");
        Assert.Empty(_heard);
    }
}

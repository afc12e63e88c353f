using System.Numerics;

namespace Tests.EngineLayer;

public sealed class LabelTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Label _label;

    public LabelTests()
    {
        var canvas = _stage.Canvas();
        _label = _stage.Host.Run(() =>
        {
            var label = new SceneObject("label", canvas.Object).Add<Label>();
            label.Box.At(Stage.Middle, Vector2.Zero, new Vector2(600, 200));
            label.Style = new TextStyle { Font = "Nunito-Black", Size = 100, LineHeight = 100, Color = Stage.Red, OutlineColor = Stage.Blue };
            return label;
        });
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_size_of_a_text_is_known_at_once_and_tags_take_no_room() => _stage.Host.Run(() =>
    {
        _label.Text = "Rooms";
        var one = _label.PreferredSize();
        _label.Text = "<color=#00FF00>Ro</color><i>oms</i>";
        Assert.Equal(one.Y, _label.PreferredSize().Y);
        Assert.Equal(one.X, _label.PreferredSize().X, 2f);
        _label.Text = "Rooms Rooms Rooms";
        Assert.Equal(300, _label.PreferredSize(one.X + 5).Y);
        Assert.Equal(100, _label.PreferredSize().Y);
        _label.Text = "a < b, <unknown> and </b> stay";
        var plain = _label.PreferredSize();
        _label.IsRich = false;
        Assert.Equal(plain, _label.PreferredSize());
    });

    [Theory]
    [InlineData(TextAlign.Left, 3)]
    [InlineData(TextAlign.Center, 2)]
    public void Centred_lines_share_the_words_evenly(TextAlign align, int wordsInTheFirstLine) => _stage.Host.Run(() =>
    {
        _label.Text = "up up up";
        _label.Box.Size = _label.PreferredSize() + new Vector2(5, 100);
        (_label.Text, _label.Align) = ("up up up up", align);
        Assert.Equal(wordsInTheFirstLine, Enumerable.Range(0, 4).Count(word => _label.CaretAt(3 * word + 1).Y == _label.CaretAt(0).Y));
    });

    /// <summary>Whoever chooses a name must not colour, break or overrun the lines of others.</summary>
    [Theory]
    [InlineData("AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA")]
    [InlineData("Anna\nand Bert")]
    [InlineData("<size=900%>Anna</size><br>")]
    [InlineData("👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩👩")]
    public void One_line_ends_where_its_box_does(string text) => _stage.Host.Run(() =>
    {
        (_label.IsOneLine, _label.Text) = (true, text);
        for (var width = 300; width < 900; width += 200)
        {
            _label.Box.Size = new Vector2(width, 100);
            Assert.False(_label.Overflows);
            Assert.Equal(_label.CaretAt(0).Y, _label.CaretAt(text.Length).Y);
        }
        _label.Box.Size = new Vector2(6000, 100);
        Assert.Equal(100, _label.FittedSize);
    });

    /// <summary>Other scripts come from the system's fonts; which there are is not for a test to know.</summary>
    [Fact]
    public void Letters_that_no_font_has_leave_no_boxes() => _stage.Host.Run(() =>
    {
        _label.Text = "Mara\nQuill";
        var name = _label.PreferredSize();
        _label.Text = "Ma\U0010FFFDra\nQuill\U0010FFFD\U0010FFFD";
        Assert.Equal(name.X, _label.PreferredSize().X, 2f);
        Assert.Equal(name.Y, _label.PreferredSize().Y);
        _label.Text = "\U0010FFFD";
        Assert.Equal(0, _label.PreferredSize().X);
    });

    [Fact]
    public void Capitals_spell_out_the_sharp_s() => _stage.Host.Run(() =>
    {
        (_label.Style, _label.Text) = (_label.Style with { UpperCase = true }, "GROSSE");
        var spelt = _label.PreferredSize();
        _label.Text = "Große";
        Assert.Equal(spelt, _label.PreferredSize());
    });

    [Fact]
    public void Letters_stay_what_they_are_when_memory_is_tidied_up() => _stage.Host.Run(() =>
    {
        _label.Text = "Tower";
        var width = _label.PreferredSize().X;
        for (var i = 0; i < 200; i++)
            GC.KeepAlive(new byte[80_000]);
        GC.Collect(2, GCCollectionMode.Forced, blocking: true, compacting: true);
        _label.Text = "Tower ";
        _label.Text = "Tower";
        Assert.Equal(width, _label.PreferredSize().X);
    });

    [Theory]
    [InlineData("Nunito-Black")]
    [InlineData("Nunito-Bold")]
    public void Figures_are_of_one_width(string font) => _stage.Host.Run(() =>
    {
        _label.Style = _label.Style with { Font = font };
        var widths = Enumerable.Range(0, 10).Select(digit =>
        {
            _label.Text = new string((char)('0' + digit), 5);
            return _label.PreferredSize().X;
        });
        Assert.Single(widths.Distinct());
    });

    [Fact]
    public void Colours_outline_and_inline_pictures_are_drawn()
    {
        // A wide bar of a letter in the middle, its outline above it, its drop below it.
        _stage.Host.Run(() =>
        {
            _label.Style = _label.Style with { Outline = 20, Drop = 30 };
            _label.Text = "—";
        });
        var red = Column().Count(c => c is { R: > 0.8f, B: < 0.2f });
        var blue = Column().Count(c => c is { B: > 0.8f, R: < 0.2f });
        Assert.InRange(red, 8, 20);
        Assert.InRange(blue, 45, 53);

        _stage.Host.Run(() =>
        {
            GameHost.Current.Part<Fonts>().FindSprite = name => name == "coin" ? Stage.TwoHalves(Stage.Green, Stage.Green) : null;
            _label.Text = "<sprite=coin>";
        });
        Stage.AssertLike(Stage.Green, _stage.LookAtMiddle());
        _stage.Host.Run(() => _label.Text = "<color=#FFFFFF>—</color>");
        Assert.Contains(Color.White, Column());
    }

    [Fact]
    public void A_text_that_does_not_fit_gets_smaller_and_then_wraps() => _stage.Host.Run(() =>
    {
        _label.Text = "Eviction";
        var width = _label.PreferredSize().X;
        var full = Width();
        _label.Box.Size = new Vector2(width * 0.9f, 100);
        Assert.Equal(full * 0.9f, Width(), full * 0.03f);
        // A word cannot be broken: it gets even smaller.
        _label.Box.Size = new Vector2(width * 0.65f, 100);
        Assert.Equal(full * 0.65f, Width(), full * 0.03f);
        // Two words that would have to be much smaller side by side stand below each other instead.
        _label.Text = "Eviction Eviction";
        _label.Box.Size = new Vector2(width, 200);
        Assert.Equal(full, Width(), 1f);
        Assert.True(_label.CaretAt(9).Y < _label.CaretAt(0).Y);

        float Width() => _label.CaretAt(8).X - _label.CaretAt(0).X;
    });

    [Fact]
    public void A_running_counter_is_drawn_anew_with_every_figure_and_costs_no_memory()
    {
        var (target, count) = (new MemoryTarget(54, 96), 1000);
        _stage.Host.Run(() =>
        {
            _stage.Host.Part<Renderer>().Target = target;
            Screen.Info.Resize(new Vector2(54, 96));
            _label.Style = _label.Style with { Outline = 20 };
            _stage.Host.During(FrameStage.Update, () => _label.Write($"{count++} / <color=#00FF00>2000</color>"));
        });

        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 20; i++)
                _stage.Host.Step(0.02);
        }));
        Assert.Equal(100, target.Presented);
    }

    [Fact]
    public void What_was_written_is_the_text_until_another_one_is_set() => _stage.Host.Run(() =>
    {
        _label.Text = "7";
        var narrow = _label.PreferredSize();
        _label.Write("100 / 100");
        _label.Write("7");
        Assert.Equal(narrow, _label.PreferredSize());
        Assert.Equal("7", Template.Instantiate(_label, _label.Object.Parent).Text);
        _label.Write("8");
        Assert.Equal("8", _label.Text);
        _label.Write("9");
        _label.Text = "8";
        Assert.Equal("8", _label.Text);
    });

    [Fact]
    public void A_fading_letter_does_not_show_the_outline_behind_it()
    {
        _stage.Host.Run(() =>
        {
            _label.Style = _label.Style with { Outline = 20, Size = 400 };
            _label.Box.Size = new Vector2(1000, 600);
            _label.Text = "—";
            _label.Alpha = 0.5f;
        });
        var seen = Column().Where(c => c.R > 0.1f);
        Assert.Contains(seen, c => c is { R: > 0.45f and < 0.55f, B: < 0.02f });
        Assert.DoesNotContain(seen, c => c is { R: > 0.48f, B: > 0.1f });
    }

    /// <summary>The colours along the middle of the text, from below.</summary>
    private Color[] Column() => _stage.Look([.. Enumerable.Range(-200, 400).Select(y => new Vector2(540, 960 + y))]);
}

/*
 * Checks how terms become the texts a player reads, and how times and dates are written and
 * parsed. The constructor fills the library of a fresh UiStage with a few terms in two languages,
 * and the tests look them up directly or through a label. Tests that need the library, the log or
 * the language run inside the host of the stage.
 */
using System.Globalization;
using Marrowby.Common;
using Vessick.Common;

namespace Tests.Ui;

public sealed class TextTests : IDisposable
{
    private readonly UiStage _stage = new();

    public TextTests() => _stage.Run(() =>
    {
        var texts = Texts.Library;
        texts.Add("en", "Battle/Skill/rally", "Rally!");
        texts.Add("de", "Battle/Skill/rally", "Auf geht's!");
        texts.Add("en", "Goal/collect", "Collect {amount} from {NAME}", "mara");
        // The braces are part of this term's name, so it can be found only if a term without
        // values is left unformatted.
        texts.Add("en", "Plain/{0}", "braces");
    });

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_missing_translation_gives_the_finished_term_or_the_fallback() => _stage.Run(() =>
    {
        Assert.Equal("Rally!", QvTranslation.SkillIdToName("rally"));
        // A named lookup falls back to the bare id, while Get falls back to the whole finished
        // term, "Battle/Skill/sweep".
        Assert.Equal("sweep", QvTranslation.SkillIdToName("sweep"));
        Assert.Equal("99", QvTranslation.BattleOffenseTagToName(99));
        Assert.Equal("Battle/Skill/sweep", QvTranslation.Get("Battle/Skill/{0}", ["sweep"]));
        Assert.Equal("braces", QvTranslation.Get("Plain/{0}"));
        Assert.True(QvTranslation.CheckMakeTerm("Battle/{0}/{1}", out var term, "Skill", "rally"));
        Assert.Equal("Battle/Skill/rally", term);
        Assert.Contains("Rally!", QvTranslation.GetTranslationList("Battle/Skill"));
        Assert.Equal("mara", Texts.Library.About("Goal/collect"));
    });

    [Fact]
    public void A_label_follows_its_term_its_values_and_the_language()
    {
        var (localize, label) = _stage.Host.Run(() =>
        {
            var place = new SceneObject("text", _stage.Canvas.Object);
            return (place.Add<Localize>(), place.Add<Label>());
        });
        _stage.Run(() =>
        {
            // The term has two gaps, filled in two ways: the handler replaces "amount" and the
            // parameter supplies "NAME".
            localize.Modify += static _ => QvTranslation.ReplaceKeyword("amount", "5");
            localize.SetParameter("NAME", "Pim");
            Assert.True(QvTranslation.SetTermOnLocalizeComponent(localize, "Goal/{0}", "collect"));
            // An unknown term is refused, and the label keeps the text of the term before it, as
            // the next check shows.
            Assert.False(QvTranslation.SetTermOnLocalizeComponent(localize, "Goal/{0}", "nothing"));
            Assert.Equal("Collect 5 from Pim", label.Text);

            localize.Term = "Battle/Skill/rally";
            Texts.Library.Language = "de";
            Assert.Equal("Auf geht's!", label.Text);
            // What the player reads follows the language from now on, in this frame and in later ones.
            Assert.Equal("1,5", $"{1.5}");
        });
        Assert.Equal("1,5", _stage.Host.Run(() => 1.5.ToString(CultureInfo.CurrentCulture)));
    }

    [Theory]
    [InlineData("9.05:00:00", "1w 2d")]
    [InlineData("8.00:00:00", "1w 1d")]
    [InlineData("7.23:00:00", "7d 23h")]
    [InlineData("1.00:00:00", "1d 0h")]
    [InlineData("01:05:09", "1h 5m")]
    [InlineData("00:01:00", "1m 0s")]
    [InlineData("00:00:59", "59s")]
    [InlineData("-00:01:05", "-5s")]
    public void A_countdown_names_its_two_largest_parts(string time, string text) =>
        Assert.Equal(text, Utils.TimeFormat.TimerOutput(TimeSpan.Parse(time, CultureInfo.InvariantCulture)));

    [Theory]
    [InlineData(20, "0.1s")]
    [InlineData(2667, "2.7s")]
    [InlineData(4000, "4s")]
    [InlineData(15900, "15s")]
    public void A_round_never_takes_no_time_and_a_short_one_has_a_decimal(long milliseconds, string text)
    {
        // The decimal sign follows the current culture, so it is fixed here to get a point on any
        // machine.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal(text, Utils.TimeFormat.Round(milliseconds));
    }

    [Fact]
    public void Dates_are_read_and_compared() => _stage.Run(() =>
    {
        var date = Utils.DateTimeHelpers.GetParsedDateTime("2024/02/29 07:05");
        Assert.Equal(new DateTime(2024, 2, 29, 7, 5, 0), date);
        Assert.Null(Utils.DateTimeHelpers.GetParsedDateTime(" "));
        // A blank text is no error and logs nothing; a date that does not exist gives null as
        // well, but with one entry.
        Assert.Empty(_stage.Log);
        Assert.Null(Utils.DateTimeHelpers.GetParsedDateTime("2024/02/30 10:00"));
        Assert.Contains("Error parsing dateTime string 2024/02/30 10:00", Assert.Single(_stage.Log), StringComparison.Ordinal);

        var (from, to) = (date!.Value, date.Value.AddHours(2));
        // Halfway through the two hours gives 0.5, and a day past the end is still 1. An end
        // before the start throws.
        Assert.Equal([0, 0.5, 1, 1], new[] { from, from.AddHours(1), to, to.AddDays(1) }.Select(now => Utils.DateTimeHelpers.GetNormalizedProgress(now, from, to)));
        Assert.Throws<ArgumentException>(() => Utils.DateTimeHelpers.GetNormalizedProgress(from, to, from));
    });
}

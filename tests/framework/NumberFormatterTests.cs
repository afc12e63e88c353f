/*
 * Pins how amounts become short texts with a suffix and how such texts are read back. FormatDouble
 * rounds up unless roundDown is set, and Parse reverses it as far as the kept decimals allow.
 * Parse throws a NumberFormatterException with a reason where TryParse returns false. The last
 * test covers the small formatters for ranks and prices.
 */
using System.Globalization;
using Plovent.Tools.Common;
using Vessick.Common;
using Vessick.Common.Utils;

namespace Tests.Framework;

public class NumberFormatterTests
{
    /// <summary>
    /// Runs before each test case, so the expected decimal points and commas do not depend on the
    /// machine's language.
    /// </summary>
    public NumberFormatterTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    /// <summary>
    /// Down means towards minus infinity and up towards plus infinity: -5.5 gives -6 and -5. Up to
    /// two decimals are kept and trailing zeros dropped, so 1234 is 1.234K and becomes 1.23K or
    /// 1.24K. Negative amounts get no suffix. From 1e15 on the suffix is a pair of letters that
    /// advances every three powers: 1.5e33 is six steps past aa, hence ag.
    /// </summary>
    [Theory]
    [InlineData(0, "0", "0")]
    [InlineData(999, "999", "999")]
    [InlineData(999.2, "999", "1K")]
    [InlineData(999.5, "999", "1K")]
    [InlineData(1000, "1K", "1K")]
    [InlineData(1001, "1K", "1.01K")]
    [InlineData(1230, "1.23K", "1.23K")]
    [InlineData(1234, "1.23K", "1.24K")]
    [InlineData(9999, "9.99K", "10K")]
    [InlineData(10030, "10.03K", "10.03K")]
    [InlineData(999999, "999.99K", "1000K")]
    [InlineData(1e6, "1M", "1M")]
    [InlineData(1234567, "1.23M", "1.24M")]
    [InlineData(12345678, "12.34M", "12.35M")]
    [InlineData(999_999_999_999_999, "999.99T", "1aa")]
    [InlineData(1e15, "1aa", "1aa")]
    [InlineData(1.5e33, "1.5ag", "1.5ag")]
    [InlineData(1e300, "1dr", "1dr")]
    [InlineData(-5.5, "-6", "-5")]
    [InlineData(-0.3, "-1", "0")]
    [InlineData(-1234567, "-1234567", "-1234567")]
    public void Amounts_are_short_and_rounded_one_way(double amount, string down, string up)
    {
        Assert.Equal(down, NumberFormatter.FormatDouble(amount, roundDown: true));
        Assert.Equal(up, NumberFormatter.FormatDouble(amount));
    }

    [Fact]
    public void Every_power_of_a_thousand_has_its_own_suffix()
    {
        var suffixes = new HashSet<string>();
        for (var power = 3; power <= 306; power += 3)
        {
            // Parsing the text gives the double nearest to the power of ten, without the error
            // that repeated multiplication could add.
            var amount = double.Parse($"1e{power}", CultureInfo.InvariantCulture);
            var text = NumberFormatter.FormatDouble(amount, roundDown: true);
            // An exact power has nothing to round, so both directions must agree.
            Assert.Equal(text, NumberFormatter.FormatDouble(amount));
            Assert.StartsWith("1", text);
            // The text is a 1 and at most two letters, and Add returns false if an earlier power
            // already used the same suffix.
            Assert.True(text.Length <= 3 && suffixes.Add(text), text);
            // Compares the ratio rather than the difference, since a fixed tolerance would mean
            // nothing across 300 orders of magnitude.
            Assert.Equal(1, NumberFormatter.Parse(text) / amount, 1e-9);
        }
        // The largest double is about 179.7e306, so it still falls under the last suffix of the
        // loop.
        Assert.EndsWith("dt", NumberFormatter.FormatDouble(double.MaxValue, roundDown: true));
    }

    [Fact]
    public void Decimals_can_be_fixed()
    {
        // A single count fixes the decimals: 1000 with 2 keeps its zeros. Two counts are a minimum
        // and a maximum, so 1.2345678 with 1 and 3 is rounded up to 1.235.
        Assert.Equal("1.23K", NumberFormatter.FormatDouble(1234.5678, 2, roundDown: true));
        Assert.Equal("1.00K", NumberFormatter.FormatDouble(1000, 2));
        Assert.Equal("1K", NumberFormatter.FormatDouble(1234.5678, 0, roundDown: true));
        Assert.Equal("1.235K", NumberFormatter.FormatDouble(1234.5678, 1, 3));
    }

    [Theory]
    [InlineData("1.5K", 1500)]
    [InlineData("2aa", 2e15)]
    [InlineData("12", 12)]
    [InlineData("-1,234.5", -1234.5)]
    public void Its_texts_can_be_read(string text, double expected) => Assert.Equal(expected, NumberFormatter.Parse(text));

    /// <summary>
    /// Case matters in a suffix: 1k is refused although 1K is written by the formatter.
    /// </summary>
    [Theory]
    [InlineData("1k", "suffix value is invalid")]
    [InlineData("1Kb", "suffix value is invalid")]
    [InlineData("abcK", "numeric value could not be parsed")]
    [InlineData("1.2.3K", "numeric value could not be parsed")]
    public void Other_texts_are_refused(string text, string reason)
    {
        var refusal = Assert.Throws<NumberFormatterException>(() => NumberFormatter.Parse(text));
        Assert.Equal($"Failed to parse string \"{text}\", {reason}", refusal.Message);
        Assert.False(NumberFormatter.TryParse(text, out _));
    }

    [Fact]
    public void What_is_no_number_cannot_be_written()
    {
        Assert.Throws<NumberFormatterException>(() => NumberFormatter.FormatDouble(double.NaN));
        Assert.Throws<NumberFormatterException>(() => NumberFormatter.FormatDouble(double.NegativeInfinity));
        // The second argument is the minimum and the third the maximum, so 3 and 1 contradict each
        // other.
        var refusal = Assert.Throws<NumberFormatterException>(() => NumberFormatter.FormatDouble(1, 3, 1));
        Assert.Equal("Failed to format double, maxDecimals 1 is lower than minDecimals 3", refusal.Message);
    }

    [Fact]
    public void Ranks_and_prices()
    {
        // Ranks count from zero, so 0 is shown as #1, and a negative rank stands for none.
        Assert.Equal(("#1", "#---"), (RankFormatter.FormatRank(0), RankFormatter.GetRankText(-1)));
        // An empty price stays empty instead of showing a lone currency symbol.
        Assert.Equal(("€2.99", ""), (CurrencyFormatter.GetCostStringWithCurrencySymbol("2.99", "€"), CurrencyFormatter.GetCostStringWithCurrencySymbol("", "€")));
    }
}

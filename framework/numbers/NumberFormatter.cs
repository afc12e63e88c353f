using System.Globalization;
using System.Text.RegularExpressions;

namespace Plovent.Tools.Common;

/// <summary>
/// Writes amounts of any size in a few characters: whole numbers below 1000, then a short number and a suffix for the
/// power of 1000. It rounds only the way it is told, so that a text never shows more, or never less, than there is.
/// </summary>
public static partial class NumberFormatter
{
    /// <summary>Characters enough for any amount, beside its decimals.</summary>
    public const int Room = 32;

    private const string Suffixes = "KMBT";
    private const double LogOfThousand = 6.907755278982137;

    public static string FormatDouble(double d, bool roundDown = false) => FormatDouble(d, 0, 2, roundDown);

    public static string FormatDouble(double d, int decimals, bool roundDown = false) => FormatDouble(d, decimals, decimals, roundDown);

    public static string FormatDouble(double d, int minDecimals, int maxDecimals, bool roundDown = false) =>
        Format(stackalloc char[Room + Math.Max(0, maxDecimals)], d, minDecimals, maxDecimals, roundDown).ToString();

    /// <summary>The same without making a string, for what is written often and mostly reads as before.</summary>
    public static ReadOnlySpan<char> Format(Span<char> room, double d, int minDecimals = 0, int maxDecimals = 2, bool roundDown = false)
    {
        if (!double.IsFinite(d))
            throw new NumberFormatterException(string.Format(NumberFormatterException.FORMAT_VALUE_INVALID_MESSAGE, d));
        if (maxDecimals < minDecimals)
            throw new NumberFormatterException(string.Format(NumberFormatterException.FORMAT_DECIMALS_INVALID_MESSAGE, maxDecimals, minDecimals));

        if (d < 1000)
        {
            // Adding 0 turns the -0 of a small shortfall into 0.
            d = Round(d, roundDown) + 0.0;
            if (d < 1000)
                return room[..Write(room, d, "G15")];
        }

        d = GetDoubleWithErrorCorrection(d, roundDown);
        var exponent = (int)Math.Floor(Math.Log(d) / LogOfThousand);
        var mantissa = MantissaFor(exponent);
        // The logarithm of a number a hair below a power is that of the power.
        if (mantissa < 1)
            mantissa = MantissaFor(--exponent);
        var length = WriteMantissa(room, mantissa, minDecimals, maxDecimals);
        return room[..(length + WriteSuffix(room[length..], exponent))];

        double MantissaFor(int power)
        {
            var shift = Math.Pow(10, maxDecimals);
            return Round(GetDoubleWithErrorCorrection(d / Math.Pow(1000, power) * shift, roundDown), roundDown) / shift;
        }
    }

    /// <summary>Reads what the formatter writes; throws a <see cref="NumberFormatterException"/> for anything else.</summary>
    public static double Parse(string s)
    {
        var match = NumberWithSuffix().Match(s);
        var number = match.Success ? match.Groups[1].ValueSpan : s;
        if (!double.TryParse(number, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out var value))
            throw new NumberFormatterException(string.Format(NumberFormatterException.PARSE_NUMERIC_VALUE_INVALID_MESSAGE, s));
        if (!match.Success)
            return value;

        var exponent = match.Groups[2].Value switch
        {
            [var letter] when Suffixes.Contains(letter) => Suffixes.IndexOf(letter) + 1,
            [>= 'a' and <= 'z' and var first, >= 'a' and <= 'z' and var second] => 5 + 26 * (first - 'a') + (second - 'a'),
            _ => throw new NumberFormatterException(string.Format(NumberFormatterException.PARSE_SUFFIX_VALUE_INVALID_MESSAGE, s)),
        };
        return value * Math.Pow(1000, exponent);
    }

    public static bool TryParse(string s, out double d)
    {
        try
        {
            d = Parse(s);
            return true;
        }
        catch (NumberFormatterException)
        {
            d = 0;
            return false;
        }
    }

    private static double Round(double d, bool down) => down ? Math.Floor(d) : Math.Ceiling(d);

    private static int Write(Span<char> room, double d, ReadOnlySpan<char> format) =>
        d.TryFormat(room, out var length, format) ? length : throw new ArgumentException("There is too little room for the amount.", nameof(room));

    private static int WriteMantissa(Span<char> room, double mantissa, int minDecimals, int maxDecimals)
    {
        Span<char> format = stackalloc char[2 + maxDecimals];
        format.Fill('#');
        format[..(2 + minDecimals)].Fill('0');
        format[1] = '.';
        return Write(room, mantissa, format);
    }

    private static int WriteSuffix(Span<char> room, int exponent)
    {
        ReadOnlySpan<char> letters = [(char)('a' + (exponent - 5) / 26), (char)('a' + (exponent - 5) % 26)];
        var suffix = exponent switch { 0 => "", <= 4 => Suffixes.AsSpan(exponent - 1, 1), _ => letters };
        suffix.CopyTo(room);
        return suffix.Length;
    }

    /// <summary>Moves a number that lies a hair beside a whole one onto the side from which rounding arrives at it: 1.23 × 100 is 123.</summary>
    private static double GetDoubleWithErrorCorrection(double d, bool roundDown)
    {
        var hair = GetUnitOfLeastPrecision(d);
        if (roundDown)
            return Math.Ceiling(d) - d <= hair ? d + hair : d;
        return d - Math.Floor(d) <= hair ? d - hair : d;
    }

    private static double GetUnitOfLeastPrecision(double d) => d is double.MaxValue ? 0 : Math.BitIncrement(d) - d;

    [GeneratedRegex(@"^(-?[0-9,.]+)([a-zA-Z]+)$")]
    private static partial Regex NumberWithSuffix();
}

/// <summary>A number that cannot be written, or a text that is none.</summary>
public class NumberFormatterException(string message) : Exception(message)
{
    public const string FORMAT_VALUE_INVALID_MESSAGE = "Failed to format double, value {0} is invalid";
    public const string FORMAT_DECIMALS_INVALID_MESSAGE = "Failed to format double, maxDecimals {0} is lower than minDecimals {1}";
    public const string PARSE_NUMERIC_VALUE_INVALID_MESSAGE = "Failed to parse string \"{0}\", numeric value could not be parsed";
    public const string PARSE_SUFFIX_VALUE_INVALID_MESSAGE = "Failed to parse string \"{0}\", suffix value is invalid";
}

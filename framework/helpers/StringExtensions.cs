using System.Globalization;
using System.Text.RegularExpressions;

namespace Vessick.Common;

public static partial class StringExtensions
{
    public static bool ContainsAny(this string id, params IEnumerable<string> searches) =>
        searches.Any(search => id.Contains(search, StringComparison.Ordinal));

    /// <summary>Whether a text looks like an address; domains in any script count by their ASCII form.</summary>
    public static bool IsValidEmail(this string? email)
    {
        if (string.IsNullOrWhiteSpace(email))
            return false;
        try
        {
            var ascii = Domain().Replace(email, match => match.Groups[1].Value + new IdnMapping().GetAscii(match.Groups[2].Value));
            return Address().IsMatch(ascii);
        }
        catch (Exception exception) when (exception is RegexMatchTimeoutException or ArgumentException)
        {
            return false;
        }
    }

    [GeneratedRegex("(@)(.+)$", RegexOptions.None, 200)]
    private static partial Regex Domain();

    [GeneratedRegex(@"^[\w-\.]+@([\w-]+\.)+[\w-]{2,4}$", RegexOptions.IgnoreCase, 250)]
    private static partial Regex Address();
}

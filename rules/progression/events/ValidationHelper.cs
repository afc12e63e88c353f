using System.Text.RegularExpressions;

namespace Plovent.Framework;

/// <summary>Checks what designers fill in for live events.</summary>
public static partial class ValidationHelper
{
    public static Match MatchEventRegex(string input) => EventPrefix().Match(input);

    public static bool MustBeValidEventFormat(string input, ref string errorMessage)
    {
        if (MatchEventRegex(input).Success)
            return true;
        errorMessage = "Event prefix must follow this format: 'xx-XX'";
        return false;
    }

    /// <summary>Whether an id begins with the event prefix that another field holds. A field without a prefix asks for none.</summary>
    public static bool MustMatchEventIdPrefix(string input, string prefixField, ref string errorMessage)
    {
        if (input.StartsWith(MatchEventRegex(prefixField).Value, StringComparison.Ordinal))
            return true;
        errorMessage = $"Event prefixes must all match: '{prefixField}'";
        return false;
    }

    /// <summary>Whether nothing in a collection is missing, empty or of another class.</summary>
    public static bool ArrayContainsValidItems<T>(IReadOnlyCollection<T>? arrayOfObjects, bool allowEmpty = false)
    {
        if (arrayOfObjects is not { Count: > 0 })
            return allowEmpty;
        foreach (var item in arrayOfObjects)
        {
            if (!item.IsAlive() || item is "")
                return false;
            if (item.GetType() == typeof(T))
                continue;
            Log.Error($"Expected {typeof(T).FullName}, but actually was {item.GetType().FullName}");
            return false;
        }
        return true;
    }

    [GeneratedRegex(@"\w+[-][A-Z0-9]{2,}")]
    private static partial Regex EventPrefix();
}

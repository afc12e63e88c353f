using System.Globalization;

namespace Engine;

/// <summary>Finds where a cursor goes next in a text. What readers take for one character may be several in it: an accent, a face.</summary>
internal static class TextSteps
{
    public static int After(string text, int index) =>
        index >= text.Length ? index : index + StringInfo.GetNextTextElementLength(text, index);

    public static int Before(string text, int index)
    {
        var before = 0;
        for (var at = 0; at < index; at = After(text, at))
            before = at;
        return before;
    }

    public static int WordBefore(string text, int index)
    {
        while (index > 0 && char.IsWhiteSpace(text[index - 1]))
            index--;
        while (index > 0 && !char.IsWhiteSpace(text[index - 1]))
            index--;
        return index;
    }

    public static int WordAfter(string text, int index)
    {
        while (index < text.Length && !char.IsWhiteSpace(text[index]))
            index++;
        while (index < text.Length && char.IsWhiteSpace(text[index]))
            index++;
        return index;
    }
}

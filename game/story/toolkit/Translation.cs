/*
 * Holds a story's texts for one language and reads them from comma-separated text.
 * LoadTranslationData drops the old texts, has CSVReader split the new ones into rows, and keeps
 * each row of exactly two fields as key and text. The reader walks the text once, character by
 * character, switching between quoted and unquoted mode, and its local functions share the field,
 * row and mode being built.
 */
using System.Text;

namespace StorySequence;

/// <summary>A language of the story, by its code.</summary>
public sealed record StorySequenceLocale(string? Code)
{
    public override int GetHashCode() => Code?.GetHashCode(StringComparison.Ordinal) ?? 0;
}

/// <summary>The texts of a story in one language.</summary>
public interface IStorySequenceTranslation
{
    StorySequenceLocale? Locale { get; }
    void LoadTranslationData(StorySequenceLocale locale, string csvText);
    void UnloadAll();
    string GetText(string key);
}

/// <summary>Texts from a table of two columns: key and text.</summary>
public class StorySequenceTranslation : IStorySequenceTranslation
{
    private readonly Dictionary<string, string> _data = new(StringComparer.Ordinal);

    public StorySequenceLocale? Locale { get; private set; }

    public void LoadTranslationData(StorySequenceLocale locale, string csvText)
    {
        UnloadAll();
        Locale = locale;
        // Rows with another number of fields are logged and left out, and loading goes on. If a
        // key occurs twice, the later text wins.
        foreach (var row in CSVReader.ParseCSV(csvText))
        {
            if (row is [var key, var text])
                _data[key] = text;
            else
                Logs.Log(LogSeverity.Error, "Unexpected data found in localization CSV.", StorySequenceLogging.CSV);
        }
    }

    /// <summary>
    /// Locale keeps its value; only the texts go.
    /// </summary>
    public void UnloadAll() => _data.Clear();

    public bool HasKey(string key) => _data.ContainsKey(key);

    /// <summary>A key without a text stands for itself.</summary>
    public string GetText(string key) => _data.GetValueOrDefault(key, key);
}

/// <summary>Reads comma-separated values. Blank lines, and white space before any line but the first, leave no trace.</summary>
public static class CSVReader
{
    private const char Quote = '"';

    public enum ParsingMode { None, OutQuote, InQuote }

    public static List<List<string>> ParseCSV(string text)
    {
        List<List<string>> rows = [];
        List<string> row = [];
        var field = new StringBuilder();
        var mode = ParsingMode.OutQuote;
        var skipsWhiteSpace = false;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            // Begins after each finished row, which swallows the second half of a \r\n pair as
            // well as blank lines.
            if (skipsWhiteSpace && char.IsWhiteSpace(c))
                continue;
            skipsWhiteSpace = false;
            // The last character is handled apart, so text[i + 1] below stays within the text.
            if (i == text.Length - 1)
                Finish(c);
            else if (c == Quote && IsInQuote() && text[i + 1] == Quote)
                field.Append(text[i++]);
            else if (c == Quote)
                mode = IsInQuote() ? ParsingMode.OutQuote : ParsingMode.InQuote;
            else
                Take(c);
        }
        // The text may have ended with an escaped quote.
        if (IsInQuote() && field.Length > 0)
            EndRow();
        return rows;

        bool IsInQuote() => mode == ParsingMode.InQuote;

        // Commas and line breaks separate only outside quotes; inside they are text.
        void Take(char c)
        {
            if (IsInQuote() || c is not (',' or '\r' or '\n'))
                field.Append(c);
            else if (c == ',')
                EndField();
            else
                EndRow();
        }

        void Finish(char c)
        {
            var isLineBreak = !IsInQuote() && c is '\r' or '\n';
            if (!IsInQuote() && !isLineBreak && char.IsWhiteSpace(c) && row.Count == 0)
                return;
            // A final line break or closing quote only ends the row; anything else is taken first.
            // A text that ends in a comma thus gets an empty last field.
            if (!isLineBreak && !(IsInQuote() && c == Quote))
                Take(c);
            EndRow();
        }

        void EndField()
        {
            row.Add(field.ToString());
            field.Clear();
        }

        void EndRow()
        {
            EndField();
            rows.Add(row);
            // A new list rather than a cleared one, as rows now holds the old.
            row = [];
            skipsWhiteSpace = true;
        }
    }
}

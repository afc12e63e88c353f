using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Plovent.Tools;

/// <summary>A file of records as it was written: each record with what stands before it, so that comments and line breaks outlast a change.</summary>
internal sealed partial record StoryText(string Head, IReadOnlyList<(string? Id, string Lead, string Text)> Records, string Tail)
{
    private const string LineBreak = "\n  ";

    public bool IsEmpty => Records.Count == 0;

    public static StoryText Read(string path)
    {
        var bytes = Encoding.UTF8.GetBytes(File.Exists(path) ? File.ReadAllText(path) : "[\n]\n");
        var reader = new Utf8JsonReader(bytes, new JsonReaderOptions { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        reader.Read();
        var (head, read, records) = (TextUntil(reader.BytesConsumed, 0), reader.BytesConsumed, new List<(string?, string, string)>());
        while (reader.Read() && reader.TokenType == JsonTokenType.StartObject)
        {
            var lead = TextUntil(reader.TokenStartIndex, read);
            var start = reader.TokenStartIndex;
            using var record = JsonDocument.ParseValue(ref reader);
            read = reader.BytesConsumed;
            records.Add((record.RootElement.TryGetProperty("id", out var id) ? id.GetString() : null, WithoutComma(lead), TextUntil(read, start)));
        }

        return new StoryText(head, records, WithoutComma(TextUntil(bytes.Length, read)));

        string TextUntil(long end, long start) => Encoding.UTF8.GetString(bytes, (int)start, (int)(end - start));
    }

    public StoryText Apply(StoryEdit edit)
    {
        var kept = Records.Where(record => !edit.Gone.Contains(record.Id)).ToList();
        var place = Records.TakeWhile(record => !edit.Gone.Contains(record.Id)).Count();
        var lead = place < Records.Count ? Records[place].Lead : LineBreak;
        foreach (var record in edit.New)
        {
            kept.Insert(place++, (record.id, lead, Format(record)));
            lead = LineBreak;
        }

        return this with { Records = kept };
    }

    public override string ToString() => Head + string.Join(',', Records.Select(record => record.Lead + record.Text)) + Tail;

    /// <summary>As it stands in a list, without the list.</summary>
    private static string Format(IPlotPointData record) => Encoding.UTF8.GetString(StoryFiles.Format([record])).Trim('[', ']', ' ', '\n');

    /// <summary>The comma between two records is written anew; those in comments are not meant.</summary>
    private static string WithoutComma(string text) => CommentOrComma().Replace(text, found => found.Value == "," ? "" : found.Value);

    [GeneratedRegex(@"//[^\n]*|/\*[\s\S]*?\*/|,")]
    private static partial Regex CommentOrComma();
}

using System.Text;
using System.Text.Json;

namespace Plovent.Tools;

/// <summary>A file of records as it was written, so that what nobody has changed outlasts a change.</summary>
internal sealed record StoryText(string Before, WrittenJson Records, string After)
{
    public bool IsEmpty => Records.Parts.Count == 0;

    private string LineBreak => $"{Before}{Records.Text}{After}".Contains("\r\n") ? "\r\n" : "\n";

    public static StoryText Read(string path)
    {
        // With the mark that some editors put before the text.
        var text = File.Exists(path) ? Encoding.UTF8.GetString(File.ReadAllBytes(path)) : "[\n]\n";
        var mark = text.StartsWith('\uFEFF') ? "\uFEFF" : "";
        var records = WrittenJson.Parse(text[mark.Length..], out var before, out var after);
        return new StoryText(mark + before, records, after);
    }

    /// <summary>A record that comes from another file brings along how it was written there.</summary>
    public StoryText Apply(StoryEdit edit, IEnumerable<WrittenJson.Part> written)
    {
        var going = Elements(edit.Gone).ToDictionary(record => record.GetProperty("id").GetString()!);
        var old = written.Where(part => going.ContainsKey(IdOf(part))).Select(part => (part, going[IdOf(part)])).ToList();
        var place = Records.Parts.TakeWhile(part => !going.ContainsKey(IdOf(part))).Count();
        var kept = Records.Parts.Where(part => !going.ContainsKey(IdOf(part))).ToList();
        kept.InsertRange(place, Records.Replace(old, Elements(edit.New), LineBreak));
        return this with { Records = WrittenJson.Parse(Records.With(kept, LineBreak).Text, out _, out _) };
    }

    public override string ToString() => Before + Records.Text + After;

    private static List<JsonElement> Elements(IEnumerable<IPlotPointData> records) => JsonSerializer.Deserialize<List<JsonElement>>(StoryFiles.Format(records))!;

    private static string IdOf(WrittenJson.Part record) =>
        record.Value.Parts.FirstOrDefault(static member => member.Name == "id").Value is { } id ? JsonSerializer.Deserialize<string>(id.Text)! : "";
}

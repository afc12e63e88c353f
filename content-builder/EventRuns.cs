using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace ContentBuilder;

/// <summary>
/// Every run of a live event has records of its own, and the designers write them once: a record with "&lt;run&gt;" in its id, or such an id
/// in a list, stands for one of each run that the server's calendar counts.
/// </summary>
internal static class EventRuns
{
    private const string Mark = "<run>";

    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    public static void WriteOut(List<ContentFile> files)
    {
        if (files.Find(file => file.Name == "server/calendar.json") is not { } calendar)
            return;
        var runs = JsonNode.Parse(calendar.Bytes, documentOptions: Lenient)!["runs"]?.GetValue<int>() ?? 1;
        for (var i = 0; i < files.Count; i++)
        {
            if (!files[i].IsRecords || files[i].Bytes.AsSpan().IndexOf("<run>"u8) < 0)
                continue;
            try
            {
                var records = WriteOut(JsonNode.Parse(files[i].Bytes, documentOptions: Lenient), runs, run: null)!;
                files[i] = new ContentFile(files[i], files[i].Name, Encoding.UTF8.GetBytes(records.ToJsonString()));
            }
            catch (JsonException failure)
            {
                throw new ContentException(files[i].Path, failure.Message);
            }
        }
    }

    private static JsonNode? WriteOut(JsonNode? node, int runs, string? run) => node switch
    {
        JsonArray list => new JsonArray([.. list.SelectMany(item => run is null && IsPattern(item)
            ? Enumerable.Range(1, runs).Select(number => WriteOut(item, runs, number.ToString("00", CultureInfo.InvariantCulture)))
            : [WriteOut(item, runs, run)])]),
        JsonObject record => new JsonObject(record.Select(field => KeyValuePair.Create(field.Key, WriteOut(field.Value, runs, run)))),
        JsonValue value when run is not null && value.TryGetValue<string>(out var text) => text.Replace(Mark, run, StringComparison.Ordinal),
        _ => node?.DeepClone(),
    };

    private static bool IsPattern(JsonNode? item) =>
        (item is JsonObject record ? record["id"] : item) is JsonValue id && id.TryGetValue<string>(out var text) && text.Contains(Mark, StringComparison.Ordinal);
}

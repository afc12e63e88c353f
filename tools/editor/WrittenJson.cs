using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Plovent.Tools;

/// <summary>A JSON value as somebody wrote it: whatever a change does not touch keeps its text, its comments and its place.</summary>
internal sealed partial record WrittenJson(string Text, string Head = "", IReadOnlyList<WrittenJson.Part>? Parts = null, string Tail = "")
{
    private static readonly JsonReaderOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    public IReadOnlyList<Part> Parts { get; init; } = Parts ?? [];

    public static WrittenJson Parse(string text, out string before, out string after)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var reader = new Utf8JsonReader(bytes, Lenient);
        reader.Read();
        before = Encoding.UTF8.GetString(bytes, 0, (int)reader.TokenStartIndex);
        var value = Read(ref reader, bytes);
        after = Encoding.UTF8.GetString(bytes.AsSpan((int)reader.BytesConsumed));
        return value;
    }

    /// <summary>The same with other items or members between its brackets.</summary>
    public WrittenJson With(IEnumerable<Part> parts, string lineBreak)
    {
        var (text, remark) = (new StringBuilder(Head), Head[1..]);
        foreach (var part in parts)
        {
            if (text.Length > Head.Length)
                text.Append(',').Append(remark);
            Append(part.Lead);
            text.Append(part.Label).Append(part.Value.Text);
            remark = part.Remark;
        }

        if (text.Length > Head.Length)
            text.Append(remark);
        Append(Tail);
        return new WrittenJson(text.ToString());

        // Nothing may follow a remark on its line.
        void Append(string next) => text.Append(remark.Contains("//") && !next.TrimStart(' ', '\t', '\r').StartsWith('\n') ? lineBreak : "").Append(next);
    }

    /// <summary>Takes over what has changed from one value to another. The first one is what this text was read as.</summary>
    public WrittenJson With(JsonElement before, JsonElement after, string lineBreak) =>
        JsonElement.DeepEquals(before, after) ? this
        : Parts.Count == 0 || before.ValueKind != after.ValueKind ? Fresh(after, lineBreak)
        : after.ValueKind == JsonValueKind.Object ? With(Members(before, after, lineBreak), lineBreak)
        : after.ValueKind == JsonValueKind.Array && Parts.Count == before.GetArrayLength() && before[0].ValueKind != JsonValueKind.Number
            ? With(Replace([.. Parts.Zip(before.EnumerateArray())], [.. after.EnumerateArray()], lineBreak), lineBreak)
        : Fresh(after, lineBreak);

    /// <summary>New items in place of old ones: each takes over the text of the one that it was, or is most like.</summary>
    public IEnumerable<Part> Replace(List<(Part Part, JsonElement Value)> old, List<JsonElement> items, string lineBreak)
    {
        var origins = new int?[items.Count];
        var alike = items.SelectMany((item, at) => old.Select((origin, place) => (At: at, Place: place, Likeness: LikenessOf(origin.Value, item))));
        foreach (var (at, place, _) in alike.Where(pair => pair.Likeness > 0).OrderByDescending(pair => pair.Likeness).ThenBy(pair => Math.Abs(pair.At - pair.Place)).ToList())
            if (origins[at] is null && !origins.Contains(place))
                origins[at] = place;
        return items.Select((item, at) => origins[at] is { } origin
            ? old[origin].Part with { Value = old[origin].Part.Value.With(old[origin].Value, item, lineBreak) }
            : new Part(PlainLead(lineBreak), "", "", Fresh(item, lineBreak), ""));
    }

    private static WrittenJson Fresh(JsonElement value, string lineBreak) => new(value.GetRawText().Replace("\n", lineBreak));

    private static WrittenJson Read(ref Utf8JsonReader reader, byte[] bytes)
    {
        var start = (int)reader.TokenStartIndex;
        if (reader.TokenType is not (JsonTokenType.StartObject or JsonTokenType.StartArray))
            return new WrittenJson(Encoding.UTF8.GetString(bytes.AsSpan(start..(int)reader.BytesConsumed)));
        var (head, parts, from) = (((char)bytes[start]).ToString(), new List<Part>(), (int)reader.BytesConsumed);
        while (true)
        {
            reader.Read();
            var (remark, lead) = Split(Encoding.UTF8.GetString(bytes.AsSpan(from..(int)reader.TokenStartIndex)));
            if (parts.Count == 0)
                head += remark;
            else
                parts[^1] = parts[^1] with { Remark = remark };
            if (reader.TokenType is JsonTokenType.EndObject or JsonTokenType.EndArray)
                return new WrittenJson(Encoding.UTF8.GetString(bytes.AsSpan(start..(int)reader.BytesConsumed)), head, parts, lead + (char)bytes[reader.TokenStartIndex]);
            var (name, label) = ("", "");
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                (name, from) = (reader.GetString()!, (int)reader.TokenStartIndex);
                reader.Read();
                label = Encoding.UTF8.GetString(bytes.AsSpan(from..(int)reader.TokenStartIndex));
            }

            parts.Add(new Part(lead, name, label, Read(ref reader, bytes), ""));
            from = (int)reader.BytesConsumed;
        }
    }

    /// <summary>What stands between two values, without the comma: a remark on the line of the first belongs to that, the rest to the second.</summary>
    private static (string Remark, string Lead) Split(string gap)
    {
        gap = CommentOrComma().Replace(gap, found => found.Value == "," ? "" : found.Value);
        var line = gap.Split('\n')[0].TrimEnd('\r');
        var isRemark = line.Length < gap.Length && line.Contains('/') && line.LastIndexOf("/*", StringComparison.Ordinal) <= line.LastIndexOf("*/", StringComparison.Ordinal);
        return isRemark ? (line, gap[line.Length..]) : ("", gap);
    }

    /// <summary>By how much of their content two values are the same. The id only decides between equals: frames are numbered anew.</summary>
    private static int LikenessOf(JsonElement one, JsonElement other)
    {
        if (one.ValueKind != JsonValueKind.Object || other.ValueKind != JsonValueKind.Object)
            return JsonElement.DeepEquals(one, other) ? 1 : 0;
        if (!IsShared("$type") && one.TryGetProperty("$type", out _))
            return 0;
        return other.EnumerateObject().Sum(member => !IsShared(member.Name) ? 0 : member.NameEquals("id") ? 1 : 2);

        bool IsShared(string name) => one.TryGetProperty(name, out var mine) && other.TryGetProperty(name, out var theirs) && JsonElement.DeepEquals(mine, theirs);
    }

    [GeneratedRegex(@"//[^\n]*|/\*[\s\S]*?\*/|,")]
    private static partial Regex CommentOrComma();

    private List<Part> Members(JsonElement before, JsonElement after, string lineBreak)
    {
        var members = Parts.ToList();
        foreach (var member in after.EnumerateObject())
        {
            var isKnown = before.TryGetProperty(member.Name, out var known);
            if (isKnown && JsonElement.DeepEquals(known, member.Value))
                continue;
            var at = members.FindIndex(part => part.Name == member.Name);
            if (at < 0)
                members.Add(new Part(PlainLead(lineBreak), member.Name, $"\"{member.Name}\": ", Fresh(member.Value, lineBreak), ""));
            else
                members[at] = members[at] with { Value = isKnown ? members[at].Value.With(known, member.Value, lineBreak) : Fresh(member.Value, lineBreak) };
        }

        return members;
    }

    /// <summary>What stands before a new item: the line break and the indent of the others.</summary>
    private string PlainLead(string lineBreak)
    {
        var lead = Parts.Count > 0 ? Parts[^1].Lead : "\n  ";
        return lead.LastIndexOf('\n') is >= 0 and var at ? lineBreak + string.Concat(lead.Skip(at + 1).TakeWhile(char.IsWhiteSpace)) : " ";
    }

    /// <summary>One item of a list or member of an object, with what stands before it, and the remark behind it on its line.</summary>
    public readonly record struct Part(string Lead, string Name, string Label, WrittenJson Value, string Remark);
}

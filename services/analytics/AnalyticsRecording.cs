using System.Buffers;
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Services;

/// <summary>The player's answer to "May we peek?". Without a yes no event is kept or sent.</summary>
public static class AnalyticsConsent
{
    public const string Key = "ApplicationData/AmbrelAnalyticsSupport";

    public static bool IsGiven => Preferences.GetInt(Key) != 0;
}

/// <summary>One line of the recording.</summary>
public sealed record RecordedEvent(DateTime Time, string Collector, string Event, Dictionary<string, string> Data)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Time:yyyy-MM-dd HH:mm:ss} {Collector} {Event} {string.Join(", ", Data.Select(static entry => $"{entry.Key}: {entry.Value}"))}").TrimEnd();
}

/// <summary>What reached any of the local collectors, one line of JSON each, for a developer to read. It never leaves the player's folder.</summary>
public sealed class AnalyticsRecording
{
    /// <summary>A file of this length gives way to a new one; one older file stays.</summary>
    public const int MaxLength = 1_000_000;

    private static readonly JsonSerializerOptions s_format = new(JsonSerializerDefaults.Web);

    private readonly ArrayBufferWriter<byte> _line = new();
    private readonly string _path = Path.Combine(GameHost.Current.DataFolder, "analytics", "recorded.jsonl");
    private bool _isFailing;

    public static AnalyticsRecording Current => GameHost.Current.Part<AnalyticsRecording>();

    private string OlderPath => Path.ChangeExtension(_path, ".old.jsonl");

    public void Add(string collector, string name) => Add<string>(collector, name, []);

    public void Add<T>(string collector, string name, IEnumerable<KeyValuePair<string, T>> data)
    {
        if (!AnalyticsConsent.IsGiven)
            return;
        _line.ResetWrittenCount();
        using (var json = new Utf8JsonWriter(_line, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            json.WriteString("time", GameTime.UtcNow);
            json.WriteString("collector", collector);
            json.WriteString("event", name);
            json.WriteStartObject("data");
            foreach (var (key, value) in data)
                json.WriteString(key, Convert.ToString(value, CultureInfo.InvariantCulture));
            json.WriteEndObject();
            json.WriteEndObject();
        }
        _line.Write("\n"u8);
        Change(AppendLine);
    }

    /// <summary>All that both files hold, the oldest first.</summary>
    public List<RecordedEvent> Read() => [.. new[] { OlderPath, _path }.Where(File.Exists).SelectMany(File.ReadLines).Select(Parse).OfType<RecordedEvent>()];

    public void Delete() => Change(() =>
    {
        foreach (var path in new[] { OlderPath, _path }.Where(File.Exists))
            File.Delete(path);
    });

    private static RecordedEvent? Parse(string line)
    {
        try
        {
            return JsonSerializer.Deserialize<RecordedEvent>(line, s_format);
        }
        catch (JsonException)
        {
            // A full disk leaves half a line.
            return null;
        }
    }

    private void AppendLine()
    {
        AtomicFile.RemoveLink(_path);
        var file = new FileInfo(_path);
        if (!file.Exists)
            file.Directory!.Create();
        else if (file.Length + _line.WrittenCount > MaxLength)
            file.MoveTo(OlderPath, overwrite: true);
        File.AppendAllBytes(_path, _line.WrittenSpan);
    }

    private void Change(Action change)
    {
        try
        {
            change();
            _isFailing = false;
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            if (!_isFailing)
                Log.Warning($"The recording of events cannot be changed: {refusal.Message}");
            _isFailing = true;
        }
    }
}

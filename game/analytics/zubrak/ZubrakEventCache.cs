using System.Buffers;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Plovent.Zubrak;

/// <summary>One event in the cache: the name of its class, and its stored fields as JSON.</summary>
public sealed record SerializedEventData(string? Type, string? Data);

/// <summary>The file in which unsent events wait for the next run. There is none while no event waits.</summary>
public sealed class ZubrakEventCache(string path)
{
    private static readonly JsonSerializerOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>A long queue is saved after each of its batches: every event is turned into text only once.</summary>
    private readonly ConditionalWeakTable<IZubrakEvent, byte[]> _entries = [];

    private bool _isFailing;

    /// <summary>To be called when events may have been changed.</summary>
    public void ForgetEntries() => _entries.Clear();

    /// <summary>False when the disk refused.</summary>
    public bool Save(IReadOnlyList<IZubrakEvent> events)
    {
        Log.Detail("Saving events to disk");
        var start = Stopwatch.GetTimestamp();
        try
        {
            if (events.Count > 0)
                AtomicFile.Write(path, ToJson(events));
            else if (File.Exists(path))
                File.Delete(path);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            if (!_isFailing)
                Log.Error("Something went wrong saving events.");
            _isFailing = true;
            return false;
        }
        _isFailing = false;
        Log.Detail($"Saved {events.Count} events to disk in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        return true;
    }

    public List<IZubrakEvent> Load()
    {
        Log.Detail("Loading events from disk");
        var start = Stopwatch.GetTimestamp();
        if (!File.Exists(path))
        {
            Log.Detail("Event save file does not exist");
            return [];
        }
        try
        {
            var events = ReadEntries().Select(FromEntry).OfType<IZubrakEvent>().ToList();
            Log.Detail($"Loaded {events.Count} events from disk in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
            return events;
        }
        catch (Exception failure) when (failure is JsonException || FileTroubles.IsRefusal(failure))
        {
            Log.Info("Could not load pending events from disk: " + failure.Message);
            return [];
        }
    }

    private static byte[] ToEntry(IZubrakEvent zubrakEvent)
    {
        try
        {
            var data = Records.Write(zubrakEvent, DataFormat.JSON, static json => Encoding.UTF8.GetString(json));
            return JsonSerializer.SerializeToUtf8Bytes(new SerializedEventData(RecordRegistry.NameOf(zubrakEvent.GetType()), data), Format);
        }
        catch (RecordException failure)
        {
            Log.Exception(failure);
            return [];
        }
    }

    private static IZubrakEvent? FromEntry(SerializedEventData? entry)
    {
        if (entry is not { Type: { } name, Data: { } data } || RecordRegistry.Find(name)?.IsAssignableTo(typeof(IZubrakEvent)) != true)
            return null;
        try
        {
            return Records.Read<IZubrakEvent>(Encoding.UTF8.GetBytes(data), DataFormat.JSON);
        }
        catch (RecordException damage)
        {
            Log.Warning($"A cached {name} cannot be read: {damage.Message}");
            return null;
        }
    }

    private SerializedEventData?[] ReadEntries()
    {
        try
        {
            return JsonSerializer.Deserialize<SerializedEventData?[]>(File.ReadAllBytes(path), Format) ?? [];
        }
        catch (JsonException)
        {
            File.Delete(path);
            throw;
        }
    }

    private ReadOnlySpan<byte> ToJson(IReadOnlyList<IZubrakEvent> events)
    {
        var entries = events.Select(zubrakEvent => _entries.GetValue(zubrakEvent, ToEntry)).Where(static entry => entry.Length > 0).ToList();
        var json = new ArrayBufferWriter<byte>(entries.Sum(static entry => entry.Length + 2) + 2);
        json.Write("["u8);
        foreach (var entry in entries)
        {
            if (json.WrittenCount > 1)
                json.Write(",\n"u8);
            json.Write(entry);
        }
        json.Write("]"u8);
        return json.WrittenSpan;
    }
}

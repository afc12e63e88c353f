using System.Text.Encodings.Web;
using System.Text.Json;

namespace Services;

/// <summary>
/// The settings that ship with the content, with the live events and daily battles of the calendar, and whatever a developer
/// has changed in the local server's file.
/// </summary>
internal sealed class LocalSettings(LocalLine line, LocalStore store, ServerContent content, Func<DateTime> now) : IRemoteSettings
{
    private const string HeldKey = "settings";

    /// <summary>JSON inside JSON stays readable.</summary>
    private static readonly JsonSerializerOptions s_readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private SettingsOrigin _origin;

    public event Action<SettingsAnswer>? Fetched;

    public IReadOnlyDictionary<string, string> Held { get; private set; } = new Dictionary<string, string>();

    public string HeldAsJson { get; private set; } = "{}";

    /// <summary>All players get the same here.</summary>
    public void SetPlayer(string? playerId) { }

    public async Task Fetch(IReadOnlyCollection<string>? keys = null)
    {
        var time = now();
        string[]? asked = keys is null ? null : [.. keys];
        var status = SettingsStatus.Success;
        try
        {
            var held = Held;
            (Held, HeldAsJson) = await line.Ask(BackendArea.Settings, () => store.Use(file =>
            {
                var fresh = Settings(file, time);
                if (asked is not null)
                {
                    var wanted = fresh.Where(entry => asked.Contains(entry.Key));
                    fresh = held.Where(entry => !asked.Contains(entry.Key)).Concat(wanted).ToDictionary();
                }
                var json = JsonSerializer.Serialize(fresh, s_readable);
                file.Remember(HeldKey, json);
                return (fresh, json);
            }));
            _origin = SettingsOrigin.Remote;
        }
        catch (BackendException)
        {
            status = SettingsStatus.Failed;
            _origin = _origin == SettingsOrigin.Default ? SettingsOrigin.Default : SettingsOrigin.Cached;
        }
        Fetched?.Invoke(new SettingsAnswer(status, _origin));
    }

    /// <summary>Before anything is fetched, what the last start was told is there, else what ships with the game.</summary>
    internal void Prepare(LocalStore file)
    {
        Held = Settings(file, now());
        HeldAsJson = JsonSerializer.Serialize(Held, s_readable);
        if (file.Remembered(HeldKey) is not { } held || TextsIn(held) is not { } texts)
            return;
        Held = texts;
        HeldAsJson = held;
        _origin = SettingsOrigin.Cached;
    }

    /// <summary>Changes a setting for all starts to come; without a value the shipped one holds again.</summary>
    internal void Change(string key, string? value) => store.Use(file => value is null
        ? file.Run("DELETE FROM setting WHERE key = ?1", key)
        : file.Run("REPLACE INTO setting VALUES (?1, ?2)", key, value));

    /// <summary>None where the memory is damaged: the next fetch brings them again.</summary>
    private static Dictionary<string, string>? TextsIn(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(json) is { } texts && !texts.ContainsValue(null!) ? texts : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private Dictionary<string, string> Settings(LocalStore file, DateTime time)
    {
        var settings = new Dictionary<string, string>(content.Settings, StringComparer.Ordinal);
        foreach (var (key, schedule) in content.Calendar.SchedulesAt(time))
            settings[key] = schedule;
        foreach (var (key, value) in file.Read("SELECT key, value FROM setting", row => (row.GetString(0), row.GetString(1))))
            settings[key] = value;
        return settings;
    }
}

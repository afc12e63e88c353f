using System.Globalization;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Fetches the settings that the backend holds and reads them by key.</summary>
public class NexoRemoteConfigClient : NetworkingSingleton<NexoRemoteConfigClient>, IRemoteConfigClient, INetworkingErrorHandler
{
    private bool _configIsLoaded;

    public event Action<string>? OnFatalNetworkingError;
    public event Action? OnConfigLoaded;

    private static IRemoteSettings Settings => Backend.Current.Settings;

    public bool ConfigIsLoaded() => _configIsLoaded;

    public void SetUserId(string? userId) => Settings.SetPlayer(userId);

    public Task LoadRemoteConfig() => Fetch(new userAttributes(), new appAttributes(), null);

    public Task LoadRemoteConfigByKeys(string[] keys) => Fetch(new userAttributes(), new appAttributes(), new filterAttributes(keys, null, null));

    public string[] GetAllConfigKeys() => [.. Settings.Held.Keys];

    public string GetConfigString(string key, string defaultVal) => Settings.Held.GetValueOrDefault(key, defaultVal);

    public int GetConfigInt(string key, int defaultVal) => Read(key, defaultVal);

    public long GetConfigLong(string key, long defaultVal) => Read(key, defaultVal);

    public float GetConfigFloat(string key, float defaultVal) => Read(key, defaultVal);

    public string GetConfigJson(string key, string defaultVal) => GetConfigString(key, defaultVal);

    public bool GetConfigBool(string key, bool defaultVal) => bool.TryParse(GetConfigString(key, ""), out var value) ? value : defaultVal;

    public void Cleanup() => Settings.Fetched -= ApplyRemoteConfig;

    protected override void Setup() => Settings.Fetched += ApplyRemoteConfig;

    /// <summary>The backend gives all players the same settings: of all that a fetch tells it, only the keys count.</summary>
    private static Task Fetch(userAttributes user, appAttributes app, filterAttributes? filter) =>
        RequestUtils.CallToNexoWithAuthCheck(() => Settings.Fetch(filter?.key));

    private static T Read<T>(string key, T defaultVal) where T : IParsable<T> =>
        T.TryParse(Settings.Held.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : defaultVal;

    /// <summary>Also told after a fetch that failed: the game goes on with what it knows.</summary>
    private void ApplyRemoteConfig(SettingsAnswer answer)
    {
        if (answer.Status == SettingsStatus.Failed)
        {
            Log.Error($"NexoRemoteConfigClient :: Remote Config request failed. {answer}");
            OnFatalNetworkingError?.Invoke("Unable to fetch configuration from the server.");
        }
        _configIsLoaded = true;
        Log.Info(answer.Origin switch
        {
            SettingsOrigin.Remote => "NexoRemoteConfigClient :: New settings loaded this session; update values accordingly.",
            SettingsOrigin.Cached => "NexoRemoteConfigClient :: No settings loaded this session; using cached values from a previous session.",
            _ => "NexoRemoteConfigClient :: No settings loaded this session and no local cache file exists; using default values.",
        });
        if (answer.Origin != SettingsOrigin.Default)
            Log.Info(Settings.HeldAsJson);
        OnConfigLoaded?.Invoke();
    }

    /// <summary>What a fetch tells about the player, by which settings could differ: nothing.</summary>
    public readonly struct userAttributes;

    /// <summary>The same about the program.</summary>
    public readonly struct appAttributes;

    /// <summary>Narrows a fetch down to some settings.</summary>
    public readonly record struct filterAttributes(string[] key, string[]? type, string? schemaId);
}

using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking;

/// <summary>Reads settings in the name of the player and tells when they have been fetched anew.</summary>
public class RemoteConfigService : IRemoteConfigService
{
    private IUserAuthenticationService? _authenticationService;
    private RemoteConfigHelper? _remoteConfigHelper;

    public event Action? OnConfigLoaded;

    public IReadOnlyList<IRemoteConfigHandler> RemoteConfigHandlers { get; private set; } = [];

    /// <summary>Fetched on every call: a client comes up long after this service. Whoever asks before that gets the defaults.</summary>
    private IRemoteConfigClient? Client
    {
        get
        {
            var client = NetworkInitializer.RemoteConfigClient;
            client?.SetUserId(_authenticationService?.GetCurrentUserId());
            return client;
        }
    }

    public virtual void Inject(IResolver resolver) => _authenticationService = resolver.Resolve<IUserAuthenticationService>();

    public virtual void Initialize(Action<IService>? callback = null)
    {
        _remoteConfigHelper = new RemoteConfigHelper(this);
        RemoteConfigHandlers = [];
        callback?.Invoke(this);
    }

    public virtual void Cleanup() => RemoteConfigHandlers = [];

    public RemoteConfigHelper GetRemoteConfigHelper() => _remoteConfigHelper!;

    public Task PerformInitialLoad()
    {
        OnConfigLoaded += ApplyInitialConfig;
        return RefreshAllConfig();
    }

    public async Task RefreshAllConfig()
    {
        await (Client?.LoadRemoteConfig() ?? Task.CompletedTask);
        _remoteConfigHelper!.ApplyRemoteConfigurationAfterRefresh();
        OnConfigLoaded.Each();
    }

    public async Task RefreshConfigByKeys(string[] keysToRefresh)
    {
        await (Client?.LoadRemoteConfigByKeys(keysToRefresh) ?? Task.CompletedTask);
        OnConfigLoaded.Each();
    }

    public string[] GetAllConfigKeys() => Client?.GetAllConfigKeys() ?? [];

    public string GetConfigString(string key, string defaultValue = "") => Client?.GetConfigString(key, defaultValue) ?? defaultValue;

    public int GetConfigInt(string key, int defaultValue = 0) => Client?.GetConfigInt(key, defaultValue) ?? defaultValue;

    public long GetConfigLong(string key, long defaultValue = 0) => Client?.GetConfigLong(key, defaultValue) ?? defaultValue;

    public float GetConfigFloat(string key, float defaultValue = 0) => Client?.GetConfigFloat(key, defaultValue) ?? defaultValue;

    public string GetConfigJson(string key, string defaultValue = "") => Client?.GetConfigJson(key, defaultValue) ?? defaultValue;

    public bool GetConfigBool(string key, bool defaultValue = false) => Client?.GetConfigBool(key, defaultValue) ?? defaultValue;

    /// <summary>Every load of a content brings its handlers anew; each takes the place of the last one of its class.</summary>
    public void AddRemoteConfigHandler(IRemoteConfigHandler handler) =>
        RemoteConfigHandlers = [.. RemoteConfigHandlers.Where(known => known.GetType() != handler.GetType()), handler];

    /// <summary>A handler that fails costs only its own part of the game its news.</summary>
    public void RefreshRemoteConfigHandlers()
    {
        foreach (var handler in RemoteConfigHandlers)
            GameHost.Current.Guard(handler.HandleRemoteConfig);
    }

    private void ApplyInitialConfig()
    {
        OnConfigLoaded -= ApplyInitialConfig;
        _remoteConfigHelper!.ApplyRemoteConfiguration();
    }
}

namespace Vessick.Networking;

/// <summary>Gives a part of the game the settings that the server holds for it.</summary>
public interface IRemoteConfigHandler
{
    void Configure(IResolver resolver);
    void CleanUp();
    void HandleRemoteConfig();
}

/// <summary>Reads settings that can change without a new version of the game.</summary>
public interface IRemoteConfigService : IService
{
    IReadOnlyList<IRemoteConfigHandler> RemoteConfigHandlers { get; }
    event Action? OnConfigLoaded;
    RemoteConfigHelper GetRemoteConfigHelper();
    Task PerformInitialLoad();
    Task RefreshAllConfig();
    Task RefreshConfigByKeys(string[] keysToRefresh);
    string[] GetAllConfigKeys();
    string GetConfigString(string key, string defaultValue = "");
    int GetConfigInt(string key, int defaultValue = 0);
    long GetConfigLong(string key, long defaultValue = 0);
    float GetConfigFloat(string key, float defaultValue = 0);
    string GetConfigJson(string key, string defaultValue = "");
    bool GetConfigBool(string key, bool defaultValue = false);
    void AddRemoteConfigHandler(IRemoteConfigHandler handler);
    void RefreshRemoteConfigHandlers();
}

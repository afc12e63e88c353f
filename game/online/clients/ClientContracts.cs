namespace Harrowdell.Networking.Interfaces;

/// <summary>How an attempt to connect an account with an outside identity ended.</summary>
public enum ExternalAuthConnectionResponse
{
    Unknown = 0,
    AddedConnection = 1,
    AlreadyConnected = 2,
    ConnectedToOtherAccount = 3,
    SignedIn = 4,
    Failed = 5,
    RemovedConnection = 6,
    ConnectionDoesntExist = 7,
}

/// <summary>Signs the player in with the backend.</summary>
public interface IAuthenticationClient
{
    /// <summary>Told the new player id.</summary>
    delegate void OnAuthChange(string userId);

    event OnAuthChange? onAuthChange;
    bool IsAuthenticated { get; }
    bool HasLinkedProviders { get; }
    string? UserId { get; }
    string? UserName { get; }
    string? AccessToken { get; }
    Task<bool> AuthenticateAnonymously(bool fatalErrorOnFailure);
    Task<bool> RegisterUsernamePassword(string username, string password);
    Task<bool> LogInUsernamePassword(string username, string password);
    Task<bool> DeleteUserAccount();
    Task<ExternalAuthConnectionResponse> LinkGooglePlay(string authCode);
    Task<ExternalAuthConnectionResponse> LogInGooglePlay(string authCode);
    Task<ExternalAuthConnectionResponse> UnlinkGooglePlay();
    Task<ExternalAuthConnectionResponse> LinkApple(string idToken);
    Task<ExternalAuthConnectionResponse> LogInApple(string idToken);
    Task<ExternalAuthConnectionResponse> UnlinkApple();
    Task UpdateHasLinkedWithIdentityProviders();
}

/// <summary>The player's key-value store in the cloud.</summary>
public interface ICloudSavesClient
{
    Task<Dictionary<string, string>> LoadAllItemsAsync();
    Task<Dictionary<string, string>> LoadItemsByKeysAsync(HashSet<string> keys);
    Task ForceSaveItemsAsync(Dictionary<string, object> data, CloudWriteTerms? terms = null);
    Task ForceDeleteItemByKeyAsync(string key);
}

/// <summary>Under which terms a write to the cloud is made.</summary>
/// <param name="Writer">The player for whom it was queued; it is cancelled when another one has signed in.</param>
/// <param name="Expected">What the cloud must still hold, or what this write has put there; otherwise it fails as a conflict.</param>
/// <param name="Together">So many entries, from the first on, are written all or not at all.</param>
public sealed record CloudWriteTerms(string? Writer, IReadOnlyList<Services.ExpectedItem> Expected, int Together);

/// <summary>Calls functions that run on the server.</summary>
public interface ICloudCodeClient
{
    Task<string> CallCloudCodeEndpoint(string module, string endpoint);
}

public interface ILeaderboardClient
{
    Task PostScore(string leaderboardId, double score, Dictionary<string, string>? metadata);
    Task<ILeaderboardEntry> GetPlayerScore(string leaderboardId);
    Task<IReadOnlyCollection<ILeaderboardEntry>> GetScores(string leaderboardId, int limit, int offset);
    Task<IReadOnlyCollection<ILeaderboardEntry>> GetPlayerRange(string leaderboardId, int rangeLimit);
    Task<ILeaderboardVersions> GetArchivedVersions(string leaderboardId);
    Task<ILeaderboardVersionEntry> GetArchivedVersionPlayerScore(string leaderboardId, string versionId);
}

/// <summary>Settings that can change without a new version of the game.</summary>
public interface IRemoteConfigClient
{
    /// <summary>A fetch has ended, well or not.</summary>
    bool ConfigIsLoaded();
    event Action? OnConfigLoaded;
    void SetUserId(string? userId);
    Task LoadRemoteConfig();
    Task LoadRemoteConfigByKeys(string[] keys);
    string[] GetAllConfigKeys();
    string GetConfigString(string key, string defaultVal);
    int GetConfigInt(string key, int defaultVal);
    long GetConfigLong(string key, long defaultVal);
    float GetConfigFloat(string key, float defaultVal);
    string GetConfigJson(string key, string defaultVal);
    bool GetConfigBool(string key, bool defaultVal);
}

/// <summary>The backend's own analytics; it collects nothing without consent.</summary>
public interface IAnalyticsClient
{
    void StartAnalyticsCollection(bool userGaveConsent);
    void StopAnalyticsCollection(bool requestDataDeletion);
    void RequestDataDeletion();
    void UpdateAnalyticsCollection(bool userGaveConsent, bool requestDataDeletion);
    void SendEvent(string eventName);
    void SendEvent(string eventName, Dictionary<string, object> eventData);
    void FlushEvents();
}

/// <summary>Tells the bring-up that a client cannot work at all.</summary>
public interface INetworkingErrorHandler
{
    event Action<string>? OnFatalNetworkingError;
}

public interface INetworkConnectionCheckerClient
{
    event Action<bool>? ConnectionStatusChanged;
    bool HasConnection { get; }
    void ChangeConnectionStatus(bool isConnected);
}

/// <summary>One source that knows whether there is a connection.</summary>
public interface IConnectionStatus
{
    bool HasConnection { get; }
    bool IsRemoteService { get; }
    bool IsInitialised { get; }
    event Action<bool>? ConnectionStatusInitialised;
    event Action<bool>? ConnectionStatusChanged;
    event Action<IConnectionStatus>? ConnectionStatusCheckComplete;

    /// <summary>Answers whether a check was made.</summary>
    bool CheckConnection();
}

public interface INetworkConnectionStatus
{
    bool HasReachableNetwork { get; }
    event Action<bool>? ReachableNetworkStatusInitialised;
    event Action<bool>? ReachableNetworkStatusChanged;
    void ReportNetworkConnectionResult(IConnectionStatus connectionStatus);
    void ConfigureConnectionEnpoint();
    void DeconfigureConnectionEnpoint();
}

public interface INetworkConnectivity
{
    bool CheckConnection(IConnectionStatus connectionStatus);
    void UpdateMainThread();
    void SetRetryIntervalDelays(float[] retryIntervalDelays);
    void ResetRetryIntervalDelays();
    void SetIsAliveDelay(float delay);
    void ResetIsAliveDelay();
}

/// <summary>A row of a leaderboard; the first place has rank 0.</summary>
public interface ILeaderboardEntry
{
    string PlayerId { get; set; }
    string PlayerName { get; set; }
    int Rank { get; set; }
    double Score { get; set; }
    string? Tier { get; set; }
    DateTime UpdatedTime { get; set; }
    Dictionary<string, string>? Metadata { get; set; }
}

/// <summary>A finished run of a leaderboard.</summary>
public interface ILeaderboardVersion
{
    string Id { get; set; }
    DateTime Start { get; set; }
    DateTime End { get; set; }
}

public interface ILeaderboardVersionEntry
{
    ILeaderboardVersion Version { get; set; }
    string PlayerId { get; set; }
    string PlayerName { get; set; }
    int Rank { get; set; }
    double Score { get; set; }
}

public interface ILeaderboardVersions
{
    string LeaderboardId { get; set; }
    List<ILeaderboardVersion> Results { get; set; }
    DateTime NextReset { get; set; }
    string VersionId { get; set; }
    int TotalArchivedVersions { get; set; }
}

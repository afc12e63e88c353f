namespace Vessick.Networking
{
    /// <summary>Signs the player in; nobody can so far.</summary>
    public class UserAuthenticationService : PassiveService, IUserAuthenticationService
    {
        public event Action<string>? OnAuthenticationChange { add { } remove { } }

        public IAuthenticationIdentityProvider AuthenticationIdentityProvider => throw new NotSupportedException("There is no account to connect.");
        public Action<ExternalAuthenticationLinkResponse>? LinkIdentityProviderResponse { get; set; }
        public Action? AttemptingToLinkIdentityProvider { get; set; }
        public bool IsLinkingIdentityProvider => false;

        public bool IsUserAuthenticated() => false;

        public bool IsUserAuthenticatedAndIdentityProviderLinked() => false;

        public string? GetCurrentUserId() => null;

        public string? GetCurrentUserName() => null;

        public Task PerformInitialAuthentication() => Task.CompletedTask;

        public Task LogInAnonymously() => Task.CompletedTask;

        public Task<bool> DeleteUserAccount() => Task.FromResult(false);

        public void AttemptLinkExternalIdentityProvider() { }
    }

    /// <summary>Answers every question about the remote configuration with the caller's own default.</summary>
    public class RemoteConfigService : PassiveService, IRemoteConfigService
    {
        private readonly List<IRemoteConfigHandler> _handlers = [];

        public event Action? OnConfigLoaded { add { } remove { } }

        public IReadOnlyList<IRemoteConfigHandler> RemoteConfigHandlers => _handlers;

        public Task PerformInitialLoad() => Task.CompletedTask;

        public Task RefreshAllConfig() => Task.CompletedTask;

        public Task RefreshConfigByKeys(string[] keysToRefresh) => Task.CompletedTask;

        public string[] GetAllConfigKeys() => [];

        public string GetConfigString(string key, string defaultValue = "") => defaultValue;

        public int GetConfigInt(string key, int defaultValue = 0) => defaultValue;

        public long GetConfigLong(string key, long defaultValue = 0) => defaultValue;

        public float GetConfigFloat(string key, float defaultValue = 0) => defaultValue;

        public string GetConfigJson(string key, string defaultValue = "") => defaultValue;

        public bool GetConfigBool(string key, bool defaultValue = false) => defaultValue;

        public void AddRemoteConfigHandler(IRemoteConfigHandler handler) => _handlers.Add(handler);

        public void RefreshRemoteConfigHandlers() { }
    }

    /// <summary>Knows whether the game is connected; it never is so far.</summary>
    public class RemoteServiceNetworkConnectionStatusService : PassiveService, INetworkConnectionStatusService
    {
        public bool HasConnection => false;

        public void OnNetworkServicesInitialized() { }

        public void OnConnectionStatusInitialised(bool connected) { }

        public void OnConnectionStatusChanged(bool connected) { }

        public void OnNoInternetExceptionThrown(string message) { }
    }

    public class CreditToolService : PassiveService, ICreditToolService
    {
        public Task<CreditToolReward?> GetAvailableIndividualReward() => Task.FromResult<CreditToolReward?>(null);

        public Task<bool> RedeemIndividualReward(CreditToolReward rewardToRedeem) => Task.FromResult(false);

        public Task<CreditToolReward?> GetAvailableGlobalReward() => Task.FromResult<CreditToolReward?>(null);

        public Task<bool> RedeemGlobalReward(CreditToolReward rewardToRedeem) => Task.FromResult(false);
    }
}

namespace Vessick.PlayerProfile
{
    /// <summary>How the player appears to others.</summary>
    public class PlayerProfileService : PassiveService, IPlayerProfileService
    {
        public string? AvatarId => null;

        public bool TryGetAvatar(out Sprite? sprite)
        {
            sprite = null;
            return false;
        }
    }
}

namespace Vessick.CloudSaves
{
    /// <summary>Mirrors the player's progress to the cloud; there is no cloud so far.</summary>
    public class CloudSavesService : PassiveService, ICloudSavesService
    {
        public bool CloudSavesResolved { get; set; }
        public bool CloudSavesEnabledForUser => false;

        public void SaveValues(Dictionary<string, object> values) { }

        public Task<Dictionary<string, string>> GetAllValues() => Task.FromResult(new Dictionary<string, string>());

        public Task<Dictionary<string, string>> GetValuesByKeys(HashSet<string> keys) => GetAllValues();

        public Task<Dictionary<string, string>> GetValueByKey(string key) => GetAllValues();

        public Task<DateTime?> GetLastSavedUTCTime() => Task.FromResult<DateTime?>(null);

        public Task<string?> GetLastDeviceID() => Task.FromResult<string?>(null);
    }

    public class CloudSavesCacheService : PassiveService, ICloudSavesCacheService
    {
        public Task SubmitData(Dictionary<string, object> data, Action<bool>? onComplete)
        {
            onComplete?.Invoke(false);
            return Task.CompletedTask;
        }

        public Task Flush() => Task.CompletedTask;
    }
}

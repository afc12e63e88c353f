/*
 * Routes leaderboard calls to one of two clients and turns some of their failures into plain
 * results. Inject subscribes SetLeaderboardClientFromConfig to OnConfigLoaded, and until that has
 * run, as well as after Cleanup, the Client property throws NetworkingUnavailableException.
 * PostUserScore turns what its client throws into false, GetUserScore and
 * GetLeaderboardScoresForUser each absorb one narrow case, and the archive calls let failures
 * through. LeaderboardFactory owns a single service and forwards its life cycle to it.
 */
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Vessick.Networking;

/// <summary>Posts the player's scores with their avatar and reads the boards, through the client that the remote configuration names.</summary>
public class LeaderboardService : ILeaderboardService
{
    private IUserAuthenticationService _authenticationService = null!;
    private IPlayerProfileService _playerProfileService = null!;
    private IRemoteConfigService? _remoteConfigService;
    private ILeaderboardClient? _leaderboardClient;

    public void Inject(IResolver resolver)
    {
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
        _playerProfileService = resolver.Resolve<IPlayerProfileService>();
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
        // Removing the handler first keeps a second Inject with the same service from subscribing
        // twice; removing one that is not there does nothing.
        _remoteConfigService.OnConfigLoaded -= SetLeaderboardClientFromConfig;
        _remoteConfigService.OnConfigLoaded += SetLeaderboardClientFromConfig;
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        // The check lets Cleanup run before Inject, or twice.
        if (_remoteConfigService is not null)
            _remoteConfigService.OnConfigLoaded -= SetLeaderboardClientFromConfig;
        _remoteConfigService = null;
        _leaderboardClient = null;
    }

    public async Task<bool> PostUserScore(string leaderboardId, double score, Dictionary<string, string>? metadata = null)
    {
        if (string.IsNullOrEmpty(leaderboardId))
        {
            Log.Warning("PostUserScore :: Method called with no leaderboardId.");
            return false;
        }
        metadata ??= [];
        // TryAdd keeps an avatar that the caller has already set. It writes into the caller's own
        // dictionary, so one that is used again still carries the avatar id of the first post.
        metadata.TryAdd(IPlayerProfileService.AvatarSaveKeyId, _playerProfileService.AvatarId ?? "");
        try
        {
            // Client is read inside the try, so a score posted before the configuration has loaded
            // also ends as false.
            await Client.PostScore(leaderboardId, score, metadata);
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    /// <summary>A player without a score gets a row with their name and the rank -1.</summary>
    public async Task<ILeaderboardEntry> GetUserScore(string leaderboardId)
    {
        try
        {
            return await Client.GetPlayerScore(leaderboardId);
        }
        catch (NetworkingDataNotFoundException missing) when (
            missing.Message == CloudCodeLeaderboardClient.EntryNotFoundMessage || missing.InnerException is BackendException { Area: BackendArea.Leaderboards })
        {
            // The rank must be set, because the default 0 is the top place: GetLeaderboardTier
            // would make it tier 0 and its rewards would be paid, while -1 yields none.
            return new LeaderboardEntry { PlayerName = _authenticationService.GetCurrentUserName() ?? "", Rank = -1 };
        }
    }

    public async Task<IReadOnlyCollection<ILeaderboardEntry>> GetLeaderboardScoresForUser(string leaderboardId, int limit, int offset)
    {
        try
        {
            return await GetOrderedLeaderboardScoresForUser(leaderboardId, limit, offset);
        }
        catch (NetworkingLeaderboardNotSubmittedException refusal) when (refusal.InnerException is BackendException { Reason: BackendReason.ScoreSubmissionRequired })
        {
            // Only this refusal reads as an empty board. Whoever calls
            // GetOrderedLeaderboardScoresForUser directly gets the exception.
            return [];
        }
    }

    /// <summary>The highest score first; equal ones stay as they came.</summary>
    public async Task<ILeaderboardEntry[]> GetOrderedLeaderboardScoresForUser(string leaderboardId, int limit, int offset) =>
        [.. (await Client.GetScores(leaderboardId, limit, offset)).OrderByDescending(entry => entry.Score)];

    public async Task<ILeaderboardVersions> GetArchivedVersions(string leaderboardId) => await Client.GetArchivedVersions(leaderboardId);

    public async Task<ILeaderboardVersionEntry> GetArchivedVersionPlayerScore(string leaderboardId, string versionId) =>
        await Client.GetArchivedVersionPlayerScore(leaderboardId, versionId);

    /// <summary>
    /// Needs the service that Inject resolves and Cleanup drops. It runs at each OnConfigLoaded, so
    /// a changed flag swaps the client for later calls, while a call under way keeps the client it
    /// began with.
    /// </summary>
    public void SetLeaderboardClientFromConfig() => _leaderboardClient = _remoteConfigService!.GetConfigBool(RemoteConfigKeys.FeatureFlagUseCloudCodeLeaderboard)
        ? NetworkInitializer.CheaterAwareLeaderboardClient
        : NetworkInitializer.LeaderboardClient;

    private ILeaderboardClient Client => _leaderboardClient ?? throw new NetworkingUnavailableException("The leaderboards wait for the remote configuration.");

    /// <summary>A row that the server does not have.</summary>
    public class LeaderboardEntry : ILeaderboardEntry
    {
        public string PlayerId { get; set; } = "";
        public string PlayerName { get; set; } = "";
        public int Rank { get; set; }
        public double Score { get; set; }
        public string? Tier { get; set; }
        public DateTime UpdatedTime { get; set; }
        public Dictionary<string, string>? Metadata { get; set; }
    }
}

/// <summary>Holds the one leaderboard service.</summary>
public class LeaderboardFactory : IFactory<ILeaderboardService>
{
    /// <summary>
    /// The same object for the life of the factory. A switch of clients happens inside it, so a
    /// reference that was kept follows the switch.
    /// </summary>
    public ILeaderboardService Instance { get; } = new LeaderboardService();

    public void Inject(IResolver resolver) => Instance.Inject(resolver);

    public void Initialize(Action<IService>? callback = null) => Instance.Initialize(callback);

    public void Cleanup() => Instance.Cleanup();
}

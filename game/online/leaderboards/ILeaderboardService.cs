using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking;

/// <summary>Posts the player's scores and reads the boards.</summary>
public interface ILeaderboardService : IService
{
    /// <summary>The largest group of players that one board shows.</summary>
    static int MaxBucketSize => 200;

    /// <summary>False when the score could not be posted.</summary>
    Task<bool> PostUserScore(string leaderboardId, double score, Dictionary<string, string>? metadata = null);

    Task<ILeaderboardEntry> GetUserScore(string leaderboardId);
    Task<IReadOnlyCollection<ILeaderboardEntry>> GetLeaderboardScoresForUser(string leaderboardId, int limit, int offset);
    Task<ILeaderboardVersions> GetArchivedVersions(string leaderboardId);
    Task<ILeaderboardVersionEntry> GetArchivedVersionPlayerScore(string leaderboardId, string versionId);
}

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

/// <summary>Places, tiers and pictures of leaderboard rows.</summary>
public static class ILeaderboardEntryExtensions
{
    private static readonly int[] LastRanks = [0, 4, 9, 19, 49, 74, 99, 199];

    /// <summary>The reward tier of a rank counted from 0, or -1.</summary>
    public static int GetLeaderboardTier(int rank) => rank < 0 ? -1 : Array.FindIndex(LastRanks, last => rank <= last);

    public static string[] GetLeaderboardRewardsFromTier(this ILeaderboardEntry? entry, IEventSettings? eventSettings) =>
        entry is not null && eventSettings is not null && GetLeaderboardTier(entry.Rank) is >= 0 and var tier ? eventSettings.GetLeaderboardRewardIds(tier) : [];

    public static Sprite? GetAvatarSprite(this ILeaderboardEntry? entry, IGlobalAssetDatabase? globalAssetDatabase) =>
        entry?.Metadata?.GetValueOrDefault(IPlayerProfileService.AvatarSaveKeyId) is { Length: > 0 } avatarId
        && globalAssetDatabase?.TryGetAvatarPortrait(avatarId, out var sprite) == true ? sprite : null;
}

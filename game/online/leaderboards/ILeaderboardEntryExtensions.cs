/*
 * Turns a leaderboard row into a reward tier, the reward ids of that tier and an avatar picture; a
 * missing row gives an empty or null result, not an exception.
 */
using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking;

/// <summary>Places, tiers and pictures of leaderboard rows.</summary>
public static class ILeaderboardEntryExtensions
{
    /// <summary>
    /// The last rank of each tier, in ascending order because the first match wins: rank 4 gives
    /// tier 1, rank 5 gives tier 2, and rank 200 matches nothing, which FindIndex reports as -1.
    /// </summary>
    private static readonly int[] LastRanks = [0, 4, 9, 19, 49, 74, 99, 199];

    /// <summary>The reward tier of a rank counted from 0, or -1.</summary>
    public static int GetLeaderboardTier(int rank) => rank < 0 ? -1 : Array.FindIndex(LastRanks, last => rank <= last);

    public static string[] GetLeaderboardRewardsFromTier(this ILeaderboardEntry? entry, IEventSettings? eventSettings) =>
        entry is not null && eventSettings is not null && GetLeaderboardTier(entry.Rank) is >= 0 and var tier ? eventSettings.GetLeaderboardRewardIds(tier) : [];

    /// <summary>
    /// An empty avatar id counts as none; PostUserScore stores one for a player without an avatar.
    /// </summary>
    public static Sprite? GetAvatarSprite(this ILeaderboardEntry? entry, IGlobalAssetDatabase? globalAssetDatabase) =>
        entry?.Metadata?.GetValueOrDefault(IPlayerProfileService.AvatarSaveKeyId) is { Length: > 0 } avatarId
        && globalAssetDatabase?.TryGetAvatarPortrait(avatarId, out var sprite) == true ? sprite : null;
}

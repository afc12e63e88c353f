namespace Services;

/// <summary>A row of a leaderboard; the first place has rank 0. The metadata is a JSON object of texts.</summary>
public sealed record LeaderboardRow(
    string PlayerId, string PlayerName, int Rank, double Score, string? Tier, DateTime UpdatedTime, string? Metadata);

/// <summary>One run of a leaderboard, from one reset to the next.</summary>
public sealed record LeaderboardRun(string Id, DateTime Start, DateTime End);

/// <summary>The finished runs, the newest first, and when the current one ends.</summary>
public sealed record LeaderboardArchive(
    string LeaderboardId, IReadOnlyList<LeaderboardRun> Runs, DateTime NextReset, string VersionId, int TotalArchivedVersions);

/// <summary>A player's place in a finished run.</summary>
public sealed record ArchivedRow(LeaderboardRun Run, LeaderboardRow Row);

/// <summary>Compares the players' scores.</summary>
public interface ILeaderboards
{
    /// <summary>Without metadata the row keeps what it has.</summary>
    Task AddScore(string leaderboardId, double score, IReadOnlyDictionary<string, string>? metadata);

    Task<LeaderboardRow> GetPlayerScore(string leaderboardId);

    Task<IReadOnlyList<LeaderboardRow>> GetScores(string leaderboardId, int offset, int limit);

    /// <summary>The player's row with so many before and after it.</summary>
    Task<IReadOnlyList<LeaderboardRow>> GetPlayerRange(string leaderboardId, int rangeLimit);

    Task<LeaderboardArchive> GetVersions(string leaderboardId);

    Task<ArchivedRow> GetVersionPlayerScore(string leaderboardId, string versionId);
}

/*
 * Turns the server's leaderboard answers into the objects behind the game's leaderboard
 * interfaces. Each class copies the values out of one server record in its constructor and calls
 * nothing on the backend. The nested ones build on each other: an archive wraps its runs, and an
 * archived row wraps the run it belongs to. Gaps in the server's answer are filled here, so a
 * reader meets a missing time as the earliest date and missing runs as an empty list, while tier
 * and metadata may stay null.
 */
using System.Text;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>A row of the server's leaderboard as the game reads it.</summary>
public class NexoLeaderboardEntry : ILeaderboardEntry
{
    public NexoLeaderboardEntry(LeaderboardRow row) : this(row.PlayerId, row.PlayerName, row.Rank, row.Score, row.Tier, row.UpdatedTime, row.Metadata) { }

    /// <summary>Takes the metadata as JSON.</summary>
    public NexoLeaderboardEntry(string playerId, string playerName, int rank, double score, string? tier, DateTime? updatedTime, string? metadata)
    {
        PlayerId = playerId;
        PlayerName = playerName;
        Rank = rank;
        Score = score;
        Tier = tier;
        // A row without a time sorts as the oldest and can't be told from one that really bears
        // DateTime.MinValue.
        UpdatedTime = updatedTime ?? DateTime.MinValue;
        Metadata = DeserializeMetadata(metadata);
    }

    public string PlayerId { get; set; }
    public string PlayerName { get; set; }
    public int Rank { get; set; }
    public double Score { get; set; }
    public string? Tier { get; set; }
    public DateTime UpdatedTime { get; set; }
    public Dictionary<string, string>? Metadata { get; set; }

    /// <summary>None for a text that is no JSON object of texts: a row without it is better than no row.</summary>
    public static Dictionary<string, string>? DeserializeMetadata(string? json)
    {
        // Having no metadata is normal, so it is answered without the error that unreadable text
        // logs.
        if (json is null)
            return null;
        try
        {
            return Records.Read<Dictionary<string, string>>(Encoding.UTF8.GetBytes(json), Engine.DataFormat.JSON);
        }
        catch (RecordException failure)
        {
            // The raw text goes into the log because the caller only gets null, the same as for a
            // row without metadata.
            Log.Error("NexoLeaderboardEntry :: Error deserializing metadata from leaderboard entry. "
                + $"Metadata value is: {json} || Exception message is: {failure.Message}");
            return null;
        }
    }
}

public class NexoLeaderboardVersion(LeaderboardRun run) : ILeaderboardVersion
{
    public string Id { get; set; } = run.Id;
    public DateTime Start { get; set; } = run.Start;
    public DateTime End { get; set; } = run.End;
}

/// <summary>
/// Flattens the archived row and keeps only the run as an object; tier, time and metadata have no
/// place in this interface.
/// </summary>
public class NexoLeaderboardVersionEntry(ArchivedRow archived) : ILeaderboardVersionEntry
{
    public ILeaderboardVersion Version { get; set; } = new NexoLeaderboardVersion(archived.Run);
    public string PlayerId { get; set; } = archived.Row.PlayerId;
    public string PlayerName { get; set; } = archived.Row.PlayerName;
    public int Rank { get; set; } = archived.Row.Rank;
    public double Score { get; set; } = archived.Row.Score;
}

public class NexoLeaderboardVersions(LeaderboardArchive archive) : ILeaderboardVersions
{
    public string LeaderboardId { get; set; } = archive.LeaderboardId;
    /// <summary>
    /// Copied into a new list typed by the interface, so changing Results leaves the server's
    /// record alone.
    /// </summary>
    public List<ILeaderboardVersion> Results { get; set; } = [.. (archive.Runs ?? []).Select(run => new NexoLeaderboardVersion(run))];
    public DateTime NextReset { get; set; } = archive.NextReset;
    public string VersionId { get; set; } = archive.VersionId;
    public int TotalArchivedVersions { get; set; } = archive.TotalArchivedVersions;
}

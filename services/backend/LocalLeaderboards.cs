/*
 * Ranks the players' stored scores together with those that Rivals supplies for the same run. The
 * calendar in ServerContent lists the runs of a leaderboard, the first being taken as the current
 * one. Rows builds the whole sorted table anew for each request, and the readers cut their page,
 * range or single row out of it. The public methods ask in the name of whoever is signed in; the
 * internal ones take the time and what else they need, so that LocalFunctions can use them inside
 * a request of its own.
 */
using System.Globalization;
using System.Text.Json;

namespace Services;

/// <summary>The scores of the local server's players among those of their <see cref="Rivals"/>.</summary>
internal sealed class LocalLeaderboards(LocalAccounts accounts, ServerContent content, Func<DateTime> now) : ILeaderboards
{
    /// <summary>Scores older than that are of no more use to anyone.</summary>
    private const int DaysKept = 60;

    private readonly Rivals _rivals = new(content);

    public Task AddScore(string leaderboardId, double score, IReadOnlyDictionary<string, string>? metadata)
    {
        // Time and metadata are fixed at the call: later changes to the caller's dictionary do not
        // reach the row.
        var time = now();
        var noted = metadata is null ? null : JsonSerializer.Serialize(metadata);
        return accounts.Ask(BackendArea.Leaderboards, (file, player) => AddScore(file, player, leaderboardId, score, noted, time));
    }

    public Task<LeaderboardRow> GetPlayerScore(string leaderboardId) => Ask((file, player, time) =>
        RowOf(player, Rows(file, leaderboardId, CurrentRun(leaderboardId, time), time)) ?? throw Missing(BackendReason.EntryNotFound, "The player has no score."));

    public Task<IReadOnlyList<LeaderboardRow>> GetScores(string leaderboardId, int offset, int limit) => Ask((file, _, time) =>
        Page(file, leaderboardId, offset, limit, time));

    public Task<IReadOnlyList<LeaderboardRow>> GetPlayerRange(string leaderboardId, int rangeLimit) => Ask<IReadOnlyList<LeaderboardRow>>((file, player, time) =>
    {
        var rows = Rows(file, leaderboardId, CurrentRun(leaderboardId, time), time);
        var rank = RowOf(player, rows)?.Rank ?? throw Missing(BackendReason.EntryNotFound, "The player has no score.");
        // Rank is also the index in the list. With rank 5 and limit 2, 3 rows are skipped and 5
        // taken, ranks 3 to 7. With rank 1 and limit 2 the negative skip counts as none, and Min
        // cuts the rows to 4, ranks 0 to 3.
        return [.. rows.Skip(rank - rangeLimit).Take(Math.Min(rank, rangeLimit) + 1 + rangeLimit)];
    });

    public Task<LeaderboardArchive> GetVersions(string leaderboardId) => Ask((_, _, time) => Versions(leaderboardId, time));

    public Task<ArchivedRow> GetVersionPlayerScore(string leaderboardId, string versionId) => Ask((file, player, time) => VersionRow(file, player, leaderboardId, versionId, time));

    internal int AddScore(LocalStore file, string player, string leaderboardId, double score, string? metadata, DateTime time)
    {
        var run = CurrentRun(leaderboardId, time);
        // The end itself no longer belongs to the run, just as Versions counts a run as finished
        // from that moment.
        if (time >= run.End)
            throw new BackendException(BackendArea.Leaderboards, BackendReason.InvalidArgument, "The run is over.");
        // Each new score also clears out old ones, whatever their player or leaderboard.
        file.Run("DELETE FROM score WHERE updated < ?1", Stamp(time.AddDays(-DaysKept)));
        // Where the row exists, a stored 50 and a new 30 give 80 if the leaderboard adds up, else
        // 50. Only one of two fixed expressions goes into the text; the values are bound as
        // parameters.
        return file.Run(
            $"""
            INSERT INTO score VALUES (?1, ?2, ?3, ?4, ?5, ?6)
            ON CONFLICT DO UPDATE SET
                score = {(content.Calendar.AddsUp(leaderboardId) ? "score + excluded.score" : "max(score, excluded.score)")},
                metadata = coalesce(excluded.metadata, metadata), updated = excluded.updated
            """,
            leaderboardId, run.Id, player, score, metadata, Stamp(time));
    }

    internal IReadOnlyList<LeaderboardRow> Page(LocalStore file, string leaderboardId, int offset, int limit, DateTime time) =>
        [.. Rows(file, leaderboardId, CurrentRun(leaderboardId, time), time).Skip(offset).Take(limit)];

    internal LeaderboardRow? PlayerRow(LocalStore file, string player, string leaderboardId, DateTime time) =>
        RowOf(player, Rows(file, leaderboardId, CurrentRun(leaderboardId, time), time));

    internal LeaderboardArchive Versions(string leaderboardId, DateTime time)
    {
        var current = CurrentRun(leaderboardId, time);
        List<LeaderboardRun> finished = [.. content.Calendar.RunsUntil(time, leaderboardId).Where(run => run.End <= time)];
        return new LeaderboardArchive(leaderboardId, finished, current.End, current.Id, finished.Count);
    }

    internal ArchivedRow VersionRow(LocalStore file, string player, string leaderboardId, string versionId, DateTime time)
    {
        var run = content.Calendar.RunsUntil(time, leaderboardId).FirstOrDefault(run => run.Id == versionId) ?? throw Missing(BackendReason.VersionNotFound, "There was no such run.");
        // A score that AddScore has cleared away since the run reads like one that never was.
        return new ArchivedRow(run, RowOf(player, Rows(file, leaderboardId, run, time)) ?? throw Missing(BackendReason.EntryNotFound, "The player had no score."));
    }

    private Task<T> Ask<T>(Func<LocalStore, string, DateTime, T> answer, [System.Runtime.CompilerServices.CallerMemberName] string call = "")
    {
        var time = now();
        return accounts.Ask(BackendArea.Leaderboards, (file, player) => answer(file, player, time), call);
    }

    private LeaderboardRun CurrentRun(string leaderboardId, DateTime time) =>
        content.Calendar.RunsUntil(time, leaderboardId).FirstOrDefault() ?? throw Missing(BackendReason.LeaderboardNotFound, $"There is no leaderboard \"{leaderboardId}\".");

    /// <summary>
    /// Rows hold rank 0 until they are sorted; equal scores get different ranks, so 90, 70, 70
    /// become 0, 1, 2. If the time is equal, too, the stable sort keeps rivals before players.
    /// Added scores can grow to infinity, which the JSON serializer refuses by default; the cap at
    /// double.MaxValue prevents that. The join leaves out scores without an account.
    /// </summary>
    private List<LeaderboardRow> Rows(LocalStore file, string leaderboardId, LeaderboardRun run, DateTime time)
    {
        var players = file.Read(
            "SELECT account, name, score, updated, metadata FROM score JOIN account ON id = account WHERE leaderboard = ?1 AND run = ?2",
            row => new LeaderboardRow(
                row.GetString(0), row.GetString(1), 0, Math.Min(row.GetDouble(2), double.MaxValue), null,
                DateTime.Parse(row.GetString(3), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind), row.IsDBNull(4) ? null : row.GetString(4)),
            leaderboardId, run.Id);
        // Who was there first stays in front.
        return [.. _rivals.At(time, leaderboardId, run, players).Concat(players)
            .OrderByDescending(row => row.Score).ThenBy(row => row.UpdatedTime)
            .Select((row, rank) => row with { Rank = rank })];
    }

    private static LeaderboardRow? RowOf(string player, List<LeaderboardRow> rows) => rows.Find(row => row.PlayerId == player);

    /// <summary>
    /// The round-trip format has a fixed width for times of one kind, so these stamps sort as text
    /// in order of time; the clearing in AddScore compares them that way.
    /// </summary>
    private static string Stamp(DateTime time) => time.ToString("O", CultureInfo.InvariantCulture);

    private static BackendException Missing(BackendReason reason, string message) => new(BackendArea.Leaderboards, reason, message);
}

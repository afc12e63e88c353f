/*
 * Turns leaderboard requests into named function calls on the server's leaderboard module and maps
 * the JSON answers to the game's leaderboard types. The requests go through Call, which reports
 * failures as NetworkingUnknownException; InitializeModule must have run before. A null answer
 * means a missing score in GetPlayerScore, an empty list in GetScoresMethod and a failure in the
 * archive methods.
 */
using System.Text.Json;
using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Vessick.Networking;

/// <summary>Reaches the leaderboards through the game's own functions on the server, which see who cheats.</summary>
public class CloudCodeLeaderboardClient : NetworkingSingleton<CloudCodeLeaderboardClient>, ILeaderboardClient, ICloudCodeModuleConsumer
{
    /// <summary>The message that tells a missing score from every other failure.</summary>
    public const string EntryNotFoundMessage = "EntryNotFound";

    public const int MaxGetRequestSize = 50;

    private IServerFunctions? _functions;

    public void InitializeModule() => _functions = Backend.Current.Functions;

    public Task PostScore(string leaderboardId, double score, Dictionary<string, string>? metadata) =>
        Call<object>("PostScore", ("leaderboardId", leaderboardId), ("score", score), ("metadata", metadata));

    /// <summary>
    /// The exception is thrown outside Call, so it keeps its own type and callers can tell a player
    /// without a score from a failed request.
    /// </summary>
    public async Task<ILeaderboardEntry> GetPlayerScore(string leaderboardId) =>
        await Call<LeaderboardRow>("GetPlayerScore", ("leaderboardId", leaderboardId)) is { } row
            ? Entry(row)
            : throw new NetworkingDataNotFoundException(EntryNotFoundMessage);

    /// <summary>Asks for all parts of a long list at once.</summary>
    public async Task<IReadOnlyCollection<ILeaderboardEntry>> GetScores(string leaderboardId, int limit, int offset)
    {
        var chunks = new List<Task<List<LeaderboardRow>>>();
        // The last part takes only what is left. A limit of 120 from offset 10 gives starts 10, 60
        // and 110 with sizes 50, 50 and 20.
        for (var start = offset; start < offset + limit; start += MaxGetRequestSize)
            chunks.Add(GetScoresMethod(leaderboardId, Math.Min(MaxGetRequestSize, offset + limit - start), start));
        Log.Info($"{nameof(CloudCodeLeaderboardClient)} - {nameof(GetScores)} :: Fetching {limit} entries in {chunks.Count} chunks.");
        // WhenAll returns the parts in the order they were asked for, whichever answers first, so
        // the rows stay in the order of their offsets. One failed part fails the whole list.
        return [.. (await Task.WhenAll(chunks)).SelectMany(rows => rows).Select(Entry)];
    }

    public Task<IReadOnlyCollection<ILeaderboardEntry>> GetPlayerRange(string leaderboardId, int rangeLimit) => throw new NotImplementedException();

    public async Task<ILeaderboardVersions> GetArchivedVersions(string leaderboardId) =>
        new NexoLeaderboardVersions(Loaded(await Call<LeaderboardArchive>("GetArchivedVersions", ("leaderboardId", leaderboardId))));

    public async Task<ILeaderboardVersionEntry> GetArchivedVersionPlayerScore(string leaderboardId, string versionId) =>
        new NexoLeaderboardVersionEntry(Loaded(
            await Call<ArchivedRow>("GetArchivedVersionPlayerScore", ("leaderboardId", leaderboardId), ("versionId", versionId))));

    protected virtual async Task<List<LeaderboardRow>> GetScoresMethod(string leaderboardId, int limit, int offset) =>
        await Call<List<LeaderboardRow>>("GetScores", ("leaderboardId", leaderboardId), ("offset", offset), ("limit", limit)) ?? [];

    private static ILeaderboardEntry Entry(LeaderboardRow row) =>
        new NexoLeaderboardEntry(row.PlayerId, row.PlayerName, row.Rank, row.Score, row.Tier, null, row.Metadata);

    private static T Loaded<T>(T? value) where T : class => value ?? throw new NetworkingUnknownException("Loaded value couldn't be deserialized.");

    private async Task<T?> Call<T>(string function, params (string Name, object? Value)[] arguments) where T : class
    {
        try
        {
            // The argument names must differ within a call, or ToDictionary throws.
            var answer = await _functions!.Call("LeaderboardModule", function, arguments.ToDictionary(argument => argument.Name, argument => argument.Value));
            // Parsing stays inside the try, so malformed JSON reaches the caller as the same
            // exception as a failed call.
            return answer is null ? null : JsonSerializer.Deserialize<T>(answer);
        }
        catch (Exception failure)
        {
            throw new NetworkingUnknownException(failure.Message, failure);
        }
    }
}

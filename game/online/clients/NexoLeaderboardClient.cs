using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Posts scores to the backend's leaderboards and reads them.</summary>
public class NexoLeaderboardClient : NetworkingSingleton<NexoLeaderboardClient>, ILeaderboardClient
{
    private static ILeaderboards Leaderboards => Backend.Current.Leaderboards;

    public Task PostScore(string leaderboardId, double score, Dictionary<string, string>? metadata) => Call(async () =>
    {
        await Leaderboards.AddScore(leaderboardId, score, metadata);
        return true;
    });

    public Task<ILeaderboardEntry> GetPlayerScore(string leaderboardId) =>
        Call<ILeaderboardEntry>(async () => new NexoLeaderboardEntry(await Leaderboards.GetPlayerScore(leaderboardId)));

    public Task<IReadOnlyCollection<ILeaderboardEntry>> GetScores(string leaderboardId, int limit, int offset) =>
        Call(async () => Entries(await Leaderboards.GetScores(leaderboardId, offset, limit)));

    public Task<IReadOnlyCollection<ILeaderboardEntry>> GetPlayerRange(string leaderboardId, int rangeLimit) =>
        Call(async () => Entries(await Leaderboards.GetPlayerRange(leaderboardId, rangeLimit)));

    public Task<ILeaderboardVersions> GetArchivedVersions(string leaderboardId) =>
        Call<ILeaderboardVersions>(async () => new NexoLeaderboardVersions(await Leaderboards.GetVersions(leaderboardId)));

    public Task<ILeaderboardVersionEntry> GetArchivedVersionPlayerScore(string leaderboardId, string versionId) =>
        Call<ILeaderboardVersionEntry>(async () => new NexoLeaderboardVersionEntry(await Leaderboards.GetVersionPlayerScore(leaderboardId, versionId)));

    public static NetworkingException CreateNetworkingException(Exception failure) => BackendFailures.OfLeaderboards(failure);

    private static IReadOnlyCollection<ILeaderboardEntry> Entries(IReadOnlyList<LeaderboardRow> rows) => [.. rows.Select(row => new NexoLeaderboardEntry(row))];

    private static async Task<T> Call<T>(Func<Task<T>> call)
    {
        try
        {
            return await RequestUtils.CallToNexoWithAuthCheck(call);
        }
        catch (Exception failure)
        {
            throw CreateNetworkingException(failure);
        }
    }
}

/*
 * Merges event scores by leaderboard and posts what has gathered, one board after the other.
 * LeaderboardCacheSubmission is the store, with at most one row per board, and the service reads
 * it through _queuedSubmission when SendDataToNetworkService runs. The outcome of the batch goes
 * both to OnComplete and to the return value, and one failed board makes it false for the whole
 * batch.
 */
using Vessick.Networking.Utility;

namespace Vessick.Networking;

/// <summary>One score to post.</summary>
public readonly record struct LeaderboardSubmission(string LeaderboardId, double Score, Dictionary<string, string>? Metadata = null);

/// <summary>Keeps the newest score of each leaderboard, in the order in which the boards first came.</summary>
public class LeaderboardCacheSubmission : ICacheSubmission<List<LeaderboardSubmission>>
{
    private readonly List<LeaderboardSubmission> submissions = [];

    public bool HasData => submissions.Count > 0;
    public Action<bool>? OnComplete { get; set; }

    public void AddData(List<LeaderboardSubmission> newData)
    {
        foreach (var submission in newData)
        {
            // Looks for the row of the same board. With A and B stored, a new B stops at place 1
            // and replaces that row, while C runs on to place 2, which equals Count, and is
            // appended. Scores are not compared, so the newer one wins even when it is lower.
            var place = 0;
            while (place < submissions.Count && submissions[place].LeaderboardId != submission.LeaderboardId)
                place++;
            if (place < submissions.Count)
                submissions[place] = submission;
            else
                submissions.Add(submission);
        }
    }

    /// <summary>
    /// Hands out the live list and not a copy, so a later AddData or ClearData shows through to
    /// whoever holds it.
    /// </summary>
    public List<LeaderboardSubmission> GetData() => submissions;

    public void ClearData() => submissions.Clear();
}

/// <summary>Sends event scores in batches.</summary>
public interface IEventLeaderboardSubmissionCacheService : IService
{
    Task SubmitData(List<LeaderboardSubmission> data, Action<bool>? onComplete = null);
    Task Flush();
}

/// <summary>Posts twice a minute at most. A score that fails is dropped: the next one is at least as high.</summary>
public class EventLeaderboardSubmissionCacheService() : RequestCacheService<List<LeaderboardSubmission>, LeaderboardCacheSubmission>(30_000, 1_000, true),
    IEventLeaderboardSubmissionCacheService
{
    private IFactory<ILeaderboardService> leaderboardFactory = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
    }

    protected override async Task<bool> SendDataToNetworkService()
    {
        var success = true;
        // The array is a snapshot: a score added during one of the awaits would change the list,
        // and enumerating the list itself would then throw.
        foreach (var (leaderboardId, score, metadata) in _queuedSubmission.GetData().ToArray())
        {
            if (await leaderboardFactory.Instance.PostUserScore(leaderboardId, score, metadata))
                continue;
            success = false;
            Log.Warning($"{nameof(EventLeaderboardSubmissionCacheService)} :: {nameof(SendDataToNetworkService)} - Submission failed for leaderboard {leaderboardId}");
        }
        _queuedSubmission.OnComplete?.Invoke(success);
        return success;
    }
}

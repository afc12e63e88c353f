namespace Vessick.Networking;

/// <summary>Sends the player's score of the running event to its leaderboard.</summary>
public class EventLeaderboardController : PassiveService;

/// <summary>Makes a service for one leaderboard.</summary>
public class LeaderboardFactory : PassiveService, IFactory<ILeaderboardService>
{
    public ILeaderboardService Instance => throw new NotSupportedException("There are no leaderboards.");
}

public class EventLeaderboardSubmissionCacheService : PassiveService, IEventLeaderboardSubmissionCacheService;

namespace Vessick.Networking;

/// <summary>Sends the player's score of the running event to its leaderboard.</summary>
public class EventLeaderboardController : PassiveService;

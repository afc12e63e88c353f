namespace Vessick.Presentation;

/// <summary>A screen that lists a leaderboard.</summary>
public interface ILeaderboardPanel : IPanel
{
    void SetDataAndShow(string leaderboardId);
}

using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The leader of a gang between two of the others, alive. Each is the figure that has the name of its portrait.</summary>
public class GangLineUp : Component
{
    private const float LargestScale = 1.5f;

    private static readonly Vector2 LeadersRoom = new(440, 480);
    private static readonly Vector2 FollowersRoom = new(260, 300);

    [Stored] public Skeleton leader = null!;
    [Stored] public Skeleton[] followers = [];

    /// <summary>For a leader of whom there is only a picture.</summary>
    [Stored] public SceneObject poster = null!;

    public void Show(Sprite? leaderPortrait, Sprite?[] followerPortraits)
    {
        var isAlive = leader.StandFor(leaderPortrait, LeadersRoom, LargestScale);
        poster.Active = !isAlive;
        // Different faces first.
        Sprite?[] faces = isAlive ? [.. followerPortraits.Distinct(), .. followerPortraits] : [];
        foreach (var (place, follower) in followers.Index())
            follower.StandFor(place < followerPortraits.Length ? faces.ElementAtOrDefault(place) : null, FollowersRoom, LargestScale);
    }
}

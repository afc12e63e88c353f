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
        var isAlive = Cast(leader, leaderPortrait, LeadersRoom);
        poster.Active = !isAlive;
        // Different faces first.
        Sprite?[] faces = isAlive ? [.. followerPortraits.Distinct(), .. followerPortraits] : [];
        foreach (var (place, follower) in followers.Index())
            Cast(follower, place < followerPortraits.Length ? faces.ElementAtOrDefault(place) : null, FollowersRoom);
    }

    private static bool Cast(Skeleton figure, Sprite? portrait, Vector2 room)
    {
        figure.Data = portrait is null ? null : Engine.Assets.System.Find("figure:" + Path.GetFileName(portrait.Name)) as SkeletonData;
        figure.Object.Parent!.Active = figure.Data is not null;
        if (figure.Data is null)
            return false;
        figure.Set("idle", loop: true);
        figure.Advance(0);
        var size = figure.LocalBounds;
        figure.Object.LocalScale = new Vector2(MathF.Min(LargestScale, MathF.Min(room.X / size.Width, room.Y / size.Height)));
        return true;
    }
}

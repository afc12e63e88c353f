using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>The lids of the crates. Each lies hidden behind its shut crate, and flies off when that bursts open.</summary>
internal static class CrateLids
{
    [Template("crates/tin")]
    private static SceneObject Tin() => Lid("tin");

    [Template("crates/brass")]
    private static SceneObject Brass() => Lid("brass");

    [Template("crates/lantern")]
    private static SceneObject Lantern() => Lid("lantern");

    [Template("crates/house")]
    private static SceneObject House() => Lid("house");

    [Template("crates/arms")]
    private static SceneObject Arms() => Lid("arms");

    [Template("crates/battle")]
    private static SceneObject Battle() => Lid("battle");

    [Template("crates/free")]
    private static SceneObject Free() => Lid("free");

    private static SceneObject Lid(string crate)
    {
        var place = new SceneObject("Lid");
        place.Add<Box>().Fill();
        var flight = place.Add<FollowPathVFX>();
        flight.lid = place.AddPicture($"crates/crate-{crate}-lid").PlaceAt(0.5f, 0.5f, 0, 0, 416, 416).Object;
        (flight.animationDuration, flight.tweenEase) = (0.6f, Ease.Linear);
        flight.pathPoints = [Vector2.Zero, new(20, 260), new(110, 620), new(300, 1100), new(900, 2400)];
        return place;
    }
}

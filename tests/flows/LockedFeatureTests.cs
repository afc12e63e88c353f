/*
 * Taps each free cover called "Locked" in a taught player's tower and collects the texts that name
 * an episode.
 */
using Headless;

namespace Tests.Flows;

/// <summary>What a player meets of the features that open in later episodes.</summary>
public sealed class LockedFeatureTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);
    private readonly Newcomer _newcomer;

    public LockedFeatureTests()
    {
        _newcomer = new Newcomer(_player);
        // The covers are looked for only once the tower is up, or the loop could find none.
        _player.WaitFor("Evict!");
        _player.Wait(1);
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Every_lock_says_when_it_opens()
    {
        var told = new List<string>();
        foreach (var cover in _newcomer.Free().Where(static thing => thing.Id == "Locked"))
        {
            _player.Tap(cover.At);
            _player.Wait(0.5);
            // Single wants exactly one such text on the screen, so the tooltip of the cover before
            // must be gone by now.
            told.Add(Assert.Single(_player.Look().Things, static thing => thing.Text.Contains("during episode", StringComparison.OrdinalIgnoreCase)).Text);
        }
        Assert.All(["episode 2", "episode 4"], feature => Assert.Contains(told, text => text.Contains(feature, StringComparison.OrdinalIgnoreCase)));
        Assert.Empty(_player.Errors);
    }
}

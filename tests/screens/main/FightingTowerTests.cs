using Headless;
using Marrowby.UI;
using Vessick.Presentation;

namespace Tests.Screens.Main;

public sealed class FightingTowerTests
{
    [Fact]
    public void Only_rooms_in_sight_fight_and_they_are_heard_sparingly_and_not_below_a_panel()
    {
        using var tower = new PlayedTower(height: 720);
        var player = tower.Player;
        BusyTower.Reach(player);
        player.SkipGreetings();
        var fights = tower.Views.Select(view => view.generatorSimulator!.automationTransition.automationAttackSequence!).ToList();
        player.Wait(3, 0.1);
        Assert.All(fights, fight => Assert.True(fight.IsDue));
        Assert.InRange(fights.Count(fight => fight.IsActiveAndEnabled), 2, fights.Count - 1);

        var starts = Listen(10);
        Assert.True(starts.Count > 10);
        Assert.All(starts.Zip(starts.Skip(FightSounds.MostInASecond)), pair => Assert.True(pair.Second - pair.First >= 0.99));

        player.Open(nameof(QuitPanel));
        player.Wait(0.5, 0.1);
        Assert.Empty(Listen(4));
        Assert.Empty(player.Errors);

        List<double> Listen(double seconds)
        {
            player.Ears.Take();
            player.Wait(seconds, 0.05);
            return [.. player.Ears.Take().Where(sound => sound.Name.StartsWith("Tower_", StringComparison.Ordinal)).Select(sound => sound.Seconds)];
        }
    }
}

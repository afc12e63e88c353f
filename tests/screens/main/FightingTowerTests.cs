using System.Numerics;
using Headless;
using Vessick.Presentation;

namespace Tests.Screens.Main;

public sealed class FightingTowerTests
{
    [Fact]
    public void Fights_cost_little_are_heard_sparingly_and_not_at_all_out_of_sight_or_below_a_panel()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        tower.Have(1e4);
        player.Host.Run(tower.Room(1).Buy);
        player.Host.Run(tower.Room(2).Buy);
        player.Wait(10, 0.1);
        var fights = tower.Views[..2].Select(view => view.generatorSimulator!.automationTransition.collectionAttackSequence!).ToList();
        // Only the sound of a blow takes a few bytes; the frames between take none.
        Assert.Equal(0, Allocated.By(() => player.Step(6)));

        fights.ForEach(fight => (fight.minAttackInterval, fight.maxAttackInterval) = (0.45f, 0.5f));
        var starts = Listen(10);
        Assert.True(starts.Count > 20);
        Assert.All(starts.Zip(starts.Skip(FightSounds.MostInASecond)), pair => Assert.True(pair.Second - pair.First >= 0.99));

        Lift(12);
        Assert.All(fights, fight => Assert.False(fight.IsActiveAndEnabled));
        Assert.Empty(Listen(2));
        Lift(-12);
        Assert.NotEmpty(Listen(2));

        player.Open("QuitPanel");
        player.Wait(0.5, 0.1);
        Assert.Empty(Listen(2));
        Assert.All(fights, fight => Assert.True(fight.IsActiveAndEnabled));
        Assert.Equal(0, Allocated.By(() => player.Step(20)));
        Assert.Empty(player.Errors);

        void Lift(float units)
        {
            player.Host.Run(() => Array.ForEach(tower.Views, view => view.Object.Position += new Vector2(0, units)));
            player.Step();
        }

        List<double> Listen(double seconds)
        {
            player.Ears.Take();
            player.Wait(seconds, 0.05);
            return [.. player.Ears.Take().Where(sound => sound.Name.StartsWith("Tower_", StringComparison.Ordinal)).Select(sound => sound.Seconds)];
        }
    }
}

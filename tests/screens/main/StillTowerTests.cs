using Marrowby.UI;
using Tests.EngineLayer;

namespace Tests.Screens.Main;

public sealed class StillTowerTests
{
    [Fact]
    public void A_second_in_which_nothing_happens_in_the_tower_costs_no_memory()
    {
        using var tower = new PlayedTower();
        var host = tower.Player.Host;
        tower.Player.Wait(10);
        host.Run(() => host.Part<Renderer>().Target = new MemoryTarget(540, 960));
        tower.Player.Wait(1);

        Assert.Equal(0, Allocated.By(() => tower.Player.Step(30)));
    }

    [Fact]
    public void A_gain_that_changes_no_figure_of_a_fortune_is_counted_up_without_memory()
    {
        using var stage = new Stage();
        var counter = stage.Host.Run(() => stage.Host.Scenes.Active.Add("counter").Add<AmountCounter>());
        stage.Host.Run(() =>
        {
            (counter.text, counter.gainSeconds) = (counter.Object.Add<Label>(), 6);
            counter.Show(1.5e12);
            counter.Show(1.5e12 + 1e6);
        });

        Assert.Equal(0, Allocated.By(() => stage.Host.Step(1)));
        Assert.Equal("1.5T", counter.text!.Text);
    }
}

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
}

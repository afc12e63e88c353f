using Headless;
using Plovent.Framework;
using Tests.Headless;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.BattleScene;

public sealed class HubTests : Arena
{
    [Fact]
    public void The_hub_leads_to_a_filled_armoury_and_the_middle_tab_closes_both()
    {
        Player.Recruit(0, "mara");
        Player.Host.Run(() => Tower.Resolve<IFTUEProgressService>().CompleteFTUEMoment("ftue_daily"));

        Press("Footer_Battle", "Manage");
        Player.WaitFor("CollectionWeaponItemButton_" + BattleShortcuts.WeaponOf("mara"));
        Press("Footer_Rooms");
        Player.Wait(0.5, 0.1);

        Assert.Equal((false, false, false), (Player.Shows<BattleHubPanel>(), Player.Shows<WeaponUpgradableCurrencyPanel>(), Player.Shows<GeneratorUpgradableCurrencyPanel>()));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void The_daily_tile_follows_the_schedule() => Player.Host.Run(() =>
    {
        var (tile, actions) = (Tower.Find<DailyBattleBattleHubModeContainer>(), Tower.Resolve<IActionService>());
        foreach (var (state, isScheduled, canSearch) in (ReadOnlySpan<(LimitedTimeActivityScheduledState, bool, bool)>)[
            (LimitedTimeActivityScheduledState.Future, true, false), (LimitedTimeActivityScheduledState.Active, true, true), (LimitedTimeActivityScheduledState.Error, false, false)])
        {
            var change = actions.Get<DailyBattleScheduleStateChangeAction>();
            change.Initialize(state);
            actions.Dispatch(change);
            Assert.Equal((isScheduled, !isScheduled, canSearch), (tile.activeContainer.Active, tile.inactiveContainer.Active, tile.openDailyBattlePanelButton.Object.Active));
        }
    });
}

using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;
using Vessick.Simulation;
using Vessick.Systems;

namespace Headless;

/// <summary>Short ways to the daily battle and through it.</summary>
public static class DailyBattles
{
    public static IEnergy Matches(this Player player) => player.Host.Run(() => player.Get<IEnergyService>().Get("pvp_energy"));

    /// <summary>From the tower through a whole battle to the hub.</summary>
    public static void FightDaily(this Player player)
    {
        player.OpenHub();
        player.FindOpponent();
        player.BeginDailyFight();
        player.FinishDailyFight();
    }

    /// <summary>Opens the hub in any episode, without its lesson.</summary>
    public static void OpenHub(this Player player)
    {
        player.WaitForLoad();
        player.SkipGreetings();
        player.Host.Run(() => player.Get<IFTUEProgressService>().CompleteFTUEMoment("ftue_daily"));
        player.Press("Footer_Battle");
        player.Wait(0.5, 0.1);
    }

    /// <summary>From the hub to the preview; answers the battle that was found.</summary>
    public static IBattleData FindOpponent(this Player player)
    {
        player.Press("PvpDailyBattle");
        player.Press("PvpSearch");
        player.Wait(3, Player.LongestFrame);
        player.WaitFor("PvpPreviewFight");
        player.Wait(0.3, 0.1);
        return player.Host.Run(() => player.Get<IBattleProgressService>().LastSeenBattle!);
    }

    /// <summary>From the preview into the fight, with the strongest.</summary>
    public static void BeginDailyFight(this Player player)
    {
        player.Press("PvpPreviewFight");
        player.Pick();
        player.Press("SelectionFight");
    }

    /// <summary>From the fight back to the hub, through the result and its crate.</summary>
    public static void FinishDailyFight(this Player player)
    {
        player.WatchBattle(Player.LongestFrame);
        player.Press(player.Look().Find("ResultOnwards") is null ? "ResultContinue" : "ResultOnwards");
        var (hub, crate) = player.Host.Run(() => (player.Host.Scenes.Find<BattleHubPanel>()!, player.Host.Scenes.Find<RewardPanel>()!));
        player.WaitUntil(
            () =>
            {
                if (crate.IsBeingPresented())
                    crate.Hide();
                return hub.IsBeingPresented();
            },
            what: "the hub");
        player.Wait(1, 0.1);
    }
}

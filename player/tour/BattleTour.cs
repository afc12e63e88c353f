/*
 * Grants a team and closes the store's lesson first, then wins a mini battle, loses to one tenant,
 * shows the hub and the loading screen, and beats another tenant. A battle runs from Challenge
 * through preview and team to WatchBattle, which plays it to its end; Fight holds these steps for
 * the battles that are won.
 */
using Marrowby.UIFlow;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Headless;

/// <summary>A mini battle and a tenant that are won, a tenant who wins, and the hub.</summary>
public sealed class BattleTour : Tour
{
    protected override void Walk()
    {
        Player.WaitFor("GeneratorBuyButton_mg_stage001_gen01");
        Player.Recruit(2);
        Run(() => Player.Container!.Resolve<IFTUEProgressService>().CompleteFTUEMoment("ftue_store"));
        // The recruits bring an offer, which is another tour's.
        Run(static () => ScreenTurns.Current.PromiseTower(float.MaxValue));
        WinAMiniBattle();
        LoseToATenant();
        Visit<BattleHubPanel>("battle-hub");
        Visit<BattleLoadingPanel>("battle-loading");
        BeatATenant();
    }

    private void WinAMiniBattle()
    {
        Player.Challenge("MiniBattle_Ep001_01");
        Stop("battle-preview");
        Fight();
        Stop("battle-won");
        Press("ResultContinue");
        LeaveAll();
    }

    /// <summary>
    /// Goes through the steps of Fight one by one, to stop between them and to name the team
    /// itself.
    /// </summary>
    private void LoseToATenant()
    {
        Player.Challenge("BossBattle_Ep005");
        Stop("tenant-preview");
        Press("PreviewTags");
        Visit("battle-tags");
        Press("PreviewFight");
        Stop("team-empty");
        Player.Have(500, "shrd_currency_battle");
        Player.Pick("korr", "mara", "pim", "tobb", "isolde");
        Stop("team", 1.5);
        Press("SelectionFight");
        // Stops in mid-battle, before WatchBattle plays the rest.
        Stop("battle", 2.3);
        Player.WatchBattle(Player.LongestFrame);
        Stop("battle-lost");
        Press("ResultWeapons");
        Visit("armoury");
        Press("ResultStore");
        Visit("store-after-a-loss");
        Press("ResultNotNow");
        LeaveAll();
    }

    private void BeatATenant()
    {
        Player.Challenge("BossBattle_Ep001");
        Fight();
        // Nothing leaves the result here, so this battle has to come last.
        Stop("tenant-beaten", 3);
    }

    private void Fight()
    {
        Press("PreviewFight");
        Player.Pick();
        Press("SelectionFight");
        Player.WatchBattle(Player.LongestFrame);
    }
}

/*
 * Plays a scripted path through the game and calls stop with a name at each sight, such as
 * "splash" or "rooms". Take runs the scenes in a fixed order; later ones build on the balances,
 * goals and progress that earlier ones left with the same player, so they cannot be swapped
 * freely. Screens are reached by pressing buttons as a player would, or by showing a panel
 * directly through Run and Panel. Press waits for its button and Stop lets time pass before it
 * reports, which keeps the script in step with the game.
 */
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Headless;

/// <summary>Leads a player who has never played to every screen, in any language, and stops at each when it has come to rest.</summary>
public sealed class Tour(Player player, Action<string> stop)
{
    private const string Lumen = "mg_currency_game";
    private const string Cogs = "mg_currency_soft";
    private const string Mara = "mg_upgradeable_gen01_worker01";
    private const string Weapon = "mg_battle_weapon_01";

    public void Take()
    {
        SeeTheStart();
        SeeTheFirstRooms();
        SeeABattle();
        SeeABusyTower();
        SeeTheCollections();
        SeeCratesAndNewcomers();
        SeeMessages();
        SeeTheWayUp();
    }

    private void SeeTheStart()
    {
        Stop("splash", 0.6);
        player.WaitFor("AgreeButton");
        Stop("privacy");
        player.Tap("AgreeButton");
        player.WaitFor("DeclineButton");
        Stop("analytics");
        Press("DeclineButton");
        player.WaitFor("GeneratorBuyButton_mg_stage001_gen01");
        Stop("first-lesson", 3);
        // It is left open: closing it leads to the next episode.
        Run(() => Panel<NewEpisodesAvailablePanel>().Show());
        Stop("more-tower");
        player.Host.Run(Player.Teach);
        player.Restart();
    }

    private void SeeTheFirstRooms()
    {
        Press("GeneratorBuyButton_mg_stage001_gen01");
        // The panel is looked up once, here; the wait then keeps asking that same object. A
        // missing panel throws at once instead of being waited for.
        player.WaitUntil(Panel<CharacterIntroGarvanPanel>().IsBeingPresented, what: "the first Garvan");
        Visit("newcomer", seconds: 3);
        Stop("first-room", 3);
        for (var round = 0; round < 3; round++)
        {
            Press("GeneratorCollectButton_mg_stage001_gen01");
            player.Wait(2.5, 0.1);
        }
        Press("GoalClaimButton_mg_goal_e1_a1");
        Stop("goal-complete");
        Press("Claim");
        // Shorter than the usual second, to catch the reward on its way; the wait after it lets
        // the movement end.
        Stop("flying-reward", 0.4);
        player.Wait(2);
        Press("icon-info");
        Visit("new-goal");
        Press("icon-info");
        Visit("goal");
        player.Have(1e4, Lumen);
        Press("GeneratorAutomateButton_mg_stage001_gen01");
        Visit("automation");
        Press("Footer_Rooms");
        Visit("first-rooms");
        Press("Footer_Garvans");
        Visit("first-guild");
        // Press would wait until nothing hinders the button. Tapping its place works even while it
        // is hindered, but it must be on the screen, since a null from Find fails here.
        player.Tap(player.Look().Find("EventEnter")!.At);
        Stop("locked", 0.5);
        player.Wait(4, 0.1);
    }

    private void SeeABattle()
    {
        player.ClaimGoals(3);
        Run(() => player.Container!.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01"));
        Stop("stairs-barred");
        Press("BossBattleButton");
        Stop("battle-preview");
        Press("PreviewFight");
        Stop("battle", 1.2);
        player.WaitFor("ResultContinue");
        Stop("battle-result");
        Press("ResultContinue");
        LeaveAll();
    }

    private void SeeTheWayUp()
    {
        Visit<EpisodeIntroductionPanel>("episode-introduction");
        var content = player.Host.Run(() => player.Container!.Resolve<IContent>("mg_content"));
        // Claims one goal at a time and asks the current stage again after each; only a stage that
        // can ascend, or an exception, ends the loop.
        while (!player.Host.Run(content.currentStage.CanAscend))
            player.ClaimGoals(1);
        LeaveAll();
        Press("BossBattleButton");
        Stop("tenant");
        Press("PreviewFight");
        // Nothing waits for a result button here, so these twelve seconds have to cover the whole
        // fight.
        Stop("tenant-result", 12);
        LeaveAll();
        Run(() =>
        {
            content.BeginAscension();
            content.EndAscension(0);
        });
        player.Wait(0.5);
        // The reward panel is put away first; only then is the end of the episode awaited.
        Run(Panel<RewardPanel>().Hide);
        player.WaitUntil(Panel<FullscreenImagePanel>().IsBeingPresented, what: "the end of the episode");
        Stop("episode-complete");
    }

    private void SeeABusyTower()
    {
        BusyTower.Reach(player);
        player.Restart();
        // A thing's Place is the type name of the panel above it, so comparing with nameof tells
        // that something of this panel can be seen.
        player.WaitUntil(() => player.Look().Things.Any(static thing => thing.Place == nameof(NextEpisodePanel)), what: "the next episode");
        Stop("next-episode", 3);
        LeaveAll();
        Stop("tower", 3);
        player.Scroll(player.Host.Run(static () => Screen.Size / 2), 40);
        Stop("tower-top");
        // Twice the way back: 40 one way and 80 the other end 40 beyond the starting point, unless
        // the tower stops earlier.
        player.Scroll(player.Host.Run(static () => Screen.Size / 2), -80);
        Stop("tower-foot");
        player.Restart(TimeSpan.FromHours(27.5));
        player.WaitUntil(() => player.Look().Things.Any(static thing => thing.Place == nameof(WelcomeBackPanel)), what: "the welcome");
        Stop("welcome-back");
        LeaveAll();
    }

    private void SeeTheCollections()
    {
        Press("Footer_Rooms");
        Stop("rooms");
        // Takes the first free icon without waiting as Press does; First throws if there is none,
        // so the Stop before it must have let the list appear.
        player.Tap(player.Look().Things.First(static thing => thing is { Id: "icon-info", Hindrance: null }).At);
        Visit("room-details");
        // Have sets a balance and does not add to it. With 1 part the button leads to the missing
        // parts; the later call makes it 30, not 31, and the same button then leads to the
        // upgrade.
        player.Have(1, "mg_upgradeable_gen01");
        Press("CollectionGeneratorUpgradeButton_mg_upgradeable_gen01");
        Visit("missing-parts");
        player.Have(12_450, Cogs);
        player.Have(30, "mg_upgradeable_gen01");
        Press("CollectionGeneratorUpgradeButton_mg_upgradeable_gen01");
        Visit("room-upgrade");
        LeaveAll();

        player.Have(30, Mara);
        player.Have(30, Weapon);
        player.Have(900, "shrd_currency_battle");
        Press("Footer_Garvans");
        Stop("guild");
        Press("CollectionCharacterItemButton_" + Mara);
        Stop("details");
        Press("DetailsPanelCharacterUpgradeButton_" + Mara);
        Visit("upgrade");
        Press("DetailsPanelWeaponUpgradeButton_" + Weapon);
        Visit("weapon-upgrade");
        Press("Skill");
        Stop("skill", 0.5);
        Press("icon-search");
        Stop("card-details");
        LeaveAll();
        Press("Footer_Garvans");
        player.Wait(0.5);
        player.Scroll(player.Host.Run(static () => Screen.Size / 2), -14);
        Stop("guild-foot");
        LeaveAll();
    }

    private void SeeCratesAndNewcomers()
    {
        Run(() =>
        {
            Panel<RewardPanel>().Show();
            // The prizes are listed by hand instead of being drawn with CalculateRewards, so they
            // are the same on every tour. Their order matters: the Cogs come second, where
            // "prize-cogs" expects them after one TapItem.
            Panel<RewardPanel>().Configure(
                player.Container!.Resolve<IReward>("mg_gacha_lantern"),
                [new("mg_upgradeable_global01", 1), new(Cogs, 1250), new("mg_upgradeable_gen03", 12), new(Weapon, 3), new(Mara, 4)]);
        });
        Stop("crate");
        Press("Tap");
        Stop("prize", 3);
        Press("TapItem");
        Stop("prize-cogs", 2);
        Press("Skip");
        Stop("prizes", 2);
        LeaveAll();
        player.Do("""{"$type": "CharacterIntroMonsterFlowItemData", "generatorId": "mg_upgradeable_gen03"}""");
        Stop("new-room", 3);
        LeaveAll();
    }

    private void SeeMessages()
    {
        player.Do("""{"$type": "ExplainerFlowItemData", "explainerId": "ftue_income"}""");
        Visit("explainer");
        Visit<NetworkConnectionLostPanel>("no-connection");
        // The panel gets its figures before Visit shows it.
        Run(() => Panel<DownloadWarningPanel>().Configure(12_400_000, new CurrencyAmount("shrd_currency_hard", 20)));
        Visit<DownloadWarningPanel>("download");
        Visit<QuitPanel>("quit");
    }

    /// <summary>
    /// Waits first and reports afterwards, so the callback meets the screen as it is after that
    /// time.
    /// </summary>
    private void Stop(string sight, double seconds = 1)
    {
        player.Wait(seconds, 0.1);
        stop(sight);
    }

    /// <summary>
    /// Shows and hides the panel itself, for panels that no button press leads to here; the other
    /// Visit expects its screen to be open already and leaves it by going back.
    /// </summary>
    private void Visit<T>(string sight) where T : Panel
    {
        Run(() => Panel<T>().Show());
        Stop(sight);
        Run(Panel<T>().Hide);
    }

    /// <summary>Stops at what has just been opened, and goes back.</summary>
    private void Visit(string sight, double seconds = 1)
    {
        Stop(sight, seconds);
        player.Back();
        player.Wait(0.5, 0.1);
    }

    /// <summary>
    /// Hides all panels three times with half a second before each round, so that a panel that
    /// comes up once another has gone is caught too. With the last wait this takes two seconds of
    /// play.
    /// </summary>
    private void LeaveAll()
    {
        for (var round = 0; round < 3; round++)
        {
            player.Wait(0.5, 0.1);
            Run(static () => PanelManager.Instance.HideAllPanels());
        }
        player.Wait(0.5, 0.1);
    }

    /// <summary>
    /// Waits until the button is both seen and free, since a covered or disabled one has a
    /// Hindrance. The name follows the rules of ScreenView.Find: id first, then text, then part of
    /// a text.
    /// </summary>
    private void Press(string button)
    {
        player.WaitUntil(() => player.Look().Find(button) is { Hindrance: null }, what: button);
        player.Tap(button);
    }

    private void Run(Action action) => player.Host.Run(action);

    /// <summary>
    /// Often called inside an action that Run is already executing, so Host.Run is nested here and
    /// has to allow that.
    /// </summary>
    private T Panel<T>() where T : class => player.Host.Run(() => player.Host.Scenes.Find<T>()) ?? throw new PlayerException($"There is no {typeof(T).Name} here.");
}

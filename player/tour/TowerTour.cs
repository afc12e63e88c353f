using System.Numerics;
using Marrowby.UI;
using Plovent.Framework;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using Vessick.Serialization;

namespace Headless;

/// <summary>From the splash through the first episode, its cards and its crates, to a busy tower.</summary>
internal sealed class TowerTour : Tour
{
    private const string Lumen = "mg_currency_game";
    private const string Cogs = "mg_currency_soft";
    private const string Mara = "mg_upgradeable_gen01_worker01";
    private const string Weapon = "mg_battle_weapon_01";

    protected override Action<GameHost> Start => ValkorimGame.Start;

    protected override void Walk()
    {
        SeeTheStart();
        SeeTheFirstRooms();
        SeeTheStairsBarred();
        SeeABusyTower();
        SeeTheCollections();
        SeeCratesAndNewcomers();
        SeeMessages();
        SeeTheWayUp();
    }

    private void SeeTheStart()
    {
        Stop("splash", 0.6);
        Player.WaitFor("AgreeButton");
        Stop("privacy");
        Player.Tap("AgreeButton");
        Player.WaitFor("DeclineButton");
        Stop("analytics");
        Press("DeclineButton");
        Player.WaitFor("GeneratorBuyButton_mg_stage001_gen01");
        Stop("first-lesson", 3);
        SeeTheExplainers();
        // It is left open: closing it leads to the next episode.
        Run(() => Panel<NewEpisodesAvailablePanel>().Show());
        Stop("more-tower");
        Player.Host.Run(static () => Player.Teach());
        Player.Restart();
    }

    /// <summary>Only who has not had a lesson is shown its pictures.</summary>
    private void SeeTheExplainers()
    {
        foreach (var lesson in (string[])["targets", "income", "daily", "events"])
        {
            Run(() => Panel<ExplainerPanel>().SetExplainerId("ftue_" + lesson));
            Visit<ExplainerPanel>("explainer-" + lesson);
            Player.Wait(0.5, 0.1);
        }
    }

    private void SeeTheFirstRooms()
    {
        Press("GeneratorBuyButton_mg_stage001_gen01");
        Player.WaitUntil(Panel<CharacterIntroGarvanPanel>().IsBeingPresented, what: "the first Garvan");
        Visit("newcomer", seconds: 3);
        Stop("first-room", 3);
        for (var round = 0; round < 3; round++)
        {
            Press("GeneratorCollectButton_mg_stage001_gen01");
            Player.Wait(2.5, 0.1);
        }
        Press("GoalClaimButton_mg_goal_e1_a1");
        Stop("goal-complete");
        Press("Claim");
        Stop("flying-reward", 0.4);
        Player.Wait(2);
        Press("icon-info");
        Visit("new-goal");
        Press("icon-info");
        Visit("goal");
        Player.Tap(new Vector2(270, 75));
        Stop("hint", 0.5);
        Player.Have(1e4, Lumen);
        Press("GeneratorAutomateButton_mg_stage001_gen01");
        Visit("automation");
        Press("Footer_Rooms");
        Visit("first-rooms");
        Press("Footer_Garvans");
        Visit("first-guild");
        Player.Tap(Player.Look().Find("Footer_Battle")!.At);
        Stop("locked", 0.5);
        Player.Wait(4, 0.1);
    }

    private void SeeTheStairsBarred()
    {
        Player.ClaimGoals(3);
        Run(() => Player.Container!.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01"));
        Stop("stairs-barred");
        Run(() => ((BattleProgressService)Player.Container!.Resolve<IBattleProgressService>()).UnsetBlockingMiniBattle());
        LeaveAll();
    }

    private void SeeTheWayUp()
    {
        Visit<EpisodeIntroductionPanel>("episode-introduction");
        Player.ReachTenant();
        LeaveAll();
        Stop("tenant-due");
        Player.EndEpisode();
        Stop("episode-complete");
    }

    private void SeeABusyTower()
    {
        BusyTower.Reach(Player);
        Player.Restart();
        Player.WaitUntil(() => Player.Look().Things.Any(static thing => thing.Place == nameof(NextEpisodePanel)), what: "the next episode");
        Stop("next-episode", 3);
        LeaveAll();
        Stop("tower", 3);
        Player.Scroll(Player.Host.Run(static () => Screen.Size / 2), 40);
        Stop("tower-top");
        Player.Scroll(Player.Host.Run(static () => Screen.Size / 2), -80);
        Stop("tower-foot");
        Player.Restart(TimeSpan.FromHours(27.5));
        Player.WaitUntil(() => Player.Look().Things.Any(static thing => thing.Place == nameof(WelcomeBackPanel)), what: "the welcome");
        Stop("welcome-back");
        LeaveAll();
    }

    private void SeeTheCollections()
    {
        Press("Footer_Rooms");
        Stop("rooms");
        Player.Tap(Player.Look().Things.First(static thing => thing is { Id: "icon-info", Hindrance: null }).At);
        Visit("room-details");
        Player.Have(1, "mg_upgradeable_gen03");
        Press("CollectionGeneratorUpgradeButton_mg_upgradeable_gen03");
        Visit("missing-parts");
        Player.Have(12_450, Cogs);
        Player.Have(30, "mg_upgradeable_gen03");
        Press("CollectionGeneratorUpgradeButton_mg_upgradeable_gen03");
        Visit("room-upgrade");
        LeaveAll();

        Player.Have(30, Mara);
        Player.Have(30, Weapon);
        Player.Have(900, "shrd_currency_battle");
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
        Player.Wait(0.5);
        Player.Scroll(Player.Host.Run(static () => Screen.Size / 2), -14);
        Stop("guild-foot");
        LeaveAll();
    }

    private void SeeCratesAndNewcomers()
    {
        Run(() =>
        {
            Panel<RewardPanel>().Show();
            Panel<RewardPanel>().Configure(
                Player.Container!.Resolve<IReward>("mg_gacha_lantern"),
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
        Player.Do("""{"$type": "CharacterIntroMonsterFlowItemData", "generatorId": "mg_upgradeable_gen03"}""");
        Stop("new-room", 3);
        LeaveAll();
    }

    private void SeeMessages()
    {
        Visit<NetworkConnectionLostPanel>("no-connection");
        Run(() => Panel<DownloadWarningPanel>().Configure(12_400_000, new CurrencyAmount("shrd_currency_hard", 20)));
        Visit<DownloadWarningPanel>("download");
        Visit<QuitPanel>("quit");
        Run(static () => FileTroubles.Current.NoteWrite(nameof(QuitPanel), isRefused: true));
        Player.Wait(2, 0.1);
        Visit<QuitPanel>("quit-unsaved");
        Run(static () => FileTroubles.Current.NoteWrite(nameof(QuitPanel), isRefused: false));
        Player.Do("""{"$type": "AdUnavailableMessageFlowItemData"}""");
        Visit("message");
        Run(() => Panel<PanelNotFoundPanel>().Show(nameof(QuitPanel)));
        Visit("panel-missing");
        SeeALoadFail();
    }

    private void SeeALoadFail()
    {
        Run(() => Panel<LoadingPanel>().UpdateProgress(null!, 0.6f));
        Visit<LoadingPanel>("loading");
        foreach (var (sight, failure, backup) in new (string, Exception, Action?)[]
        {
            ("loading-failed", new IOException(), null),
            ("backup", new IOException(), static () => { }),
            ("save-damaged", new DamagedSaveException("Currency"), null),
            ("save-locked", new LockedSaveException(new IOException()), null),
            ("save-too-new", new NotImplementedException(), null),
        })
        {
            Run(() => Panel<LoadingFailedPanel>().ShowFailure(failure, retry: static () => { }, backup, goToCloud: static () => { }));
            Stop(sight);
            Run(Panel<LoadingFailedPanel>().Hide);
            Player.Wait(0.5, 0.1);
        }
    }
}

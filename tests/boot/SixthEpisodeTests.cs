/*
 * Takes one player from the first episode over a download full of mishaps into the sixth, and
 * checks that neither progress nor reward is lost or doubled. The helpers do the walking:
 * WaitForEpisode waits for a loaded stage, WaitFor for a panel, Close presses its button and
 * CloseAll clears the greetings. Each step relies on the state the one before it left, so the
 * order within a test matters. Restarts keep the player's folder, which is how saved progress and
 * downloaded files are carried over.
 */
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Services;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Boot;

/// <summary>The way from the end of the fifth episode through the splash and the download into the sixth, as a player goes it.</summary>
public sealed class SixthEpisodeTests : IDisposable
{
    private const string Prisms = "shrd_currency_hard";

    /// <summary>Seconds of the game.</summary>
    private const double Patience = 1000;

    private readonly Player _player = new(start: Player.StartTaught);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Downloads_that_another_program_holds_do_not_keep_the_tower_shut()
    {
        _player.GoToEpisode(6);
        var holders = new List<FileStream>();
        // FileShare.None keeps the game from opening the bundles while these streams live. It
        // still has to reach the sixth stage.
        _player.Restart(meanwhile: () => holders.AddRange(Directory.GetFiles(Path.Combine(_player.Folder, ContentDownloads.FolderName), "*.bundle")
            .Select(static path => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None))));
        Assert.Equal("mg_stage006", _player.WaitForLoad().currentStageId);
        holders.ForEach(static holder => holder.Dispose());
        _player.Restart();
        Assert.Equal("mg_stage006", _player.WaitForLoad().currentStageId);
        // As many bundles as were held: none was thrown away or stored a second time because it
        // could not be read.
        Assert.Equal(holders.Count, Directory.GetFiles(Path.Combine(_player.Folder, ContentDownloads.FolderName), "*.bundle").Length);
    }

    [Fact]
    public void No_mishap_on_the_way_costs_progress_or_the_reward()
    {
        WaitForEpisode(1);
        for (var episode = 2; episode <= 5; episode++)
        {
            // Episodes two to five are reached by switching, without playing them. Each has to be
            // loaded and its greetings closed before the next switch.
            _player.Host.Run(Startup.SwitchStage);
            WaitForEpisode(episode);
            CloseAll();
            _player.SkipGreetings();
        }
        _player.Host.Run(() =>
        {
            // The win over the boss is reported by hand in place of a fight; this sets off the end
            // of the episode.
            var bus = Startup.context!.container.Resolve<IActionService>();
            var won = bus.Get<BattleContextUnloadedAction>();
            won.Initialize("", BattleType.Boss, new BattleResult { Status = BattleCompletionStatus.Win, WinAmount = 1 });
            bus.Dispatch(won);
        });
        // The reward for moving up comes first, and whoever it brings along.
        _player.WaitUntil(
            () =>
            {
                (_player.Shown<RewardPanel>() ?? (Panel?)_player.Shown<CharacterIntroPanel>())?.Hide();
                // The condition also acts: each time it is asked it hides a reward or a new
                // character's panel, and it ends the wait once the full picture is up.
                return _player.Shown<FullscreenImagePanel>() is not null;
            },
            Patience, "the end of the episode");
        // Counted after the reward for moving up and before the download, so that the 50 added
        // later can only come from the download.
        var prisms = CountPrisms();
        Close<FullscreenImagePanel>();

        // The machine dies while the question is on the screen.
        WaitFor<DownloadWarningPanel>();
        _player.Restart(killed: true);

        var line = _player.Host.Part<LocalBackend>().Line;
        foreach (var mishap in new[] { DownloadMishap.CutOff, DownloadMishap.Damaged })
        {
            // Set before the warning is closed, because closing it starts the download. Closing
            // the message about the failure leads back to the warning for the next round.
            line.NextDownload = mishap;
            Close<DownloadWarningPanel>();
            Close<NetworkConnectionLostPanel>();
        }
        WaitFor<DownloadWarningPanel>();
        line.HasNetwork = false;
        Close<DownloadWarningPanel>();
        WaitFor<NetworkConnectionLostPanel>();
        Assert.False(_player.Host.Run(() => Assets.System.HasPicture("backgrounds/battle_ep006")));
        // The network has to be back before the message is closed, as that press asks for the
        // content again.
        line.HasNetwork = true;
        Close<NetworkConnectionLostPanel>();
        Close<DownloadWarningPanel>();

        WaitForEpisode(6);
        Assert.Equal("backgrounds/battle_ep006", WaitFor<NextEpisodePanel>().backdrop!.Sprite!.Name);
        Assert.True(_player.Host.Run(() => Assets.System.HasPicture("backgrounds/battle_ep006")));
        Close<NextEpisodePanel>();
        Close<TaskCompletionRewardPanel>();
        Assert.Equal(prisms + 50, CountPrisms());

        // Nothing is asked or paid twice.
        _player.Restart();
        WaitForEpisode(6);
        CloseAll();
        // The same sum after another restart shows that the reward was not paid a second time.
        Assert.Equal(prisms + 50, CountPrisms());
        Assert.Empty(_player.Errors);
    }

    /// <summary>
    /// Looked up at each use, because a restart or a pass through the splash replaces the startup
    /// object.
    /// </summary>
    private GameStartup Startup => _player.Host.Scenes.Find<GameStartup>()!;

    private double CountPrisms() => _player.Host.Run(() => Startup.context!.container.Resolve<ICurrencyService>().GetCurrencyAmount(Prisms));

    /// <summary>
    /// Episode numbers count from one and stage indices from zero: episode 6 waits for index 5.
    /// Startup, context or content may still be missing during a load, so each is checked first,
    /// and the loading panel has to be gone.
    /// </summary>
    private void WaitForEpisode(int number) => _player.WaitUntil(
        () => Startup?.context?.container is { } game && game.CanResolve<IContent>("mg_content")
            && game.Resolve<IContent>("mg_content").currentStageIndex == number - 1 && _player.Shown<LoadingPanel>() is null,
        Patience, $"episode {number}");

    private TPanel WaitFor<TPanel>() where TPanel : Panel
    {
        _player.WaitUntil(() => _player.Shown<TPanel>() is not null, Patience, typeof(TPanel).Name);
        // Gives the panel a second to pop up before it is used; then it is looked up again.
        _player.Wait(1);
        return _player.Host.Run(_player.Shown<TPanel>)!;
    }

    private void Close<TPanel>() where TPanel : Panel
    {
        var panel = WaitFor<TPanel>();
        _player.Host.Run(panel.closeButton!.Clicked);
        // A panel may be destroyed together with its scene, which counts as closed as well.
        _player.WaitUntil(() => !panel.IsAlive() || !panel.IsBeingPresented(), what: "the panel to close");
    }

    /// <summary>Whatever greets the player in an episode.</summary>
    private void CloseAll()
    {
        // Closing one greeting can bring up the next, so it is repeated five times over 2.5
        // seconds.
        for (var i = 0; i < 5; i++)
        {
            _player.Wait(0.5);
            _player.Host.Run(() => PanelManager.Instance.CloseAllPanels());
        }
    }
}

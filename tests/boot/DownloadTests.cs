/*
 * Runs the game from its splash and checks how the content of later episodes is fetched, refused,
 * retried and rewarded. Most runs begin with Start, which puts the player at stage index 5 and
 * keeps data in a folder of the test's own. Two games opened one after the other on that folder
 * act as two sessions of one player, so the first has to be disposed before the second begins.
 * Failures are made by exchanging the download source or by blocking the folder, and are expected
 * as a message whose button tries again.
 */
using Headless;
using Marrowby.Addressables;
using Tests.Headless;
using Vessick.Common;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Boot;

public sealed class DownloadTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("download").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_player_of_the_sixth_episode_is_asked_once_and_rewarded()
    {
        using (var game = Start())
        {
            Assert.False(game.Host.Run(() => Assets.System.HasPicture("backgrounds/battle_ep006")));
            var warning = game.StepToPanel<DownloadWarningPanel>();
            Assert.True(warning.bonusContainer!.Active);
            game.Press(warning.closeButton!);
            StepToGame(game);
            Assert.True(game.Host.Run(() => Assets.System.HasPicture("backgrounds/battle_ep006")));
            var reward = game.Host.Run(AddressableDownloadExtensions.GetPendingRewardCurrency);
            Assert.Equal(("shrd_currency_hard", 50), (reward.currencyId, reward.currencyAmount));
        }
        // The second session finds the downloaded files in the shared folder. No panel is answered
        // here, so a repeated question would keep the game scene away until StepUntil gives up.
        using var again = Start();
        StepToGame(again);
        Assert.Empty(again.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_download_earned_is_paid_once_when_the_game_ends_before_it_was_shown(bool killed)
    {
        using var player = new Player(start: Player.StartTaught);
        player.GoToEpisode(6);
        // The sum stays at 70 over three restarts. A payment made again at each start would raise
        // it, so one restart alone would not show the fault as clearly.
        for (var start = 0; start < 3; start++)
        {
            player.Restart(killed: killed);
            player.WaitForTower();
            player.SkipGreetings();
            Assert.Equal(70, player.Owns(Towers.Prisms));
        }
    }

    [Theory]
    [InlineData("catalogue.json")]
    [InlineData(".bundle")]
    public void What_cannot_be_fetched_is_told_and_tried_again(string lost)
    {
        using var game = Start();
        var downloads = game.Host.Run(() => Assets.System.Downloads);
        var source = downloads.Source;
        // Exchanged before the first step, so that the first request for the catalogue already
        // meets the loss.
        downloads.Source = new LosingSource(source, lost);
        // Bundles are fetched only after the warning has been answered, while a lost catalogue
        // stops the game before the warning can appear.
        if (lost == ".bundle")
            game.Press(game.StepToPanel<DownloadWarningPanel>().closeButton!);

        var message = game.StepToPanel<NetworkConnectionLostPanel>();
        Assert.Equal("The line is dead", message.titleText!.Text);
        Assert.False(game.Host.Scenes.IsLoaded(GameScene.Name));

        // The source has to work again before the message is closed, because closing it starts the
        // next attempt. The warning then comes in both cases.
        downloads.Source = source;
        game.Press(message.closeButton!);
        game.Press(game.StepToPanel<DownloadWarningPanel>().closeButton!);
        StepToGame(game);
    }

    [Fact]
    public void A_picture_of_the_download_is_an_empty_place_before_it_and_there_after_it()
    {
        // Stage index 4 still leads straight into the game without a download, so the picture is
        // looked for while its bundle is absent.
        using (var before = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Preferences.SetInt(ProgressPrefs.CurrentStageIndex, 4);
        }, _folder))
            Assert.Null(LoadPicture(before));

        using var after = Start();
        after.Press(after.StepToPanel<DownloadWarningPanel>().closeButton!);
        Assert.Equal("backgrounds/battle_ep006", LoadPicture(after)!.Name);
        Assert.True(after.Host.Run(() => Assets.System.HasPicture("backgrounds/battle_ep006")));

        static Sprite? LoadPicture(RunningGame game)
        {
            // The load finds the first episode in the save.
            var stageIndex = game.Host.Run(AddressableExtensions.GetStageIndex);
            game.StepThroughLoad();
            // The index read before the load is written back before the picture is requested, as
            // the load has changed the preference.
            game.Host.Run(() => Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex));
            var picture = new MultiMappedAssetReference<Sprite>(["sixth"], new AssetReference<Sprite>("picture:backgrounds/battle_ep006")) { RequiresDownload = true };
            var load = game.Host.Run(() => new[] { picture }.LoadCollection());
            game.StepUntil(() => load.IsCompleted, "the picture");
            // A picture that is not there yet has to come back as null without an error in the
            // log.
            Assert.Empty(game.Problems);
            return picture.AssetReference.Asset;
        }
    }

    [Fact]
    public void A_catalogue_that_cannot_be_kept_is_told_like_one_that_does_not_come()
    {
        // A file stands where the folder is to be.
        var folder = Path.Combine(_folder, ContentDownloads.FolderName);
        File.WriteAllText(folder, "");
        using var game = Start();
        var message = game.StepToPanel<NetworkConnectionLostPanel>();

        File.Delete(folder);
        // The blocking file is deleted first, since this press makes the game try the folder
        // again.
        game.Press(message.closeButton!);
        game.StepToPanel<DownloadWarningPanel>();
    }

    private static void StepToGame(RunningGame game) => game.StepUntil(() => game.Host.Scenes.IsLoaded(GameScene.Name), "the game scene");

    /// <summary>
    /// Stage indices count from zero, so 5 is the sixth episode. The preference is set in the
    /// prepare step, before the game starts and reads it.
    /// </summary>
    private RunningGame Start() => new(() =>
    {
        RunningGame.AnswerConsents();
        Preferences.SetInt(ProgressPrefs.CurrentStageIndex, 5);
    }, _folder);

    /// <summary>
    /// Matches by the end of the file name: "catalogue.json" hits that one file, ".bundle" hits
    /// each bundle. The exception leaves Open at once and not through the returned task.
    /// </summary>
    private sealed class LosingSource(IContentSource source, string lost) : IContentSource
    {
        public Task<Stream> Open(string file, CancellationToken cancel) =>
            file.EndsWith(lost, StringComparison.Ordinal) ? throw new IOException("Nobody answers.") : source.Open(file, cancel);
    }
}

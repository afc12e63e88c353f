/*
 * Runs the whole game on a local backend and checks how a start copes with a missing server, an
 * old version, unreadable settings, a change of content and a reset. Each test builds a
 * RunningGame, which takes a preparation step for the platform, the preferences or the backend.
 * The test then moves the game on by steps until a panel appears or the load is through. A failure
 * or a changed setting has to be in place before the steps that would meet it. Most checks read
 * the panels, the recorded loads or the list of problems.
 */
using Harrowdell.Networking.Interfaces;
using Marrowby.UI;
using Plovent.Framework;
using Services;
using Tests.Boot;
using Vessick.Networking;
using Vessick.Presentation;

namespace Tests.Online;

public class OnlineStartTests
{
    /// <summary>Without the server's time there is no game: the player is told as often as they try, and then it starts.</summary>
    [Theory]
    [InlineData("server")]
    [InlineData("network")]
    [InlineData("Functions.GetServerTimeAsTicks")]
    public void Without_a_server_the_player_is_told_and_tries_again(string missing)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        var line = game.Host.Part<LocalBackend>().Line;
        // The line is cut after the game is built but before its first step, so the load meets the
        // failure at its first call.
        Set(false);
        // The first press is made while the failure lasts, so the panel has to come a second time.
        // The service is restored just before the second press, and that one has to lead on.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var panel = game.StepToPanel<NetworkConnectionLostPanel>();
            // The same percentage is expected in both rounds: a failed attempt neither moves the
            // progress on nor sets it back.
            Assert.Equal("Loading - 5.56%", game.Find<LoadingPanel>()!.progressText!.Text);
            if (attempt == 1)
                Set(true);
            game.Press(panel.Object.FindBelow<BaseButton>(includeInactive: true)!);
            // In the first round the condition holds at once, because the panel may stay or return
            // while the server is missing. In the second round the steps go on until it is really
            // gone.
            game.StepUntil(() => !panel.IsBeingPresented() || attempt == 0, "the panel to close");
        }
        Assert.Equal("InitializeNetworkingLoadPhase", game.StepThroughLoad()[2].Name);

        void Set(bool isThere)
        {
            // Two cases switch a flag of the line, the third makes the named function fail by
            // itself. The count of 99 is there to outlast both attempts, and 0 takes the failure
            // back.
            if (missing == "server")
                line.IsServerUp = isThere;
            else if (missing == "network")
                line.HasNetwork = isThere;
            else
                line.Fail(missing, BackendReason.TooManyRequests, isThere ? 0 : 99);
        }
    }

    [Theory]
    [InlineData("1.0.0", 1)]
    [InlineData("1.4.2", 0)]
    public void The_content_is_that_of_the_version(string version, int release)
    {
        using var game = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Platform.Current = new StandInPlatform { Version = version };
            // Neither case expects 7, so a load that left the stored number alone would fail both
            // of them.
            Preferences.SetInt(InitializeNetworkingLoadPhase.ReleaseNumberKey, 7);
        });
        game.StepThroughLoad();
        Assert.Equal(release, game.Host.Run(() => Preferences.GetInt(InitializeNetworkingLoadPhase.ReleaseNumberKey)));
    }

    [Fact]
    public void A_version_asks_for_its_own_badge()
    {
        var asked = new List<object?>();
        using var game = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Platform.Current = new StandInPlatform { Version = "1.4.2" };
            // Wraps the backend that is current at this moment and passes its calls on, so the
            // load runs as usual while the arguments are noted.
            Backend.Current = new OverheardBackend(Backend.Current, asked);
        });
        game.StepThroughLoad();
        // The dots of the version become underscores, 1.4.2 giving 1_4_2. The whole list is
        // compared, so one more call with arguments during the load would fail the test.
        Assert.Equal([CcdConfigManager.BucketId, "1_4_2"], asked);
    }

    [Fact]
    public void A_version_too_old_for_the_server_is_sent_to_the_store()
    {
        var platform = new StandInPlatform { Version = "1.2.9" };
        using var game = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Platform.Current = platform;
        });
        // 1.2.9 is older than 1.2.10 only when the parts are compared as numbers, 9 against 10.
        // Compared as text it would count as newer and the player would be let in.
        game.Host.Part<LocalBackend>().ChangeSetting("MinimumAppVersionAndroid", "1.2.10");
        var message = game.StepToPanel<GenericMessagePanel>();
        Assert.Equal("Loading - 9.72%", game.Find<LoadingPanel>()!.progressText!.Text);
        game.Press(message.closeButton!);
        game.StepToPanel<LinkPanel>();
        // Closing the message leads to the link and not onward into the game, so no load has been
        // recorded.
        Assert.Empty(game.Loads);
    }

    [Theory]
    [InlineData("EventSchedule", "invalid start")]
    [InlineData("DailyBattleSchedule", "invalid start")]
    [InlineData("RateGameSettingsAndroid", "invalid start")]
    [InlineData("DefaultFloatingAdData", "invalid start")]
    [InlineData("MinimumAppVersionAndroid", "is no version")]
    public void A_setting_that_cannot_be_read_is_reported_and_keeps_nobody_from_playing(string key, string report)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        // The text is neither complete JSON nor a version, so one value spoils all five settings.
        // The load must still come to its end, with exactly one problem noted.
        game.Host.Part<LocalBackend>().ChangeSetting(key, "{soon");
        game.StepThroughLoad();
        Assert.Contains(report, Assert.Single(game.Problems));
    }

    /// <summary>Whoever listens to the settings goes on listening, and only once however often the player changes towers.</summary>
    [Fact]
    public void Every_content_brings_its_readers_of_the_settings()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        for (var i = 0; i < 3; i++)
        {
            game.Host.Run(() => game.Startup!.SwitchContent("mg_content"));
            game.StepThroughLoad();
        }
        // After the start and three switches one handler must be left. None would mean that the
        // new content did not register its own, and more than one that earlier contents were still
        // listening.
        Assert.Single(game.Container.Resolve<IRemoteConfigService>().RemoteConfigHandlers, static handler => handler is EventsRemoteConfigHandler);
    }

    [Fact]
    public void Buttons_follow_the_connection_also_after_a_reset()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var button = AddButton();
        game.StepUntil(() => IsOn(button), "a connection");
        // Until the server has said that it has no credit for the player.
        for (var frame = 0; frame < 10; frame++)
            game.Step();
        var line = game.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        game.Step();
        Assert.False(IsOn(button));
        line.HasNetwork = true;
        game.StepUntil(() => IsOn(button), "the connection to come back");

        // Both are taken before the reset: the old startup tells the next one apart from it, and
        // the list of handlers shows later whether the reset lost or doubled any.
        var (before, clients) = (game.Startup, Clients());
        game.Host.Run(() => before!.ResetGame(false));
        // The old startup can still be found for a while, so the wait asks for a different one
        // that has its context. The container must also resolve the action service before a button
        // is injected from it.
        game.StepUntil(() => game.Startup is { context: not null } next && next != before && game.Container.CanResolve<IActionService>(), "another start");
        var early = AddButton();
        Assert.False(IsOn(early));
        game.StepThroughLoad();
        // The connection did not change, but whoever came before it was known must hear of it.
        Assert.True(IsOn(early));
        Assert.Equal(clients, Clients());
        Assert.Empty(game.Problems);

        bool IsOn(ConnectionSensitiveButton made) => game.Host.Run(() => made.Interactable);

        List<INetworkingErrorHandler> Clients() => game.Host.Run(() => game.Host.Scenes.FindAll<INetworkingErrorHandler>());

        // The container is looked up at each call, so a button made after the reset belongs to the
        // new game. The flag is set before the injection, so that it already counts when the
        // button is wired up.
        ConnectionSensitiveButton AddButton() => game.Host.Run(() =>
        {
            var made = game.Host.Scenes.Active.Add("button").Add<ConnectionSensitiveButton>();
            made.interactivityRequiresConnection = true;
            made.Inject(game.Container);
            return made;
        });
    }

    /// <summary>Notes the arguments with which the server's functions are called.</summary>
    private sealed class OverheardBackend(IBackend backend, List<object?> heard) : IBackend, IServerFunctions
    {
        public bool HasNetwork => backend.HasNetwork;
        public IAccounts Accounts => backend.Accounts;
        public ISaveItems Saves => backend.Saves;
        public ILeaderboards Leaderboards => backend.Leaderboards;
        public IRemoteSettings Settings => backend.Settings;
        /// <summary>
        /// Returning itself here brings the function calls through Call below, while the other
        /// members lead straight to the wrapped backend.
        /// </summary>
        public IServerFunctions Functions => this;
        public IAnalyticsCollector Analytics => backend.Analytics;

        public Task Open(string environment) => backend.Open(environment);

        public HttpMessageHandler OpenLine() => backend.OpenLine();

        public Task<string?> Call(string module, string function, IReadOnlyDictionary<string, object?>? arguments = null)
        {
            // Notes the values without their names, and before the call goes out, so a call that
            // fails is heard too. A call without arguments adds nothing.
            heard.AddRange(arguments?.Values ?? []);
            return backend.Functions.Call(module, function, arguments);
        }
    }
}

/*
 * Plays the whole game through a Player that sees the story, and checks when cutscenes start, what
 * they hold back and what a restart or kill does to them. Tests bring a cutscene about by playing,
 * such as buying a room or claiming a goal, or by queueing it directly, and then leaf through it.
 * Taught supplies a player who is past the lessons, and Frame names the script and page on show.
 * Game state is changed inside Host.Run; waiting and tapping happen between those calls, since the
 * game has to move on for a cutscene to appear.
 */
using Headless;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using StorySequence.Experimental;
using Tests.Flows;
using Tests.Headless;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Story;

/// <summary>When the game's cutscenes play, and what waits for them.</summary>
public sealed class StoryRoadTests
{
    private const string FirstRoom = "GeneratorBuyButton_mg_stage001_gen01";

    [Fact]
    public void A_goals_cutscene_that_meets_a_battle_leaves_it_the_flows_and_plays_afterwards()
    {
        const string script = "Ep001_04_Landlord";
        using var player = new Player(start: Player.StartTaught) { SeesStory = true };
        player.WaitFor(FirstRoom);
        player.Wait(2);
        var game = player.Container!;
        var flows = player.Host.Run(() => game.Resolve<IUIFlowService>());
        var turns = player.Host.Part<ScreenTurns>();
        // All of this happens in one call, so the battle takes the screen before the game can move
        // on and start the cutscene whose flow has just become active.
        player.Host.Run(() =>
        {
            var story = (StorySequenceService)game.Resolve<IPlotPointService>();
            var action = game.Resolve<IActionService>().Get<QueueRuntimeCutsceneAction>();
            action.Initialize(script, "", () => story.QueueSequence(game.Resolve<IPlotPointDataProvider>().GetData<global::StorySequence.IStorySequenceScript>(script)));
            game.Resolve<IActionService>().Dispatch(action);
            Assert.NotNull(flows.ActiveFlow);
            turns.Hold(ScreenHolder.Battle, this);
        });
        player.Wait(4);
        // The flow has to end although its cutscene has not played; otherwise it would block other
        // flows for as long as the battle lasts.
        Assert.Null(flows.ActiveFlow);
        Assert.Null(player.Cutscene());

        // Released with the same holder that was passed to Hold.
        turns.Release(this);
        player.WaitUntil(() => player.Cutscene() is not null, 2, "the cutscene");
    }

    [Fact]
    public void The_first_room_brings_two_cutscenes_of_four_taps_before_the_hand_and_a_restart_replays_neither()
    {
        using var player = new Player(start: Player.StartWithConsents) { SeesStory = true };
        var newcomer = new Newcomer(player);
        player.WaitUntil(() => newcomer.Pointed() == FirstRoom);
        player.Tap(FirstRoom);
        // Together with the wait below this sets a window: no cutscene for the first 1.5 seconds
        // after the purchase, then one within the next 2.
        player.Wait(1.5);
        Assert.Null(player.Cutscene());
        player.WaitUntil(() => player.Cutscene() is not null, 2, "the cutscene after a look at the new room");

        List<string> tapped = [];
        while (player.Cutscene() is not null)
        {
            // Two seconds let a page that turns by itself do so before it is noted. That is why
            // the list begins with "Intro_Mara 2": its first page needs no tap.
            player.Wait(2, 0.1);
            // The tutorial's hand must point at nothing as long as a cutscene is up.
            Assert.Null(newcomer.Pointed());
            tapped.Add(Frame(player));
            // Taps a bare point of the screen instead of a named button, to show that the page
            // turns without one.
            player.Tap(new System.Numerics.Vector2(30, 40));
        }
        Assert.Equal(["Intro_Mara 2", "Ep001_01_FirstLight 1", "Ep001_01_FirstLight 2", "Ep001_01_FirstLight 3"], tapped);
        player.WaitUntil(() => newcomer.Pointed() == "GeneratorCollectButton_mg_stage001_gen01");

        player.Restart();
        player.WaitForTower();
        Assert.Null(player.Cutscene());
        Assert.Empty(player.Errors);
    }

    [Theory]
    [InlineData("Intro_Mara", false, "Intro_Mara, Ep001_01_FirstLight")]
    [InlineData("Ep001_01_FirstLight", true, "Ep001_01_FirstLight")]
    public void A_cutscene_that_the_end_of_the_game_cuts_short_comes_again_with_those_behind_it(string cut, bool isKilled, string expected)
    {
        using var player = new Player(start: Player.StartWithConsents) { SeesStory = true };
        var newcomer = new Newcomer(player);
        player.WaitUntil(() => newcomer.Pointed() == FirstRoom);
        player.Tap(FirstRoom);
        player.WaitUntil(() => player.Cutscene() is not null);
        // Taps on until the wanted script is on stage. For "Intro_Mara" the loop ends at once. A
        // missing cutscene compares as unequal too, so a gap between two scripts does not end it.
        while (player.Cutscene()?.CurrentStorySequenceScript!.Name != cut)
            player.Tap("NextFrame");
        if (isKilled)
            player.Kill();
        else
            player.Restart();
        player.WaitForTower();

        // A script counts as seen once it has ended. Cut during the first, both come again; cut
        // during the second, the first stays away.
        Assert.Equal(expected, string.Join(", ", player.LeafThrough()));
        // The room was bought before the game ended, and its lesson is still to come.
        player.WaitUntil(() => newcomer.Pointed() == "GeneratorCollectButton_mg_stage001_gen01");
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void An_arrival_waits_for_the_load_comes_before_the_episodes_panel_and_begins_anew_after_a_kill()
    {
        using var player = Taught();
        player.Host.Run(() => player.Host.Scenes.Find<Vessick.DependencyInjection.GameStartup>()!.SwitchStage());
        player.WaitUntil(() => player.Cutscene() is not null);
        // Checked at the moment the cutscene appears, so it fails if the story starts under the
        // loading panel.
        Assert.False(player.Shows<LoadingPanel>());
        player.Back();
        player.Wait(1);
        // The back button has turned one page. Being on page 2 also gives the kill something to
        // lose, as the story must resume on page 1.
        Assert.Equal("Ep002_01_Landing 2", Frame(player));

        player.Kill();
        Assert.Equal("Ep002_01_Landing 1", Frame(player));
        // The panel must be absent while the cutscene plays, and is waited for after the last
        // page.
        Assert.False(player.Shows<NextEpisodePanel>());
        Assert.Equal(["Ep002_01_Landing"], player.LeafThrough());
        player.WaitUntil(player.Shows<NextEpisodePanel>);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void A_goals_cutscene_lets_its_reward_land_takes_its_turn_among_the_flows_and_the_back_button_turns_its_pages()
    {
        using var player = Taught();
        for (var goal = 1; goal <= 4; goal++)
        {
            // Stands at the head of the loop, so it also proves that the claims of goals 1 to 3
            // brought no cutscene.
            Assert.Null(player.Cutscene());
            player.SkipGreetings();
            player.Host.Run(() =>
            {
                var stage = player.Content().currentStage;
                var reached = stage.activeGoals.OfType<IGoal>().First();
                // Progress is set straight to the target, so the goal can be claimed without being
                // played for.
                reached.goalSavedData.SetProgression(reached.targetProgression);
                stage.ClaimGoal(reached);
                // Along with the fourth claim a doober is sent flying, so that there is a reward
                // for the cutscene to wait for.
                if (goal == 4)
                    DooberManager.Instance!.CreateDoober(DooberType.Hard, DooberManager.Instance.sky, true, 5, null, 0, hasCanvasOrigin: true);
            });
        }
        // Panels are hidden again at each check, because one that opens during the wait could keep
        // the cutscene from its turn.
        player.WaitUntil(() =>
        {
            PanelManager.Instance.HideAllPanels();
            return player.Cutscene() is not null;
        });
        Assert.False(player.Host.Run(static () => DooberManager.IsFlying));
        Assert.IsType<Marrowby.UIFlow.CutsceneRuntimeFlowItem>(Step());
        player.Back();
        player.Step();
        Assert.Equal("Ep001_03_FirstBattle 2", Frame(player));

        Assert.Equal(["Ep001_03_FirstBattle"], player.LeafThrough());
        // IsNotType also accepts null, so this holds whether another flow has followed or none is
        // active.
        Assert.IsNotType<Marrowby.UIFlow.CutsceneRuntimeFlowItem>(Step());
        Assert.Empty(player.Errors);

        object? Step() => player.Get<Marrowby.UIFlow.IUIFlowService>().ActiveFlow?.GetNonCompositeActiveFlowItem();
    }

    [Fact]
    public void Madam_Ledger_leans_in_before_her_lesson_shows_where_she_is()
    {
        using var player = new Player(start: static host => Player.StartTaughtBut(host, "ftue_trader"));
        // Episode 2 is reached before SeesStory is switched on, so the story is followed from the
        // journey to episode 3 onwards.
        player.GoToEpisode(2);
        player.SeesStory = true;
        player.GoToEpisode(3);
        player.Step();
        player.LeafThrough();
        player.SkipGreetings();
        player.Host.Run(() =>
        {
            var stage = player.Content().currentStage;
            // The goal is picked by its id, and Single fails if it is not among the active ones.
            var goal = stage.activeGoals.OfType<IGoal>().Single(static active => active.goalData.id == "mg_goal_e3_a1");
            goal.goalSavedData.SetProgression(goal.targetProgression);
            stage.ClaimGoal(goal);
        });
        player.WaitUntil(() =>
        {
            PanelManager.Instance.HideAllPanels();
            return player.Cutscene() is not null;
        });

        // Contains is used because other cutscenes may be leafed through in the same go.
        Assert.Contains("Ep003_02_Ledger_LI", player.LeafThrough());
        // The lesson's completion is read from the saved preferences, so it must have been stored
        // and not just shown.
        player.WaitUntil(static () => Preferences.GetString(Vessick.Simulation.GameProgressSavedData.CompletedStatusesKey).Contains("ftue_trader1", StringComparison.Ordinal));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void The_story_goes_on_after_the_download_and_an_events_arrival_plays_once_a_run()
    {
        using var player = new Player(start: Player.StartTaught);
        player.GoToEpisode(5);
        player.SeesStory = true;
        player.GoToEpisode(6);
        Assert.Equal(["Ep006_01_Arrival"], Arrive());
        Assert.Equal(["Theme0001_01_Arrival"], Arrive("EventEnter", "EventStart"));
        player.Restart();
        // The loading panel is awaited first, so that WaitForLoad inside Arrive is not reached
        // before the load has begun.
        player.WaitUntil(player.Shows<LoadingPanel>);
        // With no buttons to tap, Arrive just waits for the load and leafs through. Nothing may
        // play, as the event's arrival was seen before the restart.
        Assert.Empty(Arrive());
        Assert.Empty(player.Errors);

        // Taps its way in, waits for the load and returns the names of the cutscenes seen. They
        // are collected before SkipGreetings clears what opened afterwards.
        List<string> Arrive(params string[] buttons)
        {
            foreach (var button in buttons)
            {
                player.WaitUntil(() => player.Look().Find(button) is { Hindrance: null }, what: button);
                player.Tap(button);
            }
            player.WaitForLoad();
            player.Step();
            var seen = player.LeafThrough();
            player.SkipGreetings();
            return seen;
        }
    }

    [Fact]
    public void A_queued_cutscene_reports_how_long_each_frame_was_looked_at()
    {
        using var player = Taught();
        List<(int, int)> records = [];
        player.Host.Run(() => player.Get<IActionService>().Subscribe<DialogSequenceAnalyticsAction>(action =>
        {
            // The filter keeps out the records of Intro_Tobb, which plays first.
            if (action.Data is { name: "Ep001_02_Kitchen_LI", totalDialog: 3 } data)
                records.Add((data.dialogScreen, data.duration));
        }));
        player.PlayCutscene("Intro_Tobb");
        player.PlayCutscene("Ep001_02_Kitchen_LI");
        // Intro_Tobb is on stage here with the other script queued behind it; three pages forward
        // end it and let the next begin.
        player.Host.Run(() => player.Cutscene()!.AdvanceFrame(3));
        foreach (var seconds in (double[])[2.2, 3.8, 1])
        {
            player.Wait(seconds, 0.2);
            player.Host.Run(() => player.Cutscene()!.AdvanceFrame());
        }
        // Durations are rounded to whole seconds: 2.2 gives 2 and 3.8 gives 4. Screens count from
        // zero, and the end of the script adds a closing record, (3, 0), beyond its three pages.
        Assert.Equal([(0, 2), (1, 4), (2, 1), (3, 0)], records);
    }

    [Fact]
    public void What_cannot_be_played_holds_up_neither_the_queue_nor_a_flow()
    {
        using var player = Taught();
        var story = (StorySequenceService)player.Get<IPlotPointService>();
        player.PlayCutscene("Intro_Tobb");
        player.Host.Run(() =>
        {
            // Two unplayable entries, a null and a script whose set cannot be loaded, stand before
            // a good one. Each must log its error and let the queue move on to the last.
            story.QueueSequence(null);
            story.QueueSequence(Script("Ep002_04_MotherTar"));
            story.QueueSequence(Script("Ep001_02_Kitchen_LI"));
        });
        Assert.Equal(["Intro_Tobb", "Ep001_02_Kitchen_LI"], player.LeafThrough());

        // Here the cutscene cannot play from within a flow. The flow item has to report this and
        // finish, or the flow would wait for an end that does not come.
        player.Do("""{"$type": "LeaninFlowItemData", "storySequenceId": "Ep001_04_Landlord", "conditionId": "cond_nobody"}""");
        Assert.Equal(
            ["Script not found.", "Cannot load set: battle_ep002", "LeaninFlowItem: its cutscene did not play."],
            player.Errors.Select(static error => error.Message));
        // Nothing may be left behind by the failures: neither the cutscene's panel nor a hold on
        // the screen.
        Assert.False(player.Shows<StorySequenceServicePanel>());
        Assert.True(player.Host.Run(static () => ScreenTurns.Current.MayShow));

        static StorySequenceScript Script(string id) =>
            StoryLibrary.Current.Director.GameScript(StoryLibrary.Current.Screenplays.Single(screenplay => screenplay.id == id));
    }

    [Fact]
    public void Nothing_but_its_end_closes_a_cutscene_and_a_panel_that_opens_behind_it_waits()
    {
        using var player = Taught();
        player.PlayCutscene("Ep001_04_Landlord");
        // Closing all panels must leave the cutscene standing; its first line is still looked for
        // after the wait.
        player.Host.Run(static () => PanelManager.Instance.CloseAllPanels());
        player.Open(nameof(QuitPanel));
        player.Wait(1.5, 0.1);
        Assert.NotNull(player.Look().Find("The moon was up."));
        // The back button has to reach the cutscene and turn its page, not the quit panel that was
        // opened in the meantime.
        player.Back();
        player.Step();
        Assert.Equal("Ep001_04_Landlord 2", Frame(player));

        player.LeafThrough();
        Assert.True(player.Shows<QuitPanel>());
    }

    [Theory]
    [InlineData("Ep001_02_Kitchen_LI", true, true, false)]
    [InlineData("Ep001_04_Landlord", true, false, true)]
    [InlineData("Ep005_01_Arrival", true, false, false)]
    [InlineData("Ep001_04_Landlord", false, true, false)]
    public void The_towers_music_gives_way_and_returns(string id, bool isMusicOn, bool towerPlaysOn, bool storyPlays)
    {
        using var player = new Player(start: host =>
        {
            // The setting is written before the game starts, so that the whole run, from its first
            // music on, is under it.
            Preferences.SetInt(AudioManager.MusicEnabledKey, isMusicOn ? 1 : 0);
            Player.StartTaught(host);
        });
        player.WaitForTower();
        player.Wait(2, 0.25);
        // The result is dropped on purpose: it clears what was heard during the start, so the last
        // assertion judges the sounds around the cutscene.
        player.Ears.Take();

        player.PlayCutscene(id);
        player.Wait(2, 0.1);
        // The rows cover a script that leaves the tower's music on, one that brings its own, one
        // that silences both, and music switched off, where the tower's track still counts as
        // playing.
        Assert.Equal((towerPlaysOn, storyPlays), Playing());
        player.LeafThrough();
        player.Wait(2, 0.1);
        // The same for all rows: once the script is over, the tower's music is back and the
        // story's has stopped.
        Assert.Equal((true, false), Playing());
        Assert.DoesNotContain(player.Ears.Take(), static heard => heard.Name == Ears.Cut);

        (bool Tower, bool Story) Playing() => player.Host.Run(() => (
            AudioManager.IsBGMPlaying(),
            player.Host.Scenes.Find<StorySequence.StoryMusic>()!.Object.FindAllBelow<AudioSource>().Exists(static source => source.IsPlaying)));
    }

    /// <summary>
    /// Returns once the tower is up. The caller owns the player and disposes of it.
    /// </summary>
    private static Player Taught()
    {
        var player = new Player(start: Player.StartTaught) { SeesStory = true };
        player.WaitForTower();
        return player;
    }

    /// <summary>
    /// The index counts from zero and is shown from one, so the first page reads "Ep001_04_Landlord
    /// 1". Without a cutscene both parts are empty and a single blank remains, which fails a
    /// comparison instead of throwing.
    /// </summary>
    private static string Frame(Player player) => $"{player.Cutscene()?.CurrentStorySequenceScript!.Name} {player.Cutscene()?.CurrentFrameIndex + 1}";
}

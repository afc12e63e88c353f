/*
 * Runs short forms of the long trials: random play, double clicks, events that end, leftovers in
 * memory, killed processes, troubled files and wrong dates. Most trials return a list of faults,
 * and AssertNone fails with all of them at once. The trials write their progress to
 * TextWriter.Null, so a failing run shows just the faults.
 */
using Headless;
using Plovent.Framework;
using Vessick.DependencyInjection;
using Vessick.Simulation;

namespace Tests.Headless;

/// <summary>Short forms of the trials in .ci/endurance.</summary>
public sealed class EnduranceTests
{
    [Fact]
    public void Random_play_meets_no_error_and_no_dead_end_and_loses_no_coin()
    {
        using var player = new Player(start: Player.StartWithConsents);
        // The fixed seed gives the random player the same choices in each run, so a fault can be
        // met again.
        var random = new RandomPlayer(player, seed: 1) { IsLucky = true };
        AssertNone(EnduranceRun.Run(player, random, seconds: 420, TextWriter.Null, weighsMemory: false));
    }

    [Fact]
    public void The_second_click_of_a_double_click_pays_claims_and_closes_nothing() => AssertNone(new DoubleClickTrial(TextWriter.Null).Run(["store"], every: 12));

    [Fact]
    public void Whatever_is_open_an_event_ends_in_front_of_it_and_takes_no_more_money() => AssertNone(new MatrixTrial(TextWriter.Null).Run(["ev-(upgrade|sheet)", "event-ends|sleep-5d"]));

    [Fact]
    public void Nothing_holds_a_scene_that_was_left_or_a_game_that_has_ended()
    {
        using var player = new Player(start: Player.StartTaught);
        // The event is entered in the first game, and the restart then ends that game. Counting
        // comes last, when nothing may hold it any more.
        LeaveForTheEvent(player);
        player.Restart();
        Assert.Equal(0, Leftovers.CountEndedGames(player));
    }

    [Fact]
    public void A_killed_process_leaves_a_state_of_its_last_half_second()
    {
        // The trial gets a folder of its own, which is deleted even when faults are found.
        var folder = Directory.CreateTempSubdirectory("valkorim-killed-");
        try
        {
            // Three kills and at most 1000 frames keep this form short.
            AssertNone(new KillTrial(folder.FullName, seed: 1, TextWriter.Null) { MostFrames = 1000 }.Run(kills: 3));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void Neither_a_folder_that_vanishes_nor_a_file_that_is_held_costs_anything()
    {
        using var player = Towers.WithAutomatedRoom();
        player.Have(77, Towers.Prisms);
        AssertNone(new FileTrial(player, TextWriter.Null).RunShared("Cu*"));
    }

    [Fact]
    public void Links_in_a_folder_of_somebody_elses_lead_nowhere()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There only administrators may make links.");
        using var player = Towers.WithAutomatedRoom();
        AssertNone(new FileTrial(player, TextWriter.Null).RunLinked());
    }

    [Fact]
    public void A_start_under_a_wrong_date_neither_pays_too_much_nor_robs_a_night()
    {
        using var player = Towers.WithAutomatedRoom();
        AssertNone(new DateTrial(player, TextWriter.Null).Run());
    }

    /// <summary>A method of its own, so that no variable of the test holds the game.</summary>
    private static void LeaveForTheEvent(Player player)
    {
        player.MoveUpTo(6);
        player.Host.Run(() =>
        {
            // A trigger is a record and outlives the scene; this one is handed a part of it.
            var actions = player.Get<IActionService>();
            var seen = player.Get<IPlotPointService>().activeSequenceCollectionData!.activators[0];
            var cutscene = actions.Get<QueueRuntimeCutsceneAction>();
            // SwitchStage is handed over as a delegate whose target is the GameStartup of this
            // scene. As long as the action or its record keeps the delegate, it can keep the scene
            // alive as well, and that is what the count of leftovers has to find out.
            cutscene.Initialize(seen.storySequenceId, seen.plotPointActivationConditionId, player.Host.Scenes.Find<GameStartup>()!.SwitchStage);
            actions.Dispatch(cutscene);
        });
        // Draws the scene before it is left, so that the renderer has something of it to hold on
        // to.
        player.Host.TakePicture();
        player.Press("EventEnter");
        player.Press("EventStart");
        player.WaitForLoad();
        player.WaitFor("EventHome");
        // The renderer compares each picture with the one before.
        player.Host.TakePicture();
        // The second picture pushes out the last one of the old scene: from now on both pictures
        // compared are of the event, and what is still held counts as a leftover.
        player.Host.TakePicture();
        AssertNone([.. Leftovers.Large(player.Host)]);
    }

    private static void AssertNone(List<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults));
}

/*
 * Plays the sample game through its visible controls and checks the texts, amounts and log entries
 * that result. Each test has its own workbench; a press names a button by its text and, where
 * several share it, the row it belongs to. Time passes only as the tests let the player wait or
 * restart after being away. AscendTo carries the long playthrough from one stage to the next, and
 * Dispose fails a test whose player logged errors.
 */
using Headless;
using Plovent.Tools;

namespace Tests.Tools;

public sealed class WorkbenchTests : IDisposable
{
    private readonly PlayedWorkbench _bench = new();

    [Fact]
    public void The_main_road_leads_through_all_three_stages()
    {
        _bench.Player.WaitFor("Have a look around");
        _bench.Arrive().LooksWell();
        _bench.Sees("Available at wb_stage_3");
        _bench.Sees("Unlocks at Stage wb_stage_2");
        Assert.False(_bench.Shows("wb_vault"));

        _bench.Press("Buy Generator", "wb_mill_1");
        // The row later reads 10 coins at 5 per second, which is one round in two seconds, so 2.1
        // seconds are enough for one collection.
        for (var i = 0; i < 2; i++)
        {
            _bench.Player.Wait(2.1);
            _bench.Press("Collect", "wb_mill_1");
        }

        _bench.Press("Claim", "wb_goal_first_mill");
        _bench.Sees("Goal: wb_goal_first_mill\n\nRewards:\nwb_coins: 100");
        _bench.CloseDialogs();
        _bench.Press("Automate", "wb_mill_1");

        _bench.Player.Restart(away: TimeSpan.FromHours(1));
        // The last digit is left open, as a moment may pass before the text is read.
        _bench.Player.WaitFor("Away Time: 01:00:0");
        Assert.False(_bench.Shows("Continue"));
        // One hour at 5 coins per second gives 5 × 3600 = 18,000, shown as 18K.
        _bench.Sees("wb_coins: 18K");
        _bench.CloseDialogs();
        _bench.Sees("10 wb_coins ( 5 / sec )");
        _bench.Sees("1/3");

        _bench.Press("Cheats");
        AscendTo("wb_stage_2", "moving_up");
        AscendTo("wb_stage_3", "last_stairs");
        _bench.Sees("Buy Collector (200 wb_coins)");
        // Counts over both ascents together, so a claim that is forced twice would fail here.
        Assert.Equal(3, _bench.Player.Log.Count(entry => entry.Message.StartsWith("Had to force claim")));

        _bench.Press("Finish now");
        _bench.Press("Claim", "wb_trunk");
        // AscendTo ticked "Do not show this again" in the dialogs it closed, so this claim shows
        // up in the log instead of a dialog.
        Assert.Contains(_bench.Player.Log, entry => entry.Message.StartsWith("Suppressed Dialog: TimedReward Claimed"));
        _bench.Press("Ascend stage");
        _bench.CloseDialogs();
        _bench.Press("Ascend");
        _bench.Sees("End of Content");
    }

    [Fact]
    public void The_cheats_take_amounts_and_refuse_nonsense()
    {
        _bench.Arrive().Press("Cheats");
        _bench.Choose("Currency", "wb_coins");
        _bench.Type("Amount", "1.2.3");
        // The second point is dropped while typing, so 1.2.3 becomes 1.23 rather than an error.
        _bench.Sees("1.23");
        _bench.Type("Amount", "12.5K");
        _bench.Press("Grant");
        // 12.5K is 12,500; the other 25 coins were there before the grant.
        Assert.Equal(12_525, _bench.Amount("wb_coins"));

        _bench.CloseDialogs();
        _bench.Press("Buy Generator", "wb_mill_1");
        _bench.Press("Automate", "wb_mill_1");
        // Numbers out of range and NaN are refused, while 3600 seconds of the automated mill give
        // 5 × 3600 = 18K.
        foreach (var (seconds, told) in new[] { ("1e300", "Cannot parse"), ("NaN", "Cannot parse"), ("3600", "granting wb_coins: 18K") })
        {
            // Only entries written after this point count; otherwise the second refusal would be
            // satisfied by the message of the first.
            var before = _bench.Player.Log.Count;
            _bench.Type("Seconds", seconds);
            _bench.Press("Skip");
            Assert.Contains(_bench.Player.Log.Skip(before), entry => entry.Message.Contains(told));
        }

        _bench.CloseDialogs();
        _bench.Choose("Reward", "wb_some_gears");
        _bench.Press("Give");
        Assert.Contains(_bench.Player.Log, entry => entry.Message.StartsWith("Debug: Granting Reward wb_some_gears\n\nRewards:\nwb_gears: 10"));
        // And binds tighter than or: no warning may lack the Debug prefix, and no entry of
        // whatever level may contain a bold tag.
        Assert.DoesNotContain(_bench.Player.Log, entry => entry.Level == LogLevel.Warning && !entry.Message.StartsWith("Debug: ") || entry.Message.Contains("<b>"));
    }

    [Fact]
    public void A_boost_from_the_cheats_is_stopped_in_its_row()
    {
        _bench.Arrive().Press("Cheats");
        _bench.Press("Toggle");
        _bench.Press("Deactivate", "wb_boost_triple");
        _bench.Press("Activate", "wb_boost_triple");

        _bench.Choose("Boost", "wb_boost_timed");
        for (var i = 0; i < 3; i++)
            _bench.Press("Increment");
        _bench.Sees("00:59:59");
        _bench.Press("Deactivate", "wb_boost_timed");
        // The prefix matches 50 to 59 seconds, so a countdown that merely ran on for a moment
        // would still be noticed.
        Assert.False(_bench.Shows("00:59:5"));
    }

    [Fact]
    public void What_was_asked_for_cannot_be_silenced()
    {
        _bench.Arrive().Press("Info", "wb_card_miller");
        Assert.False(_bench.Shows("Do not show this again"));
        _bench.CloseDialogs();
        // Opened a second time to show that closing the dialog did not silence it.
        _bench.Press("Info", "wb_card_miller");
        _bench.Sees("Modifier Details:");
    }

    [Fact]
    public void An_event_whose_time_is_up_has_none_left()
    {
        _bench.Arrive().Press("Start", "wb-EV_spring");
        _bench.Player.Wait(125);
        // After 125 seconds the remaining time stands at zero instead of going negative, while the
        // elapsed time runs on; its last part is left open.
        _bench.Sees("00:00:00 (Elapsed: 12");
    }

    /// <summary>
    /// The exchange costs 15 gems for 60 gears. With 50 gems it leaves 35 and raises the gears from
    /// 40 to 100; with 14 it cannot be paid, so both amounts stay as they are.
    /// </summary>
    [Theory]
    [InlineData(50, 35, 100)]
    [InlineData(14, 14, 40)]
    public void Missing_resources_are_bought_with_the_gems_that_are_still_there(int gems, int gemsLeft, int gears)
    {
        _bench.Arrive().Press("Buy Missing Resources", "wb_card_miller:");
        _bench.Sees("Exchange 15 of wb_gems for 60 of wb_gears");
        // The amount is changed while the dialog is open, so the price has to be checked again at
        // the press and not only when the offer was made.
        _bench.Player.Have(gems, "wb_gems");
        _bench.Press("Exchange");

        Assert.Equal((gemsLeft, gears), (_bench.Amount("wb_gems"), _bench.Amount("wb_gears")));
        var row = _bench.Find<CanvasUpgradeableCurrencyPanel>().entityViews.Single(view => view.entity.instanceId == "wb_card_miller");
        // Only the case with 100 gears makes the upgrade affordable, so the button is enabled in
        // that one alone.
        Assert.Equal(("Upgrade", gears == 100), (row._upgradeText.Text, row._upgradeButton.ControlInteractable));
    }

    [Fact]
    public void An_event_is_started_played_ended_and_claimed()
    {
        // 600 seconds are shown as 00:10:00 once Update has taken them over.
        _bench.Arrive().Type("Duration", "600", "wb-EV_spring");
        _bench.Press("Update", "wb-EV_spring");
        _bench.Sees("00:10:00");
        _bench.Press("Start", "wb-EV_spring");
        _bench.Press("Enter", "wb-EV_spring");
        _bench.Arrive().Press("Buy Generator", "wb_net_1");
        for (var i = 0; i < 2; i++)
        {
            _bench.Player.Wait(1.1);
            _bench.Press("Collect", "wb_net_1");
        }

        _bench.Sees("20 / 20");
        _bench.LooksWell();
        _bench.Press("End event");
        _bench.Sees("Go back to the main Content to claim your rewards");
        _bench.Press("Go");
        // The event was ended by hand, so the main content must not announce its end again.
        Assert.False(_bench.Arrive().Shows("is over!"));

        _bench.Press("Claim rewards", "wb-EV_spring");
        _bench.Sees("Claimed Rewards for Event: wb-EV_spring\n\nRewards:\nwb_gears: 10");
        _bench.Sees("Rewards have been claimed!");
    }

    [Fact]
    public void A_goal_track_moves_on_with_each_claim_and_a_timed_track_runs_out()
    {
        _bench.Arrive().Press("Activate", "wb_timed_race");
        _bench.Press("Activate", "wb_timed_rush");
        // Enough coins to complete the earning goal. The next goal asks for spending, which buying
        // the loom fulfils.
        _bench.Player.Have(300, "wb_coins");
        _bench.LooksWell();
        _bench.Press("Claim", "wb_track_earn");
        _bench.CloseDialogs();
        _bench.Sees("Goal Claimed!");
        _bench.Press("Buy Generator", "wb_loom_1");
        _bench.Press("Claim", "wb_track_spend");
        _bench.CloseDialogs();
        _bench.Sees("2/3");

        // Longer than wb_timed_race lasts: it deactivates itself, yet its rewards can still be
        // claimed afterwards.
        _bench.Player.Wait(31, 0.25);
        _bench.Sees("wb_timed_race is over and has been deactivated.");
        _bench.CloseDialogs();
        _bench.Press("Claim rewards", "wb_timed_race");
        _bench.Sees("TimedMilestoneTrack Rewards Claimed");
        _bench.CloseDialogs();
        _bench.Sees("Rewards have been claimed!");

        _bench.Press("Reset", "wb_timed_race");
        _bench.CloseDialogs();
        _bench.Press("Activate", "wb_timed_race");
        _bench.Press("Reset", "wb_goal_track");
        _bench.Press("Activate", "wb_goal_track");
        Assert.False(_bench.Shows("Goal Claimed!"));
    }

    [Fact]
    public void After_any_reset_each_button_acts_once()
    {
        _bench.Arrive().Press("Cheats");
        _bench.Press("Buy Generator", "wb_mill_1");
        // Two resets keep the save and two delete it. With a kept save, units go 2, 3 and gears
        // 50, 60; with a deleted one, each round starts over, buys the generator again and ends at
        // 2 and 50. A button that acted twice after a reset would overshoot these numbers.
        foreach (var (deletesUser, units, gears) in new[] { (false, 2, 50), (false, 3, 60), (true, 2, 50), (true, 2, 50) })
        {
            // The toggle is pressed only when it differs from what the round needs, since a press
            // would otherwise turn it the wrong way.
            if (deletesUser != _bench.Find<CanvasDebugResetGameTool>()._toggle.IsOn)
                _bench.Press("Delete the user's save");
            _bench.Press("Reset game");
            _bench.Arrive();
            if (deletesUser)
                _bench.Press("Buy Generator", "wb_mill_1");
            _bench.Press("Buy Unit", "wb_mill_1");
            _bench.Choose("Reward", "wb_some_gears");
            _bench.Press("Give");
            _bench.Sees($"Units: {units} ");
            Assert.Equal(gears, _bench.Amount("wb_gears"));
        }

        _bench.Press("Claim", "wb_goal_first_mill");
        _bench.Press("Okay");
        // One press on Okay must leave nothing behind; a claim that was handled twice would have
        // opened a second dialog.
        Assert.False(_bench.Shows("Okay"));
    }

    public void Dispose()
    {
        // Collected before the workbench is disposed. The exception's full text is preferred to
        // the message, so a failing test shows the stack trace.
        var errors = _bench.Player.Errors.Select(entry => entry.Exception?.ToString() ?? entry.Message).ToList();
        _bench.Dispose();
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    private void AscendTo(string stageId, string cutscene)
    {
        _bench.Press("Ascend stage");
        Assert.False(_bench.Shows("Goal ID: wb_goal_"));
        _bench.LooksWell();
        // Closes all waiting dialogs one by one. The body ticks the box before the loop's last
        // part presses Okay, because the tick only counts while its dialog is open.
        for (; _bench.Shows("Okay"); _bench.Press("Okay"))
            _bench.Press("Do not show this again");

        _bench.Press("Ascend");
        for (var i = 0; i < 4; i++)
            _bench.Press("Tap");
        _bench.Sees("Ascension score: 1000");
        Assert.False(_bench.Shows("Continue"));
        _bench.Press("Next Stage");
        // The cutscene is already active while the new stage is not yet visible; the stage id may
        // appear only after Arrive.
        Assert.Equal(cutscene, _bench.Find<Plovent.Implementation.PlotPointController>().activeSequence?.id);
        Assert.False(_bench.Shows("Stage ID: " + stageId));
        _bench.Arrive().Sees("Stage ID: " + stageId);
    }
}

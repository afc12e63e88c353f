/*
 * Checks which game events start a flow of the user interface and which leave it silent. A test
 * arms the FlowStage with trigger settings written as JSON, then plays an event through the stage,
 * such as a grant of currency, a dispatched action, a closing panel or the end of a load run. Take
 * returns the names of the flows started since the previous Take, so reading also clears and its
 * place in a test matters. A trigger armed without a name is heard as "it". Arming again discards
 * whatever the earlier trigger was still waiting for.
 */
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Flows;

public sealed class TriggerTests : IDisposable
{
    private const string Lumen = "mg_currency_game";

    private readonly FlowStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The settings are spliced into the trigger's JSON object, which is why they open with a
    /// comma. Some end in a space because a raw string may not have a quote directly before its
    /// closing quotes.
    /// </summary>
    [Theory]
    [InlineData("", "it it")]
    [InlineData(""", "currencyTypeDependant": true, "currencyId": "mg_currency_soft" """, "")]
    [InlineData(""", "totalCurrencyAmountDependant": true, "currencyAmount": 160""", "it")]
    [InlineData(""", "stageDependant": true, "stageId": "mg_stage002" """, "")]
    [InlineData(""", "goalNumberCompletedDependant": true, "goalNumberCompleted": 1""", "")]
    public void Gains_start_a_flow_when_all_that_is_asked_holds(string settings, string heard)
    {
        _stage.Arm($$"""{"$type": "CurrencyIncreasedUIFlowTrigger"{{settings}}}""");
        // If the balance starts at 100, as the load-run cases below imply, it goes to 150, 149 and
        // 199. The 160 asked for is reached at the second grant alone, hence one "it" where the
        // case without settings gives two. The removal is no gain and must not be heard.
        _stage.Run(() =>
        {
            _stage.Tower.Grant(Lumen, 50);
            _stage.Tower.Container.Resolve<ICurrencyService>().RemoveCurrencyAmount(Lumen, 1, "", "", "", "");
            _stage.Tower.Grant(Lumen, 50);
        });
        Assert.Equal(heard, _stage.Take());
    }

    /// <summary>
    /// With 0.5 asked for and a tolerance of 0.05, the share may lie between 0.45 and 0.55. The
    /// cases sit one point to either side of both bounds, away from the exact values where rounding
    /// could decide.
    /// </summary>
    [Theory]
    [InlineData(44, false)]
    [InlineData(46, true)]
    [InlineData(54, true)]
    [InlineData(56, false)]
    public void Progress_counts_near_the_share_that_is_asked_for(double percent, bool fires)
    {
        _stage.Arm("""{"$type": "GoalProgressedUIFlowTrigger", "progressionDependent": true, "normalizedProgression": 0.5, "tolerance": 0.05}""");
        var goal = _stage.Tower.Stage.activeGoals[2]!;
        _stage.Dispatch<SetGoalProgressStateAction>(action => action.Initialize(goal, goal.targetProgression * percent / 100));
        Assert.Equal(fires ? "it" : "", _stage.Take());
    }

    [Fact]
    public void A_delayed_trigger_asks_again_and_keeps_quiet_once_its_content_is_gone()
    {
        var goal = _stage.Tower.Stage.activeGoals[0]!;
        var trigger = $$"""{"$type": "CollectFromGoalUIFlowTrigger", "stageId": "mg_stage001", "goalIds": ["{{goal.instanceId}}"], "delay": 2}""";
        _stage.Arm(trigger);
        Complete();
        _stage.Tower.Wait(1.5);
        Assert.Equal("", _stage.Take());
        _stage.Tower.Wait(1);
        Assert.Equal("it", _stage.Take());

        Complete();
        // The goal is set back while the delay runs. The trigger checks its conditions again when
        // the delay ends, finds the goal unfinished and stays silent.
        _stage.Run(() => goal.goalSavedData.SetProgression(0));
        _stage.Tower.Wait(3);
        Complete();
        // This time the goal stays complete, but arming again takes away the content whose delay
        // was running. The single Take below covers both silent cases, so a flow from either would
        // fail it.
        _stage.Arm(trigger);
        _stage.Tower.Wait(3);
        Assert.Equal("", _stage.Take());

        void Complete() => _stage.Dispatch<SetGoalProgressStateAction>(action => action.Initialize(goal, goal.targetProgression));
    }

    [Fact]
    public void A_room_near_its_next_target_arms_its_trigger_until_the_target_is_reached()
    {
        _stage.Arm("""
            {"$type": "UnitMilestoneAvailableUIFlowTrigger", "stageId": "mg_stage001", "generatorIds": ["mg_stage001_gen02", "mg_stage001_gen01"],
             "beginWithFtueId": "ftue_units", "endWithFtueId": "ftue_goal"}
            """);
        _stage.Run(() =>
        {
            _stage.Tutorial.CompleteFTUEMoment("ftue_units");
            var room = _stage.Tower.Room("mg_stage001_gen01");
            room.Buy();
            _stage.Tower.Grant("mg_currency_soft", 1000);
            Assert.Equal("", _stage.Take());
            _stage.Tower.Grant(Lumen, 2000);
            _stage.Tower.Grant(Lumen, 1);
            Assert.Equal("it", _stage.Take());
            // Buying up to the target finishes it and makes the trigger ready for the next one,
            // which the large grant then brings into reach. Before that, the grants of 2000 and 1
            // gave one flow together.
            room.IncrementGeneratorUnit(room.GetAffordableUnitsToNextTarget(true));
            _stage.Tower.Grant(Lumen, 1e5);
            Assert.Equal("it", _stage.Take());
        });
    }

    [Fact]
    public void Presses_are_told_apart_by_button_and_by_what_the_button_is_for()
    {
        // All three name the same button and differ in the kind of press they listen for or the id
        // they compare. The shared one stays silent throughout, since both presses leave their
        // last argument empty. A leaderboard press also reaches the plain trigger, but not the
        // other way round.
        _stage.Arm(
            ("plain", """{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Leaderboard"}""", """{"$type": "AmbrelEventFlowItemData"}"""),
            ("shared", """{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Leaderboard", "useSharedButtonId": true}""", """{"$type": "AmbrelEventFlowItemData"}"""),
            ("ranks", """{"$type": "LeaderboardPersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Leaderboard"}""", """{"$type": "AmbrelEventFlowItemData"}"""));
        _stage.Dispatch<PersistentButtonClickedAction>(press => press.Initialize("Footer_Leaderboard", ""));
        Assert.Equal("plain", _stage.Take());
        _stage.Dispatch<LeaderboardPersistentButtonClickedAction>(press => press.Initialize("lb", "Footer_Leaderboard", ""));
        Assert.Equal("plain ranks", _stage.Take());
    }

    [Fact]
    public void A_panel_that_closes_after_its_button_starts_one_flow_however_often_the_button_was_pressed()
    {
        using var panels = new PanelsOf(_stage);
        var trigger = """{"$type": "BattleResultSubPanelClosedUIFlowTrigger", "buttonId": "ResultContinue", "targetPanel": "GenericMessagePanel"}""";
        _stage.Arm(trigger);
        panels.ShowAndHide<GenericMessagePanel>();
        Assert.Equal("", _stage.Take());
        Press();
        Press();
        panels.ShowAndHide<QuitPanel>();
        Assert.Equal("", _stage.Take());
        // Two presses and two closes give one flow: a press is remembered but not counted, and the
        // first close of the right panel uses it up. The close of QuitPanel did not.
        panels.ShowAndHide<GenericMessagePanel>();
        panels.ShowAndHide<GenericMessagePanel>();
        Assert.Equal("it", _stage.Take());

        Press();
        // The remembered press is lost when the trigger is armed again, so the close that follows
        // finds nothing.
        _stage.Arm(trigger);
        panels.ShowAndHide<GenericMessagePanel>();
        Assert.Equal("", _stage.Take());

        void Press() => _stage.Dispatch<PersistentButtonClickedAction>(press => press.Initialize("ResultContinue", ""));
    }

    [Fact]
    public void Newcomers_are_introduced_once_and_only_when_they_are_there()
    {
        _stage.Arm(
            ("garvan", """{"$type": "NewGarvanObtainedUIFlowTrigger"}""", """{"$type": "AmbrelEventFlowItemData"}"""),
            ("mara", """{"$type": "NewCharacterObtainedUIFlowTrigger", "characterDependant": true, "characterId": "mg_upgradeable_gen01_worker01"}""", """{"$type": "AmbrelEventFlowItemData"}"""),
            ("vehicle", """{"$type": "NewVehicleObtainedUIFlowTrigger"}""", """{"$type": "AmbrelEventFlowItemData"}"""));
        CharacterIntroController introductions = null!;
        _stage.Run(() => introductions = GameHost.Current.Scenes.Active.Add("introductions").Add<CharacterIntroController>());
        // The weapon is the one linked to this worker, so obtaining it already starts the flow for
        // that character id, while the garvan trigger waits for the worker itself.
        Assert.Equal("mara", Obtain("mg_battle_weapon_01"));
        Assert.Equal("mara garvan", Obtain("mg_upgradeable_gen01_worker01"));
        Assert.Equal("mg_upgradeable_gen01_worker01", introductions.Currency!.instanceId);
        Assert.Equal("", Obtain("mg_upgradeable_gen01_worker01", false));
        Assert.Equal("vehicle", Obtain("shrd_prize_vehicle_balloon"));

        string Obtain(string id, bool obtained = true)
        {
            _stage.Run(() => _stage.Tower.Container.Resolve<IUpgradeableCurrency>(id).SetObtained(obtained));
            _stage.Tower.Wait(1);
            return _stage.Take();
        }
    }

    /// <summary>
    /// The player in these cases is in mg_stage001 of the main game, has no goal completed, holds
    /// 100 of the currency and has started ftue_collect without completing it. So 100 passes and
    /// 101 fails, and "not started" fails where "incomplete" passes.
    /// </summary>
    [Theory]
    [InlineData("", "it")]
    [InlineData(""", "mainGameOnly": true, "stageDependant": true, "stageId": "mg_stage001" """, "it")]
    [InlineData(""", "eventOnly": true""", "")]
    [InlineData(""", "goalNumberCompletedDependant": true, "goalNumberCompleted": 1""", "")]
    [InlineData(""", "currencyAmountDependant": true, "currencyId": "mg_currency_game", "currencyAmount": 100""", "it")]
    [InlineData(""", "currencyAmountDependant": true, "currencyId": "mg_currency_game", "currencyAmount": 101""", "")]
    [InlineData(""", "triggerUnlessSpecificStage": true, "stageAvoidedId": "mg_stage001" """, "")]
    [InlineData(""", "ftueNotStartedDependant": true, "ftueNotStartedId": "ftue_collect" """, "")]
    [InlineData(""", "ftueIncompleteDependant": true, "ftueId": "ftue_collect" """, "it")]
    public void The_end_of_a_load_run_starts_what_fits_the_player(string settings, string heard)
    {
        _stage.Run(() => _stage.Tutorial.StartFTUEMoment("ftue_collect"));
        _stage.Arm($$"""{"$type": "FTUECheckAsyncLoadCompleteTrigger"{{settings}}}""");
        _stage.EndLoadRun();
        Assert.Equal(heard, _stage.Take());
    }

    [Theory]
    [InlineData("Boss", BattleType.Boss, BattleCompletionStatus.Win, "it", true)]
    [InlineData("Boss", BattleType.Boss, BattleCompletionStatus.Loss, "", false)]
    [InlineData("Mini", BattleType.Mini, BattleCompletionStatus.Win, "it", false)]
    public void Back_from_a_battle_only_a_won_boss_brings_its_result(string type, BattleType left, BattleCompletionStatus status, string heard, bool hasResult)
    {
        _stage.Arm($$"""{"$type": "BattleContextUnloadedUIFlowTrigger", "battleType": "{{type}}", "battleCompletionStatus": "Win"}""",
            """{"$type": "AmbrelEventFlowItemData"}, {"$type": "AscendEndFlowItemData"}""");
        _stage.Dispatch<BattleContextUnloadedAction>(action => action.Initialize("battle", left, new BattleResult { Status = status, WinAmount = 1 }));
        Assert.Equal(heard, _stage.Take());
        // A flow that starts without a battle result leaves a log line naming this data type. For
        // the won boss the expectation is true and not true, so no such line; for the won mini
        // battle it is true and not false, so the line must be there. After the loss no flow
        // starts and no line is expected.
        Assert.Equal(heard.Length > 0 && !hasResult, _stage.Log.Exists(line => line.Contains(nameof(BattleResultItemTriggerData), StringComparison.Ordinal)));
    }
}

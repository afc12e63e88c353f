/*
 * Checks the steps that UI flows are made of, and how flows queue, wait and are skipped. A test
 * arms the stage with triggers and steps written as JSON, and Gain grants one unit of currency to
 * set them off. A panel step holds its flow until the panel is hidden, while a Tell step notes the
 * flow's name, which is "it" when none was given. Results are read from Take, which returns the
 * names noted since the last call, from the panels and from the queue.
 */
using Harrowdell.UIFlow;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Vessick.Presentation;

namespace Tests.Flows;

public sealed class FlowItemTests : IDisposable
{
    private const string Lumen = "mg_currency_game";
    private const string OnGain = """{"$type": "CurrencyIncreasedUIFlowTrigger", "currencyTypeDependant": true, "currencyId": "mg_currency_game"}""";
    private const string Tell = """{"$type": "AmbrelEventFlowItemData"}""";

    private readonly FlowStage _stage = new();
    private readonly PanelsOf _panels;

    public FlowItemTests() => _panels = new PanelsOf(_stage);

    public void Dispose()
    {
        _panels.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Two_panels_asked_for_at_once_come_one_after_the_other()
    {
        // One gain fires both flows, so the second has to wait until the first panel is hidden.
        _stage.Arm(("first", OnGain, Panel("GenericMessagePanel")), ("second", OnGain, Panel("QuitPanel")));
        Gain();
        Assert.True(_panels.IsUp<GenericMessagePanel>());
        Assert.False(_panels.IsUp<QuitPanel>());
        _panels.Hide<GenericMessagePanel>();
        Assert.True(_panels.IsUp<QuitPanel>());
        _panels.Hide<QuitPanel>();
        Assert.Null(_stage.Flows.ActiveFlow);
    }

    [Fact]
    public void Conditions_count_when_the_trigger_fires_not_when_the_flow_has_its_turn()
    {
        _stage.Arm(
            ("panel", OnGain, Panel("GenericMessagePanel")),
            ("it", """{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Rooms"}""", Tell),
            ("never", """{"$type": "PersistentButtonClickedUIFlowTrigger", "buttonId": "Footer_Rooms"}""", Tell));
        var condition = new Changing();
        ConditionsOf("it", condition);
        ConditionsOf("never", new DebugSkipFTUETriggerCondition());
        Gain();
        // The click comes while the panel's flow has its turn, so both flows are judged now but
        // could run only later.
        _stage.Dispatch<PersistentButtonClickedAction>(press => press.Initialize("Footer_Rooms", ""));
        // Changed after the trigger fired, so it must not hold back the flow that is already
        // waiting.
        condition.Holds = false;
        Assert.Equal("", _stage.Take());
        _panels.Hide<GenericMessagePanel>();
        // Only the flow whose condition held at the click is told; the other was refused then and
        // never queued.
        Assert.Equal("it", _stage.Take());
    }

    [Fact]
    public void Panels_open_and_close_without_keeping_the_flow_waiting()
    {
        _stage.Arm(OnGain, $$"""
            {"$type": "PanelOpenFlowItemData", "panel": "GenericMessagePanel"}, {"$type": "PanelHideFlowItemData", "panel": "QuitPanel"},
            {"$type": "PanelToggleFlowItemData", "panel": "TestPanel"}, {{Tell}}
            """);
        Gain();
        // Hiding a panel that is not up does not stop the flow, and opening one does not make it
        // wait.
        Assert.Equal((true, true, "it"), (_panels.IsUp<GenericMessagePanel>(), _panels.IsUp<TestPanel>(), _stage.Take()));
        // As by a double click.
        Gain();
        // The second gain follows at once, so the toggle leaves its panel open. After a second's
        // sleep the next one closes it.
        Assert.Equal((true, true, "it"), (_panels.IsUp<GenericMessagePanel>(), _panels.IsUp<TestPanel>(), _stage.Take()));
        _stage.Tower.Sleep(1);
        Gain();
        Assert.Equal((true, false, "it"), (_panels.IsUp<GenericMessagePanel>(), _panels.IsUp<TestPanel>(), _stage.Take()));
    }

    [Fact]
    public void A_step_that_cannot_go_on_is_passed_over_and_whoever_fired_the_flow_never_notices()
    {
        // Neither of the first two steps can do its work here, so the name is told only if both
        // are passed over.
        _stage.Arm(OnGain, $$"""{{Panel("PrivacyPolicyPanel")}}, {"$type": "AscendEndFlowItemData"}, {{Tell}}""");
        Gain();
        Assert.Equal("it", _stage.Take());
        Assert.Contains(_stage.Log, line => line.Contains("PrivacyPolicyPanel", StringComparison.Ordinal));
    }

    [Fact]
    public void A_panel_that_closes_after_its_content_has_gone_continues_nothing()
    {
        _stage.Arm(OnGain, $"{Panel("GenericMessagePanel")}, {Tell}");
        Gain();
        // The flows are dropped while their panel is still up; hiding it afterwards must not run
        // the step behind it.
        _stage.Run(_stage.Flows.Cleanup);
        _panels.Hide<GenericMessagePanel>();
        Assert.Equal("", _stage.Take());
    }

    [Fact]
    public void Objects_of_the_scene_are_waited_for_until_each_has_answered()
    {
        _stage.Arm(("it", OnGain, Tell));
        var answers = new List<Action>();
        var scene = (AmbrelEventFlowItemData)Flow("it").GetItemDatas()[0];
        // The listener that notes the name goes too. The two new ones only store the callback they
        // are given, so the test decides when each answers.
        scene.Listeners.Clear();
        scene.Listeners.AddRange([answers.Add, answers.Add]);
        Gain();
        answers[0]();
        // One of two answers is not enough to go on.
        Assert.NotNull(_stage.Flows.ActiveFlow);
        _stage.Run(answers[1]);
        // An answer given again after the flow has ended must change nothing.
        answers[1]();
        Assert.Null(_stage.Flows.ActiveFlow);
    }

    [Fact]
    public void Only_what_is_missing_is_topped_up()
    {
        _stage.Arm(OnGain, """{"$type": "EnsureMinimumCurrencyFlowItemData", "currencies": ["mg_currency_soft", "shrd_currency_hard"], "currencyAmounts": [50, 10]}""");
        _stage.Run(() => _stage.Tower.Grant("mg_currency_soft", 30));
        Gain();
        // 30 is raised to 50, while the other currency already stands at 20, above the 10 asked
        // for, and stays.
        Assert.Equal((50, 20), (_stage.Tower.Amount("mg_currency_soft"), _stage.Tower.Amount("shrd_currency_hard")));
    }

    /// <summary>Currencies change at every payout, all night.</summary>
    [Fact]
    public void A_moment_of_the_tutorial_waits_once_and_costs_nothing_when_it_is_over()
    {
        var moment = $$"""
            {"$type": "CompositeFTUEFlowItemData", "ftueId": "ftue_units", "flowItemDatas": [
              {"$type": "StartFTUEFlowItemData", "moment": "ftue_units"}, {{Tell}}, {"$type": "CompleteFTUEFlowItemData", "moment": "ftue_units"}]}
            """;
        _stage.Arm(("panel", OnGain, Panel("GenericMessagePanel")), ("moment", OnGain, moment));
        for (var i = 0; i < 5; i++)
            Gain();
        // Five gains queue five panel flows but the moment only once, and the flow that is running
        // counts as well.
        Assert.Equal(6, _stage.Flows.QueueLength);
        for (var i = 0; i < 5; i++)
            _panels.Hide<GenericMessagePanel>();
        // Hiding the five panels one after another gives the moment its turn, and it is told a
        // single time.
        Assert.Equal("moment", _stage.Take());
        Assert.True(_stage.Tutorial.CheckIfFTUEMomentCompleted("ftue_units"));

        Gain();
        // Only the panel's flow is queued now: a completed moment is turned away before it takes a
        // place.
        Assert.Equal(1, _stage.Flows.QueueLength);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(""", "preventActivationIfFtueNotYetStarted": true""", false)]
    [InlineData(""", "preventActivationIfPreviousFtueInProgress": true, "previousFtueId": "ftue_collect" """, false)]
    [InlineData(""", "preventActivationIfSpecificFtueIsNotComplete": true, "specificFtueId": "ftue_first_light" """, true)]
    [InlineData(""", "preventActivationIfSpecificFtueIsNotComplete": true, "specificFtueId": "ftue_collect" """, false)]
    [InlineData(""", "requiresStageId": true, "requiredStageId": "mg_stage002" """, false)]
    public void A_moment_runs_when_it_is_due(string settings, bool isDue)
    {
        _stage.Run(() =>
        {
            // One lesson is complete and the next only begun. So a condition on the first lets the
            // moment run, and those on the second hold it back.
            _stage.Tutorial.CompleteFTUEMoment("ftue_first_light");
            _stage.Tutorial.StartFTUEMoment("ftue_collect");
        });
        // The settings are put into the JSON as they stand, hence their leading comma. The last
        // step lies outside the moment and runs in any case, so "it it" means that the moment ran
        // and "it" that it was skipped.
        _stage.Arm(OnGain, $$"""{"$type": "CompositeFTUEFlowItemData", "ftueId": "ftue_units"{{settings}}, "flowItemDatas": [{{Tell}}]}, {{Tell}}""");
        Gain();
        Assert.Equal(isDue ? "it it" : "it", _stage.Take());
    }

    [Fact]
    public void A_moment_that_follows_introductions_waits_for_them()
    {
        CharacterIntroController introductions = null!;
        _stage.Run(() =>
        {
            introductions = GameHost.Current.Scenes.Active.Add("introductions").Add<CharacterIntroController>();
            // One introduction is now outstanding, which is enough to hold the moment back.
            introductions.AddToQueue(_stage.Tower.Container.Resolve<IUpgradeableCurrency>("mg_upgradeable_gen02_worker01"));
        });
        _stage.Arm(OnGain, $$"""{"$type": "CompositeFTUEFlowItemData", "ftueId": "ftue_units", "followsIntroductions": true, "flowItemDatas": [{{Tell}}]}""");
        Gain();
        Assert.Equal("", _stage.Take());

        // This takes the only introduction from the queue, and the next gain lets the moment run.
        _stage.Run(introductions.UpdateQueuedCurrency);
        Gain();
        Assert.Equal("it", _stage.Take());
    }

    private static string Panel(string panel) => $$"""{"$type": "PanelFlowItemData", "panel": "{{panel}}"}""";

    private void Gain() => _stage.Run(() => _stage.Tower.Grant(Lumen, 1));

    /// <summary>
    /// Single throws when no flow or more than one has the name, so a wrong name ends the test at
    /// once.
    /// </summary>
    private ICompositeFlowItemData Flow(string type) => _stage.Database.Flows.Single(flow => flow.FlowType == type);

    /// <summary>
    /// Sets the conditions by reflection, because the field is private. The name is a string that
    /// the compiler does not check, so renaming the field breaks this only when the test runs.
    /// </summary>
    private void ConditionsOf(string flow, params ITriggerCondition[] conditions) =>
        typeof(FlowTriggerData).GetField("_conditions", System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!
            .SetValue(_stage.Database.FlowTriggers.Single(trigger => trigger.FlowType == flow), conditions);

    /// <summary>
    /// A condition whose answer the test can change between the firing of the trigger and the
    /// flow's turn.
    /// </summary>
    private sealed class Changing : ITriggerCondition
    {
        public bool Holds { get; set; } = true;

        public bool ShouldTrigger() => Holds;
    }
}

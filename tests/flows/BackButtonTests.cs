/*
 * Checks what the back button does with panels and with flows that are under way. A FlowStage
 * holds the armed flows, PanelsOf gives the panels, and each press calls the handler directly. The
 * outcome is read from which panels are up and from what Take returns, the names told since it was
 * last asked.
 */
using Marrowby.UI;
using Marrowby.UIFlow;
using Vessick.Presentation;

namespace Tests.Flows;

public sealed class BackButtonTests : IDisposable
{
    private const string OnGain = """{"$type": "CurrencyIncreasedUIFlowTrigger", "currencyTypeDependant": true, "currencyId": "mg_currency_game"}""";
    private const string Tell = """{"$type": "AmbrelEventFlowItemData"}""";

    private readonly FlowStage _stage = new();
    private readonly PanelsOf _panels;
    private readonly BackActionHandler _back;

    public BackButtonTests()
    {
        _panels = new PanelsOf(_stage);
        _back = _stage.Tower.Run(() => GameHost.Current.Scenes.Active.Add("Back button").Add<BackActionHandler>());
        // The handler is injected by hand, which has to happen before the first press.
        _stage.Run(() => _back.Inject(_stage.Tower.Container));
    }

    public void Dispose()
    {
        // The panels were built on the stage, so they go first.
        _panels.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Without_a_flow_it_closes_what_is_on_top_and_at_last_the_game()
    {
        _stage.Arm("""{"$type": "BackButtonPressedOnActivePanelUIFlowTrigger", "triggerPanel": "GenericMessagePanel"}""", Tell);
        _stage.Run(_panels.Get<GenericMessagePanel>().Show);
        // The first press closes the message and sets off the flow that waits for just that. With
        // nothing left, the second asks about quitting, and the third closes that question.
        Press();
        Assert.Equal((false, false, "it"), (_panels.IsUp<GenericMessagePanel>(), _panels.IsUp<QuitPanel>(), _stage.Take()));
        Press();
        Assert.True(_panels.IsUp<QuitPanel>());
        Press();
        Assert.False(_panels.IsUp<QuitPanel>());
    }

    [Theory]
    [InlineData("Close", false, "it")]
    [InlineData("Ignore", true, "")]
    public void A_flow_that_waits_for_its_panel_lets_it_close_as_the_designer_says(string action, bool isUp, string heard)
    {
        _stage.Arm(OnGain, $$"""{"$type": "PanelFlowItemData", "panel": "GenericMessagePanel", "backButtonAction": "{{action}}"}, {{Tell}}""");
        Gain();
        Press();
        // With Close the panel goes and the flow runs on to its next step; with Ignore the panel
        // stays and the flow keeps waiting.
        Assert.Equal((isUp, heard), (_panels.IsUp<GenericMessagePanel>(), _stage.Take()));
    }

    [Fact]
    public void Any_other_flow_is_not_disturbed()
    {
        _stage.Arm(OnGain, Tell);
        ((AmbrelEventFlowItemData)_stage.Database.Flows[0].GetItemDatas()[0]).Listeners.Insert(0, static _ => { });
        Gain();
        _stage.Run(_panels.Get<GenericMessagePanel>().Show);
        Press();
        // The message was opened beside the running flow, and the press leaves both as they are.
        Assert.True(_panels.IsUp<GenericMessagePanel>());
        Assert.NotNull(_stage.Flows.ActiveFlow);
    }

    private void Press() => _stage.Run(_back.HandleBackActionInput);

    private void Gain() => _stage.Run(() => _stage.Tower.Grant("mg_currency_game", 1));
}

using Plovent.Framework;
using Tests.Economy;
using Tests.Screens.Collection;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using State = Vessick.Presentation.AutomationPanel.AutomationButtonState;

namespace Tests.Screens.Main;

public sealed class AutomationTests
{
    [Theory]
    // The first character is there but too low: the button leads to that one, whoever is missing after it.
    [InlineData("low missing", 0, State.UpgradeMissingRequirements)]
    [InlineData("low missing", 1000, State.UpgradeHasRequirements)]
    [InlineData("missing low", 1000, State.Locked)]
    [InlineData("high", 0, State.RequirementsMet)]
    [InlineData("", 0, State.RequirementsMet)]
    public void The_button_does_what_the_room_still_lacks(string cards, double cogs, State expected)
    {
        var (level, ids) = (1, cards.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        using var stage = new CardStage(
        [
            Make.Card("low", [], null, (2, 10)), Make.Card("high", [], null, (2, 10)), Make.Card("missing", [], null, (2, 10)),
            .. Make.Room("room", costToAutomate: 500, automationRequirements: [.. ids.Select(id => new UpgradeableCurrencyRequirement(id, level))]),
        ]);
        var game = stage.Game;
        (game["low"], game["high"], game["cogs"], game["money"]) = (5, 5, 10, 600);
        game.Run(game.Get<IUpgradeableCurrency>("high").Upgrade);
        game["cogs"] = cogs;
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        game["money"] = 600;
        var opened = new List<string>();
        game.Hear<UpgradeableCurrencyDetailsAction>(action => opened.Add(action.UpgradeableCurrency!.instanceId));

        var panel = stage.Add(static canvas => AutomationObjects.AddTo(canvas));
        game.Run(() => panel.ShowAndSetData(room));
        game.Step(0.5);
        Assert.Equal(expected, panel.ButtonState);
        var met = (ids.Contains("high") ? 1 : 0) + 1;
        Assert.Equal($"{met}/{ids.Length + 1}", panel.requirementsCountLabel!.Text);

        game.Run(panel.automateButton.Clicked);
        game.Step(0.1);
        // What was paid is not counted as missing while the panel closes.
        Assert.Equal($"{met}/{ids.Length + 1}", panel.requirementsCountLabel.Text);
        game.Step(0.4);
        Assert.Equal(expected == State.RequirementsMet, room.IsAutomated());
        Assert.Equal(expected is State.UpgradeHasRequirements or State.UpgradeMissingRequirements ? ["low"] : [], opened);
    }

    [Fact]
    public void A_click_on_the_grey_button_points_out_what_is_missing()
    {
        using var stage = new CardStage(
        [
            Make.Card("here", [], null, (2, 10)),
            .. Make.Room("room", costToAutomate: 500, automationRequirements: [new UpgradeableCurrencyRequirement("here", 0)]),
        ]);
        var game = stage.Game;
        game["here"] = 1;
        game["money"] = 100;
        var panel = stage.Add(static canvas => AutomationObjects.AddTo(canvas));
        game.Run(() => panel.ShowAndSetData(game.LoadRoom("room")));
        game.Step(0.5);

        game.Run(() => panel.automateButton.OnPointerClick(new PointerEvent()));
        Assert.True(panel.gameCurrencyAutomationRow.icon!.Object.LocalScale.X > 1);
        Assert.Equal(1, panel.requirementsRowPrototype.icon!.Object.LocalScale.X);
    }
}

/*
 * Builds the panels for the stage, collectors, cards, trades, boosts and timed rewards under a
 * column object. Apart from the trade panel, each public method makes one or more panels, gives
 * each a row with a view component, stores the new texts, bars and buttons in that view's fields,
 * and returns what it made to the caller. Children are appended as they are made, so the order of
 * statements is the order on screen. The private methods build what stands inside the stage's row
 * or is shared by several rows. The dialog passed in goes to the views that have an Info button.
 */
namespace Plovent.Tools;

/// <summary>The rows of the first two columns. Each panel holds one row, from which it copies the others.</summary>
internal static class EconomyRows
{
    private const float InfoWidth = 56;
    private const float ButtonWidth = 110;

    public static CanvasStagePanel AddStage(SceneObject column, CanvasGenericDialog dialog)
    {
        var panel = column.Panel<CanvasStagePanel>(null);
        // The goal and generator panels are built inside the stage's row, so a copy of that row
        // brings its own pair, each with its own row to copy from.
        var view = panel.Object.Column("stage", spacing: 12).Add<CanvasStageView>();
        view._stageId = view.Object.Text("", Look.Name);
        view._goalPanel = view.Object.Panel<CanvasGoalPanel>("Goals");
        AddGoal(view._goalPanel.Object);
        view._generatorPanel = view.Object.Panel<CanvasGeneratorPanel>("Generators");
        AddGenerator(view._generatorPanel.Object, dialog);
        return panel;
    }

    public static CanvasCollectorPanel AddCollectors(SceneObject column, CanvasGenericDialog dialog)
    {
        var panel = column.Panel<CanvasCollectorPanel>("Collectors");
        var view = panel.Object.Card("collector").Add<CanvasCollectorView>();
        view._idText = view.Object.Text("", Look.Name);
        view._collectContainer = view.Object.Row();
        view._progressSlider = view._collectContainer.Bar();
        AddProduction(view, view._collectContainer, dialog);
        view._buyButton = view.Object.Press("Buy Collector");
        // The assignment inside the call stores the row in the view and passes the same row on, so
        // the requirement is built inside the view's own container.
        AddRequirements(view._requirementContainer = view.Object.Row(height: 24));
        return panel;
    }

    public static CanvasUpgradeableCurrencyPanel AddCards(SceneObject column, CanvasGenericDialog dialog, CanvasMissingResourcesDialog missingResources)
    {
        var panel = column.Panel<CanvasUpgradeableCurrencyPanel>("Cards");
        var view = panel.Object.Card("card").Add<CanvasUpgradeableCurrencyView>();
        // Nothing is created here: Card must already have put an Image on this object.
        view._background = view.Get<Image>()!;
        view._currencyText = view.Object.Text("", Look.Name);
        view._requirementsText = view.Object.Text("", Look.Note);
        var buttons = view.Object.Row();
        // The cast below needs a button whose face is a text. With a picture as its face, as the
        // editor's Icon buttons have, it would throw.
        var upgrade = buttons.Press("Upgrade");
        (view._upgradeButton, view._upgradeText) = (upgrade, (Label)upgrade._face);
        view._infoButton = buttons.Press("Info", InfoWidth);
        (view._genericDialog, view._missingResourcesDialog, view._hardCurrencyId) = (dialog, missingResources, WorkbenchScene.HardCurrencyId);
        (view._upgradeColors, view._exchangeColors) = (Look.Pressable(Look.Lamp), Look.Pressable(Color.Lerp(Look.Lamp, Color.White, 0.45f)));
        view._availableObtainedColor = Look.Row;
        // The weight says how far the colour moves from the first to the second: 0.25 keeps three
        // quarters of the row's colour, 0.5 stands halfway.
        view._unavailableObtainedColor = Color.Lerp(Look.Row, Look.Unmet, 0.25f);
        view._availableUnObtainedColor = Color.Lerp(Look.Row, Look.Panel, 0.5f);
        view._unavailableUnobtainedColor = Look.Well;
        view._maxLevelColor = Color.Lerp(Look.Row, Look.Met, 0.5f);
        return panel;
    }

    /// <summary>
    /// The view sits on the panel's own object and not on the card, so there is no separate panel
    /// to return.
    /// </summary>
    public static void AddTrade(SceneObject column)
    {
        var view = column.Panel<CanvasTradeView>("Trade");
        var card = view.Object.Card("trade");
        view._tradeText = card.Text();
        view._timerSlider = card.Bar(10);
        var buttons = card.Row();
        (view._acceptButton, view._rejectButton) = (buttons.Press("Accept"), buttons.Press("Reject"));
    }

    public static (CanvasBoostPanel, CanvasTimedBoostPanel) AddBoosts(SceneObject column, CanvasGenericDialog dialog)
    {
        var plain = column.Panel<CanvasBoostPanel>("Boosts");
        AddBoost<CanvasBoostView>(plain.Object, dialog);
        var timed = column.Panel<CanvasTimedBoostPanel>("Timed boosts");
        var view = AddBoost<CanvasTimedBoostView>(timed.Object, dialog);
        view._progressSlider = view.Object.Bar(24);
        // AddBoost has made the text (0) and the buttons (1), so the new bar comes last, at 2.
        // Index 1 moves it between them, and the buttons go to 2.
        view._progressSlider.Object.SiblingIndex = 1;
        view._timeRemainingText = view._progressSlider.Caption();
        return (plain, timed);
    }

    public static CanvasTimedRewardPanel AddTimedRewards(SceneObject column)
    {
        var panel = column.Panel<CanvasTimedRewardPanel>("Timed rewards");
        var view = panel.Object.Card("trunk").Add<CanvasTimerTrunkView>();
        view._trunkText = view.Object.Text("", Look.Name);
        view._progressSlider = view.Object.Bar(24);
        view._timeRemainingText = view._progressSlider.Caption();
        var buttons = view.Object.Row();
        (view._claimButton, view._autoCompleteButton) = (buttons.Press("Claim"), buttons.Press("Finish now"));
        return panel;
    }

    private static void AddGoal(SceneObject panel)
    {
        var view = panel.Card("goal").Add<CanvasGoalView>();
        var names = view.Object.Row(height: 20);
        view._goalTitle = names.Text("", Look.Name);
        view._goalReward = names.Text("", Look.Note, TextAlign.Right, 230);
        var progress = view.Object.Row();
        view._progressSlider = progress.Bar();
        view._goalProgress = view._progressSlider.Caption();
        view._button = progress.Press("Claim", ButtonWidth);
    }

    private static void AddGenerator(SceneObject panel, CanvasGenericDialog dialog)
    {
        var view = panel.Card("generator").Add<CanvasGeneratorView>();
        var names = view.Object.Row(height: 20);
        view._idText = names.Text("", Look.Name);
        view._generatorUnits = names.Text("", Look.Note, TextAlign.Right, 230);

        var production = view.Object.Row();
        view._progressSlider = production.Bar();
        // The automatic bar is a child of the ordinary one and is stretched over it, so both share
        // one place in the row.
        view._autoProgressSlider = view._progressSlider.Object.Bar();
        view._autoProgressSlider.Get<Box>()!.Fill();
        // The stripes hang from the bar's fill and not from the bar, so they reach just as far as
        // the fill does. Tiled repeats the sprite instead of stretching it.
        var lines = view._autoProgressSliderLines = view._autoProgressSlider.Fill!.Object.Area("stripes").Fill().Object.Add<Image>();
        (lines.Sprite, lines.Tiled, lines.Color) = (Look.Stripes, true, Look.Well.WithAlpha(0.25f));
        AddProduction(view, production, dialog);

        var buttons = view.Object.Row();
        view._buyButton = buttons.Press("Buy Generator");
        view._buyUnitButton = buttons.Press("Buy Unit");
        view._buyMaxUnitsButton = buttons.Press("Buy Max Units");
        view._buyMaxUnitsButton.Object.Flexible(1.2f);
        view._automateButton = buttons.Press("Automate");

        view._requirementContainer = view.Object.Row(height: 24);
        view._requirementTitle = view._requirementContainer.Text("", Look.Note, width: 184);
        AddRequirements(view._requirementContainer);
    }

    /// <summary>
    /// Collector and generator views share this base, and T follows from the view passed in. The
    /// caller puts its bar into the row first, because the two buttons are appended behind it.
    /// </summary>
    private static void AddProduction<T>(CanvasBaseCollectorView<T> view, SceneObject row, CanvasGenericDialog dialog) where T : class, IBaseCollectorEntity
    {
        view._collectButton = row.Press("Collect", ButtonWidth);
        view._infoButton = row.Press("Info", InfoWidth);
        (view._genericDialog, view._targetCurrencyTags) = (dialog, [WorkbenchScene.CardTagId]);
    }

    private static void AddRequirements(SceneObject row)
    {
        // The width is fixed at 200 and the height left open. The box starts in the unmet colour,
        // and the view receives both colours.
        var view = row.Area("requirement").Object.Sized(200, null).Add<CanvasUpgradeableCurrencyRequirementView>();
        (view._background, view._text) = (view.Object.Paint(Look.Unmet), view.Object.Over("", Look.Plain));
        (view._metColor, view._unmetColor) = (Look.Met, Look.Unmet);
    }

    private static T AddBoost<T>(SceneObject panel, CanvasGenericDialog dialog) where T : CanvasBoostView, new()
    {
        var view = panel.Card("boost").Add<T>();
        view._boostText = view.Object.Text("", Look.Name);
        var buttons = view.Object.Row();
        (view._activateButton, view._deactivateButton) = (buttons.Press("Activate"), buttons.Press("Deactivate"));
        (view._infoButton, view._genericDialog) = (buttons.Press("Info", InfoWidth), dialog);
        return view;
    }
}

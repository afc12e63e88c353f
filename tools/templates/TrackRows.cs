/*
 * Builds the panels for goal tracks, milestone tracks, timed tracks and events. A timed track's
 * row holds complete goal and milestone track panels, made by the same public methods that build
 * them on their own, only with a null heading. AddTrack lays out what both kinds of track share
 * and answers the row for the steps, into which the caller puts one step as the pattern. The small
 * private methods return the controls they make, and the caller stores these in its view's fields.
 */
namespace Plovent.Tools;

/// <summary>The blocks of the third column. A track's panel without a heading stands inside a timed track, and has no box of its own.</summary>
internal static class TrackRows
{
    /// <summary>Three steps of a track stand side by side; more scroll.</summary>
    private const float StepWidth = 147;

    private static readonly TextStyle Small = Look.Note with { Size = 13 };

    public static CanvasGoalTrackPanel AddGoalTracks(SceneObject parent, string? heading)
    {
        var panel = parent.Panel<CanvasGoalTrackPanel>(heading);
        var view = AddBlock(panel.Object, heading).Add<CanvasGoalTrackView>();
        var steps = AddTrack(view, height: 156);
        // The panel component goes on the parent of the steps, the object that also carries the
        // ScrollView, and not on the row that holds them.
        view._goalPanel = steps.Parent!.Add<CanvasTrackGoalPanel>();
        var goal = steps.Card("goal", Look.Inner, padding: 7).Sized(StepWidth).Add<CanvasTrackGoalView>();
        goal._goalTitle = TwoLines(goal.Object, Look.Name with { Size = 13 });
        goal._goalReward = TwoLines(goal.Object, Small);
        goal._progressSlider = goal.Object.Bar(22);
        goal._goalProgress = goal._progressSlider.Caption();
        goal._button = goal.Object.Press("Claim");
        (goal._activeSliderColor, goal._inactiveSliderColor) = (Look.Met, Look.Filled);
        return panel;
    }

    public static CanvasMilestoneTrackPanel AddMilestoneTracks(SceneObject parent, string? heading)
    {
        var panel = parent.Panel<CanvasMilestoneTrackPanel>(heading);
        var view = AddBlock(panel.Object, heading).Add<CanvasMilestoneTrackView>();
        var steps = AddTrack(view, height: 144);
        view._milestonePanel = steps.Parent!.Add<CanvasMilestonePanel>();
        // Steps stand side by side, so their lines get a fixed height here; the event's milestones
        // use plain lines instead.
        AddMilestone(steps.Card("milestone", Look.Inner, padding: 7).Sized(StepWidth), box => TwoLines(box, Small));
        (view._rewardContainer, view._claimRewardButton, view._rewardClaimingText) = AddClaim(view.Object);
        return panel;
    }

    public static CanvasTimedTrackPanel AddTimedTracks(SceneObject column)
    {
        var panel = column.Panel<CanvasTimedTrackPanel>("Timed tracks");
        var view = panel.Object.Card("timed track").Add<CanvasTimedTrackView>();
        var head = view.Object.Row(height: 24);
        view._timedTrackId = head.Text("", Look.Name);
        view._timerProgressSlider = head.Bar(width: 200);
        view._timeRemainingText = view._timerProgressSlider.Caption();
        AddSwitches(view);
        (view._rewardContainer, view._claimRewardButton, view._rewardClaimingText) = AddClaim(view.Object);
        // Null leads AddBlock to a plain column, as the card of the timed track already surrounds
        // both panels. They come after the claim block and so stand below it.
        view.goalTrackPanel = AddGoalTracks(view.Object, null);
        view.milestoneTrackPanel = AddMilestoneTracks(view.Object, null);
        return panel;
    }

    public static CanvasEventPanel AddEvents(SceneObject column)
    {
        var panel = column.Panel<CanvasEventPanel>("Events");
        var view = panel.Object.Card("event").Add<CanvasEventView>();
        view._eventTitleText = view.Object.Text("", Look.Name);
        view._timerSlider = view.Object.Bar(24);
        view._timerText = view._timerSlider.Caption();
        (view._durationContainer, view._inputField, view._updateButton) = AddDuration(view.Object);
        var buttons = view._buttonsContainer = view.Object.Row();
        (view._startEventButton, view._enterEventButton, view._endEventButton) = (buttons.Press("Start"), buttons.Press("Enter"), buttons.Press("End"));
        view._claimRewardsButton = view.Object.Press("Claim rewards");
        view._errorText = view.Object.Text("", Look.Note);
        return panel;
    }

    /// <summary>
    /// The view sits on the panel's own object, and nothing is returned. Of what AddDuration makes,
    /// the row is dropped, because this view keeps only the field and the button.
    /// </summary>
    public static void AddEventStrip(SceneObject column)
    {
        var view = column.Panel<CanvasReturnToMainContentView>("This event");
        var card = view.Object.Card("event");
        view._timerSlider = card.Bar(24);
        view._timerText = view._timerSlider.Caption();
        (_, view._inputField, view._updateButton) = AddDuration(card);
        var buttons = card.Row();
        (view._returnToMainContentButton, view._endEventButton) = (buttons.Press("Back to the main content"), buttons.Press("End event"));
    }

    public static CanvasMilestonePanel AddEventMilestones(SceneObject column)
    {
        var panel = column.Panel<CanvasMilestonePanel>("Milestones");
        AddMilestone(panel.Object.Card("milestone"), box => box.Text("", Look.Note));
        return panel;
    }

    private static SceneObject AddBlock(SceneObject panel, string? heading) => heading is null ? panel.Column("track") : panel.Card("track");

    /// <summary>Answers the row in which the track's steps stand.</summary>
    private static SceneObject AddTrack<T>(CanvasTrackView<T> view, float height) where T : class, ITrack
    {
        var head = view.Object.Row(height: 24);
        view._trackId = head.Text("", Look.Name);
        view._progressSlider = head.Bar(width: 200);
        (view._progressContainer, view._progressText) = (view._progressSlider.Object, view._progressSlider.Caption());
        AddSwitches(view);
        var steps = view.Object.SideScroller("steps", height);
        // The row is the scroller's content, so the ScrollView has to be fetched from its parent.
        view._scrollRect = steps.Parent!.Get<ScrollView>()!;
        return steps;
    }

    /// <summary>
    /// Works for tracks and timed tracks alike, since both views derive from this base.
    /// </summary>
    private static void AddSwitches<T>(CanvasActivatableView<T> view) where T : class, IActivatable
    {
        var buttons = view._buttonContainer = view.Object.Row();
        (view._activateButton, view._deactivateButton, view._resetButton) = (buttons.Press("Activate"), buttons.Press("Deactivate"), buttons.Press("Reset"));
    }

    /// <summary>
    /// The parts of a tuple are evaluated from left to right, so the order in the return line is
    /// also the order on screen: the button first, the text below it. Swapping them would move the
    /// controls.
    /// </summary>
    private static (SceneObject, Button, Label) AddClaim(SceneObject block)
    {
        var container = block.Column("rewards");
        return (container, container.Press("Claim rewards"), container.Text("", Look.Note));
    }

    private static (SceneObject, TextField, Button) AddDuration(SceneObject card)
    {
        var row = card.Row();
        row.Text("Duration in seconds", Look.Note, width: 140);
        return (row, row.Field("Duration"), row.Press("Update", 110));
    }

    /// <summary>
    /// addLine is called twice, first for the currency and then for the reward, so the caller
    /// decides how both lines look without a second copy of this method.
    /// </summary>
    private static void AddMilestone(SceneObject card, Func<SceneObject, Label> addLine)
    {
        var view = card.Add<CanvasMilestoneView>();
        view._milestoneTitle = card.Text("", Look.Name with { Size = 13 });
        (view._milestoneCurrency, view._milestoneReward) = (addLine(card), addLine(card));
        view._progressSlider = card.Bar(22);
        view._progressText = view._progressSlider.Caption();
    }

    /// <summary>
    /// The height stays at 36 whether the text takes one line or two, 18 for each at size 13. Bars
    /// and buttons below it therefore stand level in neighbouring steps, and a single line keeps to
    /// the top.
    /// </summary>
    private static Label TwoLines(SceneObject card, TextStyle style)
    {
        var label = card.Text("", style);
        label.Object.Sized(height: 36);
        label.VerticalAlign = TextVerticalAlign.Top;
        return label;
    }
}

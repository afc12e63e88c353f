/*
 * Follows the content and its current stage through actions and redraws the slider, the text and
 * the button whenever one of them reports progress. Content and stage arrive in separate actions
 * and are kept apart: the stage feeds the display, the content decides what a click does.
 * UpdateProgressSlider reads the stage without a check, so a StageInitializedAction has to come
 * before the other actions that redraw.
 */
namespace Plovent.Tools;

/// <summary>Shows how many goals the stage still asks for, and starts the ascension.</summary>
public class CanvasAscendView : CanvasView
{
    [Stored] public CanvasGenericDialog _genericDialog = null!;
    [Stored] public Button _ascendButton = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _progressText = null!;

    private IContent? _content;
    private IStage _stage = null!;

    protected override void OnInject(IResolver resolver)
    {
        var actionService = resolver.Resolve<IActionService>();
        actionService.Subscribe<AscensionAvailableAction>(OnAscensionAvailable);
        actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
        actionService.Subscribe<StageInitializedAction>(OnStageInitialized);
        actionService.Subscribe<ClaimGoalStateAction>(OnClaimGoal);
        actionService.Subscribe<ClearContentAction>(OnClearContent);
    }

    protected override void Created() => _ascendButton.Clicked += HandleAscendButtonClick;

    protected virtual void OnContentInitialized(ContentInitializedAction action)
    {
        _content = action.content;
        // The view hides itself for event content and comes back with the next content of another
        // kind.
        Object.Active = _content is not IEventContent;
        UpdateProgressSlider();
    }

    protected virtual void OnClearContent(ClearContentAction action) => _content = null;

    protected virtual void OnAscensionAvailable(AscensionAvailableAction action) => UpdateProgressSlider();

    protected virtual void OnStageInitialized(StageInitializedAction action)
    {
        _stage = action.stage;
        UpdateProgressSlider();
    }

    protected virtual void OnClaimGoal(ClaimGoalStateAction action) => UpdateProgressSlider();

    protected virtual void HandleAscendButtonClick()
    {
        // With a next stage the content takes over and begins the ascension; otherwise a dialog is
        // shown and nothing else changes.
        if (_content?.nextStageId is not null)
            _content.BeginAscension();
        else
            _genericDialog.Show(DialogId.ContentComplete, "End of Content", "Congrats, you've completed the final Stage of the Content.");
    }

    protected virtual void UpdateProgressSlider()
    {
        var (completed, required) = (_stage.stageSavedData.GetNumberOfCompletedGoals(), _stage.stageData.numberOfGoalsRequired);
        // The cast makes this a fractional division: 3 of 4 goals give 0.75.
        _progressSlider.Value = (float)completed / required;
        // More goals may be completed than are asked for; 5 of 4 is written as 4/4.
        _progressText.Text = $"{Math.Min(completed, required)}/{required}";
        // Whether the player may ascend is for the stage to say; it is not worked out from the two
        // numbers above.
        _ascendButton.ControlInteractable = _stage.CanAscend();
    }
}

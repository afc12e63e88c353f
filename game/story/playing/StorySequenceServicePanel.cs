/*
 * Puts a cutscene on screen within the game's panels. When the service raises OnPlayAction, the
 * panel shows itself, marks the service as showing, and hands player, script and translation to
 * its StorySequenceView. The confirm button and the back button both end in the view's
 * NextFramePressed. As long as the view holds a player, Hide and InstantHide are ignored; the
 * completed action calls Close, and OnHide clears the service's mark.
 */
namespace StorySequence.Experimental;

/// <summary>The screen on which cutscenes play. A tap anywhere and the back button turn the page; nothing but the script's end closes it.</summary>
public class StorySequenceServicePanel : Panel, IInjectable
{
    [Stored] public StorySequenceView storySequenceView = null!;
    [Stored] public BaseButton confirmButton = null!;

    private IStorySequenceService? _storySequenceService;
    private IActionService? _actionService;

    private bool IsTelling => storySequenceView.StorySequencePlayer is not null;

    public virtual void Inject(IResolver resolver)
    {
        _storySequenceService = (IStorySequenceService)resolver.Resolve<IPlotPointService>();
        // Removing a handler that is not there does nothing, so this keeps a repeated Inject from
        // handling each play twice.
        _storySequenceService.OnPlayAction -= OnPlayAction;
        _storySequenceService.OnPlayAction += OnPlayAction;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
    }

    public override void OnBackPressed()
    {
        Log.Detail("OnBackPressed was called.");
        HandleNextFramePressed();
    }

    public override void Hide()
    {
        if (!IsTelling)
            base.Hide();
    }

    public override void InstantHide()
    {
        if (!IsTelling)
            base.InstantHide();
    }

    protected override void OnShow()
    {
        // Assigned and not added, so showing the panel again still leaves one handler and one tap
        // turns one page.
        confirmButton.onClickActions = HandleNextFramePressed;
        base.OnShow();
    }

    protected override void OnHide()
    {
        confirmButton.onClickActions = null;
        _storySequenceService?.IsShowingSequence = false;
        base.OnHide();
    }

    /// <summary>A panel that opens meanwhile lies unseen behind the picture: it must neither stop the time nor get the back button.</summary>
    protected override void LateUpdate()
    {
        // Checked each frame: only a top panel whose root canvas has a camera is overtaken, while
        // one on a canvas without a camera keeps its place.
        if (PanelManager.Instance.TryGetActivePanel(out var top) && top is Component other && other != this && Canvas.RootOf(other.Object)?.Camera is not null)
        {
            PanelManager.Instance.activePanels.Remove(this);
            PanelManager.Instance.ShowPanelInternal(this);
        }
    }

    protected override void Deinitialise()
    {
        // Both fields are set to null afterwards, so a second call unsubscribes nothing and a
        // later OnHide skips the service.
        _storySequenceService?.OnPlayAction -= OnPlayAction;
        _actionService?.Unsubscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        (_storySequenceService, _actionService) = (null, null);
        base.Deinitialise();
    }

    private void OnPlayAction(IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation)
    {
        // This only reports; the new script is played all the same.
        if (_storySequenceService!.IsShowingSequence)
            Log.Error("Already showing a cutscene. Investigation why OnPlayAction was called more than once");
        Show(PanelBackButtonAction.Close);
        _storySequenceService.IsShowingSequence = true;
        try
        {
            storySequenceView.Play(player, script, translation);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            storySequenceView.Cleanup();
        }
        // Reached after a failure and also for a null script, which the view logs without playing.
        // With no player there would be no completion to close the panel, so it closes here.
        if (!IsTelling)
            Close();
    }

    private void OnStorySequenceCompleted(StorySequenceCompletedAction action) => Close();

    private void HandleNextFramePressed() => storySequenceView.NextFramePressed();
}

/// <summary>The toolkit's panel as the game shows it: never with the label.</summary>
public class StorySequenceView : StorySequencePanel
{
    protected override bool DebugLabelEnabled => false;

    public override void Play(
        IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation,
        Action? onComplete = null, int startFrame = 0, bool editMode = false, bool hideSets = false)
    {
        if (editMode)
            InitializeEditMode();
        // A missing script never reaches the base, so onComplete is not handed on; the caller can
        // tell by the view having no player.
        if (script is null)
            Log.Error("Script not found.");
        else
            base.Play(player, script, translation, onComplete, startFrame, editMode, hideSets);
    }

    public void NextFramePressed() => HandleNextFrameClicked();

    /// <summary>Whoever edits needs no screen around the view.</summary>
    private void InitializeEditMode()
    {
        Object.Active = true;
        // GetOrAdd keeps a repeated play in edit mode from adding a second canvas.
        Object.GetOrAdd<Canvas>();
    }
}

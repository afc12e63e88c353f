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
        if (_content?.nextStageId is not null)
            _content.BeginAscension();
        else
            _genericDialog.Show(DialogId.ContentComplete, "End of Content", "Congrats, you've completed the final Stage of the Content.");
    }

    protected virtual void UpdateProgressSlider()
    {
        var (completed, required) = (_stage.stageSavedData.GetNumberOfCompletedGoals(), _stage.stageData.numberOfGoalsRequired);
        _progressSlider.Value = (float)completed / required;
        _progressText.Text = $"{Math.Min(completed, required)}/{required}";
        _ascendButton.ControlInteractable = _stage.CanAscend();
    }
}

/// <summary>The game of an ascension: every tap adds the ascension power to the score.</summary>
public class CanvasAscensionGameplay : CanvasView
{
    [Stored] public Button completeButton = null!;
    [Stored] public Button tapButton = null!;
    [Stored] public Label description = null!;
    [Stored] public Label reward = null!;

    private int _tapCount;
    private IContent? _content;
    private double _ascensionPower;
    private double _maxScore;
    private IRewardService _rewardService = null!;
    private IEconomyService _economyService = null!;

    private double score => _ascensionPower * _tapCount;

    protected override void OnInject(IResolver resolver)
    {
        _rewardService = resolver.Resolve<IRewardService>();
        _economyService = resolver.Resolve<IEconomyService>();
        resolver.Resolve<IActionService>().Subscribe<AscensionStartAction>(OnAscensionStart);
    }

    protected override void Created()
    {
        tapButton.Clicked += TapButtonClicked;
        completeButton.Clicked += CompleteGameplay;
    }

    protected virtual void OnAscensionStart(AscensionStartAction action)
    {
        _content = action.content;
        if (_content is not IStandardContent standard)
        {
            PloventLog.LogWarning($"Non-Standard Content with id {_content.instanceId} passed to {GetType().Name}.{nameof(OnAscensionStart)}");
            return;
        }

        _ascensionPower = _economyService.GetAscensionPower(standard.currentStage, true, ((StandardContentData)standard.standardContentData).ascensionPower);
        StartGameplay();
    }

    protected virtual void StartGameplay()
    {
        var rewardId = _content!.currentStage.stageData.ascensionRewardId;
        var found = Array.Find(_rewardService.GetAllRewards<IAscensionReward>(), known => known.instanceId == rewardId);
        if (found?.ascensionRewardData.ascensionRewardGroups is not { Length: > 0 } groups)
        {
            CompleteGameplay();
            return;
        }

        Object.Active = true;
        description.Text = "Click the `Tap` button to start and keep tapping. Click `Complete` when finished.";
        reward.Text = "Ascension Rewards\n\n" + string.Join("\n\n", groups.Select(
            group => $"Score Required: {group.ascensionScoreRequired} \nReward:\n  {string.Join("\n  ", group.rewardIds)}"));
        _maxScore = groups.Max(group => group.ascensionScoreRequired);
    }

    protected virtual void TapButtonClicked()
    {
        _tapCount++;
        description.Text = $"Ascension Power: {_ascensionPower} \nTap Count: {_tapCount} \nAscension Score: {score} \nMax Score:{_maxScore}";
        if (score >= _maxScore)
            CompleteGameplay();
    }

    protected virtual void CompleteGameplay()
    {
        Object.Active = false;
        _content?.EndAscension(score);
        Reset();
    }

    protected virtual void Reset()
    {
        (_content, _tapCount, _ascensionPower, _maxScore) = (null, 0, 0, 0);
        description.Text = reward.Text = "";
    }
}

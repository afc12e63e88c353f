using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

public class ActiveGoalGroup : IdleGameActiveGoalGroup<IGoal, ActiveGoalView>;

/// <summary>The card of one goal: what it asks for, how far it is, what it pays, and the button to claim that.</summary>
public class ActiveGoalView : IdleGameActiveGoalView<IGoal>
{
    /// <summary>A dialog takes so long to fade, or to make way for the next one.</summary>
    private const float SecondsUntilArrival = 0.2f;

    [Stored] public Bar? progressBar;
    [Stored] public Localize? goalLocalize;
    [Stored] public Label? goalText;
    [Stored] public Label? goalProgressText;
    [Stored] public Image[] rewardImages = [];
    [Stored] public Image? goalIconImage;
    [Stored] public BaseButton? goalInfoButton;
    [Stored] public BaseButton? cardButton;
    [Stored] public ButtonIdentifier? claimGoalButtonIdentifier;

    private IContentAssetDatabaseProvider? _databaseProvider;
    private IRewardService? _rewardService;
    private IGoalTypeService? _goalTypeService;
    private IGoal? _drawnGoal;
    private ShownGoalProgress _writtenProgress;
    private string? _lastGoalId;

    /// <summary>For how long a new goal's place has been in sight; none when there is no new goal.</summary>
    private float? _inSight;

    protected override void OnInject(IResolver resolver)
    {
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _rewardService = resolver.Resolve<IRewardService>();
        _goalTypeService = resolver.Resolve<IGoalTypeService>();
        base.OnInject(resolver);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (goalLocalize is not null)
            goalLocalize.Modify += OnModifyLocalize;
        if (goalInfoButton is not null)
            goalInfoButton.onClickActions += OnGoalInfoClicked;
        cardButton?.onClickActions += OnGoalInfoClicked;
    }

    protected override void Deinitialise()
    {
        if (goalLocalize is not null)
            goalLocalize.Modify -= OnModifyLocalize;
        if (goalInfoButton is not null)
            goalInfoButton.onClickActions -= OnGoalInfoClicked;
        cardButton?.onClickActions -= OnGoalInfoClicked;
        _databaseProvider = null;
        _rewardService = null;
        _goalTypeService = null;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield return base.InitializeEntities(progress => onProgress?.Invoke(progress * 0.5f));
        goalLocalize?.Refresh();
        onProgress?.Invoke(1);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield return base.InitializeView(progress => onProgress?.Invoke(progress * 0.5f));
        if (_entity is not null)
            claimGoalButtonIdentifier?.UpdateId(_entity.ClaimGoalButtonId());
        if (_lastGoalId is not null && _lastGoalId != _entity?.staticDataId)
            Arrive();
        _lastGoalId = _entity?.staticDataId;
        onProgress?.Invoke(1);
    }

    protected override void CleanupEntities()
    {
        claimGoalButtonIdentifier?.Cleanup();
        base.CleanupEntities();
    }

    protected override void HandleClaimClick()
    {
        base.HandleClaimClick();
        if (_entity is not null)
            PanelManager.Instance?.GetPanel<GoalCompletePanel>()?.Show(_entity);
    }

    protected override void Update()
    {
        if (_inSight is not { } seconds)
            return;
        _inSight = PanelManager.Instance?.PanelDisplayed is null ? seconds + GameTime.UnscaledDelta : 0;
        if (_inSight < SecondsUntilArrival)
            return;
        _inSight = null;
        Object.ScaleTo(1, 0.3f).Eased(Ease.OutBack).Unscaled();
    }

    protected override void ResetVisuals()
    {
        progressBar?.Show(0, atOnce: true);
        _drawnGoal = null;
        base.ResetVisuals();
    }

    protected override void UpdateVisuals()
    {
        base.UpdateVisuals();
        UpdateProgressBar();
        if (_entity is null || _drawnGoal == _entity || _databaseProvider?.CurrentContentAssetDatabase is not { } pictures)
            return;
        _drawnGoal = _entity;
        Sprite? icon = null;
        if (_rewardService?.GetReward<IReward>(_entity.goalData.rewardId) is { } reward)
            pictures.TryGetRewardIcon(reward.GetRewardId(), out icon);
        foreach (var image in rewardImages)
            image.Sprite = icon;
        if (goalIconImage is null)
            return;
        pictures.TryGetGoalIcon(_entity.goalData.GetThemeId(), out icon);
        goalIconImage.Sprite = icon;
        // A room's picture is framed and covers the whole tile; signs and faces leave room around them.
        goalIconImage.Box.Size = new Vector2(_entity.goalData.IsGeneratorTheme() ? 80 : 62);
    }

    protected override void OnTargetSet(CreateGoalStateAction action)
    {
        base.OnTargetSet(action);
        goalLocalize?.Refresh();
    }

    /// <summary>Goals move on with every coin; what they ask for stays.</summary>
    protected override void UpdateGoalText()
    {
        if (_entity is not null && _drawnGoal != _entity && goalLocalize is not null && goalText is not null)
            GoalTexts.Describe(goalLocalize, goalText, _entity.goalData, _themeLocalizationService!);
    }

    protected override void UpdateProgressText()
    {
        if (_entity is null || goalProgressText is null)
            return;
        var progress = ShownGoalProgress.Of(_entity);
        if (_drawnGoal != _entity || progress != _writtenProgress)
            goalProgressText.Text = (_writtenProgress = progress).ToString();
    }

    /// <summary>A card that was just filled shows its progress as it is; later it grows.</summary>
    private void UpdateProgressBar()
    {
        if (_entity is not null)
            progressBar?.Show(ShownGoalProgress.Of(_entity).Share, atOnce: _drawnGoal != _entity);
    }

    private void OnModifyLocalize(Localize localize) => GoalTexts.Fill(localize, _entity, _themeLocalizationService);

    private void OnGoalInfoClicked()
    {
        if (_entity is not null)
            _goalTypeService?.GoalTypeTriggered?.Invoke(_entity);
    }

    /// <summary>A new goal takes the place of a claimed one, as soon as somebody can see it: what that one paid is still on the screen.</summary>
    private void Arrive()
    {
        Tweens.Kill(Object);
        Object.LocalScale = Vector2.Zero;
        _inSight = 0;
    }
}

/*
 * Runs the tapping game between the start and the end of an ascension. An AscensionStartAction
 * stores the content and its power, StartGameplay shows the rewards, and each tap raises the score
 * until the highest requirement is reached or the player clicks Complete. All ways out lead
 * through CompleteGameplay, which hands the score to the content and then clears the state for the
 * next round. A stage without reward groups skips the game and ends its ascension at once.
 */
namespace Plovent.Tools;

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
    /// <summary>
    /// The highest score that any reward group asks for; reaching it ends the game.
    /// </summary>
    private double _maxScore;
    private IRewardService _rewardService = null!;
    private IEconomyService _economyService = null!;

    /// <summary>
    /// Worked out on each read, so it drops to 0 as soon as Reset clears the count.
    /// </summary>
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

        // Read once at the start: the power stays the same for the whole game, even if the economy
        // changes meanwhile. The cast demands that the data is a StandardContentData.
        _ascensionPower = _economyService.GetAscensionPower(standard.currentStage, true, ((StandardContentData)standard.standardContentData).ascensionPower);
        StartGameplay();
    }

    protected virtual void StartGameplay()
    {
        var rewardId = _content!.currentStage.stageData.ascensionRewardId;
        var found = Array.Find(_rewardService.GetAllRewards<IAscensionReward>(), known => known.instanceId == rewardId);
        // Covers three cases in one: no reward with this id, no groups, and an empty list. The
        // ascension then still ends, with a score of 0.
        if (found?.ascensionRewardData.ascensionRewardGroups is not { Length: > 0 } groups)
        {
            CompleteGameplay();
            return;
        }

        Object.Active = true;
        description.Text = "Click the `Tap` button to start and keep tapping. Click `Complete` when finished.";
        reward.Text = "Ascension Rewards\n\n" + string.Join("\n\n", groups.Select(
            group => $"Score Required: {group.ascensionScoreRequired} \nReward:\n  {string.Join("\n  ", group.rewardIds)}"));
        // The groups need not be sorted, and the check above keeps Max from meeting an empty list,
        // on which it would throw.
        _maxScore = groups.Max(group => group.ascensionScoreRequired);
    }

    protected virtual void TapButtonClicked()
    {
        // Counted first, so that text and check include this tap. With a power of 2.5 and a
        // highest requirement of 10, the fourth tap ends the game.
        _tapCount++;
        description.Text = $"Ascension Power: {_ascensionPower} \nTap Count: {_tapCount} \nAscension Score: {score} \nMax Score:{_maxScore}";
        if (score >= _maxScore)
            CompleteGameplay();
    }

    protected virtual void CompleteGameplay()
    {
        Object.Active = false;
        // Must come before Reset, which forgets the content and sets the score to 0.
        _content?.EndAscension(score);
        Reset();
    }

    protected virtual void Reset()
    {
        (_content, _tapCount, _ascensionPower, _maxScore) = (null, 0, 0, 0);
        description.Text = reward.Text = "";
    }
}

/*
 * Fills two panels for a stage, first the goals and then the generators. Goal rows get a callback
 * that claims through the stage. A claim empties the goal panel, and the next activated goal or
 * completed slot fills it again through Refill, which replaces a fill still under way. The
 * generators are filled only with the view itself.
 */
namespace Plovent.Tools;

/// <summary>Shows a stage: its open goals and its generators.</summary>
public class CanvasStageView : CanvasRowView<IStage>
{
    [Stored] public CanvasGoalPanel _goalPanel = null!;
    [Stored] public CanvasGeneratorPanel _generatorPanel = null!;
    [Stored] public Label _stageId = null!;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // These three name no target, unlike the listeners of the other rows, so the actions are
        // not tied to this entity.
        Listen<GoalActivatedAction>(OnGoalActivated);
        Listen<ClaimGoalStateAction>(OnGoalClaimed);
        Listen<StageGoalSlotCompletedAction>(OnStageGoalSlotCompleted);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _stageId.Text = "Stage ID: " + entity.stageData.id;
        // Each panel counts for half of the load: with the generators half done, the progress
        // reported is (1 + 0.5) / 2 = 0.75.
        yield return PopulateGoalViews(Step(onProgress, 0, 2));
        yield return PopulateGeneratorViews(Step(onProgress, 1, 2));
    }

    protected override void CleanupView()
    {
        _goalPanel.CleanupEntityViews();
        _generatorPanel.CleanupEntityViews();
        _stageId.Text = "";
    }

    protected virtual void OnGoalActivated(GoalActivatedAction action) => Refill(PopulateGoalViews(null));

    /// <summary>
    /// This can run while the row that was pressed is still in its click handler, which is why that
    /// row checks for its entity afterwards.
    /// </summary>
    protected virtual void OnGoalClaimed(ClaimGoalStateAction action) => _goalPanel.CleanupEntityViews();

    protected virtual void OnStageGoalSlotCompleted(StageGoalSlotCompletedAction action) => Refill(PopulateGoalViews(null));

    protected virtual IEnumerator PopulateGoalViews(Action<float>? onProgress)
    {
        // Claimed goals are left out even if the stage still counts them as active.
        yield return _goalPanel.CreateEntityViews([.. entity.activeGoals.OfType<IGoal>().Where(goal => !goal.goalSavedData.claimed)], onProgress);
        foreach (var view in _goalPanel.entityViews)
            view.onGoalClaimed = OnClaimGoal;
    }

    protected virtual void OnClaimGoal(IGoal goal) => entity.ClaimGoal(goal);

    protected virtual IEnumerator PopulateGeneratorViews(Action<float>? onProgress) => _generatorPanel.CreateEntityViews(entity.generatorEntities, onProgress);
}

/*
 * Fills a scroll panel with one row per goal of the entity and gives each row a callback that ends
 * in ClaimGoal on the entity. When the claim of a goal is announced, Refresh runs. PopulateRows
 * waits for the rows before it dresses them, and updates the panel states last.
 */
namespace Plovent.Tools;

/// <summary>The block of a goal track, whose goals are claimed one after another.</summary>
public class CanvasGoalTrackView : CanvasTrackView<IGoalTrack>
{
    /// <summary>Stands on the object of the scroll view.</summary>
    [Stored] public CanvasTrackGoalPanel _goalPanel = null!;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        foreach (var goal in entity.goals)
            ListenTo<ClaimTrackGoalStateAction>(goal, OnGoalClaimed);
        return base.InitializeEntities(onProgress);
    }

    protected override void CleanupView()
    {
        _goalPanel.CleanupEntityViews();
        base.CleanupView();
    }

    protected virtual void OnGoalClaimed(ClaimTrackGoalStateAction action) => Refresh();

    protected virtual void OnClaimGoal(IGoal goal) => entity.ClaimGoal(goal);

    protected override IEnumerator PopulateRows(Action<float>? onProgress)
    {
        yield return _goalPanel.CreateEntityViews(entity.goals, onProgress);
        foreach (var (index, row) in _goalPanel.entityViews.Index())
        {
            // CleanupView of a row drops its callback, so each fill has to set it again.
            row.onGoalClaimed = OnClaimGoal;
            // With stepsDone at 2, the row at index 2 is marked, and only while the track is
            // active.
            row.SetActiveGoalView(entity.isActive && index == stepsDone);
            row.SetGoalCanClaim(entity.CanClaimRewards(contentDataId), entity.trackData.claimInContentId);
        }

        UpdatePanelStates();
    }
}

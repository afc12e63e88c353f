/*
 * Shows a milestone with its currency, its reward and its progress. The first amount comes from
 * the saved data, later ones from the progress actions of the entity. Once the milestone is
 * reported claimable, the row draws a last time and stops listening. The reward id is not read
 * from the milestone but looked up by its id, in a track or else in the settings of the current
 * event.
 */
namespace Plovent.Tools;

/// <summary>The row of a milestone: follows its progress until it is reached.</summary>
public class CanvasMilestoneView : CanvasRowView<IMilestone>
{
    [Stored] public Label _milestoneTitle = null!;
    [Stored] public Label _milestoneCurrency = null!;
    [Stored] public Label _milestoneReward = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _progressText = null!;

    private IUserSavedData _userSavedData = null!;
    private IEventService _eventService = null!;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _eventService = resolver.Resolve<IEventService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        SubscribeListeners();
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        var data = entity.milestoneData;
        _milestoneTitle.Text = data.id;
        _milestoneCurrency.Text = "Currency ID: " + data.currencyId;
        _milestoneReward.Text = "Reward ID: " + GetMappedRewardId(data.id);
        // Draws the saved state right away, as the listeners report only changes that come later.
        UpdateMilestone(entity.milestoneSavedData.progression);
        return Done(onProgress);
    }

    protected override void CleanupView()
    {
        _milestoneTitle.Text = _milestoneReward.Text = _progressText.Text = "";
        _progressSlider.Value = 0;
    }

    /// <summary>Asks the first track that has the milestone, else the event that the player is in.</summary>
    protected virtual string GetMappedRewardId(string milestoneId)
    {
        // Tracks come before the event: if one lists the milestone among its activatableIds, its
        // mapping is used and the event is not asked. With several such tracks, the first in the
        // resolved array decides.
        if (Array.Find(_entityResolver!.ResolveAll<IMilestoneTrack>(), track => track.trackData.activatableIds.Contains(milestoneId)) is { } owner)
            return owner.milestoneTrackData.GetMappedRewardId(milestoneId);
        // A missing mapping must not stop the load of the row. Without event settings the reward
        // id is empty; a DataException is logged and gives an empty id too. Other exceptions still
        // go up to the caller.
        try
        {
            return _eventService.GetEventSettings(_userSavedData.contentInstanceId)?.eventSettingsData.GetMappedRewardId(milestoneId) ?? "";
        }
        catch (DataException unmapped)
        {
            PloventLog.LogException(unmapped);
            return "";
        }
    }

    protected virtual void SubscribeListeners()
    {
        ListenTo<ProgressMilestoneStateAction>(entity, OnProgressMilestone);
        ListenTo<MilestoneClaimableAction>(entity, OnMilestoneClaimable);
    }

    /// <summary>
    /// Goes through CleanupEntities, which clears the whole set of subscriptions of the row. A
    /// listener added in a subclass with ListenTo therefore ends here as well.
    /// </summary>
    protected virtual void UnsubscribeListeners() => CleanupEntities();

    protected virtual void OnMilestoneClaimable(MilestoneClaimableAction action)
    {
        // Its owner hears of the last step first, and may say this before the row has heard of that step.
        UpdateMilestone(entity.currentProgression);
        // Comes after the redraw, so the row keeps showing the amount reached, and later progress
        // no longer changes it.
        UnsubscribeListeners();
    }

    protected virtual void OnProgressMilestone(ProgressMilestoneStateAction action) => UpdateMilestone(action.milestone.currentProgression);

    /// <summary>
    /// The text uses the amount passed in, while the bar reads normalizedProgress from the entity.
    /// The amount is capped: 130 towards a target of 100 is shown as 100 of 100.
    /// </summary>
    protected virtual void UpdateMilestone(double currentProgression)
    {
        var target = entity.milestoneData.targetAmount;
        _progressText.Text = $"{Amounts.Owned(Math.Min(currentProgression, target))} / {Amounts.Cost(target)}";
        _progressSlider.Value = (float)entity.normalizedProgress;
    }
}

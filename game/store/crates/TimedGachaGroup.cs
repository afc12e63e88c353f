/*
 * Shows the free crates of the store and keeps their buttons in step with their timers. The group
 * filters the trunks by its two id lists, lets the base create the views, then hides locked ones,
 * and itself too if none is left. Each view listens for actions about its own trunk and redraws
 * through UpdateUI, while Update rewrites the countdown between those actions. A click goes
 * through AskToOpen, which gets the trunk's Claim as the step to run.
 */
using System.Collections;

namespace Vessick.Presentation;

/// <summary>The crates that are free once their wait is over.</summary>
public class TimedGachaGroup : IdleGameEntityGroup<ITimerTrunk, TimedGachaView>
{
    /// <summary>All that are not excluded, when there are none.</summary>
    [Stored] public string[] includedTimerTrunkIds = [];

    [Stored] public string[] excludedTimerTrunkIds = [];

    public override IEnumerator CreateEntityViews(ITimerTrunk[] entities, Action<float>? onProgress)
    {
        // This only reports ids found in both lists; loading goes on, and IsShown lets the
        // exclusion win.
        foreach (var id in excludedTimerTrunkIds.Intersect(includedTimerTrunkIds))
            Log.Error($"{id} is duplicated in both the excluded ID's at index {Array.IndexOf(excludedTimerTrunkIds, id)}, and the included ID's at index "
                + $"{Array.IndexOf(includedTimerTrunkIds, id)}. Please ensure it is only present in one list.");
        yield return base.CreateEntityViews(Array.FindAll(entities, trunk => IsShown(trunk.instanceId)), onProgress);
        ShowTimedRewards();
    }

    public void ShowTimedRewards()
    {
        // The views must exist by now, and the group's own state is taken from theirs afterwards.
        // With no views at all Exists is false, so the group hides.
        foreach (var view in _entityViews)
            view.Object.Active = view.Entity!.isUnlocked;
        Object.Active = Array.Exists(_entityViews, static view => view.Object.Active);
    }

    /// <summary>
    /// With nothing included and "a" excluded, "b" is shown and "a" is not; with only "a" included,
    /// "b" is left out.
    /// </summary>
    private bool IsShown(string id) => !excludedTimerTrunkIds.Contains(id) && (includedTimerTrunkIds.Length == 0 || includedTimerTrunkIds.Contains(id));
}

/// <summary>A free crate; until it can be opened its button counts down.</summary>
public class TimedGachaView : StoreGachaView<ITimerTrunk>
{
    [Stored] public Label claimButtonText = null!;
    [Stored] public SceneObject timerIconObject = null!;
    [Stored] public Badge? badge;

    /// <summary>
    /// The seconds now on the label, or -1 when the label must be written again at the next Update.
    /// </summary>
    private long _shownSeconds = -1;

    protected override IGachaReward Crate => _rewardService!.GetReward<IGachaReward>(_entity!.timedRewardData.rewardId)!;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // Subscribed for this trunk only, so CleanupEntities has to pass the same entity to undo
        // it.
        _actionService!.Subscribe<TimedRewardAvailableAction>(OnTrunkChanged, _entity!);
        _actionService.Subscribe<TimedRewardStartAction>(OnTrunkChanged, _entity!);
        _actionService.Subscribe<ClaimTimedRewardStateAction>(OnTrunkChanged, _entity!);
        return base.InitializeEntities(onProgress);
    }

    protected override void CleanupEntities()
    {
        if (_entity is not null)
        {
            _actionService?.Unsubscribe<TimedRewardAvailableAction>(OnTrunkChanged, _entity);
            _actionService?.Unsubscribe<TimedRewardStartAction>(OnTrunkChanged, _entity);
            _actionService?.Unsubscribe<ClaimTimedRewardStateAction>(OnTrunkChanged, _entity);
        }
        base.CleanupEntities();
    }

    protected override void UpdateUI()
    {
        // A locked or missing trunk leaves the controls untouched; the group hides locked crates.
        if (_entity is not { isUnlocked: true })
            return;
        var isReady = _entity.CanClaim(false);
        claimButton!.Interactable = isReady;
        timerIconObject.Active = !isReady;
        badge?.ShowAlert(isReady);
        // The label may just have read as free, so the remembered seconds no longer describe it.
        _shownSeconds = -1;
        claimButtonText.SetAsPrice(!isReady);
        if (isReady)
            claimButtonText.Text = QvTranslation.Get("UIStatic/StorePanel/Free");
    }

    protected override void Enabled()
    {
        base.Enabled();
        UpdateUI();
    }

    protected override void Update()
    {
        if (_entity is not { timedRewardSavedData.timeCompleted: var end, durationRemaining: > 0 and var left })
            return;
        // Taking the time left from the end gives the present on the timer's own scale: an end of
        // 1000 with 90 left gives 910.
        var seconds = TimerUtil.SecondsUntil(end, end - left);
        // Update runs far more often than the seconds change, so the text is formatted only for a
        // new value.
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        claimButtonText.Text = Utils.TimeFormat.TimerOutput(TimeSpan.FromSeconds(_shownSeconds));
    }

    protected override void OnClaimClicked() => AskToOpen(_entity!.Claim);

    private void OnTrunkChanged(IAction action) => UpdateUI();
}

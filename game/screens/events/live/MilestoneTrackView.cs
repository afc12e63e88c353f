/*
 * Draws how far the player is through an event's milestones: the count, the segments, the bar and
 * the picture of the next reward. A completed load picks up the event content, draws everything
 * and shows the view; progress actions redraw it, and PreClearContentAction drops the content and
 * hides the view. The field _reachedShown holds the count last drawn, which tells a new milestone
 * from plain progress. The segment bar and the reward view keep no event state and draw what they
 * are handed.
 */
using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Stands in the episode's place inside an event: the milestones reached, the way to the next one, and what it pays.</summary>
public class MilestoneTrackView : IdleGameCanvasView
{
    /// <summary>Names the run; only the developer's panel brings it into sight.</summary>
    [Stored] public Label eventIdText = null!;
    [Stored] public Label milestoneProgressText = null!;
    [Stored] public Bar milestoneCurrencyProgressBar = null!;
    [Stored] public MilestoneSegmentBar milestoneSegmentBar = new();
    [Stored] public MilestoneNextRewardView nextRewardView = null!;
    [Stored] public BaseButton button = null!;
    [Stored] public ButtonIdentifier buttonIdentifier = null!;

    private IActionService? _actionService;
    private IStartup _startup = null!;
    private IEventContent? _eventContent;
    /// <summary>
    /// Only DrawMilestones sets this, and DrawProgress adds up this many targets, so DrawMilestones
    /// must run first whenever the count has changed.
    /// </summary>
    private int _reachedShown;

    protected override void OnInject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<ProgressMilestoneStateAction>(OnProgress);
    }

    protected override void Initialise() => button.onClickActions += () => _actionService?.ReportClick(buttonIdentifier);

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService?.Unsubscribe<ProgressMilestoneStateAction>(OnProgress);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        // Content that is no event becomes null here, which also makes OnProgress do nothing while
        // the main game is loaded.
        _eventContent = _resolver!.CurrentContent() as IEventContent;
        if (_eventContent is null)
            return;
        eventIdText.Text = _eventContent.instanceId;
        DrawMilestones(_eventContent);
        DrawProgress(_eventContent, atOnce: true);
        Object.Active = true;
    }

    private void OnPreClearContent(PreClearContentAction action)
    {
        _eventContent = null;
        Object.Active = false;
    }

    private void OnProgress(ProgressMilestoneStateAction action)
    {
        if (_eventContent is not { } content)
            return;
        // Must be compared before DrawMilestones, which overwrites the count that was shown.
        var isNewMilestone = CountReached(content) != _reachedShown;
        if (isNewMilestone)
        {
            DrawMilestones(content);
            AudioManager.PlayOneShot("Milestone");
            milestoneProgressText.Object.Pop();
            nextRewardView.Object.Pop();
        }
        // After a new milestone the bar measures a new stretch from its start, so it is set at
        // once and does not move there from the old value.
        DrawProgress(content, atOnce: isNewMilestone);
    }

    /// <summary>
    /// The index of the current milestone equals the number behind it: index 2 of 5 means 2
    /// reached. Once all are completed, the length is used instead and gives 5.
    /// </summary>
    private static int CountReached(IEventContent content) => content.CompletedAllMilestones() ? content.milestones.Length : content.GetCurrentMilestoneIndex();

    private void DrawMilestones(IEventContent content)
    {
        _reachedShown = CountReached(content);
        milestoneProgressText.Text = string.Create(CultureInfo.CurrentCulture, $"{_reachedShown}/{content.milestones.Length}");
        milestoneSegmentBar.Show(content.milestones);
        // Without settings the list of rewards is empty, and the picture stays as it was.
        nextRewardView.Show(_resolver!, content.eventSettings?.GetEventRewardIds() ?? [], _reachedShown);
    }

    /// <summary>The text counts from the event's beginning, the bar from the last milestone.</summary>
    private void DrawProgress(IEventContent content, bool atOnce)
    {
        // With no current milestone there is no target to count towards, so the bar is full and
        // carries the text for completion.
        if (content.GetCurrentMilestone() is not { } current)
        {
            milestoneCurrencyProgressBar.Show(1, QvTranslation.Get("UIStatic/MilestoneTrack/Complete"), atOnce);
            return;
        }
        var before = 0.0;
        // With targets of 100, 200 and 300, two reached and 50 gained towards the third, before is
        // 300 and the text speaks of 350 out of 600. The bar takes the progress of the third
        // milestone alone.
        for (var i = 0; i < _reachedShown; i++)
            before += content.milestones[i].targetProgression;
        var text = $"{NumberFormatter.FormatDouble(before + current.currentProgression, true)}/{NumberFormatter.FormatDouble(before + current.targetProgression, true)}";
        milestoneCurrencyProgressBar.Show((float)current.normalizedProgress, text, atOnce);
    }
}

/// <summary>One segment for each milestone; those that are missing are copied from the first.</summary>
public class MilestoneSegmentBar
{
    [Stored] public List<MilestoneSegment> segments = [];

    /// <summary>What is wrong with the segments that were set, if anything.</summary>
    public string? Validate() =>
        (segments is null or [] ? "is either null or has a length of 0" : segments.Contains(null!) ? "has a null item" : null) is { } fault
            ? $"Segments {fault}. Please ensure it has no null items, and has a length of 1, with an example {nameof(MilestoneSegment)} prototype."
            : null;

    public void Show(IMilestone[] milestones)
    {
        // The first segment is the pattern for the copies below, so an empty list or a null item
        // has to stop here.
        if (Validate() is { } fault)
            throw new InvalidOperationException(fault);
        // The list only grows. With 3 segments, 5 milestones add two copies; a later event with 4
        // keeps all five and the loop below switches the last one off.
        while (segments.Count < milestones.Length)
            segments.Add(Template.Instantiate(segments[0], segments[0].Object.Parent));
        for (var i = 0; i < segments.Count; i++)
        {
            segments[i].Object.Active = i < milestones.Length;
            // The fill follows canClaim of each milestone, not the count in the text.
            if (i < milestones.Length)
                segments[i].SetReached(milestones[i].canClaim);
        }
    }
}

public class MilestoneSegment : Component
{
    [Stored] public Image segmentFill = null!;
    [Stored] public string activeGroupId = "";
    [Stored] public string inactiveGroupId = "";

    /// <summary>
    /// The colour is looked up by its group id on each call, so the segment itself stores no
    /// colour.
    /// </summary>
    public void SetReached(bool isReached) =>
        segmentFill.Color = ThemeRecolourController.Instance.ReturnColourFromStringId(isReached ? activeGroupId : inactiveGroupId);
}

/// <summary>The picture of what the next milestone pays; behind the last one, of what that paid.</summary>
public class MilestoneNextRewardView : Component
{
    [Stored] public Image nextRewardImage = null!;

    public void Show(IResolver resolver, string[] rewardIds, int reached)
    {
        var pictures = resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase;
        // The index stops at the last reward: of 5 rewards, 2 reached picks index 2, the third,
        // and 5 reached picks index 4. The check for an empty list must come first, or the index
        // would be -1.
        if (rewardIds.Length == 0 || pictures is null
            || resolver.Resolve<IRewardService>().GetReward<IReward>(rewardIds[Math.Min(reached, rewardIds.Length - 1)]) is not { } reward)
            return;
        var id = reward.GetRewardId();
        // A character portrait wins over a reward icon; if neither is found, the old picture
        // stays.
        if (pictures.TryGetCharacterPortrait(id, out var picture) || pictures.TryGetRewardIcon(id, out picture))
            nextRewardImage.Sprite = picture;
    }
}

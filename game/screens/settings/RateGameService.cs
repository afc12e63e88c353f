/*
 * Decides when the player may be asked for a rating and stores what came of it. Finished cutscenes
 * and claimed event rewards arrive as actions, and if CanShowPrompt agrees,
 * TryShowingRateGamePanel dispatches a RateUsPromptAction. The answer comes back through
 * ShowRateGamePanel or DeclineShowRateGamePanel, which update the player prefs that the next check
 * reads. Inject must run before Initialize, which subscribes through the injected action service,
 * and the rules in RateGameData have to be set before any question is allowed.
 */
namespace Vessick.Presentation;

/// <summary>Finds the moments to ask for a rating, and remembers the answers.</summary>
public interface IRateGameService : IService
{
    RateGameData? RateGameData { get; set; }

    /// <summary>The player has agreed: nobody asks again once the store's page has opened. Without a page it counts like any other question.</summary>
    void ShowRateGamePanel();

    void DeclineShowRateGamePanel();

    /// <summary>Has the flows ask the player, if that may be done now.</summary>
    bool TryShowingRateGamePanel();

    /// <summary>Forgets the refusals when the last of them is long enough ago.</summary>
    void InitializeResets();

    bool CanShowPrompt();
}

/// <summary>Asks after certain cutscenes and after a good place in a live event, and seldom.</summary>
public abstract class RateGameService : IRateGameService
{
    /// <summary>
    /// These strings name values saved on the player's device. Changing one abandons what is stored
    /// under it, so that a player who has rated, for instance, could be asked again.
    /// </summary>
    public const string RateGamePromptCountKey = "GameData/RateGame_PromptCount";
    public const string RateGameRatedKey = "GameData/RateGame_Rated";
    public const string RateGamePromptLastTriggeredDateTimeKey = "GameData/RateGame_PromptLastTriggeredDateTime";
    public const string RateGameMaxPromptDateTimeKey = "GameData/RateGame_MaxPromptDateTime";

    /// <summary>Before the event's leaderboard is forgotten, which the same claim brings about.</summary>
    private const int ClaimPriority = 750;

    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private ITimerService _timerService = null!;
    private IContent? _content;

    public RateGameData? RateGameData { get; set; }

    /// <summary>
    /// SpecifyKind only labels the game time as UTC without shifting it; the conversion to local
    /// time comes after. Dates are stored and compared in this form.
    /// </summary>
    private DateTime Now => DateTime.SpecifyKind(_timerService.gameTime, DateTimeKind.Utc).ToLocalTime();

    private static bool HasRated => QvPlayerPrefs.GetBool(RateGameRatedKey);

    private static int TriggerCount => QvPlayerPrefs.GetInt(RateGamePromptCountKey);

    /// <summary>
    /// Missing rules or a limit of 0 make this false. With a limit of 3 it turns true once three
    /// questions are counted.
    /// </summary>
    private bool HasExceededMaxTriggerCount => RateGameData?.TriggerRequirements.maxTriggerCount is { } most and not 0 && TriggerCount >= most;

    /// <summary>
    /// Without a stored date nobody has been asked yet, so no wait applies. Reading this can also
    /// write, because IsOver moves a start that lies in the future.
    /// </summary>
    private bool HasEnoughTimePassed => !QvPlayerPrefs.HasKey(RateGamePromptLastTriggeredDateTimeKey) || IsOver(RateGamePromptLastTriggeredDateTimeKey, RateGameData?.TriggerFrequency);

    /// <summary>
    /// The stage index counts from 0 and the rule from 1, so index 9 satisfies a minimum of 10.
    /// Before the content has arrived, or without rules, the comparison with null is false and no
    /// question is asked.
    /// </summary>
    private bool IsPastMinimumEpisode => _content?.currentStageIndex + 1 >= RateGameData?.TriggerRequirements.minimumEpisode;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
    }

    public virtual void Initialize(Action<IService>? callback = null)
    {
        _actionService!.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted, 500);
        _actionService.Subscribe<ClaimEventRewardsStateAction>(OnClaimEventRewards, ClaimPriority);
    }

    public virtual void Cleanup()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        _actionService?.Unsubscribe<ClaimEventRewardsStateAction>(OnClaimEventRewards);
        _actionService = null;
        _content = null;
    }

    public virtual bool CanShowPrompt() => RateGameData is { RatingEnabled: true } && !HasRated && !HasExceededMaxTriggerCount && HasEnoughTimePassed && IsPastMinimumEpisode;

    /// <summary>
    /// True means that the request was dispatched, not that the player has seen the panel.
    /// RatePromptFlowItem checks CanShowPrompt again when its turn comes.
    /// </summary>
    public bool TryShowingRateGamePanel()
    {
        if (!CanShowPrompt() || !PanelManager.Exists)
            return false;
        _actionService!.Dispatch(_actionService.Get<RateUsPromptAction>());
        return true;
    }

    public void ShowRateGamePanel() => Rate().Forget();

    public void DeclineShowRateGamePanel()
    {
        // The date is set before the count because SetTriggerCount ends with the Save that covers
        // both.
        QvPlayerPrefs.SetDate(RateGamePromptLastTriggeredDateTimeKey, Now);
        SetTriggerCount(TriggerCount + 1);
    }

    /// <summary>
    /// The date it looks for is written when the count reaches its limit, so until then there is
    /// nothing to reset. It relies on RateGameData being set beforehand, as its callers do; without
    /// rules IsOver counts the wait as over.
    /// </summary>
    public void InitializeResets()
    {
        if (QvPlayerPrefs.HasKey(RateGameMaxPromptDateTimeKey) && IsOver(RateGameMaxPromptDateTimeKey, RateGameData?.MaxPromptsResetFrequency))
            ResetTriggerCount();
    }

    public void ResetHasRatedGame() => SetRated(false);

    public void ResetTriggerCount()
    {
        QvPlayerPrefs.SetInt(RateGamePromptCountKey, 0);
        QvPlayerPrefs.DeleteKey(RateGameMaxPromptDateTimeKey);
        QvPlayerPrefs.Save();
    }

    public string GetDetails() => string.Join(Environment.NewLine,
        $"Is rating enabled? {RateGameData is { RatingEnabled: true }}",
        $"Has rated game?: {HasRated}",
        $"Has exceeded max trigger count: {HasExceededMaxTriggerCount}",
        $"Enough time passed since last prompt? {HasEnoughTimePassed}",
        $"Past min required episode? {IsPastMinimumEpisode}");

    protected abstract Task<bool> ShowPlatformRatingPanel();

    protected abstract Task<bool> SendToAppStoreReview();

    /// <summary>
    /// Books the question before waiting for the store, so the count and date are kept even if the
    /// page fails to open or the game is left meanwhile. Only a result of true marks the game as
    /// rated.
    /// </summary>
    private async Task Rate()
    {
        DeclineShowRateGamePanel();
        if (await ShowPlatformRatingPanel())
            SetRated(true);
    }

    private static void SetRated(bool hasRated)
    {
        QvPlayerPrefs.SetBool(RateGameRatedKey, hasRated);
        QvPlayerPrefs.Save();
    }

    private void SetTriggerCount(int count)
    {
        QvPlayerPrefs.SetInt(RateGamePromptCountKey, count);
        // With a limit of 3 the third question stores the date from which the reset wait runs.
        // Missing rules make the comparison false and store no date.
        if (count >= RateGameData?.TriggerRequirements.maxTriggerCount)
            QvPlayerPrefs.SetDate(RateGameMaxPromptDateTimeKey, Now);
        QvPlayerPrefs.Save();
    }

    /// <summary>A wait that began under a clock that ran ahead begins again now.</summary>
    private bool IsOver(string startKey, TriggerFrequencyData? wait)
    {
        var start = QvPlayerPrefs.GetDate(startKey, DateTime.MinValue);
        var timestamp = TimerUtil.ToTimestamp(start.ToUniversalTime());
        if (_timerService.NoLaterThanNow(timestamp) < timestamp)
            QvPlayerPrefs.SetDate(startKey, start = Now);
        // Months are added by the calendar and before the days: 31 January plus one month and one
        // day is 1 March in a common year. A wait of all zeros is over at once.
        return wait is null || start.AddMonths(wait.month).AddDays(wait.day).AddHours(wait.hour).AddMinutes(wait.minute) <= Now;
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    private void OnStorySequenceCompleted(StorySequenceCompletedAction action)
    {
        if (RateGameData?.StorySequenceTriggers is { enabled: true } triggers && action.sequenceScript is { } script && triggers.ids.Contains(script.id))
            TryShowingRateGamePanel();
    }

    private void OnClaimEventRewards(ClaimEventRewardsStateAction action)
    {
        // CanShowPrompt comes before the leaderboard is looked up, which spares the request for
        // players who can't be asked anyway. The id is read here, before anything is awaited,
        // while the event's leaderboard is still known.
        if (RateGameData?.ClaimEventRewardTriggers is { enabled: true } triggers && CanShowPrompt()
            && _resolver.Resolve<IRemoteEventSerializerService>().SerializedEventLeaderboardId is { Length: > 0 } leaderboardId)
            AskAfterGoodPlace(leaderboardId, triggers).Forget();
    }

    /// <summary>
    /// The conditions may change while the score is fetched, so TryShowingRateGamePanel checks them
    /// anew. With a minimum position of 3, ranks 0 to 2 pass.
    /// </summary>
    private async Task AskAfterGoodPlace(string leaderboardId, ClaimEventRewardTriggerData triggers)
    {
        var entry = await _resolver.Resolve<IFactory<ILeaderboardService>>().Instance.GetUserScore(leaderboardId);
        if (triggers.IsGoodPlace(entry.Rank))
            TryShowingRateGamePanel();
    }
}

/// <summary>Rating means going to the game's page in the store.</summary>
public class AndroidRateGameService : RateGameService
{
    /// <summary>
    /// The result of opening the store page decides whether the player counts as having rated;
    /// whether a rating was really given is not checked.
    /// </summary>
    protected override Task<bool> ShowPlatformRatingPanel() => SendToAppStoreReview();

    protected override Task<bool> SendToAppStoreReview() => AppStore.OpenStorePage();
}

/*
 * Follows the player through a live event and posts their score as purchases, currency changes and
 * milestones move it. When event content is initialised, _eventContent is set and the
 * subscriptions are added; their handlers lead to PostScore, which takes the total from
 * GetEventScore and sends it through the cache service or straight to the leaderboard, as the
 * remote config says. Leave posts a last score, flushes and drops the subscriptions when the
 * content is cleared, the game terminates or the service is cleaned up.
 */
namespace Vessick.Networking;

/// <summary>Keeps the player's score on the leaderboard of the live event that they are in.</summary>
public class EventLeaderboardController : IService
{
    private const string SoftCurrencyTag = "shrd_tag_currency_soft";
    private const string GameCurrencyTag = "shrd_tag_currency_game";

    private readonly Subscriptions _whileInEvent = new();
    private readonly List<LeaderboardSubmission> _submission = [default];
    private IActionService _actionService = null!;
    private IRemoteEventSerializerService _remoteEventSerializer = null!;
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private IEventLeaderboardSubmissionCacheService _cacheSubmissionService = null!;
    private IRemoteConfigService _remoteConfigService = null!;
    private IEventContent? _eventContent;
    /// <summary>
    /// False until a config has loaded, so earlier posts go straight to the leaderboard.
    /// </summary>
    private bool _useCacheSubmissionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _remoteEventSerializer = resolver.Resolve<IRemoteEventSerializerService>();
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
        _cacheSubmissionService = resolver.Resolve<IEventLeaderboardSubmissionCacheService>();
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _remoteConfigService.OnConfigLoaded += SetRemoteConfigOptions;
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<AmbrelTerminatedAction>(OnTerminated);
    }

    public void Cleanup()
    {
        Leave();
        _remoteConfigService.OnConfigLoaded -= SetRemoteConfigOptions;
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Unsubscribe<AmbrelTerminatedAction>(OnTerminated);
    }

    /// <summary>All that the milestones have counted; behind the last one, all that was earned.</summary>
    public double GetEventScore()
    {
        var score = 0.0;
        // Sums the targets of claimable milestones and stops at the first that cannot be claimed.
        // With targets of 100 and 200 reached and 40 counted towards the third, the score is 340.
        // Without an event it is 0.
        foreach (var milestone in _eventContent?.milestones ?? [])
        {
            if (!milestone.canClaim)
                return score + milestone.currentProgression;
            score += milestone.targetProgression;
        }
        return _eventContent?.eventSettings?.eventSettingsSavedData.gameCurrencyEarned ?? 0;
    }

    private void SetRemoteConfigOptions() => _useCacheSubmissionService = _remoteConfigService.GetConfigBool(RemoteConfigKeys.FeatureFlagUseEventLeaderboardCache);

    private void OnContentInitialized(ContentInitializedAction action)
    {
        if (action.content is not IEventContent content)
            return;
        // Set before the first post, since PostScore and GetEventScore read it.
        _eventContent = content;
        _whileInEvent.Add<BuyGeneratorStateAction>(_actionService, PostScore);
        _whileInEvent.Add<AutomateGeneratorStateAction>(_actionService, PostScore);
        _whileInEvent.Add<UpgradeCurrencyStateAction>(_actionService, PostScore);
        _whileInEvent.Add<GeneratorUnitTargetHitStateAction>(_actionService, PostScore);
        _whileInEvent.Add<CurrencyChangedAction>(_actionService, OnCurrencyChanged);
        _whileInEvent.Add<ProgressMilestoneStateAction>(_actionService, PostScore);
        PostScore(action);
        FlushLeaderboardSubmission();
    }

    private void OnPreClearContent(PreClearContentAction action) => Leave();

    private void OnTerminated(AmbrelTerminatedAction action) => Leave();

    private void Leave()
    {
        // Clean-up can follow a clearing or a termination, and then the second call finds nothing
        // to do.
        if (_eventContent is null)
            return;
        // The last post still needs _eventContent, and the flush must come after it to take the
        // final score along.
        PostScore(null);
        FlushLeaderboardSubmission();
        _eventContent = null;
        _whileInEvent.Clear();
    }

    /// <summary>
    /// Its subscription exists only during an event, so _eventContent is set here. The saved totals
    /// are updated before the post because GetEventScore can read them. Spending, or a gain in a
    /// currency other than the current milestone's, is posted from here.
    /// </summary>
    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        var saved = _eventContent!.eventSettings?.eventSettingsSavedData;
        if (action.currency.CurrencyHasTag(SoftCurrencyTag))
            saved?.SetSoftCurrencyOwned(action.newValue);
        if (action.difference > 0 && action.currency.CurrencyHasTag(GameCurrencyTag))
            saved?.AddGameCurrencyEarned(action.difference);

        // The milestone hears of a gain after this; its progress is the moment to post.
        if (action.difference <= 0 || _eventContent.GetCurrentMilestone()?.milestoneData.currencyId != action.currency.instanceId)
            PostScore(action);
    }

    /// <summary>Only while the event runs, and only to its own board.</summary>
    private void PostScore(IAction? cause)
    {
        // Nothing is sent without settings, for an inactive event, or when the serialised event is
        // another one, whose board would otherwise receive this score.
        if (_eventContent?.eventSettings is not { isActive: true } settings || settings.instanceId != _remoteEventSerializer.SerializedEventSettingsId)
            return;
        var leaderboardId = _remoteEventSerializer.SerializedEventLeaderboardId;
        _submission[0] = new LeaderboardSubmission(leaderboardId, GetEventScore());
        var post = _useCacheSubmissionService
            ? _cacheSubmissionService.SubmitData(_submission)
            : _leaderboardFactory.Instance.PostUserScore(leaderboardId, _submission[0].Score);
        // The handlers do not wait for the post, so one that is unfinished or failed is handed to
        // Forget.
        if (!post.IsCompletedSuccessfully)
            post.Forget();
    }

    private void FlushLeaderboardSubmission()
    {
        // Direct posts were already sent by PostScore, so only the cache can hold something back.
        if (_useCacheSubmissionService)
            _cacheSubmissionService.Flush().Forget();
    }
}

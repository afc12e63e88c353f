using Harrowdell.Networking.Exceptions;

namespace Vessick.Networking;

/// <summary>
/// A place in a live event pays also who reached no milestone. When such an event is over, this asks the server for the place: what it pays can
/// then be claimed, and an event that pays nothing is forgotten. While the server does not know, the next event opens all the same.
/// </summary>
public class EventPlaceService : IService
{
    /// <summary>One a minute. So long the way into the next event stays shut.</summary>
    private const int RefusalsToBear = 5;

    private readonly Subscriptions _subscriptions = new();
    private IResolver _resolver = null!;
    private int _refusals;
    private IStartup _startup = null!;
    private IActionService _actionService = null!;
    private IRemoteEventSerializerService _remoteEventSerializer = null!;
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private PatientRequest _question = null!;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _remoteEventSerializer = resolver.Resolve<IRemoteEventSerializerService>();
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
        _question = new PatientRequest(resolver, AskForPlace);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _subscriptions.Add<EventEndedStateAction>(_actionService, OnPlaceMayBeOpen);
        _subscriptions.Add<AsyncLoadCompleteAction>(_actionService, OnPlaceMayBeOpen, _startup);
    }

    public void Cleanup()
    {
        _subscriptions.Clear();
        _question.Cleanup();
    }

    private void OnPlaceMayBeOpen(IAction cause)
    {
        if (FindNext() != default)
            _question.Ask();
    }

    /// <summary>
    /// The event whose place is asked for next. Only one at a time can be claimed: those that were postponed wait until the remembered one
    /// neither runs nor pays.
    /// </summary>
    private (IEventSettings? Settings, PostponedEvent? Postponed) FindNext()
    {
        var last = _remoteEventSerializer.GetEventSettingsFromSerializedEventId();
        if (last is { IsPlaceOpen: true })
            return (last, null);
        var mustWait = last is not null && (last.isActive || last.CanClaimRewards(last.eventSettingsData.claimInContentId));
        if (mustWait || _remoteEventSerializer.PostponedEvents is not [var postponed, ..])
            return default;
        return (_resolver.CanResolve<IEventSettings>(postponed.eventSettingsId) ? _resolver.Resolve<IEventSettings>(postponed.eventSettingsId) : null, postponed);
    }

    private async Task<bool> AskForPlace()
    {
        var next = FindNext();
        var (settings, postponed) = next;
        if (settings is not { IsPlaceOpen: true })
        {
            if (postponed is not null)
                _remoteEventSerializer.EndWait(postponed, pays: false);
            return true;
        }
        string[] rewardIds;
        try
        {
            rewardIds = (await _leaderboardFactory.Instance.GetUserScore(postponed?.leaderboardId ?? _remoteEventSerializer.SerializedEventLeaderboardId)).GetLeaderboardRewardsFromTier(settings);
        }
        catch (NetworkingException failure)
        {
            Log.Warning($"The place in {settings.instanceId} is still unknown: {failure.Message}");
            if (postponed is null && FindNext() == next && ++_refusals >= RefusalsToBear)
            {
                _refusals = 0;
                _remoteEventSerializer.Postpone();
                _actionService.Dispatch<EventPlaceKnownAction>();
            }
            return false;
        }
        _refusals = 0;
        if (FindNext() != next)
            return true;
        if (rewardIds.Length > 0)
            settings.eventSettingsSavedData.SetLeaderboardRewardsClaimed(rewardIds);
        else
            settings.eventSettingsSavedData.SetLeaderboardRewardsClaimed();
        if (postponed is not null)
            _remoteEventSerializer.EndWait(postponed, pays: rewardIds.Length > 0);
        _actionService.Dispatch<EventPlaceKnownAction>();
        return true;
    }
}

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
        if (FindOpenEvent() is not null || FindPostponed() is not null)
            _question.Ask();
    }

    private IEventSettings? FindOpenEvent() => _remoteEventSerializer.GetEventSettingsFromSerializedEventId() is { IsPlaceOpen: true } settings ? settings : null;

    /// <summary>Only one event at a time can be claimed: those that were postponed wait until the remembered one neither runs nor pays.</summary>
    private PostponedEvent? FindPostponed() =>
        _remoteEventSerializer.GetEventSettingsFromSerializedEventId() is { } last && (last.isActive || last.CanClaimRewards(last.eventSettingsData.claimInContentId))
            ? null
            : _remoteEventSerializer.PostponedEvents.FirstOrDefault();

    private async Task<bool> AskForPlace()
    {
        var open = FindOpenEvent();
        var postponed = open is null ? FindPostponed() : null;
        var settings = open ?? (postponed is not null && _resolver.CanResolve<IEventSettings>(postponed.eventSettingsId) ? _resolver.Resolve<IEventSettings>(postponed.eventSettingsId) : null);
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
            if (open is not null && FindOpenEvent() == open && ++_refusals >= RefusalsToBear)
            {
                _refusals = 0;
                _remoteEventSerializer.Postpone();
                _actionService.Dispatch<EventPlaceKnownAction>();
            }
            return false;
        }
        _refusals = 0;
        if (postponed is null ? FindOpenEvent() != settings : FindPostponed() != postponed)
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

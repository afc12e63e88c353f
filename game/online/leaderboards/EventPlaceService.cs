using Harrowdell.Networking.Exceptions;

namespace Vessick.Networking;

/// <summary>
/// A place in a live event pays also who reached no milestone. When such an event is over, this asks the server for the place: what it pays can
/// then be claimed, and an event that pays nothing is forgotten.
/// </summary>
public class EventPlaceService : IService
{
    private readonly Subscriptions _subscriptions = new();
    private IStartup _startup = null!;
    private IActionService _actionService = null!;
    private IRemoteEventSerializerService _remoteEventSerializer = null!;
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private PatientRequest _question = null!;

    public void Inject(IResolver resolver)
    {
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
        if (FindOpenEvent() is not null)
            _question.Ask();
    }

    private IEventSettings? FindOpenEvent() => _remoteEventSerializer.GetEventSettingsFromSerializedEventId() is { IsPlaceOpen: true } settings ? settings : null;

    private async Task<bool> AskForPlace()
    {
        if (FindOpenEvent() is not { } settings)
            return true;
        string[] rewardIds;
        try
        {
            rewardIds = (await _leaderboardFactory.Instance.GetUserScore(_remoteEventSerializer.SerializedEventLeaderboardId)).GetLeaderboardRewardsFromTier(settings);
        }
        catch (NetworkingException failure)
        {
            Log.Warning($"The place in {settings.instanceId} is still unknown: {failure.Message}");
            return false;
        }
        if (FindOpenEvent() != settings)
            return true;
        if (rewardIds.Length > 0)
            settings.eventSettingsSavedData.SetLeaderboardRewardsClaimed(rewardIds);
        else
            settings.eventSettingsSavedData.SetLeaderboardRewardsClaimed();
        _actionService.Dispatch<EventPlaceKnownAction>();
        return true;
    }
}

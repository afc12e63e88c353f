namespace Plovent.Implementation;

/// <summary>A change of a live event's settings at a given moment.</summary>
public abstract class EventStateAction : BaseAction, IStateAction
{
    protected long _timestamp;

    public IEventSettings eventSettings { get; private set; } = null!;

    public void Inject(IResolver resolver) { }

    public void Initialize(IEventSettings eventSettings, long timestamp)
    {
        this.eventSettings = eventSettings;
        _timestamp = timestamp;
    }

    public abstract void Apply();

    public override void ResetAction()
    {
        eventSettings = null!;
        _timestamp = 0;
    }
}

public class EventStartedStateAction : EventStateAction
{
    public long eventStartTimestamp => _timestamp;

    public override void Apply() => eventSettings.eventSettingsSavedData.StartEvent(_timestamp);
}

public class EventEndedStateAction : EventStateAction
{
    public long eventEndedTimestamp => _timestamp;

    public override void Apply()
    {
        eventSettings.eventSettingsSavedData.EndEvent();
        eventSettings.eventSettingsSavedData.SetEventEndTime(_timestamp);
    }
}

public class SetEventEndTimeStateAction : EventStateAction
{
    public long eventEndTimestamp => _timestamp;

    public override void Apply() => eventSettings.eventSettingsSavedData.SetEventEndTime(_timestamp);
}

/// <summary>Pays the rewards of the milestones that were reached, or would have been by the event's end.</summary>
public class ClaimEventRewardsStateAction : GrantRewardStateAction
{
    public ClaimEventRewardsStateAction() =>
        _typesToDispatchAs = [typeof(ClaimEventRewardsStateAction), typeof(GrantRewardStateAction)];

    public IEventSettings eventSettings { get; private set; } = null!;
    public int randomSeed { get; private set; }

    public void Initialize(IEventSettings eventSettings) => this.eventSettings = eventSettings;

    public override void Apply()
    {
        randomSeed = _randomService.GetRandomSeed();
        GrantRewards(eventSettings.GetMilestoneRewardIds(true), randomSeed, eventSettings.instanceId, "eventReward", "", "");
        eventSettings.eventSettingsSavedData.SetRewardsClaimed();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        eventSettings = null!;
    }
}

/// <summary>Grants what the player's place in a live event has earned.</summary>
public class ClaimEventLeaderboardRewardsStateAction : GrantRewardStateAction
{
    public ClaimEventLeaderboardRewardsStateAction() =>
        _typesToDispatchAs = [typeof(ClaimEventLeaderboardRewardsStateAction), typeof(GrantRewardStateAction)];

    public IEventSettings eventSettings { get; private set; } = null!;

    public void Initialize(IEventSettings eventSettings) => this.eventSettings = eventSettings;

    public override void Apply()
    {
        var savedData = eventSettings.eventSettingsSavedData;
        GrantRewards(savedData.leaderboardRewardEarnedIds, _randomService.GetRandomSeed(), eventSettings.instanceId,
            "eventLeaderboardReward", "", "");
        savedData.SetLeaderboardRewardsClaimed();
    }

    public override void ResetAction()
    {
        base.ResetAction();
        eventSettings = null!;
    }
}

/// <summary>Records when a milestone was reached, or when it would be.</summary>
public class SetMilestoneCompletionInfoStateAction : BaseAction, IStateAction
{
    private ITimerService _timerService = null!;

    public IEventSettings eventSettings { get; private set; } = null!;
    public IMilestone milestone { get; private set; } = null!;
    public long completionTimestamp { get; private set; }

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Initialize(IEventSettings eventSettings, IMilestone milestone, long completionTimestamp)
    {
        this.eventSettings = eventSettings;
        this.milestone = milestone;
        this.completionTimestamp = completionTimestamp;
    }

    public void Apply() => eventSettings.eventSettingsSavedData.SetMilestoneCompletionTime(
        milestone.staticDataId, completionTimestamp, _timerService.gameTimestamp >= completionTimestamp);

    public override void ResetAction()
    {
        eventSettings = null!;
        milestone = null!;
        completionTimestamp = 0;
    }
}

/// <summary>Deletes what the player built in live events that are over and owe nothing, except in the content now being loaded.</summary>
public class ClearEventsSavedDataStateAction : BaseAction, IStateAction
{
    private IEntityResolver _entityResolver = null!;
    private SerializationService _serializationService = null!;
    private IUserSavedData _userSavedData = null!;

    public void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _serializationService = resolver.Resolve<SerializationService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    public void Apply()
    {
        foreach (var settings in _entityResolver.ResolveAll<IEventSettings>())
        {
            var contentId = settings.eventSettingsData.uniqueEventContentId;
            if (settings.eventSettingsSavedData.isComplete && !OwesPrizes(settings) && contentId != _userSavedData.contentInstanceId)
                _serializationService.DeleteContentSpecificSavedData(contentId);
        }
    }

    public override void ResetAction() { }

    private static bool OwesPrizes(IEventSettings settings)
    {
        var home = settings.eventSettingsData.claimInContentId;
        return settings.CanClaimRewards(home) || settings.CanClaimLeaderboardRewards(home);
    }
}

public class EventScheduledAction : BaseAction
{
    public string EventSettingsId { get; private set; } = null!;

    public void Initialize(string eventSettingsId) => EventSettingsId = eventSettingsId;
    public override void ResetAction() => EventSettingsId = null!;
}

public class EventScheduleStateChangeAction : BaseAction
{
    public LimitedTimeActivityScheduledState State { get; private set; }

    public void Initialize(LimitedTimeActivityScheduledState state) => State = state;
    public override void ResetAction() => State = LimitedTimeActivityScheduledState.NoActivity;
}

/// <summary>The server has said what the player's place in an event pays, or that it pays nothing.</summary>
public class EventPlaceKnownAction : BaseAction
{
    public override void ResetAction() { }
}

namespace Marrowby.Framework.Experimental;

/// <summary>When and how often the game asks for a rating.</summary>
[Record]
public class RateGameSettings : RemoteConfigItem
{
    [Stored] public bool ratingEnabled;

    /// <summary>The least time between two questions.</summary>
    [Stored] public TriggerFrequencyData triggerFrequency = new();

    [Stored] public TriggerRequirementsData triggerRequirements = new();

    /// <summary>When the count of declined questions begins anew.</summary>
    [Stored] public MaxPromptsResetFrequencyData maxPromptsResetFrequency = new();

    [Stored] public StorySequenceTriggerData storySequenceTriggers = new();
    [Stored] public ClaimEventRewardTriggerData claimEventRewardTriggers = new();
}

/// <summary>When and how often the player is asked for a rating.</summary>
[Record]
public class RateGameData : DataAsset
{
    [Stored] private RateGameSettings _data = new();

    public bool RatingEnabled => _data.ratingEnabled;
    public TriggerFrequencyData TriggerFrequency => _data.triggerFrequency;
    public TriggerRequirementsData TriggerRequirements => _data.triggerRequirements;
    public MaxPromptsResetFrequencyData MaxPromptsResetFrequency => _data.maxPromptsResetFrequency;
    public StorySequenceTriggerData StorySequenceTriggers => _data.storySequenceTriggers;
    public ClaimEventRewardTriggerData ClaimEventRewardTriggers => _data.claimEventRewardTriggers;

    public static RateGameData CreateInstance(RateGameSettings settings)
    {
        var data = new RateGameData();
        data.Init(settings);
        return data;
    }

    public void Init(RateGameSettings settings)
    {
        _data = settings;
        _data.storySequenceTriggers ??= new();
        _data.storySequenceTriggers.ids ??= [];
    }
}

public class TriggerFrequencyData
{
    [Stored] public int month;
    [Stored] public int day;
    [Stored] public int hour;
    [Stored] public int minute;
}

/// <summary>From which episode on, and how often the player may decline; 0 sets no limit.</summary>
public class TriggerRequirementsData
{
    [Stored] public int minimumEpisode;
    [Stored] public int maxTriggerCount;
}

public class MaxPromptsResetFrequencyData : TriggerFrequencyData;

/// <summary>Cutscenes after which the game may ask.</summary>
public class StorySequenceTriggerData
{
    [Stored] public bool enabled;
    [Stored] public List<string> ids = [];
}

/// <summary>The game may ask whoever claims an event's rewards and did at least that well.</summary>
public class ClaimEventRewardTriggerData
{
    [Stored] public bool enabled;
    [Stored] public int eventsMinimumLeaderboardPosition;

    /// <summary>Ranks count from 0; who has no score has -1.</summary>
    public bool IsGoodPlace(int rank) => rank >= 0 && rank + 1 <= eventsMinimumLeaderboardPosition;
}

/*
 * Defines the events for actions, achievements, content summaries, dialogs, quests and tutorial
 * steps. They share one life cycle: construct the event, fill it with Initialize, then let
 * EventName and EventContent describe it. Values rest in [Stored] fields and are copied into a new
 * table at each EventContent call, so changing that table leaves the event as it was.
 * QuestProgressionState serves both quests and tutorials and is reported as a bool under
 * "direction".
 */
namespace Plovent.Zubrak;

// The collector's kinds of events about how far a player gets.

public enum QuestProgressionState { Beginning = 0, Finished = 1 }

[Record]
public class ActionEvent : ZubrakEventBase
{
    public const string NAME_KEY = "name";
    public const string SOURCE_KEY = "source";
    public const string SUBSOURCE_KEY = "subsource";

    /// <summary>
    /// Strings are null until Initialize runs; EventContent then still lists their keys, with null
    /// values.
    /// </summary>
    [Stored] private string? _name;
    [Stored] private string? _source;
    [Stored] private string? _subsource;

    public override string EventName => "action";

    /// <summary>
    /// Overrides what the base class decides; the other events of player progress keep the
    /// inherited setting.
    /// </summary>
    protected override bool IncludeDeviceId => true;

    /// <summary>
    /// All three parameters are strings, so only their order tells name, source and subsource
    /// apart.
    /// </summary>
    public virtual void Initialize(string name, string source, string subsource) =>
        (_name, _source, _subsource) = (name, source, subsource);

    public override EventTable EventContent() => new() { [NAME_KEY] = _name, [SOURCE_KEY] = _source, [SUBSOURCE_KEY] = _subsource };
}

[Record]
public class AchievementEvent : ZubrakEventBase
{
    public const string NAME_KEY = "name";
    public const string POINTS_KEY = "points";

    [Stored] private string? _name;
    [Stored] private int _points;

    public override string EventName => "achievement";

    /// <summary>
    /// Points are stored as given, with no check for zero or negative numbers.
    /// </summary>
    public virtual void Initialize(string name, int points) =>
        (_name, _points) = (name, points);

    public override EventTable EventContent() => new() { [NAME_KEY] = _name, [POINTS_KEY] = _points };
}

/// <summary>
/// Has the same event name as the table built by OstrelAnalyticsModule.SendContentSummaryEvent, but
/// no summaryId, so it cannot be matched to contentSummaryItems events.
/// </summary>
[Record]
public class ContentSummaryEvent : ZubrakEventBase
{
    public const string CONTENT_TYPE_KEY = "contentType";
    public const string SOURCE_KEY = "source";
    public const string REWARD_TIER_KEY = "rewardTier";
    public const string LEADERBOARD_STANDING_KEY = "leaderboardStanding";

    [Stored] private string? _contentType;
    [Stored] private string? _source;
    [Stored] private string? _rewardTier;
    [Stored] private string? _leaderboardStanding;

    public override string EventName => "contentSummary";

    public virtual void Initialize(string contentType, string source, string rewardTier, string leaderboardStanding) =>
        (_contentType, _source, _rewardTier, _leaderboardStanding) = (contentType, source, rewardTier, leaderboardStanding);

    public override EventTable EventContent() => new()
    {
        [CONTENT_TYPE_KEY] = _contentType,
        [SOURCE_KEY] = _source,
        [REWARD_TIER_KEY] = _rewardTier,
        [LEADERBOARD_STANDING_KEY] = _leaderboardStanding,
    };
}

/// <summary>
/// Repeats the event name and the plotPoint, dialogScreen, totalDialog and duration keys that
/// OstrelAnalyticsModule.SendDialogSequenceEvent writes out by hand. A renamed key has to change in
/// both places to stay the same.
/// </summary>
[Record]
public class DialogSequenceEvent : ZubrakEventBase
{
    public const string NAME_KEY = "name";
    public const string PLOT_POINT_KEY = "plotPoint";
    public const string DIALOG_SCREEN_KEY = "dialogScreen";
    public const string TOTAL_DIALOG_KEY = "totalDialog";
    public const string DURATION_KEY = "duration";

    [Stored] private string? _name;
    [Stored] private int _plotPoint;
    [Stored] private int _dialogScreen;
    [Stored] private int _totalDialog;
    [Stored] private int _duration;

    public override string EventName => "dialogSequence";

    /// <summary>
    /// Four ints in a row make the order matter: 2, 1, 6, 30 are reported as plotPoint 2,
    /// dialogScreen 1, totalDialog 6 and duration 30.
    /// </summary>
    public virtual void Initialize(string name, int plotPoint, int dialogScreen, int totalDialog, int duration) =>
        (_name, _plotPoint, _dialogScreen, _totalDialog, _duration) = (name, plotPoint, dialogScreen, totalDialog, duration);

    public override EventTable EventContent() => new()
    {
        [NAME_KEY] = _name,
        [PLOT_POINT_KEY] = _plotPoint,
        [DIALOG_SCREEN_KEY] = _dialogScreen,
        [TOTAL_DIALOG_KEY] = _totalDialog,
        [DURATION_KEY] = _duration,
    };
}

/// <summary>
/// Differs from the table of OstrelAnalyticsModule.SendQuestProgressionEvent, which has the same
/// event name but passes the state on under "state" instead of a bool under "direction".
/// </summary>
[Record]
public class QuestProgressionEvent : ZubrakEventBase
{
    public const string SOURCE_KEY = "source";
    public const string NAME_KEY = "name";
    public const string CHAIN_NAME_KEY = "chainName";
    public const string CHAIN_NUMBER_KEY = "chainNumber";
    public const string CHAIN_TOTAL_QUESTS_KEY = "chainTotalQuests";
    public const string DIRECTION_KEY = "direction";

    [Stored] private string? _source;
    [Stored] private string? _name;
    [Stored] private string? _chainName;
    [Stored] private int _chainNumber;
    [Stored] private int _chainTotalQuests;
    /// <summary>
    /// Beginning is the default value, so an event that was never initialised reads as a quest
    /// being started.
    /// </summary>
    [Stored] private QuestProgressionState _state;

    public override string EventName => "questProgression";

    /// <summary>
    /// The quest's number comes before the chain's total, and both are ints. Nothing checks that
    /// the number lies within the total, so that is up to the caller.
    /// </summary>
    public virtual void Initialize(string source, string name, string chainName, int chainNumber, int chainTotalQuests, QuestProgressionState state)
    {
        _source = source;
        _name = name;
        _chainName = chainName;
        _chainNumber = chainNumber;
        _chainTotalQuests = chainTotalQuests;
        _state = state;
    }

    /// <summary>
    /// Direction is true for Beginning and false for Finished or any other value.
    /// </summary>
    public override EventTable EventContent() => new()
    {
        [SOURCE_KEY] = _source,
        [NAME_KEY] = _name,
        [CHAIN_NAME_KEY] = _chainName,
        [CHAIN_NUMBER_KEY] = _chainNumber,
        [CHAIN_TOTAL_QUESTS_KEY] = _chainTotalQuests,
        [DIRECTION_KEY] = _state == QuestProgressionState.Beginning,
    };
}

[Record]
public class TutorialEvent : ZubrakEventBase
{
    public const string NAME_KEY = "name";
    public const string DETAILED_NAME_KEY = "detailedName";
    public const string STEP_KEY = "step";
    public const string DIRECTION_KEY = "direction";

    [Stored] private string? _name;
    [Stored] private string? _detailedName;
    [Stored] private int _step;
    /// <summary>
    /// Holds the same enum as a quest's state, so a step is reported once as begun and once as
    /// finished only if the caller makes an event for each.
    /// </summary>
    [Stored] private QuestProgressionState _direction;

    public override string EventName => "tutorial";

    public virtual void Initialize(string name, string detailedName, int step, QuestProgressionState direction) =>
        (_name, _detailedName, _step, _direction) = (name, detailedName, step, direction);

    /// <summary>
    /// For step 3 being finished the table holds step 3 and direction false; the same step at its
    /// beginning has direction true.
    /// </summary>
    public override EventTable EventContent() => new()
    {
        [NAME_KEY] = _name,
        [DETAILED_NAME_KEY] = _detailedName,
        [STEP_KEY] = _step,
        [DIRECTION_KEY] = _direction == QuestProgressionState.Beginning,
    };
}

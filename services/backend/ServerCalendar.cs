using System.Globalization;
using System.Text.Json;

namespace Services;

/// <summary>
/// When live events and daily battles take place, for ever: two events take turns every week, and there is a battle each day.
/// All times are UTC.
/// </summary>
internal sealed class ServerCalendar
{
    private const string TimeForm = "yyyy-MM-ddTHH:mm:ss";

    /// <summary>The Monday from which weeks are counted.</summary>
    [Stored] public string weeksFrom = "2025-01-06T00:00:00";

    /// <summary>After so many weeks the events' numbers begin again.</summary>
    [Stored] public int runs = 1;

    [Stored] public EventTime[] events = [];
    [Stored] public DailyBattleTime? dailyBattle;

    private DateTime Beginning => DateTime.ParseExact(weeksFrom, TimeForm, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    /// <summary>The settings that tell the game what takes place, or what comes next.</summary>
    public IEnumerable<(string Key, string Json)> SchedulesAt(DateTime time)
    {
        var week = WeekOf(time);
        var coming = events.SelectMany(entry => new[] { week - 1, week, week + 1 }.Select(number => (Entry: entry, Week: number, Start: StartOf(entry, number))))
            .Where(run => run.Start.AddHours(run.Entry.hours) > time);
        foreach (var (entry, number, start) in coming.OrderBy(run => run.Start).Take(1))
            yield return ("EventSchedule", Schedule(WithRun(entry.activityKey, number), WithRun(entry.leaderboardId, number), start, entry.hours));

        if (dailyBattle is null || dailyBattle.activityKeys.Length == 0)
            yield break;
        var day = DailyStart(time);
        if (day.AddHours(dailyBattle.hours) <= time)
            day = day.AddDays(1);
        var battle = dailyBattle.activityKeys[(int)(day.Date - Beginning).TotalDays % dailyBattle.activityKeys.Length];
        yield return ("DailyBattleSchedule", Schedule(battle, dailyBattle.leaderboardId, day, dailyBattle.hours, dailyBattle.leaderboardRewardId));
    }

    /// <summary>Whether the scores of one run are added up; else the best one counts.</summary>
    public bool AddsUp(string leaderboardId) => leaderboardId == dailyBattle?.leaderboardId;

    /// <summary>How a regular visitor gets on in the event to which a leaderboard belongs.</summary>
    public double[] RegularEarnings(string leaderboardId) =>
        events.First(entry => leaderboardId.StartsWith(entry.leaderboardId.Replace("<run>", "", StringComparison.Ordinal), StringComparison.Ordinal)).regularEarnings;

    /// <summary>The run of a leaderboard that began last, and those before it that are still known, the newest first.</summary>
    public IEnumerable<LeaderboardRun> RunsUntil(DateTime time, string leaderboardId)
    {
        const int known = 21;
        if (AddsUp(leaderboardId))
        {
            var start = DailyStart(time);
            return Enumerable.Range(0, known).Select(days => Run(start.AddDays(-days), dailyBattle!.hours));
        }
        var week = WeekOf(time);
        return Enumerable.Range(0, runs).Select(back => week - back)
            .SelectMany(number => events.Where(entry => WithRun(entry.leaderboardId, number) == leaderboardId).Select(entry => Run(StartOf(entry, number), entry.hours)))
            .Where(run => run.Start <= time);
    }

    private static LeaderboardRun Run(DateTime start, double hours) => new(start.ToString(TimeForm, CultureInfo.InvariantCulture), start, start.AddHours(hours));

    private int WeekOf(DateTime time) => (int)Math.Floor((time - Beginning).TotalDays / 7);

    private DateTime StartOf(EventTime entry, int week) =>
        Beginning.AddDays(7 * week + ((int)entry.weekday + 6) % 7) + TimeSpan.Parse(entry.time, CultureInfo.InvariantCulture);

    private string WithRun(string id, int week) => id.Replace("<run>", (week % runs + 1).ToString("00", CultureInfo.InvariantCulture), StringComparison.Ordinal);

    /// <summary>The last time at which a daily battle began.</summary>
    private DateTime DailyStart(DateTime time)
    {
        var start = TimeSpan.Parse(dailyBattle!.time, CultureInfo.InvariantCulture);
        return (time - start).Date + start;
    }

    private static string Schedule(string activity, string leaderboard, DateTime start, double hours, string? reward = null) => JsonSerializer.Serialize(new
    {
        activityIsActive = true,
        activityKey = activity,
        leaderboardId = leaderboard,
        startDate = start.ToString(TimeForm, CultureInfo.InvariantCulture),
        duration = hours,
        durationType = "hours",
        leaderboardRewardId = reward,
    });
}

internal sealed class EventTime
{
    [Stored] public DayOfWeek weekday;
    [Stored] public string time = "";
    [Stored] public double hours;
    [Stored] public string activityKey = "";
    [Stored] public string leaderboardId = "";

    /// <summary>What somebody who comes three times a day has earned by then, in powers of ten, from the first hour to the last in even steps.</summary>
    [Stored] public double[] regularEarnings = [0, 0];
}

internal sealed class DailyBattleTime
{
    [Stored] public string time = "";
    [Stored] public double hours;

    /// <summary>They take turns day by day.</summary>
    [Stored] public string[] activityKeys = [];

    [Stored] public string leaderboardId = "";
    [Stored] public string leaderboardRewardId = "";
}

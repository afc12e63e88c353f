/*
 * Lets simulated players play by the game's rules and checks how long episodes take, how long
 * there is nothing to do, and whether one room earns too much. Each test creates a SensiblePlayer,
 * lets it Play for some seconds or Live through sittings and rests, and then reads what it
 * recorded. FindFault turns the balance rules into a message or null, both for the short climb and
 * for the parallel ones that go through Climb.
 */
namespace Tests.Progression;

/// <summary>Whether the real game's numbers keep a player busy and moving.</summary>
public class PaceTests(ITestOutputHelper output)
{
    private const double Minute = 60;
    private const double Day = 24 * 3600;

    [Fact]
    public void The_first_ten_minutes_never_leave_the_player_waiting()
    {
        using var player = new SensiblePlayer();
        player.Play(1);
        Assert.Contains("bought", Assert.Single(player.Diary), StringComparison.Ordinal);
        player.Play(10 * Minute);
        Tell(player);
        // A wait lasts from the last second in which a tap did something or some room's next price
        // could be paid, so saving up for something dearer does not count.
        Assert.InRange(player.LongestWait, 0, 20);
    }

    [Fact]
    public void The_first_three_episodes_take_about_an_hour()
    {
        using var player = new SensiblePlayer();
        // Four sittings make about a day: three rests of 4.5 hours, one of 10 and 32 minutes of
        // play. So 5 days allow 20 sittings after the first.
        player.Live(episodes: 3, days: 5);
        Tell(player);
        Assert.Empty(player.Tower.Reports.Exceptions);
        // Live looks at the count only between sittings, so this also fails when a fourth episode
        // is left in the same sitting as the third.
        Assert.True(player.Episodes.Count == 3, player.Situation);
        Assert.InRange(player.Episodes[0].Played, 4 * Minute, 12 * Minute);
        // Passed includes the rests, Played does not. The first sitting lasts 25 minutes, so a
        // lower bound of 0.1 days, or 2.4 hours, demands at least one rest before the second
        // episode is left.
        Assert.InRange(player.Episodes[1].Passed, 0.1 * Day, 1.1 * Day);
        Assert.InRange(player.Episodes[2].Passed, 0.6 * Day, 1.8 * Day);
        Assert.InRange(player.Episodes[2].BestRoom.Share, 0, 0.6);
    }

    /// <summary>The short form of the climb below: seconds.</summary>
    [Fact]
    public void One_player_climbs_the_whole_tower_and_no_room_outshines_its_episode()
    {
        using var player = new SensiblePlayer();
        player.Live(episodes: 7, days: 25);
        Tell(player);
        var fault = FindFault(player);
        Assert.True(fault is null, fault);
    }

    [Theory]
    [InlineData(2, Habits.Squanders)]
    [InlineData(3, Habits.ClaimsLate)]
    [InlineData(4, Habits.Squanders | Habits.ClaimsLate)]
    public void No_habit_bars_the_way_through_the_first_three_episodes(int luck, Habits habits)
    {
        using var player = new SensiblePlayer(luck, habits);
        player.Live(episodes: 3, days: 3);
        Assert.True(player.Episodes.Count >= 3, player.Situation);
    }

    /// <summary>Weeks of play each, some minutes in all: run it after a change of the later episodes or of the store.</summary>
    [Fact(Explicit = true)]
    public void The_whole_tower_can_be_climbed_without_paying_whatever_the_luck_and_the_habits()
    {
        var players = from luck in Enumerable.Range(1, 15)
                      from habits in new[] { Habits.None, Habits.Squanders, Habits.ClaimsLate, Habits.Squanders | Habits.ClaimsLate }
                      select (luck, habits);
        var climbs = players.AsParallel().AsOrdered().Select(static climber => Climb(climber.luck, climber.habits)).ToList();
        foreach (var (diary, _) in climbs)
            output.WriteLine(diary);
        var faults = climbs.Where(static climb => climb.Fault is not null).Select(static climb => $"{climb.Diary}\n    {climb.Fault}").ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static (string Diary, string? Fault) Climb(int luck, Habits habits)
    {
        using var player = new SensiblePlayer(luck, habits);
        player.Live(episodes: 7, days: 45);
        var diary = $"{habits} with luck {luck} left the episodes on days {string.Join(' ', player.Episodes.Select(static episode => $"{episode.Passed / Day:0.0}"))}.";
        var fault = FindFault(player);
        // Without a fault there are at least seven episodes, as FindFault reports fewer as one, so
        // the last can be read here.
        if (fault is null && habits == Habits.None && player.Episodes[^1].Passed is < 10 * Day or > 18 * Day)
            fault = "Whoever plays well should be through after 10 to 18 days.";
        return (diary, fault);
    }

    /// <summary>
    /// Where one room earns nearly all, the others are not worth a look. In the two short first episodes the last room may well do so in
    /// the end, but none all the time.
    /// </summary>
    private static string? FindFault(SensiblePlayer player)
    {
        if (player.Episodes.Count < 7)
            return player.Situation;
        // Joins two rules: from the third episode on, the best room's share in the end may be at
        // most 0.7, and in every episode the main room's average at most 0.75. So 0.72 in the end
        // is a fault in the third episode but not in the second.
        var bad = player.Episodes.Skip(2).Select(static episode => (episode.Id, Room: episode.BestRoom)).Where(static found => found.Room.Share > 0.7)
            .Concat(player.Episodes.Select(static episode => (episode.Id, Room: episode.MainRoom)).Where(static found => found.Room.Share > 0.75))
            .Select(static found => $"{found.Room.Id} earns {found.Room.Share:P0} of the income of {found.Id}: its balance is too good, or that of the others too poor.").ToList();
        return bad.Count == 0 ? null : string.Join('\n', bad);
    }

    private void Tell(SensiblePlayer player)
    {
        foreach (var line in player.Diary)
            output.WriteLine(line);
        foreach (var (id, played, passed, best, main) in player.Episodes)
            output.WriteLine($"{id} was left after {played / Minute:0} minutes of play, on day {passed / Day:0.0}; "
                + $"{best.Id} earned {best.Share:P0} in the end, {main.Id} {main.Share:P0} on average.");
        output.WriteLine($"The longest wait: {player.LongestWait} s.");
    }
}

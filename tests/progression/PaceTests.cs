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
        Assert.InRange(player.LongestWait, 0, 20);
    }

    [Fact]
    public void The_first_three_episodes_take_about_an_hour()
    {
        using var player = new SensiblePlayer();
        player.Live(episodes: 3, days: 5);
        Tell(player);
        Assert.Empty(player.Tower.Reports.Exceptions);
        Assert.Equal(3, player.Episodes.Count);
        Assert.InRange(player.Episodes[0].Played, 4 * Minute, 12 * Minute);
        Assert.InRange(player.Episodes[1].Passed, 0.1 * Day, 1.1 * Day);
        Assert.InRange(player.Episodes[2].Passed, 0.6 * Day, 1.8 * Day);
        Assert.InRange(player.Episodes[2].BestRoom, 0, 0.6);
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

    /// <summary>Hours of play each: run it after a change of the later episodes or of the store.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Players), DisableDiscoveryEnumeration = true)]
    public void The_whole_tower_can_be_climbed_without_paying(int luck, Habits habits)
    {
        using var player = new SensiblePlayer(luck, habits);
        player.Live(episodes: 7, days: 45);
        output.WriteLine($"{habits} with luck {luck} left the episodes on days {string.Join(' ', player.Episodes.Select(static episode => $"{episode.Passed / Day:0.0}"))}.");
        Assert.True(player.Episodes.Count == 7, player.Situation);
        Assert.All(player.Episodes.Skip(2), static episode => Assert.InRange(episode.BestRoom, 0, 0.7));
        if (habits == Habits.None)
            Assert.InRange(player.Episodes[^1].Passed, 10 * Day, 18 * Day);
    }

    public static MatrixTheoryData<int, Habits> Players() =>
        new(Enumerable.Range(1, 15), [Habits.None, Habits.Squanders, Habits.ClaimsLate, Habits.Squanders | Habits.ClaimsLate]);

    private void Tell(SensiblePlayer player)
    {
        foreach (var line in player.Diary)
            output.WriteLine(line);
        foreach (var (played, passed, _) in player.Episodes)
            output.WriteLine($"An episode done after {played / Minute:0} minutes of play, on day {passed / Day:0.0}.");
        output.WriteLine($"The longest wait: {player.LongestWait} s.");
    }
}

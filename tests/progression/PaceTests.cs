namespace Tests.Progression;

/// <summary>Whether the real game's numbers keep a player busy and moving.</summary>
public class PaceTests(ITestOutputHelper output)
{
    private const double Minute = 60;
    private const double Hour = 3600;
    private const double Day = 24 * Hour;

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

    /// <summary>A first sitting of 25 minutes, then four of 8 minutes a day.</summary>
    [Fact]
    public void The_first_three_episodes_take_as_long_as_planned()
    {
        using var player = new SensiblePlayer();
        player.Play(25 * Minute);
        for (var sittings = 1; player.Episodes.Count < 3 && sittings < 20; sittings++)
        {
            player.Rest(sittings % 4 == 0 ? 10 * Hour : 4.5 * Hour);
            player.Play(8 * Minute);
        }
        Tell(player);
        Assert.Empty(player.Tower.Reports.Exceptions);
        Assert.Equal(3, player.Episodes.Count);
        Assert.InRange(player.Episodes[0].Played, 4 * Minute, 12 * Minute);
        Assert.InRange(player.Episodes[1].Passed, 0.1 * Day, 1.1 * Day);
        Assert.InRange(player.Episodes[2].Passed, 0.6 * Day, 1.8 * Day);
    }

    private void Tell(SensiblePlayer player)
    {
        foreach (var line in player.Diary)
            output.WriteLine(line);
        foreach (var (played, passed) in player.Episodes)
            output.WriteLine($"An episode done after {played / Minute:0} minutes of play, on day {passed / Day:0.0}.");
        output.WriteLine($"The longest wait: {player.LongestWait} s.");
    }
}

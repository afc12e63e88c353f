using Headless;

namespace Tests.Headless;

/// <summary>Short forms of the trials in .ci/endurance.</summary>
public sealed class EnduranceTests
{
    [Fact]
    public void Random_play_meets_no_error_and_no_dead_end_and_loses_no_coin()
    {
        using var player = new Player(start: Player.StartWithConsents);
        var random = new RandomPlayer(player, seed: 1) { IsLucky = true };
        AssertNone(EnduranceRun.Run(player, random, seconds: 420, TextWriter.Null, weighsMemory: false));
    }

    [Fact]
    public void A_killed_process_leaves_a_state_of_its_last_half_second()
    {
        var folder = Directory.CreateTempSubdirectory("valkorim-killed-");
        try
        {
            AssertNone(new KillTrial(folder.FullName, seed: 1, TextWriter.Null) { MostFrames = 1000 }.Run(kills: 3));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static void AssertNone(List<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults));
}

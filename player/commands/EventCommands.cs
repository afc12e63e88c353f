namespace Headless;

/// <summary>What can be typed to get to where live events are.</summary>
internal sealed class EventCommands : ICommandSet
{
    public string Help =>
        """
        episode N                 moves up to that episode, through every load and the download
        dismiss                   ends the flows that greet the player, and closes their panels
        reach                     the goals that count now can be claimed
        finish                    claims all goals of the episode: its Tenant falls due
        ascend                    the same, and he is beaten: the episode ends
        busy                      all cards join, and all rooms but the last work by themselves
        near WHAT [TIME]          sleeps until so long before something ends, or 4 seconds: near event 100, near daily, near offer
        day                       a day of sleep, awake whenever something falls due
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "episode": player.GoToEpisode((int)Commands.NumberIn(rest)); return true;
            case "dismiss": player.WaitForLoad(); player.SkipGreetings(); return true;
            case "reach": player.ReachGoals(); return true;
            case "finish" or "ascend":
                if (!player.ReachTenant())
                    output.WriteLine("All goals are claimed, but no Tenant lives on the last floor.");
                else if (command == "ascend")
                    player.EndEpisode();
                return true;
            case "busy": player.WaitForLoad(); player.Host.Run(() => { BusyTower.TakeAllCards(); BusyTower.RunAllRooms(butTheLast: true); }); return true;
            case "near": SleepUntilNear(player, rest.Split(' ')); return true;
            case "day": player.SleepThroughDay(); return true;
            default: return false;
        }
    }

    private static void SleepUntilNear(Player player, string[] words) =>
        player.SleepUntil(player.EndOf(words[0]), TimeSpan.FromSeconds(words.Length > 1 ? Commands.SecondsIn(words[1]) : 4));
}

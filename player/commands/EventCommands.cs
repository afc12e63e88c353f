namespace Headless;

/// <summary>What can be typed to get to where live events are.</summary>
internal sealed class EventCommands : ICommandSet
{
    public string Help =>
        """
        episode N                 moves up to that episode, through every load and the download
        dismiss                   ends the flows that greet the player, and closes their panels
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "episode": player.GoToEpisode((int)Commands.NumberIn(rest)); return true;
            case "dismiss": player.WaitForLoad(); player.SkipGreetings(); return true;
            default: return false;
        }
    }
}

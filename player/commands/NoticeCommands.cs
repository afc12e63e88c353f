using System.Globalization;
using Services;

namespace Headless;

/// <summary>What can be typed to see the notifications, and to look away from the game.</summary>
internal sealed class NoticeCommands : ICommandSet
{
    public string Help =>
        """
        notices                   the notifications that are scheduled, and those that were shown
        focus on|off              whether the window is in front; behind another one the game runs on
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "notices": List(player.Host, output); return true;
            case "focus": player.Host.SetFocus(rest != "off"); return true;
            default: return false;
        }
    }

    private static void List(GameHost host, TextWriter output)
    {
        var notices = host.Part<WindowNotifications>();
        foreach (var notice in notices.Shown)
            Tell(notice, "shown {0} ago");
        foreach (var notice in notices.Scheduled)
            Tell(notice, "in {0}");
        output.WriteLine($"{notices.Scheduled.Count} scheduled, {notices.Shown.Count} shown");

        void Tell(Notice notice, string when)
        {
            var time = TimeSpan.FromSeconds(Math.Round(Math.Abs((notice.At - host.Clock.UtcNow).TotalSeconds)));
            output.WriteLine($"{string.Format(CultureInfo.InvariantCulture, when, time)}: {notice.Title} {notice.Text}");
        }
    }
}

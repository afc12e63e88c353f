using System.Globalization;
using Plovent.Zubrak;
using Services;
using Vessick.Networking;

namespace Headless;

/// <summary>What can be typed to read what the game recorded and why it crashed, and to disturb the collector of its events.</summary>
internal sealed class AnalyticsCommands : ICommandSet
{
    public string Help =>
        """
        events [NAME]             the recorded events, or those of one name or collector, and how many still wait
        crashes                   the reports of errors and crashes
        analytics on|off|delete   changes the answer to "May we peek?", or deletes what was collected
        collector STATUS|rubbish|late TIME|ok      how the collector of events answers from now on
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "events": player.Host.Run(() => ListEvents(rest, output)); return true;
            case "crashes": player.Host.Run(() => ListCrashes(output)); return true;
            case "analytics": player.Host.Run(() => ChangeAnswer(rest)); return true;
            case "collector": Disturb(player.Host.Part<LocalCollector>(), rest); return true;
            default: return false;
        }
    }

    private static void ListEvents(string name, TextWriter output)
    {
        var events = AnalyticsRecording.Current.Read().FindAll(line => name.Length == 0 || line.Event == name || line.Collector == name);
        events.ForEach(output.WriteLine);
        output.WriteLine($"{events.Count} recorded, {GameHost.Current.Scenes.Find<ZubrakDispatcher>()?.GetPendingEvents().Count ?? 0} waiting");
    }

    private static void ListCrashes(TextWriter output)
    {
        var reports = GameHost.Current.Part<LocalCrashReports>().Read();
        foreach (var report in reports)
        {
            output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{report.Time:yyyy-MM-dd HH:mm:ss} {(report.Unhandled ? "Crash" : "Error")}: {report.Message}"));
            foreach (var (section, values) in report.Metadata)
                output.WriteLine($"  {section}: {string.Join(", ", values.Select(static entry => $"{entry.Key} = {entry.Value}"))}");
            output.WriteLine($"  Flags: {string.Join(", ", report.FeatureFlags)}");
            output.WriteLine($"  Breadcrumbs: {string.Join(" > ", report.Breadcrumbs.Select(static crumb => crumb.Message))}");
            foreach (var line in report.Stack.Take(8))
                output.WriteLine($"    {line}");
        }
        output.WriteLine($"{reports.Count} filed");
    }

    private void ChangeAnswer(string answer)
    {
        if (answer is not ("on" or "off" or "delete"))
            throw new PlayerException(Help);
        Preferences.SetInt(AnalyticsConsent.Key, answer == "on" ? 1 : 0);
        NetworkInitializer.AnalyticsClient?.UpdateAnalyticsCollection(answer == "on", requestDataDeletion: answer == "delete");
    }

    private void Disturb(LocalCollector collector, string how)
    {
        collector.Behave();
        switch (how.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["ok"]: break;
            case ["rubbish"]: collector.TalksRubbish = true; break;
            case ["late", var time]: collector.Delay = Commands.SecondsIn(time); break;
            case [var status] when Commands.NumberIn(status) is >= 100 and <= 599 and var number: collector.Status = (int)number; break;
            default: throw new PlayerException(Help);
        }
    }
}

/*
 * Adds developer panel rows that switch the status, the content and the delay of
 * LocalCollector.Current's answers, each with a label that reads the present state.
 */
using Services;

namespace Vessick.DependencyInjection;

/// <summary>The rows of the developer's panel that have the collector of events misbehave.</summary>
internal static class CollectorRows
{
    private const double LateSeconds = 15;

    public static void AddTo(DeveloperPanel panel)
    {
        var collector = LocalCollector.Current;
        // Steps through 200, 500, 401, 400 and back to 200, which is also where any other status
        // leads.
        panel.AddRow(() => $"Collector answers {collector.Status}", () => collector.Status = collector.Status switch { 200 => 500, 500 => 401, 401 => 400, _ => 200 });
        panel.AddRow(() => collector.TalksRubbish ? "Collector talks rubbish" : "Collector talks sense", () => collector.TalksRubbish = !collector.TalksRubbish);
        panel.AddRow(() => collector.Delay > 0 ? "Collector is too late" : "Collector is in time", () => collector.Delay = collector.Delay > 0 ? 0 : LateSeconds);
    }
}

using System.Globalization;
using Marrowby.Systems;
using Plovent.Framework;

namespace Headless;

/// <summary>
/// Starts the game under a wrong date, and again when it has been put right. That must pay no time for which nobody was away, and after
/// it a closed night must pay all of itself. A live event outlasts a date in the past.
/// </summary>
public sealed class DateTrial(Player player, TextWriter output)
{
    private static readonly TimeSpan Night = TimeSpan.FromHours(9);
    private static readonly TimeSpan Moment = TimeSpan.FromMinutes(2);

    private static readonly TimeSpan[] Errors = [-TimeSpan.FromDays(4000), -TimeSpan.FromHours(200), TimeSpan.FromHours(200), TimeSpan.FromDays(365)];

    /// <summary>Tells how it goes, and returns what went wrong.</summary>
    public List<string> Run()
    {
        var faults = new List<string>();
        player.WaitForLoad();
        foreach (var error in Errors)
        {
            var events = RunningEvents();
            StartAgain(error, TimeSpan.Zero);
            if (error < TimeSpan.Zero)
                Check(error, "the start in the past", Moment);
            StartAgain(-error, TimeSpan.Zero);
            Check(error, "the start at the right date", Moment);
            if (error < TimeSpan.Zero && RunningEvents() is var left && left != events)
                faults.Add($"{error.TotalHours} hours: of the events {events} only {left} runs on.");
            StartAgain(TimeSpan.Zero, Night);
            Check(error, "a closed night", Night + Moment, Night);
        }
        output.WriteLine($"{Errors.Length} wrong dates, {faults.Count} faults");
        return faults;

        void Check(TimeSpan error, string what, TimeSpan most, TimeSpan least = default)
        {
            var away = TimeSpan.FromMilliseconds(player.Host.Run(() => player.Get<IOfflineActivityService>().GetTimeOffline()));
            if (away < least || away > most)
                faults.Add(string.Create(CultureInfo.InvariantCulture, $"{error.TotalHours} hours: {what} counts as {away.TotalHours:0.0} hours away."));
        }
    }

    private void StartAgain(TimeSpan error, TimeSpan away)
    {
        player.Wait(5);
        player.Restart(away, meanwhile: () => player.MoveDate(error));
        player.WaitForLoad();
    }

    private string RunningEvents() => player.Host.Run(() => string.Join(", ", player.Container!.ResolveAll<IEventSettings>()
        .Where(static settings => settings.isActive).Select(static settings => settings.instanceId)));
}

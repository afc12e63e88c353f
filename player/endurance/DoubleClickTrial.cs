using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Marrowby.UI;
using Plovent.Framework;

namespace Headless;

/// <summary>
/// Double-clicks every button on every screen of the tours. Each has two players who have done the same until then: one clicks once, the
/// other twice. In the end both must own the same and look at the same panels.
/// </summary>
public sealed partial class DoubleClickTrial(TextWriter output)
{
    /// <summary>So long after the first click both are compared.</summary>
    private const double Seconds = 3;

    /// <summary>What rooms earn depends on how the time was cut into frames.</summary>
    private const double Earnings = 0.05;

    /// <summary>The beginnings of the ids of what one presses in quick succession on purpose: each click buys another unit, or collects.</summary>
    private static readonly string[] Repeated = ["GeneratorBuyButton", "GeneratorCollectButton"];

    private static readonly double[] Paces = [0.08, 0.2, 0.33, 0.45];

    /// <summary>Without a limit, players take every thread that the system adds for their games' work in the background, and wait for it in vain.</summary>
    internal static readonly ParallelOptions OnePerCore = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };

    /// <summary>Tells how it goes, and returns what a second click alone has done. Given a number, it tries only one button in so many.</summary>
    public List<string> Run(IReadOnlyList<string> tours, int every = 1)
    {
        var buttons = tours.AsParallel().AsOrdered().SelectMany(FindButtons).DistinctBy(static button => (button.Place, KindOf(button.Id)))
            .Where((_, index) => index % every == 0).ToList();
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(buttons.Index(), OnePerCore, entry =>
        {
            var (number, button) = entry;
            var pace = Paces[number % Paces.Length];
            var (once, twice) = (Click(button, 1, pace), Click(button, 2, pace));
            foreach (var difference in twice.DifferencesFrom(once))
                faults.Add(string.Create(CultureInfo.InvariantCulture, $"{button.Tour} {button.Sight}, {button.Id} in {button.Place}, {pace} s apart: {difference}"));
        });
        output.WriteLine($"{buttons.Count} buttons were double-clicked.");
        return [.. faults.Order(StringComparer.Ordinal)];
    }

    private static List<Target> FindButtons(string tour)
    {
        var (found, stop) = (new List<Target>(), 0);
        Tour.Named(tour).Take("en", (player, sight) =>
        {
            found.AddRange(player.Look().Things
                .Where(static thing => thing is { IsControl: true, Hindrance: null } && !Array.Exists(Repeated, thing.Id.StartsWith))
                .Select(thing => new Target(tour, stop, sight, thing.Place, thing.Id, thing.At)));
            stop++;
        });
        return found;
    }

    private static Outcome Click(Target button, int times, double pace)
    {
        Outcome? outcome = null;
        var stop = 0;
        try
        {
            Tour.Named(button.Tour).Take("en", (player, _) =>
            {
                if (stop++ < button.Stop)
                    return;
                player.AwaitAttention(button.At);
                var end = player.Host.Clock.RealSeconds + Seconds;
                player.Click(button.At, times, pace);
                player.Wait(end - player.Host.Clock.RealSeconds);
                outcome = Outcome.Of(player);
                throw new OperationCanceledException();
            });
        }
        catch (OperationCanceledException)
        {
            // The rest of the tour is of no interest.
        }
        return outcome!;
    }

    /// <summary>The same button of another room, card or crate is none of its own.</summary>
    private static string KindOf(string id) => Entity().Replace(id, "");

    [GeneratedRegex("_(mg|shrd|ev)[a-z]*_.*$|[0-9]+$")]
    private static partial Regex Entity();

    private sealed record Target(string Tour, int Stop, string Sight, string Place, string Id, Vector2 At);

    private sealed record Outcome(Dictionary<string, double> Owned, HashSet<string> Panels)
    {
        public static Outcome Of(Player player) => player.Host.Run(() => new Outcome(
            player.Container?.ResolveAll<ICurrency>(static _ => true).ToDictionary(static currency => currency.instanceId, static currency => currency.Get()) ?? [],
            player.Host.IsQuitting ? ["the desktop"] : PanelManager.Exists ? [.. PanelManager.Instance.activePanels.Select(static panel => panel.GetType().Name)] : []));

        public IEnumerable<string> DifferencesFrom(Outcome other)
        {
            foreach (var (id, amount) in Owned)
                if (other.Owned.GetValueOrDefault(id) is var before && Math.Abs(amount - before) > (id.EndsWith("_game", StringComparison.Ordinal) ? Earnings * before : 0))
                    yield return string.Create(CultureInfo.InvariantCulture, $"{id} is {amount}, not {before}");
            foreach (var panel in other.Panels.Except(Panels))
                yield return $"{panel} is closed";
            foreach (var panel in Panels.Except(other.Panels))
                yield return $"{panel} is open";
        }
    }
}

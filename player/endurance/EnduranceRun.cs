using System.Globalization;
using Engine.Desktop;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.Zubrak;
using Services;
using Vessick.Common;
using Vessick.ErrorReporting;

namespace Headless;

/// <summary>Hours of random play in one sitting, and some restarts under a wrong clock at the end. Finds errors, dead ends, stalls, lost coins and memory that grows.</summary>
public static class EnduranceRun
{
    private const double SecondsBetweenLooks = 1800;

    /// <summary>Whoever is given everything needs no longer for an episode.</summary>
    private const double MostLuckySeconds = 3 * 3600;

    /// <summary>What the second half may add to the first: later episodes have more rooms and cards, and the room for events that wait for the network grows by leaps.</summary>
    private const long MostGrowthOfObjects = 9_000_000;

    /// <summary>The same with their pictures.</summary>
    private const long MostGrowthInAll = 35_000_000;

    /// <summary>What an event that waits for the network may weigh; their number has a limit of its own.</summary>
    private const long BytesOfAnEvent = 10_000;

    /// <summary>Bytes of recorded events.</summary>
    private const long MostRecorded = 2 << 20;

    /// <summary>What happens to the server's clock before each restart.</summary>
    private static readonly TimeSpan[] ClockJumps = [TimeSpan.FromHours(-1), TimeSpan.FromDays(365), TimeSpan.FromDays(-365), TimeSpan.Zero];

    /// <summary>
    /// Tells how it goes, and returns what went wrong. Memory counts only when asked for: it is the whole process's,
    /// and tests share one.
    /// </summary>
    public static List<string> Run(Player player, RandomPlayer random, double seconds, TextWriter output, bool weighsMemory)
    {
        if (weighsMemory)
            NativeHeap.Tune();
        player.LowestKept = LogLevel.Error;
        var books = new Bookkeeper(() => random.LastMoves);
        var errors = new Dictionary<string, string>();
        var hasClockJumped = false;
        Watch();
        var stretches = (int)Math.Max(2, seconds / SecondsBetweenLooks);
        var memory = new List<(long Objects, long All)>();
        var faults = new List<string>();
        var (stage, enteredAt) = ("", 0.0);
        try
        {
            for (var stretch = 1; stretch <= stretches; stretch++)
            {
                random.Play(seconds * stretch / stretches - random.Played);
                var now = StageOf(player);
                // A visit to an event ends no episode.
                if (now != stage && player.Host.Run(() => player.Container?.CurrentContent()) is not (null or IEventContent))
                    (stage, enteredAt) = (now, random.Played);
                else if (random.IsLucky && stage != StandardContent.StageXXId && random.Played - enteredAt > MostLuckySeconds)
                    throw new PlayerException($"Stuck: {stage} does not end. On the screen:\n{player.Look()}");
                player.Host.TakePicture();
                var weight = weighsMemory ? Weigh(player) : default;
                faults.AddRange(Leftovers.Large(player.Host));
                var (waiting, recorded) = AnalyticsOf(player);
                memory.Add((weight.Objects - waiting * BytesOfAnEvent, weight.All));
                if (waiting > ZubrakDispatcher.MaxPendingEvents || recorded > MostRecorded)
                    throw new PlayerException($"{waiting} events wait, and the recording has {recorded} bytes.");
                output.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{random.Played / 3600:0.00} h {now}: {random.Moves} moves, {books.Bookings} bookings, {ComponentsOf(player)} components, {weight.Objects / 1e6:0.0} MB of objects, {weight.All / 1e6:0} MB in all")
                    + (recorded > 0 ? $", {waiting} events waiting, {recorded / 1000} kB recorded" : ""));
            }
            var (middle, last) = (memory[(stretches - 1) / 2], memory[^1]);
            var (objects, all) = (last.Objects - middle.Objects, last.All - middle.All);
            if (weighsMemory && (objects > MostGrowthOfObjects || all > MostGrowthInAll))
                faults.Add($"In the second half objects grew by {objects / 1_000_000} MB, and the whole process by {all / 1_000_000} MB.");

            hasClockJumped = true;
            for (var restart = 0; restart < 1 + seconds / 3600; restart++)
            {
                player.Host.Part<LocalBackend>().JumpClock(ClockJumps[restart % ClockJumps.Length]);
                player.Restart(TimeSpan.FromMinutes(restart * restart));
                Watch();
                random.Play(60);
                faults.AddRange(player.Host.Run(() => FindStalls(player)));
            }
        }
        catch (PlayerException stuck)
        {
            faults.Add(stuck.Message);
        }
        output.WriteLine($"Was in: {Listed(random.Places)}\nBooked for: {Listed(books.Sources)}");
        return [.. faults.Distinct(), .. books.Faults.Distinct(), .. errors.Select(static error => $"{error.Key}\n   first after {error.Value}")];

        void Watch()
        {
            books.Follow(player);
            var line = player.Host.Part<LocalBackend>().Line;
            player.Host.Logged += entry =>
            {
                if (entry.Level < LogLevel.Error || IsDue(entry.Message, line.HasNetwork, hasClockJumped))
                    return;
                lock (errors)
                    errors.TryAdd(entry.Exception?.ToString() ?? entry.Message, random.LastMoves);
            };
        }
    }

    /// <summary>What the game is right to report: a kill in an advert, a sign-in without a network, a place on a leaderboard of another year.</summary>
    internal static bool IsDue(string error, bool hasNetwork, bool hasClockJumped) =>
        error == CrashReportConfigManager.AdCrashMessage
        || (!hasNetwork && error.Contains("Authentication was unsuccessful", StringComparison.Ordinal))
        || (hasClockJumped && error.StartsWith("Expected a leaderboard reward tier", StringComparison.Ordinal));

    private static List<string> FindStalls(Player player)
    {
        if (player.Container?.Resolve<ITimerService>() is not { } timers)
            return [];
        return [.. timers.timerListeners.Where(listener => listener switch
        {
            ITimedBoost boost => boost.timeRemaining > Math.Max(boost.timedBoostData.duration, boost.timedBoostData.maxDuration),
            ITimedReward crate => crate.durationRemaining > Math.Max(crate.timedRewardData.duration, crate.timedRewardData.initialDuration),
            IGeneratorState or SerializationService => listener.timerSubscription!.startTimestamp > timers.gameTimestamp,
            _ => false,
        }).Select(static listener => $"{listener.GetType().Name} waits longer than its own duration.")];
    }

    /// <summary>What is really held: a window draws on, and hands free memory back every minute.</summary>
    private static (long Objects, long All) Weigh(Player player)
    {
        // The renderer remembers the picture before the last, which here is half an hour old.
        player.Step();
        player.Host.TakePicture();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        NativeHeap.GiveBack();
        return (objects, Environment.WorkingSet);
    }

    private static (int Waiting, long Recorded) AnalyticsOf(Player player) => (
        player.Host.Run(() => player.Host.Scenes.Find<ZubrakDispatcher>()?.GetPendingEvents().Count ?? 0),
        new DirectoryInfo(player.Folder).EnumerateFiles("recorded*.jsonl", SearchOption.AllDirectories).Sum(static file => file.Length));

    private static string Listed(SortedDictionary<string, int> counts) => string.Join(", ", counts.Select(static count => $"{count.Key} {count.Value}"));

    private static string StageOf(Player player) => player.Host.Run(() => player.Container?.CurrentContent()?.currentStageId) ?? "loading";

    private static int ComponentsOf(Player player) => player.Host.Run(() => player.Host.Scenes.FindAll<Component>().Count);
}

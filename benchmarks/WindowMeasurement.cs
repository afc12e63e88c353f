using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Vessick.DependencyInjection;

namespace Benchmarks;

/// <summary>
/// What frames cost in a real window: "window sample" shows the engine's sample scene, "window game" the game, "window guild" the game
/// with a collection of 60 cards that scrolls. Tells how long a frame takes, how many pictures were really drawn, and what the program needs of processor and memory.
/// </summary>
internal static class WindowMeasurement
{
    /// <summary>Until then code is compiled and pictures are loaded.</summary>
    private const int WarmUp = 5;

    public static int Run(string what, double seconds)
    {
        var folder = Directory.CreateTempSubdirectory("window").FullName;
        GameHost? host = null;
        var frames = new List<double>(100_000);
        var start = 0L;
        DesktopProgram.Run("Measurement", folder, "ui/logo", Color.Black, running =>
        {
            host = running;
            if (what is "game" or "guild")
            {
                Preferences.SetInt("ApplicationData/PrivacyPolicyAccepted", 1);
                Preferences.SetInt("ApplicationData/AmbrelAnalyticsSupport", 0);
                ValkorimGame.Start(running);
            }
            else
            {
                SampleScene.Start(running);
            }
            running.During(FrameStage.FinishedWork, () => start = Stopwatch.GetTimestamp());
            Component().StartRoutine(Measure());
        });
        Directory.Delete(folder, recursive: true);
        return 0;

        Component Component() => host!.Scenes.Kept.Add("measurement").Add<Owner>();

        System.Collections.IEnumerator Measure()
        {
            yield return Wait.RealSeconds(WarmUp);
            if (what == "guild")
            {
                var guild = new Guild();
                yield return guild.Fill(Component());
                var asked = Stopwatch.GetTimestamp();
                guild.Open();
                yield return Wait.EndOfFrame;
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"open and drawn after {Stopwatch.GetElapsedTime(asked).TotalMilliseconds:0.0} ms"));
                Component().StartRoutine(guild.Scroll());
                yield return Wait.RealSeconds(1);
            }
            // The last stage of a frame.
            host!.During(FrameStage.Saving, () => frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds));
            GC.Collect();
            var process = Process.GetCurrentProcess();
            var (cpu, pictures, allocated) = (ProcessorSeconds(process), host.Part<Renderer>().PicturesDrawn, GC.GetAllocatedBytesForCurrentThread());
            yield return Wait.RealSeconds((float)seconds);
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
            frames.Sort();
            process.Refresh();
            var (main, all) = (ProcessorSeconds(process).Main - cpu.Main, ProcessorSeconds(process).All - cpu.All);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
                {frames.Count / seconds:0.0} frames and {(host.Part<Renderer>().PicturesDrawn - pictures) / seconds:0.0} pictures a second
                a frame takes {frames.Average():0.00} ms, half of them less than {frames[frames.Count / 2]:0.00}, one in a hundred more than {frames[frames.Count * 99 / 100]:0.00}
                processor: {main * 1000 / frames.Count:0.00} ms a frame, {all * 1000 / frames.Count:0.00} with all threads, {all / seconds:P0} of a core; memory {process.WorkingSet64 / 1e6:0} MB, managed {GC.GetTotalMemory(false) / 1e6:0} MB
                allocated {allocated / (double)frames.Count:0} bytes a frame
                """));
            host.Quit();
        }
    }

    /// <summary>What the main thread and all threads have really run; the usual count is far too high on a machine that others share.</summary>
    private static (double Main, double All) ProcessorSeconds(Process process)
    {
        if (!File.Exists("/proc/self/schedstat"))
            return (process.TotalProcessorTime.TotalSeconds, process.TotalProcessorTime.TotalSeconds);
        return (Read("/proc/self/schedstat"), Directory.EnumerateDirectories("/proc/self/task").Sum(thread => Read($"{thread}/schedstat")));

        static double Read(string file) => long.Parse(File.ReadAllText(file).Split(' ')[0], CultureInfo.InvariantCulture) / 1e9;
    }

    private sealed class Owner : Component;
}

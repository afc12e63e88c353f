using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Vessick.DependencyInjection;

namespace Benchmarks;

/// <summary>
/// What frames cost in a real window: "window sample" shows the engine's sample scene, "window game" the game. Tells how long a
/// frame takes, how many pictures were really drawn, and what the program needs of processor and memory.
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
            if (what == "game")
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
            // The last stage of a frame.
            host!.During(FrameStage.Saving, () => frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds));
            GC.Collect();
            var process = Process.GetCurrentProcess();
            var (cpu, pictures, allocated) = (process.TotalProcessorTime, host.Part<Renderer>().PicturesDrawn, GC.GetAllocatedBytesForCurrentThread());
            yield return Wait.RealSeconds((float)seconds);
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
            frames.Sort();
            process.Refresh();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
                {frames.Count / seconds:0.0} frames and {(host.Part<Renderer>().PicturesDrawn - pictures) / seconds:0.0} pictures a second
                a frame takes {frames.Average():0.00} ms, half of them less than {frames[frames.Count / 2]:0.00}, one in a hundred more than {frames[frames.Count * 99 / 100]:0.00}
                processor {(process.TotalProcessorTime - cpu).TotalSeconds / seconds:P0}, memory {process.WorkingSet64 / 1e6:0} MB, managed {GC.GetTotalMemory(false) / 1e6:0} MB
                allocated {allocated / (double)frames.Count:0} bytes a frame
                """));
            host.Quit();
        }
    }

    private sealed class Owner : Component;
}

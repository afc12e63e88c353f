using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Benchmarks;

/// <summary>Seconds that were really run: on a machine that others share, far fewer than the clock shows.</summary>
internal static partial class ProcessorTime
{
    private const int ProgramClock = 2;
    private const int ThreadClock = 3;

    public static double OfProgram => OperatingSystem.IsLinux() ? Read(ProgramClock) : Environment.CpuUsage.TotalTime.TotalSeconds;

    /// <summary>Only Linux counts finely enough for a part of a frame; elsewhere this is the clock.</summary>
    public static double OfThread => OperatingSystem.IsLinux() ? Read(ThreadClock) : Stopwatch.GetElapsedTime(0).TotalSeconds;

    private static unsafe double Read(int clock)
    {
        var time = stackalloc long[2];
        if (GetTime(clock, time) != 0) throw new PlatformNotSupportedException("The processor's time cannot be read.");
        return time[0] + time[1] / 1e9;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static unsafe partial int GetTime(int clock, long* time);
}

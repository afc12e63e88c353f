using System.Runtime.CompilerServices;

namespace Tests;

internal static class Threads
{
    /// <summary>Some tests wait for work of other threads, and they run side by side: none may starve the others.</summary>
    [ModuleInitializer]
    internal static void AllowEnough() => ThreadPool.SetMinThreads(64, 64);
}

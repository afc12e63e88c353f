using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The memory of pictures and of the graphics driver, as far as the C library of Linux has to be told how to keep it.</summary>
public static unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapThreshold = -3;
    private const int MostArenas = -8;

    private static readonly delegate* unmanaged<int, int, int> SetOption = (delegate* unmanaged<int, int, int>)Find("mallopt");

    /// <summary>
    /// The library keeps large blocks for itself once some were freed, and pictures that are gone would still take memory. With a
    /// fixed limit it hands them back to the system.
    /// </summary>
    public static void Tune()
    {
        Set(MmapThreshold, 256 * 1024);
        // Every thread would get a heap of its own. The library heeds this only while it has made few of them: before threads are started.
        Set(MostArenas, 1);
    }

    /// <summary>
    /// Handing back what the graphics driver takes and frees in every frame would make a frame five times as slow, so free memory is
    /// kept while a host draws. Only then: the limit is the same for the heaps of the runtime's threads, which nothing else shrinks.
    /// </summary>
    public static void KeepWhileDrawing(GameHost host)
    {
        host.During(FrameStage.Layout, static () => Set(TrimThreshold, 64 * 1024 * 1024));
        host.During(FrameStage.Draw, static () => Set(TrimThreshold, 128 * 1024));
    }

    /// <summary>Hands back all that is free now.</summary>
    public static void GiveBack()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim is not null)
            trim(0);
    }

    private static void Set(int option, int value)
    {
        if (SetOption is not null)
            SetOption(option, value);
    }

    private static nint Find(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, function, out var found) ? found : 0;
}

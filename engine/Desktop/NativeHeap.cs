using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The memory of pictures and of the graphics driver, as far as the C library of Linux has to be told how to keep it.</summary>
public static unsafe class NativeHeap
{
    private const int TrimThreshold = -1;
    private const int MmapThreshold = -3;
    private const int MostArenas = -8;

    /// <summary>
    /// The library keeps large blocks for itself once some were freed, and pictures that are gone would still take memory. With a
    /// fixed limit it hands them back to the system. But then it also hands back what the graphics driver takes and frees in every
    /// frame, which makes a frame five times as slow, unless it is told to keep that much.
    /// </summary>
    public static void Tune()
    {
        var set = (delegate* unmanaged<int, int, int>)Find("mallopt");
        if (set is null)
            return;
        set(MmapThreshold, 256 * 1024);
        set(TrimThreshold, 64 * 1024 * 1024);
        // Every thread that once decoded a picture would get a heap of its own, whose free end is never handed back.
        // The library heeds this only while it has made fewer than nine: it must be said before the program starts threads.
        set(MostArenas, 1);
    }

    /// <summary>Hands back all that is free now.</summary>
    public static void GiveBack()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim is not null)
            trim(0);
    }

    private static nint Find(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, function, out var found) ? found : 0;
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>
/// Windows tells each window when the player logs off or shuts down, and ends the program as soon as that is answered. The message never
/// comes to the queue that the game reads: the game has to end within it.
/// </summary>
internal static unsafe partial class WindowsLogOff
{
    private const uint EndSession = 0x0016;

    public static void Watch(nint window, Action end) => _ = SetWindowSubclass(window, &Take, 0, GCHandle.ToIntPtr(GCHandle.Alloc(end)));

    /// <summary>Who only asked whether the session may end says 0.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Take(nint window, uint message, nint isEnding, nint reason, nuint id, nint end)
    {
        if (message == EndSession && isEnding != 0)
            ((Action)GCHandle.FromIntPtr(end).Target!)();
        return DefSubclassProc(window, message, isEnding, reason);
    }

    // Not every version of this library knows them by name.
    [LibraryImport("comctl32", EntryPoint = "#410")]
    private static partial int SetWindowSubclass(nint window, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nuint, nint, nint> take, nuint id, nint data);

    [LibraryImport("comctl32", EntryPoint = "#413")]
    private static partial nint DefSubclassProc(nint window, uint message, nint first, nint second);
}

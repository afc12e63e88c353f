using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// X11 reports each click twice: as the mouse's and as the pointer's. Many window managers look at the pointer's first and hand them on
/// late: a short click then came as two, and a click that only confirmed the focus as none. Only the pointer's count here, and all of them.
/// The wheel comes as clicks, too. Of those the library takes the mouse's and leaves out the pointer's.
/// </summary>
internal static unsafe class X11Clicks
{
    private const int GenericEvent = 35;
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int FirstOfWheel = 4;
    private const int LastOfWheel = 7;

    public static void CountOnce()
    {
        if (SDL_GetCurrentVideoDriver() != "x11")
            return;
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetX11EventHook(&IsWanted, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsWanted(nint data, nint received)
    {
        var reported = (Report*)received;
        return reported->Type != GenericEvent || reported->Kind is not (ButtonPress or ButtonRelease) || reported->Click is null
            || reported->Click->Device != reported->Click->Source || reported->Click->Button is >= FirstOfWheel and <= LastOfWheel;
    }

    /// <summary>What Xlib calls XGenericEventCookie.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Report
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public uint Cookie;
        public DeviceReport* Click;
    }

    /// <summary>The beginning of what Xlib calls XIDeviceEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct DeviceReport
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }
}

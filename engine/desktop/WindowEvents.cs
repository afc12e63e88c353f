using System.Diagnostics;
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Tells the host what the system reports: fingers, mouse, keys, and what happens to the window.</summary>
internal sealed unsafe class WindowEvents(GameHost host, GameWindow window)
{
    /// <summary>Within this time another signal insists.</summary>
    private const double InsistSeconds = 10;

    private readonly InputFeed _feed = host.Run(host.Part<InputSystem>).Feed;
    private readonly ScreenInfo _screen = host.Run(host.Part<ScreenInfo>);
    private bool _wantsToClose;
    private double _signalledAt = double.NegativeInfinity;

    /// <summary>The system, or whoever may give signals, ends the program.</summary>
    public bool MustEnd { get; private set; }

    /// <summary>Whether the system's order to end only passes on what the player wants: on a Mac it is how Command-Q arrives.</summary>
    private bool IsWish => host.AsksAtSignals || OperatingSystem.IsMacOS();

    /// <summary>Whether the player has closed the window since the last call.</summary>
    public bool TakeWishToClose()
    {
        var wanted = _wantsToClose;
        _wantsToClose = false;
        return wanted;
    }

    /// <summary>Takes in everything that came since the last call.</summary>
    public void Read()
    {
        SDL_Event received;
        while (SDL_PollEvent(&received))
            Take(received);
    }

    /// <summary>Sleeps until the window is restored or closed: a minimized game costs nothing. An alarm wakes it once.</summary>
    public void WaitWhilePaused()
    {
        SDL_Event received;
        var attention = host.Part<Attention>();
        while (host is { IsPaused: true, IsQuitting: false } && !MustEnd && !_wantsToClose)
        {
            var milliseconds = attention.UntilAlarm is { } time ? (int)Math.Clamp(Math.Ceiling(time.TotalMilliseconds), 1, int.MaxValue) : -1;
            if (SDL_WaitEventTimeout(&received, milliseconds))
                Take(received);
            else if (milliseconds < 0)
                return;
            attention.RingIfDue();
        }
    }

    /// <summary>Sleeps until a time of the stopwatch.</summary>
    public static void WaitUntil(long timestamp)
    {
        var left = timestamp - Stopwatch.GetTimestamp();
        if (left > 0)
            SDL_DelayNS((ulong)(left * (1_000_000_000.0 / Stopwatch.Frequency)));
    }

    private void Take(in SDL_Event received)
    {
        switch (received.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT when IsWish && host.Clock.RealSeconds > _signalledAt + InsistSeconds:
                (_wantsToClose, _signalledAt) = (true, host.Clock.RealSeconds);
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_TERMINATING:
                MustEnd = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                _wantsToClose = true;
                break;

            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                window.Shown(false);
                host.Minimize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                window.Shown(true);
                host.Restore();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                window.Shown(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                window.Shown(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                host.Run(window.Resized);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                host.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                host.SetFocus(true);
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                _feed.MoveMouse(AtPoint(received.motion.x, received.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                _feed.PressMouse(AtPoint(received.button.x, received.button.y), ButtonOf(received.button.button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                _feed.ReleaseMouse(AtPoint(received.button.x, received.button.y), ButtonOf(received.button.button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                _feed.Scroll(new Vector2(received.wheel.x, received.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                _feed.LeaveMouse();
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                _feed.TouchDown(FingerOf(received.tfinger), AtShare(received.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                _feed.TouchMove(FingerOf(received.tfinger), AtShare(received.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                _feed.TouchUp(FingerOf(received.tfinger), AtShare(received.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                _feed.TouchCancel(FingerOf(received.tfinger));
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(received.key.key) is var key and not Key.None:
                _feed.KeyDown(key, ModifiersOf(received.key.mod), received.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP when KeyOf(received.key.key) is var key and not Key.None:
                _feed.KeyUp(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                _feed.Text(received.text.GetText() ?? "");
                break;
        }
    }

    /// <summary>Window points grow downwards, the game's pixels upwards.</summary>
    private Vector2 AtPoint(float x, float y)
    {
        var density = window.PixelsPerPoint;
        return new Vector2(x * density, _screen.Size.Y - y * density);
    }

    private Vector2 AtShare(in SDL_TouchFingerEvent finger) => new Vector2(finger.x, 1 - finger.y) * _screen.Size;

    /// <summary>Finger ids of the system may be large: what is told apart is their lower part.</summary>
    private static int FingerOf(in SDL_TouchFingerEvent finger) => (int)((ulong)finger.fingerID & int.MaxValue);

    private static int ButtonOf(byte button) => button switch
    {
        SDL_BUTTON_RIGHT => PointerEvent.RightButton,
        SDL_BUTTON_MIDDLE => PointerEvent.MiddleButton,
        _ => PointerEvent.LeftButton,
    };

    private static KeyModifiers ModifiersOf(SDL_Keymod held) =>
        ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 ? KeyModifiers.Control : 0)
        | ((held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0);

    private static Key KeyOf(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Back,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        SDL_Keycode.SDLK_Z => Key.Z,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        _ => Key.None,
    };
}

/// <summary>Shares copied text with other programs.</summary>
internal sealed class SystemClipboard : IClipboard
{
    public string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}

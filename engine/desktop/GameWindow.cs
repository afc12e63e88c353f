using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The game's window: in the shape of its design, as large as the display comfortably shows, drawn by the graphics card where there is one.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly WindowSurface _surface;
    private readonly string _title;
    private readonly SKColorF _background;
    private GameHost? _host;
    private Renderer? _renderer;
    private ScreenInfo? _screen;
    private Sprite? _splash;
    private bool _isVisible = true;
    private bool _staysAwake;

    public GameWindow(string title, Color background, Vector2? designSize = null)
    {
        (_title, _background) = (title, new SKColorF(background.R, background.G, background.B));
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // The window's cross is a wish, the system's order to end is not.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        SDL_SetAppMetadata(title, null, null);
        Require(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        X11Clicks.CountOnce();
        var (width, height) = FittingSize(designSize ?? ScreenInfo.Upright);
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        GlSurface.ChooseFormat();
        _window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        _surface = _window is null ? null! : GlSurface.TryCreate(_window)!;
        if (_surface is null)
        {
            // Without any OpenGL the game still runs, only slower.
            if (_window is not null)
                SDL_DestroyWindow(_window);
            _window = SDL_CreateWindow(title, width, height, flags);
            Require(_window is not null);
            _surface = new MemorySurface(_window);
        }
        SDL_SetWindowMinimumSize(_window, 270, 400);
        SDL_StartTextInput(_window);
        _surface.Resize(PixelSize);
        // It would stay black until the logo has been read.
        _surface.Surface.Canvas.Clear(_background);
        _surface.Present();
    }

    /// <summary>How long one frame lasts: a sixtieth of a second, or the nearest that the display can show evenly. Four times that while the player is elsewhere.</summary>
    public double FrameSeconds => _surface.FrameSeconds * (_host is { HasFocus: false } && SDL_GetMouseFocus() != _window ? 4 : 1);

    internal float PixelsPerPoint => SDL_GetWindowPixelDensity(_window);

    private (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return (Math.Max(width, 1), Math.Max(height, 1));
        }
    }

    /// <summary>Has the host draw into this window, hear of its size and use the system's clipboard and sound.</summary>
    public void Attach(GameHost host)
    {
        _host = host;
        _screen = host.Part<ScreenInfo>();
        _renderer = host.Part<Renderer>();
        host.Part<InputSystem>().Clipboard = new SystemClipboard();
        host.Part<SoundSystem>().Device = new SoundDevice();
        host.Part<Attention>().Called += CallPlayer;
        host.During(FrameStage.EndOfFrame, KeepAwake);
        Resized();
        Shown(true);
        Log.Info($"Window: {PixelSize.Width} x {PixelSize.Height}, drawn by {_surface.Description}.");
    }

    /// <summary>Shows a picture in the middle of the window until the game has something to show itself.</summary>
    public void ShowSplash(Sprite logo)
    {
        _splash = logo;
        Shown(_isVisible);
        _host?.During(FrameStage.Layout, EndSplash);
    }

    /// <summary>Shows a picture in the title bar and wherever else the system lists its windows.</summary>
    public void SetIcon(Sprite icon)
    {
        const int size = 128;
        if (icon.Page is null)
            return;
        using var pixels = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        icon.Page.DrawOn(canvas, icon.Source, SKRect.Create(size, size));
        var surface = SDL_CreateSurfaceFrom(size, size, SDL_PIXELFORMAT_RGBA32, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    public void Dispose()
    {
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>A terminate signal closes the window like its button: the game saves, then ends.</summary>
    internal void CloseBySignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        var close = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&close);
    }

    /// <summary>Has something done before the system ends the program with the player's session, where only windows are told of that.</summary>
    internal void WhenLoggedOff(Action end)
    {
        if (OperatingSystem.IsWindows())
            WindowsLogOff.Watch(SDL_GetPointerProperty(SDL_GetWindowProperties(_window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0), end);
    }

    /// <summary>Brings the window before the player, also out of the task bar.</summary>
    internal void Raise()
    {
        SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
    }

    internal void Resized()
    {
        _surface.Resize(PixelSize);
        var (width, height) = PixelSize;
        SDL_Rect safe;
        var density = PixelsPerPoint;
        Rect? area = SDL_GetWindowSafeArea(_window, &safe) && safe is { w: > 0, h: > 0 }
            ? new Rect(safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density)
            : null;
        _screen?.Resize(new Vector2(width, height), area);
        _renderer?.Redraw();
        DrawSplash();
    }

    /// <summary>A window that nobody sees is not drawn.</summary>
    internal void Shown(bool visible)
    {
        _isVisible = visible;
        if (_renderer is null)
            return;
        _renderer.Target = visible && _splash is null ? _surface : null;
        if (!visible)
            return;
        _renderer.Redraw();
        DrawSplash();
    }

    /// <summary>A game that is left open beside the day's work keeps nobody's screen from locking.</summary>
    private void KeepAwake()
    {
        var staysAwake = _screen!.StaysAwake && _host!.HasFocus;
        if (staysAwake == _staysAwake)
            return;
        _staysAwake = staysAwake;
        _ = staysAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    private void CallPlayer()
    {
        var reason = _host!.Part<Attention>().Reason;
        SDL_SetWindowTitle(_window, reason is null ? _title : $"{reason} · {_title}");
        SDL_FlashWindow(_window, reason is null ? SDL_FlashOperation.SDL_FLASH_CANCEL : SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    private void EndSplash()
    {
        if (_splash is null || _host!.Part<DrawOrder>().Things.Count == 0)
            return;
        _splash = null;
        _host.NotDuring(FrameStage.Layout, EndSplash);
        Shown(_isVisible);
    }

    private void DrawSplash()
    {
        if (_splash is not { Page: not null } logo)
            return;
        var canvas = _surface.Surface.Canvas;
        var (width, height) = PixelSize;
        var scale = Math.Min(width * 0.83f / logo.Size.X, height * 0.5f / logo.Size.Y);
        var (left, top) = ((width - logo.Size.X * scale) / 2, (height - logo.Size.Y * scale) / 2);
        canvas.Clear(_background);
        logo.Page.DrawOn(canvas, logo.Source, SKRect.Create(left, top, logo.Size.X * scale, logo.Size.Y * scale));
        _surface.Present();
    }

    private static (int Width, int Height) FittingSize(Vector2 design)
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) || free.h <= 0)
            return ((int)design.X / 2, (int)design.Y / 2);
        // Some room for the frame and its title bar, which the system adds.
        var scale = Math.Min(1, Math.Min(free.h * 0.9f / design.Y, free.w * 0.95f / design.X));
        return ((int)(design.X * scale), (int)(design.Y * scale));
    }

    private static void Require(bool worked)
    {
        if (!worked)
            throw new InvalidOperationException($"The window cannot be opened: {SDL_GetError()}");
    }
}

/// <summary>What a window is drawn on.</summary>
internal abstract class WindowSurface : IDrawTarget, IDisposable
{
    public abstract string Description { get; }

    public virtual double FrameSeconds => 1.0 / 60;

    public bool HasSoftwareDriver { get; protected init; }

    public abstract bool KeepsPicture { get; }

    public abstract SKSurface Surface { get; }

    public SKSurface Begin() => Surface;

    public abstract void Present();

    public virtual void Forget() => SKGraphics.PurgeAllCaches();

    public abstract void Resize((int Width, int Height) pixels);

    public abstract void Dispose();
}

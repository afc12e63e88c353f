using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>A window's surface that the graphics card draws.</summary>
internal sealed unsafe class GlSurface : WindowSurface
{
    private const uint Rgba8 = 0x8058;
    private const uint RendererName = 0x1F01;

    /// <summary>Left alone, the graphics library keeps up to 256 MB of pictures that are gone, in case it needs one of their size.</summary>
    private const int UnusedMilliseconds = 250;

    /// <summary>A driver that draws with the processor holds a megabyte or two for each shader. The busiest frame needs about a dozen.</summary>
    private const int MostSoftwareShaders = 16;

    /// <summary>Letters are kept on pages of this size, a quarter of the usual; more pages are added when they are needed.</summary>
    private const int SoftwareLetterPageBytes = 1024 * 1024;

    /// <summary>So often that driver is made to let go of what it no longer needs.</summary>
    private const int TidyMilliseconds = 5000;

    /// <summary>More than the busiest frame has waiting at once.</summary>
    private const int PlacesInQueue = 12;

    /// <summary>A software driver begins an empty buffer for a new size, but not before it has shown the old one.</summary>
    private const int PicturesToSettle = 2;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRGlInterface _functions;
    private readonly GRContext _context;
    private GRBackendRenderTarget? _buffer;
    private SKSurface? _surface;
    private ulong _tidied;
    private bool? _keepsPicture;
    private int _unsettledPictures;

    private GlSurface(SDL_Window* window, SDL_GLContextState* gl, GRGlInterface functions, GRContext context)
    {
        _window = window;
        _gl = gl;
        _functions = functions;
        _context = context;
        HasSoftwareDriver = IsDriverSoftware();

        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var refresh = mode is null || mode->refresh_rate < 30 ? 60 : mode->refresh_rate;
        var interval = Math.Max(1, (int)Math.Round(refresh / 60));
        SDL_GL_SetSwapInterval(interval);
        FrameSeconds = interval / (double)refresh;
    }

    public override string Description => "OpenGL";

    public override double FrameSeconds { get; }

    public override bool KeepsPicture => _keepsPicture == true && _unsettledPictures == 0;

    /// <summary>Says what the window must offer; to be called before it is created.</summary>
    public static void ChooseFormat()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        // Nothing is cut by anything but rectangles and pictures.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
    }

    /// <summary>None where the system has no usable OpenGL.</summary>
    public static GlSurface? TryCreate(SDL_Window* window)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl is null)
            return null;
        // Asked for functions of EGL under X11, the system hands out pointers that end the program when called.
        var functions = GRGlInterface.CreateOpenGl(static name =>
            name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        var options = new GRContextOptions { AvoidStencilBuffers = true };
        if (functions is not null && IsDriverSoftware())
        {
            options.RuntimeProgramCacheSize = MostSoftwareShaders;
            options.GlyphCacheTextureMaximumBytes = SoftwareLetterPageBytes;
        }
        if (functions is not null && GRContext.CreateGl(functions, options) is { } context)
            return new GlSurface(window, gl, functions, context);
        functions?.Dispose();
        SDL_GL_DestroyContext(gl);
        return null;
    }

    public override SKSurface Surface => _surface!;

    public override void Present()
    {
        _context.Flush();
        _context.PurgeUnusedResources(UnusedMilliseconds);
        if (HasSoftwareDriver && SDL_GetTicks() - _tidied > TidyMilliseconds)
        {
            _tidied = SDL_GetTicks();
            EmptyDriversQueue();
            ReleaseCompiler();
        }
        if (KeepsPicture && HasNewSize())
        {
            // All that did not change would be black.
            _unsettledPictures = PicturesToSettle;
            return;
        }
        _unsettledPictures = Math.Max(0, _unsettledPictures - 1);
        SDL_GL_SwapWindow(_window);
    }

    public override void Forget()
    {
        _context.PurgeResources();
        base.Forget();
    }

    public override void Resize((int Width, int Height) pixels)
    {
        if (_buffer is { } old && old.Width == pixels.Width && old.Height == pixels.Height)
            return;
        _unsettledPictures = PicturesToSettle;
        _surface?.Dispose();
        _buffer?.Dispose();
        _buffer = new GRBackendRenderTarget(pixels.Width, pixels.Height, sampleCount: 0, stencilBits: 0, new GRGlFramebufferInfo(0, Rgba8));
        _surface = SKSurface.Create(_context, _buffer, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException("The window's surface cannot be drawn on.");
        _keepsPicture ??= HasSoftwareDriver && SDL_GetCurrentVideoDriver() == "x11" && PictureSurvivesShowing();
    }

    public override void Dispose()
    {
        _surface?.Dispose();
        _buffer?.Dispose();
        _context.Dispose();
        _functions.Dispose();
        SDL_GL_DestroyContext(_gl);
    }

    /// <summary>The driver heeds a new size at once, the game not before its next frame.</summary>
    private bool HasNewSize()
    {
        int width, height;
        SDL_PumpEvents();
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        return (width, height) != (_buffer!.Width, _buffer.Height);
    }

    /// <summary>A software driver mostly shows a copy of its one buffer. Copying a kept picture into that would be a quarter of all its work.</summary>
    private bool PictureSurvivesShowing()
    {
        var nearlyBlack = new SKColor(1, 2, 3);
        Surface.Canvas.Clear(nearlyBlack);
        _context.Flush();
        SDL_GL_SwapWindow(_window);
        using var pixel = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        return Surface.ReadPixels(pixel.Info, pixel.GetPixels(), pixel.RowBytes, 0, 0) && pixel.GetPixel(0, 0) == nearlyBlack;
    }

    /// <summary>
    /// Each place in the driver's queue holds on to its last work, with all its pictures, until the queue is that long again: the tower
    /// would keep what a cutscene drew. So while the frame is being drawn, a row of trifles is queued behind it.
    /// </summary>
    private void EmptyDriversQueue()
    {
        var flush = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFlush"u8);
        using var trifle = SkiaPainter.NewSurface(Surface, new SKSize(1, 1));
        for (var i = 0; i < PlacesInQueue; i++)
        {
            trifle.Canvas.Clear(SKColors.Black);
            _context.Flush();
            flush();
        }
    }

    /// <summary>It holds megabytes, and comes back by itself for the next new shader.</summary>
    private void ReleaseCompiler()
    {
        if (SDL_GL_ExtensionSupported("GL_ARB_ES2_compatibility"u8))
            ((delegate* unmanaged<void>)SDL_GL_GetProcAddress("glReleaseShaderCompiler"u8))();
    }

    private static bool IsDriverSoftware()
    {
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        return Marshal.PtrToStringUTF8(getString(RendererName))?.Contains("llvmpipe", StringComparison.Ordinal) == true;
    }
}

/// <summary>A window's surface drawn in plain memory, where there is no OpenGL.</summary>
internal sealed unsafe class MemorySurface(SDL_Window* window) : WindowSurface
{
    private readonly SDL_Window* _window = window;
    private SKSurface? _surface;

    public override string Description => "the processor";

    public override bool KeepsPicture => true;

    public override SKSurface Surface => _surface!;

    public override void Present()
    {
        _surface!.Flush();
        SDL_UpdateWindowSurface(_window);
    }

    public override void Resize((int Width, int Height) pixels)
    {
        _surface?.Dispose();
        var memory = SDL_GetWindowSurface(_window);
        if (memory is null)
            throw new InvalidOperationException($"The window cannot be drawn on: {SDL_GetError()}");
        _surface = SKSurface.Create(new SKImageInfo(memory->w, memory->h, SKColorType.Bgra8888, SKAlphaType.Opaque), memory->pixels, memory->pitch);
    }

    public override void Dispose() => _surface?.Dispose();
}

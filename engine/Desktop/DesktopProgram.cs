using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Desktop;

/// <summary>Runs a game in a window: frames, input, sound, and a clean end however the end comes.</summary>
public sealed class DesktopProgram
{
    /// <summary>After a stall the game goes on as if no more time had passed: nothing jumps. Timers follow the real clock anyway.</summary>
    private const double LongestFrame = 0.25;

    private readonly GameHost _host;
    private readonly GameWindow _window;
    private readonly WindowEvents _events;

    private DesktopProgram(GameHost host, GameWindow window)
    {
        _host = host;
        _window = window;
        _events = new WindowEvents(host, window);
    }

    /// <summary>
    /// Opens a window with a logo on a plain colour, starts the game in it, and returns when it was closed.
    /// Everything of the player lies in the data folder.
    /// </summary>
    public static void Run(string title, string dataFolder, string logo, Color background, Action<GameHost> start)
    {
        NativeHeap.Tune();
        // The first text waits until the graphics library has looked through all fonts of the system: it may do so while the window opens.
        Task.Run(static () => SKFontManager.Default);
        // What the last start had to compile is compiled beside this one, while the splash shows.
        ProfileOptimization.SetProfileRoot(dataFolder);
        ProfileOptimization.StartProfile("start.profile");
        using var log = new LogFile(Path.Combine(dataFolder, "log.txt"));
        using var window = new GameWindow(title);
        using var host = new GameHost(new SystemClock(TimeProvider.System)) { DataFolder = dataFolder };
        log.Attach(host);
        EventHandler<UnobservedTaskExceptionEventArgs> tell = (_, failed) => host.Write(new LogEntry(LogLevel.Exception, "A task failed unheard.", failed.Exception));
        TaskScheduler.UnobservedTaskException += tell;
        host.Run(() =>
        {
            window.Attach(host);
            Assets.System.Released += NativeHeap.GiveBack;
            window.ShowSplash(Assets.Picture(logo), background);
            start(host);
        });
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, window.CloseBySignal);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, window.CloseBySignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, window.CloseBySignal);
        new DesktopProgram(host, window).RunFrames();
        host.Quit();
        TaskScheduler.UnobservedTaskException -= tell;
    }

    private void RunFrames()
    {
        var last = Stopwatch.GetTimestamp();
        var due = last;
        while (!_host.IsQuitting)
        {
            _events.Read();
            if (_events.WantsToClose)
                return;

            var start = Stopwatch.GetTimestamp();
            _host.Step(Math.Min(Stopwatch.GetElapsedTime(last, start).TotalSeconds, LongestFrame));
            last = start;

            // A sleep that lasted too long shortens the next one, but frames that were missed are not made up for.
            var frame = (long)(_window.FrameSeconds * Stopwatch.Frequency);
            due = Math.Max(due + frame, start + frame / 2);
            if (_host.IsPaused)
                _events.WaitWhilePaused();
            else
                WindowEvents.WaitUntil(due);
        }
    }
}

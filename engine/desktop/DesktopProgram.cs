using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Desktop;

/// <summary>Runs a game in a window: frames, input, sound, and a clean end however the end comes.</summary>
public sealed class DesktopProgram
{
    /// <summary>After a stall the game goes on as if no more time had passed: nothing jumps. Timers follow the real clock anyway.</summary>
    private const double LongestFrame = 0.25;

    /// <summary>So seldom a picture is drawn while the game is in <see cref="Haste"/>.</summary>
    private const double HastyPictureSeconds = 0.06;

    /// <summary>The icon is cut out of a large page. That can wait until the splash stands still.</summary>
    private const float IconSeconds = 1;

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
    /// Opens a window, upright unless the design says otherwise, with a logo on a plain colour,
    /// starts the game in it, and returns when it was closed.
    /// What warms up runs on another thread while the window opens.
    /// Everything of the player lies in the data folder. The answer is the program's exit code.
    /// </summary>
    public static int Run(
        string title, string dataFolder, string? logo, Color background, Action<GameHost> start,
        Vector2? designSize = null, string? icon = null, Action? warmUp = null)
    {
        using var folderLock = FolderLock.TryTake(dataFolder);
        if (folderLock is null)
            return GiveUp(title, $"{title} is already running.", $"{title} läuft schon.");
        if (!Directory.Exists(dataFolder))
            return GiveUp(title,
                $"{title} cannot make the folder {dataFolder}, in which it saves. Is the disk full or locked?",
                $"{title} kann den Ordner {dataFolder} nicht anlegen, in dem es speichert. Ist die Festplatte voll oder gesperrt?");
        NativeHeap.Tune();
        // The first text waits until the graphics library has looked through all fonts of the system: it may do so while the window opens.
        Task.Run(static () => SKFontManager.Default);
        // Half of the time for reading the catalogue goes into getting ready to read one.
        Task.Run(static () => Catalogue.Parse("{}"u8));
        // What the last start had to compile is compiled beside this one, while the splash shows.
        const string profile = "start.profile";
        ProfileOptimization.SetProfileRoot(dataFolder);
        // Through a link it would be written outside the player's folder.
        if (new FileInfo(Path.Combine(dataFolder, profile)).LinkTarget is null)
            ProfileOptimization.StartProfile(profile);
        if (warmUp is not null)
            Task.Run(warmUp);
        using var log = new LogFile(Path.Combine(dataFolder, "log.txt"));
        var clock = new SystemClock(TimeProvider.System);
        using var window = TryOpenWindow(title, background, designSize, log, clock);
        if (window is null)
            return GiveUp(title, $"{title} cannot open its window; log.txt in {dataFolder} says why.", $"{title} kann sein Fenster nicht öffnen; den Grund nennt log.txt in {dataFolder}.");
        using var host = new GameHost(clock) { DataFolder = dataFolder };
        log.Attach(host);
        if (!CanReadPreferences(host))
            return GiveUp(title, $"Another program is using {dataFolder}. Wait a moment and try again.", $"Ein anderes Programm hält {dataFolder} fest. Versuch es gleich noch einmal.");
        EventHandler<UnobservedTaskExceptionEventArgs> tell = (_, failed) => host.Write(new LogEntry(LogLevel.Exception, "A task failed unheard.", failed.Exception));
        TaskScheduler.UnobservedTaskException += tell;
        host.Run(() =>
        {
            window.Attach(host);
            NativeHeap.KeepWhileDrawing(host);
            Assets.System.Released += NativeHeap.GiveBack;
            if (logo is not null)
                window.ShowSplash(Assets.Picture(logo));
            if (icon is not null)
                Routine.StartKept(SetIconSoon(window, icon));
            start(host);
        });
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, window.CloseBySignal);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, window.CloseBySignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, window.CloseBySignal);
        window.WhenLoggedOff(host.Dispose);
        new DesktopProgram(host, window).RunFrames();
        host.Quit();
        TaskScheduler.UnobservedTaskException -= tell;
        return 0;
    }

    private static IEnumerator SetIconSoon(GameWindow window, string icon)
    {
        yield return Wait.RealSeconds(IconSeconds);
        window.SetIcon(Assets.Picture(icon));
    }

    private static GameWindow? TryOpenWindow(string title, Color background, Vector2? designSize, LogFile log, IClockSource clock)
    {
        try
        {
            return new GameWindow(title, background, designSize);
        }
        catch (InvalidOperationException failure)
        {
            log.Write(new LogEntry(LogLevel.Exception, failure.Message, failure), clock);
            return null;
        }
    }

    private static bool CanReadPreferences(GameHost host)
    {
        try
        {
            return host.Part<PreferenceStore>() is not null;
        }
        catch (Exception failure) when (failure.GetBaseException() is var refusal && FileTroubles.IsRefusal(refusal))
        {
            host.Write(new LogEntry(LogLevel.Exception, refusal.Message, refusal));
            return false;
        }
    }

    /// <summary>The game's texts are not there yet.</summary>
    private static int GiveUp(string title, string english, string german)
    {
        SystemDialog.Tell(title, CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "de" ? german : english);
        return 1;
    }

    private void RunFrames()
    {
        var last = Stopwatch.GetTimestamp();
        var (due, drawn) = (last, last);
        var (haste, renderer) = (_host.Part<Haste>(), _host.Part<Renderer>());
        while (!_host.IsQuitting)
        {
            _events.Read();
            if (_events.MustEnd || _host.IsQuitting)
                return;
            if (_events.TakeWishToClose())
            {
                _host.Close();
                if (_host.IsQuitting)
                    return;
                if (_host.IsPaused)
                    _window.Raise();
            }

            var start = Stopwatch.GetTimestamp();
            var isHasty = haste.IsOn;
            renderer.SkipsPictures = isHasty && Stopwatch.GetElapsedTime(drawn, start).TotalSeconds < HastyPictureSeconds;
            _host.Step(Math.Min(Stopwatch.GetElapsedTime(last, start).TotalSeconds, LongestFrame));
            last = start;
            if (!renderer.SkipsPictures)
                drawn = Stopwatch.GetTimestamp();

            // A sleep that lasted too long shortens the next one, but frames that were missed are not made up for.
            var frame = (long)(_window.FrameSeconds * Stopwatch.Frequency);
            due = isHasty ? start + frame / 8 : Math.Max(due + frame, start + frame / 2);
            if (_host.IsPaused)
                _events.WaitWhilePaused();
            else
                WindowEvents.WaitUntil(due);
        }
    }
}

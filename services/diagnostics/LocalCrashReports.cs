using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Services;

/// <summary>
/// Keeps the reports in the player's folder, one readable file each, and sends them nowhere. Any thread may log an error:
/// its report is completed and written by the main thread, at the end of the frame.
/// </summary>
public sealed class LocalCrashReports : ICrashReports, IDisposable
{
    public const int ReportsKept = 20;
    public const int BreadcrumbsKept = 25;

    /// <summary>A fault that words its message anew in every frame must keep neither the disk nor the memory busy.</summary>
    private const int MostErrorsPerRun = 200;

    /// <summary>The top of a stack that is taken here tells only how it was taken.</summary>
    private const int OwnFrames = 2;

    private static readonly JsonSerializerOptions s_format = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly GameHost _host = GameHost.Current;
    private readonly Lock _noting = new();
    private readonly Lock _filing = new();
    private readonly Queue<Breadcrumb> _breadcrumbs = new();
    private readonly Dictionary<(string Section, string Key), string> _metadata = [];
    private readonly HashSet<(string Message, object? Place)> _known = [];
    private readonly ConcurrentQueue<CrashReport> _waiting = new();
    private bool _isStarted;
    private bool _hasCrashed;

    public event Func<CrashReport, bool>? OnError;
    public event Func<CrashReport, bool>? OnSend;

    public bool LastRunCrashed { get; private set; }

    private string Folder => Path.Combine(_host.DataFolder, "crashes");

    /// <summary>Lies there while the game runs.</summary>
    private string MarkerPath => Path.Combine(Folder, "running");

    public void Start()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        LastRunCrashed = File.Exists(MarkerPath);
        OnDisk(() => AtomicFile.Write(MarkerPath, []));
        _host.Logged += Hear;
        _host.During(FrameStage.Saving, FileWaiting);
    }

    /// <summary>For the program that owns the process: an exception that nobody catches is filed before all ends.</summary>
    public void WatchProcess() => AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
    {
        if (crash.ExceptionObject is Exception exception)
            FileCrash(exception);
    };

    /// <summary>Files at once, on whichever thread: there will be no further frame.</summary>
    public void FileCrash(Exception exception)
    {
        _hasCrashed = true;
        _waiting.Enqueue(NewReport(exception.Message, exception, unhandled: true));
        _host.Run(FileWaiting);
    }

    public void AddMetadata(string section, string key, string value)
    {
        lock (_noting)
            _metadata[(section, key)] = value;
    }

    public void LeaveBreadcrumb(string message)
    {
        lock (_noting)
        {
            if (_breadcrumbs.Count == BreadcrumbsKept)
                _breadcrumbs.Dequeue();
            _breadcrumbs.Enqueue(new Breadcrumb(_host.Clock.UtcNow, message));
        }
    }

    /// <summary>The reports of this run and earlier ones, the oldest first.</summary>
    public List<CrashReport> Read() => [.. Filed().Select(static file => Parse(file.Path)).OfType<CrashReport>()];

    public void Dispose() => _host.Run(() =>
    {
        FileWaiting();
        if (_isStarted && !_hasCrashed && File.Exists(MarkerPath))
            OnDisk(() => File.Delete(MarkerPath));
    });

    private static CrashReport? Parse(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<CrashReport>(File.ReadAllBytes(path), s_format);
        }
        catch (JsonException damage)
        {
            Log.Warning($"{path} is no report: {damage.Message}");
            return null;
        }
    }

    /// <summary>A warning only: an error would ask for the next report.</summary>
    private static void OnDisk(Action work)
    {
        try
        {
            work();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"The crash reports cannot be written: {refusal.Message}");
        }
    }

    /// <summary>A callback that fails has not refused: half a report is better than none.</summary>
    private static bool IsAccepted(CrashReport report, Func<CrashReport, bool>? callbacks)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                if (!callback(report))
                    return false;
            }
            catch (Exception failure)
            {
                Log.Warning($"A crash report is incomplete: {failure}");
            }
        }
        return true;
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Level < LogLevel.Error || _filing.IsHeldByCurrentThread)
            return;
        lock (_noting)
        {
            if (_known.Count == MostErrorsPerRun || !_known.Add((entry.Message, entry.Exception?.TargetSite)))
                return;
        }
        _waiting.Enqueue(NewReport(entry.Message, entry.Exception, unhandled: false));
    }

    private CrashReport NewReport(string message, Exception? exception, bool unhandled)
    {
        // An exception that was made only to be logged has no stack of its own.
        var stack = exception?.StackTrace is null ? $"{exception}\n{new StackTrace(OwnFrames, fNeedFileInfo: true)}" : exception.ToString();
        var lines = stack.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        lock (_noting)
        {
            var report = new CrashReport(_host.Clock.UtcNow, message, unhandled, lines, [.. _breadcrumbs]);
            foreach (var ((section, key), value) in _metadata)
                report.AddMetadata(section, key, value);
            return report;
        }
    }

    private void FileWaiting()
    {
        lock (_filing)
        {
            while (_waiting.TryDequeue(out var report))
                Complete(report);
        }
    }

    private void Complete(CrashReport report)
    {
        if (IsAccepted(report, OnError) && IsAccepted(report, OnSend))
            OnDisk(() => Write(report));
    }

    private void Write(CrashReport report)
    {
        // Numbered, not dated: the clock may be wrong.
        var filed = Filed();
        var name = string.Create(CultureInfo.InvariantCulture, $"{filed.LastOrDefault().Number + 1:D4}.json");
        AtomicFile.Write(Path.Combine(Folder, name), JsonSerializer.SerializeToUtf8Bytes(report, s_format));
        foreach (var old in filed.SkipLast(ReportsKept - 1))
            File.Delete(old.Path);
    }

    private List<(int Number, string Path)> Filed() => !Directory.Exists(Folder) ? [] :
    [
        .. Directory.GetFiles(Folder, "*.json")
            .Select(static path => (Number: int.TryParse(Path.GetFileNameWithoutExtension(path), CultureInfo.InvariantCulture, out var number) ? number : 0, Path: path))
            .Where(static file => file.Number > 0).OrderBy(static file => file.Number),
    ];
}

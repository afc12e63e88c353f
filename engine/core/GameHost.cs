using System.Globalization;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>The stages of one frame, in the order in which they run.</summary>
public enum FrameStage
{
    /// <summary>Finished asynchronous work resumes.</summary>
    FinishedWork,

    /// <summary>The game's clock and timers, so that a click after a long sleep meets the new time.</summary>
    LifeCycle,
    Input,
    FixedUpdate,
    Update,
    Routines,
    Tweens,
    Animation,
    LateUpdate,
    Layout,
    Draw,
    EndOfFrame,
    Destruction,
    Saving,
}

/// <summary>
/// Owns everything that runs: clocks, scenes, input, sound, assets. It runs in a window or without one, and several run side by side.
/// </summary>
public sealed class GameHost : IDisposable
{
    public const float FixedStep = 0.02f;

    /// <summary>So long without a frame, the machine has slept.</summary>
    private const double ShortestSleep = 5;

    private static readonly AsyncLocal<GameHost?> CurrentHost = new();

    private readonly List<Action>[] _stages = [.. Enum.GetValues<FrameStage>().Select(_ => new List<Action>())];
    private readonly Dictionary<Type, object> _parts = [];
    private readonly MainThread _mainThread;
    private ExecutionContext _context;
    private double _fixedRest;
    private double? _awakeAt;
    private int _outstanding;
    private string? _dataFolder;
    private string? _ownFolder;
    private bool _isDisposed;

    public GameHost(IClockSource? clock = null)
    {
        Clock = clock ?? new ManualClock();
        _mainThread = new MainThread(this);
        var outer = CurrentHost.Value;
        CurrentHost.Value = this;
        _context = ExecutionContext.Capture()!;
        CurrentHost.Value = outer;
        Culture = CultureInfo.InvariantCulture;

        During(FrameStage.FinishedWork, _mainThread.Pump);
        Scenes = new SceneManager(this);
    }

    /// <summary>The host whose frame is running. Outside a frame, <see cref="Run"/> makes a host current.</summary>
    public static GameHost Current =>
        CurrentHost.Value ?? throw new InvalidOperationException("No host is running: call GameHost.Step or GameHost.Run.");

    public static bool HasCurrent => CurrentHost.Value is not null;

    /// <summary>Raised for every console line.</summary>
    public event Action<LogEntry>? Logged;

    /// <summary>Focus gained or lost. A lost focus alone never pauses the game.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>The window was minimized (true) or restored (false); both after the machine has slept.</summary>
    public event Action<bool>? Paused;

    /// <summary>The program ends; raised before anything is torn down.</summary>
    public event Action? Quitting;

    /// <summary>Asked when the player closes the window. True keeps it open: whoever answers that ends the program later, or asks the player first.</summary>
    public Func<bool>? KeepsOpen { get; set; }

    /// <summary>Whether a signal of the system only closes the window, as the player does. A second one soon after ends the program.</summary>
    public bool AsksAtSignals { get; set; }

    public IClockSource Clock { get; }

    public SceneManager Scenes { get; }

    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    public long FrameCount { get; private set; }

    public bool IsQuitting { get; private set; }

    public bool HasFocus { get; private set; } = true;

    public bool IsPaused { get; private set; }

    public bool HasOutstandingWork => Volatile.Read(ref _outstanding) > 0;

    /// <summary>How numbers and dates are written for the player; what is stored does not follow it.</summary>
    public CultureInfo Culture
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // Frames, and all work they start, begin from this context.
            ExecutionContext.Run(_context, _ =>
            {
                CultureInfo.CurrentCulture = value;
                _context = ExecutionContext.Capture()!;
            }, null);
            if (CurrentHost.Value == this)
                CultureInfo.CurrentCulture = value;
        }
    } = null!;

    /// <summary>Where everything of a player is kept. A host that is given none keeps it in a folder that goes with the host.</summary>
    public string DataFolder
    {
        get => _dataFolder ??= _ownFolder = Directory.CreateTempSubdirectory("game").FullName;
        init => _dataFolder = value;
    }

    /// <summary>False while there is nothing of a player yet, and so nothing to read.</summary>
    internal bool HasDataFolder => _dataFolder is not null;

    /// <summary>All scaled seconds that passed so far.</summary>
    internal double ScaledSeconds { get; private set; }

    /// <summary>The same, also while time stands still. A frame that took very long counts only as the game felt it.</summary>
    internal double UnscaledSeconds { get; private set; }

    internal HostSlots Slots { get; } = new();

    /// <summary>The host's one instance of an engine part (input, sound, assets), made when first asked for.</summary>
    public T Part<T>() where T : class, new()
    {
        if (_parts.TryGetValue(typeof(T), out var part))
            return (T)part;
        // Parts hang themselves into the frame when they are made.
        var made = CurrentHost.Value == this ? new T() : Run(() => new T());
        _parts[typeof(T)] = made;
        return made;
    }

    /// <summary>Puts a prepared part in place, before anyone asked for it.</summary>
    public void SetPart<T>(T part) where T : class => _parts[typeof(T)] = part;

    /// <summary>Has something done in every frame at a given stage.</summary>
    public void During(FrameStage stage, Action work) => _stages[(int)stage].Add(work);

    public void NotDuring(FrameStage stage, Action work) => _stages[(int)stage].Remove(work);

    /// <summary>Runs one frame.</summary>
    public void Step(double seconds)
    {
        if (Clock is ManualClock manual)
            manual.Advance(seconds);
        NoticeSleep(seconds);
        UnscaledDelta = (float)seconds;
        ExecutionContext.Run(_context, static host => ((GameHost)host!).Frame(), this);
    }

    /// <summary>Does something as this host, outside a frame: building a scene in a test, for example.</summary>
    public void Run(Action work)
    {
        ExceptionDispatchInfo? thrown = null;
        ExecutionContext.Run(_context, _ => thrown = Inside(work), null);
        thrown?.Throw();
    }

    public T Run<T>(Func<T> work)
    {
        T result = default!;
        Run(() => { result = work(); });
        return result;
    }

    /// <summary>Posts work to the main thread: it runs at the start of the next frame.</summary>
    public void Post(Action work) => _mainThread.Post(static state => ((Action)state!)(), work);

    /// <summary>A task that ends in the first frame after some seconds of the real clock, at once when there is nothing to wait for.</summary>
    public Task Delay(double seconds, CancellationToken cancel = default) =>
        seconds <= 0 && !cancel.IsCancellationRequested ? Task.CompletedTask : _mainThread.Delay(seconds, cancel);

    /// <summary>Whether a delay ends in just so many seconds. Who moves the clock by hand learns from it that another thread has begun to wait.</summary>
    public bool HasDelay(double seconds) => _mainThread.HasDelay(seconds);

    /// <summary>Has other threads do work that the game waits for. A clock moved by hand stands still until it is done or waits for a <see cref="Delay"/>.</summary>
    public Task<T> InBackground<T>(Func<Task<T>> work) => Clock is ManualClock ? BackgroundWork.Run(work) : Task.Run(work);

    /// <summary>Tells of work that waits for the world outside: who moves the clock by hand gives it real time instead of running ahead of it.</summary>
    public TTask Outstanding<TTask>(TTask work) where TTask : Task
    {
        Interlocked.Increment(ref _outstanding);
        work.ContinueWith(_ => Interlocked.Decrement(ref _outstanding), TaskContinuationOptions.ExecuteSynchronously);
        return work;
    }

    public Task NextFrame() => _mainThread.Delay(0);

    /// <summary>For the end of the program, when no frame comes any more: lets awaited work go on until it is done, or for so long.</summary>
    public void FinishWork(Func<bool> isDone, double seconds)
    {
        const double pause = 0.005;
        for (var end = Clock.RealSeconds + seconds; seconds > 0 && Clock.RealSeconds < end && !isDone(); seconds -= pause)
        {
            // Under a clock moved by hand the answers are there already.
            if (Clock is not ManualClock)
                SpinWait.SpinUntil(static () => false, TimeSpan.FromSeconds(pause));
            _mainThread.Pump();
        }
    }

    /// <summary>Calls something whose failure must end only that call.</summary>
    public void Guard(Action work)
    {
        try
        {
            work();
        }
        catch (Exception exception)
        {
            Write(new LogEntry(LogLevel.Exception, exception.Message, exception));
        }
    }

    /// <summary>The window gained or lost the focus; the game goes on either way.</summary>
    public void SetFocus(bool focused)
    {
        if (HasFocus == focused)
            return;
        // Some systems report the focus before they report that the window is back.
        if (focused)
            SetPaused(false);
        HasFocus = focused;
        Tell(FocusChanged, focused);
    }

    /// <summary>The window was minimized: focus lost, then pause.</summary>
    public void Minimize()
    {
        SetFocus(false);
        SetPaused(true);
    }

    /// <summary>The window is back: resume, then focus gained.</summary>
    public void Restore()
    {
        SetPaused(false);
        SetFocus(true);
    }

    /// <summary>Pauses or resumes the program alone, as a system dialog on a phone does.</summary>
    public void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        _awakeAt = Clock.RealSeconds;
        Tell(Paused, paused);
    }

    /// <summary>The player closes the window. The program ends, unless something would be lost.</summary>
    public void Close()
    {
        var keepsOpen = false;
        Run(() => Guard(() => keepsOpen = KeepsOpen?.Invoke() == true));
        if (!keepsOpen)
            Quit();
    }

    public void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Run(() =>
        {
            foreach (var listener in Delegate.EnumerateInvocationList(Quitting))
                Guard(listener);
        });
    }

    public void Dispose()
    {
        Quit();
        if (_isDisposed)
            return;
        _isDisposed = true;
        Run(Scenes.Clear);
        foreach (var part in _parts.Values)
            (part as IDisposable)?.Dispose();
        if (_ownFolder is not null)
            Directory.Delete(_ownFolder, recursive: true);
    }

    internal void Write(in LogEntry entry) => Logged?.Invoke(entry);

    private void Tell(Action<bool>? listeners, bool value) => Run(() =>
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(() => listener(value));
    });

    /// <summary>No system tells a window that the machine sleeps: the game hears of it afterwards, as if it had been minimized meanwhile.</summary>
    private void NoticeSleep(double frameSeconds)
    {
        var now = Clock.RealSeconds;
        var hasSlept = now - _awakeAt - frameSeconds > ShortestSleep;
        _awakeAt = now;
        if (!hasSlept || IsPaused)
            return;
        var hadFocus = HasFocus;
        Minimize();
        SetPaused(false);
        SetFocus(hadFocus);
    }

    private void Frame() => Inside(_frame ??= RunStages)?.Throw();

    private Action? _frame;

    private void RunStages()
    {
        FrameCount++;
        Delta = UnscaledDelta * TimeScale.Current;
        ScaledSeconds += Delta;
        UnscaledSeconds += UnscaledDelta;
        for (var stage = 0; stage < _stages.Length; stage++)
        {
            var repeats = 1;
            if (stage == (int)FrameStage.FixedUpdate)
            {
                _fixedRest = Math.Min(_fixedRest + Delta, 0.2);
                repeats = (int)(_fixedRest / FixedStep);
                _fixedRest -= repeats * (double)FixedStep;
            }
            var work = _stages[stage];
            for (; repeats > 0; repeats--)
                for (var i = 0; i < work.Count; i++)
                    Guard(work[i]);
        }
    }

    private ExceptionDispatchInfo? Inside(Action work)
    {
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(_mainThread);
        try
        {
            work();
            return null;
        }
        catch (Exception exception)
        {
            return ExceptionDispatchInfo.Capture(exception);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }
}

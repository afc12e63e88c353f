using System.Buffers;
using System.Runtime.CompilerServices;

namespace Plovent.Implementation;

/// <summary>Keeps the game's time and tells every subscribed timer about it, once a frame.</summary>
public class TimerService : ITimerService
{
    private readonly List<Timer> _listeners = [];
    private readonly ConditionalWeakTable<ITimerListener, Timer> _timers = [];
    private IAmbrelEventListener? _ambrelEventListener;
    private DateTime initialServerTime;
    private double timeTakenToInitialize;
    private bool isServerTimeInitialized;
    private DateTime _gameTime;
    private int _pauseCounter;
    private long _lastSerial;

    public virtual bool paused => _pauseCounter > 0;

    public virtual ITimerListener[] timerListeners => [.. _listeners.Select(timer => timer.Listener)];

    public virtual DateTime systemTime => isServerTimeInitialized ? serverTime : GameTime.UtcNow;

    public virtual long systemTimestamp => TimerUtil.ToTimestamp(systemTime);

    /// <summary>The present by the server's clock; counted from year 1 until the server's time is known.</summary>
    public DateTime serverTime => initialServerTime.AddTicks((long)Math.Round(RealTimeSinceStartup * 1000) * TimeSpan.TicksPerMillisecond);

    public virtual DateTime gameTime => _gameTime != DateTime.MinValue ? _gameTime : serverTime;

    public virtual long gameTimestamp => TimerUtil.ToTimestamp(gameTime);

    /// <summary>Seconds since the server's time arrived.</summary>
    public double RealTimeSinceStartup => GameTime.RealSeconds - timeTakenToInitialize;

    public virtual void Inject(IResolver resolver) => _ambrelEventListener = resolver.Resolve<IAmbrelEventListener>();

    public virtual void Initialize(Action<IService>? callback = null)
    {
        _ambrelEventListener!.OnApplicationPaused += OnApplicationPaused;
        _ambrelEventListener.OnUpdate += OnUpdate;
    }

    public virtual void Cleanup()
    {
        if (_ambrelEventListener != null)
        {
            _ambrelEventListener.OnUpdate -= OnUpdate;
            _ambrelEventListener.OnApplicationPaused -= OnApplicationPaused;
        }
        _ambrelEventListener = null;
        foreach (var timer in _listeners)
            timer.IsSubscribed = false;
        _listeners.Clear();
    }

    public void InitializeServerTime(DateTime initialServerTime, float timeTakenToInitialize, bool debugServerTimeInEditor = false)
    {
        if (isServerTimeInitialized)
        {
            PloventLog.LogWarning("TimerService is already initialized but you are trying to call InitializeServerTime");
            return;
        }
        this.initialServerTime = initialServerTime;
        this.timeTakenToInitialize = timeTakenToInitialize;
        isServerTimeInitialized = true;
    }

    public long NoLaterThanNow(long timestamp) => isServerTimeInitialized ? Math.Min(timestamp, TimerUtil.ToTimestamp(serverTime)) : timestamp;

    public void ForceUpdateServerTime() => _gameTime = serverTime;

    public virtual void SetGameTimestamp(long timestamp)
    {
        _gameTime = TimerUtil.ToDateTime(timestamp);
        EvaluateListeners();
    }

    public virtual void Pause()
    {
        if (_pauseCounter++ == 0 && _ambrelEventListener != null)
            _ambrelEventListener.OnUpdate -= OnUpdate;
    }

    public virtual void Resume()
    {
        if (_pauseCounter > 0 && --_pauseCounter == 0 && _ambrelEventListener != null)
            _ambrelEventListener.OnUpdate += OnUpdate;
    }

    public virtual bool Subscribe(ITimerListener timerListener)
    {
        var subscription = timerListener.timerSubscription;
        if (subscription == null)
        {
            PloventLog.LogException(new NullReferenceException($"{nameof(ITimerListener)} <b>0</b> contains a null {nameof(ITimerSubscription)}."));
            return false;
        }
        if (!subscription.hasStartTime)
            subscription.startTimestamp = gameTimestamp;
        if (EvaluateSubscriber(timerListener) && !subscription.loop)
            return false;
        Add(timerListener, subscription.priority);
        return true;
    }

    public virtual bool Unsubscribe(ITimerListener timerListener)
    {
        if (!_timers.TryGetValue(timerListener, out var timer) || !timer.IsSubscribed)
            return false;
        timer.IsSubscribed = false;
        _listeners.RemoveAt(_listeners.BinarySearch(timer));
        return true;
    }

    public virtual bool IsSubscribed(ITimerListener timerListener) => _timers.TryGetValue(timerListener, out var timer) && timer.IsSubscribed;

    /// <summary>Makes the timer end in the next pass.</summary>
    public virtual void CompleteSubscription(ITimerListener timerListener)
    {
        if (IsSubscribed(timerListener) && timerListener.timerSubscription is { } subscription)
            subscription.startTimestamp = gameTimestamp - subscription.duration;
    }

    protected virtual void OnUpdate(float deltaTime, float unscaledDeltaTime)
    {
        if (!isServerTimeInitialized)
            return;
        _gameTime = serverTime;
        EvaluateListeners();
    }

    protected virtual void OnApplicationPaused(bool pause)
    {
        if (pause)
            Pause();
        else
            Resume();
    }

    /// <summary>Tells those who are subscribed now; a listener that fails costs only its own turn.</summary>
    protected virtual void EvaluateListeners()
    {
        var count = _listeners.Count;
        var pass = ArrayPool<Timer>.Shared.Rent(count);
        _listeners.CopyTo(pass);
        for (var i = 0; i < count; i++)
        {
            try
            {
                EvaluateSubscriber(pass[i].Listener);
            }
            catch (Exception exception)
            {
                PloventLog.LogException(exception);
            }
        }
        ArrayPool<Timer>.Shared.Return(pass, clearArray: true);
    }

    /// <summary>Tells one listener how far its timer is, and whether it ended. One cleaned up during the pass has no timer left.</summary>
    protected virtual bool EvaluateSubscriber(ITimerListener listener)
    {
        var subscription = listener.timerSubscription;
        if (subscription == null)
            return false;

        var elapsed = gameTimestamp - subscription.startTimestamp;
        var duration = subscription.duration;
        if (elapsed < duration)
        {
            if (elapsed >= 0)
                listener.UpdateProgression((float)elapsed / duration);
            return false;
        }

        listener.UpdateProgression(1);
        if (!subscription.loop)
            Unsubscribe(listener);
        var count = subscription.loop && duration >= 1 ? elapsed / duration : 1;
        try
        {
            listener.OnTimerEnded(count);
        }
        finally
        {
            // Also after a failure: a period that was told must not be told, and paid, again.
            if (subscription.loop)
                subscription.startTimestamp = gameTimestamp - elapsed + count * subscription.duration;
        }
        return true;
    }

    private void Add(ITimerListener listener, int priority)
    {
        if (!_timers.TryGetValue(listener, out var timer))
            _timers.Add(listener, timer = new Timer(listener, ++_lastSerial));
        if (timer.IsSubscribed)
            return;
        timer.IsSubscribed = true;
        timer.Priority = priority;
        _listeners.Insert(~_listeners.BinarySearch(timer), timer);
    }

    /// <summary>A listener's place in the order: by priority, then by who came to this service first, for as long as it lives.</summary>
    private sealed class Timer(ITimerListener listener, long serial) : IComparable<Timer>
    {
        public readonly ITimerListener Listener = listener;
        public int Priority;
        public bool IsSubscribed;

        public int CompareTo(Timer? other) =>
            Priority != other!.Priority ? other.Priority.CompareTo(Priority) : serial.CompareTo(other.Serial);

        private long Serial => serial;
    }
}

namespace Plovent.Framework;

/// <summary>
/// The game's clock, which follows the server and not the device, and the scheduler of everything that happens after a
/// delay or at a period. Timestamps are milliseconds since 1970.
/// </summary>
public interface ITimerService : IService
{
    /// <summary>Sets the server's time, once; the second argument is the real time since launch at which it arrived.</summary>
    void InitializeServerTime(DateTime initialServerTime, float timeTakenToInitialize, bool debugServerTimeInEditor = false);

    /// <summary>Moves the game's time to the present without telling any timer.</summary>
    void ForceUpdateServerTime();

    /// <summary>A copy of the subscribed listeners, in the order in which they are told.</summary>
    ITimerListener[] timerListeners { get; }

    /// <summary>The present in UTC, wherever the game's time is set meanwhile: the server's, or the device's until that is known.</summary>
    DateTime systemTime { get; }

    DateTime gameTime { get; }
    long gameTimestamp { get; }

    /// <summary>The present by the server's clock, also between two frames and during a pause.</summary>
    DateTime serverTime { get; }

    /// <summary>
    /// A moment that was saved, or the present by the server's clock when it lies in the future: it does after the clock was set back.
    /// </summary>
    long NoLaterThanNow(long timestamp);

    /// <summary>Stops the timers until every pause has been taken back.</summary>
    void Pause();

    void Resume();

    /// <summary>Moves the game's time and tells every timer, also while paused.</summary>
    void SetGameTimestamp(long timestamp);

    /// <summary>
    /// Tells the listener at once what has passed since its start. False when its timer was over already; then it is not kept.
    /// </summary>
    bool Subscribe(ITimerListener timerListener);

    bool Unsubscribe(ITimerListener timerListener);
    bool IsSubscribed(ITimerListener timerListener);
}

/// <summary>The party that is timed.</summary>
public interface ITimerListener
{
    ITimerSubscription? timerSubscription { get; }

    /// <summary>Progress of the current period, from 0 to 1.</summary>
    void UpdateProgression(float progression);

    /// <summary>Takes the number of whole periods that have passed; 1 for a timer that does not loop.</summary>
    void OnTimerEnded(long count);
}

/// <summary>When a timer started, how long it runs, and whether it repeats. All times in milliseconds.</summary>
public interface ITimerSubscription
{
    DateTime endTime { get; }
    long endTimestamp { get; }
    long duration { get; set; }
    bool loop { get; }
    bool hasStartTime { get; }
    long startTimestamp { get; set; }

    /// <summary>Higher ones are told first. Must not change while subscribed.</summary>
    int priority { get; }
}

/*
 * Queues analytics events and decides when they leave the queue. LogEvent stamps an event and
 * appends it; NextEvents copies the oldest ones, and SendOneOrMany passes them to the heir's
 * SendEvent or SendEventBatch. The immediate dispatcher sends within LogEvent, the interval
 * dispatcher from a repeating routine. Initialize must come before the first LogEvent, since it
 * supplies the clock, the player's data and the configuration.
 */
using System.Collections;

namespace Plovent.Zubrak;

/// <summary>Stamps events and keeps them until they are sent.</summary>
public interface IZubrakDispatcher
{
    void Initialize(IZubrakDispatcherConfig config, Func<long> getTimestampFunc, Func<EventTable?> getUserDataFunc, IAppInformation? information);

    void LogEvent(IZubrakEvent zubrakEvent);

    void LogEvents(IEnumerable<IZubrakEvent> events);

    /// <summary>Sends all that waits, however much it is, if a post may start now.</summary>
    void SendPendingEvents();

    /// <summary>Hands out the list of waiting events itself.</summary>
    void UpdatePendingEvents(Action<IEnumerable<IZubrakEvent>>? updateMethod);

    void Cleanup();
}

/// <summary>The queue of every dispatcher; when and how events are sent is left to its heirs.</summary>
public abstract class ZubrakDispatcherBase<TConfig> : Component, IZubrakDispatcher where TConfig : class, IZubrakDispatcherConfig
{
    /// <summary>The oldest first.</summary>
    protected readonly List<IZubrakEvent> _pendingEvents = [];

    protected TConfig _config = null!;

    private Func<long> _getTimestampFunc = null!;
    private Func<EventTable?> _getUserDataFunc = null!;

    public virtual void Initialize(IZubrakDispatcherConfig config, Func<long> getTimestampFunc, Func<EventTable?> getUserDataFunc, IAppInformation? information)
    {
        // A null config fails here just as one of the wrong type does, and the throw comes before
        // anything is assigned.
        _config = config as TConfig ?? throw new ZubrakException($"{GetType().Name} needs a {typeof(TConfig).Name}.");
        _getTimestampFunc = getTimestampFunc;
        _getUserDataFunc = getUserDataFunc;
    }

    public virtual void LogEvent(IZubrakEvent zubrakEvent)
    {
        // Time and player data are taken at logging, not at sending, so an event that waits for
        // long still tells of its own moment. If either function throws, the event is not queued.
        zubrakEvent.Initialize(_getTimestampFunc(), _getUserDataFunc());
        _pendingEvents.Add(zubrakEvent);
    }

    public virtual void LogEvents(IEnumerable<IZubrakEvent> events)
    {
        // Goes through the virtual LogEvent, so what an heir adds there happens for each event: an
        // immediate dispatcher sends after every one.
        foreach (var zubrakEvent in events)
            LogEvent(zubrakEvent);
    }

    public virtual void SendPendingEvents()
    {
        if (CanSendEvents())
            SendEvents(ignoreMaxBatchSize: true);
    }

    public virtual void UpdatePendingEvents(Action<IEnumerable<IZubrakEvent>>? updateMethod) => updateMethod?.Invoke(_pendingEvents);

    public abstract void Cleanup();

    protected virtual bool CanSendEvents() => _pendingEvents.Count > 0;

    /// <summary>The events leave the queue whatever becomes of them.</summary>
    protected virtual void SendEvents(bool ignoreMaxBatchSize)
    {
        var events = NextEvents(ignoreMaxBatchSize);
        // Removed before the send, so an exception while sending does not bring these events back.
        // An heir that must keep them until an answer comes has to override this method.
        _pendingEvents.RemoveRange(0, events.Count);
        SendOneOrMany(events);
    }

    protected abstract void SendEvent(IZubrakEvent zubrakEvent);

    protected abstract void SendEventBatch(IEnumerable<IZubrakEvent> events);

    /// <summary>
    /// A copy, so it stays intact when the queue is cut. With 25 waiting and a MaxBatchSize of 10
    /// it holds the 10 oldest, or all 25 if the limit is ignored.
    /// </summary>
    protected List<IZubrakEvent> NextEvents(bool ignoreMaxBatchSize) => [.. _pendingEvents.Take(ignoreMaxBatchSize ? int.MaxValue : _config.MaxBatchSize)];

    protected void SendOneOrMany(List<IZubrakEvent> events)
    {
        // One event travels alone, two or more as a batch, and an empty list sends nothing.
        if (events.Count == 1)
            SendEvent(events[0]);
        else if (events.Count > 1)
            SendEventBatch(events);
    }
}

/// <summary>Sends each event as it comes.</summary>
public abstract class ZubrakImmediateDispatcherBase<TConfig> : ZubrakDispatcherBase<TConfig> where TConfig : class, IZubrakDispatcherConfig
{
    public override void LogEvent(IZubrakEvent zubrakEvent)
    {
        base.LogEvent(zubrakEvent);
        SendEvents(ignoreMaxBatchSize: false);
    }

    public override void Cleanup() { }
}

/// <summary>Sends a batch every so many seconds of real time.</summary>
public abstract class ZubrakIntervalDispatcherBase<TConfig> : ZubrakDispatcherBase<TConfig>
    where TConfig : class, IZubrakDispatcherConfig, IZubrakIntervalDispatcherConfig
{
    public const float MIN_SEND_EVENTS_INTERVAL_SECONDS = 1;

    private Routine? _sendLoop;
    private Wait? _interval;

    public override void Initialize(IZubrakDispatcherConfig config, Func<long> getTimestampFunc, Func<EventTable?> getUserDataFunc, IAppInformation? information)
    {
        base.Initialize(config, getTimestampFunc, getUserDataFunc, information);
        if (_sendLoop is not null)
        {
            Log.Warning("ZubrakDispatcher is initializing twice! Make sure it is only initialized once, or DeInitialize the dispatcher first!");
            DeInitialize();
        }
        // An interval of 0.2, zero or less becomes 1 second; 30 stays 30.
        _interval = Wait.RealSeconds(Math.Max(_config.SendEventsIntervalSeconds, MIN_SEND_EVENTS_INTERVAL_SECONDS));
        _sendLoop = StartRoutine(SendEventsLoop());
    }

    public override void Cleanup() => DeInitialize();

    protected virtual IEnumerator SendEventsLoop()
    {
        while (true)
        {
            // The check comes before the wait. At 10 a batch, 25 waiting events need three rounds:
            // 10, 10 and 5. An exception that leaves SendEvents ends this iterator, so no later
            // round would run.
            if (CanSendEvents())
                SendEvents(ignoreMaxBatchSize: false);
            yield return _interval;
        }
    }

    protected virtual void DeInitialize() => StopRoutine(_sendLoop);

    protected override void Destroyed() => DeInitialize();
}

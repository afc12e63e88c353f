using Services;

namespace Plovent.Zubrak;

public class ZubrakResponseReceivedEventArgs(ZubrakResponse response) : EventArgs
{
    public ZubrakResponse Response { get; } = response;
}

/// <summary>
/// Posts the game's events, one post at a time, and keeps each until the collector has answered for it: across runs in a cache.
/// The events in flight are the oldest of those that wait.
/// </summary>
public class ZubrakDispatcher : ZubrakIntervalDispatcherBase<ZubrakDispatcherConfig>
{
    public const string CACHED_EVENTS_FILE_NAME = "cachedZubrakEvents.json";
    public const string EVENTS_KEY = "events";

    /// <summary>Weeks without a network must not fill the memory.</summary>
    public const int MaxPendingEvents = 2000;

    private readonly ZubrakRequest _request = new();
    private readonly ZubrakRequestPayloadFormatter _payloadFormatter = new();
    private ZubrakEventCache _cache = null!;
    private int _numberOfEventsCurrentlySending;
    private bool _isInitialized;
    private bool _isUnsaved;
    private bool _loggedWithoutConsent;

    /// <summary>A post was answered or given up; the waiting events are up to date.</summary>
    public event EventHandler<ZubrakResponseReceivedEventArgs>? ResponseReceived;

    public event EventHandler<ZubrakSignedEventDataEventArgs>? SignedEventData
    {
        add => _payloadFormatter.SignedEventData += value;
        remove => _payloadFormatter.SignedEventData -= value;
    }

    public event EventHandler<ZubrakCommonDataInjectedEventArgs>? CommonDataInjected
    {
        add => _payloadFormatter.CommonDataInjected += value;
        remove => _payloadFormatter.CommonDataInjected -= value;
    }

    public virtual void Initialize(ZubrakDispatcherConfig config, IZubrakTimeService timeService, IZubrakUserData userData, IAppInformation? appInformation) =>
        Initialize(config, timeService.GetTimestampInMilliseconds, userData.GetUserData, appInformation);

    public override void Initialize(IZubrakDispatcherConfig config, Func<long> getTimestampFunc, Func<EventTable?> getUserDataFunc, IAppInformation? information)
    {
        information ??= new AppInformation();
        base.Initialize(config, getTimestampFunc, getUserDataFunc, information);
        _cache = new ZubrakEventCache(Path.Combine(_config.CachedEventsFolder, CACHED_EVENTS_FILE_NAME));
        _request.Initialize(HandleZubrakResponse);
        _payloadFormatter.Initialize(_config.AppId, _config.AppSecret, information.GetPlatform(), information.GetVersion());
        LocalCollector.Current.Admit(_config.AppId, _config.AppSecret);
        // The dispatcher outlives a reset of the game, and still holds all that its cache does.
        if (!_isInitialized)
            LoadProcess();
        _isInitialized = true;
    }

    public override void LogEvent(IZubrakEvent zubrakEvent)
    {
        ForgetWhatCameBeforeConsent();
        base.LogEvent(zubrakEvent);
        _loggedWithoutConsent = !AnalyticsConsent.IsGiven;
        _isUnsaved = true;
        DropExcess();
    }

    public override void UpdatePendingEvents(Action<IEnumerable<IZubrakEvent>>? updateMethod)
    {
        if (updateMethod is null)
            return;
        base.UpdatePendingEvents(updateMethod);
        _cache.ForgetEntries();
        _isUnsaved = true;
    }

    public virtual List<IZubrakEvent> GetPendingEvents() => [.. _pendingEvents];

    /// <summary>Forgets all events: those that wait, those on their way and those in the cache.</summary>
    public void DiscardEvents()
    {
        _request.Abort();
        _numberOfEventsCurrentlySending = 0;
        RemovePendingEvents(_pendingEvents.Count);
    }

    /// <summary>Writes the waiting events to the cache, unless it holds them already. Without consent it holds none.</summary>
    public virtual void SaveProcess()
    {
        ForgetWhatCameBeforeConsent();
        if (_isInitialized && _isUnsaved)
            _isUnsaved = !_cache.Save(AnalyticsConsent.IsGiven ? _pendingEvents : []);
    }

    protected override void Enabled()
    {
        GameHost.Current.Paused += OnApplicationPause;
        GameHost.Current.Quitting += OnApplicationQuit;
    }

    protected override void Disabled()
    {
        GameHost.Current.Paused -= OnApplicationPause;
        GameHost.Current.Quitting -= OnApplicationQuit;
    }

    protected virtual void OnApplicationPause(bool pauseStatus)
    {
        if (pauseStatus)
            SaveProcess();
    }

    /// <summary>Others let awaited work go on while they quit: a post that arrived then, unheard, would be sent again by the next run.</summary>
    protected virtual void OnApplicationQuit()
    {
        _request.Conclude();
        SaveProcess();
    }

    /// <summary>Nobody would hear the answer to a post made on quitting, and the next run would send its events again.</summary>
    protected override bool CanSendEvents() => _numberOfEventsCurrentlySending == 0 && !GameHost.Current.IsQuitting && base.CanSendEvents();

    protected override void SendEvents(bool ignoreMaxBatchSize)
    {
        ForgetWhatCameBeforeConsent();
        var events = NextEvents(ignoreMaxBatchSize);
        _numberOfEventsCurrentlySending = events.Count;
        try
        {
            SendOneOrMany(events);
        }
        catch (Exception failure)
        {
            // Events of which no post can be made would stand in the way of all others.
            Log.Exception(failure);
            _numberOfEventsCurrentlySending = 0;
            RemovePendingEvents(events.Count);
        }
    }

    protected override void SendEvent(IZubrakEvent zubrakEvent) => Post(zubrakEvent.GetEventData(), _config.IngestionEndpoint);

    protected override void SendEventBatch(IEnumerable<IZubrakEvent> events)
    {
        if (events.Select(static member => member.GetEventData()).ToList() is { Count: > 0 } tables)
            Post(new EventTable { [EVENTS_KEY] = tables }, _config.BatchIngestionEndpoint);
    }

    protected virtual void HandleZubrakResponse(ZubrakResponse response)
    {
        // The line is free first, whatever fails below.
        var sent = _numberOfEventsCurrentlySending;
        _numberOfEventsCurrentlySending = 0;
        if (_pendingEvents.Count < sent)
            Log.Warning("Pending Events were removed while a request was being processed. This can happen when the game is forced to shutdown.");
        var isRefused = response.Status is 400 or 401;
        if (isRefused)
            Log.Info($"Removing {sent} events due to error: {response.Error}");
        if (response.Success || isRefused)
            RemovePendingEvents(sent);
        ResponseReceived?.Invoke(this, new ZubrakResponseReceivedEventArgs(response));
        Log.Detail($"HandleZubrakResponse() - Success: {response.Success}");
    }

    protected virtual void RemovePendingEvents(int count)
    {
        if (_pendingEvents.Count < count)
            Log.Info($"Tried to remove {count} but {_pendingEvents.Count} were found.");
        _pendingEvents.RemoveRange(0, Math.Min(count, _pendingEvents.Count));
        _isUnsaved = true;
        SaveProcess();
    }

    protected virtual void LoadProcess()
    {
        _pendingEvents.AddRange(_cache.Load());
        DropExcess();
    }

    private void Post(EventTable table, string endpoint)
    {
        var form = _payloadFormatter.FormatData(table, forceNoEscape: true);
        _payloadFormatter.InjectCommonData(form);
        _payloadFormatter.SignEventData(form, null);
        _request.Send(form, endpoint);
    }

    private void DropExcess()
    {
        if (_pendingEvents.Count > MaxPendingEvents)
            _pendingEvents.RemoveRange(_numberOfEventsCurrentlySending, _pendingEvents.Count - MaxPendingEvents);
    }

    /// <summary>A yes holds from its moment on, not for what happens to be waiting then.</summary>
    private void ForgetWhatCameBeforeConsent()
    {
        if (!_loggedWithoutConsent || !AnalyticsConsent.IsGiven)
            return;
        _loggedWithoutConsent = false;
        DiscardEvents();
    }
}

namespace Vessick.Networking.Utility;

/// <summary>What a request cache has gathered for one send; it decides how new data merges with what it holds.</summary>
public interface ICacheSubmission<TData>
{
    bool HasData { get; }
    void AddData(TData newData);
    TData GetData();
    void ClearData();

    /// <summary>The callbacks of all who added to it, told whether the send succeeded.</summary>
    Action<bool>? OnComplete { get; set; }
}

/// <summary>Spares the server: sends at once after a quiet while, and otherwise gathers until the interval is over.</summary>
public abstract class RequestCacheService<TData, TSubmission>(int timerIntervalInMilliseconds, int minimumTimerIntervalInMilliseconds, bool flushRequestsOnGamePause)
    : IService, ITimerListener where TSubmission : ICacheSubmission<TData>, new()
{
    protected readonly TSubmission _queuedSubmission = new();

    /// <summary>Takes what arrives while the queue is being sent.</summary>
    private readonly TSubmission _submissionBuffer = new();

    private int _timerIntervalInMilliseconds = timerIntervalInMilliseconds;
    private ITimerService? _timerService;
    private DateTime? _lastSubmitted;
    private bool _currentlySending;
    private bool _isFlushOwed;

    public ITimerSubscription? timerSubscription { get; private set; }

    public virtual void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public virtual void Initialize(Action<IService>? callback = null) => QvApplicationStatus.OnGamePaused += OnGamePaused;

    public virtual void Cleanup()
    {
        QvApplicationStatus.OnGamePaused -= OnGamePaused;
        StopTimer();
        Empty(_queuedSubmission);
        Empty(_submissionBuffer);
        _timerService = null;
    }

    public Task SubmitData(TData data, Action<bool>? onComplete = null)
    {
        var submission = _currentlySending ? _submissionBuffer : _queuedSubmission;
        submission.AddData(data);
        submission.OnComplete += onComplete;
        if (_currentlySending || timerSubscription is not null)
            return Task.CompletedTask;
        if (MillisecondsSinceLastSend > _timerIntervalInMilliseconds)
            return SendDataAndResetTimer();
        CreateSubmissionTimer();
        return Task.CompletedTask;
    }

    /// <summary>Sends now, also with nothing queued. During a send, what has come meanwhile follows right behind it.</summary>
    public Task Flush()
    {
        if (!_currentlySending)
            return SendDataAndResetTimer();
        _isFlushOwed |= _submissionBuffer.HasData;
        return Task.CompletedTask;
    }

    public void updateTimerInterval(int milliseconds) => _timerIntervalInMilliseconds = milliseconds;

    public void UpdateProgression(float progression) { }

    public void OnTimerEnded(long count)
    {
        timerSubscription = null;
        if (_queuedSubmission.HasData)
            SendDataAndResetTimer().Forget();
    }

    /// <summary>Sends what <see cref="_queuedSubmission"/> holds and tells its callbacks.</summary>
    protected abstract Task<bool> SendDataToNetworkService();

    /// <summary>A clock that was set back makes nobody wait longer than the interval.</summary>
    private double MillisecondsSinceLastSend => _lastSubmitted is { } last ? Math.Max(0, (GameTime.UtcNow - last).TotalMilliseconds) : double.MaxValue;

    private void OnGamePaused(bool paused)
    {
        if (paused && flushRequestsOnGamePause)
            Flush().Forget();
    }

    private async Task SendDataAndResetTimer()
    {
        _currentlySending = true;
        StopTimer();
        try
        {
            await SendDataToNetworkService();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        _currentlySending = false;
        _lastSubmitted = GameTime.UtcNow;
        Empty(_queuedSubmission);

        var isFlushOwed = _isFlushOwed;
        _isFlushOwed = false;
        if (!_submissionBuffer.HasData)
            return;
        _queuedSubmission.AddData(_submissionBuffer.GetData());
        _queuedSubmission.OnComplete = _submissionBuffer.OnComplete;
        Empty(_submissionBuffer);
        if (isFlushOwed)
            await SendDataAndResetTimer();
        else
            CreateSubmissionTimer();
    }

    private void CreateSubmissionTimer()
    {
        if (_timerService is null)
        {
            Log.Warning("RequestCacheService :: CreateSubmissionTimer called when timer service was null.");
            return;
        }
        timerSubscription = new TimerSubscription((long)Math.Max(_timerIntervalInMilliseconds - MillisecondsSinceLastSend, minimumTimerIntervalInMilliseconds));
        _timerService.Subscribe(this);
    }

    private void StopTimer()
    {
        _timerService?.Unsubscribe(this);
        timerSubscription = null;
    }

    private static void Empty(TSubmission submission)
    {
        submission.ClearData();
        submission.OnComplete = null;
    }
}

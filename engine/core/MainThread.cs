namespace Engine;

/// <summary>Holds what other threads, awaited tasks and delays have for a host's main thread until its next frame.</summary>
internal sealed class MainThread(GameHost host) : SynchronizationContext
{
    private readonly Lock _lock = new();
    private readonly List<(double At, TaskCompletionSource Done, BackgroundWork? Waiter)> _delays = [];
    private readonly List<(TaskCompletionSource Done, BackgroundWork? Waiter)> _ended = [];
    private List<(SendOrPostCallback Call, object? State)> _waiting = [];
    private List<(SendOrPostCallback Call, object? State)> _running = [];
    private bool _isPumping;

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (_lock)
            _waiting.Add((call, state));
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>A task that ends in the first frame after some seconds of the host's real clock; 0 is the next frame.</summary>
    public Task Delay(double seconds, CancellationToken cancel = default)
    {
        if (cancel.IsCancellationRequested)
            return Task.FromCanceled(cancel);
        // What waits for it goes on inside the frame that ends it, whatever other threads are doing.
        var (done, waiter) = (new TaskCompletionSource(), BackgroundWork.Current);
        lock (_lock)
            _delays.Add((host.Clock.RealSeconds + seconds, done, waiter));
        if (cancel.CanBeCanceled)
        {
            // Whoever waits again and again with one token must not fill it with what is over.
            var cancelled = cancel.Register(() => End(done, waiter, cancel));
            done.Task.ContinueWith(_ => cancelled.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
        }
        waiter?.Rest();
        return done.Task;
    }

    public bool HasDelay(double seconds)
    {
        lock (_lock)
            return _delays.Exists(delay => Math.Abs(delay.At - host.Clock.RealSeconds - seconds) < 1e-6);
    }

    /// <summary>Does nothing when it is called by something that it runs.</summary>
    public void Pump()
    {
        if (_isPumping)
            return;
        _isPumping = true;
        EndDelays(host.Clock.RealSeconds);
        lock (_lock)
            (_waiting, _running) = (_running, _waiting);
        foreach (var (call, state) in _running)
        {
            try
            {
                call(state);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        _running.Clear();
        _isPumping = false;
    }

    private static void End(TaskCompletionSource delay, BackgroundWork? waiter, CancellationToken cancel)
    {
        if (waiter is not null && !delay.Task.IsCompleted)
            waiter.GoOn(Ending(delay, cancel));
        else if (cancel.IsCancellationRequested)
            delay.TrySetCanceled(cancel);
        else
            delay.TrySetResult();
    }

    private static Action Ending(TaskCompletionSource delay, CancellationToken cancel) => () => End(delay, null, cancel);

    private void EndDelays(double now)
    {
        lock (_lock)
        {
            var left = 0;
            for (var i = 0; i < _delays.Count; i++)
            {
                if (_delays[i].At <= now)
                    _ended.Add((_delays[i].Done, _delays[i].Waiter));
                else if (!_delays[i].Done.Task.IsCompleted)
                    _delays[left++] = _delays[i];
            }
            _delays.RemoveRange(left, _delays.Count - left);
        }
        foreach (var (done, waiter) in _ended)
            End(done, waiter, CancellationToken.None);
        _ended.Clear();
    }
}

public static class TaskExtensions
{
    /// <summary>Lets a task go on by itself: nobody waits for it, and a failure is logged.</summary>
    public static async void Forget(this Task task)
    {
        await task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (task.Exception is { } failure)
            Log.Exception(failure.InnerException ?? failure);
    }
}

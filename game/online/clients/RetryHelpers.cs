namespace Harrowdell.Threading.Tasks;

/// <summary>Makes repeated attempts wait longer and longer. Its owner keeps it from one series of attempts to the next.</summary>
public class IncrementingRetryIntervalDelay(float[]? newRetryIntervals = null)
{
    private readonly float[] retryIntervalsInSeconds = newRetryIntervals ?? [0, 2.5f, 5, 10, 20];
    private int retryCount;

    public int RetryCount => retryCount;
    public float[] RetryIntervalsInSeconds => retryIntervalsInSeconds;
    public float CurrentRetryIntervalInSeconds => retryIntervalsInSeconds[retryCount];
    public bool RetryCountAtMaxInterval => retryCount >= retryIntervalsInSeconds.Length - 1;

    public static float[]? MakeAbsolute(float[]? retryIntervalDelays) => retryIntervalDelays is null ? null : Array.ConvertAll(retryIntervalDelays, Math.Abs);

    public void IncrementRetryCount()
    {
        if (!RetryCountAtMaxInterval)
            retryCount++;
    }

    public void ResetRetryCount() => retryCount = 0;

    public Task WaitForDelay() => WaitForDelay(CancellationToken.None);

    /// <summary>Ends early, as cancelled, when the token is.</summary>
    public Task WaitForDelay(CancellationToken cancellationToken) => GameTime.Delay(CurrentRetryIntervalInSeconds, cancellationToken);
}

/// <summary>Repeats a check until it succeeds, the pauses are used up, or nobody wants to know any more.</summary>
public static class ReattemptTask
{
    /// <summary>
    /// Returns at once. The callbacks come on whatever thread the last attempt or pause ended on; an attempt that throws ends the
    /// series without them.
    /// </summary>
    public static void RetryTask(
        Func<Task<bool>> task, IncrementingRetryIntervalDelay incrementingRetryIntervalDelay, CancellationToken cancellationToken,
        Action<bool>? onComplete = null, Action<bool>? onCancel = null) =>
        Run(task, incrementingRetryIntervalDelay, cancellationToken, onComplete, onCancel).Forget();

    private static async Task Run(
        Func<Task<bool>> task, IncrementingRetryIntervalDelay delay, CancellationToken cancel, Action<bool>? onComplete, Action<bool>? onCancel)
    {
        while (!cancel.IsCancellationRequested)
        {
            if (await task())
            {
                delay.ResetRetryCount();
                onComplete?.Invoke(true);
                return;
            }
            if (delay.RetryCountAtMaxInterval)
            {
                onComplete?.Invoke(false);
                return;
            }
            await delay.WaitForDelay(cancel).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            if (!cancel.IsCancellationRequested)
                delay.IncrementRetryCount();
        }
        onCancel?.Invoke(false);
    }
}

namespace Harrowdell.Threading.Tasks;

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

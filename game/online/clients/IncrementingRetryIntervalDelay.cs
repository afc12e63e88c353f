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

/*
 * Checks how ReattemptTask repeats a failing check with the pauses of an
 * IncrementingRetryIntervalDelay, and how a cancelled token ends it. Run notes the game's time at
 * each attempt, and Pass moves that time on in half seconds. The delay object carries its count
 * from one series to the next.
 */
using Harrowdell.Threading.Tasks;

namespace Tests.Online;

public class RetryTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>A check is repeated with growing pauses; a series that failed leaves one attempt for the next.</summary>
    [Theory]
    [InlineData(1, new[] { 0.0 }, true, 0)]
    [InlineData(3, new[] { 0, 0, 2.5 }, true, 0)]
    [InlineData(99, new[] { 0, 0, 2.5, 7.5, 17.5 }, false, 4)]
    public void Attempts_come_with_growing_pauses(int succeedsAt, double[] expected, bool result, int countAfter)
    {
        var delay = new IncrementingRetryIntervalDelay();
        var attempts = new List<double>();
        var results = new List<bool>();
        Run(delay, attempts, succeedsAt, CancellationToken.None, results.Add, _ => Assert.Fail("Nobody cancelled."));
        Pass(30);

        // The pauses are 0, 2.5, 5 and 10 seconds, which puts the five attempts at 0, 0, 2.5, 7.5
        // and 17.5. The 30 seconds passed above cover them all.
        Assert.Equal(expected, attempts);
        Assert.Equal([result], results);
        Assert.Equal(countAfter, delay.RetryCount);
        if (result)
            return;
        // The delay still has its count of 4, so the new series makes one attempt and gives up.
        // The list goes on from the first series, hence one more than expected.
        Run(delay, attempts, succeedsAt, CancellationToken.None, results.Add, null);
        Pass(60);
        Assert.Equal(expected.Length + 1, attempts.Count);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 3)]
    public void Cancelling_ends_a_pause_early(double after, int attemptsMade)
    {
        using var cancel = new CancellationTokenSource();
        var attempts = new List<double>();
        var cancelled = new List<bool>();
        if (after == 0)
            cancel.Cancel();
        Run(new IncrementingRetryIntervalDelay(), attempts, 99, cancel.Token, _ => Assert.Fail("The series went on."), cancelled.Add);
        // After five seconds the attempts at 0, 0 and 2.5 have been made and the next is due at
        // 7.5. With a token cancelled beforehand none is made.
        Pass(after);
        // Does nothing where the token was already cancelled. In the other case a single
        // half-second step must be enough to end the pause.
        cancel.Cancel();
        _host.Step(0.5);

        Assert.Equal([false], cancelled);
        Assert.Equal(attemptsMade, attempts.Count);
    }

    private void Run(
        IncrementingRetryIntervalDelay delay, List<double> attempts, int succeedsAt, CancellationToken cancel, Action<bool>? onComplete, Action<bool>? onCancel) =>
        _host.Run(() => ReattemptTask.RetryTask(
            () =>
            {
                attempts.Add(GameTime.RealSeconds);
                return Task.FromResult(attempts.Count >= succeedsAt);
            },
            delay, cancel, onComplete, onCancel));

    private void Pass(double seconds)
    {
        // Zero seconds make no step at all. The expected times are multiples of the half second,
        // so an attempt can fall exactly on one.
        for (; seconds > 0; seconds -= 0.5)
            _host.Step(0.5);
    }
}

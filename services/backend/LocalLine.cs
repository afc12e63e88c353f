using System.Runtime.CompilerServices;

namespace Services;

/// <summary>
/// The way between the game and the local server. The work is done by other threads and its answer comes on a later frame, as
/// from afar; whoever tests the game can cut the line, slow it down or have single calls fail.
/// </summary>
public sealed class LocalLine
{
    private readonly GameHost _host;
    private readonly Dictionary<string, (BackendReason Reason, int Times)> _failures = new(StringComparer.OrdinalIgnoreCase);
    private volatile bool _hasNetwork = true;
    private volatile bool _isServerUp = true;
    private int _underWay;

    internal LocalLine(GameHost host) => _host = host;

    /// <summary>Off: the device itself has no network.</summary>
    public bool HasNetwork { get => _hasNetwork; set => _hasNetwork = value; }

    /// <summary>Off: there is a network, but the server does not answer.</summary>
    public bool IsServerUp { get => _isServerUp; set => _isServerUp = value; }

    /// <summary>Seconds by which every answer is late.</summary>
    public double Delay { get; set; }

    /// <summary>Has the next calls of a name fail: "Saves.Save", "Functions.GetServerTimeAsTicks"; 0 times takes it back.</summary>
    public void Fail(string call, BackendReason reason, int times = 1)
    {
        lock (_failures)
            _failures[call] = (reason, times);
    }

    /// <summary>What happens to the next downloaded bundle on its way.</summary>
    public DownloadMishap NextDownload { get; set; }

    /// <summary>Has downloads travel on this line, too.</summary>
    public IContentSource Carry(IContentSource source) => new LocalDownloads(this, source);

    /// <summary>Has another thread answer, unless something is in the way.</summary>
    internal Task<T> Ask<T>(BackendArea area, Func<T> answer, [CallerMemberName] string call = "") =>
        Deliver(Disturbance(area, call) is { } failure ? Task.FromException<T>(failure) : Begin(() =>
        {
            try
            {
                return answer();
            }
            catch (Exception cause) when (cause is not BackendException)
            {
                // A full disk, another game that uses the same file, content that cannot be read: the server has trouble, and the game bears that.
                throw new BackendException(area, BackendReason.ServiceUnavailable, cause.Message, cause);
            }
        }));

    /// <summary>Brings the result of another thread's work to a later frame.</summary>
    internal async Task<T> Deliver<T>(Task<T> work)
    {
        await (Delay > 0 ? _host.Delay(Delay) : _host.NextFrame());
        return await work;
    }

    /// <summary>What was sent still arrives when the game closes, though nobody is left to hear the answer.</summary>
    internal void Drain() => SpinWait.SpinUntil(() => Volatile.Read(ref _underWay) == 0, TimeSpan.FromSeconds(2));

    private Task<T> Begin<T>(Func<T> work)
    {
        Interlocked.Increment(ref _underWay);
        return _host.InBackground(() =>
        {
            try
            {
                return Task.FromResult(work());
            }
            finally
            {
                Interlocked.Decrement(ref _underWay);
            }
        });
    }

    private BackendException? Disturbance(BackendArea area, string call)
    {
        if (!HasNetwork)
            return new BackendException(area, BackendReason.NoInternetConnection, "There is no network.");
        if (!IsServerUp)
            return new BackendException(area, BackendReason.ServiceUnavailable, "The server does not answer.");
        lock (_failures)
        {
            if (!_failures.TryGetValue($"{area}.{call}", out var failure) || failure.Times <= 0)
                return null;
            _failures[$"{area}.{call}"] = failure with { Times = failure.Times - 1 };
            return new BackendException(area, failure.Reason, $"{call} was told to fail.");
        }
    }
}

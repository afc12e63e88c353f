using System.Globalization;

namespace Services;

/// <summary>Collects in memory what would be sent, for developers to look at; nobody else ever gets it.</summary>
public sealed class LocalAnalytics : IAnalyticsCollector
{
    private const int MostKept = 200;

    private readonly Queue<string> _events = new();

    internal LocalAnalytics() { }

    public string SessionId { get; } = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);

    public string PrivacyAddress => "https://valkorim.example/privacy";

    public bool IsCollecting { get; private set; }

    /// <summary>The newest events, the oldest of them first.</summary>
    public IReadOnlyCollection<string> Events => _events;

    public void Start() => IsCollecting = true;

    public void Stop() => IsCollecting = false;

    public void RequestDeletion() => _events.Clear();

    public void Record(string name, IReadOnlyDictionary<string, object>? data = null)
    {
        if (!IsCollecting)
            return;
        if (_events.Count == MostKept)
            _events.Dequeue();
        _events.Enqueue(data is null ? name : $"{name} {string.Join(", ", data.Select(entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key}: {entry.Value}")))}");
    }

    public void Flush() { }
}

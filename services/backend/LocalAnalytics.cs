/*
 * Hands events to the current AnalyticsRecording under the name in Collector, but only between
 * Start and Stop; what is recorded before Start is dropped.
 */
using System.Globalization;

namespace Services;

/// <summary>Writes what would be sent to the <see cref="AnalyticsRecording"/>; nobody else ever gets it.</summary>
public sealed class LocalAnalytics : IAnalyticsCollector
{
    public const string Collector = "Ambrel";

    internal LocalAnalytics() { }

    public string SessionId { get; } = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);

    public string PrivacyAddress => "https://valkorim.example/privacy";

    public bool IsCollecting { get; private set; }

    public void Start() => IsCollecting = true;

    public void Stop() => IsCollecting = false;

    /// <summary>
    /// Deletes what is recorded whether or not collecting is on.
    /// </summary>
    public void RequestDeletion() => AnalyticsRecording.Current.Delete();

    public void Record(string name, IReadOnlyDictionary<string, object>? data = null)
    {
        if (IsCollecting)
            AnalyticsRecording.Current.Add(Collector, name, data?.AsEnumerable() ?? []);
    }

    /// <summary>
    /// Nothing waits here, since Record passes each event on at once.
    /// </summary>
    public void Flush() { }
}

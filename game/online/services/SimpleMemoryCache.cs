/*
 * Stores each value with its time of arrival and its duration, and lets a loop started by the
 * constructor sweep out what has expired until Cleanup is called. Expiry counts only at a sweep:
 * with sweeps every 1000 ms, a value kept for 1500 ms and added right after one is still found
 * until the sweep at about 2000 ms.
 */
namespace Vessick.Networking.Utility;

/// <summary>Keeps values by key for a while, and looks at intervals for those whose time is up.</summary>
public class SimpleMemoryCache<TValue>
{
    private readonly Dictionary<string, CacheEntry> _entries = [];
    private bool _isCleanedUp;

    public SimpleMemoryCache(int monitorTimeInMilliseconds) => Monitor(Math.Max(1, monitorTimeInMilliseconds) / 1000.0).Forget();

    /// <summary>
    /// A key already present is overwritten: its age starts again and the old callback is dropped
    /// uncalled.
    /// </summary>
    public void Add(string key, TValue value, int cacheDurationInMilliSeconds, Action<TValue>? onEntryEvicted = null) =>
        _entries[key] = new CacheEntry(value, cacheDurationInMilliSeconds, GameTime.UtcNow, onEntryEvicted);

    /// <summary>
    /// Removal by hand does not call onEntryEvicted; expiry does.
    /// </summary>
    public void Remove(string key) => _entries.Remove(key);

    /// <summary>Also tells the entry's age; -1 when there is none.</summary>
    public bool HasEntry(string key, out double milliseconds)
    {
        milliseconds = _entries.TryGetValue(key, out var entry) ? entry.Age : -1;
        return entry is not null;
    }

    public bool TryGetEntry(string key, out TValue? value)
    {
        value = _entries.TryGetValue(key, out var entry) ? entry.Value : default;
        return entry is not null;
    }

    public void Cleanup() => _isCleanedUp = true;

    private async Task Monitor(double seconds)
    {
        while (!_isCleanedUp)
        {
            // The copy lets entries be removed, and added by callbacks, during the walk.
            foreach (var (key, entry) in _entries.Where(pair => pair.Value.Age >= pair.Value.CacheDurationInMilliseconds).ToArray())
            {
                _entries.Remove(key);
                entry.OnEntryEvicted?.Invoke(entry.Value);
            }
            await GameHost.Current.Delay(seconds);
        }
    }

    private sealed record CacheEntry(TValue Value, int CacheDurationInMilliseconds, DateTime AddedAt, Action<TValue>? OnEntryEvicted)
    {
        public double Age => (GameTime.UtcNow - AddedAt).TotalMilliseconds;
    }
}

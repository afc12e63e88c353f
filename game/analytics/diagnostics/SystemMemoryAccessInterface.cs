/*
 * Turns the platform's answer about memory, a dictionary of texts, into typed numbers.
 * QueryMemoryParameters asks the platform and ConvertToMemoryInfo parses the answer into a
 * MemoryInfo; the other methods each derive one figure from such a record. Nothing is cached, so
 * two calls can see different moments. Who needs several figures that belong together should take
 * them from one MemoryInfo.
 */
using System.Globalization;
using Services;

namespace LBK.MemoryWatcher;

/// <summary>One look at the device's memory. What the device does not tell is 0.</summary>
public sealed record MemoryInfo(
    long DalvikPSS, int LastTrimLevel, bool LowMemory, long MemoryAvailable, long NativePSS, long OtherPSS,
    long Threshold, long Timestamp, long TotalMemory, long TotalPrivateDirty, long TotalPSS, long TotalSharedDirty)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"""
        MemoryInfo:
        Timestamp: {Timestamp}
        Memory Available: {MemoryAvailable} MB
        Total Memory: {TotalMemory} MB
        Total PSS: {TotalPSS} KB
        Last Trim Level: {LastTrimLevel}
        Total Private Dirty: {TotalPrivateDirty} KB
        Total Shared Dirty: {TotalSharedDirty} KB
        Native PSS: {NativePSS} KB
        Dalvik PSS: {DalvikPSS} KB
        Other PSS: {OtherPSS} KB
        Threshold: {Threshold} MB
        Low Memory: {LowMemory}
        """);
}

/// <summary>Reads what the platform says about its memory.</summary>
public class SystemMemoryAccessInterface
{
    /// <summary>
    /// The keys must match those of the platform's dictionary letter for letter: a key that is not
    /// found raises no error and reads as 0 or false.
    /// </summary>
    public const string KEY_TIMESTAMP = "timestamp";
    public const string KEY_MEMORY_AVAILABLE = IPlatform.AvailableMemoryKey;
    public const string KEY_TOTAL_MEMORY = IPlatform.TotalMemoryKey;
    public const string KEY_TOTAL_PSS = "totalPSS";
    public const string KEY_LAST_TRIM_LEVEL = "lastTrimLevel";
    public const string KEY_TOTAL_PRIVATE_DIRTY = "totalPrivateDirty";
    public const string KEY_TOTAL_SHARED_DIRTY = "totalSharedDirty";
    public const string KEY_NATIVE_PSS = "nativePSS";
    public const string KEY_DALVIK_PSS = "dalvikPSS";
    public const string KEY_OTHER_PSS = "otherPSS";
    public const string KEY_THRESHOLD = "threshold";
    public const string KEY_LOW_MEMORY = "lowMemory";

    /// <summary>
    /// The one place where the platform is asked, so an override here feeds the other methods of
    /// this class as well.
    /// </summary>
    public virtual MemoryInfo QueryMemoryParameters() => ConvertToMemoryInfo(Platform.Current.QueryMemory());

    /// <summary>
    /// The platform's own flag. It knows nothing of the percentage thresholds by which
    /// MemoryWatcherService.IsLowMemory decides.
    /// </summary>
    public bool IsLowMemory() => QueryMemoryParameters().LowMemory;

    /// <summary>No finite number when the total is unknown. Multiplied first, so that 150 of 1000 is 15 and not a hair more.</summary>
    public double PercentRAMRemaining()
    {
        var memory = QueryMemoryParameters();
        // 100.0 makes this a division of doubles, which does not throw on a total of 0: 0 of 0 is
        // NaN, 512 of 0 is infinity.
        return memory.MemoryAvailable * 100.0 / memory.TotalMemory;
    }

    public int GetAvailableRAMForApplicationMB() => (int)QueryMemoryParameters().MemoryAvailable;

    private static MemoryInfo ConvertToMemoryInfo(IReadOnlyDictionary<string, string>? values)
    {
        // The arguments go by position, and most are long: two that are swapped would still
        // compile and silently exchange their values. Keep the order of the record.
        return new MemoryInfo(
            Read<long>(KEY_DALVIK_PSS), Read<int>(KEY_LAST_TRIM_LEVEL), Read<bool>(KEY_LOW_MEMORY), Read<long>(KEY_MEMORY_AVAILABLE),
            Read<long>(KEY_NATIVE_PSS), Read<long>(KEY_OTHER_PSS), Read<long>(KEY_THRESHOLD), Read<long>(KEY_TIMESTAMP),
            Read<long>(KEY_TOTAL_MEMORY), Read<long>(KEY_TOTAL_PRIVATE_DIRTY), Read<long>(KEY_TOTAL_PSS), Read<long>(KEY_TOTAL_SHARED_DIRTY));

        // A null dictionary, a missing key and a text that does not parse all end as the default:
        // "12.5" read as long gives 0, "1" read as bool gives false.
        T Read<T>(string key) where T : struct, IParsable<T> => T.TryParse(values?.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : default;
    }
}

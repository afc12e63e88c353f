/*
 * Rates how scarce free memory is and notes the rating for crash reports. MemoryWatcherService
 * holds the configuration and always answers NoRisk; AndroidMemoryWatcherService overrides the
 * rating with a measured one and runs a loop that writes it to the crash reporter's metadata.
 * Initialize starts that loop and Cleanup stops it. GetMemoryRisk can be asked at any time,
 * whether or not the loop runs, and measures anew on each call.
 */
using System.Collections;
using System.Text;
using Services;

namespace LBK.MemoryWatcher;

/// <summary>
/// The numbers do not rise with the danger: HighRisk is 1 and LowRisk 3. Compare by name, not with
/// less or greater.
/// </summary>
public enum MemoryRiskLevel { NoRisk = 0, HighRisk = 1, MediumRisk = 2, LowRisk = 3 }

/// <summary>Watches the memory that the device has left.</summary>
public interface IMemoryWatcherService : IService
{
    MemoryRiskLevel GetMemoryRisk();
    bool IsLowMemory();
    MemoryWatcherConfig GetMemoryWatcherConfig();
}

/// <summary>A threshold is the percentage of free memory at or below which its risk begins.</summary>
public class MemoryWatcherConfig
{
    [Stored] public bool Enabled;
    [Stored] public int LowRiskThreshold = 70;
    [Stored] public int MediumRiskThreshold = 40;
    [Stored] public int HighRiskThreshold = 15;
    [Stored] public int MemoryCheckIntervalMillis = 60_000;

    public static MemoryWatcherConfig? Deserialize(string json) => Records.Read<MemoryWatcherConfig>(Encoding.UTF8.GetBytes(json), DataFormat.JSON);
}

/// <summary>For a device that tells nothing about its memory.</summary>
public class MemoryWatcherService : PassiveService, IMemoryWatcherService
{
    private readonly MemoryWatcherConfig _memoryWatcherConfig = new() { Enabled = true };

    public virtual MemoryRiskLevel GetMemoryRisk() => MemoryRiskLevel.NoRisk;

    /// <summary>
    /// Asks the virtual GetMemoryRisk, so a subclass that overrides the rating changes this answer
    /// too.
    /// </summary>
    public bool IsLowMemory() => GetMemoryRisk() == MemoryRiskLevel.HighRisk;

    public MemoryWatcherConfig GetMemoryWatcherConfig() => _memoryWatcherConfig;
}

/// <summary>Notes once a minute how scarce memory is, so that a crash report tells how it stood shortly before.</summary>
public class AndroidMemoryWatcherService : MemoryWatcherService
{
    private readonly SystemMemoryAccessInterface _memoryAccess = new();
    private Routine? _memoryReportLoop;

    public override void Initialize(Action<IService>? callback = null)
    {
        // A second call while the loop is kept starts no other; Cleanup clears the field, after
        // which a new start is possible.
        if (GetMemoryWatcherConfig().Enabled)
            _memoryReportLoop ??= Routine.StartKept(CheckLoop());
    }

    public override void Cleanup()
    {
        _memoryReportLoop?.Stop();
        _memoryReportLoop = null;
    }

    public override MemoryRiskLevel GetMemoryRisk()
    {
        var (percentFree, config) = (_memoryAccess.PercentRAMRemaining(), GetMemoryWatcherConfig());
        // Tested from the lowest threshold up, so they must rise from high to low risk. With the
        // defaults 15 is HighRisk, 40 MediumRisk, 41 LowRisk and 71 NoRisk. An unknown total gives
        // NaN or infinity, which fails each test and ends as NoRisk.
        return percentFree <= config.HighRiskThreshold ? MemoryRiskLevel.HighRisk
            : percentFree <= config.MediumRiskThreshold ? MemoryRiskLevel.MediumRisk
            : percentFree <= config.LowRiskThreshold ? MemoryRiskLevel.LowRisk
            : MemoryRiskLevel.NoRisk;
    }

    private static void AddMemoryRiskToAnalytics(MemoryRiskLevel risk) => CrashReports.Current.AddMetadata("MemoryWatcher", "MemoryRiskLevel", risk.ToString());

    private IEnumerator CheckLoop()
    {
        // Read once, when the loop starts, so a later change of the interval has no effect on it.
        // Dividing by a float keeps fractions: 1500 ms waits 1.5 seconds.
        var wait = Wait.RealSeconds(GetMemoryWatcherConfig().MemoryCheckIntervalMillis / 1000f);
        while (true)
        {
            AddMemoryRiskToAnalytics(GetMemoryRisk());
            yield return wait;
        }
    }
}

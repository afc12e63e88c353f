namespace Services;

/// <summary>Files a report for every error that is logged and for an exception that ends the program.</summary>
public interface ICrashReports
{
    /// <summary>Sees each new report first; false discards it.</summary>
    event Func<CrashReport, bool>? OnError;

    /// <summary>Completes each report before it is filed; false discards it.</summary>
    event Func<CrashReport, bool>? OnSend;

    /// <summary>Whether the run before this one came to no clean end. Known once the reporter has started.</summary>
    bool LastRunCrashed { get; }

    void Start();

    /// <summary>Has all reports to come carry a value.</summary>
    void AddMetadata(string section, string key, string value);

    /// <summary>Notes a step of the player; a report tells the last ones.</summary>
    void LeaveBreadcrumb(string message);
}

/// <summary>The door to the running game's crash reporter.</summary>
public static class CrashReports
{
    private static readonly HostLocal<ICrashReports> s_current = new(() => GameHost.Current.Part<LocalCrashReports>());

    public static ICrashReports Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

public sealed record Breadcrumb(DateTime Time, string Message);

/// <summary>What went wrong, and what the game was doing then.</summary>
public sealed record CrashReport(DateTime Time, string Message, bool Unhandled, string[] Stack, Breadcrumb[] Breadcrumbs)
{
    /// <summary>Values by section and key.</summary>
    public Dictionary<string, Dictionary<string, string>> Metadata { get; init; } = [];

    public List<string> FeatureFlags { get; init; } = [];

    public void AddMetadata(string section, string key, string value)
    {
        Metadata.TryAdd(section, []);
        Metadata[section][key] = value;
    }
}

namespace Vessick.Presentation;

/// <summary>Holds the floating lamp's template and settings; the lamp flies under its object.</summary>
public class FloatingAdsManager : Singleton<FloatingAdsManager>
{
    [Stored] public Template? floatingAdObject;

    /// <summary>Counted from 1.</summary>
    [Stored] public int minimumEpisode;

    [Stored] public FloatingAdData? defaultFloatingAdData;
    [Stored] public FloatingAdData? eventFloatingAdData;

    public Template? FloatingAdObject => floatingAdObject;
    public int MinimumEpisode => minimumEpisode;
    public FloatingAdData? DefaultFloatingAdData => defaultFloatingAdData;
    public FloatingAdData? EventFloatingAdData => eventFloatingAdData;
}

/// <summary>The manager's settings without its template.</summary>
public class FloatingAdConfigurationData : Component
{
    [Stored] public int minimumEpisode;
    [Stored] public FloatingAdData? defaultFloatingAdData;
    [Stored] public FloatingAdData? eventFloatingAdData;
}

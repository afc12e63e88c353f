namespace Services;

/// <summary>Hears how the start of the watch over adverts went.</summary>
public interface IAdQualityListener
{
    void OnStarted();

    void OnStartFailed(int code, string message);
}

public sealed record AdQualityConfig(string? UserId, IAdQualityListener Listener);

/// <summary>Stands in for a service that watches over the adverts a player is shown. The tower's own need no watching.</summary>
public sealed class LocalAdQuality
{
    private const int NoNetwork = 1;

    /// <summary>Whom it was started for.</summary>
    public string? UserId { get; private set; }

    public void Start(string applicationKey, AdQualityConfig config)
    {
        ArgumentException.ThrowIfNullOrEmpty(applicationKey);
        UserId = config.UserId;
        var host = GameHost.Current;
        host.Post(host.Part<LocalBackend>().Line.HasNetwork ? config.Listener.OnStarted : () => config.Listener.OnStartFailed(NoNetwork, "There is no network."));
    }
}

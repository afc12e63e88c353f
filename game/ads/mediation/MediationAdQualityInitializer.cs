/*
 * Hands the ad network's key and the player's id to the local ad quality service once the network
 * side is initialized. Created either runs Initialize at once or leaves it on the OnInitialized
 * event. The key comes from the first MediationSettings in AdManager's data, and AdQualitySdkInit
 * only logs how the start went.
 */
using Services;

namespace Vessick.Networking;

/// <summary>Starts the watch over the ads as soon as the player is known.</summary>
public class MediationAdQualityInitializer : Component
{
    protected override void Created()
    {
        if (NetworkInitializer.IsInitialized)
            Initialize();
        else
            NetworkInitializer.OnInitialized += Initialize;
    }

    protected override void Destroyed() => NetworkInitializer.OnInitialized -= Initialize;

    private void Initialize()
    {
        var config = new AdQualityConfig(NetworkInitializer.AuthenticationClient?.UserId, new AdQualitySdkInit());
        if (AdUtils.AppKey is { Length: > 0 } key)
            GameHost.Current.Part<LocalAdQuality>().Start(key, config);
        else
            Log.Error("Unable to retrieve appKey when initializing MediationAdQuality");
        // Runs on both paths: removing a handler that was never added does nothing, and a later
        // OnInitialized does not start the watch again.
        NetworkInitializer.OnInitialized -= Initialize;
    }
}

public class AdQualitySdkInit : IAdQualityListener
{
    public void OnStarted() => Log.Info("Ambrel: adQualitySdkInitSuccess");

    public void OnStartFailed(int code, string message) => Log.Info($"Ambrel: adQualitySdkInitFailed: {code} - {message}");
}

/// <summary>The ad network's own settings.</summary>
[Record]
public class MediationSettings : DataAsset
{
    [Stored] public string applicationKey = "";
}

public static class AdUtils
{
    /// <summary>None without the settings.</summary>
    public static string? AppKey => AdManager.AdsData.OfType<MediationSettings>().FirstOrDefault()?.applicationKey;
}

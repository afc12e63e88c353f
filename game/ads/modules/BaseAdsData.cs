/*
 * Holds the on/off switch that the ad modules share and the default steps for starting a network.
 * Switching goes through SetEnabled, which a subclass can widen with checks or a fetch. In an
 * initializer, Initialize falls through to ApplyDefaultInitialize, and ApplyDefaultPermissions
 * goes by way of SetPermission to SetGDPR, so a subclass has to supply the default start and the
 * consent call.
 */
namespace Vessick.Networking;

/// <summary>Something of the ads that can be switched off.</summary>
public abstract class BaseAdsData : IAdsData
{
    [Stored] protected bool isEnabled = true;

    public abstract string Id { get; }
    public virtual bool IsEnabled { get => isEnabled; set => isEnabled = value; }

    public virtual void SetEnabled(bool enabled) => IsEnabled = enabled;
}

public abstract class BaseAudioAdsData : BaseAdsData, IAudioAdsData
{
    public abstract void PauseAll();

    public abstract void ResumeAll();
}

public abstract class BaseAdsModuleData : BaseAdsData
{
    public virtual void ReportAdAnalytics(string eventName, string placementId) =>
        Log.Info($"Ads Analytics not implemented for {eventName} PlacementId {placementId} ");

    public virtual void OnApplicationPause(bool paused) { }
}

/// <summary>Starts an ad network and hands it what the player has allowed.</summary>
public abstract class AdsModuleInitializerData : BaseAdsModuleData, IAdsInitializer
{
    public virtual void Initialize(params object[] parameters)
    {
        // Parameters are only reported here, not used: a module that can take them has to override
        // this.
        if (parameters.Length > 0)
            Log.Warning($"Attempting to Initialize {GetType().Name} with unhandled parameters. Using Default");
        ApplyDefaultInitialize();
    }

    public abstract void ApplyDefaultInitialize();

    public virtual void ShowTestSuite() => Log.Info($"Test Suite not implemented for {GetType().Name}");

    public virtual void SetPermission(string key, params object[] parameters)
    {
        // Other keys are dropped without a word.
        if (key == PermissionKeys.GDPR)
            SetGDPR(parameters);
    }

    /// <summary>
    /// Reaches SetGDPR as an array of one element, false, so the default is no consent.
    /// </summary>
    public virtual void ApplyDefaultPermissions() => SetPermission(PermissionKeys.GDPR, false);

    public abstract void SetGDPR(params object[] parameters);

    public static class PermissionKeys
    {
        public const string GDPR = "GDPR";
    }
}

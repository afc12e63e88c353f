/*
 * Sets out what can be asked of an ad module, whatever network stands behind it. An initializer
 * joins configuration, permissions and news of a pause; a provider is configured, asked whether an
 * ad is there, and shown with actions for the ways a show can end. Rewarded and banner providers
 * add one duty each, and audio ads stand apart with only pause and resume.
 */
namespace Vessick.Networking;

/// <summary>A module of the ad manager: a plain object, kept in a data asset.</summary>
public interface IAdsData
{
    string Id { get; }

    void SetEnabled(bool enabled);
}

public interface IAdProviderConfiguration
{
    void Initialize(params object[] parameters);
    void ApplyDefaultInitialize();
    void ShowTestSuite();
}

public interface IAdProviderPermissions
{
    /// <summary>
    /// The parameters are untyped, so the key settles what they must be; for GDPR the default
    /// passes one bool.
    /// </summary>
    void SetPermission(string key, params object[] parameters);
    void ApplyDefaultPermissions();
    void SetGDPR(params object[] parameters);
}

/// <summary>Starts an ad network.</summary>
public interface IAdsInitializer : IAdsData, IAdProviderConfiguration, IAdProviderPermissions
{
    void OnApplicationPause(bool paused);
}

/// <summary>Fetches and shows ads of one kind.</summary>
public interface IAdsProvider : IAdsData
{
    bool IsAvailable { get; }
    bool IsShowing { get; }

    bool IsCappedOrPaced(string? placementId);
    void OnApplicationPause(bool paused);
    bool IsCompatiblePlatform();
    void Configure();
    /// <summary>
    /// The placement and all four actions may be null; only the failure carries a text.
    /// </summary>
    void Show(string? placementId, Action? onComplete, Action<string>? onFailure, Action? onAborted, Action? onClosed);
}

public interface IRewardedAdsProvider : IAdsProvider
{
    void Cleanup();
}

public interface IInterstitialAdsProvider : IAdsProvider;

public interface IBannerAdsProvider : IAdsProvider
{
    void Hide();
}

public enum BannerAdPositions { Top = 0, Bottom = 1 }

public interface IBannerAdListener
{
    /// <summary>The height is in pixels.</summary>
    void OnBannerAdDisplayed(BannerAdPositions position, int height);

    void OnBannerAdClosed();
}

public interface IAudioAdsData
{
    void PauseAll();
    void ResumeAll();
}

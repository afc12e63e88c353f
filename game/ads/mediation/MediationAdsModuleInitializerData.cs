using Services;

namespace Vessick.Networking;

/// <summary>Starts the ad network, tells it what it may know of the player, and starts the watch over its ads.</summary>
[Record]
public class MediationAdsModuleInitializerData : AdsModuleInitializerData
{
    public const string AdQualityObjectName = "MediationAdQuality";

    [Stored] public string applicationKey = "";
    [Stored] public bool monitorNetworkConnectivityStatus;

    /// <summary>What the network is told is not so: that the player opted out, that the game is meant for children.</summary>
    [Stored] public string[] deniedMetaDataKeys = [];

    public override string Id => nameof(MediationAdsModuleInitializerData);
    public string AppKey => applicationKey;

    internal static IAdNetwork Network => GameHost.Current.Part<LocalAdNetwork>();

    /// <summary>Takes a key and an ad unit, or nothing.</summary>
    public override void Initialize(params object[] parameters)
    {
        if (parameters.Length != 2 || !TryStart(parameters[0], parameters[1]))
            ApplyDefaultInitialize();
        Network.TrackNetworkState(monitorNetworkConnectivityStatus);
        foreach (var key in deniedMetaDataKeys)
            Network.SetMetaData(key, bool.FalseString);

        // Both outlive a reset of the game.
        AdvertView.ExternalLoad();
        var scenes = GameHost.Current.Scenes;
        if (scenes.Kept.Find<MediationAdQualityInitializer>() is null)
            scenes.Kept.Add(AdQualityObjectName).Add<MediationAdQualityInitializer>();
    }

    public override void ApplyDefaultInitialize()
    {
        Log.Info("Mediation Ads Module Initialising.");
        Network.Start(AppKey, IAdNetwork.RewardedVideo);
    }

    public override void SetGDPR(params object[] parameters)
    {
        try
        {
            Network.SetConsent(parameters.Length > 0 && (bool)parameters[0]);
        }
        catch (Exception failure)
        {
            Log.Info($"Applying Default Settings after attempting to set consent failed. Caught the following error {failure}");
            Network.SetConsent(false);
        }
    }

    public override void ShowTestSuite() => Network.LaunchTestSuite();

    public override void OnApplicationPause(bool paused) => Network.OnApplicationPause(paused);

    private static bool TryStart(object key, object adUnit)
    {
        try
        {
            Network.Start((string)key, (string)adUnit);
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"Custom Initialize Failed. Applying Default Initialize. Exception caught: {failure}");
            return false;
        }
    }
}

[Record]
public class MediationAdsModuleInitializerDataAsset : BaseAdsModuleInitializerDataAsset<MediationAdsModuleInitializerData>;

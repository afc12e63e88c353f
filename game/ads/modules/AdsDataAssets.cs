/*
 * Wraps an ad module in a data asset and lets code ask for it through the interface of its kind,
 * without knowing the concrete type. BaseAdsDataAsset stores the module and passes on its Id; the
 * generic classes below it narrow T and add the matching asset interface. A rewarded, interstitial
 * or banner asset answers both as a general provider and as its own kind, with the same stored
 * object.
 */
namespace Vessick.Networking;

/// <summary>A data asset that holds an ad module.</summary>
public interface IAdsDataAsset<out TModule>
{
    string Id { get; }
    TModule Data { get; }
}

public interface IAdsInitializerAsset : IAdsDataAsset<IAdsInitializer>;

public interface IAdsProviderAsset : IAdsDataAsset<IAdsProvider>;

public interface IRewardedAdsProviderAsset : IAdsDataAsset<IRewardedAdsProvider>;

public interface IInterstitialAdsProviderAsset : IAdsDataAsset<IInterstitialAdsProvider>;

public interface IBannerAdsProviderAsset : IAdsDataAsset<IBannerAdsProvider>;

public abstract class BaseAdsDataAsset<T> : DataAsset where T : BaseAdsData
{
    /// <summary>
    /// The null! only quiets the compiler: as long as nothing is stored here, Data gives null and
    /// Id throws.
    /// </summary>
    [Stored] protected T _data = null!;

    public T Data => _data;
    public string Id => _data.Id;
}

public abstract class BaseAdsModuleDataAsset<T> : BaseAdsDataAsset<T> where T : BaseAdsModuleData;

public abstract class BaseAdsModuleInitializerDataAsset<T> : BaseAdsDataAsset<T>, IAdsInitializerAsset where T : AdsModuleInitializerData
{
    /// <summary>
    /// Explicit, because an interface member must be matched by its exact return type, and the
    /// public Data returns T.
    /// </summary>
    IAdsInitializer IAdsDataAsset<IAdsInitializer>.Data => Data;
}

public abstract class BaseAdsModuleProviderDataAsset<T> : BaseAdsDataAsset<T>, IAdsProviderAsset where T : AdsModuleProviderData
{
    IAdsProvider IAdsDataAsset<IAdsProvider>.Data => Data;
}

public abstract class RewardedAdsModuleProviderDataAsset<T> : BaseAdsModuleProviderDataAsset<T>, IRewardedAdsProviderAsset
    where T : RewardedAdsModuleProviderData
{
    IRewardedAdsProvider IAdsDataAsset<IRewardedAdsProvider>.Data => Data;
}

public abstract class InterstitialAdsModuleProviderDataAsset<T> : BaseAdsModuleProviderDataAsset<T>, IInterstitialAdsProviderAsset
    where T : InterstitialAdsModuleProviderData
{
    IInterstitialAdsProvider IAdsDataAsset<IInterstitialAdsProvider>.Data => Data;
}

public abstract class BannerAdsModuleProviderDataAsset<T> : BaseAdsModuleProviderDataAsset<T>, IBannerAdsProviderAsset where T : BannerAdsModuleProviderData
{
    IBannerAdsProvider IAdsDataAsset<IBannerAdsProvider>.Data => Data;
}

public abstract class BaseAudioAdsDataAsset : BaseAdsDataAsset<BaseAudioAdsData>;

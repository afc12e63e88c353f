using System.Globalization;

namespace Vessick.Networking;

/// <summary>The one door to ads: keeps the switches, picks a provider and stops the game's time while an ad is up.</summary>
public class AdManager : Component
{
    /// <summary>The placement that every rewarded ad of the game uses.</summary>
    public const string DefaultRewardedVideo = "DefaultRewardedVideo";

    public const string GDPR_SAVE_KEY = "Qv_Ads_HasGDPRConsent";
    public const string ADS_SAVE_KEY = "Qv_AdsEnabled";
    public const string BANNERS_SAVE_KEY = "Qv_Ads_BannersEnabled";
    public const string INTERSTITIALS_SAVE_KEY = "Qv_Ads_InterstitialsEnabled";
    public const string REWARDED_SAVE_KEY = "Qv_Ads_RewardedEnabled";

    /// <summary>A developer's preference, read at the start.</summary>
    public const string UseFakeAdProvidersKey = "DebugSetting/UseFakeAdProviders";

    public const string SHOW_AD_ERROR_NO_PROVIDERS = "ShowAds() was called but there were no {0} providers available to show";
    public const string SHOW_AD_ERROR_NO_ADS = "ShowAds() was called but there were no {0} ads available";
    public const string SHOW_AD_ERROR_DISABLED = "ShowAds() was called ads are disabled for {0}";

    internal const string RewardedKind = "Rewarded Ads";
    internal const string InterstitialKind = "Interstitial Ads";
    internal const string BannerKind = "Banner Ads";

    private static readonly HostLocal<State> Local = new(static () => new State());

    public static event Action? OnAdStart { add => Now.Started += value; remove => Now.Started -= value; }
    public static event Action? OnAdClose { add => Now.Closed += value; remove => Now.Closed -= value; }

    /// <summary>An ad was completed, failed or was aborted; time runs again.</summary>
    public static event Action? OnAdComplete { add => Now.Completed += value; remove => Now.Completed -= value; }

    public static event Action? OnRewardedAdAvailable { add => Now.Available += value; remove => Now.Available -= value; }

    public static AdManager? Instance => Now.Instance;
    public static List<IBannerAdListener> bannerAdListeners => Now.BannerListeners;

    /// <summary>The records of <c>content/ads/</c>: modules, settings, adverts.</summary>
    public static IReadOnlyList<object> AdsData => Engine.Assets.System.Records("ads");

    /// <summary>Consent to personalised ads.</summary>
    public static bool HasGDPRConsent
    {
        get => Now.HasConsent;
        set
        {
            Now.HasConsent = Store(GDPR_SAVE_KEY, value);
            Now.Initializers.ForEach(initializer => initializer.SetGDPR(value));
        }
    }

    /// <summary>The switch above those of the three kinds.</summary>
    public static bool AdsEnabled
    {
        get => Now.AdsEnabled;
        set
        {
            Now.AdsEnabled = Store(ADS_SAVE_KEY, value);
            UpdateAll();
        }
    }

    public static bool RewardedAdsEnabled { get => Now.Rewarded.IsEnabled; set => Now.Rewarded.Switch(Store(REWARDED_SAVE_KEY, value)); }

    public static bool InterstitialAdsEnabled { get => Now.Interstitials.IsEnabled; set => Now.Interstitials.Switch(Store(INTERSTITIALS_SAVE_KEY, value)); }

    public static bool BannerAdsEnabled
    {
        get => Now.Banners.IsEnabled;
        set
        {
            Now.Banners.Switch(Store(BANNERS_SAVE_KEY, value));
            if (!value)
                Now.BannerSearch.Stop();
        }
    }

    public static bool IsRewardAdsPlatformCompatible => Now.Rewarded.IsCompatible;
    public static bool IsInterstitialAdsPlatformCompatible => Now.Interstitials.IsCompatible;
    public static bool IsBannerAdsPlatformCompatible => Now.Banners.IsCompatible;
    public static bool RewardedAdAvailable => Now.Rewarded.IsAvailable;
    public static bool InterstitialAdAvailable => Now.Interstitials.IsAvailable;
    public static bool BannerAdAvailable => Now.Banners.IsAvailable;

    private static State Now => Local.Value;

    public static void Init()
    {
        if (Instance is not null)
            return;
        QvPlayerPrefs.Init();
        Now.Instance = GameHost.Current.Scenes.Active.Add(nameof(AdManager)).Add<AdManager>();
        Log.Info("AdManager created");
        CreateRealProviders();
        HasGDPRConsent = QvPlayerPrefs.GetBool(GDPR_SAVE_KEY);
        AdsEnabled = QvPlayerPrefs.GetBool(ADS_SAVE_KEY, true);
        BannerAdsEnabled = QvPlayerPrefs.GetBool(BANNERS_SAVE_KEY);
        InterstitialAdsEnabled = QvPlayerPrefs.GetBool(INTERSTITIALS_SAVE_KEY);
        RewardedAdsEnabled = QvPlayerPrefs.GetBool(REWARDED_SAVE_KEY, true);
        if (QvPlayerPrefs.GetBool(UseFakeAdProvidersKey))
            CreateFakeProviders();
        Now.Initializers.ForEach(static initializer => initializer.Initialize());
        Array.ForEach(Now.Kinds, static kind => kind.Configure());
    }

    public static void ShowRewardedAd(string placementId, Action? onSuccess, Action<string>? onFailure, Action? onAborted, Action? onClosed) =>
        Show(Now.Rewarded, provider => !provider.IsCappedOrPaced(placementId), placementId, onSuccess, onFailure, onAborted, onClosed);

    public static void ShowInterstitialAd(string placementId, Action? onComplete, Action<string>? onFailure, Action? onAbort, Action? onClose) =>
        Show(Now.Interstitials, static _ => true, placementId, onComplete, onFailure, onAbort, onClose);

    public static void ShowBannerAd()
    {
        if (!Now.Banners.IsOn)
            Log.Info(Describe(SHOW_AD_ERROR_DISABLED, BannerKind));
        else if (Instance is { } owner)
            Now.BannerSearch.Start(owner, TryShowBanner);
    }

    public static void HideBannerAds()
    {
        Now.BannerSearch.Stop();
        Now.Banners.Providers.OfType<IBannerAdsProvider>().FirstOrDefault()?.Hide();
    }

    /// <summary>Tells every provider whether it is switched on.</summary>
    public static void UpdateAll() => Array.ForEach(Now.Kinds, static kind => kind.Switch(kind.IsEnabled));

    internal static void NotifyRewardedAdAvailable() => Now.Available.Each();

    internal static string Describe(string failure, string kind) => string.Format(CultureInfo.InvariantCulture, failure, kind);

    internal static bool Store(string key, bool value)
    {
        QvPlayerPrefs.SetBool(key, value);
        return value;
    }

    protected override void Created() => GameHost.Current.Paused += OnApplicationPause;

    protected override void Destroyed()
    {
        GameHost.Current.Paused -= OnApplicationPause;
        foreach (var provider in Now.Rewarded.Providers.OfType<IRewardedAdsProvider>())
        {
            provider.Cleanup();
            provider.SetEnabled(false);
        }
        // An ad that is still up has nobody left to report to.
        TimeScale.Release(Now);
        Now.Instance = null;
    }

    private static void CreateRealProviders()
    {
        Now.Initializers = [.. AdsData.OfType<IAdsInitializerAsset>().Select(static asset => asset.Data)];
        Now.Rewarded.Providers = [.. AdsData.OfType<IRewardedAdsProviderAsset>().Select(static asset => asset.Data)];
        Now.Interstitials.Providers = [.. AdsData.OfType<IInterstitialAdsProviderAsset>().Select(static asset => asset.Data)];
        Now.Banners.Providers = [.. AdsData.OfType<IBannerAdsProviderAsset>().Select(static asset => asset.Data)];
    }

    private static void CreateFakeProviders()
    {
        Now.Initializers = [new FakeAdsModuleInitializerData()];
        Now.Rewarded.Providers = [new FakeRewardedAdsModuleProviderData()];
        Now.Interstitials.Providers = [new FakeInterstitialAdsModuleProviderData()];
        Now.Banners.Providers = [new FakeBannerAdsModuleProviderData()];
    }

    private static void Show(
        Kind kind, Predicate<IAdsProvider> mayShow, string placementId, Action? onComplete, Action<string>? onFailure, Action? onAborted, Action? onClosed)
    {
        if (kind.IsOn && kind.Providers.Count == 0)
        {
            Refuse(SHOW_AD_ERROR_NO_PROVIDERS, Log.Error);
            return;
        }
        if (!kind.IsOn || kind.Providers.Find(provider => provider.IsAvailable && mayShow(provider)) is not { } chosen)
        {
            Refuse(SHOW_AD_ERROR_NO_ADS, Log.Info);
            return;
        }
        TimeScale.Pause(Now);
        Now.Started.Each();
        chosen.Show(
            placementId, onComplete + OnAdWatchComplete, onFailure + (static _ => OnAdWatchComplete()), onAborted + OnAdWatchComplete,
            onClosed + (static () => Now.Closed.Each()));

        void Refuse(string failure, Action<string> log)
        {
            var text = Describe(failure, kind.Name);
            onFailure.Each(text);
            log(text);
        }
    }

    private static void OnAdWatchComplete()
    {
        TimeScale.Release(Now);
        Now.Completed.Each();
    }

    private static bool TryShowBanner()
    {
        var banner = Now.Banners.Providers.Find(static provider => provider.IsAvailable);
        banner?.Show(null, null, null, null, null);
        return banner is not null;
    }

    private void OnApplicationPause(bool paused)
    {
        Now.Initializers.ForEach(initializer => initializer.OnApplicationPause(paused));
        foreach (var provider in Now.Kinds.SelectMany(static kind => kind.Providers))
            provider.OnApplicationPause(paused);
        if (!paused)
            UpdateAll();
    }

    /// <summary>The providers of one kind of ad, and its switch.</summary>
    private sealed class Kind(string name)
    {
        public string Name => name;
        public List<IAdsProvider> Providers { get; set; } = [];
        public bool IsEnabled { get; private set; } = true;
        public bool IsOn => IsEnabled && AdsEnabled;
        public bool IsCompatible => Providers.Exists(static provider => provider.IsCompatiblePlatform());
        public bool IsAvailable => IsOn && Providers.Exists(static provider => provider.IsAvailable);

        public void Switch(bool enabled)
        {
            IsEnabled = enabled;
            Providers.ForEach(provider => provider.SetEnabled(IsOn));
        }

        public void Configure()
        {
            foreach (var provider in Providers)
            {
                provider.Configure();
                provider.SetEnabled(IsEnabled);
            }
        }
    }

    private sealed class State
    {
        public readonly Kind Rewarded = new(RewardedKind);
        public readonly Kind Interstitials = new(InterstitialKind);
        public readonly Kind Banners = new(BannerKind);
        public readonly List<IBannerAdListener> BannerListeners = [];
        public readonly BannerSearch BannerSearch = new();
        public List<IAdsInitializer> Initializers = [];
        public AdManager? Instance;
        public Action? Started;
        public Action? Closed;
        public Action? Completed;
        public Action? Available;
        public bool HasConsent;
        public bool AdsEnabled = true;

        public Kind[] Kinds => [Rewarded, Interstitials, Banners];
    }
}

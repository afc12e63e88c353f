/*
 * Routes requests for rewarded, interstitial and banner ads to the first available provider of the
 * kind, and keeps the switches that decide whether they may run. Init must come first: it creates
 * the kept component, takes the modules and sets up initializers and providers. The setters store
 * a switch and push it to the providers, where SetEnabled also triggers a fetch. Rewarded and
 * interstitial ads pause time until the provider reports success or failure. The static members
 * share one State object, reached through Now.
 */
namespace Harrowdell.Ads;

/// <summary>The older, simpler door to ads, without aborts, caps and notifications. The game does not start it.</summary>
public class QvAdManager : Component
{
    private const string Folder = "Ads";

    private static readonly HostLocal<State> Local = new(static () => new State());

    /// <summary>
    /// Null once the component is gone, which lets Init run again.
    /// </summary>
    public static QvAdManager? Instance => Now.Instance.IsAlive() ? Now.Instance : null;
    public static List<IBannerAdListener> bannerAdListeners => Now.BannerListeners;

    public static bool HasGDPRConsent
    {
        get => Now.HasConsent;
        set
        {
            Now.HasConsent = AdManager.Store(AdManager.GDPR_SAVE_KEY, value);
            foreach (var initializer in All<QvAdProviderInitializer>())
                initializer.SetGDPR(value);
        }
    }

    public static bool AdsEnabled
    {
        get => Now.AdsEnabled;
        set
        {
            // The kinds keep their own switches: with ads off and rewarded on, rewarded providers
            // get false, and turning ads on again gives them true.
            Now.AdsEnabled = AdManager.Store(AdManager.ADS_SAVE_KEY, value);
            UpdateAll();
        }
    }

    public static bool RewardedAdsEnabled
    {
        get => Now.Rewarded;
        set => Push<QvRewardedAdProvider>(Now.Rewarded = AdManager.Store(AdManager.REWARDED_SAVE_KEY, value));
    }

    public static bool InterstitialAdsEnabled
    {
        get => Now.Interstitials;
        set => Push<QvInterstitialAdProvider>(Now.Interstitials = AdManager.Store(AdManager.INTERSTITIALS_SAVE_KEY, value));
    }

    public static bool BannerAdsEnabled
    {
        get => Now.Banners;
        set
        {
            Push<QvBannerAdProvider>(Now.Banners = AdManager.Store(AdManager.BANNERS_SAVE_KEY, value));
            // A search still under way would otherwise go on looking for a banner that is no
            // longer wanted.
            if (!value)
                Now.BannerSearch.Stop();
        }
    }

    private static State Now => Local.Value;

    /// <summary>Takes initializers and providers; without any, those of the content.</summary>
    public static void Init(IReadOnlyList<object>? modules = null)
    {
        if (Instance is not null)
            return;
        QvPlayerPrefs.Init();
        Now.Instance = GameHost.Current.Scenes.Kept.Add(nameof(QvAdManager)).Add<QvAdManager>();
        // The modules must be in place before the consent and AdsEnabled setters, which pass their
        // values on to them. Consent goes out before Initialize, so initializers have it when they
        // start.
        Now.Modules = modules ?? Engine.Assets.System.Records(Folder);
        HasGDPRConsent = QvPlayerPrefs.GetBool(AdManager.GDPR_SAVE_KEY, true);
        AdsEnabled = QvPlayerPrefs.GetBool(AdManager.ADS_SAVE_KEY, true);
        foreach (var initializer in All<QvAdProviderInitializer>())
            initializer.Initialize();
        Configure<QvRewardedAdProvider>(Now.Rewarded);
        Configure<QvInterstitialAdProvider>(Now.Interstitials);
        Configure<QvBannerAdProvider>(Now.Banners);
    }

    public static void ShowRewardedAd(string placementId, Action? onSuccess, Action<string>? onFailure) =>
        Show<QvRewardedAdProvider>(Now.Rewarded, AdManager.RewardedKind, placementId, onSuccess, onFailure);

    public static void ShowInterstitialAd(string placementId, Action? onComplete, Action<string>? onFailure) =>
        Show<QvInterstitialAdProvider>(Now.Interstitials, AdManager.InterstitialKind, placementId, onComplete, onFailure);

    public static void ShowBannerAd()
    {
        if (!Now.Banners || !Now.AdsEnabled)
            Log.Error(AdManager.Describe(AdManager.SHOW_AD_ERROR_DISABLED, AdManager.BannerKind));
        else if (Instance is { } owner)
            Now.BannerSearch.Start(owner, TryShowBanner);
    }

    public static void HideBannerAds()
    {
        // Stopped first, or a search could bring up a banner after the hiding.
        Now.BannerSearch.Stop();
        All<QvBannerAdProvider>().FirstOrDefault()?.Hide();
    }

    public static void ShowTestSuite() => All<QvAdProviderInitializer>().FirstOrDefault()?.ShowTestSuite();

    /// <summary>
    /// Has an effect even when no switch has changed: SetEnabled makes enabled providers fetch
    /// again unless a fetch is under way.
    /// </summary>
    public static void UpdateAll()
    {
        Push<QvRewardedAdProvider>(Now.Rewarded);
        Push<QvInterstitialAdProvider>(Now.Interstitials);
        Push<QvBannerAdProvider>(Now.Banners);
    }

    protected override void Created() => GameHost.Current.Paused += OnApplicationPause;

    protected override void Destroyed() => GameHost.Current.Paused -= OnApplicationPause;

    private static IEnumerable<T> All<T>() => Now.Modules.OfType<T>();

    /// <summary>
    /// The order of the module list is the order of preference.
    /// </summary>
    private static T? FindAvailable<T>() where T : QvAdProviderBase => All<T>().FirstOrDefault(static provider => provider.IsAvailable);

    private static void Configure<T>(bool enabled) where T : QvAdProviderBase
    {
        foreach (var provider in All<T>())
        {
            provider.Configure();
            provider.SetEnabled(enabled);
        }
    }

    private static void Push<T>(bool enabled) where T : QvAdProviderBase
    {
        foreach (var provider in All<T>())
            provider.SetEnabled(Now.AdsEnabled && enabled);
    }

    private static void Show<T>(bool enabled, string kind, string placementId, Action? onComplete, Action<string>? onFailure) where T : QvAdProviderBase
    {
        var isOn = enabled && Now.AdsEnabled;
        if (isOn && FindAvailable<T>() is { } provider)
        {
            // Paused before Show, as a provider may report back from within it. The release is
            // added after the caller's handlers, to success and failure alike; a provider that
            // calls neither leaves time paused.
            TimeScale.Pause(Now);
            Log.Error("Audio not pausing, please uncomment line in OnAdWatchStart in QvAdManager!");
            provider.Show(placementId, onComplete + OnAdWatchComplete, onFailure + (static _ => OnAdWatchComplete()));
            return;
        }
        // The no-providers text is for ads that are on while the list has none of this kind; a
        // switched-off kind and one with nothing fetched both get the no-ads text.
        var failure = AdManager.Describe(isOn && !All<T>().Any() ? AdManager.SHOW_AD_ERROR_NO_PROVIDERS : AdManager.SHOW_AD_ERROR_NO_ADS, kind);
        onFailure.Each(failure);
        Log.Error(failure);
    }

    private static void OnAdWatchComplete()
    {
        TimeScale.Release(Now);
        Log.Error("Audio not pausing, please uncomment line in OnAdWatchComplete in QvAdManager!");
    }

    /// <summary>
    /// A banner is shown without placement or callbacks; the result tells the search whether a
    /// provider was found.
    /// </summary>
    private static bool TryShowBanner()
    {
        var banner = FindAvailable<QvBannerAdProvider>();
        banner?.Show(null, null, null);
        return banner is not null;
    }

    private static void OnApplicationPause(bool paused)
    {
        if (!paused)
            UpdateAll();
    }

    private sealed class State
    {
        public readonly List<IBannerAdListener> BannerListeners = [];
        public readonly BannerSearch BannerSearch = new();
        /// <summary>
        /// Empty before Init, so setters and lookups used earlier reach no provider.
        /// </summary>
        public IReadOnlyList<object> Modules = [];
        public QvAdManager? Instance;
        public bool HasConsent = true;
        public bool AdsEnabled = true;
        public bool Rewarded = true;
        public bool Interstitials = true;
        public bool Banners = true;
    }
}

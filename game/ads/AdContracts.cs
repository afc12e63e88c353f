namespace Vessick.Simulation
{
    /// <summary>Where an ad was asked for.</summary>
    public enum AdTriggerLocation
    {
        None = 0,
        DoubleIncomeAd = 1,
        WelcomeBackDoublePayoutAd = 2,
        SoftCurrencyAdProvider = 3,
        PvpEnergyAd = 4,
        FloatingAd = 5,
        InterstitialAd = 6,
    }

    public static class AdTriggerLocationExtensions
    {
        public static string AsString(this AdTriggerLocation location) => location switch
        {
            AdTriggerLocation.DoubleIncomeAd => "profitMultiplierAd",
            AdTriggerLocation.WelcomeBackDoublePayoutAd => "welcomeBackAd",
            AdTriggerLocation.SoftCurrencyAdProvider => "softCurrencyAd",
            AdTriggerLocation.PvpEnergyAd => "battleEnergyAd",
            AdTriggerLocation.FloatingAd => "floatingAd",
            AdTriggerLocation.InterstitialAd => "interstitialAd",
            _ => "",
        };
    }

    public abstract class AdWatchAction : BaseAction
    {
        public AdTriggerLocation TriggeredAdLocation { get; set; }

        public void Initialize(AdTriggerLocation location) => TriggeredAdLocation = location;

        public override void ResetAction() => TriggeredAdLocation = AdTriggerLocation.None;
    }

    public class AdWatchStartedAction : AdWatchAction;

    public class AdWatchFailedAdUnavailableAction : AdWatchAction
    {
        public AdWatchFailedAdUnavailableAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchAction)];
    }

    /// <summary>A rewarded ad ended. Its listeners hear failed watches, too: they credit their reward all the same.</summary>
    public class AdWatchRewardedAction : AdWatchAction
    {
        public CurrencyAmount CurrencyRewardAmount { get; private set; }

        public void Initialize(AdTriggerLocation location, CurrencyAmount currencyRewardAmount)
        {
            Initialize(location);
            CurrencyRewardAmount = currencyRewardAmount;
        }

        public override void ResetAction() => Initialize(AdTriggerLocation.None, default);
    }

    public class AdWatchSuccessfulAction : AdWatchRewardedAction
    {
        public AdWatchSuccessfulAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchRewardedAction), typeof(AdWatchAction)];
    }

    public class AdWatchFailedAction : AdWatchRewardedAction
    {
        public AdWatchFailedAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchRewardedAction), typeof(AdWatchAction)];
    }

    /// <summary>The reward that flies through the world now and then.</summary>
    public interface IFloatingAdService : IService
    {
        /// <summary>Takes the place of the settings that came with the game.</summary>
        void OverrideFloatingAdData(FloatingAdData floatingAdData);
    }
}

namespace Vessick.Networking
{
    /// <summary>Shows ads and tells when they start and end.</summary>
    public static class AdManager
    {
        /// <summary>The placement that every rewarded ad of the game uses.</summary>
        public const string DefaultRewardedVideo = "DefaultRewardedVideo";

        public static event Action? OnAdStart { add { } remove { } }
        public static event Action? OnAdClose { add { } remove { } }
        public static event Action? OnAdComplete { add { } remove { } }
        public static event Action? OnRewardedAdAvailable { add { } remove { } }

        public static bool AdsEnabled { get => true; set { } }
        public static bool HasGDPRConsent { get => false; set { } }
        public static bool RewardedAdsEnabled { get => true; set { } }
        public static bool IsRewardAdsPlatformCompatible => false;
        public static bool RewardedAdAvailable => false;

        public static void Init() { }

        public static void ShowRewardedAd(string placementId, Action? onSuccess, Action<string>? onFailure, Action? onAborted, Action? onClosed) { }
    }
}

namespace Vessick.Presentation
{
    /// <summary>The button that offers to watch an ad.</summary>
    public class AdButton : RegisteredHolmBehaviour, IInjectable
    {
        public const int durationCutOffMinutes = 705;

        [Stored] public BaseButton? baseButton;
        [Stored] public Localize? buttonLocalize;
        [Stored] public Label? buttonText;
        [Stored] public Image? buttonIconLeft;
        [Stored] public AdTriggerLocation triggerType;
        [Stored] public BaseButton? toolTipButton;

        public virtual void Inject(IResolver resolver) { }

        public void UpdateButtonState() { }

        public void PlayAd(Action? onAdWatchSuccess, Action<string>? onAdWatchFailure, Action? onAdWatchAbort, Action? onAdWatchClosed, string placementId) { }
    }

    /// <summary>Shows how long the double income lasts and offers to make it last longer.</summary>
    public abstract class IncomeAdView : IdleGameModifierEntityView<IBoost>;

    public class IncomeAdPanel : IdleGameEntityPanel<IBoost, IncomeAdView>;
}

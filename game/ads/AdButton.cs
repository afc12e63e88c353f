namespace Vessick.Presentation;

/// <summary>Decides whether a screen's button for an ad can be pressed and what it says, and starts the ad. The screen grants the reward.</summary>
public class AdButton : RegisteredHolmBehaviour, IInjectable
{
    /// <summary>With more of the double income left, no ad adds to it.</summary>
    public const int durationCutOffMinutes = 705;

    private const string Terms = "UIStatic/WatchAdButton/";
    private const string WatchTerm = Terms + "WatchAd";
    private const float PollSeconds = 1;

    [Stored] public BaseButton? baseButton;
    [Stored] public Localize? buttonLocalize;
    [Stored] public Label? buttonText;

    /// <summary>Shown while the ad for energy cools down.</summary>
    [Stored] public Image? buttonIconLeft;

    [Stored] public AdTriggerLocation triggerType;

    /// <summary>Shown while ads are switched off; it explains that.</summary>
    [Stored] public BaseButton? toolTipButton;

    private IResolver? _resolver;
    private IActionService? _actionService;
    private IStandardContent? _content;
    private IPvpService? _pvpService;
    private bool _welcomeBackAdWatchAvailable;
    private bool _pvpAdReady;
    private float _sincePoll;
    private long _shownCooldown;

    public static bool AdsEnabledAndSupported => AdManager.AdsEnabled && AdManager.RewardedAdsEnabled && AdManager.IsRewardAdsPlatformCompatible;

    private bool CanShowAd => _resolver?.HasAd() == true && AdsEnabledAndSupported;

    public static bool CanExtend(ITimedBoost boost) => boost.timeRemaining <= durationCutOffMinutes * TimeSpan.MillisecondsPerMinute;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _pvpService = resolver.Resolve<IPvpService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<WelcomeBackDisplayAction>(OnWelcomeBackDisplayAction, 500);
    }

    public void UpdateButtonState()
    {
        toolTipButton?.Object.Active = !AdsEnabledAndSupported;
        if (_content is null)
            return;
        (bool IsOffered, string Term) state;
        switch (triggerType)
        {
            case AdTriggerLocation.DoubleIncomeAd:
                state = _content.videoAdBoost is { } boost && CanExtend(boost) ? (true, WatchTerm) : (false, Terms + "MaxedOut");
                break;
            case AdTriggerLocation.WelcomeBackDoublePayoutAd:
                state = (_welcomeBackAdWatchAvailable, "UIStatic/WelcomeBackPanel/CollectDouble");
                break;
            case AdTriggerLocation.SoftCurrencyAdProvider:
                state = (true, WatchTerm);
                break;
            case AdTriggerLocation.PvpEnergyAd:
                _pvpAdReady = _pvpService!.IsPvpAdReady();
                buttonIconLeft?.Object.Active = !_pvpAdReady;
                if (!_pvpAdReady)
                {
                    // No term: the countdown writes the label.
                    Show(false, "");
                    return;
                }
                state = (true, WatchTerm);
                break;
            default:
                Log.Error("Ad Button Trigger Type not defined!");
                return;
        }
        if (CanShowAd)
            Show(state.IsOffered, state.Term);
        else
            Show(false, Terms + "NoAdAvailable");
    }

    public void PlayAd(Action? onAdWatchSuccess, Action<string>? onAdWatchFailure, Action? onAdWatchAbort, Action? onAdWatchClosed, string placementId)
    {
        if (_resolver?.HasAd() != true)
        {
            Announce<AdWatchFailedAdUnavailableAction>();
            UpdateButtonState();
            return;
        }
        Announce<AdWatchStartedAction>();
        // Before the call: a failure may be reported inside it, and its handler brings the button back.
        Show(false, Terms + "LoadingAd");
        AdManager.ShowRewardedAd(placementId, onAdWatchSuccess, onAdWatchFailure, onAdWatchAbort, onAdWatchClosed);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<WelcomeBackDisplayAction>(OnWelcomeBackDisplayAction);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        (_resolver, _actionService, _content, _pvpService) = (null, null, null, null);
        base.Deinitialise();
    }

    /// <summary>It listens only while it is seen: one that never woke is never torn down, and would keep its scene alive.</summary>
    protected override void Enabled()
    {
        AdManager.OnRewardedAdAvailable += UpdateButtonState;
        toolTipButton?.onClickActions += OnToolTipPressed;
        _shownCooldown = -1;
        UpdateButtonState();
    }

    protected override void Disabled()
    {
        AdManager.OnRewardedAdAvailable -= UpdateButtonState;
        toolTipButton?.onClickActions -= OnToolTipPressed;
    }

    /// <summary>Nobody tells when an ad is gone again or a boost has run low enough. While an ad is up, no time passes here.</summary>
    protected override void Update()
    {
        if ((_sincePoll += GameTime.Delta) >= PollSeconds)
        {
            _sincePoll = 0;
            UpdateButtonState();
        }
        if (triggerType == AdTriggerLocation.PvpEnergyAd && !_pvpAdReady && _pvpService is not null)
            UpdatePvpButtonTimerState(_pvpService);
    }

    private static void OnToolTipPressed() => PanelManager.Instance.ShowPanel<AdsNotSupportedPanel>();

    private void UpdatePvpButtonTimerState(IPvpService pvpService)
    {
        if (pvpService.IsPvpAdReady())
        {
            _shownCooldown = -1;
            UpdateButtonState();
            return;
        }
        var left = pvpService.GetAdCooldownTimeRemaining();
        if (_shownCooldown == (long)left.TotalSeconds)
            return;
        _shownCooldown = (long)left.TotalSeconds;
        buttonText?.Text = Utils.TimeFormat.TimerOutput(left);
    }

    private void Show(bool interactable, string term)
    {
        if (baseButton is not null && baseButton.Interactable != interactable)
            baseButton.Interactable = interactable;
        buttonLocalize?.Term = term;
    }

    private void Announce<TAction>() where TAction : AdWatchAction
    {
        if (_actionService?.Get<TAction>() is not { } action)
            return;
        action.Initialize(triggerType);
        _actionService.Dispatch(action);
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content as IStandardContent ?? _content;

    /// <summary>A welcome that is on the screen stays as it is, and so does its offer.</summary>
    private void OnWelcomeBackDisplayAction(WelcomeBackDisplayAction action)
    {
        if (triggerType == AdTriggerLocation.WelcomeBackDoublePayoutAd && !IsActiveAndEnabled)
            _welcomeBackAdWatchAvailable = action.AdAvailable;
    }
}

/// <summary>Explains why no ad can be watched.</summary>
public class AdsNotSupportedPanel : Panel
{
    [Stored] public BaseButton? primaryButton;

    protected override void Initialise()
    {
        base.Initialise();
        primaryButton?.onClickActions += Hide;
    }

    protected override void Deinitialise()
    {
        primaryButton?.onClickActions -= Hide;
        base.Deinitialise();
    }
}

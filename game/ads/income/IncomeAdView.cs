/*
 * Runs the panel that shows the remaining double income and sells more of it for an ad. Showing
 * the panel configures its first view, which then follows the connection status and starts a
 * countdown on its boost. A press plays an ad, and Grant activates the boost and restarts the
 * countdown with the new time. The extension methods at the end also serve the header button.
 */
using System.Collections;
using System.Globalization;

namespace Vessick.Presentation;

public class IncomeAdPanel : IdleGameEntityPanel<IBoost, IncomeAdView>
{
    protected override void OnShow()
    {
        base.OnShow();
        entityViews.FirstOrDefault()?.Configure();
    }

    protected override void OnHide()
    {
        // Runs before the base hides, in the reverse order of OnShow; a panel without views is
        // skipped.
        entityViews.FirstOrDefault()?.Deconfigure();
        base.OnHide();
    }
}

/// <summary>Shows how long the double income lasts and offers to make it last longer.</summary>
public class IncomeAdView : IdleGameModifierEntityView<IBoost>, ITimerListener
{
    [Stored] public Label titleText = null!;
    [Stored] public Image progressImage = null!;
    [Stored] public Label timeRemainingText = null!;
    [Stored] public BaseButton watchAdButton = null!;
    [Stored] public AdButton adButton = null!;
    [Stored] public string gameCurrencyTagId = "";

    private ITimerService? _timerService;
    private ICurrencyService? _currencyService;
    private INetworkConnectionStatusService? _networkConnectionService;
    /// <summary>
    /// False while the view is not configured, which also makes a press on the ad button do
    /// nothing.
    /// </summary>
    private bool networkConnectionStatusHasConnection;
    private bool _isConfigured;
    private long _shownSeconds;

    public ITimerSubscription? timerSubscription { get; private set; }

    private ITimedBoost? timedBoost => _entity as ITimedBoost;

    public void Configure()
    {
        // Clears an earlier configuration, so configuring twice does not leave two subscriptions.
        Deconfigure();
        // Must be set before SubscribeCountdown, because UpdateProgression returns early without
        // it.
        _isConfigured = true;
        networkConnectionStatusHasConnection = _networkConnectionService!.HasConnection;
        _actionService!.Subscribe<NetworkConnectionStatusChangedAction>(OnNetworkConnectionStatusChanged, 500);
        SetTitleText();
        SubscribeCountdown();
    }

    /// <summary>
    /// Leaves the countdown subscribed; its ticks are ignored until the next Configure, and
    /// CleanupView ends it.
    /// </summary>
    public void Deconfigure()
    {
        if (_isConfigured)
            _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnNetworkConnectionStatusChanged);
        (_isConfigured, networkConnectionStatusHasConnection) = (false, false);
    }

    public bool CanAddMoreTime()
    {
        if (timedBoost is null)
            Log.Error("[IncomeAdView] timedBoost is null.");
        return timedBoost is not null && AdButton.CanExtend(timedBoost);
    }

    public void UpdateProgression(float progression)
    {
        // Skips ticks within the same second. 3,725,400 ms becomes 3725 seconds and reads 01h 02m
        // 05s.
        if (!_isConfigured || timedBoost is not { } boost || boost.timeRemaining / 1000 == _shownSeconds)
            return;
        _shownSeconds = boost.timeRemaining / 1000;
        var left = TimeSpan.FromSeconds(_shownSeconds);
        // Both values are in the same unit, and the cast keeps the fraction: a quarter of the
        // maximum fills 0.25.
        progressImage.FillAmount = (float)boost.timeRemaining / boost.timedBoostData.maxDuration;
        timeRemainingText.Text = string.Create(CultureInfo.InvariantCulture, $"{left.Hours:D2}h {left.Minutes:D2}m {left.Seconds:D2}s");
    }

    /// <summary>After a sleep there is no tick between the last one and the end.</summary>
    public void OnTimerEnded(long count) => UpdateProgression(1);

    protected override void OnInject(IResolver resolver)
    {
        _timerService = resolver.Resolve<ITimerService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _networkConnectionService = resolver.Resolve<INetworkConnectionStatusService>();
        base.OnInject(resolver);
    }

    protected override void Initialise()
    {
        base.Initialise();
        watchAdButton.onClickActions += OnWatchAdClicked;
    }

    protected override void Deinitialise()
    {
        watchAdButton.onClickActions -= OnWatchAdClicked;
        // Still needs the inherited action service to unsubscribe, so it comes before the base is
        // taken down.
        Deconfigure();
        (_timerService, _currencyService, _networkConnectionService) = (null, null, null);
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // Squeezes the base's progress into the first half, so its 0.8 is reported as 0.4.
        yield return base.InitializeEntities(progress => onProgress?.Invoke(progress * 0.5f));
        onProgress?.Invoke(1);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        adButton.UpdateButtonState();
        SetTitleText();
        progressImage.Object.Active = timedBoost is not null;
        // Full until the first countdown update sets the real share.
        progressImage.FillAmount = 1;
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView()
    {
        _timerService?.StopCountdown(this);
        timeRemainingText.Text = "";
        progressImage.FillAmount = 0;
    }

    private void OnWatchAdClicked()
    {
        // The connection is checked first, so the boost is not even asked while offline.
        if (networkConnectionStatusHasConnection && CanAddMoreTime())
        {
            // Success and failure both end in Grant and differ only in the action they dispatch;
            // the last two callbacks refresh the button and grant nothing.
            adButton.PlayAd(
                Grant<AdWatchSuccessfulAction>, _ => Grant<AdWatchFailedAction>(), adButton.UpdateButtonState, adButton.UpdateButtonState,
                AdManager.DefaultRewardedVideo);
        }
    }

    /// <summary>An ad that failed is not the player's fault: it grants the same.</summary>
    private void Grant<TAction>() where TAction : AdWatchRewardedAction
    {
        _actionService?.DispatchAdWatched<TAction>(AdTriggerLocation.DoubleIncomeAd, default);
        _entity?.Activate();
        // Has to follow Activate: the timer takes its length from the boost when it is created,
        // and would otherwise run to the former end.
        SubscribeCountdown();
        adButton.UpdateButtonState();
    }

    private void SubscribeCountdown()
    {
        if (timedBoost is null || _timerService is null)
            return;
        _timerService.StopCountdown(this);
        _shownSeconds = -1;
        // Draws at once instead of waiting for a tick. A boost with no time left gets its zeros
        // here, as it is not subscribed below.
        UpdateProgression(0);
        timerSubscription = _timerService.CountdownOf(timedBoost);
        if (timedBoost.timeRemaining > 0)
            _timerService.Subscribe(this);
    }

    private void SetTitleText()
    {
        var currencies = _currencyService!.GetCurrenciesWithTag(gameCurrencyTagId);
        // None or several only cause a warning: the first one found names the title, and with none
        // the title stays as it was.
        if (currencies.Length != 1)
            Log.Warning($"Expected 1 game currency but resolved for {currencies.Length}. Returning first found game currency or null.");
        if (currencies is [var currency, ..])
        {
            titleText.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/IncomeAdPanel/Title"), _themeLocalizationService!.GetNameFromEntityId(currency.instanceId));
        }
    }

    private void OnNetworkConnectionStatusChanged(NetworkConnectionStatusChangedAction action)
    {
        networkConnectionStatusHasConnection = action.IsConnected;
        adButton.UpdateButtonState();
    }
}

/// <summary>
/// A countdown's length is fixed when it is made, so a boost that gains time needs a new one.
/// StopCountdown checks for a subscription first, so callers may use it at any time.
/// </summary>
internal static class BoostCountdown
{
    /// <summary>A timer that ends with the boost.</summary>
    public static TimerSubscription CountdownOf(this ITimerService timers, ITimedBoost boost) => new(boost.timeRemaining, timers.gameTimestamp);

    public static void StopCountdown(this ITimerService timers, ITimerListener listener)
    {
        if (timers.IsSubscribed(listener))
            timers.Unsubscribe(listener);
    }
}

/*
 * Fills the welcome-back panel from a WelcomeBackDisplayAction and lets the player close it or
 * watch an ad. Inject resolves the services and subscribes the handlers, so the panel listens even
 * while it is not on the screen. The display handler writes the texts and icons, stores the
 * earnings in _idleCurrencyEarned and sets _isConfigured last; HasNews reports that flag to
 * callers. Both the close button and the ad callbacks later read the stored earnings. Hiding the
 * panel clears the flag, and Deinitialise undoes the button handlers and subscriptions.
 */
using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Tells what the rooms earned while the player was away, and offers the same again for an ad.</summary>
public class WelcomeBackPanel : Panel, IInjectable
{
    /// <summary>The tag of the currency that is shown.</summary>
    [Stored] public string gameCurrencyTag = "";
    [Stored] public SceneObject? watchAdText;
    [Stored] public SceneObject? noAdText;
    [Stored] public BaseButton? okayButton;
    [Stored] public BaseButton? doubleButton;
    [Stored] public AdButton? adButton;
    [Stored] public Label? timeText;
    [Stored] public Label? currencyText;
    [Stored] public Image[] gameCurrencyIcons = [];

    private ICurrencyService? _currencyService;
    private IActionService? _actionService;
    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;
    private IThemeLocalizationService? _themeLocalizationService;
    /// <summary>
    /// Written by the display handler and read after it by the close button and the ad callbacks.
    /// OnHide leaves it alone, so it can still be read once closing has begun.
    /// </summary>
    private CurrencyAmount _idleCurrencyEarned;
    /// <summary>
    /// True from a completely handled display action until the panel is hidden, or until a return
    /// finds the panel off the screen.
    /// </summary>
    private bool _isConfigured;

    /// <summary>Whether the last absence has earned something that is still to be told.</summary>
    public bool HasNews => _isConfigured;

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _actionService = resolver.Resolve<IActionService>();
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService.Subscribe<WelcomeBackDisplayAction>(OnWelcomeBackDisplay, 500);
        _actionService.Subscribe<AdvanceStageXXOnAscension>(OnNewEpisode, 500);
        _actionService.Subscribe<OfflineProgressStartAction>(OnReturn, 500);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (okayButton is not null)
            okayButton.onClickActions += HandleCloseButton;
        if (doubleButton is not null)
            doubleButton.onClickActions += WatchAd;
    }

    protected override void Deinitialise()
    {
        if (okayButton is not null)
            okayButton.onClickActions -= HandleCloseButton;
        if (doubleButton is not null)
            doubleButton.onClickActions -= WatchAd;
        // The subscriptions go before the service is set to null; in the other order the
        // null-conditional calls would silently do nothing and the handlers would stay subscribed.
        _actionService?.Unsubscribe<WelcomeBackDisplayAction>(OnWelcomeBackDisplay);
        _actionService?.Unsubscribe<AdvanceStageXXOnAscension>(OnNewEpisode);
        _actionService?.Unsubscribe<OfflineProgressStartAction>(OnReturn);
        _actionService = null;
        _currencyService = null;
        _contentAssetDatabaseProvider = null;
        _themeLocalizationService = null;
        base.Deinitialise();
    }

    /// <summary>The earnings are the player's already: they only fly to their counter.</summary>
    protected override void HandleCloseButton()
    {
        base.HandleCloseButton();
        // Only the flight is wanted here, hence the payout of 0: an amount passed as payout would
        // come on top of what the player already has.
        DooberManager.Instance?.CreateDoober(
            _idleCurrencyEarned.currencyId, Object, useTextToDisplayAmount: false, DooberManager.ToWholeNumber(_idleCurrencyEarned.currencyAmount), payoutAmount: 0,
            hasCanvasOrigin: true);
    }

    protected override void OnHide()
    {
        _isConfigured = false;
        base.OnHide();
    }

    private void OnNewEpisode(AdvanceStageXXOnAscension action) => Hide();

    /// <summary>
    /// Keeps the flag only if it was set and the panel is on the screen now: true and shown stays
    /// true, true but not shown becomes false.
    /// </summary>
    private void OnReturn(OfflineProgressStartAction action) => _isConfigured &= IsBeingPresented();

    /// <summary>What is on the screen stays. What was never shown, because the player came back into a battle, must not come up later.</summary>
    private void OnWelcomeBackDisplay(WelcomeBackDisplayAction action)
    {
        // Leaves the stored amount in step with the text: if 100 is on the screen and an action
        // with 20 arrives, closing and doubling still work with 100.
        if (_isConfigured && IsBeingPresented())
            return;
        if (watchAdText is not null)
            watchAdText.Active = action.AdAvailable;
        noAdText?.Active = !action.AdAvailable;
        if (doubleButton is not null)
            doubleButton.Interactable = action.AdAvailable;
        // TimeOffline counts milliseconds, so 5,400,000 is shown as an hour and a half.
        if (timeText is not null)
            timeText.Text = Utils.TimeFormat.TimerOutput(TimeSpan.FromMilliseconds(action.TimeOffline));

        var gameCurrencies = _currencyService!.GetCurrenciesWithTag(gameCurrencyTag);
        // The pattern matches exactly one currency. With none or with two the method logs and
        // leaves before the amount and the flag are written, so this action does not raise
        // HasNews.
        if (gameCurrencies is not [var currency])
        {
            Log.Error($"Expected only one game currency loaded into the game, but {gameCurrencies.Length} were found!");
            Log.Error($"Cannot configure {Object.Name} when game currency cannot be identified!");
            return;
        }
        _idleCurrencyEarned = new CurrencyAmount(currency.instanceId, action.GameCurrencyAmountEarned, false);
        if (currencyText is not null)
            currencyText.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/TimeSkip/CurrencyProjection"),
                NumberFormatter.FormatDouble(action.GameCurrencyAmountEarned, true), _themeLocalizationService!.GetNameFromEntityId(currency.instanceId));
        // When no database is loaded or it has no icon for the currency, the images keep the
        // sprites they had.
        if (_contentAssetDatabaseProvider?.CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currency.instanceId, out var icon) == true)
            foreach (var image in gameCurrencyIcons)
                image.Sprite = icon;
        _isConfigured = true;
    }

    /// <summary>
    /// Success and failure both end in OnAdWatched and differ only in the action type that is
    /// dispatched; an abort goes its own way and leaves the panel open.
    /// </summary>
    private void WatchAd() => adButton?.PlayAd(OnAdWatched<AdWatchSuccessfulAction>, _ => OnAdWatched<AdWatchFailedAction>(), OnAdAborted, null, AdManager.DefaultRewardedVideo);

    /// <summary>Whoever pays for ads hears of it and doubles the earnings.</summary>
    private void OnAdWatched<TAction>() where TAction : AdWatchRewardedAction
    {
        // Dispatched before Hide, while the panel is still configured with the earnings that the
        // action carries.
        _actionService?.DispatchAdWatched<TAction>(AdTriggerLocation.WelcomeBackDoublePayoutAd, _idleCurrencyEarned);
        Hide();
    }

    private void OnAdAborted()
    {
        Log.Info("Ad Watch for Welcome Back Panel aborted.");
        adButton?.UpdateButtonState();
    }
}

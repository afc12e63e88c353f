namespace Vessick.Presentation;

/// <summary>Decides when the sign that offers Cogs for an ad hangs in the tower. A flow answers the press.</summary>
public class SoftCurrencyAdProvider : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public SoftCurrencyAdView softCurrencyAdView = null!;
    [Stored] public SoftCurrencyAdData softCurrencyAdData = null!;
    [Stored] public ButtonIdentifier softCurrencyAdButtonIdentifier = null!;

    /// <summary>Seconds between two looks at the cool-down.</summary>
    [Stored] public float adCheckTime = 5;

    [Stored] public string softCurrencyTagId = "";

    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private IStartup _startup = null!;
    private ITimerService _timerService = null!;
    private IDoinkerService _doinkerService = null!;
    private IContent? _content;
    private bool _unlocked;
    private bool _isConfigured;
    private long _lastSoftCurrencyAdTime;
    private float _sinceCheck;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _timerService = resolver.Resolve<ITimerService>();
        _doinkerService = resolver.Resolve<IDoinkerService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<AscensionCompleteStateAction>(OnAscensionComplete, 500);
        _actionService.Subscribe<AdWatchRewardedAction>(OnAdWatchRewarded, 500);
    }

    /// <summary>A last offer that lies in the future comes from a wrong clock, and keeps nobody waiting.</summary>
    public bool IsSoftAdReady() => _unlocked && (_timerService.gameTimestamp < _lastSoftCurrencyAdTime || GetTimerProgression() >= 1);

    public float GetTimerProgression() =>
        (float)((_timerService.gameTimestamp - _lastSoftCurrencyAdTime) / 1000) / softCurrencyAdData.SoftCurrencyAdCooldownDuration;

    public bool IsLastAdTimeSet() => _lastSoftCurrencyAdTime > 0;

    public void RevealAd()
    {
        _doinkerService.AddNotification(Object);
        if (!softCurrencyAdView.Revealed)
            softCurrencyAdView.RevealAd();
    }

    public void HideAdPrompt()
    {
        if (!softCurrencyAdView.Revealed)
            return;
        _doinkerService.RemoveNotification(Object);
        softCurrencyAdView.HideAd();
    }

    public void ResetSoftCurrentAd()
    {
        HideAdPrompt();
        SetOfferTime(_timerService.gameTimestamp);
    }

    public void OnOfferAccepted() => ResetSoftCurrentAd();

    public void DisplayAdButton() => RevealAd();

    public void OnSoftCurrencyAdButtonClicked() => _actionService?.ReportClick(softCurrencyAdButtonIdentifier);

    /// <summary>The one soft currency of the content; none, and two errors, when there is not just one.</summary>
    internal static ICurrency? FindSoftCurrency(IResolver resolver, string tagId, Component asker)
    {
        var currencies = resolver.Resolve<ICurrencyService>().GetCurrenciesWithTag(tagId);
        if (currencies is [var currency])
            return currency;
        Log.Error($"Expected only one soft currency loaded into the game, but {currencies.Length} were found!");
        Log.Error($"Cannot configure {asker.Object.Name} when soft currency cannot be identified!");
        return null;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService?.Unsubscribe<AscensionCompleteStateAction>(OnAscensionComplete);
        _actionService?.Unsubscribe<AdWatchRewardedAction>(OnAdWatchRewarded);
        (_actionService, _content) = (null, null);
        base.Deinitialise();
    }

    /// <summary>No routine: it would end for good when a battle switches the world off.</summary>
    protected override void Update()
    {
        if (_isConfigured && (_sinceCheck += GameTime.Delta) >= adCheckTime)
            CheckIfSoftAdReady();
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_content is null)
            return;
        if (!_content.IsEvent())
            CheckUnlockedStatus(_content.currentStageIndex);
        _lastSoftCurrencyAdTime = _content.contentSavedData.lastSoftCurrencyAdOffer;
        var currency = FindSoftCurrency(_resolver, softCurrencyTagId, this);
        _isConfigured = currency is not null;
        if (currency is null)
            return;
        softCurrencyAdView.Configure(this, _resolver.FindAdIcon(currency.instanceId));
        CheckIfSoftAdReady();
    }

    /// <summary>The stage is still the old one.</summary>
    private void OnAscensionComplete(AscensionCompleteStateAction action) => CheckUnlockedStatus(action.content.currentStageIndex + 1);

    private void OnAdWatchRewarded(AdWatchRewardedAction action)
    {
        if (action.TriggeredAdLocation == AdTriggerLocation.SoftCurrencyAdProvider)
            ResetSoftCurrentAd();
    }

    /// <summary>The first offer of a run is ready at once.</summary>
    private void CheckUnlockedStatus(int stageIndex)
    {
        if (_unlocked)
            return;
        _unlocked = IsLastAdTimeSet() || stageIndex >= softCurrencyAdData.SoftCurrencyAdUnlockStageIndex;
        if (_unlocked && !IsLastAdTimeSet())
            SetOfferTime(_timerService.gameTimestamp - softCurrencyAdData.SoftCurrencyAdCooldownDuration * 1000);
    }

    private void SetOfferTime(long timestamp)
    {
        if (_content?.contentSavedData is { } saved)
            saved.lastSoftCurrencyAdOffer = _lastSoftCurrencyAdTime = timestamp;
    }

    private void CheckIfSoftAdReady()
    {
        _sinceCheck = 0;
        if (IsSoftAdReady())
            RevealAd();
        else
            HideAdPrompt();
    }
}

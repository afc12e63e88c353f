/*
 * Runs the lamp's cycle: wait, fly, catch or miss, wait again. Loading the game scene starts a
 * countdown through Schedule, its end calls ShowFloatingAd, and the lamp reports back to
 * OnObjectPathCompleted or OnObjectClicked. A catch is recorded as owed before a panel may offer
 * to multiply it, and OnRewardClaimed pays it and starts the next countdown. DataIfOn gates both
 * scheduling and showing, so a story sequence, a cleared game or disabled settings break the cycle
 * until Schedule is called again. Inject must run before Initialize, which subscribes through the
 * injected action service.
 */
namespace Vessick.Simulation;

/// <summary>The reward that flies through the world now and then.</summary>
public interface IFloatingAdService : IService
{
    FloatingAdConfigurationData? FloatingAdConfigurationData { get; set; }

    void ShowFloatingAd();

    /// <summary>Takes the place of the settings that came with the game.</summary>
    void OverrideFloatingAdData(FloatingAdData floatingAdData);
}

/// <summary>Decides when the floating lamp comes, and pays what it carries.</summary>
public class FloatingAdService : IFloatingAdService, ITimerListener
{
    private const string GameCurrencyId = "mg_currency_game";
    private const int BeforeSaving = 1000;

    private readonly Subscriptions _subscriptions = new();
    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IActionService? _actionService;
    private ITimerService _timerService = null!;
    private ICurrencyService _currencyService = null!;
    private FloatingAdObject? _spawnedObject;
    private FloatingAdData? _remoteData;
    private Catch? _lastCatch;
    /// <summary>
    /// End of the countdown that a story sequence cut short, in milliseconds of game time; null if
    /// none was running.
    /// </summary>
    private long? nextShowTime;
    private bool canShowFloatingAd;
    private bool _isEvent;
    private bool _isInCutscene;

    public FloatingAdConfigurationData? FloatingAdConfigurationData { get; set; }
    public ITimerSubscription? timerSubscription { get; private set; }

    /// <summary>
    /// During an event the remote override is ignored; otherwise it wins over the manager's
    /// default.
    /// </summary>
    private FloatingAdData? currentFloatingAdData =>
        _isEvent ? FloatingAdsManager.Instance?.EventFloatingAdData : _remoteData ?? FloatingAdsManager.Instance?.DefaultFloatingAdData;

    private FloatingAdData? DataIfOn => canShowFloatingAd && !_isInCutscene && currentFloatingAdData is { Enabled: true, Rewards.Count: > 0 } data ? data : null;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        var actions = _actionService!;
        _subscriptions.Add<AsyncLoadCompleteAction>(actions, OnAsyncLoadComplete, _startup, 500);
        _subscriptions.Add<PreClearContentAction>(actions, Clear, BeforeSaving);
        _subscriptions.Add<StorySequenceStartedAction>(actions, OnStorySequenceStarted, 500);
        _subscriptions.Add<StorySequenceStoppedAction>(actions, OnStorySequenceStopped, 500);
        _subscriptions.Add<AscensionStartAction>(actions, Clear, 500);
        _subscriptions.Add<AmbrelTerminatedAction>(actions, Clear, BeforeSaving);
    }

    public void Cleanup()
    {
        // Without the action service Pay returns 0, so an offer closed after cleanup credits
        // nothing.
        _subscriptions.Clear();
        (_actionService, canShowFloatingAd) = (null, false);
    }

    public void OverrideFloatingAdData(FloatingAdData floatingAdData) => _remoteData = floatingAdData;

    public void ShowFloatingAd()
    {
        if (DataIfOn is not { } data || FloatingAdsManager.Instance is not { } manager)
            return;
        _timerService.StopCountdown(this);
        if (!_spawnedObject.IsAlive())
            _spawnedObject = manager.FloatingAdObject?.Instantiate<FloatingAdObject>(manager.Object);
        _spawnedObject?.ConfigureAndShow(new FloatingAdConfiguration(data, OnObjectClicked, OnObjectPathCompleted));
    }

    public void UpdateProgression(float progression) { }

    public void OnTimerEnded(long count) => ShowFloatingAd();

    private static float DelayOnLoad(FloatingAdData data) => EngineRandom.Range(data.MinDelayOnSceneLoad, data.MaxDelayOnSceneLoad);

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (!GameHost.Current.Scenes.IsLoaded(GameScene.Name) || FloatingAdsManager.Instance is not { } manager || _resolver.CurrentContent() is not { } content)
            return;
        _isEvent = content.IsEvent();
        // The index counts from 0 and MinimumEpisode from 1: with a minimum of 3, index 2 passes
        // and index 1 does not. Events skip this check but not the feature flag.
        canShowFloatingAd = _resolver.Resolve<IRemoteConfigService>().GetConfigBool(RemoteConfigKeys.FeatureFlagUseFloatingAds)
            && (_isEvent || content.currentStageIndex + 1 >= manager.MinimumEpisode);
        Schedule(DelayOnLoad);
    }

    private void Schedule(Func<FloatingAdData, float> delay)
    {
        if (DataIfOn is not { } data)
            return;
        var seconds = delay(data);
        _timerService.StopCountdown(this);
        // Whole seconds, in milliseconds: 12.9 becomes 12000, while negative and non-finite delays
        // become 0.
        timerSubscription = new TimerSubscription(float.IsFinite(seconds) ? Math.Max(0, (long)seconds) * 1000 : 0);
        _timerService.Subscribe(this);
    }

    /// <summary>At least a second: a path without rooms and a wait of no time would call each other for ever.</summary>
    private void OnObjectPathCompleted(FloatingAdData data) => Schedule(static data => MathF.Max(1, EngineRandom.Range(data.MinResetTimeOnMiss, data.MaxResetTimeOnMiss)));

    private void OnObjectClicked(FloatingAdData data)
    {
        var reward = data.GetRandomReward();
        var generators = _resolver.Resolve<IGeneratorService>();
        var calculator = new FloatingAdCurrencyRewardCalculator(
            generators.HasActiveAutomatedGenerator(), _timerService.gameTimestamp + reward.rewardAmount * 1000L, generators.GetHighestEarningGenerator(),
            _currencyService.GetCurrency(GameCurrencyId)!, _resolver.Resolve<IProjectionService>());
        var amount = calculator.ConvertFloatingAdRewardToCurrencyAmount(reward, reward.currencyType);
        // The debt is noted before an offer opens, so Clear can still pay it. The callback holds
        // this catch itself, as a later one replaces _lastCatch.
        var caught = _lastCatch = new Catch(_resolver.Owe(amount, AdTriggerLocation.FloatingAd), reward.adMultiplier);
        // An adChance of 0.25 offers the ad for about a quarter of catches; without an ad or a
        // panel the catch is paid singly at once.
        if (AdManager.RewardedAdAvailable && EngineRandom.Range(0f, 1f) <= reward.adChance && PanelManager.Instance?.TryGetPanel<FloatingAdPanel>() is { } offer)
            offer.ConfigureAndShow(caught.Amount, caught.Multiplier, watchedAd => OnRewardClaimed(caught, watchedAd));
        else
            OnRewardClaimed(caught, watchedAd: false);
    }

    private void OnRewardClaimed(Catch caught, bool watchedAd)
    {
        // Read before Pay changes TimesPaid. A panel can claim twice, and Clear may have paid
        // already; then the lamp and the countdown are left alone.
        var isFirstClaim = caught.TimesPaid == 0;
        var paid = Pay(caught, watchedAd ? caught.Multiplier : 1);
        if (paid > 0 && _spawnedObject.IsAlive())
        {
            DooberManager.Instance?.CreateDoober(
                caught.Amount.currencyId, _spawnedObject.DooberOrigin, useTextToDisplayAmount: false, DooberManager.ToWholeNumber(paid), payoutAmount: 0,
                hasCanvasOrigin: false);
        }
        if (!isFirstClaim)
            return;
        _spawnedObject?.OnRewardClaimed();
        Schedule(static data => EngineRandom.Range(data.MinResetTimeOnHit, data.MaxResetTimeOnHit));
    }

    /// <summary>Pays what is missing to so many times the catch: an ad's reward may come after the offer was closed and paid.</summary>
    private double Pay(Catch caught, int times)
    {
        if (_actionService is null)
            return 0;
        // If Settle refuses, the single catch counts as paid and just the ad's extra share can
        // follow.
        if (caught.TimesPaid == 0 && !_resolver.Settle(caught.Owed))
            caught.TimesPaid = 1;
        if (times <= caught.TimesPaid || _currencyService.GetCurrency(caught.Amount.currencyId) is null)
            return 0;
        // For a catch of 50 with multiplier 3, closing the offer pays 50; an ad reward arriving
        // later pays 50 * (3 - 1) = 100, which makes 150 in all.
        var amount = caught.Amount.currencyAmount * (times - caught.TimesPaid);
        caught.TimesPaid = times;
        _resolver.Credit(new CurrencyAmount(caught.Amount.currencyId, amount), AdTriggerLocation.FloatingAd);
        return amount;
    }

    private void OnStorySequenceStarted(StorySequenceStartedAction action)
    {
        _isInCutscene = true;
        // A lamp in flight is dropped, and its successor waits just the load delay; a running
        // countdown has its end remembered.
        if (_spawnedObject is { Object.Active: true })
            _spawnedObject.Hide();
        else if (_timerService.IsSubscribed(this))
            nextShowTime = timerSubscription!.endTimestamp;
        _timerService.StopCountdown(this);
    }

    private void OnStorySequenceStopped(StorySequenceStoppedAction action)
    {
        // With 30 seconds left and a load delay of 10 the wait is 30. If the sequence outlasted
        // the countdown, left is negative and the load delay wins. The cutscene flag must be
        // cleared before Schedule, which does nothing while it is set.
        var left = (nextShowTime - _timerService.gameTimestamp) / 1000f ?? 0;
        (nextShowTime, _isInCutscene) = (null, false);
        Schedule(data => MathF.Max(left, DelayOnLoad(data)));
    }

    /// <summary>What was caught is the player's, even if its offer is still open.</summary>
    private void Clear(IAction action)
    {
        // Does nothing if the catch was paid before. TimesPaid lives on in the panel's callback,
        // so closing the offer later cannot pay the single share again.
        if (_lastCatch is { } caught)
            Pay(caught, 1);
        (canShowFloatingAd, _isInCutscene, nextShowTime, _lastCatch) = (false, false, null, null);
        _spawnedObject?.Object.Destroy();
        _spawnedObject = null;
        _timerService.StopCountdown(this);
    }

    /// <summary>
    /// Shared by _lastCatch and the panel's callback; TimesPaid counts the shares of Amount already
    /// dealt with, 0 until the first.
    /// </summary>
    private sealed record Catch(OwedAdReward Owed, int Multiplier)
    {
        public CurrencyAmount Amount => Owed.amount;

        public int TimesPaid { get; set; }
    }
}

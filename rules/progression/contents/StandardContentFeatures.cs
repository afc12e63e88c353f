namespace Plovent.Implementation;

/// <summary>
/// What comes with a content besides its stages: collectors, crates that unlock with the stages, a boost, exchange rates,
/// and one trade offer at a time with a pause between two offers. Starts after the content was announced.
/// </summary>
public class StandardContentFeatures : IStandardContentFeatures
{
    private IStandardContent? _standardContent;
    private ITimerService _timerService = null!;
    private ITradeService _tradeService = null!;
    private IActionService _actionService = null!;

    public IExchangeRateMultiplier? softCurrencyMissingResourcesMultiplier { get; private set; }
    public IExchangeRateMultiplier? upgradeableCurrencyMissingResourcesMultiplier { get; private set; }
    public ITimerSubscription? timerSubscription { get; private set; }
    public ICollectorEntity[] collectorEntities { get; private set; } = [];
    public ITimerTrunk[] timedRewards { get; private set; } = [];
    public ITrade[] trades { get; private set; } = [];
    public ITimedBoost? videoAdBoost { get; private set; }

    /// <summary>Share of the pause between two offers that is over, from 0 to 1.</summary>
    public float tradeTimerProgression { get; private set; }

    public ITrade? activeTrade => _standardContent?.standardContentSavedData.activeTradeId is { Length: > 0 } tradeId
        ? _tradeService.GetTrade(tradeId)
        : null;

    public void Inject(IResolver resolver)
    {
        var contentId = resolver.Resolve<IUserSavedData>().contentInstanceId;
        if (!resolver.CanResolve<IStandardContent>(contentId))
        {
            PloventLog.LogException(new BindingException("The current loaded IStandardContent cannot be Resolve."));
            return;
        }

        _timerService = resolver.Resolve<ITimerService>();
        _tradeService = resolver.Resolve<ITradeService>();
        _actionService = resolver.Resolve<IActionService>();
        _standardContent = resolver.Resolve<IStandardContent>(contentId);

        var loader = resolver.Resolve<IEntityLoaderService>();
        var data = _standardContent.standardContentData;
        collectorEntities = loader.LoadEntities<ICollectorEntity, ICollectorEntityData>(data.collectorEntityIds);
        timedRewards = [.. resolver.ResolveAll<ITimerTrunk>().Select(trunk =>
            loader.LoadEntity<ITimerTrunk, ITimerTrunkData>(trunk.staticDataId, trunk.instanceId))];
        videoAdBoost = loader.LoadEntity<ITimedBoost, ITimedBoostData>(data.videoAdBoostId);
        softCurrencyMissingResourcesMultiplier = loader.LoadEntity<IExchangeRateMultiplier, IExchangeRateMultiplierData>(
            data.softCurrencyMissingResourcesMultiplierId);
        upgradeableCurrencyMissingResourcesMultiplier = loader.LoadEntity<IExchangeRateMultiplier, IExchangeRateMultiplierData>(
            data.upgradeableCurrencyMissingResourcesMultiplierId);
        trades = loader.LoadEntities<ITrade, ITradeData>(data.tradeDataIds);
    }

    public void Initialize()
    {
        if (_standardContent is null)
            return;
        UnlockTimerTrunks();
        InitializeTrade();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized);
        _actionService.Subscribe<TradeAcceptedAction>(OnTradeAccepted);
        _actionService.Subscribe<TradeDeclinedAction>(OnTradeDeclined);
    }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        if (_standardContent is null)
            return;
        _actionService.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        _actionService.Unsubscribe<TradeAcceptedAction>(OnTradeAccepted);
        _actionService.Unsubscribe<TradeDeclinedAction>(OnTradeDeclined);
        _timerService.Unsubscribe(this);
        timerSubscription = null;

        entityLoaderService.UnloadEntities(collectorEntities);
        entityLoaderService.UnloadEntities(trades);
        entityLoaderService.UnloadEntity(videoAdBoost!);
        entityLoaderService.UnloadEntity(softCurrencyMissingResourcesMultiplier!);
        entityLoaderService.UnloadEntity(upgradeableCurrencyMissingResourcesMultiplier!);
        entityLoaderService.UnloadEntities(timedRewards);

        collectorEntities = [];
        trades = [];
        timedRewards = [];
        videoAdBoost = null;
        softCurrencyMissingResourcesMultiplier = null;
        upgradeableCurrencyMissingResourcesMultiplier = null;
        _standardContent = null;
    }

    /// <summary>Offers a trade unless the pause since the last one is still running.</summary>
    public void RefreshTrade()
    {
        var nextOffer = _standardContent!.standardContentSavedData.lastActiveTradeDeactivationTime + cooldown;
        if (_timerService.gameTimestamp < nextOffer)
            ResetTradeTimer();
        else
            ActivateTrade();
    }

    public void UpdateProgression(float progression) => tradeTimerProgression = progression;

    public void OnTimerEnded(long count)
    {
        tradeTimerProgression = 1;
        RefreshTrade();
    }

    private long cooldown => _standardContent!.standardContentData.tradeCooldownDuration;

    private void OnStageInitialized(StageInitializedAction action) => UnlockTimerTrunks();
    private void OnTradeAccepted(TradeAcceptedAction action) => DeactivateTrade();
    private void OnTradeDeclined(TradeDeclinedAction action) => DeactivateTrade();

    private void UnlockTimerTrunks()
    {
        foreach (var trunk in timedRewards)
            if (!trunk.isUnlocked && _standardContent!.currentStageIndex >= GetStageIndex(trunk.timerTrunkData.unlockStageId))
                trunk.Unlock();
    }

    private int GetStageIndex(string stageId) => Array.IndexOf(_standardContent!.contentData.stageIds, stageId);

    private void InitializeTrade()
    {
        if (cooldown <= 0)
            PloventLog.LogException(new InvalidOperationException(
                $"The trade cooldown must be a positive value. The current value is set to {cooldown}."));

        if (activeTrade is { } trade)
            DeserializeActiveTrade(trade);
        else
            StartTradeTimer(_standardContent!.standardContentSavedData.lastActiveTradeDeactivationTime);
    }

    /// <summary>A trade that was just loaded does not know what it offered before the game was closed.</summary>
    private void DeserializeActiveTrade(ITrade trade)
    {
        if (!string.IsNullOrEmpty(trade.inputCurrencyAmount.currencyId) && !string.IsNullOrEmpty(trade.outputCurrencyAmount.currencyId))
            return;
        trade.SetInputCurrencyAmount(_standardContent!.standardContentSavedData.tradeInputCurrencyAmount);
        trade.SetOutputCurrencyAmount(_standardContent.standardContentSavedData.tradeOutputCurrencyAmount);
    }

    private void ActivateTrade()
    {
        if (_tradeService.GetRandomValidTradeFromTrades(trades) is { } trade)
        {
            ToggleTrade(trade, true);
            return;
        }

        PloventLog.Log("No valid trade could be found in the current content.");
        ResetTradeTimer();
    }

    private void DeactivateTrade()
    {
        ToggleTrade(null, false);
        ResetTradeTimer();
    }

    private void ToggleTrade(ITrade? trade, bool activated)
    {
        var toggle = _actionService.Get<ToggleActiveTradeStateAction>();
        toggle.Initialize(_standardContent!, trade!, activated);
        _actionService.Dispatch(toggle);
    }

    private void ResetTradeTimer() => StartTradeTimer(_timerService.gameTimestamp);

    private void StartTradeTimer(long startTimestamp)
    {
        if (cooldown <= 0)
            return;
        timerSubscription = new TimerSubscription(cooldown, startTimestamp);
        _timerService.Subscribe(this);
    }
}

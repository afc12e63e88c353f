namespace Vessick.Simulation;

/// <summary>Hears that the player is back, and keeps it to itself while the game loads.</summary>
public abstract class BaseReturnHandler : RegisteredHolmBehaviour, IInjectable
{
    protected IActionService? _actionService;
    protected long _timeOffline;
    protected bool _isLoading = true;
    private IStartup _startup = null!;

    public virtual void Inject(IResolver resolver)
    {
        if (_actionService != null)
            return;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnLoadComplete, _startup);
        _actionService.Subscribe<OfflineProgressEndAction>(OnOfflineProgressEnd);
    }

    protected override void Deinitialise()
    {
        if (_actionService == null)
            return;
        _actionService.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnLoadComplete, _startup);
        _actionService.Unsubscribe<OfflineProgressEndAction>(OnOfflineProgressEnd);
        _actionService = null;
    }

    protected virtual void OnPreClearContent(PreClearContentAction action) => _isLoading = true;

    protected virtual void OnLoadComplete(AsyncLoadCompleteAction action) => _isLoading = false;

    protected virtual void OnOfflineProgressEnd(OfflineProgressEndAction action) => _timeOffline = action.timeOffline;

    private void OnAdvanceStage(AdvanceStageStateAction action) => _isLoading = true;
}

/// <summary>Announces every return to the game, and the end of every load.</summary>
public class ReturnToGameHandler : BaseReturnHandler
{
    public bool CanDispatchAction() => !_isLoading;

    public void DispatchAction()
    {
        var action = _actionService!.Get<ReturnToGameAction>();
        action.Initialize(_timeOffline);
        _actionService.Dispatch(action);
        _timeOffline = 0;
    }

    public void CheckCanDispatchAction()
    {
        if (CanDispatchAction())
            DispatchAction();
    }

    protected override void OnLoadComplete(AsyncLoadCompleteAction action)
    {
        base.OnLoadComplete(action);
        DispatchAction();
    }

    protected override void OnOfflineProgressEnd(OfflineProgressEndAction action)
    {
        base.OnOfflineProgressEnd(action);
        CheckCanDispatchAction();
    }
}

/// <summary>Adds up what the automated rooms earned while the player was away, and asks for the welcome when it is worth one.</summary>
public class WelcomeBackHandler : BaseReturnHandler
{
    /// <summary>Given by the scene.</summary>
    [Stored] public WelcomeBackTimeAwayData? welcomeBackTimeAwayData;

    private readonly HashSet<IGeneratorEntity> _targetGenerators = [];
    private double _gains;
    private bool _isAscendingFromXXToNewEpisode;

    public override void Inject(IResolver resolver)
    {
        if (_actionService != null)
            return;
        base.Inject(resolver);
        _actionService!.Subscribe<OfflineProgressStartAction>(OnOfflineProgressStart);
        _actionService.Subscribe<AdvanceStageXXOnAscension>(OnLeaveHoldingStage);
    }

    public bool CanDispatchWelcomeBackDisplayAction() =>
        !_isLoading && _timeOffline > 0 && _gains > 0 && !_isAscendingFromXXToNewEpisode
        && welcomeBackTimeAwayData!.RequiredSecondsUnfocusedToDisplay * 1000 <= _timeOffline;

    public void DispatchWelcomeBackDisplayAction()
    {
        var action = _actionService!.Get<WelcomeBackDisplayAction>();
        action.Initialize(_gains, _timeOffline, welcomeBackTimeAwayData!.RequiredSecondsToProvideAds * 1000 <= _timeOffline);
        _actionService.Dispatch(action);
        ResetWelcomeBackData();
    }

    public void CheckCanDispatchWelcomeBackDisplayAction()
    {
        if (CanDispatchWelcomeBackDisplayAction())
            DispatchWelcomeBackDisplayAction();
    }

    public void ResetWelcomeBackData()
    {
        _gains = 0;
        _timeOffline = 0;
        _isAscendingFromXXToNewEpisode = false;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<OfflineProgressStartAction>(OnOfflineProgressStart);
        _actionService?.Unsubscribe<AdvanceStageXXOnAscension>(OnLeaveHoldingStage);
        StopCounting();
        base.Deinitialise();
    }

    protected override void OnPreClearContent(PreClearContentAction action)
    {
        base.OnPreClearContent(action);
        ResetWelcomeBackData();
    }

    /// <summary>After the holding stage is left, the new episode gets the player's attention, not what the old rooms earned.</summary>
    protected override void OnLoadComplete(AsyncLoadCompleteAction action)
    {
        base.OnLoadComplete(action);
        CheckCanDispatchWelcomeBackDisplayAction();
        _isAscendingFromXXToNewEpisode = false;
    }

    protected override void OnOfflineProgressEnd(OfflineProgressEndAction action)
    {
        base.OnOfflineProgressEnd(action);
        StopCounting();
        CheckCanDispatchWelcomeBackDisplayAction();
    }

    private void OnOfflineProgressStart(OfflineProgressStartAction action)
    {
        ResetWelcomeBackData();
        foreach (var listener in action.timerListeners ?? [])
            if (listener is AutoCollectState autoCollect && _targetGenerators.Add(autoCollect.generatorEntity))
                _actionService!.Subscribe<CollectFromGeneratorStateAction>(OnCollect, autoCollect.generatorEntity);
    }

    private void OnCollect(CollectFromGeneratorStateAction action) => _gains += action.generatorEntity.payoutAmount * action.count;

    private void OnLeaveHoldingStage(AdvanceStageXXOnAscension action) => _isAscendingFromXXToNewEpisode = true;

    private void StopCounting()
    {
        foreach (var generator in _targetGenerators)
            _actionService?.Unsubscribe<CollectFromGeneratorStateAction>(OnCollect, generator);
        _targetGenerators.Clear();
    }
}

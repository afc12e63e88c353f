namespace Plovent.Implementation;

/// <summary>
/// An automated room: cycle follows cycle, and one timer collects them. Rooms faster than twice a second collect several
/// cycles at a time.
/// </summary>
public class AutoCollectState : IAutoCollectState, ITimerListener, IInjectable
{
    private readonly long _minimumUpdateInterval = GeneratorBalanceData.MIN_UPDATE_INTERVAL;
    private IGeneratorEntity _generatorEntity = null!;
    private ITimerSubscription? _timerSubscription;
    private ITimerService _timerService = null!;

    public string generatorStateType => "AutoCollect";
    public bool canBuy => false;
    public bool canIncrementGeneratorUnit => true;

    /// <summary>Only its own timer collects.</summary>
    public bool canCollect { get; private set; }

    public bool canAutomate => false;
    public float progress { get; private set; }
    public IGeneratorEntity generatorEntity => _generatorEntity;
    public long minimumUpdateInterval => _minimumUpdateInterval;
    public ITimerSubscription? timerSubscription => _timerSubscription;

    /// <summary>Milliseconds between two collects: whole cycles, and at least the minimum.</summary>
    public long collectDuration
    {
        get
        {
            var duration = _generatorEntity.duration;
            return duration >= _minimumUpdateInterval || duration <= 0
                ? duration
                : (_minimumUpdateInterval + duration - 1) / duration * duration;
        }
    }

    /// <summary>How many cycles one collect pays.</summary>
    public long collectMultiplier
    {
        get
        {
            var duration = _generatorEntity.duration;
            return duration == 0 ? 0 : collectDuration / duration;
        }
    }

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Enter(IBaseCollectorEntity entity, IGeneratorState? previousState)
    {
        if (entity is not IGeneratorEntity generator)
        {
            PloventLog.LogError("Attempted to enter AutoCollectState with an IBaseCollectorEntity that is not an IGeneratorEntity.");
            return;
        }
        _generatorEntity = generator;
        canCollect = false;
        if (previousState is IWaitToBuyState or IWaitToCollectState && generator.baseCollectorEntitySavedData.timeStarted != _timerService.gameTimestamp)
            generator.baseCollectorEntitySavedData.BeginProduction(_timerService.gameTimestamp);
        _timerSubscription = new ProductionTimer(generator.baseCollectorEntitySavedData, collectDuration, loop: true);
        _timerService.Subscribe(this);
    }

    public void Exit(IGeneratorState? nextState) => _timerService.Unsubscribe(this);

    public void RefreshTimer()
    {
        _timerSubscription!.duration = collectDuration;
        _timerService.Subscribe(this);
    }

    /// <summary>The bar of a fast room runs once for each cycle, not for each collect.</summary>
    public void UpdateProgression(float progression) =>
        progress = _generatorEntity.duration < _minimumUpdateInterval ? collectMultiplier * progression % 1 : progression;

    public void OnTimerEnded(long count)
    {
        // The rooms of a stage that was left stay loaded until the next one is. Their records are wiped, the start of the
        // cycle included: they would pay for all the time since 1970.
        if (!_generatorEntity.IsAutomated())
        {
            _timerService.Unsubscribe(this);
            return;
        }
        canCollect = true;
        try
        {
            _generatorEntity.Collect(count * collectMultiplier);
        }
        finally
        {
            canCollect = false;
        }
    }
}

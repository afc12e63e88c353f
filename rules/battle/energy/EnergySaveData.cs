namespace Vessick.Systems;

/// <summary>A pool of energy, and its own saved record. It fills by the server's clock, also while the game is closed.</summary>
[Record]
public class EnergySaveData : BaseSavedData, IEnergy
{
    [Stored] private int _currentEnergy;

    /// <summary>The next tick is counted from here. It moves on while the pool is full, too.</summary>
    [Stored] private DateTime _lastTickedAt;

    private EnergyConfiguration _config = new();
    private IActionService _actionService = null!;
    private bool _paused;

    /// <summary>Only for the stored copy.</summary>
    public EnergySaveData() { }

    public EnergySaveData(string savedId) =>
        throw new NotSupportedException($"{nameof(EnergySaveData)} with id {savedId} requires a {nameof(EnergyConfiguration)} object.");

    public EnergySaveData(EnergyConfiguration config) : base(config.Id) => _config = config;

    public int CurrentEnergy => _currentEnergy;
    public int MaxEnergy => _config.MaxEnergy;
    public TimeSpan TimeUntilNextTick => _lastTickedAt - timerService.systemTime + Tick;

    public bool CanSpend(int amount) => amount < 0 ? throw new ArgumentException("amount must be positive") : amount <= _currentEnergy;

    public bool Spend(int amount)
    {
        if (!CanSpend(amount))
            return false;
        Add(-amount);
        return true;
    }

    public void Add(int amount)
    {
        var old = _currentEnergy;
        _currentEnergy = Math.Clamp(checked(old + amount), 0, MaxEnergy);
        Save();
        if (_currentEnergy == old)
            return;
        var changed = _actionService.Get<EnergyChangedAction>();
        changed.Initialize(_config.Id, old, _currentEnergy);
        _actionService.Dispatch(changed);
    }

    /// <summary>The pool begins anew.</summary>
    public void Reconfigure(EnergyConfiguration config)
    {
        _config = config;
        Reset();
    }

    public override void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        base.Inject(resolver);
        _actionService.Subscribe<AmbrelPausedAction>(OnPaused);
        _actionService.Subscribe<AmbrelUpdatedAction>(OnUpdated);
    }

    public void Unsubscribe()
    {
        _actionService.Unsubscribe<AmbrelPausedAction>(OnPaused);
        _actionService.Unsubscribe<AmbrelUpdatedAction>(OnUpdated);
    }

    public override void Load()
    {
        base.Load();
        CalculateTicks();
    }

    public override bool Deserialize(out ISavedData savedData)
    {
        if (!base.Deserialize(out savedData))
        {
            Reset();
            return false;
        }
        // As an addition, so that it is announced and cut to a maximum that has been lowered.
        (var stored, _currentEnergy) = (_currentEnergy, 0);
        Add(stored);
        return true;
    }

    public override void Reset()
    {
        (_currentEnergy, _lastTickedAt) = (_config.StartingEnergy, timerService.systemTime);
        base.Reset();
    }

    private TimeSpan Tick => TimeSpan.FromSeconds(_config.TickTimeInSeconds);

    private void OnPaused(AmbrelPausedAction action) => _paused = action.pauseStatus;

    private void OnUpdated(AmbrelUpdatedAction action)
    {
        if (!_paused && Tick > TimeSpan.Zero && TimeUntilNextTick is var left && (left <= TimeSpan.Zero || left > Tick))
            CalculateTicks();
    }

    /// <summary>Pays the whole ticks and keeps what has run of the next. A clock that was set back takes nothing away: the tick begins again.</summary>
    private void CalculateTicks()
    {
        var now = timerService.systemTime;
        var (ticks, begun) = (0L, 0L);
        if (Tick <= TimeSpan.Zero)
            Log.Error($"[Energy System] A tick has a total duration of 0. Config: Id: {_config.Id}, TickTime: {_config.TickTimeInSeconds}. Resetting timer.");
        else if (now > _lastTickedAt)
            (ticks, begun) = Math.DivRem((now - _lastTickedAt).Ticks, Tick.Ticks);
        _lastTickedAt = now.AddTicks(-begun);
        Add((int)Math.Min(ticks, MaxEnergy) * _config.AmountGainedPerTick);
    }
}

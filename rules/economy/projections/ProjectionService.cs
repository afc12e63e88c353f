namespace Plovent.Implementation;

/// <summary>
/// Foretells what the automated rooms earn: at one rate while all timed boosts run, at another once the first has ended,
/// and so on. The rates stay as they were computed until somebody asks for fresh ones.
/// </summary>
public class ProjectionService : IProjectionService
{
    private ITimerService _timerService = null!;
    private IEntityResolver _entityResolver = null!;
    private IProjectionCalculator _projectionCalculator = null!;
    private IPayoutProjection[]? _payoutProjections;

    public void Inject(IResolver resolver)
    {
        _timerService = resolver.Resolve<ITimerService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _projectionCalculator = resolver.Resolve<IProjectionCalculator>();
    }

    public void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public void Cleanup()
    {
        _timerService = null!;
        _entityResolver = null!;
        _projectionCalculator = null!;
        _payoutProjections = null;
    }

    public void RefreshPayoutProjections() => _payoutProjections = CalculatePayoutProjections();

    public long GetTimeToTargetAmount(CurrencyAmount targetAmount, long startTime, bool refreshPayout = false) =>
        _projectionCalculator.CalculateTimeToTarget(GetPayoutProjections(refreshPayout), targetAmount, startTime);

    public long GetTimeToTargetAmount(CurrencyAmount targetAmount, bool refreshPayout = false) =>
        GetTimeToTargetAmount(targetAmount, _timerService.gameTimestamp, refreshPayout);

    public long[] GetTimesToTargetAmounts(CurrencyAmount[] targetAmounts, long startTime, bool refreshPayout = false)
    {
        var projections = GetPayoutProjections(refreshPayout);
        return Array.ConvertAll(targetAmounts, amount => _projectionCalculator.CalculateTimeToTarget(projections, amount, startTime));
    }

    public long[] GetTimesToTargetAmounts(CurrencyAmount[] targetAmounts, bool refreshPayout = false) =>
        GetTimesToTargetAmounts(targetAmounts, _timerService.gameTimestamp, refreshPayout);

    public CurrencyAmount GetProjectedEarnings(ICurrency targetCurrency, long endTime, bool refreshPayout = false) =>
        GetProjectedEarnings(targetCurrency, _timerService.gameTimestamp, endTime, refreshPayout);

    public CurrencyAmount GetProjectedEarnings(ICurrency targetCurrency, long startTime, long endTime, bool refreshPayout = false) =>
        _projectionCalculator.CalculateEarningsByTime(GetPayoutProjections(refreshPayout), targetCurrency, startTime, endTime);

    public CurrencyAmount[] GetProjectedEarnings(ICurrency[] targetCurrencies, long endTime, bool refreshPayout = false) =>
        GetProjectedEarnings(targetCurrencies, _timerService.gameTimestamp, endTime, refreshPayout);

    public CurrencyAmount[] GetProjectedEarnings(ICurrency[] targetCurrencies, long startTime, long endTime, bool refreshPayout = false)
    {
        var projections = GetPayoutProjections(refreshPayout);
        return Array.ConvertAll(targetCurrencies,
            currency => _projectionCalculator.CalculateEarningsByTime(projections, currency, startTime, endTime));
    }

    public CurrencyAmount[] GetProjectedEarnings(long endTime, bool refreshPayout = false) =>
        GetProjectedEarnings(_timerService.gameTimestamp, endTime, refreshPayout);

    public CurrencyAmount[] GetProjectedEarnings(long startTime, long endTime, bool refreshPayout = false) =>
        GetProjectedEarnings(_entityResolver.ResolveAll<ICurrency>(), startTime, endTime, refreshPayout);

    private IPayoutProjection[] GetPayoutProjections(bool refreshPayout)
    {
        if (refreshPayout || _payoutProjections == null)
            RefreshPayoutProjections();
        return _payoutProjections!;
    }

    private IPayoutProjection[] CalculatePayoutProjections()
    {
        var boosts = _entityResolver.ResolveAll<ITimedBoost>().OrderBy(boost => boost.timedBoostSavedData.timeCompleted).ToArray();
        var generators = _entityResolver.ResolveAll<IGeneratorEntity>(generator => generator.IsAutomated() && generator.payoutEntity is ICurrency);
        var projections = new IPayoutProjection[boosts.Length + 1];
        for (var i = 0; i < projections.Length; i++)
        {
            var timeExpired = i < boosts.Length ? boosts[i].timedBoostSavedData.timeCompleted : long.MaxValue;
            projections[i] = new PayoutProjection(timeExpired, GetPayoutRate(generators, [.. boosts.Take(i)]));
        }
        return projections;
    }

    private static CurrencyAmount[] GetPayoutRate(IGeneratorEntity[] generators, IModifier[] excludedModifiers) =>
    [
        .. generators.GroupBy(generator => generator.generatorBalanceData.payoutEntityId).Select(group => new CurrencyAmount(group.Key,
            group.Sum(generator => generator.GetPayoutAmount(true, excludedModifiers) / generator.GetDuration(true, excludedModifiers)))),
    ];
}

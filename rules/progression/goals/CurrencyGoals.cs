/*
 * Measures what is gained or spent of chosen currencies. On activation CollectGoal makes targets
 * of the currencies that a subclass calls eligible; their CurrencyChangedAction then reaches
 * OnCurrencyChanged, which counts rises, or falls in SpendGoal. DynamicCollectGoal also works out
 * how much to ask for, from projected earnings or else from the average rate of the bought rooms.
 * If it is not active after that, it listens for room purchases and tries again after each. Once
 * active it reads the amount from its saved data, so later changes in earnings do not move the
 * goal.
 */
namespace Plovent.Implementation;

/// <summary>Counts what the player gains of some currencies from now on.</summary>
public abstract class CollectGoal<TGoalData>(string instanceId, string staticDataId) : Goal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    public override void Activate()
    {
        base.Activate();
        // Eligibility is asked once, here. A currency that cannot be resolved yet is not picked up
        // later by this class.
        foreach (var currency in _entityResolver.ResolveAll<ICurrency>(IsEligible))
            AddTarget(currency);
        if (numberOfTargets == 0)
            PloventLog.LogError($"Goal: {staticDataId} - No eligible currency detected in this content.");
    }

    protected abstract bool IsEligible(ICurrency currency);

    /// <summary>
    /// Falls and zero changes are passed over, so progress only grows: changes of +50, -20 and +10
    /// count as 60.
    /// </summary>
    protected virtual void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.difference > 0)
            ProgressGoal(action.difference);
    }

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged, target);
}

/// <summary>Counts what the player spends of some currencies from now on.</summary>
public abstract class SpendGoal<TGoalData>(string instanceId, string staticDataId) : CollectGoal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    /// <summary>
    /// Replaces the base rule and does not call it, or gains would count as well. A change of -30
    /// adds 30.
    /// </summary>
    protected override void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.difference < 0)
            ProgressGoal(-action.difference);
    }
}

/// <summary>Asks for as much as the player's rooms earn in a given time, worked out when the goal comes into play.</summary>
public abstract class DynamicCollectGoal<TGoalData>(string instanceId, string staticDataId)
    : CollectGoal<TGoalData>(instanceId, staticDataId), IDynamicGoal
    where TGoalData : class, IDynamicGoalData
{
    protected ICurrencyService _currencyService = null!;
    private IProjectionService _projectionService = null!;
    private ITimerService _timerService = null!;

    public virtual IDynamicGoalData dynamicGoalData => _goalData;
    /// <summary>
    /// Until the goal is active each read makes a new projection, which costs work and may log
    /// warnings. From then on the saved number is used, so the player's target stays put.
    /// </summary>
    public override double targetProgression => isActive ? goalSavedData.targetProgression : GenerateDynamicTargetProgression();

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _projectionService = resolver.Resolve<IProjectionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _timerService = resolver.Resolve<ITimerService>();
    }

    /// <summary>Without a room there is nothing to measure by: the goal then gets its target with the first one.</summary>
    public override void Activate()
    {
        // The base goes first because isActive is only worth asking after it has had the chance to
        // start the goal. If it is still false, the next purchase has to bring the target.
        base.Activate();
        if (!isActive)
            _actionService.Subscribe<BuyGeneratorStateAction>(OnRoomBought, 0);
    }

    public override void Deactivate()
    {
        // Runs whether or not the goal was still waiting for a room, so a later purchase cannot
        // start a goal that is out of play.
        _actionService.Unsubscribe<BuyGeneratorStateAction>(OnRoomBought);
        base.Deactivate();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Has to come before base.Cleanup, because _actionService is inherited and the base may
        // let go of it.
        _actionService.Unsubscribe<BuyGeneratorStateAction>(OnRoomBought);
        base.Cleanup(entityLoaderService);
        _projectionService = null!;
        _currencyService = null!;
        _timerService = null!;
    }

    protected virtual double GenerateDynamicTargetProgression()
    {
        // The duration is in milliseconds, so the timestamp must be too for the sum to name the
        // right moment.
        var endTime = _timerService.gameTimestamp + dynamicGoalData.duration;
        // Earnings whose currency is unknown to the currency service, or not eligible, are left
        // out; the rest are summed across currencies.
        var target = _projectionService.GetProjectedEarnings(endTime, refreshPayout: true)
            .Where(earnings => _currencyService.GetCurrency(earnings.currencyId) is { } currency && IsEligible(currency))
            .Sum(earnings => earnings.currencyAmount);
        if (target > 0)
            return target;

        PloventLog.LogWarning($"Goal: {staticDataId} - No automated generator that produce the targeted currencies was found. "
            + "Using the average payout from the purchased generators that produce the target currencies as fallback.");
        return GenerateFallbackTargetProgression();
    }

    /// <summary>The room knows what it pays only when its purchase has been told to everybody.</summary>
    private void OnRoomBought(BuyGeneratorStateAction action) => GameHost.Current.Post(() =>
    {
        // The posted work runs after the purchase, and the goal may have lost its targets in the
        // meantime. Then there is nothing to start.
        if (numberOfTargets == 0)
            return;
        CreateIfNew();
        // If the room earned nothing that counts, the goal is still not active and the
        // subscription stays, so the next purchase gets its turn.
        if (isActive)
            _actionService.Unsubscribe<BuyGeneratorStateAction>(OnRoomBought);
    });

    /// <summary>The average of the rooms that would earn it if they were collected from at once.</summary>
    private double GenerateFallbackTargetProgression()
    {
        // Only bought rooms that pay an eligible currency enter the average; others would pull it
        // down.
        var rates = _entityResolver.ResolveAll<IGeneratorEntity>(generator => generator.IsBought() && IsEligible(generator))
            .Select(generator => generator.payoutAmountPerMillisecond).ToArray();
        // The test also keeps an empty array away from Average, which would throw. Rates of 0.002
        // and 0.004 over 60,000 milliseconds give 0.003 * 60,000 = 180, the yield of one average
        // room and not of both.
        if (rates.Sum() > 0)
            return rates.Average() * dynamicGoalData.duration;

        PloventLog.LogError($"Goal: {staticDataId} - No purchased generator that produces the targeted currencies was found in this stage.");
        // Zero means that no target could be measured.
        return 0;
    }

    /// <summary>
    /// A room that pays something other than a currency is ruled out before the subclass is asked.
    /// </summary>
    private bool IsEligible(IGeneratorEntity generator) => generator.payoutEntity is ICurrency currency && IsEligible(currency);
}

public class CollectCurrencyTypeGoal(string instanceId, string staticDataId)
    : CollectGoal<CollectCurrencyTypeGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => currency.staticDataId == _goalData.currencyId;
}

public class SpendCurrencyTypeGoal(string instanceId, string staticDataId)
    : SpendGoal<SpendCurrencyTypeGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => currency.staticDataId == _goalData.currencyId;
}

public class DynamicCollectCurrencyTypeGoal(string instanceId, string staticDataId)
    : DynamicCollectGoal<DynamicCollectCurrencyTypeGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => currency.staticDataId == _goalData.currencyId;
}

public class CollectUpgradeableCurrencyTypeGoal(string instanceId, string staticDataId)
    : CollectGoal<CollectUpgradeableCurrencyTypeGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// The any flag lifts the test of the id only: a currency that is not upgradeable stays out
    /// even when its id matches.
    /// </summary>
    protected override bool IsEligible(ICurrency currency) =>
        currency is IUpgradeableCurrency && (_goalData.any || currency.staticDataId == _goalData.currencyId);
}

public class CollectCurrenciesWithTagsGoal(string instanceId, string staticDataId)
    : CollectGoal<CollectCurrenciesWithTagsGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => CarriesTargetTags(currency, _goalData.tagConsumerData);
}

public class SpendCurrenciesWithTagsGoal(string instanceId, string staticDataId)
    : SpendGoal<SpendCurrenciesWithTagsGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => CarriesTargetTags(currency, _goalData.tagConsumerData);
}

public class DynamicCollectCurrenciesWithTagsGoal(string instanceId, string staticDataId)
    : DynamicCollectGoal<DynamicCollectCurrenciesWithTagsGoalData>(instanceId, staticDataId)
{
    protected override bool IsEligible(ICurrency currency) => CarriesTargetTags(currency, _goalData.tagConsumerData);
}

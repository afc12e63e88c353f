namespace Plovent.Implementation;

/// <summary>Pays one currency, the amount drawn from a range.</summary>
public class CurrencyReward(string instanceId, string staticDataId) : ICurrencyReward
{
    protected ICurrency? _currency;
    protected IRandomService _randomService = null!;

    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private ICurrencyRewardData _rewardData = null!;
    private ICurrencyService _currencyService = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual IRewardData? rewardData => _rewardData;
    public virtual ICurrencyRewardData currencyRewardData => _rewardData;
    public virtual IPayoutEntityData? payoutEntityData => _rewardData;

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _rewardData = resolver.Resolve<ICurrencyRewardData>(staticDataId);
        _randomService = resolver.Resolve<IRandomService>();
    }

    public virtual void Initialize() => _currency = _currencyService.GetCurrency(_rewardData.currencyId);

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _currency = null;
        _currencyService = null!;
        _rewardData = null!;
        _randomService = null!;
    }

    public virtual bool CanClaim(bool ignoreFallback)
    {
        if (_rewardData.min >= 0 && _rewardData.max >= _rewardData.min)
            return _currency != null;
        PloventLog.LogError($"Invalid amount in CurrencyRewardData with id {instanceId} min: {_rewardData.min}, max: {_rewardData.max}");
        return false;
    }

    public virtual CurrencyAmount[] CalculatePayouts() => CanClaim(false)
        ? [new CurrencyAmount(_rewardData.currencyId, _randomService.GetRandomAmount(_rewardData))]
        : this.ReportNothingToClaim();
}

/// <summary>Brings a currency into play; a player who has it already gets the fallback amount.</summary>
public class CurrencyUnlockReward(string instanceId, string staticDataId) : CurrencyReward(instanceId, staticDataId), ICurrencyUnlockReward
{
    private ICurrencyUnlockRewardData _currencyUnlockRewardData = null!;

    public virtual ICurrencyUnlockRewardData currencyUnlockRewardData => _currencyUnlockRewardData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _currencyUnlockRewardData = resolver.Resolve<ICurrencyUnlockRewardData>(staticDataId);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _currencyUnlockRewardData = null!;
        base.Cleanup(entityLoaderService);
    }

    public override bool CanClaim(bool ignoreFallback) =>
        base.CanClaim(false) && (!_currency!.obtained || (!ignoreFallback && CanAwardFallback()));

    public override CurrencyAmount[] CalculatePayouts()
    {
        if (!CanClaim(false))
            return this.ReportNothingToClaim();
        if (!_currency!.obtained)
            return [new CurrencyAmount(_currencyUnlockRewardData.currencyId, _randomService.GetRandomAmount(_currencyUnlockRewardData), true)];
        PloventLog.LogWarning($"Currency is already obtained, using fallback amounts for Reward id: {_currencyUnlockRewardData.id}");
        var fallback = _randomService.GetRandomAmount(_currencyUnlockRewardData.fallbackMin, _currencyUnlockRewardData.fallbackMax);
        return [new CurrencyAmount(_currencyUnlockRewardData.currencyId, fallback, true)];
    }

    protected virtual bool CanAwardFallback()
    {
        if (_currencyUnlockRewardData is { fallbackMin: > 0 } data && data.fallbackMax >= data.fallbackMin)
            return true;
        PloventLog.LogError($"Invalid fallback amounts in CurrencyUnlockReward. Unable to claim Reward id: {instanceId}");
        return false;
    }
}

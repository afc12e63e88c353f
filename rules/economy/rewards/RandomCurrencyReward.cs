namespace Plovent.Implementation;

/// <summary>Pays a currency drawn among those with certain tags; its fallback reward pays when there is none.</summary>
public abstract class BaseRandomCurrencyReward<TData>(string instanceId, string staticDataId) : IRandomCurrencyReward
    where TData : class, IBaseRandomCurrencyRewardData
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private readonly List<ICurrency> _validCurrencies = [];
    private TData _rewardData = null!;
    private ITagData[] _targetTagDatas = [];
    private ICurrencyService _currencyService = null!;
    private IRandomService _randomService = null!;
    private IRewardService _rewardService = null!;
    private ITagService _tagService = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual IRewardData? rewardData => _rewardData;
    public virtual IPayoutEntityData? payoutEntityData => _rewardData;
    public virtual ITagData[] targetTagDatas => _targetTagDatas;
    public virtual bool targetAllTags => _rewardData.tagConsumerData.targetAll;

    public virtual void Inject(IResolver resolver)
    {
        _rewardData = resolver.Resolve<TData>(staticDataId);
        _currencyService = resolver.Resolve<ICurrencyService>();
        _randomService = resolver.Resolve<IRandomService>();
        _rewardService = resolver.Resolve<IRewardService>();
        _tagService = resolver.Resolve<ITagService>();
        _targetTagDatas = resolver.ResolveAll<ITagData>(_rewardData.tagConsumerData.targetTagIds);
    }

    public virtual void Initialize()
    {
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _validCurrencies.Clear();
        _rewardData = null!;
        _targetTagDatas = [];
        _currencyService = null!;
        _randomService = null!;
        _rewardService = null!;
        _tagService = null!;
    }

    public IReadOnlyList<ICurrency> GetValidCurrencies()
    {
        RefreshValidCurrencies();
        return [.. _validCurrencies];
    }

    public virtual bool CanClaim(bool ignoreFallback)
    {
        RefreshValidCurrencies();
        if (_validCurrencies.Count > 0)
            return true;
        if (ignoreFallback)
            return false;
        if (GetFallbackReward() is { } fallback)
            return fallback.CanClaim(false);
        PloventLog.LogWarning($"No fallback Reward set. Unable to claim Reward id: {_rewardData.id}");
        return false;
    }

    public virtual CurrencyAmount[] CalculatePayouts()
    {
        if (!CanClaim(false))
            return this.ReportNothingToClaim();
        if (_validCurrencies.Count > 0)
        {
            var currency = _validCurrencies[_randomService.GetRandomInt(0, _validCurrencies.Count)];
            return [new CurrencyAmount(currency.staticDataId, _randomService.GetRandomAmount(_rewardData))];
        }
        PloventLog.LogWarning($"No valid currencies available to reward for Reward id: {_rewardData.id}, using fallback Reward id: {_rewardData.fallbackRewardId}");
        return GetFallbackReward()!.CalculatePayouts();
    }

    protected virtual void RefreshValidCurrencies()
    {
        _validCurrencies.Clear();
        foreach (var currency in _currencyService.GetAllCurrencies())
            if (IsCurrencyValid(currency))
                _validCurrencies.Add(currency);
    }

    protected virtual bool IsCurrencyValid(ICurrency currency) =>
        _tagService.ContainsTargetTags(currency.tagDatas, _targetTagDatas, targetAllTags);

    protected virtual IReward? GetFallbackReward() =>
        _rewardData.fallbackRewardId.Length > 0 ? _rewardService.GetReward<IReward>(_rewardData.fallbackRewardId) : null;
}

/// <summary>Pays more of something the player has.</summary>
public class RandomObtainedCurrencyReward(string instanceId, string staticDataId)
    : BaseRandomCurrencyReward<IRandomObtainedCurrencyRewardData>(instanceId, staticDataId), IRandomObtainedCurrencyReward
{
    protected override bool IsCurrencyValid(ICurrency currency) =>
        currency.available && currency.obtained && base.IsCurrencyValid(currency);
}

/// <summary>Pays something new.</summary>
public class RandomUnobtainedCurrencyReward(string instanceId, string staticDataId)
    : BaseRandomCurrencyReward<IRandomUnobtainedCurrencyRewardData>(instanceId, staticDataId), IRandomUnobtainedCurrencyReward
{
    protected override bool IsCurrencyValid(ICurrency currency) =>
        currency.available && !currency.obtained && base.IsCurrencyValid(currency);
}

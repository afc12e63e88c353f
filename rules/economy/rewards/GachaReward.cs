namespace Plovent.Implementation;

/// <summary>A crate: draws one item for each slot, and prefers items that need no fallback.</summary>
public class GachaReward(string instanceId, string staticDataId) : IGachaReward
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private IGachaRewardData _rewardData = null!;
    private IRewardService _rewardService = null!;
    private IRandomService _randomService = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual IRewardData? rewardData => _rewardData;
    public virtual IGachaRewardData gachaRewardData => _rewardData;
    public virtual IPayoutEntityData? payoutEntityData => _rewardData;

    public virtual void Inject(IResolver resolver)
    {
        _rewardData = resolver.Resolve<IGachaRewardData>(staticDataId);
        _rewardService = resolver.Resolve<IRewardService>();
        _randomService = resolver.Resolve<IRandomService>();
    }

    public virtual void Initialize()
    {
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _rewardData = null!;
        _rewardService = null!;
        _randomService = null!;
    }

    public virtual bool CanClaim(bool ignoreFallback) =>
        _rewardData.gachaSlots.Length > 0 && Array.TrueForAll(_rewardData.gachaSlots, slot => CanClaim(slot, ignoreFallback));

    public virtual bool CanClaim(IGachaSlot slot, bool ignoreFallbacks) =>
        Array.Exists(slot.gachaItems, item => CanClaim(item, ignoreFallbacks));

    /// <summary>All or nothing: a slot without anything to pay takes the payouts of the others with it.</summary>
    public virtual CurrencyAmount[] CalculatePayouts()
    {
        var slots = _rewardData.gachaSlots;
        if (slots.Length == 0)
        {
            PloventLog.LogException(new InvalidRewardClaimException($"No valid reward found for reward:{_rewardData.id}"));
            return [];
        }
        var payouts = new List<CurrencyAmount>();
        for (var i = 0; i < slots.Length; i++)
        {
            if (_randomService.GetRandomWeightedElement(GetDrawableItems(slots[i])) is not { } drawn)
            {
                PloventLog.LogException(new InvalidRewardClaimException($"No valid reward found in slot:{i} of gacha reward:{_rewardData.id} in "));
                return [];
            }
            payouts.AddRange(_rewardService.GetReward<IReward>(drawn.rewardId)!.CalculatePayouts());
        }
        return [.. payouts];
    }

    public IGachaItem[] GetDrawableItems(IGachaSlot slot) => GetValidItems(slot, true) is { Length: > 0 } items ? items : GetValidItems(slot, false);

    protected virtual IGachaItem[] GetValidItems(IGachaSlot slot, bool ignoreFallback) =>
        Array.FindAll(slot.gachaItems, item => CanClaim(item, ignoreFallback));

    private bool CanClaim(IGachaItem item, bool ignoreFallback) =>
        _rewardService.GetReward<IReward>(item.rewardId)?.CanClaim(ignoreFallback) == true;
}

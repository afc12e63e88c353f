namespace Vessick.Balancing;

/// <summary>Lets a stage name the win reward of its boss battle, whichever that was, as the prize for leaving it.</summary>
public class BattleAscensionReward : IReward
{
    public const string ID = "battle_reward_ascension";

    private IBattleProgressService _battleProgressService = null!;
    private IRewardService _rewardService = null!;

    public string instanceId => ID;
    public string staticDataId => ID;
    public IRewardData? rewardData => null;
    public IPayoutEntityData? payoutEntityData => null;

    public void Inject(IResolver resolver)
    {
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        _rewardService = resolver.Resolve<IRewardService>();
    }

    public void Initialize()
    {
    }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _battleProgressService = null!;
        _rewardService = null!;
    }

    public bool CanClaim(bool ignoreFallback) =>
        _battleProgressService is { LastSeenBattleType: BattleType.Boss, LastSeenBattle.WinRewardId: not null };

    public CurrencyAmount[] CalculatePayouts() =>
        _battleProgressService.LastSeenBattle?.WinRewardId is { } winRewardId
            ? _rewardService.GetReward<IReward>(winRewardId)?.CalculatePayouts() ?? []
            : [];
}

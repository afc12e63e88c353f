namespace Plovent.Implementation;

/// <summary>Something happened to a reward. Not delivered to listeners of this class itself.</summary>
public abstract class RewardAction : EntityAction
{
    public IReward reward
    {
        get => (IReward)entity;
        set => entity = value;
    }
}

/// <summary>A reward has been turned into payouts; the balances change right after.</summary>
public class RewardGrantedAction : RewardAction
{
    public CurrencyAmount[] currencyRewarded { get; set; } = [];

    public override void ResetAction()
    {
        base.ResetAction();
        currencyRewarded = [];
    }
}

/// <summary>A fault around rewards. Reported, not thrown.</summary>
public class RewardException : Exception
{
    public readonly IReward? reward;

    public RewardException(string message) : base(message) { }

    public RewardException(IReward reward, string message) : base(message) => this.reward = reward;

    public RewardException(string message, Exception innerException) : base(message, innerException) { }
}

public class InvalidRewardClaimException(string message) : RewardException(message);

public class RewardNotFoundException(string message) : RewardException(message);

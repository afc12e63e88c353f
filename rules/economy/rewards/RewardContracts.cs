namespace Plovent.Framework;

/// <summary>A prize: names itself by id and turns itself into currency payouts.</summary>
public interface IReward : IPayoutEntity
{
    IRewardData? rewardData { get; }

    /// <summary>Whether it can pay now; with <paramref name="ignoreFallback"/> a prize that could only pay its substitute answers no.</summary>
    bool CanClaim(bool ignoreFallback);
}

public interface IRewardData : IPayoutEntityData, IEntityData;

public interface IRangeRewardData
{
    double min { get; }
    double max { get; }
}

public interface ICurrencyRewardData : IRewardData, IRangeRewardData
{
    string currencyId { get; }
}

public interface ICurrencyReward : IReward
{
    ICurrencyRewardData currencyRewardData { get; }
}

public interface ICurrencyUnlockRewardData : ICurrencyRewardData
{
    double fallbackMin { get; }
    double fallbackMax { get; }
}

/// <summary>A prize that brings a currency into play, or pays a substitute amount once the player has it.</summary>
public interface ICurrencyUnlockReward : ICurrencyReward
{
    ICurrencyUnlockRewardData currencyUnlockRewardData { get; }
}

public interface IFallbackRewardData
{
    string fallbackRewardId { get; }
}

/// <summary>A reward that pays to tagged entities.</summary>
public interface ITagRewardData : IRewardData, IPayoutEntityData, IEntityData
{
    ITagConsumerData tagConsumerData { get; }
}

public interface IBaseRandomCurrencyRewardData : ITagRewardData, IRangeRewardData, IFallbackRewardData;

public interface IRandomObtainedCurrencyRewardData : IBaseRandomCurrencyRewardData;

public interface IRandomUnobtainedCurrencyRewardData : IBaseRandomCurrencyRewardData;

/// <summary>Pays one of several currencies, each as likely as the others.</summary>
public interface IRandomCurrencyReward : IReward
{
    /// <summary>Those that it could draw now.</summary>
    IReadOnlyList<ICurrency> GetValidCurrencies();
}

public interface IRandomObtainedCurrencyReward : IRandomCurrencyReward;

public interface IRandomUnobtainedCurrencyReward : IRandomCurrencyReward;

public interface IAscensionRewardData : IRewardData
{
    /// <summary>In ascending order of the score they ask for.</summary>
    AscensionRewardGroup[] ascensionRewardGroups { get; }
}

/// <summary>The prize for leaving a stage, chosen by the score reached.</summary>
public interface IAscensionReward : IReward
{
    IAscensionRewardData ascensionRewardData { get; }

    void SetAscensionScore(double score);
}

/// <summary>Turns the result of the last battle of a stage into an ascension score.</summary>
public interface IAscensionRewardScoreCalculator
{
    double CalculateRewardScore(IAscensionReward ascensionReward, float ascensionMiniGameScore);
}

public interface IGachaRewardData : IRewardData
{
    IGachaSlot[] gachaSlots { get; }
}

public interface IGachaSlot
{
    IGachaItem[] gachaItems { get; }
}

public interface IGachaItem : IRandomWeighted
{
    string rewardId { get; }
}

/// <summary>A crate: one weighted draw for each slot.</summary>
public interface IGachaReward : IReward
{
    IGachaRewardData gachaRewardData { get; }

    /// <summary>The items that a slot draws from now: those that can pay themselves, and only without any those that have a substitute.</summary>
    IGachaItem[] GetDrawableItems(IGachaSlot slot);
}

public interface ITimedRewardData : IRewardData, ISavedDataProvider
{
    string rewardId { get; }

    /// <summary>The wait after each claim, in milliseconds.</summary>
    long duration { get; }

    /// <summary>The wait before the first claim, in milliseconds.</summary>
    long initialDuration { get; }
}

public interface ITimedRewardSavedData : ISavedData
{
    bool hasStarted { get; }
    long timeStarted { get; }
    long timeCompleted { get; }

    void SetEndTime(long startTime, long duration);
}

/// <summary>A crate that can be claimed whenever its timer has run out.</summary>
public interface ITimedReward : IReward, ITimerListener
{
    ITimedRewardData timedRewardData { get; }
    ITimedRewardSavedData timedRewardSavedData { get; }

    /// <summary>Share of the wait that is over, from 0 to 1.</summary>
    float progress { get; }

    /// <summary>Milliseconds until it can be claimed, never below 0.</summary>
    long durationRemaining { get; }

    void Claim();
}

public interface ITimerTrunkData : ITimedRewardData
{
    string unlockStageId { get; }
}

public interface ITimerTrunkSavedData : ITimedRewardSavedData
{
    bool unlocked { get; }

    void SetUnlocked(bool isUnlocked);
}

/// <summary>A timed crate that stays locked until the player reaches a stage.</summary>
public interface ITimerTrunk : ITimedReward
{
    ITimerTrunkSavedData timerTrunkSavedData { get; }
    ITimerTrunkData timerTrunkData { get; }
    bool isUnlocked { get; }

    bool Unlock();
}

/// <summary>Finds rewards by id and computes what they pay; changes no balance itself.</summary>
public interface IRewardService : IService
{
    /// <summary>The payouts computed for the ascension under way, until it takes them.</summary>
    CurrencyAmount[]? AscensionPayoutRewards { get; set; }

    T? GetReward<T>(string id) where T : class, IReward;
    T[] GetAllRewards<T>() where T : class, IReward;
    CurrencyAmount[] CalculateRewards(string[] rewardIds, int randomSeed);
    void CalculateAscensionRewards(double ascensionScore);
}

namespace Plovent.Framework;

/// <summary>What the automated rooms earn per millisecond until a moment.</summary>
public interface IPayoutProjection
{
    /// <summary>The moment these rates stop applying, in milliseconds; the largest value for the last projection.</summary>
    long timeExpired { get; }

    CurrencyAmount[] payoutRates { get; }

    bool HasPayoutRate(string currencyId);
    double GetPayoutRate(string currencyId);
}

public interface IProjectionCalculator
{
    long CalculateTimeToTarget(IPayoutProjection[] payoutProjections, CurrencyAmount targetAmount, long startTime);
    CurrencyAmount CalculateEarningsByTime(IPayoutProjection[] payoutProjections, ICurrency currency, long startTime, long endTime);
}

/// <summary>Foretells what the automated rooms will have earned, and when.</summary>
public interface IProjectionService : IService
{
    void RefreshPayoutProjections();

    /// <summary>The moment an amount is earned, in milliseconds; the start when nothing is missing, the largest value for never.</summary>
    long GetTimeToTargetAmount(CurrencyAmount targetAmount, long startTime, bool refreshPayout = false);

    CurrencyAmount[] GetProjectedEarnings(ICurrency[] targetCurrencies, long endTime, bool refreshPayout = false);
    CurrencyAmount[] GetProjectedEarnings(long endTime, bool refreshPayout = false);
    CurrencyAmount GetProjectedEarnings(ICurrency targetCurrency, long endTime, bool refreshPayout = false);
}

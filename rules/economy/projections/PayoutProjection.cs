/*
 * Describes earning rates that hold until a given moment, and computes times and amounts from a
 * series of them. Both calculations sort the projections by end time and move a clock forward from
 * the start time, using each projection for the stretch up to its end. Projections that have
 * already ended, or have no rate for the currency, are passed over.
 */
namespace Plovent.Implementation;

/// <summary>One stretch of time in which the rooms earn at the same rates.</summary>
public class PayoutProjection(long timeExpired, CurrencyAmount[] payoutRates) : IPayoutProjection
{
    private readonly long _timeExpired = timeExpired;
    private readonly CurrencyAmount[] _payoutRates = payoutRates;

    public long timeExpired => _timeExpired;
    public CurrencyAmount[] payoutRates => _payoutRates;

    public bool HasPayoutRate(string currencyId) => Array.Exists(_payoutRates, rate => rate.currencyId == currencyId);

    /// <summary>
    /// The calculator checks HasPayoutRate before calling this; with duplicate currencies the first
    /// rate counts.
    /// </summary>
    public double GetPayoutRate(string currencyId) => Array.Find(_payoutRates, rate => rate.currencyId == currencyId).currencyAmount;
}

/// <summary>Walks through projections to answer how long something takes and how much comes in.</summary>
public class ProjectionCalculator : IProjectionCalculator
{
    /// <summary>
    /// With 2 per ms until 100 and 5 per ms until 300, a target of 300 from time 0 takes 200 from
    /// the first stretch and 100 / 5 = 20 ms of the second, giving 120.
    /// </summary>
    public long CalculateTimeToTarget(IPayoutProjection[] payoutProjections, CurrencyAmount targetAmount, long startTime)
    {
        var remaining = targetAmount.currencyAmount;
        var time = startTime;
        foreach (var projection in payoutProjections.OrderBy(projection => projection.timeExpired))
        {
            if (!(remaining > 0))
                break;
            if (time >= projection.timeExpired || !projection.HasPayoutRate(targetAmount.currencyId))
                continue;
            var rate = projection.GetPayoutRate(targetAmount.currencyId);
            var span = projection.timeExpired - time;
            var earned = rate * span;
            // A rate of 0 cannot get in here while something remains, so the division below never
            // has a zero divisor.
            if (remaining - earned <= 0)
            {
                span = ToWholeMilliseconds(remaining / rate);
                // Setting this to exactly the remainder leaves 0, with no rounding rest that would
                // read as not reached.
                earned = remaining;
            }
            // Stops at the largest value where the sum would overflow.
            time = span > long.MaxValue - time ? long.MaxValue : time + span;
            remaining -= earned;
        }
        return remaining > 0 ? long.MaxValue : time;
    }

    public CurrencyAmount CalculateEarningsByTime(IPayoutProjection[] payoutProjections, ICurrency currency, long startTime, long endTime)
    {
        var earned = 0.0;
        var time = startTime;
        foreach (var projection in payoutProjections.OrderBy(projection => projection.timeExpired))
        {
            if (time >= endTime)
                break;
            if (time >= projection.timeExpired || !projection.HasPayoutRate(currency.instanceId))
                continue;
            // Cuts the last stretch at the end time: with the same rates, time 0 to 150 gives 200
            // + 5 * 50 = 450.
            var segmentEnd = Math.Min(projection.timeExpired, endTime);
            earned += projection.GetPayoutRate(currency.instanceId) * (segmentEnd - time);
            time = segmentEnd;
        }
        return new CurrencyAmount(currency.instanceId, earned);
    }

    private static long ToWholeMilliseconds(double milliseconds)
    {
        var rounded = Math.Round(milliseconds);
        // As a double, long.MaxValue becomes 2^63, so the strict comparison lets only values that
        // fit reach the cast.
        return rounded < long.MaxValue ? (long)rounded : long.MaxValue;
    }
}

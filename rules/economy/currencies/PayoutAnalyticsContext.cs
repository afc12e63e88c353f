namespace Plovent.Framework
{
    /// <summary>What a payout tells the analytics.</summary>
    public interface IPayoutAnalyticsContext
    {
        IAnalyticsContext CurrencyInAnalyticsContext { get; set; }
        IAnalyticsContext CurrencyOutAnalyticsContext { get; set; }
        IAnalyticsContext EventDataAnalyticsContext { get; set; }
    }
}

namespace Plovent.Implementation
{
    /// <summary>Three empty bags for whoever wants to tell where a payout came from.</summary>
    public class PayoutAnalyticsContext : IPayoutAnalyticsContext
    {
        public IAnalyticsContext CurrencyInAnalyticsContext { get; set; } = new AnalyticContext();
        public IAnalyticsContext CurrencyOutAnalyticsContext { get; set; } = new AnalyticContext();
        public IAnalyticsContext EventDataAnalyticsContext { get; set; } = new AnalyticContext();
    }
}

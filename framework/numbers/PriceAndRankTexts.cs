using System.Globalization;

namespace Vessick.Common
{
    /// <summary>Writes prices with a currency symbol.</summary>
    public static class CurrencyFormatter
    {
        public static string GetCostStringWithCurrencySymbol(string? costAmount, string currencySymbol) =>
            string.IsNullOrEmpty(costAmount) ? "" : currencySymbol + costAmount;

        public static string GetLocalisedCostStringWithCurrencySymbol(string? costAmount) =>
            GetCostStringWithCurrencySymbol(costAmount, NumberFormatInfo.CurrentInfo.CurrencySymbol);
    }
}

namespace Vessick.Common.Utils
{
    /// <summary>Writes leaderboard ranks, which are counted from 0 and shown from 1.</summary>
    public static class RankFormatter
    {
        public const int UnknownRank = -1;
        public const string UnknownId = "???";
        public const string UnknownRankText = "---";

        public static string FormatRank(int rank) => rank < 0 ? $"#{UnknownRankText}" : $"#{rank + 1}";

        public static string GetRankText(int rank) => FormatRank(rank);
    }
}

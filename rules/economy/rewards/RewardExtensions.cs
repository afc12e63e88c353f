namespace Plovent.Implementation;

/// <summary>What the kinds of reward do alike.</summary>
internal static class RewardExtensions
{
    /// <summary>A whole amount from the range; halves go to the even neighbour.</summary>
    public static double GetRandomAmount(this IRandomService randomService, double min, double max) =>
        Math.Round(randomService.GetRandomDouble(min, max));

    public static double GetRandomAmount(this IRandomService randomService, IRangeRewardData range) =>
        randomService.GetRandomAmount(range.min, range.max);

    public static CurrencyAmount[] ReportNothingToClaim(this IReward reward)
    {
        PloventLog.LogException(new InvalidRewardClaimException($"No valid reward found for reward: {reward.staticDataId}"));
        return [];
    }
}

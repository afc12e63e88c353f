namespace Marrowby.Addressables;

/// <summary>Keeps the reward that a large download earned until the game can pay it.</summary>
public static class AddressableDownloadExtensions
{
    public const double BytesToMegabyte = 1_000_000;

    private static readonly HostLocal<CurrencyAmount> PendingRewardCurrency = new();

    public static double GetDownloadAmountInMegabytes(long bytes) => bytes / BytesToMegabyte;

    public static void SetPendingRewardCurrency(CurrencyAmount currencyAmount) => PendingRewardCurrency.Value = currencyAmount;

    /// <summary>An empty currency id means that no reward waits.</summary>
    public static CurrencyAmount GetPendingRewardCurrency() => PendingRewardCurrency.Value;

    public static void CleanupPendingRewardCurrency() => PendingRewardCurrency.Value = default;
}

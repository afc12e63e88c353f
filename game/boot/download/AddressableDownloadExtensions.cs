namespace Marrowby.Addressables;

/// <summary>
/// Keeps the reward that a large download earns from the player's yes on, also when the game closes. The first load after the download
/// enters it into the tower's record.
/// </summary>
public static class AddressableDownloadExtensions
{
    public const double BytesToMegabyte = 1_000_000;

    private const string CurrencyKey = "GameData/DownloadRewardCurrency";
    private const string AmountKey = "GameData/DownloadRewardAmount";

    public static double GetDownloadAmountInMegabytes(long bytes) => bytes / BytesToMegabyte;

    public static void SetPendingRewardCurrency(CurrencyAmount currencyAmount)
    {
        Preferences.SetString(CurrencyKey, currencyAmount.currencyId);
        Preferences.SetFloat(AmountKey, (float)currencyAmount.currencyAmount);
        Preferences.Save();
    }

    /// <summary>An empty currency id means that no reward waits.</summary>
    public static CurrencyAmount GetPendingRewardCurrency() => new(Preferences.GetString(CurrencyKey), Preferences.GetFloat(AmountKey));

    public static void CleanupPendingRewardCurrency()
    {
        Preferences.Delete(CurrencyKey);
        Preferences.Delete(AmountKey);
        Preferences.Save();
    }
}

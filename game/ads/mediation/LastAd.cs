using Services;

namespace Vessick.Networking;

/// <summary>What the preferences keep of the last ad, so that a crash report can tell whether it was to blame.</summary>
public static class LastAd
{
    public const string NetworkKey = "MediationAdNetwork";
    public const string InstanceIdKey = "MediationInstanceId";
    public const string AuctionIdKey = "MediationAuctionId";
    public const string CountryKey = "MediationCountry";
    public const string WatchingKey = "CurrentlyWatchingAd";

    internal static void Opened(AdInfo? info)
    {
        QvPlayerPrefs.SetString(NetworkKey, info?.AdNetwork ?? "");
        QvPlayerPrefs.SetString(InstanceIdKey, info?.InstanceId ?? "");
        QvPlayerPrefs.SetString(AuctionIdKey, info?.AuctionId ?? "");
        QvPlayerPrefs.SetString(CountryKey, info?.Country ?? "");
        SetWatching(true);
    }

    internal static void SetWatching(bool watching)
    {
        QvPlayerPrefs.SetBool(WatchingKey, watching);
        QvPlayerPrefs.Save();
    }
}

namespace Services;

/// <summary>Who delivered an advert; a network may leave out any of it.</summary>
public sealed record AdInfo(string? AdNetwork, string? InstanceId, string? AuctionId, string? Country);

/// <summary>A place for adverts as the network knows it.</summary>
public sealed record AdPlacement(string Name, string RewardName, int RewardAmount);

/// <summary>Fetches rewarded adverts by itself, shows one when asked, and tells on the main thread what became of it.</summary>
public interface IAdNetwork
{
    const string RewardedVideo = "rewardedvideo";

    event Action<AdInfo?>? Available;
    event Action? Unavailable;
    event Action<AdInfo?>? Opened;
    event Action<AdInfo?>? Closed;

    /// <summary>The advert was seen to its end. Mostly before <see cref="Closed"/>, but not always.</summary>
    event Action<AdPlacement, AdInfo?>? Rewarded;

    event Action<AdPlacement, AdInfo?>? Clicked;

    /// <summary>With what went wrong.</summary>
    event Action<string, AdInfo?>? ShowFailed;

    /// <summary>With what the showing earned, in dollars.</summary>
    event Action<double>? Impression;

    bool IsRewardedVideoAvailable { get; }

    void Start(string applicationKey, params string[] adUnits);

    /// <summary>Whether the network notices by itself that the device went offline.</summary>
    void TrackNetworkState(bool tracks);

    void SetMetaData(string key, string value);

    /// <summary>Whether adverts may be chosen for the player.</summary>
    void SetConsent(bool consent);

    void LaunchTestSuite();

    void OnApplicationPause(bool paused);

    /// <summary>Without a placement, at the default one.</summary>
    void ShowRewardedVideo(string? placement = null);

    bool IsPlacementCapped(string placement);

    /// <summary>None for a placement that the network does not know.</summary>
    AdPlacement? GetPlacement(string placement);
}

using System.Globalization;

namespace Services;

/// <summary>What goes wrong with adverts, until it is taken back.</summary>
public enum AdMishap { None, NoneAvailable, ShowFails, ShowThrows, Capped, LateReward }

/// <summary>An ad network without advertisers: it keeps the time of an advert, and the game draws one of its own meanwhile.</summary>
public sealed class LocalAdNetwork : IAdNetwork
{
    public const double AdvertSeconds = 6;

    private const double FetchSeconds = 1;
    private const double LateSeconds = 0.5;
    private const double Revenue = 0.01;

    private static readonly AdPlacement Placement = new("DefaultRewardedVideo", "Thanks", 1);

    private readonly GameHost _host = GameHost.Current;
    private readonly LocalLine _line;
    private bool _isStarted;
    private bool _tracksNetwork;
    private bool _isPaused;

    // The first advert is left over from the last visit.
    private double _fetched = FetchSeconds;
    private double _watched;

    public LocalAdNetwork()
    {
        _line = _host.Part<LocalBackend>().Line;
        _host.During(FrameStage.Update, Step);
        _host.Quitting += Close;
    }

    public event Action<AdInfo?>? Available;
    public event Action? Unavailable;
    public event Action<AdInfo?>? Opened;
    public event Action<AdInfo?>? Closed;
    public event Action<AdPlacement, AdInfo?>? Rewarded;
    public event Action<AdPlacement, AdInfo?>? Clicked;
    public event Action<string, AdInfo?>? ShowFailed;
    public event Action<double>? Impression;

    public AdMishap Mishap { get; set; }
    public bool IsRewardedVideoAvailable { get; private set; }
    public bool IsShowing { get; private set; }

    /// <summary>How many adverts were opened, the one on the screen included.</summary>
    public int Shown { get; private set; }

    /// <summary>How much of the advert was seen, from 0 to 1.</summary>
    public float Progress => (float)(_watched / AdvertSeconds);

    public bool HasConsent { get; private set; }
    public Dictionary<string, string> MetaData { get; } = [];

    private AdInfo Info => new("Tower", "puppets", Shown.ToString(CultureInfo.InvariantCulture), null);

    public void Start(string applicationKey, params string[] adUnits)
    {
        ArgumentException.ThrowIfNullOrEmpty(applicationKey);
        _isStarted |= adUnits.Contains(IAdNetwork.RewardedVideo);
    }

    public void TrackNetworkState(bool tracks) => _tracksNetwork = tracks;

    public void SetMetaData(string key, string value) => MetaData[key] = value;

    public void SetConsent(bool consent) => HasConsent = consent;

    public void LaunchTestSuite() =>
        Log.Info($"Ad network: started {_isStarted}, advert ready {IsRewardedVideoAvailable}, consent {HasConsent}, shown {Shown}, mishap {Mishap}");

    public void OnApplicationPause(bool paused) => _isPaused = paused;

    public bool IsPlacementCapped(string placement) => Mishap == AdMishap.Capped;

    public AdPlacement? GetPlacement(string placement) => placement == Placement.Name ? Placement : null;

    public void ShowRewardedVideo(string? placement = null)
    {
        var wasReady = IsRewardedVideoAvailable;
        (IsRewardedVideoAvailable, _fetched) = (false, 0);
        if (Mishap == AdMishap.ShowThrows)
            throw new InvalidOperationException("The advert was told to throw.");
        if (!wasReady || !_line.HasNetwork || Mishap == AdMishap.ShowFails)
        {
            _host.Post(() => ShowFailed?.Invoke("The advert cannot be shown.", null));
            return;
        }
        (IsShowing, _watched) = (true, 0);
        Shown++;
        Opened.Each(Info);
        Impression.Each(Revenue);
    }

    /// <summary>The player touches the advert.</summary>
    public void Click()
    {
        if (IsShowing)
            Clicked?.Invoke(Placement, Info);
    }

    /// <summary>The player leaves the advert.</summary>
    public void Close()
    {
        if (!IsShowing)
            return;
        IsShowing = false;
        Closed.Each(Info);
    }

    private void Step()
    {
        if (_isPaused || !_isStarted)
            return;
        // The next advert is there when this one ends.
        Fetch();
        if (IsShowing && (_watched += _host.UnscaledDelta) >= AdvertSeconds)
            _ = Finish();
    }

    private void Fetch()
    {
        if (Mishap == AdMishap.NoneAvailable || (!_line.HasNetwork && (_tracksNetwork || !IsRewardedVideoAvailable)))
        {
            var wasReady = IsRewardedVideoAvailable;
            (IsRewardedVideoAvailable, _fetched) = (false, 0);
            if (wasReady)
                Unavailable.Each();
        }
        else if (!IsRewardedVideoAvailable && (_fetched += _host.UnscaledDelta) >= FetchSeconds)
        {
            IsRewardedVideoAvailable = true;
            Available.Each(Info);
        }
    }

    private async Task Finish()
    {
        if (Mishap == AdMishap.LateReward)
        {
            Close();
            await _host.Delay(LateSeconds);
        }
        _host.Guard(() => Rewarded?.Invoke(Placement, Info));
        Close();
    }
}

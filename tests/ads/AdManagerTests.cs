using Harrowdell.Ads;
using Headless;
using Services;
using Vessick.Networking;

namespace Tests.Ads;

/// <summary>The manager with its modules, the network and the adverts, without the game.</summary>
public sealed class AdManagerTests : IDisposable
{
    private readonly Player _player = new(start: static _ => { });
    private readonly List<string> _heard = [];

    private LocalAdNetwork Network => _player.Host.Part<LocalAdNetwork>();
    private bool IsPaused => _player.Host.Run(static () => TimeScale.IsPaused);
    private bool IsAvailable => _player.Host.Run(static () => AdManager.RewardedAdAvailable);

    public void Dispose() => _player.Dispose();

    [Theory]
    [InlineData(AdMishap.None, "success in a pause, complete")]
    [InlineData(AdMishap.LateReward, "abort, complete, success, complete")]
    [InlineData(AdMishap.ShowFails, "failure, complete")]
    [InlineData(AdMishap.ShowThrows, "failure, complete")]
    [InlineData(AdMishap.Capped, "failure")]
    public void Every_show_has_an_outcome_and_time_runs_on_after_it(AdMishap mishap, string heard)
    {
        Start();
        Network.Mishap = mishap;
        Show();
        _player.Wait(8, Player.LongestFrame);
        Assert.Equal(heard, string.Join(", ", _heard));
        Assert.False(IsPaused);
        Assert.True(IsAvailable);
        Assert.Equal(0, _player.Host.Run(static () => Preferences.GetInt(LastAd.WatchingKey)));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void An_advert_stands_still_while_minimized_and_ends_nobody_elses_pause()
    {
        Start();
        Show();
        _player.Host.Run(() => TimeScale.Pause(this));
        _player.Wait(3);
        _player.Minimize(TimeSpan.FromMinutes(1));
        _player.Wait(2.5);
        Assert.True(Network.IsShowing);
        Assert.Equal(1, _player.Host.Run(static () => Preferences.GetInt(LastAd.WatchingKey)));
        _player.Wait(0.6);
        Assert.Contains("complete", _heard);
        Assert.True(IsPaused);
    }

    [Fact]
    public void Without_a_network_or_switched_off_there_is_no_ad()
    {
        Start();
        var line = _player.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        _player.Wait(3);
        Assert.False(IsAvailable);
        line.HasNetwork = true;
        _player.Wait(1.1);
        Assert.True(IsAvailable);

        _player.Host.Run(static () => AdManager.AdsEnabled = false);
        _player.Restart();
        Start();
        Show();
        Assert.Equal(["failure"], _heard);
    }

    [Fact]
    public void A_manager_that_goes_in_the_middle_of_an_advert_leaves_nothing_behind()
    {
        Start();
        Show();
        _player.Host.Run(static () => AdManager.Instance!.Object.Destroy());
        _player.Wait(7, Player.LongestFrame);
        Assert.False(IsPaused);
        Assert.Empty(_heard);

        _player.Host.Run(AdManager.Init);
        _player.Wait(1.2);
        Show();
        _player.Back();
        Assert.Equal(["abort", "complete"], _heard);
        Assert.Single(_player.Host.Run(() => _player.Host.Scenes.FindAll<MediationAdQualityInitializer>()));
    }

    [Theory]
    [InlineData("Fail rewarded ad", "failure")]
    [InlineData("Abort rewarded ad", "abort")]
    [InlineData("Complete rewarded ad", "success in a pause")]
    public void The_buttons_of_the_fake_do_what_they_say(string button, string outcome)
    {
        Start(fakes: true);
        Show();
        _player.Wait(1);
        Assert.True(IsPaused);
        _player.Tap(button);
        Assert.Equal(["closed", outcome, "complete"], _heard);
        Assert.Null(_player.Look().Find(button));
        _player.Wait(1.2);
        Assert.True(IsAvailable);
    }

    [Fact]
    public void A_banner_is_looked_for_until_there_is_one()
    {
        Start(fakes: true);
        _player.Host.Run(static () =>
        {
            AdManager.BannerAdsEnabled = true;
            AdManager.ShowBannerAd();
        });
        _player.Wait(2.5);
        Assert.Null(_player.Look().Find("Fake Banner Ad"));
        _player.Wait(1);
        Assert.NotNull(_player.Look().Find("Fake Banner Ad"));
        _player.Host.Run(AdManager.HideBannerAds);
        _player.Step();
        Assert.Null(_player.Look().Find("Fake Banner Ad"));
    }

    [Fact]
    public void A_failed_fetch_is_tried_again_after_real_seconds_and_many_wishes_make_one_fetch()
    {
        var provider = new Failing();
        _player.Host.Run(() =>
        {
            TimeScale.Pause(this);
            for (var i = 0; i < 3; i++)
                provider.SetEnabled(true);
        });
        Assert.Equal(0, provider.Fetches);
        _player.Step(2);
        _player.Host.Run(provider.Fail);
        _player.Wait(29, Player.LongestFrame);
        Assert.Equal(1, provider.Fetches);
        _player.Wait(2, Player.LongestFrame);
        Assert.Equal(2, provider.Fetches);
    }

    [Theory]
    [InlineData("Abort rewarded ad", "Aborted")]
    [InlineData("Complete rewarded ad", "success")]
    public void The_older_manager_shows_its_fake_as_often_as_asked(string button, string outcome)
    {
        _player.Host.Run(static () => QvAdManager.Init([new FakeRewardedAdProvider()]));
        _player.Wait(1.2);
        for (var i = 0; i < 2; i++)
        {
            _player.Host.Run(() => QvAdManager.ShowRewardedAd("", () => _heard.Add("success"), _heard.Add));
            _player.Step();
            Assert.True(IsPaused);
            _player.Tap(button);
            Assert.False(IsPaused);
        }
        Assert.Equal([outcome, outcome], _heard);
    }

    private void Start(bool fakes = false)
    {
        _player.Host.Run(() =>
        {
            Preferences.SetInt(AdManager.UseFakeAdProvidersKey, fakes ? 1 : 0);
            AdManager.Init();
            AdManager.OnAdComplete += () => _heard.Add("complete");
        });
        _player.Wait(1.2);
    }

    private void Show() => _player.Host.Run(() => AdManager.ShowRewardedAd(
        AdManager.DefaultRewardedVideo, () => _heard.Add(TimeScale.IsPaused ? "success in a pause" : "success"), _ => _heard.Add("failure"),
        () => _heard.Add("abort"), () => _heard.Add("closed")));

    private sealed class Failing : RewardedAdsModuleProviderData
    {
        public int Fetches { get; private set; }

        public void Fail() => OnFetchFailed("No fill");

        protected override void FetchInternal() => Fetches++;

        protected override void ShowInternal(object?[] parameters) { }
    }
}

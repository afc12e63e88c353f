/*
 * Plugs the fakes into the ad modules: one initializer, and providers for rewarded, interstitial
 * and banner ads. Each provider answers a fetch with success after the overlay's delay, puts its
 * buttons up when shown, and turns a press into the matching callback of its base class. The
 * rewarded provider draws through FakeAdManager and keeps its own flags, while the other two leave
 * that to a FakeAdDrawing.
 */
using Harrowdell.Ads;

namespace Vessick.Networking;

[Record]
public class FakeAdsModuleInitializerData : AdsModuleInitializerData
{
    public override string Id => "FakeAds";

    /// <summary>
    /// Creates the host of the rewarded fake early; otherwise Register would do so at the first
    /// show.
    /// </summary>
    public override void ApplyDefaultInitialize() => FakeAdManager.CreateManager();

    public override void SetGDPR(params object[] parameters) => Log.Info("GDPR set");
}

/// <summary>Lets a tester fail, abort or complete an ad. It reports the close before the outcome.</summary>
[Record]
public class FakeRewardedAdsModuleProviderData : RewardedAdsModuleProviderData
{
    private bool drawFakeAd;
    private bool registered;

    public override void Cleanup()
    {
        // Takes Draw out of the static list, which would otherwise keep this provider reachable.
        // The flags are reset so that a later show registers again.
        FakeAdManager.UnRegister(Draw);
        (drawFakeAd, registered) = (false, false);
        base.Cleanup();
    }

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal(object?[] parameters)
    {
        drawFakeAd = true;
        // Registers once, as a second entry would draw the three buttons twice. If the manager
        // could not be created, this stays false and the next show tries again.
        registered = registered || FakeAdManager.Register(Draw);
        FakeAdManager.Redraw();
    }

    protected override void OnShowComplete()
    {
        Close();
        base.OnShowComplete();
    }

    protected override void OnShowFailure(string error)
    {
        Close();
        base.OnShowFailure(error);
    }

    protected override void OnAdAborted()
    {
        Close();
        base.OnAdAborted();
    }

    private void Close()
    {
        // Lowered before the redraw, which would otherwise put the same buttons up again.
        drawFakeAd = false;
        FakeAdManager.Redraw();
        onClose.Each();
    }

    private void Draw(FakeAdOverlay overlay)
    {
        if (drawFakeAd)
            overlay.AddChoices(("Fail rewarded ad", () => OnShowFailure("Test Failure")), ("Abort rewarded ad", OnAdAborted), ("Complete rewarded ad", OnShowComplete));
    }
}

[Record]
public class FakeInterstitialAdsModuleProviderData : InterstitialAdsModuleProviderData
{
    /// <summary>
    /// Built on first use, since a field initializer cannot refer to the instance's OnShowComplete.
    /// The one object is kept because it remembers its registration.
    /// </summary>
    private FakeAdDrawing Drawing => field ??= new(overlay => overlay.AddChoices(("Close Interstitial Ad", OnShowComplete)));

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal(object?[] parameters) => Drawing.Show(true);

    protected override void OnShowComplete()
    {
        Drawing.Show(false);
        base.OnShowComplete();
    }
}

[Record]
public class FakeBannerAdsModuleProviderData : BannerAdsModuleProviderData
{
    private FakeAdDrawing Drawing => field ??= new(overlay => overlay.AddBanner(OnBannerAdClicked));

    public override void Dispose() => Hide();

    /// <summary>
    /// May come before any show: the overlay is then left alone, but the close is still reported.
    /// </summary>
    public override void Hide()
    {
        base.Hide();
        Drawing.Show(false);
        OnBannerAdClosed();
    }

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal(object?[] parameters)
    {
        OnBannerAdDisplayed(BannerAdPositions.Bottom, FakeAdOverlay.BannerHeight);
        Drawing.Show(true);
    }

    /// <summary>
    /// A click counts as a completed show and does not itself take the strip down.
    /// </summary>
    protected override void OnBannerAdClicked() => OnShowComplete();
}

[Record]
public class FakeAdsModuleInitializerDataAsset : BaseAdsModuleInitializerDataAsset<FakeAdsModuleInitializerData>;

[Record]
public class FakeRewardedAdsModuleProviderDataAsset : RewardedAdsModuleProviderDataAsset<FakeRewardedAdsModuleProviderData>;

[Record]
public class FakeInterstitialAdsModuleProviderDataAsset : InterstitialAdsModuleProviderDataAsset<FakeInterstitialAdsModuleProviderData>;

[Record]
public class FakeBannerAdsModuleProviderDataAsset : BannerAdsModuleProviderDataAsset<FakeBannerAdsModuleProviderData>;

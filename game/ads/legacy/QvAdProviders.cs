/*
 * Defines what QvAdManager drives: initializers, banner listeners and a provider base for three
 * kinds of ad, with fakes that draw their ads on an overlay. SetEnabled leads to Fetch, the
 * subclass fetches and answers with OnFetchSuccess or OnFetchFailed, and IsAvailable then tells
 * the manager whether it may call Show. Show keeps the callbacks, ShowInternal displays the ad,
 * and OnShowComplete or OnShowFailure passes the result back.
 */
using System.Collections;

namespace Harrowdell.Ads;

public interface IBannerAdListener
{
    void OnBannerAdDisplayed(QvBannerAdProvider.BannerAdPositions position, int height);
    void OnBannerAdClosed();
}

public abstract class QvAdProviderInitializer : DataAsset
{
    public abstract void Initialize();

    /// <summary>
    /// QvAdManager.Init calls this before Initialize, so an implementation has to accept consent
    /// before it has started.
    /// </summary>
    public abstract void SetGDPR(bool consent);

    public abstract void ShowTestSuite();
}

/// <summary>A provider of the simpler ads: once it has fetched, it stays available.</summary>
public abstract class QvAdProviderBase : DataAsset
{
    [Stored] public float initialFetchDelay;
    [Stored] public float failedFetchDelay = 30;
    [Stored] public bool isEnabled = true;

    protected bool available;
    protected string? placementID;

    /// <summary>
    /// Set once the first wait is over; until then Fetch waits instead of fetching.
    /// </summary>
    private bool hasDoneInitialFetch;
    private bool fetching;
    private Action? onComplete;
    private Action<string>? onFailure;

    public bool IsAvailable => available && isEnabled;

    public virtual void Configure() { }

    public virtual void SetEnabled(bool enabled)
    {
        isEnabled = enabled;
        Fetch();
    }

    public void Show(string? placementId, Action? onComplete, Action<string>? onFailure)
    {
        // Availability is for the caller to check. The callbacks are stored before ShowInternal,
        // which may finish at once; a second Show replaces those of the first.
        Log.Info("Show " + placementId);
        (placementID, this.onComplete, this.onFailure) = (placementId, onComplete, onFailure);
        ShowInternal();
    }

    protected abstract void FetchInternal();

    protected abstract void ShowInternal();

    protected void OnFetchSuccess() => (available, fetching) = (true, false);

    protected void OnFetchFailed(string error)
    {
        Log.Info("FetchFailed " + error);
        (available, fetching) = (false, false);
        // Tries again after failedFetchDelay, 30 seconds by default; if disabled by then, Fetch
        // does nothing and the next SetEnabled(true) takes over.
        Routine.StartKept(FetchAfter(failedFetchDelay));
    }

    protected virtual void OnShowComplete()
    {
        Log.Info("OnShowComplete " + placementID);
        onComplete.Each();
    }

    protected virtual void OnShowFailure(string error)
    {
        Log.Info("OnShowFailure " + placementID);
        onFailure.Each(error);
    }

    private void Fetch()
    {
        if (fetching || !isEnabled)
            return;
        // The first time this stays false and the wait begins; FetchAfter then sets
        // hasDoneInitialFetch and comes back here to fetch. From then on it is true until the
        // subclass reports, which keeps out a second request.
        fetching = hasDoneInitialFetch;
        if (fetching)
            FetchInternal();
        else
            Routine.StartKept(FetchAfter(initialFetchDelay));
    }

    private IEnumerator FetchAfter(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        hasDoneInitialFetch = true;
        Fetch();
    }
}

public abstract class QvRewardedAdProvider : QvAdProviderBase
{
    protected virtual void OnAdAborted() { }
}

public abstract class QvInterstitialAdProvider : QvAdProviderBase;

public abstract class QvBannerAdProvider : QvAdProviderBase
{
    public enum BannerAdPositions { Top, Bottom }

    public bool IsShowing { get; protected set; }

    public override void SetEnabled(bool enabled)
    {
        base.SetEnabled(enabled);
        if (!enabled)
            Dispose();
    }

    public abstract void Hide();

    public abstract void Dispose();

    /// <summary>
    /// Listeners must not add or remove themselves during the call: List.ForEach throws if the list
    /// changes.
    /// </summary>
    protected static void OnBannerAdDisplayed(BannerAdPositions position, int height) =>
        QvAdManager.bannerAdListeners.ForEach(listener => listener.OnBannerAdDisplayed(position, height));

    protected static void OnBannerAdClosed() => QvAdManager.bannerAdListeners.ForEach(static listener => listener.OnBannerAdClosed());

    protected virtual void OnBannerAdClicked() { }
}

[Record]
public class FakeRewardedAdProvider : QvRewardedAdProvider
{
    private FakeAdDrawing Drawing => field ??= new(overlay =>
        overlay.AddChoices(("Abort rewarded ad", () => OnShowFailure("Aborted")), ("Complete rewarded ad", OnShowComplete)));

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal() => Drawing.Show(true);

    protected override void OnShowComplete()
    {
        // The overlay goes first, so that a handler which shows the ad again does not have it
        // taken down afterwards.
        Drawing.Show(false);
        base.OnShowComplete();
    }

    protected override void OnShowFailure(string error)
    {
        Drawing.Show(false);
        base.OnShowFailure(error);
    }
}

[Record]
public class FakeInterstitialProvider : QvInterstitialAdProvider
{
    /// <summary>
    /// Closing is the one way out and counts as complete; this provider has no button that reports
    /// failure.
    /// </summary>
    private FakeAdDrawing Drawing => field ??= new(overlay => overlay.AddChoices(("Close Interstitial Ad", Close)));

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal() => Drawing.Show(true);

    private void Close()
    {
        Drawing.Show(false);
        OnShowComplete();
    }
}

[Record]
public class FakeBannerAdProvider : QvBannerAdProvider
{
    private FakeAdDrawing Drawing => field ??= new(overlay => overlay.AddBanner(OnShowComplete));

    public override void Dispose() => Hide();

    public override void Hide()
    {
        // Listeners hear of the closing even if no banner was showing, as when SetEnabled(false)
        // disposes an idle provider.
        Drawing.Show(IsShowing = false);
        OnBannerAdClosed();
    }

    protected override void FetchInternal() => FakeAdOverlay.Fetch(OnFetchSuccess);

    protected override void ShowInternal()
    {
        Drawing.Show(IsShowing = true);
        OnBannerAdDisplayed(BannerAdPositions.Bottom, FakeAdOverlay.BannerHeight);
    }
}

/*
 * Joins the network's rewarded-video events to the fetch and show steps of the base class.
 * Configure has to come first, since without its handlers no event of the network reaches the
 * module; Cleanup takes them off again. A show goes from the base's Show to ShowInternal, and a
 * later Rewarded, Closed or ShowFailed event ends it through OnShowComplete, OnAdAborted or
 * OnShowFailure. The interstitial and banner modules throw from each member they override.
 */
using Services;

namespace Vessick.Networking;

/// <summary>Shows the network's rewarded ads. The network fetches them by itself and says when one is there.</summary>
[Record]
public class MediationRewardedAdsModuleProviderData : RewardedAdsModuleProviderData
{
    private const string NotAvailable = "Ad not available";

    [Stored] public bool logPlacementRewardDetails;
    [Stored] public bool enablePlacementCappedCheck;

    /// <summary>
    /// True from ShowInternal until EndShow, so it tells OnAdClosed whether the show has had an
    /// outcome. Reward then close: the reward clears it and the close does nothing. Close then
    /// reward: the close reports an abort, and the late reward still runs onComplete, because the
    /// base keeps the caller's actions.
    /// </summary>
    private bool waitingForLateReward;

    private static IAdNetwork Network => MediationAdsModuleInitializerData.Network;

    public override void Configure()
    {
        // Detaching first keeps a second Configure from adding each handler twice, which would
        // report outcomes twice.
        Detach();
        Network.Available += OnAdAvailable;
        Network.Unavailable += OnAdUnavailable;
        Network.Opened += LastAd.Opened;
        Network.Closed += OnAdClosed;
        Network.Rewarded += OnAdRewarded;
        Network.Clicked += OnAdClicked;
        Network.ShowFailed += OnAdShowFailed;
        Network.Impression += OnImpression;
        // An ad that was ready before the handlers were attached has raised its event already, so
        // the present state is read too.
        available = Network.IsRewardedVideoAvailable;
        Log.Info("Mediation Rewarded Ad Module Configured");
    }

    public override void Cleanup()
    {
        Detach();
        base.Cleanup();
    }

    public override bool IsCappedOrPaced(string? placementId)
    {
        if (!IsPlacementCappedOrPaced(placementId))
            return false;
        Log.Info("Placement is Capped or Paced. Unable to display Ad");
        return true;
    }

    protected virtual bool IsPlacementCappedOrPaced(string? placementId) => enablePlacementCappedCheck && Network.IsPlacementCapped(placementId ?? "");

    /// <summary>
    /// Nothing to start here: after Fetch the base's fetching flag stays true until the network's
    /// Available or Unavailable event clears it.
    /// </summary>
    protected override void FetchInternal() { }

    /// <summary>
    /// Takes the place of the base's timed retry; the next Available event makes the module ready
    /// again.
    /// </summary>
    protected override void RetryFetch() { }

    protected override void ShowInternal(object?[] parameters)
    {
        // Set before the call, because the network may report the outcome while ShowRewardedVideo
        // is still running.
        waitingForLateReward = true;
        if (parameters.Length == 0 || !TryShow(parameters[0] as string))
            ShowInternalDefault();
    }

    /// <summary>Time stands still until an outcome is reported, so there must be one.</summary>
    protected virtual void ShowInternalDefault()
    {
        // Tries without a placement, but only if the network has an ad; otherwise the failure is
        // reported from here, as no show has begun that could raise an event.
        if (!Network.IsRewardedVideoAvailable || !TryShow(null))
            OnShowFailure(NotAvailable);
    }

    protected override void OnShowComplete()
    {
        // EndShow goes before the base call, which runs the caller's action: if that action shows
        // another ad, clearing the flag afterwards would wipe out the new show's mark.
        EndShow("Ad show completed");
        if (logPlacementRewardDetails)
            LogPlacementReward();
        base.OnShowComplete();
    }

    protected override void OnShowFailure(string error)
    {
        EndShow("Ad show failed");
        Log.Info($"{GetType().Name}.OnShowFailure was called for PlacementID {placementID}");
        base.OnShowFailure(error);
    }

    protected override void OnAdAborted()
    {
        EndShow("Ad aborted");
        Log.Info($"{GetType().Name}.OnAdAborted was called for PlacementID {placementID}");
        base.OnAdAborted();
    }

    private static bool TryShow(string? placement)
    {
        try
        {
            Network.ShowRewardedVideo(placement);
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"The ad network cannot show an ad: {failure.Message}");
            return false;
        }
    }

    private static void OnAdClicked(AdPlacement placement, AdInfo? info) => CrashReports.Current.LeaveBreadcrumb("Ad clicked by user");

    private static void OnImpression(double revenue) => Attribution.Current.ReportAdRevenue("Mediation", "USD", revenue);

    private void Detach()
    {
        // Has to mirror Configure: a handler added there and missing here would survive Cleanup
        // and pile up with each Configure.
        Network.Available -= OnAdAvailable;
        Network.Unavailable -= OnAdUnavailable;
        Network.Opened -= LastAd.Opened;
        Network.Closed -= OnAdClosed;
        Network.Rewarded -= OnAdRewarded;
        Network.Clicked -= OnAdClicked;
        Network.ShowFailed -= OnAdShowFailed;
        Network.Impression -= OnImpression;
    }

    private void OnAdAvailable(AdInfo? info) => OnFetchSuccess();

    private void OnAdUnavailable() => OnFetchFailed(NotAvailable);

    private void OnAdRewarded(AdPlacement placement, AdInfo? info) => OnShowComplete();

    private void OnAdShowFailed(string description, AdInfo? info) => OnShowFailure(description);

    private void OnAdClosed(AdInfo? info)
    {
        if (waitingForLateReward)
            OnAdAborted();
    }

    private void EndShow(string breadcrumb)
    {
        CrashReports.Current.LeaveBreadcrumb(breadcrumb);
        // Takes back the mark that LastAd.Opened made, and saves that before the caller's action
        // runs, so a crash in the action is not put down to the ad.
        LastAd.SetWatching(false);
        waitingForLateReward = false;
    }

    private void LogPlacementReward()
    {
        if (string.IsNullOrEmpty(placementID))
            Log.Error("Unable to Retrieve Placement Reward Data. Pacement ID is null or empty.");
        else if (Network.GetPlacement(placementID) is { } placement)
            Log.Info($"Placement Details: RewardName: {placement.RewardName}  Reward Amount: {placement.RewardAmount}");
        else
            Log.Error("Unable to Retrieve Placement Reward Data. Unable to retrieve AdPlacement for PlacementID " + placementID);
    }
}

/// <summary>The game shows no ads that nobody asked for: a record of this class would fail at once.</summary>
[Record]
public class MediationInterstitialAdsModuleProviderData : InterstitialAdsModuleProviderData
{
    protected override void FetchInternal() => throw new NotImplementedException();

    protected override void ShowInternal(object?[] parameters) => throw new NotImplementedException();
}

/// <summary>The game shows no banners: a record of this class would fail at once.</summary>
[Record]
public class MediationBannerAdsModuleProviderData : BannerAdsModuleProviderData
{
    public override void Hide() => throw new NotImplementedException();

    public override void Dispose() => throw new NotImplementedException();

    protected override void FetchInternal() => throw new NotImplementedException();

    protected override void ShowInternal(object?[] parameters) => throw new NotImplementedException();
}

[Record]
public class MediationRewardedAdsModuleProviderDataAsset : RewardedAdsModuleProviderDataAsset<MediationRewardedAdsModuleProviderData>;

[Record]
public class MediationInterstitialAdsModuleProviderDataAsset : InterstitialAdsModuleProviderDataAsset<MediationInterstitialAdsModuleProviderData>;

[Record]
public class MediationBannerAdsModuleProviderDataAsset : BannerAdsModuleProviderDataAsset<MediationBannerAdsModuleProviderData>;

/*
 * Runs the cycle of an ad module: fetch, offer, show, report, fetch again. SetEnabled starts it
 * through Fetch. A subclass does the real work in FetchInternal and ShowInternal and has to answer
 * with OnFetchSuccess or OnFetchFailed, then with OnShowComplete, OnShowFailure or OnAdAborted,
 * since these move the cycle on. The flags available and fetching hold its state. The classes for
 * each kind add the type name, and the rewarded and banner ones also pass news to AdManager.
 */
using System.Collections;

namespace Vessick.Networking;

/// <summary>Fetches an ad, shows it, tells the caller how it ended and fetches the next.</summary>
public abstract class AdsModuleProviderData : BaseAdsModuleData, IAdsProvider
{
    [Stored] public string analyticsEventNameFormat = "";
    [Stored] public string id = "";

    /// <summary>Real seconds before the first fetch.</summary>
    [Stored] public float initialFetchDelay;

    /// <summary>Real seconds before a failed fetch is tried again.</summary>
    [Stored] public float failedFetchDelay = 30;

    protected bool available;
    protected bool hasDoneInitialFetch;
    protected bool fetching;
    protected Routine? fetchRoutine;
    protected string? placementID;

    // They are kept after the outcome: a reward may still follow the abort.
    protected Action? onComplete;
    protected Action<string>? onFailure;
    protected Action? onAborted;
    protected Action? onClose;

    /// <summary>
    /// Keeps a run of refused fetches to one log line; a fetch that passes the check arms it again.
    /// </summary>
    private bool cancelFetchLogged;

    public override string Id => id;
    public abstract string ProviderAdType { get; }
    public virtual bool IsShowing { get; protected set; }
    public bool IsAvailable => available && IsEnabled;

    public virtual bool IsCompatiblePlatform() => true;

    public override void SetEnabled(bool enabled)
    {
        // On an incompatible platform, true still leaves the module off. Switching off keeps
        // available as it is, but IsAvailable hides it.
        IsEnabled = enabled && IsCompatiblePlatform();
        if (IsEnabled)
            Fetch();
    }

    public virtual void Configure() { }

    public virtual bool IsCappedOrPaced(string? placementId) => false;

    public virtual void Show(string? placementId, Action? onComplete, Action<string>? onFailure, Action? onAborted, Action? onClosed)
    {
        (placementID, this.onComplete, this.onFailure, this.onAborted, onClose) = (placementId, onComplete, onFailure, onAborted, onClosed);
        IsShowing = true;
        // Cleared before ShowInternal, which may fail on the spot and so fetch the next ad;
        // clearing it afterwards could hide that new ad.
        available = false;
        ShowInternal([placementId]);
    }

    public virtual void Inject(IResolver resolver) { }

    public virtual void Dispose() => IsShowing = false;

    public virtual void Hide() => IsShowing = false;

    public virtual void OnBannerAdClosed() => onClose.Each();

    protected void Fetch()
    {
        if (!IsCompatiblePlatform() || fetching || !IsEnabled)
        {
            if (!cancelFetchLogged)
                Log.Info($"Cancel fetch. Is Compatible: {IsCompatiblePlatform()}. Fetching: {fetching}. Is Enabled: {IsEnabled}");
            cancelFetchLogged = true;
            return;
        }
        cancelFetchLogged = false;
        // The first call finds hasDoneInitialFetch false, so fetching stays false and only the
        // wait starts. DelayedFetch then sets the flag and calls Fetch again, which now makes
        // fetching true and reaches FetchInternal.
        fetching = hasDoneInitialFetch;
        if (fetching)
            FetchInternal();
        else
            Routine.StartKept(DelayedFetch(initialFetchDelay));
    }

    protected abstract void FetchInternal();

    protected virtual void OnFetchSuccess() => (available, fetching) = (true, false);

    protected virtual void OnFetchFailed(string error)
    {
        Log.Info("AdsModule FetchFailed " + error);
        (available, fetching) = (false, false);
        RetryFetch();
    }

    protected virtual void RetryFetch() => fetchRoutine = Routine.StartKept(DelayedFetch(failedFetchDelay));

    protected abstract void ShowInternal(object?[] parameters);

    protected virtual void OnShowComplete()
    {
        // The caller hears first, then the next fetch starts; an override has to call this base
        // method or both are lost.
        onComplete.Each();
        Fetch();
    }

    protected virtual void OnShowFailure(string error)
    {
        Log.Info("AdsModule OnShowFailure " + placementID);
        onFailure.Each(error);
        Fetch();
    }

    protected virtual void OnAdAborted()
    {
        onAborted.Each();
        Fetch();
    }

    private IEnumerator DelayedFetch(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        hasDoneInitialFetch = true;
        // Fetch checks again after the wait, so a module switched off meanwhile does not fetch.
        // The flag is set by then, so switching it on later fetches without the first delay.
        Fetch();
    }
}

public abstract class RewardedAdsModuleProviderData : AdsModuleProviderData, IRewardedAdsProvider
{
    public override string ProviderAdType => "rewarded";

    /// <summary>A module outlives the scene, and must not hold on to the screens that called it.</summary>
    public virtual void Cleanup() => (onComplete, onFailure, onAborted, onClose) = (null, null, null, null);

    protected override void OnFetchSuccess()
    {
        // The base call comes first, so that the module is already available when AdManager
        // spreads the word.
        base.OnFetchSuccess();
        AdManager.NotifyRewardedAdAvailable();
    }
}

public abstract class InterstitialAdsModuleProviderData : AdsModuleProviderData, IInterstitialAdsProvider
{
    public override string ProviderAdType => "interstitial";
}

public abstract class BannerAdsModuleProviderData : AdsModuleProviderData, IBannerAdsProvider, IBannerAdListener
{
    public override string ProviderAdType => "banner";

    public override void SetEnabled(bool enabled)
    {
        base.SetEnabled(enabled);
        // Looks at the argument, not at IsEnabled: true on an incompatible platform leaves the
        // banner off without disposing of it.
        if (!enabled)
            Dispose();
    }

    public void OnBannerAdDisplayed(BannerAdPositions position, int height) =>
        AdManager.bannerAdListeners.ForEach(listener => listener.OnBannerAdDisplayed(position, height));

    public override void OnBannerAdClosed()
    {
        AdManager.bannerAdListeners.ForEach(static listener => listener.OnBannerAdClosed());
        base.OnBannerAdClosed();
    }

    protected virtual void OnBannerAdClicked() { }
}

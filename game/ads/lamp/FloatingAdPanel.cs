using System.Collections;
using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>Offers to multiply what the lamp carries by watching an ad. However it is closed, the catch is claimed.</summary>
public class FloatingAdPanel : Panel
{
    [Stored] public FloatingAdView floatingAdView = null!;

    private Action<bool>? onRewardClaimed;
    private bool watchedAd;
    private bool _isClaimed = true;

    /// <summary>The handler hears whether the ad was watched; once more if its reward comes only after the panel has gone.</summary>
    public void ConfigureAndShow(CurrencyAmount currencyAmount, int adMultiplier, Action<bool> onRewardClaimed)
    {
        FinishClosing();
        Claim();
        (this.onRewardClaimed, watchedAd, _isClaimed) = (onRewardClaimed, false, false);
        floatingAdView.Configure(currencyAmount, adMultiplier);
        Show();
    }

    internal void EndAd(bool watched)
    {
        watchedAd |= watched;
        if (_isClaimed)
        {
            if (watched)
                onRewardClaimed?.Invoke(true);
            return;
        }
        Hide();
        // Not only when the panel has faded: the game may end before.
        if (watched)
            Claim();
    }

    protected override void OnHide()
    {
        base.OnHide();
        Claim();
    }

    private void Claim()
    {
        if (_isClaimed)
            return;
        _isClaimed = true;
        onRewardClaimed?.Invoke(watchedAd);
    }
}

/// <summary>The catch, what an ad would make of it, and a button for each.</summary>
public class FloatingAdView : CanvasEntityView<ICurrency>
{
    [Stored] public FloatingAdPanel panel = null!;
    [Stored] public BaseButton collectButton = null!;
    [Stored] public BaseButton multiplyButton = null!;
    [Stored] public Label currencyText = null!;
    [Stored] public Label multiplierText = null!;
    [Stored] public Label multiplierBannerText = null!;
    [Stored] public Localize watchAdParamsManager = null!;
    [Stored] public Image[] currencyIcons = [];

    private string _watchTerm = "";
    private bool _showingAd;

    public void Configure(CurrencyAmount currencyAmount, int adMultiplier)
    {
        _showingAd = false;
        var multiplier = adMultiplier.ToString(CultureInfo.CurrentCulture);
        currencyText.Text = NumberFormatter.FormatDouble(currencyAmount.currencyAmount, roundDown: true);
        multiplierText.Text = NumberFormatter.FormatDouble(currencyAmount.currencyAmount * adMultiplier, roundDown: true);
        multiplierBannerText.Text = "x" + multiplier;
        watchAdParamsManager.SetParameter("MULTIPLIER", multiplier);
        foreach (var icon in currencyIcons)
            icon.Sprite = _resolver?.FindAdIcon(currencyAmount.currencyId);
    }

    public void OnCollect() => panel.Hide();

    public void OnMultiply()
    {
        if (_showingAd || _resolver?.HasAd() != true)
            return;
        _showingAd = true;
        AdManager.ShowRewardedAd(AdManager.DefaultRewardedVideo, () => panel.EndAd(watched: true), _ => EndUnwatched(), EndUnwatched, EndUnwatched);
    }

    protected override void Created()
    {
        _watchTerm = watchAdParamsManager.Term;
        collectButton.onClickActions += OnCollect;
        multiplyButton.onClickActions += OnMultiply;
    }

    /// <summary>The ad may be gone while the player makes up their mind.</summary>
    protected override void Update()
    {
        var isThere = _resolver?.HasAd() == true;
        if (_showingAd || multiplyButton.Interactable == isThere)
            return;
        multiplyButton.Interactable = isThere;
        watchAdParamsManager.Term = isThere ? _watchTerm : "UIStatic/WatchAdButton/NoAdAvailable";
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress) => Done(onProgress);

    protected override IEnumerator InitializeView(Action<float>? onProgress) => Done(onProgress);

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }

    private static IEnumerator Done(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    private void EndUnwatched() => panel.EndAd(watched: false);
}

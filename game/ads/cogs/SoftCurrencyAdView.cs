namespace Vessick.Presentation;

/// <summary>The sign on the wall that offers Cogs for an ad.</summary>
public class SoftCurrencyAdView : Component
{
    [Stored] public BaseButton softCurrencyAdButton = null!;
    [Stored] public Visual adImageRenderer = null!;
    [Stored] public SceneObject activeAdFX = null!;
    [Stored] public Image softCurrencyIcon = null!;
    [Stored] public float fadeInDuration = 0.8f;
    [Stored] public float fadeOutDuration = 0.5f;

    private SoftCurrencyAdProvider? _softCurrencyAdProvider;

    public bool Revealed { get; private set; }

    public void Configure(SoftCurrencyAdProvider provider, Sprite? icon)
    {
        LeaveProvider();
        _softCurrencyAdProvider = provider;
        softCurrencyAdButton.onClickActions += provider.OnSoftCurrencyAdButtonClicked;
        softCurrencyIcon.Sprite = icon;
    }

    public void RevealAd() => SetAdActive(true);

    public void HideAd() => SetAdActive(false);

    public void SetAdActive(bool active)
    {
        Revealed = softCurrencyAdButton.Object.Active = activeAdFX.Active = active;
        Tweens.Kill(adImageRenderer);
        Tweens.Kill(softCurrencyIcon);
        adImageRenderer.ColorTo(active ? Color.White : new Color(0, 0, 0, 0), fadeOutDuration);
        softCurrencyIcon.FadeTo(active ? 1 : 0, fadeInDuration);
    }

    protected override void Destroyed() => LeaveProvider();

    private void LeaveProvider()
    {
        if (_softCurrencyAdProvider is not null)
            softCurrencyAdButton.onClickActions -= _softCurrencyAdProvider.OnSoftCurrencyAdButtonClicked;
    }
}

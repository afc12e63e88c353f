namespace Vessick.Presentation;

/// <summary>The base of what fades around an upgrade: its materials wash to a flat colour and vanish, and come back the same way.</summary>
public abstract class BaseFadeController : RegisteredHolmBehaviour
{
    private const string Wash = "_UpgradeColOverride";
    private const string Opacity = "_UpgradeFade";
    private const float WashSeconds = 1;
    private const float OpacitySeconds = 0.5f;
    private const float FlashSeconds = 0.5f;
    private const float PauseSeconds = 0.2f;

    /// <summary>Without it a fade only washes.</summary>
    [Stored] public bool applyAlphaFade = true;

    // For the controllers' own fades; those of this class keep their timing.
    [Stored] public float pause = PauseSeconds;
    [Stored] public float fadeDuration = OpacitySeconds;
    [Stored] public float colourTransitionDuration = WashSeconds;
    [Stored] public string shaderUpgradeFadeProperty = Opacity;
    [Stored] public string shaderUpgradeColourOverrideProperty = Wash;

    protected bool initialiseSuccessful;
    protected bool supressNextAlphaFade;

    private bool FadesOpacity => applyAlphaFade && !supressNextAlphaFade;

    public void TweenFadeIn()
    {
        if (initialiseSuccessful)
            DoFadeIn();
    }

    public void TweenFadeOut()
    {
        if (initialiseSuccessful)
            DoFadeOut();
    }

    public void ResetFade() => ResetFadeController();

    /// <summary>The next fade-out and the fade-in after it only wash.</summary>
    public void SuppressNextAlphaFade() => supressNextAlphaFade = true;

    public void InitializeMaterial(Material material) => SetFadedOut(material);

    public Tween TweenFadeOutMaterial(Material material, Action<bool>? onComplete)
    {
        SetFadedIn(material);
        var steps = new Sequence(this).Append(material.FloatTo(Wash, 1, WashSeconds));
        if (FadesOpacity)
            steps.Interval(PauseSeconds).Append(material.FloatTo(Opacity, 0, OpacitySeconds));
        return steps.OnComplete(() => onComplete?.Invoke(true));
    }

    public Tween TweenFadeInMaterial(Material material, Action<bool>? onComplete)
    {
        SetFadedOut(material);
        var steps = new Sequence(this);
        if (FadesOpacity)
            steps.Append(material.FloatTo(Opacity, 1, OpacitySeconds)).Interval(PauseSeconds);
        else if (applyAlphaFade)
            supressNextAlphaFade = false;
        return steps.Append(material.FloatTo(Wash, 0, WashSeconds)).OnComplete(() => onComplete?.Invoke(true));
    }

    /// <summary>A flash is no fade: nobody is told of its end.</summary>
    public Tween TweenFlashWhiteMaterial(Material material, Action<bool>? onComplete) => new Sequence(this)
        .Interval(PauseSeconds).Append(material.FloatTo(Wash, 1, FlashSeconds))
        .Interval(PauseSeconds).Append(material.FloatTo(Wash, 0, FlashSeconds));

    protected override void Initialise()
    {
        base.Initialise();
        CheckInitialised();
    }

    protected abstract void DoFadeIn();

    protected abstract void DoFadeOut();

    protected abstract void ResetFadeController();

    protected virtual void CheckInitialised()
    {
        ResetFadeController();
        initialiseSuccessful = true;
    }

    protected virtual void SetFadedOut(Material material)
    {
        material.Set(Wash, 1);
        material.Set(Opacity, FadesOpacity ? 0 : 1);
    }

    protected virtual void SetFadedIn(Material material)
    {
        material.Set(Wash, 0);
        material.Set(Opacity, 1);
    }
}

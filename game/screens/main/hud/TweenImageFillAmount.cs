namespace Vessick.Presentation;

/// <summary>Fills a picture each time it is switched on.</summary>
public class TweenImageFillAmount : Component
{
    [Stored] public Image? image;
    [Stored] public bool useCurrentFillAmountAsStartValue;
    [Stored] public float startValue;
    [Stored] public float endValue = 1;

    /// <summary>Of the whole animation, the hold included.</summary>
    [Stored] public float duration = 1;
    [Stored] public Ease tweenEase = Ease.Linear;

    /// <summary>Seconds for which the picture is held empty first.</summary>
    [Stored] public float hideAnimationInitially;

    private Tween? _running;

    protected override void Enabled() => PlayFillAmountSequence();

    private void PlayFillAmountSequence()
    {
        if (image is null)
            return;
        _running?.Kill();
        var start = useCurrentFillAmountAsStartValue ? image.FillAmount : startValue;
        image.FillAmount = 0;
        _running = new Sequence()
            .Interval(hideAnimationInitially)
            .Call(() => image.FillAmount = start)
            .Append(image.FillTo(endValue, duration - hideAnimationInitially).Eased(Ease.Linear))
            .Eased(tweenEase)
            .On(this);
    }
}

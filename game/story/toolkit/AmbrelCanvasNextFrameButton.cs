namespace StorySequence;

/// <summary>Takes the tap that turns the page, and after a while shows that it waits for one.</summary>
public abstract class BaseNextFrameButton : Component
{
    public abstract void AddOnClickCallback(Action callback);

    public abstract void RemoveOnClickCallback(Action callback);

    public abstract void Show(float delaySeconds);

    /// <summary>Only the sign goes: a tap always counts.</summary>
    public abstract void Hide();
}

public class AmbrelCanvasNextFrameButton : BaseNextFrameButton
{
    [Stored] public Button Button = null!;
    [Stored] public CanvasGroup? _continueGroup;
    [Stored] public float _fadeInDurationSeconds;

    public override void AddOnClickCallback(Action callback) => Button.Clicked += callback;

    public override void RemoveOnClickCallback(Action callback) => Button.Clicked -= callback;

    public override void Show(float delaySeconds) => _continueGroup?.FadeTo(1, _fadeInDurationSeconds).Delayed(delaySeconds);

    public override void Hide()
    {
        if (_continueGroup is null)
            return;
        Tweens.Kill(_continueGroup);
        _continueGroup.Alpha = 0;
    }
}

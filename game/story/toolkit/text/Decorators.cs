/*
 * Runs a bubble's appearance: the bubble calls OnActivate once it is laid out, passes time on
 * through InternalUpdate, and calls OnDeactivate before it hides itself. The base class switches
 * the decorator's own object on and off, and the subclasses add a clip or a growing scale to that.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>How a bubble appears.</summary>
public interface ITextStyleDecorator
{
    void OnActivate(ITextStyle textStyle);
    void OnDeactivate(ITextStyle textStyle);
    void InternalUpdate(float deltaSeconds);
}

public abstract class TextStyleDecoratorBase : Component, ITextStyleDecorator
{
    public virtual void OnActivate(ITextStyle textStyle) => Object.Active = true;

    public virtual void OnDeactivate(ITextStyle textStyle) => Object.Active = false;

    public virtual void InternalUpdate(float deltaSeconds) { }
}

public class TextStyleAnimationDecorator : TextStyleDecoratorBase
{
    [Stored] public ClipPlayer _animation = null!;
    [Stored] public string _activateClip = "";

    public override void OnActivate(ITextStyle textStyle)
    {
        base.OnActivate(textStyle);
        _animation.Play(_activateClip);
    }

    public override void InternalUpdate(float deltaSeconds) => _animation.Advance(deltaSeconds);
}

/// <summary>The bubble pops up.</summary>
public class TextStyleTweenDecorator : TextStyleDecoratorBase
{
    [Stored] public Vector2 _startScale = new(0.2f);
    [Stored] public Vector2 _endScale = Vector2.One;
    [Stored] public float _duration = 0.5f;
    [Stored] public Ease _ease = Ease.OutBack;

    public override void OnActivate(ITextStyle textStyle)
    {
        base.OnActivate(textStyle);
        if (textStyle.RectTransform is not { } bubble)
            return;
        // The same bubble is shown again and again, so a tween left from the last showing has to
        // go first, or both would write the scale.
        Tweens.Kill(bubble);
        bubble.LocalScale = _startScale;
        bubble.ScaleTo(_endScale, _duration).Eased(_ease);
    }
}

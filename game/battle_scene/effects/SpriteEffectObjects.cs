using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>An effect of pictures, some of them in the colours of the fighter.</summary>
public class SpriteBattleSystemEffectObject : BattleSystemEffectObject
{
    [Stored] public WorldSprite[] primaryColouredEffectLayers = [];
    [Stored] public WorldSprite[] secondaryColouredEffectLayers = [];
    [Stored] public WorldSprite[] spriteReplacementImages = [];
    [Stored] public WorldSprite[] secondarySpriteReplacementImages = [];

    protected Sequence? tweenSequence;

    public override IEnumerator ConfigureBattleEffects(BattleSystemEffectItem item, BattleEffectColourPalette palette, Vector2 position, bool initialFlipX, float delay)
    {
        foreach (var image in spriteReplacementImages)
            image.Sprite = item.replacementSprite ?? image.Sprite;
        foreach (var image in secondarySpriteReplacementImages)
            image.Sprite = item.secondaryReplacementSprite ?? image.Sprite;
        foreach (var layer in primaryColouredEffectLayers)
            layer.Color = palette.primaryColour;
        foreach (var layer in secondaryColouredEffectLayers)
            layer.Color = palette.secondaryColour;
        Setup(item, initialFlipX);
        yield return Pause(item.delay / speedMultiplier);
        if (Animate() is { } animation)
            StartRoutine(animation);
        Object.DestroyAfter(item.duration / speedMultiplier);
    }

    public override void SetSpeedMultiplier(float multiplier)
    {
        base.SetSpeedMultiplier(multiplier);
        tweenSequence?.Speed = multiplier;
    }

    protected override void Created() => Object.LocalScale = Vector2.Zero;

    protected virtual void Setup(BattleSystemEffectItem item, bool initialFlipX)
    {
        Object.LocalScale = item.scale;
        Object.LocalPosition = Mirrored(item.offset, initialFlipX);
    }

    protected virtual IEnumerator? Animate() => null;
}

/// <summary>How the picture of an effect moves: it is put into its first pose, and its tweens into the sequence.</summary>
public sealed record PictureMotion(float Seconds, Action<Sequence, WorldSprite> Build) : IShared;

/// <summary>One picture that shows when its time has come and moves; it looks the way its fighter does.</summary>
public class MovingSpriteEffectObject : SpriteBattleSystemEffectObject
{
    [Stored] public WorldSprite picture = null!;
    [Stored] public PictureMotion motion = null!;

    protected override void Setup(BattleSystemEffectItem item, bool initialFlipX)
    {
        base.Setup(item, initialFlipX);
        Object.LocalScale = Mirrored(item.scale, initialFlipX);
        picture.IsEnabled = false;
    }

    protected override IEnumerator Animate()
    {
        picture.IsEnabled = true;
        tweenSequence = new Sequence(this) { Speed = speedMultiplier };
        motion.Build(tweenSequence, picture);
        yield return tweenSequence;
    }
}

/*
 * Turns the look settings of a blocking into a material, a colour and running tweens on one actor.
 * Apply is the way in: it first ends the old effects and chooses the material, then starts the
 * pulses, the tint and the change of size. The pulses write to parameters of that material, so
 * ConfigureSSERenderEffects has to run before them. The version for figures adds a pop that takes
 * the place of the scaling effect.
 */
using System.Numerics;

namespace StorySequence;

/// <summary>Tints an actor, lets it flicker, grow and shrink. It stands on the actor's topmost object; no effect outlives its blocking.</summary>
public abstract class SSEEffectManager : Component
{
    public const string ErrorParameter = "_GlitchColourControl";
    public const string HoloParameter = "_HoloGlitchControl";

    /// <summary>What the effects act on.</summary>
    [Stored] public Visual? look;

    private Tween? effectSequence;
    private Tween? glitchEffectSequence;
    private Tween? _scaling;

    /// <summary>The blocking's hologram turns round what the actor is by itself.</summary>
    public void Apply(IStorySequenceBlockingData blocking, bool isHologramByDefault)
    {
        // Exclusive or: an actor that is a hologram by default loses the effect when the blocking
        // sets HoloGlitch, and an ordinary one gains it.
        var isHologram = blocking.HoloGlitch ^ isHologramByDefault;
        ConfigureSSERenderEffects(isHologram || blocking.ErrorGlitch);
        if (isHologram)
            HoloEffect(blocking.HoloGlitchPulse);
        if (blocking.ErrorGlitch)
            ErrorGlitch(blocking.ErrorGlitchPulse);
        SetColourTint(blocking.CharacterTint ? blocking.ColourTint : Color.White);
        ApplySize(blocking);
    }

    /// <summary>Ends all that was going on.</summary>
    public virtual void ConfigureSSERenderEffects(bool setGlitchShader)
    {
        effectSequence?.Kill();
        glitchEffectSequence?.Kill();
        _scaling?.Kill();
        // A new material each time keeps the pulse values of one actor from showing on another.
        // Setting null takes the glitch material away again.
        look?.Material = setGlitchShader ? new Material(Shaders.Glitch) : null;
    }

    public void HoloEffect(GlitchPulse pulse)
    {
        // A pulse that still runs is left alone with its old values. Otherwise one pulse is
        // started, and its completion calls this method again, which draws a new delay and attack.
        // The chain ends when it is killed or when Pulse finds no material.
        if (effectSequence is not { IsAlive: true })
            effectSequence = Pulse(HoloParameter, pulse)?.OnComplete(() => HoloEffect(pulse));
    }

    public void ErrorGlitch(GlitchPulse pulse)
    {
        if (glitchEffectSequence is not { IsAlive: true })
            glitchEffectSequence = Pulse(ErrorParameter, pulse)?.OnComplete(() => ErrorGlitch(pulse));
    }

    public void SetColourTint(Color colour) => look?.Color = colour;

    public void DoScale(float fromScale, float toScale, float scaleTime, float scalingDelay, bool scaleLoop)
    {
        _scaling?.Kill();
        // The starting size shows at once, also during the delay. It replaces the object's scale
        // and is not multiplied with it.
        Object.LocalScale = new Vector2(fromScale);
        _scaling = Object.ScaleTo(toScale, scaleTime).Delayed(scalingDelay).Looped(scaleLoop ? -1 : 1, yoyo: true);
    }

    protected virtual void ApplySize(IStorySequenceBlockingData blocking)
    {
        if (blocking.ScalingEffect)
            DoScale(blocking.FromScaling, blocking.ToScaling, blocking.ScalingTime, blocking.ScalingDelay, blocking.ScaleLooping);
    }

    /// <summary>
    /// One swell and ebb, with the same attack time for both. With the default times of GlitchPulse
    /// it lasts from 1 + 0.2 + 0.5 + 0.2 = 1.9 to 5 + 1 + 0.5 + 1 = 7.5 seconds.
    /// </summary>
    private Sequence? Pulse(string parameter, GlitchPulse pulse)
    {
        if (look?.Material is not { } material)
            return null;
        var delay = EngineRandom.Range(pulse.DelayMin, pulse.DelayMax);
        var attack = EngineRandom.Range(pulse.AttackMin, pulse.AttackMax);
        return new Sequence(this).Interval(delay).Append(material.FloatTo(parameter, pulse.Strength, attack))
            .Interval(pulse.Sustain).Append(material.FloatTo(parameter, 0, attack));
    }
}

public class SSESpriteEffectManager : SSEEffectManager;

/// <summary>A figure can also pop in and out of the picture.</summary>
public class SSESpineEffectManager : SSEEffectManager
{
    private const float effectDelay = 0.5f;
    private const float effectDuration = 0.3f;

    /// <summary>Between the actor's topmost object and its figure: it spins the figure about its middle.</summary>
    [Stored] public SceneObject? pindlesEffectParent;

    private Sequence? pindleEffectSequence;

    public override void ConfigureSSERenderEffects(bool setGlitchShader)
    {
        base.ConfigureSSERenderEffects(setGlitchShader);
        pindleEffectSequence?.Kill();
        // A pop that was killed halfway would leave the figure small or tilted, so the spinner
        // gets its upright pose and full size back.
        if (pindlesEffectParent is { } spinner)
            (spinner.LocalRotation, spinner.LocalScale) = (0, Vector2.One);
    }

    /// <summary>
    /// Relies on ConfigureSSERenderEffects having ended an earlier pop, as Apply sees to; it does
    /// not kill one itself.
    /// </summary>
    public void DoPindleEffect(bool exiting)
    {
        if (pindlesEffectParent is not { } spinner || look is null)
            return;
        // Moves the pivot to the middle of the figure and the figure back by as much. With the
        // middle at 1.5 the two offsets are 1.5 and -1.5: at full size and without rotation they
        // cancel out, but scaling and turning now go round the middle.
        spinner.LocalPosition = new Vector2(0, look.LocalBounds.Center.Y);
        look.Object.LocalPosition = -spinner.LocalPosition;
        // Set before the delay, so a figure that enters stays invisible for the first half second.
        spinner.LocalScale = exiting ? Vector2.One : Vector2.Zero;
        pindleEffectSequence = new Sequence(this).Interval(effectDelay).Append(spinner.ScaleTo(exiting ? 0 : 1, effectDuration).Eased(exiting ? Ease.InQuad : Ease.OutQuad));
        if (!exiting)
            pindleEffectSequence.Join(spinner.RotateBy(-720, effectDuration));
    }

    protected override void ApplySize(IStorySequenceBlockingData blocking)
    {
        if (blocking.EnablePindleEffect)
            DoPindleEffect(blocking.PindleExiting);
        else
            base.ApplySize(blocking);
    }
}

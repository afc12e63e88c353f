/*
 * Plays the particles of a fight at once, after a delay, or as a boss's throw. A BossRangedEffect
 * needs Configure with a target before PlayEffect, which aims and then runs flash, flight, landing
 * and afterglow as one tween sequence. StopEffect also forgets the target, so Configure has to
 * come again before the next throw.
 */
using System.Numerics;

namespace Vessick.Presentation;

public interface ICombatEffect
{
    void PlayEffect();
    void StopEffect();
}

/// <summary>Particles that are played together.</summary>
public class CombatEffect : Component, ICombatEffect
{
    [Stored] public Particles[] particleSystems = [];

    public void PlayEffect()
    {
        foreach (var particles in particleSystems)
            particles.Play();
    }

    public void StopEffect()
    {
        foreach (var particles in particleSystems)
            particles.StopAndClear();
    }
}

/// <summary>Particles that are played together after a while.</summary>
[Record]
public class DelayedEffect
{
    [Stored] public float delaySeconds;
    [Stored] public Particles[] particleSystems = [];

    public void PlayEffect()
    {
        // A delay of practically zero plays within this call instead of going through a tween.
        if (MathF.Abs(delaySeconds) < 1e-6f)
            Play();
        else
            Tweens.After(delaySeconds, Play);
    }

    /// <summary>What is switched off would save its burst for when it is seen again.</summary>
    private void Play()
    {
        // Checked when the delay is over, not when the effect was asked for.
        foreach (var particles in particleSystems)
            if (particles.IsActiveAndEnabled)
                particles.Play();
    }
}

/// <summary>Something that a boss throws at one hand: a flash, its flight, and a burst where it lands.</summary>
public class BossRangedEffect : Component, ICombatEffect
{
    /// <summary>
    /// Keeps the container on after the landing, so that the burst can be seen before Hide.
    /// </summary>
    private const float AfterglowSeconds = 1.5f;

    [Stored] public float moveDuration = 0.5f;
    [Stored] public Ease moveEase = Ease.Linear;

    /// <summary>Holds all that is seen, and is active only while the effect runs.</summary>
    [Stored] public SceneObject effectTransform = null!;

    [Stored] public bool hasFlash = true;
    [Stored] public bool rotateFlash = true;
    [Stored] public Particles flashEffect = null!;
    [Stored] public Particles projectileEffect = null!;
    [Stored] public float projectileSpawnDelay;
    [Stored] public bool rotateProjectileToTarget = true;
    [Stored] public bool flipProjectileByWorldXPosition = true;
    [Stored] public bool hasImpact = true;
    [Stored] public Particles impactEffect = null!;
    [Stored] public bool dontPlayFlashOverride;

    /// <summary>Where the target is hit, in its own coordinates: a figure's place is at its feet.</summary>
    [Stored] public Vector2 aimOffset;

    private SceneObject? _target;
    private Tween? _projectileSequence;

    public void Configure(SceneObject target) => _target = target;

    public void SetPlayFlashOverride(bool dontPlayFlash) => dontPlayFlashOverride = dontPlayFlash;

    public void PlayEffect()
    {
        // Ends a throw under way, even when there is no target for a new one.
        KillSequence();
        if (_target is null)
            return;
        // Taken once per throw: the projectile flies to this point even if the target moves on.
        var aim = _target.LocalToWorld(aimOffset);
        var usesFlash = hasFlash && !dontPlayFlashOverride;
        var projectile = projectileEffect.Object;
        Aim(aim, usesFlash);
        // Both are needed, as Land switches off the projectile and Hide the container.
        projectile.Active = effectTransform.Active = true;
        if (usesFlash)
            flashEffect.Play();
        // With no spawn delay and the default durations, it lands after 0.5 seconds and hides
        // after 2.
        _projectileSequence = new Sequence(this)
            .Interval(projectileSpawnDelay)
            .Call(projectileEffect.Play)
            .Append(projectile.MoveTo(aim, moveDuration).Eased(Ease.Linear))
            .Call(Land)
            .Interval(AfterglowSeconds)
            .Eased(moveEase)
            .OnComplete(Hide);
    }

    public void StopEffect()
    {
        KillSequence();
        // The killed sequence no longer gets to its own Hide.
        Hide();
        if (hasFlash)
            flashEffect.Stop();
        projectileEffect.Stop();
        if (hasImpact)
            impactEffect.Stop();
        _target = null;
    }

    public void KillSequence()
    {
        _projectileSequence?.Kill();
        _projectileSequence = null;
    }

    protected override void Disabled() => KillSequence();

    /// <summary>Mirrors first: that moves all that lies below.</summary>
    private void Aim(Vector2 aim, bool usesFlash)
    {
        var isMirrored = flipProjectileByWorldXPosition && effectTransform.Position.X > aim.X;
        // Compares with the present sign, so a second throw to the same side doesn't flip it back.
        if (isMirrored != effectTransform.WorldScale.X < 0)
            effectTransform.LocalScale *= new Vector2(-1, 1);
        if (hasImpact)
            impactEffect.Object.Position = aim;
        // The last flight left it at its target; the angle below is measured from the start.
        projectileEffect.Object.LocalPosition = Vector2.Zero;
        var back = projectileEffect.Object.Position - aim;
        // The angle points from the target back to the projectile, so 0 means a flight to the
        // left. Mirroring reverses the sense of rotation, hence the sign: from (3, 0) to (0, -3),
        // back is (3, 3) and 45 degrees becomes -45.
        var degrees = float.RadiansToDegrees(MathF.Atan2(back.Y, back.X)) * (isMirrored ? -1 : 1);
        if (usesFlash && rotateFlash)
            flashEffect.Object.LocalRotation = degrees;
        if (rotateProjectileToTarget)
            projectileEffect.Object.LocalRotation = degrees;
    }

    private void Land()
    {
        projectileEffect.Stop();
        // Only the projectile goes; the container stays on for the impact.
        projectileEffect.Object.Active = false;
        if (hasImpact)
            impactEffect.Play();
    }

    private void Hide() => effectTransform.Active = false;
}

using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A figure comes down in a beam of light, or leaves in one. The effect's object is active only while it plays.</summary>
public class BeamInEffect : Component, ICombatEffect
{
    private const string shutter = "_Shutter";

    /// <summary>What is moved.</summary>
    [Stored] public SceneObject characterTransform = null!;

    [Stored] public BattleEffectColourPalette colourPalette = new();

    /// <summary>The burst of the landing.</summary>
    [Stored] public ParticleSystemBattleSystemEffectObject effectObject = null!;

    [Stored] public WorldSprite teleportRenderer = null!;
    [Stored] public Particles teleportLines = null!;

    /// <summary>Holds head and tail, and stays as high above the ground as the figure is.</summary>
    [Stored] public SceneObject trail = null!;

    [Stored] public WorldSprite trailHead = null!;
    [Stored] public WorldSprite trailTail = null!;
    [Stored] public SceneObject tailScaleControl = null!;
    [Stored] public float tailStartScaleX = 1;
    [Stored] public float tailStartScaleY = 6;
    [Stored] public float tailBeamInY = 1.68f;
    [Stored] public float beamOutTrailDelay = 1.2f;
    [Stored] public int offscreenTeleportLocationOffset = 60;

    protected bool _teleportOut;
    protected float _timeBeforeBeamOut;

    private Sequence? _effectSequence;
    private Vector2 _onScreenTeleportLocation;
    private float _initialAlpha;

    public virtual float BeamMovementDurationSeconds => 0.5f;
    public virtual float BeamParticleOffsetDurationSeconds => 0.25f;
    public virtual float TrailFade => 0.3f;

    /// <summary>After this the figure has landed; the light stays a little longer.</summary>
    public float Duration => BeamMovementDurationSeconds + BeamParticleOffsetDurationSeconds;

    private Vector2 OffscreenLocation => characterTransform.LocalPosition with { Y = offscreenTeleportLocationOffset };
    private Vector2 FullTail => new(tailStartScaleX, tailStartScaleY);
    private Material Beam => teleportRenderer.Material!;

    public virtual void PlayEffect()
    {
        // A figure that is still on its way down must not take the air for its place.
        if (_effectSequence is { IsAlive: true })
            characterTransform.LocalPosition = _onScreenTeleportLocation;
        Object.Active = true;
        Teleport(beamOut: false);
    }

    /// <summary>Leaves the figure where it is just now.</summary>
    public virtual void StopEffect()
    {
        _effectSequence?.Kill();
        _effectSequence = null;
    }

    protected override void Created()
    {
        teleportRenderer.Material = new Material(Shaders.Picture);
        Beam.Set(shutter, 0);
        _initialAlpha = trailTail.Alpha;
    }

    protected override void Started() => Object.Active = _effectSequence is not null || _timeBeforeBeamOut > 0;

    private void Teleport(bool beamOut)
    {
        effectObject.ApplyColours(colourPalette);
        teleportRenderer.Color = teleportLines.StartColor = colourPalette.primaryColour;
        _effectSequence?.Kill();
        var steps = _effectSequence = new Sequence(this);
        trailHead.Color = trailTail.Color = beamOut ? Color.White : colourPalette.primaryColour;
        trailTail.FlipY = beamOut;
        trailTail.Object.LocalPosition = new Vector2(0, beamOut ? -tailBeamInY : tailBeamInY);
        if (beamOut)
            AddBeamOut(steps);
        else
            AddBeamIn(steps);
        MoveTrail();
        steps.OnStep(MoveTrail).OnComplete(Complete);
    }

    private void AddBeamIn(Sequence steps)
    {
        var landing = BeamMovementDurationSeconds;
        tailScaleControl.LocalScale = FullTail;
        _onScreenTeleportLocation = characterTransform.LocalPosition;
        characterTransform.LocalPosition = OffscreenLocation;
        Beam.Set(shutter, 0);
        steps.Insert(0, characterTransform.LocalMoveTo(_onScreenTeleportLocation, landing).Eased(Ease.OutSine))
            .Insert(landing, Beam.FloatTo(shutter, 1, BeamParticleOffsetDurationSeconds).Eased(Ease.OutCirc))
            .CallAt(landing, Burst);
        ChangeTrail(steps, landing, Color.White, Ease.OutCubic, Utils.Vfx.MinAlpha, Ease.InCirc, Vector2.Zero);
        // The light lets go of whoever has landed; then only its sparks are left.
        steps.Insert(landing, teleportRenderer.FadeTo(Utils.Vfx.MinAlpha, BeamParticleOffsetDurationSeconds * 0.4f)).Interval(BeamParticleOffsetDurationSeconds);
    }

    private void AddBeamOut(Sequence steps)
    {
        Burst();
        Beam.Set(shutter, 1);
        trailHead.Alpha = trailTail.Alpha = Utils.Vfx.MinAlpha;
        steps.Insert(0, Beam.FloatTo(shutter, 0, BeamParticleOffsetDurationSeconds).Eased(Ease.InCirc))
            .Insert(BeamParticleOffsetDurationSeconds, characterTransform.LocalMoveTo(OffscreenLocation, BeamMovementDurationSeconds).Eased(Ease.OutSine));
        ChangeTrail(steps, beamOutTrailDelay, colourPalette.primaryColour, Ease.InCubic, _initialAlpha, Ease.OutCirc, FullTail);
    }

    private void ChangeTrail(Sequence steps, float at, Color colour, Ease colourEase, float alpha, Ease alphaEase, Vector2 tail)
    {
        foreach (var part in (WorldSprite[])[trailHead, trailTail])
            steps.Insert(at, Tweens.To(() => part.Color, shown => part.Color = shown.WithAlpha(part.Alpha), colour, TrailFade).Eased(colourEase))
                .Insert(at, part.FadeTo(alpha, TrailFade).Eased(alphaEase));
        steps.Insert(at, tailScaleControl.ScaleTo(tail, TrailFade));
    }

    private void Burst() => effectObject.parentParticleSystem?.Play();

    private void MoveTrail() => trail.Position = trail.Position with { Y = characterTransform.Position.Y };

    private void Complete()
    {
        Object.Active = false;
        if (!_teleportOut)
            return;
        StopEffect();
        _teleportOut = false;
        Object.Active = true;
        if (Object.ActiveInHierarchy)
            StartRoutine(BeamOutLater());
    }

    private IEnumerator BeamOutLater()
    {
        yield return Wait.Seconds(_timeBeforeBeamOut);
        Teleport(beamOut: true);
    }
}

/// <summary>The slower beam of the figures in the tower.</summary>
public class CombatCharacterBeamInEffect : BeamInEffect
{
    public const float beamMovementDurationSeconds = 1;
    public const float beamParticleOffsetDurationSeconds = 1.25f;
    public const float trailFade = 0.3f;

    public static float beamDurationSeconds => beamMovementDurationSeconds + beamParticleOffsetDurationSeconds;

    public override float BeamMovementDurationSeconds => beamMovementDurationSeconds;
    public override float BeamParticleOffsetDurationSeconds => beamParticleOffsetDurationSeconds;
    public override float TrailFade => trailFade;

    /// <summary>The figure stays for so many seconds and leaves the same way.</summary>
    public void PlayEffectWithBeamOut(float seconds)
    {
        (_teleportOut, _timeBeforeBeamOut) = (true, seconds);
        PlayEffect();
    }

    public void ApplyColorPalette(BattleEffectColourPalette palette) => colourPalette = palette;
}

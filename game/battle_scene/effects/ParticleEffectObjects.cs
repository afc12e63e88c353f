using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>An effect of particles, some of them in the colours of the fighter.</summary>
public class ParticleSystemBattleSystemEffectObject : BattleSystemEffectObject
{
    [Stored] public Particles[] primaryColouredEffectLayers = [];
    [Stored] public Particles[] secondaryColouredEffectLayers = [];
    [Stored] public Particles[] spriteReplacementParticleSystems = [];
    [Stored] public Particles[] secondarySpriteReplacementParticleSystems = [];

    /// <summary>Played with all below it.</summary>
    [Stored] public Particles? parentParticleSystem;

    private readonly Dictionary<Particles, float> initialSpeedValues = [];

    public override IEnumerator ConfigureBattleEffects(BattleSystemEffectItem item, BattleEffectColourPalette palette, Vector2 position, bool initialFlipX, float delay)
    {
        ApplyColours(item.battleColourPalette ?? palette);
        Object.LocalScale = Mirrored(item.scale, item.ScaleFollowsInitialFlipX && initialFlipX);
        Object.LocalPosition = item.offset;
        Object.LocalRotation = item.angleOffset;
        yield return Pause(item.delay / speedMultiplier + delay);
        ReplaceSprites(item);
        parentParticleSystem?.Play();
        Object.DestroyAfter(item.duration / speedMultiplier);
    }

    public override void SetSpeedMultiplier(float multiplier)
    {
        base.SetSpeedMultiplier(multiplier);
        foreach (var (particles, designed) in initialSpeedValues)
            particles.Speed = designed * multiplier;
    }

    public void ApplyColours(BattleEffectColourPalette palette)
    {
        foreach (var layer in primaryColouredEffectLayers)
            layer.StartColor = palette.primaryColour;
        foreach (var layer in secondaryColouredEffectLayers)
            layer.StartColor = palette.secondaryColour;
    }

    protected override void Created()
    {
        Particles?[] all =
            [parentParticleSystem, .. primaryColouredEffectLayers, .. secondaryColouredEffectLayers, .. spriteReplacementParticleSystems, .. secondarySpriteReplacementParticleSystems];
        foreach (var particles in all)
            if (particles is not null)
                initialSpeedValues[particles] = particles.Speed;
    }

    protected void ReplaceSprites(BattleSystemEffectItem item)
    {
        foreach (var particles in spriteReplacementParticleSystems)
            particles.Sprite = item.replacementSprite ?? particles.Sprite;
        foreach (var particles in secondarySpriteReplacementParticleSystems)
            particles.Sprite = item.secondaryReplacementSprite ?? particles.Sprite;
    }
}

/// <summary>Flies, faster and faster, from the hand that throws it to its place on the target's lane.</summary>
public class ProjectileBattleSystemEffectObject : ParticleSystemBattleSystemEffectObject
{
    [Stored] public float projectileTime = 0.2f;
    [Stored] public Trail? trailRenderer;
    [Stored] public bool useColourPaletteTrailGradient;
    [Stored] public float destroyDelay;

    /// <summary>Soup would be spilt otherwise.</summary>
    [Stored] public bool staysUpright;

    private Vector2 _cachedTargetPos;

    public override IEnumerator ConfigureBattleEffects(BattleSystemEffectItem item, BattleEffectColourPalette palette, Vector2 position, bool initialFlipX, float delay)
    {
        trailRenderer?.IsEnabled = false;
        palette = item.battleColourPalette ?? palette;
        ApplyColours(palette);
        yield return Pause(item.delay / speedMultiplier);
        Aim(item, position);
        if (item.replacementSprite is not null)
            ReplaceSprites(item);
        StartTrail(palette);
        parentParticleSystem?.Play();

        var start = position + Mirrored(item.projectileSpawnOffset, initialFlipX);
        for (var share = 0f; share < 1;)
        {
            share += GameTime.Delta * speedMultiplier / projectileTime;
            Object.Position = Vector2.Lerp(start, _cachedTargetPos, MathF.Min(share * share, 1));
            yield return Wait.Frame;
        }
        Object.DestroyAfter(destroyDelay);
    }

    /// <summary>The top of the object points at the target.</summary>
    private void Aim(BattleSystemEffectItem item, Vector2 from)
    {
        Object.LocalScale = item.scale;
        Object.LocalPosition = item.offset;
        _cachedTargetPos = Object.Position;
        var way = _cachedTargetPos - from;
        var turn = staysUpright || way.Length() <= 0.00001f ? 0 : float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90;
        Object.Rotation = turn + item.angleOffset;
    }

    private void StartTrail(BattleEffectColourPalette palette)
    {
        if (trailRenderer is null)
            return;
        trailRenderer.Clear();
        if (useColourPaletteTrailGradient && palette.trailGradient is { } gradient)
            trailRenderer.Gradient = gradient;
        trailRenderer.IsEnabled = true;
    }
}

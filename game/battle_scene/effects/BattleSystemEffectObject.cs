using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Something that flies, bursts or fades in a fight, and is gone afterwards. It is drawn by the camera that draws its parent.</summary>
public abstract class BattleSystemEffectObject : Component
{
    protected float speedMultiplier = 1;

    /// <summary>Colours, places and plays the effect; whoever spawned it runs the routine. The position is where a throw begins.</summary>
    public abstract IEnumerator? ConfigureBattleEffects(BattleSystemEffectItem item, BattleEffectColourPalette palette, Vector2 position, bool initialFlipX, float delay);

    public virtual void SetSpeedMultiplier(float multiplier) => speedMultiplier = multiplier;

    /// <summary>What has no delay shares its frame with the blow that it shows.</summary>
    protected static IEnumerator Pause(float seconds)
    {
        if (seconds > 0)
            yield return Wait.Seconds(seconds);
    }

    protected static Vector2 Mirrored(Vector2 vector, bool isMirrored) => isMirrored ? vector with { X = -vector.X } : vector;
}

/// <summary>Several effects that play as one.</summary>
public class ParentBattleSystemEffectObject : BattleSystemEffectObject
{
    [Stored] public List<BattleSystemEffectObject> objects = [];

    public override IEnumerator? ConfigureBattleEffects(BattleSystemEffectItem item, BattleEffectColourPalette palette, Vector2 position, bool initialFlipX, float delay)
    {
        foreach (var child in objects)
            if (child.ConfigureBattleEffects(item, palette, position, initialFlipX, 0) is { } routine)
                StartRoutine(routine);
        return null;
    }

    public override void SetSpeedMultiplier(float multiplier)
    {
        base.SetSpeedMultiplier(multiplier);
        foreach (var child in objects)
            child.SetSpeedMultiplier(multiplier);
    }
}

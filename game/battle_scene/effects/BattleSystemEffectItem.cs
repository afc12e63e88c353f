using System.Numerics;

namespace Vessick.Presentation;

/// <summary>One effect with its place, its time and its colours. Lengths are world units, times are seconds at speed 1.</summary>
public class BattleSystemEffectItem : DataAsset
{
    public required BattleSystemEffectObject effect;

    /// <summary>In place of the fighter's colours; pictures do not ask for it.</summary>
    public BattleEffectColourPalette? battleColourPalette;

    public Vector2 offset;
    public Vector2 projectileSpawnOffset;
    public float angleOffset;
    public Vector2 scale = Vector2.One;
    public float delay;
    public float duration = 1;
    public Sprite? replacementSprite;
    public Sprite? secondaryReplacementSprite;

    /// <summary>An effect on the fighter itself goes along when it leaves its place.</summary>
    public bool ShouldSpawnAtCharacterTransform { get; set; }

    /// <summary>Particles are mirrored with their fighter.</summary>
    public bool ScaleFollowsInitialFlipX { get; set; }
}

/// <summary>All effects of one step of a skill.</summary>
public class BattleSystemSkillVisual : DataAsset, ICheckedData
{
    /// <summary>On the lane of every target.</summary>
    public List<BattleSystemEffectItem> primaryTargetsEffectItems = [];

    /// <summary>On the lane of the first target alone.</summary>
    public List<BattleSystemEffectItem> secondaryTargetsEffectItems = [];

    /// <summary>On the fighter who acts.</summary>
    public List<BattleSystemEffectItem> characterJuiceEffectItems = [];

    /// <summary>Each target gets one of the primary items instead of all.</summary>
    public bool UseRandomPrimaryEffectItem { get; set; }

    public IEnumerable<BattleSystemEffectItem> AllItems => [.. primaryTargetsEffectItems, .. secondaryTargetsEffectItems, .. characterJuiceEffectItems];

    public IEnumerable<string> FindFaults() => UseRandomPrimaryEffectItem && primaryTargetsEffectItems.Count == 0
        ? ["There must be at least 1 primary effect item set if useRandomPrimaryEffectItem is enabled"]
        : [];
}

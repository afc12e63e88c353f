using System.Numerics;

// The rules have a class of this name, too: there it is what a skill does, here how that looks.
namespace Vessick.Presentation.Fighters;

/// <summary>Where a step takes its fighter.</summary>
public enum FighterMovement
{
    None = 0,

    /// <summary>Onto the target's lane, and most of the way to it.</summary>
    Fighter = 1,
    Center = 2,

    /// <summary>Onto the target's lane, halfway to it.</summary>
    Midpoint = 3,

    /// <summary>Home.</summary>
    Idle = 4,

    /// <summary>Most of the straight way to the target.</summary>
    Beeline = 5,
}

/// <summary>One step of what a fighter shows of a skill. Times are seconds at speed 1.</summary>
public class SkillAction : DataAsset
{
    /// <summary>One of them is played; without any the figure goes on as it is.</summary>
    public string[] animations = [];

    /// <summary>The step lasts until its animation is over, whatever <see cref="stateTime"/> says.</summary>
    public bool useAnimationTime;

    /// <summary>An animation that is shorter than the step does not begin again.</summary>
    public bool holdsLastPose;

    public float stateTime;
    public float blendDuration = 0.1f;

    /// <summary>Where the animation is entered.</summary>
    public float trackTime;

    public bool MoveToTargetDuringThisState;
    public FighterMovement fighterMovementType;
    public Vector2 movementOffset;
    public float fighterDelta = 0.9f;
    public float movementDelay;
    public bool showDashFeedback;

    public BattleSystemSkillVisual? battleSystemSkillVisual;
    public BattleEffectColourPalette? overrideColourPalette;
    public string? skillAudio;

    /// <summary>The targets react at the end of this step.</summary>
    public bool showTargetFeedback;

    /// <summary>They react at the animation's impact instead.</summary>
    public bool UseImpactAnimEvent { get; init; }

    public bool PlayHitReactVFX { get; init; } = true;
    public bool UseRandomHitReactVFX { get; init; }

    /// <summary>The blow sounds heavier, stops both fighters for longer and shakes the camera.</summary>
    public bool IsHeavy { get; init; }

    /// <summary>Lettered at the end of this step.</summary>
    public SoundWord? SoundWord { get; init; }

    /// <summary>The next turn may begin at <see cref="EarlyEndTime"/>, while the steps play on.</summary>
    public bool UseEarlyEndTime { get; init; }

    /// <summary>Seconds into the animation where that decides the step's length, else a share of the step.</summary>
    public float EarlyEndTime { get; init; }
}

/// <summary>How a fighter shows one skill.</summary>
public sealed class SkillActionContainer : IShared
{
    public required string skillId;

    /// <summary>Stands above the fighter's head meanwhile.</summary>
    public Sprite? skillIcon;

    public Color skillIconColor = Color.White;
    public Color skillBackgroundColour = Color.White;
    public List<SkillAction> skillActions = [];

    /// <summary>For the second and later targets, where they are taken one after the other.</summary>
    public List<SkillAction> secondarySkillActions = [];

    public BattleEffectColourPalette? skillContainerColourOverride;

    /// <summary>The steps are played once for each target instead of once for all.</summary>
    public bool sequentialTargetSkillAction;
}

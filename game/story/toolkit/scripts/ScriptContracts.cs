using System.Numerics;

namespace StorySequence;

public enum StorySequenceType { Cutscene, FTU, LeanIn, ExplainerPopup }

/// <summary>What a frame may say about the tutorial's hand. The story only carries it.</summary>
public class FTUHand : Component
{
    public enum HandOrientation { NONE, PointUp, PointDown, PointLeft, PointRight }

    public enum HandTarget
    {
        NONE,
        Currencies, GameCurrency, SoftCurrency, HardCurrency, BattleCurrency,
        Episode, EpisodeProgress, EpisodeBoss, NextEpisode,
        Goals, FirstGoal, SecondGoal, ThirdGoal, GoalClaim, GoalReward,
        Event, EventStart, EventMilestones, EventRewards, EventExit,
        Generator, GeneratorBuy, GeneratorCollect, GeneratorUnits, GeneratorTarget, GeneratorDetails, GeneratorsTab, BuyAmount,
        Character, CharacterDetails, CharacterUpgrade, CharacterClose,
        Store, StoreItem, StoreFreeCrate, StoreCrate, StoreCards, StoreTimeSkip, StoreOffer, StoreConfirm, StoreClose,
        Settings, SettingsAccount, Leaderboard, LeaderboardRewards,
        Collection, CollectionCard, CollectionUpgrade, CollectionWeapons, CollectionClose,
        Automation, AutomationCard, AutomationConfirm, AutomationClose,
        Trader, TraderAccept, Battle, BattleFight,
    }
}

/// <summary>A cutscene as it was written.</summary>
public interface IStorySequenceScript : IPlotPointData
{
    /// <summary>The script was changed: whoever shows it stages it anew.</summary>
    event Action? OnScriptInvalidated;

    string Name { get; }
    IStorySequenceFrame[] Frames { get; }

    /// <summary>How many of each actor the busiest frame needs.</summary>
    Dictionary<IActorData, int> RequiredActorCounts { get; }

    StorySequenceType StorySequenceType { get; }
    bool ForceExplainerReveal { get; }
}

/// <summary>One picture of a cutscene.</summary>
public interface IStorySequenceFrame
{
    IStorySequenceSet? Set { get; }
    ICameraAngleData CameraAngleData { get; }
    IStorySequenceCameraAnimationData? CameraAnimationData { get; }
    string Speaker { get; }
    string Text { get; }

    /// <summary>None in a frame without words.</summary>
    ITextStyleData? TextStyle { get; }

    ITextStyleArgsData TextStyleArgsData { get; set; }
    IStorySequenceBlockingData[] Blocking { get; }

    /// <summary>The frame waits for a tap even without words.</summary>
    bool IsPauseEnsured { get; }

    /// <summary>How far the background is out of focus.</summary>
    float BlurAmount { get; }

    bool FTUHand { get; }
    FTUHand.HandTarget FTUHandTarget { get; }
    FTUHand.HandOrientation FTUHandOrientation { get; }
    bool FTUHandForceInteraction { get; }
    Color SpeechBubbleColour { get; set; }
    Color NamePlateBubbleColour { get; set; }

    /// <summary>None keeps what plays.</summary>
    AudioGroup? SequenceMusic { get; set; }

    float SequenceMusicCrossFadeTime { get; set; }
}

/// <summary>Where one actor stands in one frame, what it does and how it looks.</summary>
public interface IStorySequenceBlockingData
{
    IActorData? Actor { get; }
    string? Slot { get; }
    Vector2 Pos { get; }
    float Rotation { get; }
    float Scale { get; }
    int SortOrder { get; }
    string? EndSlot { get; }
    Curve? MotionCurve { get; }
    float MoveDurationSeconds { get; }
    bool HasAnimations { get; }
    string[]? AnimationNames { get; set; }
    bool DrawShadow { get; }
    Vector2 ShadowScale { get; }
    bool HoloGlitch { get; set; }
    GlitchPulse HoloGlitchPulse { get; set; }
    bool ErrorGlitch { get; set; }
    GlitchPulse ErrorGlitchPulse { get; set; }
    bool CharacterTint { get; set; }
    Color ColourTint { get; set; }
    bool ScalingEffect { get; set; }
    float FromScaling { get; set; }
    float ToScaling { get; set; }
    float ScalingTime { get; set; }
    float ScalingDelay { get; set; }
    bool ScaleLooping { get; set; }

    /// <summary>The figure pops in with two turns, or out.</summary>
    bool EnablePindleEffect { get; set; }

    bool PindleExiting { get; set; }
    AnimationEndBehavior AnimationEndBehavior { get; }
    string? SpineSkinName { get; set; }
    IActorEffectModuleData? ActorEffectModuleData { get; }
    IActorEffectsArgsData ActorEffectsArgsData { get; set; }
}

/// <summary>A flicker that comes again and again: after a delay it swells, stays and ebbs. Delay and attack are drawn anew each time.</summary>
public readonly record struct GlitchPulse(float Strength, float DelayMin = 1, float DelayMax = 5, float AttackMin = 0.2f, float AttackMax = 1, float Sustain = 0.5f);

public interface IActorEffectsArgsData
{
    float[] AnimationFloatArgs { get; }
    string[] AnimationStringArgs { get; }
}

public record ActorEffectsArgsData(string[] AnimationStringArgs, float[] AnimationFloatArgs) : IActorEffectsArgsData;

using System.Numerics;

namespace StorySequence;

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

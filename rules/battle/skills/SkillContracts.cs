namespace Vessick.BattleSystem.Simulation;

/// <summary>How a skill's conditions combine.</summary>
public enum SkillConditionResolutionStrategy
{
    All = 0,
    Any = 1,
}

/// <summary>A skill as the designers assembled it.</summary>
public interface ISkillDataAsset
{
    string Id { get; }
    Sprite? Icon { get; }
    SkillConditionResolutionStrategy ResolutionStrategy { get; }
    IReadOnlyCollection<SkillCondition> Conditions { get; }
    SkillTargetSelector TargetSelector { get; }
    SkillAction Action { get; }
    bool MustBeAliveToExecute { get; }
    bool EndTurnOnExecute { get; }
}

/// <summary>A skill that a fighter has unlocked.</summary>
public interface ISkillData : ISkillDataAsset
{
    int LevelUnlockedAt { get; }
}

/// <summary>Decides whether a skill fires.</summary>
public abstract class SkillCondition
{
    [Stored] public SkillTargetSelector? targetSelector;

    public virtual bool RequiresTargetSelector => true;

    public abstract bool Result(SkillInfo context);

    /// <summary>What the condition finds out, for the error that says it cannot.</summary>
    protected virtual string Question => "targets";

    protected TargetSelectorFighterCollection GetTargets(SkillInfo context) => targetSelector?.GetTargets(context)
        ?? throw new NullReferenceException($"No target selector for condition {GetType().Name}, unable to determine {Question}.");
}

/// <summary>Decides whom a skill affects.</summary>
public abstract class SkillTargetSelector
{
    public abstract TargetSelectorFighterCollection GetTargets(SkillInfo context);
}

/// <summary>Changes whom a skill affects: narrows the targets down, or adds to them.</summary>
public abstract class SkillTargetSelectorMutator
{
    public abstract TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets);
}

/// <summary>Changes a target of a skill.</summary>
public abstract class SkillAction
{
    /// <summary>From this round on nothing heals, so that battles end.</summary>
    public const int HealingEffectivenessRoundIndexCutoff = 10;

    public abstract void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results);
}

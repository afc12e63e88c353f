using System.Collections;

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
}

/// <summary>Decides whom a skill affects.</summary>
public abstract class SkillTargetSelector
{
    public abstract TargetSelectorFighterCollection GetTargets(SkillInfo context);
}

/// <summary>Changes a target of a skill.</summary>
public abstract class SkillAction
{
    /// <summary>From this round on nothing heals, so that battles end.</summary>
    public const int HealingEffectivenessRoundIndexCutoff = 10;

    public abstract void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results);
}

/// <summary>Whom a skill found; at most one of them is its primary target.</summary>
public class TargetSelectorFighterCollection : IReadOnlyList<Fighter>
{
    private readonly IReadOnlyList<Fighter> _fighters;

    public TargetSelectorFighterCollection(Fighter? primaryTarget)
        : this(primaryTarget is null ? [] : [primaryTarget], primaryTarget) { }

    public TargetSelectorFighterCollection(IReadOnlyList<Fighter>? fighters, Fighter? primaryTarget)
    {
        _fighters = fighters ?? [];
        if (_fighters.Count == 0 || primaryTarget is null)
        {
            SecondaryTargets = _fighters;
            return;
        }

        PrimaryTarget = primaryTarget;
        SecondaryTargets = [.. _fighters.Where(fighter => fighter != primaryTarget)];
        if (SecondaryTargets.Count == _fighters.Count)
            throw new ArgumentException("Expected the non null primary target to be in the list of targets.");
        if (SecondaryTargets.Count < _fighters.Count - 1)
            throw new NotSupportedException("The non null primary target should exist in the collection only once.");
    }

    public Fighter? PrimaryTarget { get; }
    public IReadOnlyList<Fighter> SecondaryTargets { get; }
    public int Count => _fighters.Count;
    public Fighter this[int index] => _fighters[index];

    public IEnumerator<Fighter> GetEnumerator() => _fighters.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

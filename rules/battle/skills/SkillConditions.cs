/*
 * Answers the yes-or-no questions that let a skill fire or that choose a branch in
 * ConditionalAction. Conditions about fighters get them from GetTargets, which throws when no
 * selector is set; IsRoundCondition reads just the context. Those built on SingleTargetCondition
 * insist on one target, while the sum and power conditions take any number and answer false for
 * none.
 */
namespace Vessick.BattleSystem.Simulation;

/// <summary>Asks about one fighter.</summary>
public abstract class SingleTargetCondition : SkillCondition
{
    /// <summary>
    /// Finding nobody, or more than one, is an error here and not a false answer, so the selector
    /// must yield exactly one fighter in every situation where the condition is asked.
    /// </summary>
    public sealed override bool Result(SkillInfo context)
    {
        var targets = GetTargets(context);
        return targets.Count == 1
            ? IsTrueFor(targets[0])
            : throw new NotSupportedException($"Condition {GetType().Name} expected target selector to return exactly one result.");
    }

    protected abstract bool IsTrueFor(Fighter target);
}

[Record]
public class AliveCondition : SingleTargetCondition
{
    protected override string Question => "if targets are alive or not";

    protected override bool IsTrueFor(Fighter target) => target.Health > 0;
}

[Record]
public class DeadCondition : SingleTargetCondition
{
    /// <summary>
    /// Exact zero is enough because DamageAction caps a hit at the health left: 30 health hit for
    /// 50 ends at 0, not -20.
    /// </summary>
    protected override bool IsTrueFor(Fighter target) => target.Health == 0;
}

[Record]
public class HealthBelowThresholdCondition : SingleTargetCondition
{
    /// <summary>Percent.</summary>
    [Stored] public float healthThreshold = HealthShare.healthThresholdMax;

    /// <summary>
    /// The threshold is checked at each use, and the comparison is strict: at 50 percent, 49 of 100
    /// holds and 50 of 100 doesn't. At 100 it holds for anyone below full health.
    /// </summary>
    protected override bool IsTrueFor(Fighter target) => HealthShare.IsThreshold(healthThreshold)
        ? HealthShare.IsBelow(target.Health, target.MaxHealth, healthThreshold)
        : throw new ArgumentOutOfRangeException(nameof(healthThreshold),
            $"Condition {nameof(HealthBelowThresholdCondition)} receieved a healthThreshold which is invalid.");
}

/// <summary>Asks about the health of all targets together.</summary>
[Record]
public class SumTargetsHealthBelowThresholdCondition : SkillCondition
{
    /// <summary>Percent.</summary>
    [Stored] public float healthThreshold = HealthShare.healthThresholdMax;

    /// <summary>
    /// Compares the totals, not the average of the shares: 50 of 50 and 30 of 150 make 80 of 200,
    /// or 40 percent, though the shares average 60.
    /// </summary>
    public override bool Result(SkillInfo context)
    {
        var (health, maxHealth) = (0, 0);
        foreach (var target in GetTargets(context))
        {
            health += target.Health;
            maxHealth += target.MaxHealth;
        }
        return maxHealth > 0 && HealthShare.IsBelow(health, maxHealth, healthThreshold);
    }
}

/// <summary>Whether the acting fighter is stronger than every target.</summary>
[Record]
public class IsBattlePowerGreaterCondition : SkillCondition
{
    /// <summary>
    /// A tie counts as not greater, so one equal target is enough for false.
    /// </summary>
    public override bool Result(SkillInfo context)
    {
        var targets = GetTargets(context);
        foreach (var target in targets)
            if (PowerOf(context.CurrentFighter!) <= PowerOf(target))
                return false;
        return targets.Count > 0;
    }

    /// <summary>
    /// Uses the highest health, so wounds don't weaken a fighter here: damage 20 and highest health
    /// 100 give 2000 even at 1 health left.
    /// </summary>
    private static double PowerOf(Fighter fighter) => new BattlePower(fighter.Damage, fighter.MaxHealth);
}

/// <summary>Holds in one round of the battle only.</summary>
[Record]
public class IsRoundCondition : SkillCondition
{
    [Stored] public int roundIndex;

    public IsRoundCondition() { }

    public IsRoundCondition(int testIndex) => roundIndex = testIndex;

    /// <summary>
    /// Keeps SkillDataAsset.FindFaults from demanding a selector that Result never reads.
    /// </summary>
    public override bool RequiresTargetSelector => false;

    public override bool Result(SkillInfo context) => context.RoundIndex == roundIndex;
}

/// <summary>Compares a fighter's health with a share of its highest health, given in percent.</summary>
internal static class HealthShare
{
    public const float healthThresholdMin = 0;
    public const float healthThresholdMax = 100;

    public static bool IsThreshold(float percent) => percent is > healthThresholdMin and <= healthThresholdMax;

    /// <summary>
    /// The cast prevents integer division, which would turn 30 of 100 into 0 instead of 0.3.
    /// </summary>
    public static bool IsBelow(int health, int maxHealth, float percent) => (float)health / maxHealth < percent / healthThresholdMax;
}

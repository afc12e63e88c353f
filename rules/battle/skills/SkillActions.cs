namespace Vessick.BattleSystem.Simulation;

/// <summary>Hits the target for a number that depends on the acting fighter.</summary>
public abstract class DamageAction : SkillAction
{
    public sealed override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) =>
        target.Health -= Math.Min(target.Health, GetDamage(context.CurrentFighter!));

    protected abstract int GetDamage(Fighter attacker);

    /// <summary>Rounded down.</summary>
    protected static int Modify(float modifier, Fighter attacker) => (int)MathF.Floor(modifier * attacker.Damage);
}

[Record]
public class DealDamageAction : DamageAction
{
    protected override int GetDamage(Fighter attacker) => attacker.Damage;
}

[Record]
public class DealModifiedDamageAction : DamageAction
{
    [Stored] public float modifier;

    protected override int GetDamage(Fighter attacker) => modifier >= 0
        ? Modify(modifier, attacker)
        : throw new ArgumentException($"Expected a modifier greater than 0 but received {modifier}, this would result in a heal which is not expected.");
}

/// <summary>The weaker the attacker, the harder it hits.</summary>
[Record]
public class DealDamageModifiedByRelativeHealthAction : DamageAction
{
    [Stored] public float modifierMin;
    [Stored] public float modifierMax;

    /// <summary>Percent of the attacker's highest health; at or below it, it hits hardest.</summary>
    [Stored] public int minHealthThreshold;

    protected override int GetDamage(Fighter attacker)
    {
        var health = (float)attacker.Health / attacker.MaxHealth;
        var despair = health <= minHealthThreshold / HealthShare.healthThresholdMax ? 1 : Math.Clamp(1 - health, 0, 1);
        return Modify(modifierMin + (modifierMax - modifierMin) * despair, attacker);
    }
}

/// <summary>Finishes the target off.</summary>
[Record]
public class ExecuteAction : SkillAction
{
    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) => target.Health = 0;
}

[Record]
public class HealAction : SkillAction
{
    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) =>
        Heal(context, target, context.CurrentFighter!.Damage);

    protected static void Heal(SkillInfo context, Fighter target, int amount)
    {
        if (context.RoundIndex < HealingEffectivenessRoundIndexCutoff)
            target.Health = (int)Math.Min((long)target.Health + amount, target.MaxHealth);
    }
}

[Record]
public class HealModifiedDamageAction : HealAction
{
    [Stored] public float modifier;

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results)
    {
        if (modifier < 0)
            throw new ArgumentException($"Expected a modifier greater than 0 but received {modifier}, this would result in damage which is not expected.");
        Heal(context, target, (int)MathF.Floor(modifier * context.CurrentFighter!.Damage));
    }
}

/// <summary>Changes how hard the target hits from now on.</summary>
[Record]
public class MutateDamageAction : SkillAction
{
    /// <summary>Counts as the nearest whole number: 1.5 doubles, 0.5 leaves nothing.</summary>
    [Stored] public float modifier = 1;

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) =>
        target.Damage = (int)Math.Min(target.Damage * (long)MathF.Round(modifier), int.MaxValue);
}

/// <summary>Brings a fallen fighter back, with at least one point of health.</summary>
[Record]
public class ReviveAction : SkillAction
{
    /// <summary>Share of the highest health, from 0 to 1.</summary>
    [Stored] public float reviveHealthPercent = 1;

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results)
    {
        if (target.Health != 0)
            throw new NotSupportedException("Cannot revive a fighter with non-zero health.");
        target.Health = Math.Clamp((int)MathF.Floor(reviveHealthPercent * target.MaxHealth), 1, target.MaxHealth);
    }
}

/// <summary>Takes the target's turns for some rounds, this one included if it has not acted yet.</summary>
[Record]
public class StunTargetAction : SkillAction
{
    public const string StunnedSkillId = "Stunned";

    /// <summary>What a stunned fighter does in each round; all fighters share them.</summary>
    private static readonly Skill[] s_stunned = [.. Enumerable.Range(0, Battle.MaxRounds).Select(round => new Skill(StunnedSkillId,
        [new IsRoundCondition(round)], new SelfTargetSelector(), new NullAction(), SkillConditionResolutionStrategy.All,
        mustBeAliveToExecute: true, endTurnOnExecute: true))];

    /// <summary>Rounds; less than one stuns nobody.</summary>
    [Stored] public int duration;

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results)
    {
        if (duration < 1)
            return;
        var end = context.RoundIndex + duration;
        target.Skills = [.. s_stunned.AsSpan(context.RoundIndex, Math.Min(end, Battle.MaxRounds) - context.RoundIndex), .. target.Skills];
        target.AddStatusEffect(StatusEffectType.Stunned, end, results);
    }
}

[Record]
public class ConditionalAction : SkillAction
{
    [Stored] public SkillCondition condition = null!;
    [Stored] public SkillAction trueAction = null!;
    [Stored] public SkillAction falseAction = null!;

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) =>
        (condition.Result(context) ? trueAction : falseAction).Execute(context, target, results);
}

[Record]
public class SequentialActionsAction : SkillAction
{
    [Stored] public SkillAction[] skillActions = [];

    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results)
    {
        foreach (var action in skillActions)
            action.Execute(context, target, results);
    }
}

[Record]
public class NullAction : SkillAction
{
    public override void Execute(SkillInfo context, Fighter target, List<StatusEffectResult> results) { }
}

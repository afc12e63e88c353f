namespace Vessick.BattleSystem.Simulation;

/// <summary>Keeps the targets whose health is below a share of their highest.</summary>
[Record]
public class HealthBelowThresholdTargetMutator : SkillTargetSelectorMutator
{
    /// <summary>Percent.</summary>
    [Stored] public float healthThreshold = HealthShare.healthThresholdMax;

    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        if (!HealthShare.IsThreshold(healthThreshold))
            throw new ArgumentOutOfRangeException(nameof(healthThreshold), $"{healthThreshold} is no share of a health.");
        var kept = context.Workspace.TakeTargets();
        foreach (var target in targets)
            if (HealthShare.IsBelow(target.Health, target.MaxHealth, healthThreshold))
                kept.Add(target);
        if (kept.Count > 0)
            kept.SetPrimaryTarget(kept.Contains(targets.PrimaryTarget) ? targets.PrimaryTarget : kept[0]);
        return kept;
    }
}

/// <summary>Keeps the healthiest target; the first of equals.</summary>
[Record]
public class HighestHealthTargetMutator : SkillTargetSelectorMutator
{
    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        Fighter? highest = null;
        foreach (var target in targets)
            if (highest is null || target.Health > highest.Health)
                highest = target;
        var kept = context.Workspace.TakeTargets();
        kept.AddAsPrimary(highest);
        return kept;
    }
}

/// <summary>Keeps the weakest target; the first of equals.</summary>
[Record]
public class LowestHealthTargetMutator : SkillTargetSelectorMutator
{
    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        Fighter? lowest = null;
        foreach (var target in targets)
            if (lowest is null || target.Health < lowest.Health)
                lowest = target;
        var kept = context.Workspace.TakeTargets();
        kept.AddAsPrimary(lowest);
        return kept;
    }
}

/// <summary>Keeps the healthiest and the weakest of those who stand, in this order.</summary>
[Record]
public class HighestAndLowestHealthTargetMutator : SkillTargetSelectorMutator
{
    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        Fighter? highest = null, lowest = null;
        foreach (var target in targets)
            if (target.Health != 0 && (highest is null || target.Health > highest.Health))
                highest = target;
        foreach (var target in targets)
            if (target.Health != 0 && target != highest && (lowest is null || target.Health < lowest.Health))
                lowest = target;

        var kept = context.Workspace.TakeTargets();
        kept.AddAsPrimary(highest);
        if (lowest is not null)
            kept.Add(lowest);
        return kept;
    }
}

/// <summary>Adds those who stand right beside the outermost targets.</summary>
[Record]
public class AdjacentFighterTargetMutator : SkillTargetSelectorMutator
{
    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        if (targets.Count == 0)
            return targets;
        var team = context.GetFightersByTeam(targets.FindMinMaxLanes(out var minLane, out var maxLane));
        var extended = context.Workspace.TakeTargets();
        if (minLane > 0 && team[minLane - 1] is { Health: > 0 } before)
            extended.Add(before);
        extended.AddRange(targets);
        if (maxLane < team.Count - 1 && team[maxLane + 1] is { Health: > 0 } after)
            extended.Add(after);
        extended.SetPrimaryTarget(targets.PrimaryTarget);
        return extended;
    }
}

/// <summary>Adds the next fighters behind the last target's lane who are still standing.</summary>
[Record]
public class NextFightersTargetMutator : SkillTargetSelectorMutator
{
    /// <summary>0 or less adds all of them.</summary>
    [Stored] public int count;

    public override TargetSelectorFighterCollection ApplyMutator(SkillInfo context, TargetSelectorFighterCollection targets)
    {
        if (targets.Count == 0)
            return targets;
        var team = context.GetFightersByTeam(targets.FindMinMaxLanes(out _, out var maxLane));
        var extended = context.Workspace.TakeTargets();
        extended.AddRange(targets);
        var limit = count > 0 ? targets.Count + count : int.MaxValue;
        for (var lane = maxLane + 1; lane < team.Count && extended.Count < limit; lane++)
            if (team[lane] is { Health: not 0 } next)
                extended.Add(next);
        extended.SetPrimaryTarget(targets.PrimaryTarget);
        return extended;
    }
}

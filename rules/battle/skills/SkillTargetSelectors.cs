namespace Vessick.BattleSystem.Simulation;

[Record]
public class SelfTargetSelector : SkillTargetSelector
{
    public override TargetSelectorFighterCollection GetTargets(SkillInfo context)
    {
        var targets = context.Workspace.TakeTargets();
        targets.AddAsPrimary(context.CurrentFighter);
        return targets;
    }
}

/// <summary>Everybody on the acting fighter's side who is still standing, itself included.</summary>
[Record]
public class AlliesSelector : SkillTargetSelector
{
    public override TargetSelectorFighterCollection GetTargets(SkillInfo context)
    {
        var targets = context.Workspace.TakeTargets();
        targets.AddLiving(context.CurrentTeam);
        targets.SetPrimaryTarget(targets.Contains(context.CurrentFighter) ? context.CurrentFighter : null);
        return targets;
    }
}

[Record]
public class EnemiesSelector : SkillTargetSelector
{
    public override TargetSelectorFighterCollection GetTargets(SkillInfo context)
    {
        var targets = context.Workspace.TakeTargets();
        targets.AddLiving(context.OtherTeam);
        targets.SetPrimaryTarget(targets.Count > 0 ? targets[0] : null);
        return targets;
    }
}

/// <summary>The enemy in the same lane, else the first who is still standing.</summary>
[Record]
public class FirstValidEnemySelector : SkillTargetSelector
{
    public override TargetSelectorFighterCollection GetTargets(SkillInfo context)
    {
        var enemies = context.OtherTeam;
        var target = enemies[context.CurrentFighter!.Lane];
        for (var lane = 0; target is not { Health: > 0 } && lane < enemies.Count; lane++)
            target = enemies[lane];

        var targets = context.Workspace.TakeTargets();
        targets.AddAsPrimary(target is { Health: > 0 } ? target : null);
        return targets;
    }
}

/// <summary>The targets of another selector, changed step by step.</summary>
[Record]
public class MutatingSkillTargetSelector : SkillTargetSelector
{
    [Stored] public SkillTargetSelector targetSelector = null!;
    [Stored] public SkillTargetSelectorMutator[] filters = [];

    public override TargetSelectorFighterCollection GetTargets(SkillInfo context)
    {
        var targets = targetSelector.GetTargets(context);
        foreach (var filter in filters)
            targets = filter.ApplyMutator(context, targets);
        return targets;
    }
}

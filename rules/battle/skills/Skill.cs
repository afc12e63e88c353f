/*
 * Runs one attempt at a skill, from its conditions to the record that a replay shows. TryExecute
 * asks ShouldActivate, lets the selector choose targets, applies the action to each in order and
 * then captures everybody's state. When it returns false, the action has touched nobody and there
 * is no record.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Something that a combatant tries on its turn: fires when its conditions hold and it finds somebody to affect.</summary>
public sealed class Skill(string id, IReadOnlyCollection<SkillCondition>? conditions, SkillTargetSelector targetSelector, SkillAction action,
    SkillConditionResolutionStrategy resolutionStrategy, bool mustBeAliveToExecute, bool endTurnOnExecute)
{
    // An array is walked without allocating; the designers' skills hold one already.
    private readonly SkillCondition[] _conditions = conditions as SkillCondition[] ?? [.. conditions ?? []];

    /// <summary>
    /// TryExecute doesn't act on this, so ending the turn is left to its caller.
    /// </summary>
    public bool EndTurnOnExecute => endTurnOnExecute;

    public bool TryExecute(SkillInfo context, [NotNullWhen(true)] out BattleAction? battleAction)
    {
        var workspace = context.Workspace;
        // Conditions, selector and results reach the same workspace through the context, so it is
        // reset before any of them runs.
        workspace.Reset();
        battleAction = null;
        if (!ShouldActivate(resolutionStrategy, _conditions, context, mustBeAliveToExecute))
            return false;
        var targets = targetSelector.GetTargets(context);
        if (targets.Count == 0)
            return false;

        // Stays null unless the acting fighter is among its own targets; FighterState turns null
        // into an empty array.
        List<StatusEffectResult>? ownResults = null;
        for (var i = 0; i < targets.Count; i++)
        {
            // Slot i belongs to target i, and the loop below reads it back by the same index.
            var results = workspace.ResultsOf(i);
            action.Execute(context, targets[i], results);
            if (targets[i] == context.CurrentFighter)
                ownResults = results;
        }

        // Everybody as they are after the last target was affected.
        var states = new FighterState[targets.Count];
        for (var i = 0; i < states.Length; i++)
            states[i] = new FighterState(targets[i], targets[i] == targets.PrimaryTarget, workspace.ResultsOf(i));
        battleAction = new BattleAction
        {
            Id = id,
            CurrentFighterState = new FighterState(context.CurrentFighter!, context.CurrentFighter == targets.PrimaryTarget, ownResults),
            TargetFighterStates = states,
        };
        return true;
    }

    public static bool ShouldActivate(SkillConditionResolutionStrategy resolutionStrategy, SkillCondition[] conditions, SkillInfo context,
        bool mustBeAliveToExecute)
    {
        // A missing current fighter fails here too, not just a fallen one.
        if (mustBeAliveToExecute && context.CurrentFighter is not { Health: > 0 })
            return false;
        var any = resolutionStrategy == SkillConditionResolutionStrategy.Any;
        // The first result equal to "any" settles it: a true one under Any, a false one under All.
        // For results false and true, All stops at the first with false, and Any reaches the
        // second with true. Without conditions, both strategies let the skill fire.
        foreach (var condition in conditions)
            if (condition.Result(context) == any)
                return any;
        return !any || conditions.Length == 0;
    }
}

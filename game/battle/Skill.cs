/*
 * Runs one attempt at a skill for the current fighter. TryExecute asks ShouldActivate, lets the
 * selector find targets, applies the action to each in order and packs the outcome into a
 * BattleAction. Where it returns false, the action has not run on anybody. ShouldActivate is
 * static and takes all it needs as arguments, so it can be asked without a Skill.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Something that a combatant tries on its turn: fires when its conditions hold and it finds somebody to affect.</summary>
public class Skill(string id, IReadOnlyCollection<SkillCondition>? conditions, SkillTargetSelector targetSelector, SkillAction action,
    SkillConditionResolutionStrategy resolutionStrategy, bool mustBeAliveToExecute, bool endTurnOnExecute)
{
    public bool EndTurnOnExecute => endTurnOnExecute;

    public bool TryExecute(SkillInfo context, [NotNullWhen(true)] out BattleAction? battleAction)
    {
        battleAction = null;
        if (!ShouldActivate(resolutionStrategy, conditions, context, mustBeAliveToExecute))
            return false;
        var targets = targetSelector.GetTargets(context);
        if (targets.Count == 0)
            return false;

        // Slot i holds the effects on target i; the target states built below rely on the same
        // index.
        var results = new List<StatusEffectResult>[targets.Count];
        List<StatusEffectResult>? ownResults = null;
        for (var i = 0; i < targets.Count; i++)
        {
            results[i] = [];
            action.Execute(context, targets[i], results[i]);
            // A fighter that targets itself appears in both parts of the BattleAction, with the
            // same list of results; otherwise ownResults stays null.
            if (targets[i] == context.CurrentFighter)
                ownResults = results[i];
        }

        // Built after the loop, so the states are created once every target has been acted on.
        battleAction = new BattleAction
        {
            Id = id,
            CurrentFighterState = new FighterState(context.CurrentFighter!, context.CurrentFighter == targets.PrimaryTarget, ownResults),
            TargetFighterStates = [.. targets.Select((target, i) => new FighterState(target, target == targets.PrimaryTarget, results[i]))],
        };
        return true;
    }

    public static bool ShouldActivate(SkillConditionResolutionStrategy resolutionStrategy, IReadOnlyCollection<SkillCondition>? conditions,
        SkillInfo context, bool mustBeAliveToExecute)
    {
        // The pattern also fails for null, so a missing current fighter counts as not alive, just
        // like one with health 0.
        if (mustBeAliveToExecute && context.CurrentFighter is not { Health: > 0 })
            return false;
        // Without this, a skill with no conditions could not fire under the Any strategy, because
        // Any over an empty collection is false.
        if (conditions is not { Count: > 0 })
            return true;
        return resolutionStrategy == SkillConditionResolutionStrategy.All
            ? conditions.All(condition => condition.Result(context))
            : conditions.Any(condition => condition.Result(context));
    }
}

/*
 * Refuses modifiers and boosts that could have no effect, by holding them against the formulas and
 * rooms of the same content. Run first gathers the group ids that formulas read and the ids of
 * rooms, then goes through the parts of all records, and last through the boosts. Findings go to
 * content.Refuse, so one run collects them instead of stopping at the first.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace ContentBuilder;

/// <summary>Finds boosts, cards and targets that would change nothing.</summary>
internal static class BoostCheck
{
    public static void Run(CheckedContent content)
    {
        var read = content.All<IModifierFormulaData>().SelectMany(formula => ModifierFormulaParser.GetGroupIds(formula.formula)).ToHashSet();
        var rooms = content.All<IGeneratorData>().Select(room => room.id).ToHashSet();
        foreach (var record in content.All<object>())
            foreach (var modifier in content.PartsOf(record).OfType<IModifierData>())
            {
                var isRead = read.Contains(modifier.modifierGroupId);
                // The branches exclude each other, so a modifier is refused once at most. An
                // unread group is let pass if its target is a single thing other than a room.
                if (modifier.modifierGroupId.Length == 0)
                    content.Refuse(record, "a modifier lacks its modifierGroupId");
                else if (isRead && !modifier.affectAll && modifier.modifiableId.Length == 0)
                    content.Refuse(record, "a modifier lacks its modifiableId, or affectAll");
                else if (!isRead && (modifier.affectAll || rooms.Contains(modifier.modifiableId)))
                    content.Refuse(record, $"no formula reads \"{modifier.modifierGroupId}\"");
            }
        foreach (var boost in content.All<IBoostData>())
        {
            if (boost.modifierDatas.Length == 0)
                content.Refuse(boost, "it lacks its boostModifierDatas");
            if (boost is ITimedBoostData { duration: <= 0 })
                content.Refuse(boost, "it lacks its durationInSeconds");
            if (boost is ITimedBoostData timed && timed.maxDuration < timed.duration)
                content.Refuse(boost, "its maxDurationInSeconds is shorter than its durationInSeconds");
        }
    }
}

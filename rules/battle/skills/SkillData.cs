/*
 * Holds skills as stored data and turns them into the Skill objects that fighters use.
 * SkillDataAsset carries the stored parts, and SkillData wraps such an asset to add the level that
 * unlocks it. Both are ISkillDataAsset, so FromData accepts either. It passes on the same
 * condition, selector and action objects each time, so anything a part remembered would leak
 * between fighters and battles.
 */
namespace Vessick.BattleSystem.Simulation;

/// <summary>A skill as the designers assembled it; all fighters and battles share its parts.</summary>
[Record]
public class SkillDataAsset : DataAsset, ISkillDataAsset, IStaticData, ICheckedData
{
    /// <summary>
    /// The id also completes the translation keys, so changing it changes which name and
    /// description are looked up.
    /// </summary>
    [Stored, Term("Battle/Skill/{0}", ISKillDataExtensions.SkillDescriptionPrefix + "{0}")] private string _id = "";
    [Stored] private Sprite? _icon;
    /// <summary>
    /// On by default, so a skill meant to fire for a fallen fighter has to switch it off.
    /// </summary>
    [Stored] private bool _mustBeAliveToExecute = true;
    [Stored] private bool _endTurnOnExecute;
    [Stored] private SkillConditionResolutionStrategy _resolutionStrategy;
    [Stored] private SkillCondition[] _conditions = [];
    [Stored] private SkillTargetSelector _targetSelector = null!;
    [Stored] private SkillAction _action = null!;

    public string Id => _id;
    public Sprite? Icon => _icon;
    public SkillConditionResolutionStrategy ResolutionStrategy => _resolutionStrategy;
    /// <summary>
    /// Hands out the array itself; Skill recognises it as one and keeps it without copying.
    /// </summary>
    public IReadOnlyCollection<SkillCondition> Conditions => _conditions;
    public SkillTargetSelector TargetSelector => _targetSelector;
    public SkillAction Action => _action;
    public bool MustBeAliveToExecute => _mustBeAliveToExecute;
    public bool EndTurnOnExecute => _endTurnOnExecute;

    string IStaticData.id => _id;

    /// <summary>Each of these would break off every battle in which somebody tries the skill.</summary>
    public IEnumerable<string> FindFaults()
    {
        // The checks run as the caller enumerates and go on after a hit: a skill with neither
        // selector nor action yields two messages, a complete one yields none.
        if (_targetSelector is null)
            yield return "the skill finds nobody: it has no target selector";
        if (_action is null)
            yield return "the skill does nothing: it has no action";
        // Conditions that need no selector, such as IsRoundCondition, pass without one.
        foreach (var condition in _conditions)
            if (condition.RequiresTargetSelector && condition.targetSelector is null)
                yield return $"{condition.GetType().Name} has no target selector";
    }
}

/// <summary>A skill that a fighter has unlocked.</summary>
public class SkillData(ISkillDataAsset asset, int levelUnlockedAt = 0) : ISkillData
{
    /// <summary>
    /// This and the members below read through to the asset at each call; the level alone belongs
    /// to the wrapper.
    /// </summary>
    public string Id => asset.Id;
    public int LevelUnlockedAt => levelUnlockedAt;
    public Sprite? Icon => asset.Icon;
    public SkillConditionResolutionStrategy ResolutionStrategy => asset.ResolutionStrategy;
    public IReadOnlyCollection<SkillCondition> Conditions => asset.Conditions;
    public SkillTargetSelector TargetSelector => asset.TargetSelector;
    public SkillAction Action => asset.Action;
    public bool MustBeAliveToExecute => asset.MustBeAliveToExecute;
    public bool EndTurnOnExecute => asset.EndTurnOnExecute;
}

public static class ISKillDataExtensions
{
    /// <summary>
    /// Used both in the term declared on the id and in the lookup below, so the two keys stay
    /// alike: id "Stunned" gives "Battle/Skill/Description/Stunned".
    /// </summary>
    public const string SkillDescriptionPrefix = "Battle/Skill/Description/";

    /// <summary>The skill as a combatant uses it.</summary>
    public static Skill FromData(this ISkillDataAsset data) => new(data.Id, data.Conditions, data.TargetSelector, data.Action,
        data.ResolutionStrategy, data.MustBeAliveToExecute, data.EndTurnOnExecute);

    public static (string Name, string Description) GetSkillDetails(this ISkillData data) =>
        (QvTranslation.SkillIdToName(data.Id), QvTranslation.Get(SkillDescriptionPrefix + data.Id));
}

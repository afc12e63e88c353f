using System.Collections;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Whom a skill found, in the order in which they are affected; at most one of them is its primary target.</summary>
public sealed class TargetSelectorFighterCollection : IReadOnlyList<Fighter>
{
    private readonly List<Fighter> _fighters = [];

    public TargetSelectorFighterCollection() { }

    public TargetSelectorFighterCollection(IEnumerable<Fighter>? fighters, Fighter? primaryTarget)
    {
        _fighters.AddRange(fighters ?? []);
        SetPrimaryTarget(primaryTarget);
    }

    /// <summary>One fighter alone, or nobody.</summary>
    public TargetSelectorFighterCollection(Fighter? primaryTarget) : this(primaryTarget is null ? null : [primaryTarget], primaryTarget) { }

    public Fighter? PrimaryTarget { get; private set; }
    public IReadOnlyList<Fighter> SecondaryTargets => _fighters.FindAll(fighter => fighter != PrimaryTarget);
    public int Count => _fighters.Count;
    public Fighter this[int index] => _fighters[index];

    public void Add(Fighter fighter) => _fighters.Add(fighter);

    /// <summary>Nobody adds nobody.</summary>
    public void AddAsPrimary(Fighter? fighter)
    {
        if (fighter is null)
            return;
        _fighters.Add(fighter);
        PrimaryTarget = fighter;
    }

    /// <summary>Everybody of a team who is still standing, by lane.</summary>
    public void AddLiving(IReadOnlyList<Fighter?> team)
    {
        for (var lane = 0; lane < team.Count; lane++)
            if (team[lane] is { Health: not 0 } fighter)
                _fighters.Add(fighter);
    }

    public void AddRange(TargetSelectorFighterCollection fighters) => _fighters.AddRange(fighters._fighters);

    public bool Contains(Fighter? fighter) => fighter is not null && _fighters.Contains(fighter);

    /// <summary>Of nobody, nobody is the primary target; else it must be one of them.</summary>
    public void SetPrimaryTarget(Fighter? fighter)
    {
        PrimaryTarget = _fighters.Count == 0 ? null : fighter;
        if (PrimaryTarget is null)
            return;
        var index = _fighters.IndexOf(PrimaryTarget);
        if (index < 0)
            throw new ArgumentException("Expected the non null primary target to be in the list of targets.");
        if (_fighters.IndexOf(PrimaryTarget, index + 1) >= 0)
            throw new NotSupportedException("The non null primary target should exist in the collection only once.");
    }

    /// <summary>The team that all of them belong to, and between which lanes they stand.</summary>
    public BattleTeam FindMinMaxLanes(out int minLane, out int maxLane)
    {
        (minLane, maxLane) = (int.MaxValue, int.MinValue);
        var team = _fighters.Count > 0 ? _fighters[0].Team : BattleTeam.Invalid;
        foreach (var fighter in _fighters)
        {
            if (fighter.Team != team)
                throw new NotSupportedException(
                    $"{nameof(SkillTargetSelectorMutator)} expected fighters of the same team but received fighters from mixed teams.");
            minLane = Math.Min(minLane, fighter.Lane);
            maxLane = Math.Max(maxLane, fighter.Lane);
        }
        return team;
    }

    public void Clear()
    {
        _fighters.Clear();
        PrimaryTarget = null;
    }

    public List<Fighter>.Enumerator GetEnumerator() => _fighters.GetEnumerator();
    IEnumerator<Fighter> IEnumerable<Fighter>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

namespace Vessick.BattleSystem.Simulation;

/// <summary>Lists that the skills of one battle use again and again, so that a turn allocates nothing but its record.</summary>
public sealed class SkillWorkspace
{
    private readonly List<TargetSelectorFighterCollection> _targets = [];
    private readonly List<List<StatusEffectResult>> _results = [];
    private int _targetsInUse;

    /// <summary>An empty list that is the caller's until the skill has acted.</summary>
    public TargetSelectorFighterCollection TakeTargets()
    {
        if (_targetsInUse == _targets.Count)
            _targets.Add(new TargetSelectorFighterCollection());
        var targets = _targets[_targetsInUse++];
        targets.Clear();
        return targets;
    }

    /// <summary>What a skill does to its target at that place.</summary>
    public List<StatusEffectResult> ResultsOf(int target)
    {
        while (_results.Count <= target)
            _results.Add([]);
        return _results[target];
    }

    /// <summary>Takes everything back when a skill has acted, or did not.</summary>
    public void Reset()
    {
        _targetsInUse = 0;
        foreach (var results in _results)
            results.Clear();
    }
}

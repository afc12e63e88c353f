/*
 * Holds a goal's progress, target and claimed flag, and calls Save after each change made through
 * its setters. A target above 0 also marks the goal as in play, since Goal.isActive reads nothing
 * else. The numbers normally change through state actions that call these methods, after which the
 * goal reads canClaim to decide whether to stop listening.
 */
namespace Plovent.Implementation;

/// <summary>How far the player has come with a goal.</summary>
[Record]
public class GoalSavedData : BaseSavedData, IGoalSavedData
{
    [Stored] private double _progression;
    [Stored] private double _targetProgression;
    [Stored] private bool _claimed;

    public GoalSavedData() { }

    public GoalSavedData(string savedId) : base(savedId) { }

    public double progression => _progression;

    /// <summary>Set when the goal first comes into play; 0 until then.</summary>
    public double targetProgression => _targetProgression;

    public bool claimed => _claimed;
    /// <summary>
    /// Progress may run past the target: 7 of 5 can be claimed, until Claim sets the flag.
    /// </summary>
    public bool canClaim => _targetProgression > 0 && _progression >= _targetProgression && !_claimed;
    /// <summary>
    /// A target of 0 gives 1, which avoids dividing by zero, yet canClaim stays false then.
    /// </summary>
    public double normalizedProgress => _targetProgression == 0 ? 1 : Math.Clamp(_progression / _targetProgression, 0, 1);

    public void Progress(double value) => SetProgression(_progression + value);

    public void SetProgression(double value)
    {
        if (value <= 0)
            PloventLog.LogWarning($"Attempting to set goal progression with value less than 0, was {value}.");
        _progression = value;
        Save();
    }

    public void SetTargetProgression(double targetProgression)
    {
        if (targetProgression <= 0)
            PloventLog.LogWarning($"Attempting to set goal target progression with value less than 0, was {targetProgression}.");
        _targetProgression = targetProgression;
        Save();
    }

    public void Claim()
    {
        _claimed = true;
        Save();
    }

    /// <summary>Forgets the goal for good, when its stage is left.</summary>
    public void Ascend()
    {
        Reset();
        Delete();
    }

    public override void Reset()
    {
        _progression = 0;
        _targetProgression = 0;
        _claimed = false;
        base.Reset();
    }
}

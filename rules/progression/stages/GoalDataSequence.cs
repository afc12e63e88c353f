namespace Plovent.Framework;

/// <summary>Goals that follow one another in a stage.</summary>
[Record]
public class GoalDataSequence
{
    [Stored, GuidReference(typeof(IGoalData))] private string[] _goalIds = [];

    public string[] goalIds => _goalIds;
}

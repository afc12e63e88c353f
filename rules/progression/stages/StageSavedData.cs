namespace Plovent.Implementation;

/// <summary>How far the player has come on a stage.</summary>
[Record]
public class StageSavedData : BaseSavedData, IStageSavedData
{
    [Stored] private bool _hasStarted;
    [Stored] private bool _hasCompleted;
    [Stored] private int[] _activeGoalIndices = [];

    public StageSavedData() { }

    public StageSavedData(string savedId, int numberOfSlots) : base(savedId) => _activeGoalIndices = new int[numberOfSlots];

    public bool hasStarted => _hasStarted;

    /// <summary>The ascension is paid out; only the move to the next stage is left.</summary>
    public bool hasCompleted => _hasCompleted;

    public int[] activeGoalIndices => _activeGoalIndices;

    public void BeginStage()
    {
        _hasStarted = true;
        Save();
    }

    public void EndStage()
    {
        _hasCompleted = true;
        Save();
    }

    public void ClaimGoal(int slot)
    {
        _activeGoalIndices[slot]++;
        Save();
    }

    public int GetNumberOfCompletedGoals() => _activeGoalIndices.Sum();

    /// <summary>Forgets the stage for good, when it is left.</summary>
    public void Ascend()
    {
        Restart();
        Delete();
    }

    /// <summary>The number of slots is the data's, whatever it was when the record was stored.</summary>
    public override bool Deserialize(out ISavedData savedData)
    {
        var numberOfSlots = _activeGoalIndices.Length;
        var found = base.Deserialize(out savedData);
        Array.Resize(ref _activeGoalIndices, numberOfSlots);
        return found;
    }

    public override void Reset()
    {
        Restart();
        base.Reset();
    }

    private void Restart()
    {
        _hasStarted = false;
        Array.Clear(_activeGoalIndices);
    }
}

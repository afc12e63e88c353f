/*
 * Holds the saved progress of collectors and rooms. Methods that record progress change a field
 * and then call Save, so callers need not save themselves. The class for rooms adds units,
 * automation and unit targets to the purchase flag and cycle start of its base; its Reset clears
 * its own fields first and then lets the base clear the rest.
 */
namespace Plovent.Implementation;

/// <summary>Whether a collector is bought, and when its running cycle began.</summary>
[Record]
public class BaseCollectorEntitySavedData : BaseSavedData, IBaseCollectorEntitySavedData
{
    [Stored] private bool _isPurchased;
    [Stored, WaitStart] private long _timeStarted;

    public BaseCollectorEntitySavedData()
    {
    }

    public BaseCollectorEntitySavedData(string savedId) : base(savedId)
    {
    }

    public bool isPurchased => _isPurchased;
    public long timeStarted => _timeStarted;

    public virtual void Buy()
    {
        _isPurchased = true;
        Save();
    }

    /// <summary>
    /// Takes the timestamp as given. For an automated room it can lie before the present, so that
    /// the part of a cycle already passed is kept.
    /// </summary>
    public virtual void BeginProduction(long timestamp)
    {
        _timeStarted = timestamp;
        Save();
    }

    public override void Reset()
    {
        _isPurchased = false;
        _timeStarted = 0;
        base.Reset();
    }
}

/// <summary>What the player has made of a room.</summary>
[Record]
public class GeneratorEntitySavedData : BaseCollectorEntitySavedData, IGeneratorEntitySavedData
{
    [Stored] private int _generatorUnit;
    [Stored] private bool _isAutomated;
    /// <summary>
    /// Counts the unit targets reached and so is also the index of the next one: at 2, targets 0
    /// and 1 are done and target 2 is next.
    /// </summary>
    [Stored] private int _generatorUnitTargetHit;

    public GeneratorEntitySavedData()
    {
    }

    public GeneratorEntitySavedData(string savedId) : base(savedId)
    {
    }

    public int generatorUnit => _generatorUnit;
    public bool isAutomated => _isAutomated;
    public int generatorUnitTargetHit => _generatorUnitTargetHit;

    public virtual void IncrementGeneratorUnit(int value)
    {
        // Adds what it is given; GeneratorEntity.IncrementGeneratorUnit turns away values below 1
        // before its action is sent.
        _generatorUnit += value;
        Save();
    }

    public virtual void SetGeneratorUnitTargetHit(int index)
    {
        _generatorUnitTargetHit = index;
        Save();
    }

    public virtual void Automate()
    {
        _isAutomated = true;
        Save();
    }

    public override void Reset()
    {
        _generatorUnit = 0;
        _isAutomated = false;
        _generatorUnitTargetHit = 0;
        base.Reset();
    }

    public virtual void Ascend()
    {
        // Clears the fields before deleting, so the object still in memory holds no old progress
        // either.
        Reset();
        Delete();
    }
}

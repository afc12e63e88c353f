/*
 * Pairs the fixed definition of a milestone with its changing saved state. MilestoneData creates
 * both the Milestone entity and its MilestoneSavedData, and the entity later resolves the
 * definition by the id it was given. The milestone actions change the saved state, whose setters
 * save at once.
 */
namespace Plovent.Implementation;

/// <summary>How much of which currency a milestone asks to be gained.</summary>
[Record]
public class MilestoneData : IMilestoneData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";
    [Stored] private double _targetAmount;

    public MilestoneData() { }

    public MilestoneData(string id, string currencyId, double targetAmount)
    {
        _id = id;
        _currencyId = currencyId;
        _targetAmount = targetAmount;
    }

    public string id => _id;
    public string currencyId => _currencyId;
    public double targetAmount => _targetAmount;
    public bool isContentSpecific => true;

    public IEntity CreateEntity(string instanceId) => new Milestone(instanceId, _id);
    public ISavedData CreateSavedData(string savedId) => new MilestoneSavedData(savedId);

    public IEnumerable<string> FindFaults()
    {
        // A target of 0 would break the progress ratio in Milestone: 0 / 0 is NaN, which is not >=
        // 1. Invariant formatting keeps the decimal point the same in every culture.
        if (_targetAmount <= 0)
            yield return FormattableString.Invariant($"{nameof(targetAmount)}: {_targetAmount} is <= 0");
    }
}

[Record]
public class MilestoneDataAsset : RecordAsset<MilestoneData>;

/// <summary>What a milestone has counted, which may be more than it asks for.</summary>
[Record]
public class MilestoneSavedData : BaseSavedData, IMilestoneSavedData
{
    [Stored] private bool _isActive;
    [Stored] private double _progress;

    public MilestoneSavedData() { }

    public MilestoneSavedData(string savedId) : base(savedId) { }

    public bool isActive => _isActive;
    public double progression => _progress;

    public void Progress(double amount) => SetProgression(_progress + amount);

    public void SetProgression(double value)
    {
        // Not capped at the target, because the excess is handed to the next milestone.
        _progress = value;
        Save();
    }

    public void Activate()
    {
        _isActive = true;
        Save();
    }

    public void Deactivate()
    {
        _isActive = false;
        Save();
    }

    public override void Reset()
    {
        // The fields are cleared first, so that base.Reset runs on the emptied state.
        _isActive = false;
        _progress = 0;
        base.Reset();
    }
}

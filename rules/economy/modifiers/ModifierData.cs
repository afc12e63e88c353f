/*
 * Holds the stored amounts of a modifier and the groups that say how such amounts join a running
 * value. GetAmount picks the amount for a level, and Apply adds an amount to the value or
 * multiplies the value by it. FindFaults reports contents that GetAmount or the formula parser
 * could not work with.
 */
namespace Plovent.Implementation;

/// <summary>One thing that a modifier changes, with an amount for each of its levels.</summary>
[Record]
public class ModifierData : IModifierData, ICheckedData
{
    [Stored] private bool _affectAll;
    [Stored, GuidReference(typeof(IModifiableData))] private string _modifiableId = "";
    [Stored, GuidReference(typeof(IModifierGroupData))] private string _modifierGroupId = "";
    [Stored] private double[] _amounts = [];

    public ModifierData()
    {
    }

    public ModifierData(bool affectAll, string modifiableId, string modifierGroupId, params double[] amounts)
    {
        _affectAll = affectAll;
        _modifiableId = modifiableId;
        _modifierGroupId = modifierGroupId;
        _amounts = amounts;
    }

    /// <summary>It applies to every modifiable that the formula of its group targets.</summary>
    public bool affectAll => _affectAll;

    public string modifiableId => _modifiableId;
    public string modifierGroupId => _modifierGroupId;
    public double[] amounts => _amounts;

    /// <summary>
    /// With amounts 2, 4, 8 an index of 5 becomes 2 and gives 8. A negative index throws, and so
    /// does an empty array, whose index becomes -1; FindFaults reports the latter.
    /// </summary>
    public double GetAmount(int index) => _amounts[Math.Min(index, _amounts.Length - 1)];

    public IEnumerable<string> FindFaults() => _amounts.Length > 0 ? [] : [$"the modifier of {_modifierGroupId} has no amounts"];
}

/// <summary>A word of the formulas and how its amounts are combined.</summary>
[Record]
public class ModifierGroupData : IModifierGroupData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored] private ModifierGroupOperation _operation;

    public ModifierGroupData()
    {
    }

    public ModifierGroupData(string id, ModifierGroupOperation operation)
    {
        _id = id;
        _operation = operation;
    }

    public string id => _id;
    public ModifierGroupOperation operation => _operation;

    /// <summary>
    /// The parser tests for numbers and the base amount before it looks up groups, so a group with
    /// such an id would not be reached.
    /// </summary>
    public IEnumerable<string> FindFaults() =>
        ModifierFormulaParser.IsReserved(_id) ? ["formulas would read this id as a number or as their base amount"] : [];

    public void Apply(double modifierAmount, ref double value)
    {
        switch (_operation)
        {
            case ModifierGroupOperation.ADD:
                value += modifierAmount;
                break;
            case ModifierGroupOperation.MULTIPLY:
                value *= modifierAmount;
                break;
            // An operation outside the enum is logged and leaves the value as it was, so the
            // amount has no effect.
            default:
                PloventLog.LogException(new DataNotFoundException(
                    $"Invalid symbol <b>{_operation}</b> found for the ModifierGroupData <b>{_id}</b>."));
                break;
        }
    }
}

[Record]
public class ModifierGroupDataAsset : RecordAsset<ModifierGroupData>;

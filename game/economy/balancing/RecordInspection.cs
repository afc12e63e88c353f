using System.Collections;
using System.Reflection;

namespace Plovent.Implementation;

/// <summary>Looks through the designers' records for values that make no sense and ids that nothing has.</summary>
/// <param name="findMissing">Tells what else a text or an asset reference names that is not there.</param>
public sealed class RecordInspection(DataLibrary library, IEnumerable<object> records, Func<object, FieldInfo, string?>? findMissing = null)
{
    private readonly HashSet<object> _records = new(records, ReferenceEqualityComparer.Instance);

    /// <summary>One sentence for each fault, which begins with the record's id.</summary>
    public IEnumerable<string> FindFaults(object record)
    {
        var name = (record as IGuidReferenceableAsset<IStaticData>)?.data.id ?? (record as DataAsset)?.Name;
        return InFields(record).Select(fault => $"\"{name}\": {fault}");
    }

    private IEnumerable<string> InFields(object owner)
    {
        foreach (var fault in (owner as ICheckedData)?.FindFaults() ?? [])
            yield return fault;
        if (owner is IModifierFormulaData formula)
            foreach (var group in ModifierFormulaParser.GetGroupIds(formula.formula).Where(id => !Exists(id, new(typeof(IModifierGroupData)))))
                yield return $"there is no {nameof(IModifierGroupData)} \"{group}\"";
        for (var type = owner.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.IsDefined(typeof(StoredAttribute)))
                    foreach (var fault in InValue(field.GetValue(owner), field))
                        yield return fault;
    }

    private IEnumerable<string> InValue(object? value, FieldInfo field) => value switch
    {
        null or "" => [],
        string id when field.GetCustomAttribute<GuidReferenceAttribute>() is { } reference && !Exists(id, reference) =>
            [$"there is no {string.Join(" or ", reference.types.Select(type => type.Name))} \"{id}\""],
        string or AssetReference => findMissing?.Invoke(value, field) is { } missing ? ["there is no " + missing] : [],

        // Other records are checked where they stand; a step of a flow stands inside it.
        DataAsset when _records.Contains(value) => [],
        IDictionary table => InValue(table.Values, field),
        IEnumerable list => list.Cast<object?>().SelectMany(item => InValue(item, field)),
        _ => InFields(value),
    };

    private bool Exists(string id, GuidReferenceAttribute reference)
    {
        var record = library.Find<object>(id);
        var data = (record as IGuidReferenceableAsset<IStaticData>)?.data ?? record;
        return reference.types.Any(type => type.IsInstanceOfType(data)) && !reference.excludes.Any(type => type.IsInstanceOfType(data));
    }
}

using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Plovent.Implementation;

/// <summary>Looks through the designers' records for values that make no sense and ids that nothing has.</summary>
/// <param name="findMissing">Tells what else a text or an asset reference names that is not there.</param>
public sealed class RecordInspection(DataLibrary library, IEnumerable<object> records, Func<object, FieldInfo, string?>? findMissing = null)
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> _storedFields = new();

    private readonly HashSet<object> _records = new(records, ReferenceEqualityComparer.Instance);

    public static string? NameOf(object record) => (record as IGuidReferenceableAsset<IStaticData>)?.data.id ?? (record as IStaticData)?.id ?? (record as DataAsset)?.Name;

    /// <summary>The ids of a kind that a part names itself.</summary>
    public static IEnumerable<string> IdsIn(object part, Type kind) => StoredFields(part)
        .Where(field => field.GetCustomAttribute<GuidReferenceAttribute>()?.types.Contains(kind) == true)
        .SelectMany(field => field.GetValue(part) is string id ? [id] : field.GetValue(part) as string[] ?? [])
        .Where(id => id.Length > 0);

    public static FieldInfo[] StoredFields(object part) => _storedFields.GetOrAdd(part.GetType(), static type => [.. FieldsOf(type)]);

    /// <summary>One sentence for each fault, which begins with the record's id.</summary>
    public IEnumerable<string> FindFaults(object record) => PartsOf(record).SelectMany(InPart).Select(fault => $"\"{NameOf(record)}\": {fault}");

    /// <summary>The record itself and whatever stands inside it, but no other record.</summary>
    public IEnumerable<object> PartsOf(object record) => StoredFields(record)
        .SelectMany(field => ValuesIn(field.GetValue(record)))
        .Where(value => value is not (string or AssetReference))
        .SelectMany(PartsOf)
        .Prepend(record);

    private static IEnumerable<FieldInfo> FieldsOf(Type? type) => type is null ? [] : type
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        .Where(field => field.IsDefined(typeof(StoredAttribute)))
        .Concat(FieldsOf(type.BaseType));

    private IEnumerable<string> InPart(object part)
    {
        foreach (var fault in (part as ICheckedData)?.FindFaults() ?? [])
            yield return fault;
        if (part is IModifierFormulaData { formula: var formula })
        {
            foreach (var group in ModifierFormulaParser.GetGroupIds(formula).Where(id => !Exists(id, new(typeof(IModifierGroupData)))))
                yield return $"there is no {nameof(IModifierGroupData)} \"{group}\"";
            if (ModifierFormulaParser.FindFault(formula) is { } fault)
                yield return $"{fault}: {formula}";
        }
        foreach (var field in StoredFields(part))
            foreach (var value in ValuesIn(field.GetValue(part)))
                if (FindMissing(value, field) is { } missing)
                    yield return "there is no " + missing;
    }

    /// <summary>Other records are checked where they stand; a step of a flow stands inside it.</summary>
    private IEnumerable<object> ValuesIn(object? value) => value switch
    {
        null or "" => [],
        string or AssetReference => [value],
        DataAsset when _records.Contains(value) => [],
        IDictionary table => ValuesIn(table.Values),
        IEnumerable list => list.Cast<object?>().SelectMany(ValuesIn),
        _ => [value],
    };

    private string? FindMissing(object value, FieldInfo field) => value switch
    {
        string id when field.GetCustomAttribute<GuidReferenceAttribute>() is { } reference && !Exists(id, reference) =>
            $"{string.Join(" or ", reference.types.Select(type => type.Name))} \"{id}\"",
        string or AssetReference => findMissing?.Invoke(value, field),
        _ => null,
    };

    private bool Exists(string id, GuidReferenceAttribute reference)
    {
        var record = library.Find<object>(id);
        var data = (record as IGuidReferenceableAsset<IStaticData>)?.data ?? record;
        return reference.types.Any(type => type.IsInstanceOfType(data)) && !reference.excludes.Any(type => type.IsInstanceOfType(data));
    }
}

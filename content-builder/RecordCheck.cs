using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine;
using Harrowdell.UIFlow;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Presentation;

namespace ContentBuilder;

/// <summary>Reads the designers' records as the game will, and refuses values that make no sense and ids that nothing has.</summary>
internal sealed class RecordCheck
{
    private readonly List<ContentFile> _files;
    private readonly HashSet<string> _pictures;
    private readonly HashSet<string> _sounds;
    private readonly HashSet<object> _records = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<string> _soundGroups = [];
    private readonly HashSet<string> _hudStates = [];
    private readonly DataLibrary _library;
    private readonly List<ContentProblem> _problems = [];

    private RecordCheck(List<ContentFile> files)
    {
        _files = [.. files.Where(file => file.IsRecords)];
        _pictures = [.. files.Where(file => file.IsPicture).Select(file => file.NameWithoutExtension)];
        _sounds = [.. files.Where(file => file.Name.EndsWith(".ogg", StringComparison.Ordinal)).Select(file => file.NameWithoutExtension)];
        // The classes of records are found in what is loaded: that has to be the game, too.
        RuntimeHelpers.RunModuleConstructor(typeof(IStaticData).Module.ModuleHandle);
        _library = new DataLibrary(FindAsset);
    }

    public static void Run(List<ContentFile> files)
    {
        var check = new RecordCheck(files);
        var records = check.Run();
        if (check._problems.Count == 0)
            check._problems.AddRange(RoomCheck.Run(records, files));
        if (check._problems.Count > 0)
            throw new ContentException(check._problems);
    }

    private IEnumerable<(object Record, ContentFile File)> Run()
    {
        var records = Read();
        _records.UnionWith(records);
        _soundGroups.UnionWith(records.OfType<AudioGroupListSO>().SelectMany(list => list.audioGroups.Keys));
        _hudStates.UnionWith(records.OfType<HudStateData>().Select(state => state.HudStateId));
        var files = new List<ContentFile>();
        foreach (var file in _files)
        {
            using var json = JsonDocument.Parse(file.Bytes, new JsonDocumentOptions { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
            files.AddRange(Enumerable.Repeat(file, json.RootElement.GetArrayLength()));
        }
        // Whether every flow has a trigger shows only when they are together, as in the game.
        for (var i = 0; i < records.Count; i++)
            if (records[i] is FlowDatabaseAsset flows)
                flows.Gather([.. records.Where((_, other) => $"{files[other].Folder}/".StartsWith($"{files[i].Folder}/", StringComparison.Ordinal))]);
        for (var i = 0; i < records.Count; i++)
            Check(records[i], files[i]);
        return records.Zip(files);
    }

    private List<object> Read()
    {
        try
        {
            return _library.Read([.. _files.Select(file => new RecordFile(file.Path, file.Bytes))]);
        }
        catch (RecordException refusal)
        {
            var file = _files.Find(file => refusal.Message.StartsWith(file.Path + ": ", StringComparison.Ordinal))!;
            throw new ContentException(file.Path, refusal.Message[(file.Path.Length + 2)..]);
        }
    }

    private void Check(object record, ContentFile file)
    {
        var data = (record as IGuidReferenceableAsset<IStaticData>)?.data;
        var name = data?.id ?? (record as DataAsset)?.Name;
        CheckFields(record);

        void CheckFields(object owner)
        {
            foreach (var fault in (owner as ICheckedData)?.FindFaults() ?? [])
                Refuse(fault);
            if (owner is IModifierFormulaData formula)
                foreach (var group in ModifierFormulaParser.GetGroupIds(formula.formula).Where(id => !Exists(id, new(typeof(IModifierGroupData)))))
                    Refuse($"there is no {nameof(IModifierGroupData)} \"{group}\"");
            for (var type = owner.GetType(); type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (field.IsDefined(typeof(StoredAttribute)))
                        CheckValue(field.GetValue(owner), field);
        }

        void CheckValue(object? value, FieldInfo field)
        {
            switch (value)
            {
                case string { Length: > 0 } id when MissingKind(id, field) is { } kind:
                    Refuse($"there is no {kind} \"{id}\"");
                    break;
                case AssetReference { HasId: true } asset when FindAsset(asset.Id!) is null:
                    Refuse($"there is no asset \"{asset.Id}\"");
                    break;
                case null or string or AssetReference:
                    break;
                // Other records are checked where they stand; a step of a flow stands inside it.
                case DataAsset when _records.Contains(value):
                    break;
                case IDictionary table:
                    CheckValue(table.Values, field);
                    break;
                case IEnumerable list:
                    foreach (var item in list)
                        CheckValue(item, field);
                    break;
                default:
                    CheckFields(value);
                    break;
            }
        }

        void Refuse(string message) => _problems.Add(new ContentProblem(file.Path, $"\"{name}\": {message}"));
    }

    /// <summary>What an id should name and does not; none when all is well, or when the text names nothing.</summary>
    private string? MissingKind(string id, FieldInfo field)
    {
        if (field.GetCustomAttribute<GuidReferenceAttribute>() is { } reference && !Exists(id, reference))
            return string.Join(" or ", reference.types.Select(type => type.Name));
        if (field.IsDefined(typeof(AudioGroupAttribute)) && !_soundGroups.Contains(id))
            return "sound";
        if (field.IsDefined(typeof(HudStateIdAttribute)) && !_hudStates.Contains(id))
            return "HUD state";
        return field.IsDefined(typeof(ButtonIdAttribute)) && !ButtonIds.IsPossible(id, name => _library.Find<object>(name) is not null) ? "button" : null;
    }

    private bool Exists(string id, GuidReferenceAttribute reference)
    {
        var record = _library.Find<object>(id);
        var data = (record as IGuidReferenceableAsset<IStaticData>)?.data ?? record;
        return reference.types.Any(type => type.IsInstanceOfType(data)) && !reference.excludes.Any(type => type.IsInstanceOfType(data));
    }

    /// <summary>Something of the right class for every asset that will be there: what it looks like does not matter yet.</summary>
    private object? FindAsset(string id)
    {
        var colon = id.IndexOf(':');
        var name = id[(colon + 1)..];
        return (colon < 0 ? "" : id[..colon]) switch
        {
            "picture" => _pictures.Contains(name) ? RuntimeHelpers.GetUninitializedObject(typeof(Sprite)) : null,
            "sound" => _sounds.Contains("sounds/" + name) ? RuntimeHelpers.GetUninitializedObject(typeof(AudioClip)) : null,
            "template" => TemplateBuilders.Find(name) is not null ? RuntimeHelpers.GetUninitializedObject(typeof(Template)) : null,
            "data" => _library.Find<object>(name) ?? _library.Find<object>(name[(name.LastIndexOf('/') + 1)..]),
            "" => null,
            _ => id,
        };
    }
}

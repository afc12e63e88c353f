/*
 * Reads all record files into a DataLibrary, looks for faults in single records and then runs the
 * checks that compare records with each other. The constructor gathers the names of pictures and
 * sounds, since the library asks FindAsset for assets while it reads. The instance Run fills the
 * sound groups and HUD states before the inspection calls FindMissing, which relies on both.
 * Faults collect in _problems and leave as one ContentException, but a file that cannot be read
 * ends the work at once.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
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
    private readonly HashSet<string> _soundGroups = [];
    private readonly HashSet<string> _hudStates = [];
    private readonly DataLibrary _library;
    private readonly List<ContentProblem> _problems = [];

    private RecordCheck(List<ContentFile> files)
    {
        _files = [.. files.Where(file => file.IsRecords)];
        // Names are kept without extension, as records refer to them that way. Both sets must be
        // filled before the library exists, because FindAsset answers from them.
        _pictures = [.. files.Where(file => file.IsPicture).Select(file => file.NameWithoutExtension)];
        _sounds = [.. files.Where(file => file.Name.EndsWith(".ogg", StringComparison.Ordinal)).Select(file => file.NameWithoutExtension)];
        // The classes of records are found in what is loaded: that has to be the game, too.
        RuntimeHelpers.RunModuleConstructor(typeof(IStaticData).Module.ModuleHandle);
        _library = new DataLibrary(FindAsset);
    }

    public static void Run(List<ContentFile> files)
    {
        var check = new RecordCheck(files);
        var records = check.Run(out var inspection);
        // The later checks look up records by id and may throw where one is missing, so they run
        // only on records that passed the inspection. Designers therefore see these problems only
        // after the first kind is gone.
        if (check._problems.Count == 0)
        {
            var content = new CheckedContent(records, files, inspection);
            RoomCheck.Run(content);
            EpisodeCheck.Run(content);
            BoostCheck.Run(content);
            StoryCheck.Run(content, files);
            DownloadCheck.Run(content, files);
            TextCheck.Run(content);
            // FighterCheck returns its problems, while the other checks leave theirs in
            // content.Problems; this has to come after them all.
            check._problems.AddRange([.. content.Problems, .. FighterCheck.Run(records), .. FighterCheck.FindUnknownRivals(records, files)]);
        }
        if (check._problems.Count > 0)
            throw new ContentException(check._problems);
    }

    private IEnumerable<(object Record, ContentFile File)> Run(out RecordInspection inspection)
    {
        // Groups and states are records themselves, so they are known only after reading and have
        // to be collected before FindFaults.
        var records = Read();
        _soundGroups.UnionWith(records.OfType<AudioGroupListSO>().SelectMany(list => list.audioGroups.Keys));
        _hudStates.UnionWith(records.OfType<HudStateData>().Select(state => state.HudStateId));
        // Gives the file of each record by position: files with 2 and 1 records become A, A, B.
        // This holds only while Read returns the records in the order of _files. The slash added
        // to the folders below lets "ui" take in "ui/shop" but not "ui2".
        var files = _files.SelectMany(file => Enumerable.Repeat(file, new RecordFile(file.Path, file.Bytes).CountRecords())).ToList();
        // Whether every flow has a trigger shows only when they are together, as in the game.
        for (var i = 0; i < records.Count; i++)
            if (records[i] is FlowDatabaseAsset flows)
                flows.Gather([.. records.Where((_, other) => $"{files[other].Folder}/".StartsWith($"{files[i].Folder}/", StringComparison.Ordinal))]);
        inspection = new RecordInspection(_library, records, FindMissing);
        foreach (var (record, file) in records.Zip(files))
            _problems.AddRange(inspection.FindFaults(record).Select(fault => new ContentProblem(file.Path, fault)));
        // Zip pairs anew whenever the result is enumerated; both lists are complete by now, so
        // each pass gives the same pairs.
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
            // The library reports the file only inside its message. For the path "a.json", the
            // text "a.json: bad value" is cut after 6 + 2 characters and leaves "bad value", as
            // the exception takes the path separately.
            var file = _files.Find(file => refusal.Message.StartsWith(file.Path + ": ", StringComparison.Ordinal))!;
            throw new ContentException(file.Path, refusal.Message[(file.Path.Length + 2)..]);
        }
    }

    /// <summary>
    /// The inspection calls this for a value and the field that holds it. A string is judged by the
    /// attributes of its field, an asset reference by whether FindAsset has something for it; other
    /// values pass.
    /// </summary>
    private string? FindMissing(object value, FieldInfo field) => value switch
    {
        string id => FindMissing(id, field),
        AssetReference { HasId: true } asset when FindAsset(asset.Id!) is null => $"asset \"{asset.Id}\"",
        _ => null,
    };

    /// <summary>What an id should name and does not; none when all is well, or when the text names nothing.</summary>
    private string? FindMissing(string id, FieldInfo field)
    {
        if (field.IsDefined(typeof(AudioGroupAttribute)) && !_soundGroups.Contains(id))
            return $"sound \"{id}\"";
        if (field.IsDefined(typeof(HudStateIdAttribute)) && !_hudStates.Contains(id))
            return $"HUD state \"{id}\"";
        // A button id may depend on a record, so ButtonIds gets a way to ask the library for a
        // name. Text in a field without any of the three attributes ends here with null.
        return field.IsDefined(typeof(ButtonIdAttribute)) && !ButtonIds.IsPossible(id, name => _library.Find<object>(name) is not null)
            ? $"button \"{id}\" in {nameof(ButtonIds)}.cs" : null;
    }

    /// <summary>Something of the right class for every asset that will be there: what it looks like does not matter yet.</summary>
    private object? FindAsset(string id)
    {
        // "sound:door" splits into "sound" and "door" and is looked up as "sounds/door". Without a
        // colon the kind is empty and nothing is found.
        var colon = id.IndexOf(':');
        var name = id[(colon + 1)..];
        // Null means missing. The objects are made without running a constructor, so only their
        // class may be relied on. A "data" name is tried whole and then by what follows its last
        // slash. An unknown kind returns the id itself and so counts as present.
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

namespace Plovent.Tools;

/// <summary>The sample's records as they lie in their folder. They are not built, but read and checked at every start.</summary>
public sealed class SampleContent
{
    /// <summary>Holds the conditions and actions that all stages share, and a folder for each stage.</summary>
    private const string StoryFolderName = "story";

    private readonly DataLibrary _library = new(FindAsset);
    private readonly List<(object Record, string File)> _records;

    /// <summary>Throws a <see cref="DataException"/> that names file and id of all that is wrong.</summary>
    public SampleContent(string folder)
    {
        Folder = folder;
        _records = Read();
        foreach (var (record, file) in _records)
        {
            if (record is not SimpleEntitiesDatabase database)
                continue;
            database.Gather(RecordsIn(Path.GetDirectoryName(file)!));
            Databases.Add(database);
        }

        Shared.Gather(RecordsIn(StoryFolderName));
        foreach (var stage in _records.Where(entry => entry.Record is PlotPointSequenceCollectionDataAsset).Select(entry => Path.GetDirectoryName(entry.File)!))
        {
            var database = new SimplePlotPointDatabase();
            database.Gather([.. RecordsIn(stage).Union(RecordsIn(StoryFolderName))]);
            Stories.Add(database);
        }

        if (string.Join('\n', FindFaults()) is { Length: > 0 } faults)
            throw new DataException(faults);
    }

    public string Folder { get; }

    /// <summary>One for each content, and one without a content for what they share.</summary>
    public List<SimpleEntitiesDatabase> Databases { get; } = [];

    /// <summary>One for each stage that has a folder of cutscenes.</summary>
    public List<SimplePlotPointDatabase> Stories { get; } = [];

    /// <summary>The conditions and actions that every stage may use.</summary>
    public SimplePlotPointDatabase Shared { get; } = new();

    /// <summary>What the records are named by; no two may share a name.</summary>
    public IEnumerable<string> Ids => _records.Select(entry => entry.Record).OfType<DataAsset>().Select(asset => asset.Name);

    /// <summary>The file that a record was read from, as seen from the content's folder.</summary>
    public string FileOf(object record) => _records.Find(entry => entry.Record == record).File;

    /// <summary>The files in which any of these records lie.</summary>
    public IEnumerable<string> FilesOf(string[] ids) => _records.Where(entry => entry.Record is DataAsset asset && ids.Contains(asset.Name)).Select(entry => entry.File).Distinct();

    /// <summary>The folder among the program's sources, which lie somewhere above the program.</summary>
    public static string FindFolder()
    {
        for (var above = new DirectoryInfo(AppContext.BaseDirectory); above is not null; above = above.Parent)
            if (Path.Combine(above.FullName, "tools", "content") is var folder && Directory.Exists(folder))
                return folder;
        return Path.Combine("tools", "content");
    }

    /// <summary>None when it is broken; then the view tells why.</summary>
    public static SampleContent? TryRead(string folder, CanvasLoadingView view)
    {
        try
        {
            return new SampleContent(folder);
        }
        catch (DataException broken)
        {
            Log.Error(broken.Message);
            view.ShowError("The content cannot be used", broken.Message);
            return null;
        }
    }

    private static object? FindAsset(string id) => id.Split(':', 2) is ["picture", var name] && !Assets.System.HasPicture(name) ? null : Assets.System.Find(id);

    private List<(object, string)> Read()
    {
        try
        {
            var files = Directory.GetFiles(Folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
                .Select(path => new RecordFile(Path.GetRelativePath(Folder, path), File.ReadAllBytes(path))).ToList();
            return [.. _library.Read(files).Zip(files.SelectMany(file => Enumerable.Repeat(file.Name, file.CountRecords())))];
        }
        catch (Exception broken) when (broken is RecordException || FileTroubles.IsRefusal(broken))
        {
            throw new DataException(broken.Message, broken);
        }
    }

    private List<object> RecordsIn(string folder) => [.. _records.Where(entry => Path.GetDirectoryName(entry.File) == folder).Select(entry => entry.Record)];

    private IEnumerable<string> FindFaults()
    {
        var inspection = new RecordInspection(_library, _records.Select(entry => entry.Record));
        foreach (var (record, file) in _records)
            foreach (var fault in inspection.FindFaults(record).Concat(FindStageFaults(record)).Concat(FindActivatorFaults(record)))
                yield return $"{file}: {fault}";
    }

    private IEnumerable<string> FindStageFaults(object record)
    {
        if (record is not StageDataAsset { data: var stage })
            yield break;
        var goals = Data<IGoalData>().Where(goal => stage.goalDataSequences.Any(sequence => sequence.goalIds.Contains(goal.id))).ToList();
        if (stage.numberOfGoalsRequired > goals.Count)
            yield return $"\"{stage.id}\": it asks for {stage.numberOfGoalsRequired} goals and has {goals.Count}";
        var rooms = Data<IGeneratorEntityData>().Where(room => stage.generatorEntityIds.Contains(room.id)).Select(room => room.dataId).ToList();
        foreach (var goal in goals)
            foreach (var room in RecordInspection.IdsIn(goal, typeof(IGeneratorData)).Except(rooms))
                yield return $"\"{stage.id}\": \"{goal.id}\" asks for \"{room}\", which the stage does not have";
    }

    private IEnumerable<T> Data<T>() => _records.Select(entry => (entry.Record as IGuidReferenceableAsset<IStaticData>)?.data).OfType<T>();

    private IEnumerable<string> FindActivatorFaults(object record)
    {
        if (Stories.Find(story => story.sequenceCollection == record) is not { sequenceCollection.data: var collection } stage)
            yield break;
        foreach (var shared in collection.activators.GroupBy(activator => activator.plotPointActivationConditionId).Where(starts => starts.Count() > 1))
            yield return $"\"{collection.id}\": the condition \"{shared.Key}\" may start only one sequence, not all of "
                + string.Join(", ", shared.Select(activator => $"\"{activator.storySequenceId}\""));
        foreach (var activator in collection.activators)
        {
            if (stage.activationConditions.All(condition => condition.id != activator.plotPointActivationConditionId))
                yield return $"\"{collection.id}\": there is no condition \"{activator.plotPointActivationConditionId}\"";
            if (stage.sequences.All(sequence => sequence.id != activator.storySequenceId))
                yield return $"\"{collection.id}\": there is no sequence \"{activator.storySequenceId}\" beside it";
        }

        // What the folder of another stage holds is not there while this stage is played.
        var named = stage.sequences.SelectMany(sequence => sequence.data.frameIds).Concat(stage.frames.SelectMany(frame => frame.data.actionIds));
        foreach (var foreign in named.Intersect(Ids).Except(stage.frames.Select(frame => frame.id)).Except(stage.actions.Select(action => action.id)))
            yield return $"\"{collection.id}\": \"{foreign}\" lies in the folder of another stage";
    }
}

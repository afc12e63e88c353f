using System.Text.RegularExpressions;

namespace Plovent.Tools;

/// <summary>Keeps sequences in the sample's content: each in a file of its own, beside the collection that starts it.</summary>
public partial class PlotPointEditor
{
    public const string Extension = "json";

    [Stored] public ConfirmationPopup _confirmationPopup = null!;

    /// <summary>Tells what went wrong, also of something that the other popup has just asked about.</summary>
    [Stored] public ConfirmationPopup _messagePopup = null!;

    /// <summary>Bears the chooser of a name, and covers the editor while that is up.</summary>
    [Stored] public SceneObject _locationSelectionBlocker = null!;

    /// <summary>The files of the saved sequences and collections, by their ids.</summary>
    private readonly Dictionary<string, string> _paths = [];

    /// <summary>The ids of all saved records, each with the sequence that it belongs to. Some disks do not tell capitals from small letters.</summary>
    private readonly Dictionary<string, string?> _owners = new(StringComparer.OrdinalIgnoreCase);

    private byte[] _savedState = [];

    /// <summary>What was read when the editor opened.</summary>
    public SampleContent content { get; set; } = null!;

    /// <summary>The name of the file of the sequence being edited; empty while it has none.</summary>
    public string sequenceSavePath { get; private set; } = "";

    public SceneObject locationSelectionBlocker => _locationSelectionBlocker;

    public bool hasUnsavedWork => _controller.activeSequence is not null && !DescribeWork().SequenceEqual(_savedState);

    /// <summary>A file that was written by hand need not be named after its sequence.</summary>
    public string FileNameOf(string sequenceId) => Path.GetFileName(_paths[sequenceId]);

    /// <summary>Asks for a sequence's name, and tells the name of its file unless the designer cancels.</summary>
    public virtual void SaveFileLocation(string title, string defaultName, string extension, string message, Action<string> onChosen) =>
        locationSelectionBlocker.Get<LocationChooser>()!.Show(title, defaultName, message, FindNameFault, name => onChosen($"{name}.{extension}"));

    /// <summary>Does something that replaces the sequence being edited; with unsaved work, only when the designer agrees.</summary>
    public void PromptToDropWork(Action replace)
    {
        if (!hasUnsavedWork)
        {
            replace();
            return;
        }

        _confirmationPopup.SetCaptions("Drop them", "Save first", "Cancel");
        _confirmationPopup.Initialize("Unsaved work", "The sequence on the stage has changes that are not saved.",
            replace, () => _contextController.SelectContext(ContextType.SaveSequenceDialog));
    }

    public virtual void PromptToDeleteSequence(string sequenceId, string collectionId)
    {
        _confirmationPopup.SetCaptions("Delete", null, "Cancel");
        _confirmationPopup.Initialize($"Delete {sequenceId}?", "Its file is removed, and the stage no longer plays it.",
            () => DeleteSequence(sequenceId, collectionId), null);
    }

    /// <summary>False when it was not saved; then the designer has been told why, and the work is as it was.</summary>
    public virtual bool SaveSequence(string collectionId, string activationConditionId, string sequenceId, string path)
    {
        var (saved, frames) = CopyAs(sequence, sequenceId);
        if ((FindNameFault(sequenceId) ?? FindIdFault(frames, sequenceId) ?? FindConditionFault(collectionId, activationConditionId, sequenceId)) is { } fault)
            return Tell("Not saved", fault);

        var collection = UpdateSequenceCollection(collectionId, activationConditionId, sequenceId);
        var file = _paths.GetValueOrDefault(sequenceId);
        var folder = Path.GetDirectoryName(_paths[collectionId])!;
        if (file is not null && Path.GetDirectoryName(file) != folder)
            return Tell("Not saved", $"{sequenceId} lies in the folder of another stage. Delete it there first, or choose another name.");
        file ??= Path.Combine(folder, Path.GetFileName(path));
        if (!TryFiles("Not saved", () => SaveAsset((file, [saved, .. frames]), (_paths[collectionId], [collection]))))
            return false;

        dataProvider.AddData<IPlotPointSequenceCollectionData>(collection);
        Forget(sequenceId);
        Remember(saved, frames, file);
        LoadSequence(saved, _controller.currentFrameIndex);
        return true;
    }

    /// <summary>The activator goes first: one that names a missing file would keep the sample game from starting.</summary>
    public virtual void DeleteSequence(string sequenceId, string collectionId)
    {
        if (!TryFiles("Not deleted", () => DeleteSequenceFromCollection(sequenceId, collectionId)) || !TryFiles("Not deleted", () => DeleteAsset(sequenceId)))
            return;
        Forget(sequenceId);
        if (_controller.activeSequence?.id == sequenceId)
            _savedState = [];
    }

    protected virtual void DeleteSequenceFromCollection(string sequenceId, string collectionId)
    {
        if (collectionId.Length == 0)
            return;
        var collection = CopyCollection(collectionId, without: sequenceId);
        SaveAsset((_paths[collectionId], [collection]));
        dataProvider.AddData<IPlotPointSequenceCollectionData>(collection);
    }

    /// <summary>A copy of the collection in which the condition starts the sequence; the saved one stays until the files are written.</summary>
    protected virtual PlotPointSequenceCollectionData UpdateSequenceCollection(string collectionId, string activationConditionId, string sequenceId)
    {
        var collection = CopyCollection(collectionId, without: null);
        collection.AddActivator(activationConditionId, sequenceId);
        return collection;
    }

    protected virtual void SaveAsset(params (string Path, IPlotPointData[] Records)[] files) => StoryFiles.Write(files);

    protected virtual void DeleteAsset(string id) => File.Delete(_paths[id]);

    /// <summary>Counts a sequence among the saved ones, with the file that holds it and its frames.</summary>
    protected virtual void SaveSequenceAsset(PlotPointSequenceData sequenceData, string path)
    {
        var asset = new PlotPointSequenceDataAsset();
        asset.SetData(sequenceData);
        dataProvider.AddAsset<IPlotPointSequenceDataAsset, IPlotPointSequenceData>(asset);
        (_owners[sequenceData.id], _paths[sequenceData.id]) = (sequenceData.id, path);
    }

    protected virtual void SaveFrameAsset(PlotPointFrameData frameData, string sequenceId)
    {
        var asset = new PlotPointFrameDataAsset();
        asset.SetData(frameData);
        dataProvider.AddAsset<IPlotPointFrameDataAsset, IPlotPointFrameData>(asset);
        _owners[frameData.id] = sequenceId;
    }

    protected virtual void DeleteSequenceAsset(string sequenceId)
    {
        dataProvider.RemoveAsset<IPlotPointSequenceDataAsset, IPlotPointSequenceData>(sequenceId);
        _owners.Remove(sequenceId);
        _paths.Remove(sequenceId);
    }

    protected virtual void DeleteFrameAsset(string frameId)
    {
        dataProvider.RemoveAsset<IPlotPointFrameDataAsset, IPlotPointFrameData>(frameId);
        _owners.Remove(frameId);
    }

    [GeneratedRegex(@"\A[A-Za-z0-9_]+\z")]
    private static partial Regex PlainName();

    private string? FindConditionFault(string collectionId, string conditionId, string sequenceId) =>
        Array.Find(dataProvider.GetData<IPlotPointSequenceCollectionData>(collectionId)!.activators,
            other => other.plotPointActivationConditionId == conditionId && other.storySequenceId != sequenceId) is { } taken
            ? $"In {collectionId}, {conditionId} starts {taken.storySequenceId} already. A condition starts only one sequence: choose another."
            : null;

    private string? FindNameFault(string name) =>
        !PlainName().IsMatch(name) ? "A name is made of letters, digits and underscores."
        : name.Equals("collection", StringComparison.OrdinalIgnoreCase) || IsTaken(name, name) ? $"The name {name} is taken by something else."
        : null;

    private string? FindIdFault(PlotPointFrameData[] frames, string sequenceId) =>
        Array.Find(frames, saved => IsTaken(saved.id, sequenceId)) is { } clash ? $"A frame would be named {clash.id}, which is taken. Choose another name." : null;

    private bool IsTaken(string id, string sequenceId) => _owners.TryGetValue(id, out var owner) && owner != sequenceId;

    private byte[] DescribeWork() => StoryFiles.Format(CopyAs(sequence, "").Frames);

    private PlotPointSequenceCollectionData CopyCollection(string id, string? without)
    {
        var (saved, copy) = (dataProvider.GetData<IPlotPointSequenceCollectionData>(id)!, new PlotPointSequenceCollectionData());
        copy.SetId(id);
        copy.SetStage(saved.associatedStageId);
        foreach (var activator in saved.activators.Where(activator => activator.storySequenceId != without))
            copy.AddActivator(activator.plotPointActivationConditionId, activator.storySequenceId);
        return copy;
    }

    private void TakeInSavedRecords()
    {
        foreach (var id in content.Ids)
            _owners[id] = null;
        foreach (var action in content.Shared.actions)
            dataProvider.AddAsset<IPlotPointActionDataAsset, IPlotPointActionData>(action);
        foreach (var condition in content.Shared.activationConditions)
            dataProvider.AddAsset<IPlotPointActivationConditionDataAsset, IPlotPointActivationConditionData>(condition);
        foreach (var stage in content.Stories)
        {
            var collection = stage.sequenceCollection!;
            dataProvider.AddData(collection.data);
            _paths[collection.id] = content.PathOf(collection);
            foreach (var saved in stage.sequences)
                Remember((PlotPointSequenceData)saved.data, stage.frames.Select(asset => asset.data).IntersectBy(saved.data.frameIds, data => data.id), content.PathOf(saved));
        }
    }

    private void Remember(PlotPointSequenceData saved, IEnumerable<IPlotPointFrameData> frames, string file)
    {
        SaveSequenceAsset(saved, file);
        foreach (var savedFrame in frames)
            SaveFrameAsset((PlotPointFrameData)savedFrame, saved.id);
    }

    private void Forget(string sequenceId)
    {
        DeleteSequenceAsset(sequenceId);
        foreach (var (frameId, _) in _owners.Where(entry => entry.Value == sequenceId).ToArray())
            DeleteFrameAsset(frameId);
    }

    private bool TryFiles(string title, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            return Tell(title, refusal.Message);
        }
    }

    /// <summary>Answers false, for whoever has failed.</summary>
    private bool Tell(string title, string text)
    {
        _messagePopup.SetCaptions("Okay", null, null);
        _messagePopup.Initialize(title, text, null, null);
        return false;
    }
}

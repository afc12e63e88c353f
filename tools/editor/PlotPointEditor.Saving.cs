using System.Text.RegularExpressions;

namespace Plovent.Tools;

/// <summary>Keeps sequences in the sample's content: each in a file of its own, beside the collection that starts it.</summary>
public partial class PlotPointEditor
{
    public const string Extension = "json";

    [Stored] public ConfirmationPopup _confirmationPopup = null!;

    /// <summary>Tells what went wrong, also of something that the other popup has just asked about.</summary>
    [Stored] public ConfirmationPopup _messagePopup = null!;

    [Stored] public LocationChooser _locationChooser = null!;

    /// <summary>The files of the saved sequences and collections, by their ids.</summary>
    private readonly Dictionary<string, string> _paths = [];

    /// <summary>The ids of all saved records, each with the sequence that it belongs to. Some disks do not tell capitals from small letters.</summary>
    private readonly Dictionary<string, string?> _owners = new(StringComparer.OrdinalIgnoreCase);

    private byte[] _savedState = [];

    /// <summary>What was read when the editor opened.</summary>
    public SampleContent content { get; set; } = null!;

    /// <summary>The name of the file of the sequence being edited; empty while it has none.</summary>
    public string sequenceSavePath { get; private set; } = "";

    public bool hasUnsavedWork => _controller.activeSequence is not null && !DescribeWork().SequenceEqual(_savedState);

    /// <summary>Asks for a sequence's name, and tells the name of its file unless the designer cancels.</summary>
    public virtual void SaveFileLocation(string title, string defaultName, string extension, string message, Action<string> onChosen) =>
        _locationChooser.Show(title, defaultName, message, FindNameFault, name => onChosen($"{name}.{extension}"));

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
        var collection = CopyCollection(collectionId, without: null);
        var (saved, frames) = CopyAs(sequence, sequenceId);
        if ((FindNameFault(sequenceId) ?? FindIdFault(frames, sequenceId) ?? FindConditionFault(collection, activationConditionId, sequenceId)) is { } fault)
            return Tell("Not saved", fault);

        collection.AddActivator(activationConditionId, sequenceId);
        var file = _paths.GetValueOrDefault(sequenceId);
        var folder = Path.GetDirectoryName(_paths[collectionId])!;
        if (file is not null && Path.GetDirectoryName(file) != folder)
            return Tell("Not saved", $"{sequenceId} lies in the folder of another stage. Delete it there first, or choose another name.");
        file ??= Path.Combine(folder, Path.GetFileName(path));
        if (!TryFiles("Not saved", () => StoryFiles.Write((file, [saved, .. frames]), (_paths[collectionId], [collection]))))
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
        if (!TryFiles("Not deleted", () => DeleteSequenceFromCollection(sequenceId, collectionId)) || !TryFiles("Not deleted", () => File.Delete(_paths[sequenceId])))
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
        StoryFiles.Write((_paths[collectionId], [collection]));
        dataProvider.AddData<IPlotPointSequenceCollectionData>(collection);
    }

    [GeneratedRegex(@"\A[A-Za-z0-9_]+\z")]
    private static partial Regex PlainName();

    private static string? FindConditionFault(PlotPointSequenceCollectionData collection, string conditionId, string sequenceId) =>
        Array.Find(collection.activators, other => other.plotPointActivationConditionId == conditionId && other.storySequenceId != sequenceId) is { } taken
            ? $"In {collection.id}, {conditionId} starts {taken.storySequenceId} already. A condition starts only one sequence: choose another."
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
        var asset = new PlotPointSequenceDataAsset();
        asset.SetData(saved);
        dataProvider.AddAsset<IPlotPointSequenceDataAsset, IPlotPointSequenceData>(asset);
        foreach (var savedFrame in frames)
            dataProvider.AddData(savedFrame);
        foreach (var id in saved.frameIds.Append(saved.id))
            _owners[id] = saved.id;
        _paths[saved.id] = file;
    }

    private void Forget(string sequenceId)
    {
        foreach (var (id, _) in _owners.Where(entry => entry.Value == sequenceId).ToArray())
        {
            _owners.Remove(id);
            dataProvider.RemoveAsset<IPlotPointFrameDataAsset, IPlotPointFrameData>(id);
        }

        dataProvider.RemoveAsset<IPlotPointSequenceDataAsset, IPlotPointSequenceData>(sequenceId);
        _paths.Remove(sequenceId);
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

using System.Text.RegularExpressions;

namespace Plovent.Tools;

/// <summary>
/// Keeps sequences in the sample's content, beside the collections that start them. Its files are changed by hand too: they are read
/// again before anything is listed or written, and what else lies in them stays.
/// </summary>
public partial class PlotPointEditor
{
    public const string Extension = "json";

    [Stored] public ConfirmationPopup _confirmationPopup = null!;

    /// <summary>Tells what went wrong, also of something that the other popup has just asked about.</summary>
    [Stored] public ConfirmationPopup _messagePopup = null!;

    /// <summary>Bears the chooser of a name, and covers the editor while that is up.</summary>
    [Stored] public SceneObject _locationSelectionBlocker = null!;

    /// <summary>The frames as their file holds them.</summary>
    private byte[] _savedState = [];

    /// <summary>What the files held when they were last read.</summary>
    public SampleContent content { get; set; } = null!;

    /// <summary>The name of the file of the sequence being edited; empty while it has none.</summary>
    public string sequenceSavePath { get; private set; } = "";

    public SceneObject locationSelectionBlocker => _locationSelectionBlocker;

    public bool hasUnsavedWork => _controller.activeSequence is not null && !Describe(_controller.frames).SequenceEqual(_savedState);

    /// <summary>False when the files cannot be used; then the designer has been told why, and all is as it was.</summary>
    public bool ReadSavedRecords(string refusal)
    {
        try
        {
            content = new SampleContent(content.Folder);
        }
        catch (DataException broken)
        {
            return Tell(refusal, broken.Message);
        }

        TakeInSavedRecords();
        return true;
    }

    /// <summary>The file in which a sequence lies, or will: one that was written by hand need not be named after it.</summary>
    public string FileOf(string sequenceId, string collectionId) => FindSaved(sequenceId) is { } saved
        ? content.FileOf(saved)
        : Path.Combine(Path.GetDirectoryName(content.FileOf(StageOf(collectionId)!.sequenceCollection!))!, $"{sequenceId}.{Extension}");

    /// <summary>The sequence that a condition starts already.</summary>
    public string? FindPlayedBy(string collectionId, string conditionId) => Array.Find(
        dataProvider.GetData<IPlotPointSequenceCollectionData>(collectionId)!.activators, activator => activator.plotPointActivationConditionId == conditionId)?.storySequenceId;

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
        _confirmationPopup.Initialize($"Delete {sequenceId}?", $"It is taken out of {FileOf(sequenceId, collectionId)}, and the stage no longer plays it.",
            () => DeleteSequence(sequenceId), null);
    }

    /// <summary>
    /// False when it was not saved; then the designer has been told why, and the work is as it was.
    /// A sequence that is played already keeps its collection and its condition.
    /// </summary>
    public virtual bool SaveSequence(string collectionId, string activationConditionId, string sequenceId, string path)
    {
        const string refusal = "Not saved";
        if (!ReadSavedRecords(refusal))
            return false;
        var isPlayed = GetCollectionForSequence(sequenceId) is not null;
        var frames = CopyFrames(_controller.frames, sequenceId);
        if ((FindNameFault(sequenceId) ?? FindIdFault(frames, sequenceId) ?? (isPlayed ? null : FindConditionFault(collectionId, activationConditionId))
            ?? FindStageFault(GetCollectionForSequence(sequenceId)?.id ?? collectionId, sequenceId, frames) ?? FindForeignChange(sequenceId)) is { } fault)
            return Tell(refusal, fault);

        var file = Path.Combine(content.Folder, FileOf(sequenceId, collectionId));
        List<StoryEdit> edits = [new(file, OwnRecords(sequenceId), [CopyWith(sequence, sequenceId, frames), .. frames]), .. TakeOut(sequenceId).Where(edit => edit.Path != file)];
        if (!isPlayed)
            edits.Add(UpdateSequenceCollection(collectionId, activationConditionId, sequenceId));
        if (!TryFiles(refusal, edits) || !ReadSavedRecords(refusal))
            return false;
        // What was done before can still be undone.
        TakeUp(FindSaved(sequenceId)!.data, _controller.currentFrameIndex);
        return true;
    }

    public virtual void DeleteSequence(string sequenceId)
    {
        const string refusal = "Not deleted";
        if (!ReadSavedRecords(refusal))
            return;

        // The activators go first: one that names a missing sequence would keep the sample game from starting.
        var collections = Array.FindAll(dataProvider.GetAllBaseData<IPlotPointSequenceCollectionData>(), collection => collection.Contains(sequenceId));
        var edits = collections.Select(collection => DeleteSequenceFromCollection(sequenceId, collection.id));
        if (!TryFiles(refusal, edits.Concat(TakeOut(sequenceId))) || !ReadSavedRecords(refusal))
            return;
        if (_controller.activeSequence?.id == sequenceId)
            _savedState = [];
    }

    protected virtual StoryEdit UpdateSequenceCollection(string collectionId, string activationConditionId, string sequenceId) =>
        Change(collectionId, collection => collection.AddActivator(activationConditionId, sequenceId));

    protected virtual StoryEdit DeleteSequenceFromCollection(string sequenceId, string collectionId) =>
        Change(collectionId, collection => collection.RemoveActivators(sequenceId));

    [GeneratedRegex(@"\A[A-Za-z0-9_]+\z")]
    private static partial Regex PlainName();

    private StoryEdit Change(string collectionId, Action<PlotPointSequenceCollectionData> change)
    {
        var asset = StageOf(collectionId)!.sequenceCollection!;
        var copy = Records.Copy((PlotPointSequenceCollectionData)asset.data);
        change(copy);
        return new(Path.Combine(content.Folder, content.FileOf(asset)), [asset.data], [copy]);
    }

    private string? FindConditionFault(string collectionId, string conditionId) =>
        StageOf(collectionId) is not { } stage ? $"There is no {collectionId} any more."
        : FindPlayedBy(collectionId, conditionId) is { } taken
            ? $"In {collectionId}, {conditionId} starts {taken} already. A condition starts only one sequence: choose another."
        : Array.Exists(stage.activationConditions, condition => condition.id == conditionId) ? null
        : $"{collectionId} does not know {conditionId}, which lies in the folder of another stage.";

    /// <summary>A stage knows what lies in its own folder, and what all stages share.</summary>
    private string? FindStageFault(string collectionId, string sequenceId, PlotPointFrameData[] frames)
    {
        var stage = StageOf(collectionId)!;
        if (FindSaved(sequenceId) is { } existing && !stage.sequences.Contains(existing))
            return $"{sequenceId} lies in the folder of another stage. Delete it there first, or choose another name.";
        return frames.SelectMany(shown => shown.actionIds).Except(stage.actions.Select(action => action.id)).FirstOrDefault() is { } foreign
            ? $"{collectionId} does not know the action {foreign}, which lies in the folder of another stage. Move it to the actions that all share."
            : null;
    }

    private string? FindNameFault(string name) =>
        !PlainName().IsMatch(name) ? "A name is made of letters, digits and underscores."
        : name.Equals("collection", StringComparison.OrdinalIgnoreCase) || IsTaken(name, name) ? $"The name {name} is taken by something else."
        : null;

    private string? FindIdFault(PlotPointFrameData[] frames, string sequenceId) =>
        Array.Find(frames, saved => IsTaken(saved.id, sequenceId)) is { } clash ? $"A frame would be named {clash.id}, which is taken. Choose another name." : null;

    /// <summary>Told once: who saves again knows of it.</summary>
    private string? FindForeignChange(string sequenceId)
    {
        if (sequence.id != sequenceId || FindSaved(sequenceId) is not { } saved)
            return null;
        var theirs = Describe(saved.data.frameIds.Select(id => Array.Find(dataProvider.GetAllBaseData<IPlotPointFrameData>(), frame => frame.id == id)!));
        if (_savedState.Length == 0 || theirs.SequenceEqual(_savedState))
            return null;
        _savedState = theirs;
        return $"{content.FileOf(saved)} was changed by hand since {sequenceId} was loaded. \"Save\" again replaces that change; \"Load…\" brings it here.";
    }

    /// <summary>Some disks do not tell capitals from small letters.</summary>
    private bool IsTaken(string id, string sequenceId) => content.Ids.Contains(id, StringComparer.OrdinalIgnoreCase) && !OwnIds(sequenceId).Contains(id);

    /// <summary>A saved sequence and those of its frames that no other one shows.</summary>
    private string[] OwnIds(string sequenceId)
    {
        var all = dataProvider.GetAllBaseData<IPlotPointSequenceData>().ToLookup(saved => saved.id == sequenceId);
        return [.. all[true].SelectMany(saved => saved.frameIds.Prepend(saved.id)).Except(all[false].SelectMany(other => other.frameIds))];
    }

    private IPlotPointData[] OwnRecords(string sequenceId)
    {
        var ids = OwnIds(sequenceId);
        IEnumerable<IPlotPointData> all = [.. dataProvider.GetAllBaseData<IPlotPointSequenceData>(), .. dataProvider.GetAllBaseData<IPlotPointFrameData>()];
        return [.. all.Where(record => ids.Contains(record.id))];
    }

    private IEnumerable<StoryEdit> TakeOut(string sequenceId)
    {
        var own = OwnRecords(sequenceId);
        return content.FilesOf(Array.ConvertAll(own, record => record.id)).Select(file => new StoryEdit(Path.Combine(content.Folder, file), own, []));
    }

    private SimplePlotPointDatabase? StageOf(string collectionId) => content.Stories.Find(stage => stage.sequenceCollection!.id == collectionId);

    private IPlotPointSequenceDataAsset? FindSaved(string sequenceId) =>
        Array.Find(dataProvider.GetAllAssets<IPlotPointSequenceDataAsset>(), asset => asset.id == sequenceId);

    private byte[] Describe(IEnumerable<IPlotPointFrameData> frames) => StoryFiles.Format(CopyFrames(frames, ""));

    private void TakeInSavedRecords()
    {
        dataProvider.ClearSavedData();
        foreach (var database in content.Stories.Prepend(content.Shared))
        {
            Array.ForEach(database.actions, dataProvider.AddAsset<IPlotPointActionDataAsset, IPlotPointActionData>);
            Array.ForEach(database.activationConditions, dataProvider.AddAsset<IPlotPointActivationConditionDataAsset, IPlotPointActivationConditionData>);
            Array.ForEach(database.sequences, dataProvider.AddAsset<IPlotPointSequenceDataAsset, IPlotPointSequenceData>);
            Array.ForEach(database.frames, dataProvider.AddAsset<IPlotPointFrameDataAsset, IPlotPointFrameData>);
            if (database.sequenceCollection is { } collection)
                dataProvider.AddData(collection.data);
        }
    }

    private bool TryFiles(string refusal, IEnumerable<StoryEdit> edits)
    {
        try
        {
            StoryFiles.Write([.. edits]);
            return true;
        }
        catch (Exception trouble) when (FileTroubles.IsRefusal(trouble))
        {
            return Tell(refusal, trouble.Message);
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

/*
 * Records which condition starts which cutscene, and how far the player has come with them. A data
 * asset wraps one collection, whose activators pair condition and sequence ids; its saved data is
 * attached from outside. The saved data keeps two lists of ids, and a sequence that is completed
 * leaves the waiting list for the completed one. Its Add and Remove methods save whenever they
 * change a list, so callers need not do so.
 */
namespace Plovent.Implementation;

/// <summary>Pairs a condition with the cutscene that it starts.</summary>
[Record]
public class PlotPointActivatorData(string conditionId, string sequenceId) : IPlotPointActivatorData
{
    [Stored] private string _plotPointActivationConditionId = conditionId;
    [Stored] private string _storySequenceId = sequenceId;

    public PlotPointActivatorData() : this("", "") { }

    public string plotPointActivationConditionId => _plotPointActivationConditionId;
    public string storySequenceId => _storySequenceId;
}

/// <summary>The cutscenes of one stage; without a stage, those that introduce characters.</summary>
[Record]
public class PlotPointSequenceCollectionData : IPlotPointSequenceCollectionData
{
    [Stored] private string _id = "";
    [Stored] private string _associatedStageId = "";
    [Stored] private PlotPointActivatorData[] _activators = [];

    public virtual string id => _id;
    public virtual string associatedStageId => _associatedStageId;
    public virtual IPlotPointActivatorData[] activators => _activators;
    public IPlotPointSequenceCollectionSavedData savedData { get; set; } = null!;

    public virtual void SetId(string newId) => _id = newId;

    public virtual void SetStage(string stageId) => _associatedStageId = stageId;

    /// <summary>A sequence that has an activator already gets the new condition.</summary>
    public virtual void AddActivator(string conditionId, string sequenceId)
    {
        // With c1 for s1 and c2 for s2, adding c3 for s2 finds index 1 and replaces c2; adding c3
        // for s4 finds -1 and appends a third pair. This keeps one activator for each sequence
        // added here.
        var index = Array.FindIndex(_activators, activator => activator.storySequenceId == sequenceId);
        if (index < 0)
            _activators = [.. _activators, new(conditionId, sequenceId)];
        else
            SetActivatorData(conditionId, sequenceId, index);
    }

    public void RemoveActivators(string sequenceId) => _activators = Array.FindAll(_activators, activator => activator.storySequenceId != sequenceId);

    /// <summary>
    /// The index must lie within the array, or this throws. The whole pair at that place is
    /// replaced, whatever its sequence was, so a caller must not bring in a sequence that stands
    /// elsewhere.
    /// </summary>
    public virtual void SetActivatorData(string conditionId, string sequenceId, int index) => _activators[index] = new(conditionId, sequenceId);

    public virtual bool Contains(IPlotPointSequenceData sequenceData) => Contains(sequenceData.id);

    public virtual bool Contains(string sequenceId) => Array.Exists(_activators, activator => activator.storySequenceId == sequenceId);
}

[Record]
public class PlotPointSequenceCollectionDataAsset : DataAsset, IPlotPointSequenceCollectionDataAsset
{
    [Stored] private PlotPointSequenceCollectionData _data = new();

    public string id => _data.id;
    public IPlotPointSequenceCollectionData data => _data;
    public IPlotPointSequenceCollectionData plotPointData => _data;

    public void SetData(PlotPointSequenceCollectionData collection)
    {
        _data = collection;
        // The name is taken once; a later SetId on the collection does not change it.
        Name = collection.id;
    }
}

/// <summary>The cutscenes of one collection that the player has seen to their end, in that order, and those that were asked for.</summary>
[Record]
public class PlotPointSequenceCollectionSavedData(string collectionId) : BaseSavedData(collectionId), IPlotPointSequenceCollectionSavedData
{
    [Stored] private string[] _completedSequenceIds = [];
    /// <summary>
    /// Changes put a new array in place of the old one, so a caller that walks through an array it
    /// got earlier is not disturbed by ids added or removed meanwhile.
    /// </summary>
    [Stored] private string[] _stillToShowIds = [];

    public PlotPointSequenceCollectionSavedData() : this("") { }

    public virtual string[] completedSequenceIds => _completedSequenceIds;
    public string[] stillToShowIds => _stillToShowIds;

    public virtual void AddCompletedSequence(string sequenceId)
    {
        _completedSequenceIds = [.. _completedSequenceIds, sequenceId];
        // The completed list has grown already, so if the id was waiting, the save inside this
        // call holds both changes. The Save below is needed for an id that was not waiting.
        RemoveStillToShow(sequenceId);
        Save();
    }

    public void AddStillToShow(string id)
    {
        // An id asked for again keeps its first place, and nothing is saved.
        if (_stillToShowIds.Contains(id))
            return;
        _stillToShowIds = [.. _stillToShowIds, id];
        Save();
    }

    public void RemoveStillToShow(string id)
    {
        if (!_stillToShowIds.Contains(id))
            return;
        // The order of the others is kept: a, b, c without b becomes a, c.
        _stillToShowIds = [.. _stillToShowIds.Where(waiting => waiting != id)];
        Save();
    }

    public override void Reset()
    {
        // Both fields may share the one empty array, because the methods above replace arrays and
        // do not write into them.
        _completedSequenceIds = _stillToShowIds = [];
        base.Reset();
    }
}

/*
 * Collects the assets of one stage's cutscenes and offers them as typed arrays and as one flat
 * list of static data. Gather sorts a mixed list of records into the fields by type, and the
 * properties read straight from those fields.
 */
using Marrowby.Assets;

namespace Plovent.Tools;

/// <summary>The cutscenes of one stage, with all that they name.</summary>
public class SimplePlotPointDatabase : SimpleDatabase, IFolderDatabase
{
    [Stored] public PlotPointSequenceCollectionDataAsset? _sequenceCollection;
    [Stored] public PlotPointSequenceDataAsset[] _sequences = [];
    [Stored] public BasePlotPointActivationConditionDataAsset[] _activationConditions = [];
    [Stored] public PlotPointFrameDataAsset[] _frames = [];
    [Stored] public BasePlotPointActionDataAsset[] _actions = [];

    public IPlotPointSequenceCollectionDataAsset? sequenceCollection => _sequenceCollection;

    /// <summary>
    /// Hands out the field's own array under its interface type; storing an asset of an unrelated
    /// class in it throws.
    /// </summary>
    public IPlotPointSequenceDataAsset[] sequences => _sequences;

    public IPlotPointActivationConditionDataAsset[] activationConditions => _activationConditions;

    public IPlotPointFrameDataAsset[] frames => _frames;

    public IPlotPointActionDataAsset[] actions => _actions;

    /// <summary>None without a collection.</summary>
    public string? associatedStageId => _sequenceCollection?.data.associatedStageId;

    /// <summary>
    /// A missing collection adds nothing, so the list then starts with the sequences.
    /// </summary>
    public override IStaticData[] staticData =>
    [
        .. _sequenceCollection is null ? [] : new[] { _sequenceCollection.data },
        .. FetchStaticData<IPlotPointSequenceData>(_sequences),
        .. FetchStaticData<IPlotPointActivationConditionData>(_activationConditions),
        .. FetchStaticData<IPlotPointFrameData>(_frames),
        .. FetchStaticData<IPlotPointActionData>(_actions),
    ];

    /// <summary>
    /// Replaces each field, so assets missing from the list are dropped. Only the first collection
    /// is kept, and records of other types are passed over.
    /// </summary>
    public void Gather(IReadOnlyList<object> records)
    {
        _sequenceCollection = records.OfType<PlotPointSequenceCollectionDataAsset>().FirstOrDefault();
        _sequences = [.. records.OfType<PlotPointSequenceDataAsset>()];
        _activationConditions = [.. records.OfType<BasePlotPointActivationConditionDataAsset>()];
        _frames = [.. records.OfType<PlotPointFrameDataAsset>()];
        _actions = [.. records.OfType<BasePlotPointActionDataAsset>()];
    }
}

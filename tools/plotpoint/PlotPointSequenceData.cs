/*
 * Holds the stored records of cutscenes and the assets that wrap them. A sequence names its frames
 * by id and a frame names its actions by id, so those records live apart, while a frame holds its
 * actors itself, in one list for each kind. Edits to an id array put a new array in place, except
 * for the order swaps, which write into the current one. New ids come from PlotPointIds, through
 * Create or the copying constructors; the plain constructors leave the id empty.
 */
namespace Plovent.Implementation;

/// <summary>A cutscene: the ids of its frames, in playing order. A position that it does not have changes nothing.</summary>
[Record]
public class PlotPointSequenceData : IPlotPointSequenceData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IPlotPointFrameData))] private string[] _frameIds = [];

    public PlotPointSequenceData() { }

    /// <summary>The copy has an id of its own.</summary>
    public PlotPointSequenceData(PlotPointSequenceData data) => (_id, _frameIds) = (PlotPointIds.New(), [.. data._frameIds]);

    public virtual string id => _id;

    public virtual string[] frameIds => _frameIds;

    public static PlotPointSequenceData Create() => new() { _id = PlotPointIds.New() };

    public virtual void SetId(string newId) => _id = newId;

    public virtual void AddFrame(string frameId, int index) => _frameIds = PlotPointIds.Insert(_frameIds, frameId, index);

    /// <summary>
    /// Goes by position, so an id that occurs twice loses only the one entry.
    /// </summary>
    public virtual void DeleteFrame(int index) => _frameIds = [.. _frameIds.Where((_, at) => at != index)];

    /// <summary>
    /// Keeps the caller's array itself, so a later order swap changes that array too.
    /// </summary>
    public virtual void SetFrames(string[] newFrameIds) => _frameIds = newFrameIds;

    /// <summary>Moves a frame one place later.</summary>
    public virtual void IncrementFrameOrder(int frameIndex)
    {
        // Reverses a pair in place: with [a, b, c], index 1 gives [a, c, b], while index 2 has no
        // later neighbour and is passed over.
        if (frameIndex >= 0 && frameIndex < _frameIds.Length - 1)
            Array.Reverse(_frameIds, frameIndex, 2);
    }

    /// <summary>
    /// Moving a frame earlier is moving its predecessor later. Index 0 becomes -1 and an index
    /// equal to the length becomes the last one, both of which the range check refuses.
    /// </summary>
    public virtual void DecrementFrameOrder(int frameIndex) => IncrementFrameOrder(frameIndex - 1);
}

/// <summary>One picture of a cutscene: its scenery, where the view stands, who is in it and what happens.</summary>
[Record]
public class PlotPointFrameData : IPlotPointFrameData
{
    [Stored] private string _id = "";
    [Stored] private Template? _sceneryPrefab;
    [Stored] private Vector2 _panPosition;
    [Stored, GuidReference(typeof(IPlotPointActionData))] private string[] _actionIds = [];
    [Stored] private List<PlotPointImageActorData> _imageActorData = [];
    [Stored] private List<PlotPointTextActorData> _textActorData = [];
    [Stored] private List<PlotPointSpeechBubbleActorData> _speechBubbleActorData = [];

    public PlotPointFrameData() { }

    /// <summary>The copy has an id and actors of its own.</summary>
    public PlotPointFrameData(PlotPointFrameData data)
    {
        _id = PlotPointIds.New();
        _sceneryPrefab = data._sceneryPrefab;
        _panPosition = data._panPosition;
        // The array is new but the ids are the same, so both frames share their action records.
        _actionIds = [.. data._actionIds];
        _imageActorData = CloneActors(data._imageActorData);
        _textActorData = CloneActors(data._textActorData);
        _speechBubbleActorData = CloneActors(data._speechBubbleActorData);
    }

    public virtual string id => _id;

    public virtual Template? sceneryPrefab => _sceneryPrefab;

    /// <summary>Where the scenery and the actors are moved to: 800 shows what stands at -800.</summary>
    public virtual Vector2 panPosition => _panPosition;

    public virtual string[] actionIds => _actionIds;

    /// <summary>
    /// Builds a new array at each read, images first, then texts, then bubbles. Replacing an entry
    /// doesn't change the frame, but the records in it are the frame's own.
    /// </summary>
    public virtual IPlotPointActorData[] actors => CombineActors();

    public static PlotPointFrameData Create() => new() { _id = PlotPointIds.New() };

    public virtual void SetId(string newId) => _id = newId;

    public virtual void SetScenery(Template? scenery) => _sceneryPrefab = scenery;

    public virtual void SetPanPosition(Vector2 position) => _panPosition = position;

    /// <summary>
    /// A null or a kind without a list is ignored, as ListFor then returns null.
    /// </summary>
    public virtual void AddActor(IPlotPointActorData? actorData) => ListFor(actorData)?.Add(actorData);

    public virtual void DeleteActor(IPlotPointActorData? actorData) => ListFor(actorData)?.Remove(actorData);

    public virtual void AddAction(string actionId, int index) => _actionIds = PlotPointIds.Insert(_actionIds, actionId, index);

    public virtual void ClearActions() => _actionIds = [];

    public virtual void ClearActors()
    {
        _imageActorData.Clear();
        _textActorData.Clear();
        _speechBubbleActorData.Clear();
    }

    protected virtual IPlotPointActorData[] CombineActors() => [.. _imageActorData, .. _textActorData, .. _speechBubbleActorData];

    private static List<T> CloneActors<T>(List<T> source) where T : IPlotPointActorData => source.ConvertAll(actor => (T)actor.Clone());

    private IList? ListFor(IPlotPointActorData? actorData) => actorData switch
    {
        PlotPointImageActorData => _imageActorData,
        PlotPointTextActorData => _textActorData,
        PlotPointSpeechBubbleActorData => _speechBubbleActorData,
        _ => null,
    };
}

[Record]
public class PlotPointSequenceDataAsset : DataAsset, IPlotPointSequenceDataAsset
{
    [Stored] private PlotPointSequenceData _data = PlotPointSequenceData.Create();

    public string id => _data.id;

    public IPlotPointSequenceData data => _data;

    public IPlotPointSequenceData plotPointData => _data;

    /// <summary>
    /// Names the asset after the id of the moment; a later SetId on the record leaves the asset's
    /// name as it was.
    /// </summary>
    public void SetData(PlotPointSequenceData sequence) => (_data, Name) = (sequence, sequence.id);
}

[Record]
public class PlotPointFrameDataAsset : DataAsset, IPlotPointFrameDataAsset
{
    [Stored] private PlotPointFrameData _data = PlotPointFrameData.Create();

    public string id => _data.id;

    public IPlotPointFrameData data => _data;

    public IPlotPointFrameData plotPointData => _data;

    public void SetData(PlotPointFrameData frame) => (_data, Name) = (frame, frame.id);
}

internal static class PlotPointIds
{
    public static string New() => Guid.NewGuid().ToString();

    /// <summary>
    /// An index from 0 to the length is valid: x at 1 in [a, b] gives [a, x, b], and 2 appends.
    /// Outside that range the same array comes back unchanged.
    /// </summary>
    public static string[] Insert(string[] ids, string id, int index) => index < 0 || index > ids.Length ? ids : [.. ids[..index], id, .. ids[index..]];
}

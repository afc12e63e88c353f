/*
 * Keeps the frames of a cutscene and gathers from them which sets, text styles and actors they
 * use, and how many copies of an actor are needed at once. The gathered lists are built anew at
 * every read, while the counts are made at the first read and then cached. OnValidate drops that
 * cache and tells the listeners, and it must follow any change to the frames. Counting is not a
 * pure read, since it can rewrite skin names in the blocking.
 */
namespace StorySequence;

/// <summary>Frames in the order in which they are played. Its id is its name.</summary>
public abstract class StorySequenceScript<TFrame> : DataAsset, IStorySequenceScript where TFrame : StorySequenceFrame
{
    private Dictionary<IActorData, int>? _requiredActorCount;

    public event Action? OnScriptInvalidated;

    public string id => Name;
    public StorySequenceType StorySequenceType { get; set; }
    public bool ForceExplainerReveal { get; set; }

    /// <summary>For an editor, which notes here that it has changed a skin.</summary>
    public bool SpineSkinNameHasBeenChangedSaveRequired { get; set; }

    public TFrame[] ConcreteFrames { get; set; } = [];
    public IStorySequenceFrame[] Frames => ConcreteFrames;
    public Dictionary<IActorData, int> RequiredActorCounts => _requiredActorCount ??= CountActors();

    /// <summary>None for a script without frames.</summary>
    public IStorySequenceSet[]? AllSets => Frames.Length == 0 ? null : [.. Frames.Select(frame => frame.Set).OfType<IStorySequenceSet>().Distinct()];

    /// <summary>
    /// Distinctness is judged by set, not by name, so two sets that share a name give it twice.
    /// </summary>
    public string[] AllSetNames => Array.ConvertAll(AllSets ?? [], set => set.Name);
    public TextStyleDataAssetBase[] AllTextStyleDatas => [.. ConcreteFrames.Select(frame => frame.TextStyleDataAssetReference).OfType<TextStyleDataAssetBase>().Distinct()];
    public string[] AllTextStyleDataNames => Array.ConvertAll(AllTextStyleDatas, style => style.Name);
    public IActorData[] AllActorDatas => [.. Frames.SelectMany(frame => frame.Blocking).Select(entry => entry.Actor).OfType<IActorData>().Distinct()];
    public string[] AllActorDataNames => Array.ConvertAll(AllActorDatas, actor => actor.ID);

    public IStorySequenceSet? GetSetByName(string name) => Array.Find(AllSets ?? [], set => set.Name == name);

    /// <summary>For whoever has changed the frames.</summary>
    public void OnValidate()
    {
        // Cleared before the event, so that a listener who reads RequiredActorCounts gets new
        // numbers.
        _requiredActorCount = null;
        OnScriptInvalidated.Each();
    }

    /// <summary>On the way, a skin that a figure does not have becomes its usual one.</summary>
    private Dictionary<IActorData, int> CountActors()
    {
        Dictionary<IActorData, int> most = [], inFrame = [];
        foreach (var (frameIndex, frame) in Frames.Index())
        {
            inFrame.Clear();
            foreach (var (entryIndex, entry) in frame.Blocking.Index())
            {
                if (entry.Actor is not { } actor)
                {
                    // A null actor cannot be a dictionary key, so the entry is reported and the
                    // count goes on.
                    Logs.Log(LogSeverity.Warning, $"Null actor data found in script {Name} at frame {frameIndex} blocking {entryIndex}.");
                    continue;
                }
                inFrame[actor] = inFrame.GetValueOrDefault(actor) + 1;
                // Keeps the peak, not the sum: an actor that stands twice in one frame and once in
                // the next ends at 2.
                most[actor] = Math.Max(most.GetValueOrDefault(actor), inFrame[actor]);
                // The correction is written into the frame's own entry and outlasts the count.
                if (actor is SpineActorData && !actor.GetAllSkinNames().Contains(entry.SpineSkinName ?? ""))
                    entry.SpineSkinName = actor.DefaultSkinName;
            }
        }
        return most;
    }
}

public class StorySequenceScript : StorySequenceScript<StorySequenceFrame>;

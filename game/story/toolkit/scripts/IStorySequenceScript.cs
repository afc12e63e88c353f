namespace StorySequence;

public enum StorySequenceType { Cutscene, FTU, LeanIn, ExplainerPopup }

/// <summary>A cutscene as it was written.</summary>
public interface IStorySequenceScript : IPlotPointData
{
    /// <summary>The script was changed: whoever shows it stages it anew.</summary>
    event Action? OnScriptInvalidated;

    string Name { get; }
    IStorySequenceFrame[] Frames { get; }

    /// <summary>How many of each actor the busiest frame needs.</summary>
    Dictionary<IActorData, int> RequiredActorCounts { get; }

    StorySequenceType StorySequenceType { get; }
    bool ForceExplainerReveal { get; }
}

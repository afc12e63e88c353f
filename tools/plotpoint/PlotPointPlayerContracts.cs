namespace Plovent.Framework;

public delegate void OnSequenceLoaded(IPlotPointSequenceData sequenceData);

public delegate void OnSequenceStarted(IPlotPointSequenceData sequenceData);

public delegate void OnSequenceQueued(IPlotPointSequenceData sequenceData);

public delegate void OnSequenceCompleted(IPlotPointSequenceData sequenceData);

public delegate void OnSequenceEnded(IPlotPointSequenceData sequenceData);

public delegate void OnFramePlayed(IPlotPointFrameData frameData, int index);

public delegate void OnFrameSet(int index);

/// <summary>Plays cutscenes, frame by frame.</summary>
public interface IPlotPointController
{
    event OnSequenceLoaded? onSequenceLoaded;

    event OnSequenceStarted? onSequenceStarted;

    event OnSequenceQueued? onSequenceQueued;

    /// <summary>The player went on from the last frame by hand.</summary>
    event OnSequenceCompleted? onSequenceCompleted;

    /// <summary>A sequence is over, for whatever reason.</summary>
    event OnSequenceEnded? onSequenceEnded;

    event OnFramePlayed? onFramePlayed;

    int currentFrameIndex { get; }

    void SetFrameIndex(int frameIndex);

    void Cleanup();

    /// <summary>Without a sequence, plays what is waiting.</summary>
    void Play(IPlotPointSequenceData? sequenceData = null);

    void Resume();

    void Pause();
}

public enum PlotPointActionState { Pending, Processing, Complete }

/// <summary>One thing that happens in a frame; a frame's actions run one after the other.</summary>
public interface IPlotPointAction
{
    PlotPointActionState state { get; }

    string name { get; }

    float progress { get; }

    void Execute(Action<IPlotPointAction>? onComplete);

    void Reset();

    /// <summary>Finishes at once, without telling anybody.</summary>
    void Skip();
}

public interface IPlotPointActionData : IPlotPointData
{
    IPlotPointAction CreateAction(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener);
}

/// <summary>Something that a frame shows.</summary>
public interface IPlotPointActor
{
    IPlotPointActorData? data { get; }

    void Set(IPlotPointActorData data);

    void Clear();
}

/// <summary>One actor in one frame.</summary>
public interface IPlotPointActorData
{
    IPlotPointActor CreateActor(SceneObject parent);

    IPlotPointActorData Clone();
}

public interface IPlotPointSequenceDataAsset : IPlotPointDataAsset<IPlotPointSequenceData>;

public interface IPlotPointFrameDataAsset : IPlotPointDataAsset<IPlotPointFrameData>;

public interface IPlotPointActionDataAsset : IPlotPointDataAsset<IPlotPointActionData>;

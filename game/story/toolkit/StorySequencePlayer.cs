namespace StorySequence;

public delegate void OnFrameChangedDelegate(IStorySequenceFrame frame, IStorySequenceFrame priorFrame);

/// <summary>Stages a script one frame at a time.</summary>
public interface IStorySequencePlayer
{
    event OnFrameChangedDelegate? OnFrameChanged;
    event Action? OnStorySequenceComplete;

    Camera? Camera { get; }
    IStorySequenceScript? CurrentStorySequenceScript { get; }

    /// <summary>The number of frames once the script has run past its end.</summary>
    int CurrentFrameIndex { get; }

    /// <summary>In edit mode no frame goes on by itself, and the script never completes.</summary>
    void PlayScript(IStorySequenceScript script, int startFrame = 0, bool editMode = false, bool hideSets = false);

    /// <summary>Turns the page in the next frame of the engine, once, however often it is asked until then.</summary>
    void NextFrame();

    void AdvanceFrame(int deltaFrames = 1);
    void JumpToFrame(int frameIndex);
    IActor? FindActorByID(string id, int index = 0);
    void Cleanup();
    bool IsAllSetsInstantiated();
    void RebuildSets();
    void RebuildActors();
    string GetDialogueTerm(IStorySequenceFrame frame);

    /// <summary>Empty when nobody speaks.</summary>
    string GetActorTerm(IStorySequenceFrame frame);
}

public enum SetOffsetDirection { X_POSITIVE, X_NEGATIVE, Y_POSITIVE, Y_NEGATIVE, Z_POSITIVE, Z_NEGATIVE }

/// <summary>The toolkit's own player. It serves for one script: its clean-up takes its object with it, so its music plays elsewhere.</summary>
public class StorySequencePlayer : StorySequencePlayerBase
{
    [Stored] public StorySequenceMasterConfig? _masterConfig;

    // For whoever edits and lays sets out side by side: while it plays, each stands at the origin.
    [Stored] public SceneObject? _wings;
    [Stored] public SetOffsetDirection _setOffsetDirection;

    protected override Camera? CameraTemplate => _masterConfig?.StorySequenceCamera;

    public override void Cleanup()
    {
        base.Cleanup();
        Object.Destroy();
    }

    protected override void SetStageToFrame(IStorySequenceFrame frame)
    {
        base.SetStageToFrame(frame);
        PlayMusicOf(frame);
    }
}

using System.Collections;

namespace StorySequence.Experimental;

/// <summary>The game's player. It stays in the scene from one cutscene to the next, and tells how long each frame was looked at.</summary>
public class StorySequencePlayer : StorySequencePlayerBase
{
    /// <summary>Scripts with one of these in their name start no music.</summary>
    private static readonly string[] QuietKinds = ["_FTU", "_EXP", "_LI"];

    [Stored] public StorySequenceMasterConfig? _masterConfig;

    private bool _muteMusic;
    private DateTime _frameTime;
    private Routine? _release;

    public event Action<IStorySequenceScript>? OnSequenceQueued;

    /// <summary>Sets and actors are there.</summary>
    public event Action<IStorySequenceScript>? OnSequenceLoaded;

    /// <summary>The first frame is on show.</summary>
    public event Action<IStorySequenceScript>? OnSequenceStarted;

    public event Action<IStorySequenceScript>? OnSequenceCompleted;
    public event Action<IStorySequenceScript>? OnSequenceEnded;
    public event Action<IStorySequenceFrame, int>? OnFramePlayed;
    public event Action<int>? OnFrameSet;

    /// <summary>For each frame that is left, and once more at the end.</summary>
    public event Action<DialogSequenceAnalyticsData>? OnDialogSequenceAnalyticsEventReady;

    protected override Camera? CameraTemplate => _masterConfig?.StorySequenceCamera;

    public void MuteStorySequenceMusic(bool mute) => _muteMusic = mute;

    public override void PlayScript(IStorySequenceScript script, int startFrame = 0, bool editMode = false, bool hideSets = false)
    {
        base.PlayScript(script, startFrame, editMode, hideSets);
        OnSequenceStarted.Each(script);
    }

    public override void AdvanceFrame(int deltaFrames = 1)
    {
        if (deltaFrames > 0)
            ReportFrame();
        _frameTime = GameTime.UtcNow;
        base.AdvanceFrame(deltaFrames);
    }

    public override void JumpToFrame(int frameIndex)
    {
        if (CurrentStorySequenceScript is null)
            return;
        base.JumpToFrame(frameIndex);
        OnFrameSet.Each(frameIndex);
    }

    /// <summary>For a player with a queue of its own; this one leaves that to the service.</summary>
    protected void ReportQueued(IStorySequenceScript script) => OnSequenceQueued.Each(script);

    /// <summary>For a player that can cut a script short; this one plays each to its end.</summary>
    protected void ReportEnded(IStorySequenceScript script) => OnSequenceEnded.Each(script);

    protected override void ScriptLoaded(IStorySequenceScript script) => OnSequenceLoaded.Each(script);

    protected override void Stage(IStorySequenceFrame frame, IStorySequenceSet set)
    {
        base.Stage(frame, set);
        if (!_muteMusic && !Array.Exists(QuietKinds, kind => CurrentScriptName.Contains(kind, StringComparison.Ordinal)))
            PlayMusicOf(frame);
        Camera!.Get<StorySequencePostProcessingEffect>()?.Show(frame as StorySequenceFrame);
    }

    protected override void FrameChanged(IStorySequenceFrame frame, IStorySequenceFrame priorFrame)
    {
        base.FrameChanged(frame, priorFrame);
        OnFramePlayed?.Invoke(frame, CurrentFrameIndex);
    }

    protected override void Completed()
    {
        var script = CurrentStorySequenceScript!;
        ReportFrame();
        base.Completed();
        OnSequenceCompleted.Each(script);
        if (!this.IsAlive() || !IsComplete)
            return;
        _release?.Stop();
        _release = StartRoutine(Release());
    }

    /// <summary>Who taps through several stories would gather the pictures of them all. What a frame is needed for waits for the player's rest.</summary>
    private static IEnumerator Release()
    {
        yield return Engine.Assets.System.ReleaseUnseenPages();
        yield return Engine.Assets.System.ReleaseUnusedAtRest();
    }

    private void ReportFrame() => OnDialogSequenceAnalyticsEventReady.Each(new DialogSequenceAnalyticsData(
        CurrentScriptName, CurrentFrameIndex, CurrentFrameIndex, Length, (int)MathF.Round((float)(GameTime.UtcNow - _frameTime).TotalSeconds)));
}

/// <summary>A player whose sets and actors were loaded for the current stage. In edit mode it takes them from the script.</summary>
public class AddressablesStorySequencePlayer : StorySequencePlayer
{
    private IReadOnlyDictionary<string, Template> _sets = new Dictionary<string, Template>();
    private IReadOnlyDictionary<string, ActorDataAsset> _actors = new Dictionary<string, ActorDataAsset>();

    /// <summary>Figures, props and blurs are all among the actors.</summary>
    public void SetDictionaries(IReadOnlyDictionary<string, Template> sets, IReadOnlyDictionary<string, ActorDataAsset> actors) => (_sets, _actors) = (sets, actors);

    protected override IStorySequenceSet SourceOf(IStorySequenceSet set) => IsInEditMode ? set
        : _sets.GetValueOrDefault(set.Name)?.Root.Get<IStorySequenceSet>() ?? throw new KeyNotFoundException("Cannot load set: " + set.Name);

    protected override IActorData SourceOf(IActorData actor) => IsInEditMode ? actor
        : _actors.GetValueOrDefault(actor.ID)?.ActorData ?? throw new KeyNotFoundException("Cannot load actor/prop: " + actor.ID);
}

/*
 * Holds one loaded sequence as an array of frames and a matching array of live actions, with an
 * index into each. LoadSequence fills them, and SetFrameIndex moves to a frame: it skips or resets
 * actions on the way, sets scenery, view and actors, and starts the first action if the player is
 * playing. From there ExecuteAction and ExecuteNextAction take turns through the completion
 * callback until the frame's actions run out. Connect must come before LoadSequence, as records
 * are fetched from the provider that it stores. Actors and sceneries are pooled between frames,
 * and Cleanup destroys them.
 */
namespace Plovent.Implementation;

/// <summary>Shows the frames of a sequence and runs their actions. When a sequence plays is for its subclasses to say.</summary>
public abstract class BasePlotPointController : Component, IPlotPointController
{
    /// <summary>How the log's lines about cutscenes begin.</summary>
    public const string LogPrefix = "<b>[PLOT POINT]</b>: ";

    [Stored] public PlotPointImageActor _imageActor = null!;
    [Stored] public PlotPointTextActor _textActor = null!;
    [Stored] public PlotPointSpeechBubbleActor _speechBubbleActor = null!;
    [Stored] public Box _panContainer = null!;
    [Stored] public Box _sceneryRoot = null!;
    [Stored] public Box _actorRoot = null!;
    [Stored] public Button _continueButton = null!;

    protected IPlotPointSequenceData? _activeSequence;

    private readonly PlotPointActorPool _actorPool = new();
    private readonly Dictionary<string, SceneObject> _sceneryPool = [];
    private IAmbrelEventListener? _ambrelEventListener;
    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private IPlotPointFrameData[] _frames = [];
    /// <summary>
    /// Runs parallel to _frames: the actions at index 2 belong to the frame at index 2.
    /// </summary>
    private IPlotPointAction[][] _actions = [];
    private int _currentFrameIndex;
    private int _currentActionIndex;

    public event OnSequenceStarted? onSequenceStarted;

    public event OnSequenceQueued? onSequenceQueued;

    public event OnSequenceLoaded? onSequenceLoaded;

    public event OnSequenceCompleted? onSequenceCompleted;

    public event OnSequenceEnded? onSequenceEnded;

    public event OnFramePlayed? onFramePlayed;

    public event OnFrameSet? onFrameSet;

    public abstract bool isPlaying { get; }

    public virtual IPlotPointSequenceData? activeSequence => _activeSequence;

    public virtual IPlotPointFrameData[] frames => _frames;

    /// <summary>For each frame, its actions.</summary>
    public virtual IPlotPointAction[][] actions => _actions;

    public virtual int currentFrameIndex => _currentFrameIndex;

    public virtual Box panContainer => _panContainer;

    public abstract void Play(IPlotPointSequenceData? sequenceData = null);

    public abstract void Resume();

    public abstract void Pause();

    public abstract void Stop();

    public virtual void Cleanup()
    {
        // Must run while the actions are still there, since started ones are taken back through
        // them.
        ResetPlayer();
        (_activeSequence, _frames, _actions) = (null, [], []);
        foreach (var child in _sceneryRoot.Object.Children.Concat(_actorRoot.Object.Children).ToArray())
            child.Destroy();
        // The pools would otherwise go on handing out destroyed objects.
        _actorPool.Clear();
        _sceneryPool.Clear();
    }

    public virtual void LoadSequence(IPlotPointSequenceData? newSequence, int frameIndex)
    {
        if (newSequence is null)
        {
            PloventLog.LogWarning($"{LogPrefix}Attempted to {nameof(LoadSequence)} with a null {typeof(IPlotPointSequenceData).FullName}. Aborting...");
            return;
        }

        // Takes back the old sequence's actions before they are replaced, and puts the index at 0,
        // from where SetFrameIndex counts. Loading at frame 2 thus skips the actions of frames 0
        // and 1, so that their effects are in place.
        ResetPlayer();
        _activeSequence = newSequence;
        LoadFrames(newSequence);
        LoadActions(_frames);
        onSequenceLoaded?.Invoke(newSequence);
        SetFrameIndex(frameIndex);
    }

    /// <summary>A frame that the sequence does not have ends it.</summary>
    public virtual void SetFrameIndex(int frameIndex)
    {
        if (frameIndex < 0 || frameIndex >= _frames.Length)
        {
            PloventLog.LogWarning(LogPrefix + "Attempted to set Plot Point frame index out of bounds. Plot Point sequence ended.");
            Stop();
            return;
        }

        // Going from 1 to 3 skips what is unfinished in frames 1 and 2; going from 3 to 1 resets
        // 3, 2 and 1, so that frame 1 starts afresh. The index must change only afterwards, as
        // both methods read it as their starting point.
        if (frameIndex > _currentFrameIndex)
            SkipActions(frameIndex);
        else if (frameIndex < _currentFrameIndex)
            ResetActions(frameIndex);
        _currentFrameIndex = frameIndex;
        var frame = (PlotPointFrameData)_frames[frameIndex];
        SetScenery(frame.sceneryPrefab);
        // Comes after skipping and resetting, which may have moved the view, so that the frame's
        // own position wins.
        SetPanPosition(frame.panPosition);
        SetActors(frame.actors);
        onFrameSet?.Invoke(frameIndex);
        if (isPlaying)
            ExecuteAction(0);
    }

    protected override void Started() => _continueButton.Clicked += HandleContinueButtonClick;

    /// <summary>Says where frames and records come from, and makes this player's actors those that all others are copied from.</summary>
    protected void Connect(IAmbrelEventListener? ambrelEventListener, IPlotPointDataProvider plotPointDataProvider)
    {
        (_ambrelEventListener, _plotPointDataProvider) = (ambrelEventListener, plotPointDataProvider);
        // The prototypes are static, so the last player to connect supplies them.
        PlotPointImageActorData.prototype = _imageActor.Object;
        PlotPointTextActorData.prototype = _textActor.Object;
        PlotPointSpeechBubbleActorData.prototype = _speechBubbleActor.Object;
    }

    /// <summary>
    /// One missing frame leaves the whole sequence without frames, and SetFrameIndex then ends it
    /// whatever the index.
    /// </summary>
    protected virtual void LoadFrames(IPlotPointSequenceData sequence) => _frames = GetAllOrNone<IPlotPointFrameData>(sequence.frameIds);

    /// <summary>
    /// A missing action empties only its own frame's list. The outer array keeps one entry per
    /// frame, so the indexes still match.
    /// </summary>
    protected virtual void LoadActions(IPlotPointFrameData[] loadedFrames) => _actions = Array.ConvertAll(loadedFrames, frame =>
        Array.ConvertAll(GetAllOrNone<IPlotPointActionData>(frame.actionIds), data => data.CreateAction(this, _ambrelEventListener)));

    /// <summary>Takes back what has happened from the current frame down to the given one, the last thing first.</summary>
    protected virtual void ResetActions(int frameIndex)
    {
        // With nothing loaded the index is 0 but there are no actions, so Min gives -1 and the
        // loop does not run.
        for (var frame = Math.Min(_currentFrameIndex, _actions.Length - 1); frame >= frameIndex; frame--)
            for (var i = _actions[frame].Length - 1; i >= 0; i--)
                if (_actions[frame][i].state != PlotPointActionState.Pending)
                    _actions[frame][i].Reset();
    }

    protected virtual void SkipActions(int frameIndex)
    {
        for (var frame = _currentFrameIndex; frame < frameIndex; frame++)
            foreach (var action in _actions[frame])
                if (action.state != PlotPointActionState.Complete)
                    action.Skip();
    }

    protected virtual void ExecuteAction(int actionIndex)
    {
        // Set before Execute, because an action that completes at once calls ExecuteNextAction
        // from inside it, and that reads this index.
        _currentActionIndex = actionIndex;
        if (_actions[_currentFrameIndex].Length == 0)
            return;
        _actions[_currentFrameIndex][actionIndex].Execute(ExecuteNextAction);

        // The action may have ended the sequence, and its end may have cleaned this player up.
        if (actionIndex == 0 && _currentFrameIndex < _frames.Length)
            onFramePlayed?.Invoke(_frames[_currentFrameIndex], _currentFrameIndex);
    }

    protected virtual void ExecuteNextAction(IPlotPointAction previousAction)
    {
        // A next-frame action has already changed the frame or ended the sequence, so its callback
        // must not go on from here. Testing for it first also keeps the index from being used on
        // actions that a cleanup has emptied.
        if (previousAction is not NextFramePlotPointAction && _currentActionIndex + 1 < _actions[_currentFrameIndex].Length)
            ExecuteAction(_currentActionIndex + 1);
    }

    /// <summary>Goes by each actor's own flag: while a sequence loads, the player as a whole is still switched off.</summary>
    protected virtual void ReleaseActors()
    {
        foreach (var child in _actorRoot.Object.Children)
        {
            if (!child.Active || child.Get<IPlotPointActor>() is not { } actor)
                continue;
            actor.Clear();
            _actorPool.AddActor(actor);
        }
    }

    protected virtual void SetActors(IPlotPointActorData[] actorData)
    {
        // Returns the last frame's actors first, so that this frame can use them again.
        ReleaseActors();
        foreach (var data in actorData)
        {
            var actor = _actorPool.GetActor(data);
            actor?.Set(data);
            actor ??= data.CreateActor(_actorRoot.Object);

            // Actors of one layer are drawn in the order of their records, wherever in the pool they were.
            (actor as Component)?.Object.SiblingIndex = int.MaxValue;
        }
    }

    protected virtual void SetScenery(Template? sceneryPrefab)
    {
        // Without scenery the name is null, which matches no entry, so all are hidden. Hidden
        // sceneries stay in the pool and are shown again without a new copy.
        var shown = sceneryPrefab?.Root.Name;
        if (shown is not null && !_sceneryPool.ContainsKey(shown))
            _sceneryPool[shown] = sceneryPrefab!.Instantiate(_sceneryRoot.Object);
        foreach (var (name, scenery) in _sceneryPool)
            scenery.Active = name == shown;
    }

    protected virtual void SetPanPosition(Vector2 panPosition) => _panContainer.Object.LocalPosition = panPosition;

    protected virtual void HandleContinueButtonClick()
    {
        if (!isPlaying)
            return;
        if (_currentFrameIndex < _frames.Length - 1)
        {
            SetFrameIndex(_currentFrameIndex + 1);
            return;
        }

        // Raised before Stop, which may let go of the active sequence.
        onSequenceCompleted?.Invoke(_activeSequence!);
        Stop();
    }

    protected virtual void ResetPlayer()
    {
        // Reads the current index, so it must come before that is set to 0; afterwards only frame
        // 0 would be taken back.
        ResetActions(0);
        _currentFrameIndex = _currentActionIndex = 0;
        ReleaseActors();
    }

    /// <summary>
    /// Subclasses cannot raise an event declared here, so they do it through these methods.
    /// </summary>
    protected void OnSequenceQueued(IPlotPointSequenceData sequence) => onSequenceQueued?.Invoke(sequence);

    protected void OnSequenceStarted(IPlotPointSequenceData sequence) => onSequenceStarted?.Invoke(sequence);

    protected void OnSequenceEnded(IPlotPointSequenceData sequence) => onSequenceEnded?.Invoke(sequence);

    /// <summary>A record that is missing has been reported, and leaves a gap that nothing could be played with.</summary>
    private T[] GetAllOrNone<T>(string[] ids) where T : class, IPlotPointData =>
        _plotPointDataProvider.GetData<T>(ids) is var found && Array.IndexOf(found, null) < 0 ? found : [];
}
